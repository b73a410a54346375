/*
 * Finds an emote by id, with a fallback that the caller can decline.
 */
#include "data/DChatEmote.h"
#include "data/GameData.h"

const DChatEmote* DChatEmote::GetEmote(std::string_view id, bool hasDefault)
{
    const DChatEmote* emote = GameData::chatEmote().Item(id);
    return emote || !hasDefault ? emote : GameData::chatEmote().emote_thumbsUp();
}
