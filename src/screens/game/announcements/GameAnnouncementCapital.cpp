/*
 * Fills the capital panel with the call's ready texts in the player's colours and vibrates when
 * that player is on this device; a call without capital info or a player leaves the panel as it
 * was.
 */
#include "screens/game/announcements/GameAnnouncementCapital.h"
#include "core/settings/Settings.h"
#include "engine/canvas/Label.h"

void GameAnnouncementCapital::Open(const GameAnnouncementCall& call)
{
    if (!call.capital || !call.player) return;
    if (call.player->isDevice()) ::Settings::Vibrate();
    Label& title = *Get<Label>("panel/header/title");
    title.SetText(call.capital->title);
    title.OwnMaterial().SetOutline(0.5f, call.player->PlayerColor().FontOutline());
    Get<Graphic>("panel/header")->SetColor(call.player->PlayerColor().UI());
    Get<Label>("panel/description")->SetText(call.capital->description);
}
