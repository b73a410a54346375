#include "screens/game/announcements/GameAnnouncementGetReady.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "match/GameManager.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/announcements/GameAnnouncementCharacter.h"
#include "ui/elements/UICopy.h"

void GameAnnouncementGetReady::Open(const GameAnnouncementCall& call)
{
    constexpr double Seconds = 5;
    if (Config::setupGameType() == eGameSetupType::localGroup && GameManager::isFogOfWar) Announcement().HideBoard();
    Announcement().SetupTitle(UICopy::Row("ui_game_announcement_getReadyActiveTitle")->copy());
    GameData::audio().sfx_GameGetReady()->Play();
    if (call.player) ShowPlayer(*call.player);
    _flight = Delay(*this, Seconds, [this, player = call.player] {
        player ? Announcement().Character().CloseAvatarToSidebar(*player) : Announcement().OnClose();
    });
}

void GameAnnouncementGetReady::ShowPlayer(const Player& player)
{
    // Counted from whoever begins.
    const Player* first = GameManager::game()->player();
    const int count = GameManager::PlayerCount(), begins = first ? first->IdxPlayer() : 0;
    const int place = (player.IdxPlayer() - begins + count) % count + 1;
    Announcement().SetupDescription(UICopy::Row("ui_game_announcement_getReadyInactiveBody")
                                        ->Vars(place, player.ColorName(), player.GetPlayerShapeText()));
    Announcement().SetupTooltip(TranslationData::tooltip().ui_turn_tip()->copy());
    Announcement().Character().Setup(player, Avatar::AnimationType::popup);
}
