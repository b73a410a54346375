/*
 * Shows who plays next, with the victory animation, and brings up the Next button that the player
 * has to press. Title, text, button and sound come even when the call names no player; just the
 * character is then left out.
 */
#include "screens/game/announcements/GameAnnouncementNextPlayer.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/announcements/GameAnnouncementCharacter.h"
#include "ui/elements/UICopy.h"

void GameAnnouncementNextPlayer::Open(const GameAnnouncementCall& call)
{
    GameAnnouncement& announcement = Announcement();
    announcement.SetupTitle(UICopy::Row("ui_game_announcement_nextPlayerTitle")->copy());
    announcement.SetupDescription(UICopy::Row("ui_game_announcement_nextPlayerBody")->copy());
    if (call.player) announcement.Character().Setup(*call.player, Avatar::AnimationType::victory);
    // Under fog of war the board is covered, so that the handover does not show one player's view
    // to another.
    if (GameManager::isFogOfWar) announcement.HideBoard();
    // Who takes the device looks for their own land.
    if (Map* map = MapManager::Map(); map && map->IsShowRegionOverlay()) map->SetRegionOverlay(false);
    Announcement().Screen().SetNextButtonVisibility(true);
    GameData::audio().sfx_GameNextPlayer()->Play();
}
