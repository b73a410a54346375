#include "data/GameData.h"

// Apart from the row's other functions, so that who only reads the tables needs no sound.
void DMap::PlaySound() const
{
    const auto& cues = GameData::audio();
    if (IncludedWithMapPack(GameData::mapPack().mapPack_pirates()))
        cues.sfx_UiMapSelectPirate()->Play();
    else if (this == GameData::map().france())
        cues.sfx_UiMapSelectFrance()->Play();
    else
        cues.sfx_UiMapSelectWorld()->Play();
}
