/*
 * Tells the player object of its defeat, then shows that player under a title with the losing
 * animation. Without a player nothing happens.
 */
#include "screens/game/announcements/GameAnnouncementDefeated.h"
#include "data/GameData.h"
#include "match/GameManager.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/announcements/GameAnnouncementCharacter.h"
#include "ui/elements/UICopy.h"

void GameAnnouncementDefeated::Open(const GameAnnouncementCall& call)
{
    if (!call.player) return;
    call.player->OnDefeated();
    // The sound is for the others: the device's own player does not hear it.
    if (GameManager::game()->devicePlayer() != call.player.Get())
        GameData::audio().sfx_GameSomeoneElseIsDefeated()->Play();
    Announcement().SetupTitle(UICopy::Row("ui_game_announcement_defeatedTitle")->copy());
    Announcement().Character().Setup(*call.player, Avatar::AnimationType::lose);
}
