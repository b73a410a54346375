/*
 * Ties one seat beside the board to a player of the match. Initialize binds the face, the numbers
 * and the colours to that player, so Read must have linked the parts before. From then on
 * OnUpdateState pulls the player's state into the parts. The other way, a press on the face goes
 * out as OnClick with this entry, and the bubble's two events make the numbers fade or come back.
 */
#include "screens/game/players/GameChatSidebarPlayer.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "match/GameManager.h"
#include "screens/game/players/GameChatAvatar.h"
#include "screens/game/players/GameChatSidebarPlayerBubble.h"
#include "screens/game/players/GameChatSidebarPlayerStats.h"
#include <fmt/format.h>

// Null while there is no match; then no entry counts as one's own and no alliance is looked up.
static Player* DevicePlayer()
{
    return GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
}

void GameChatSidebarPlayer::Initialize(::Player& player)
{
    // Stays only if both hold, a development build and an online setup. Step checks the same
    // reference before it writes the time.
    if (!Platform::isDevelopment() || !Config::SetupIsOnline()) _debugContainer->Destroy();
    _player = player;
    _avatar->Initialize(player);
    _avatar->OnClicked.Add(*this, [this](GameChatAvatar&) { OnAvatarClick(); });
    _avatar->UpdateCards();
    UpdateYouState();
    _stats->Initialize(player);
    _bubble->OnAnimateIn.Add(*this, [this] { MakeRoomForBubble(); });
    _bubble->OnAnimateOut.Add(*this, [this] { MakeRoomForBubble(); });
    _coloredBackgroundLeft->SetColor(player.PlayerColor().UI());
    _coloredBackgroundRight->SetColor(player.PlayerColor().UI());
}

// Developers see for how long others haven't done anything: first they are warned, then an AI plays for them.
void GameChatSidebarPlayer::Step()
{
    if (_debugContainer) _debugTimeText->SetText(fmt::format("{:.0f} s", _player->timeInactive));
}

// The bubble changes its open flag before it raises either event, so IsOpen already gives the new
// state here.
void GameChatSidebarPlayer::MakeRoomForBubble()
{
    _stats->SetTransparent(_bubble->IsOpen() && !_bubble->HasHead());
}

void GameChatSidebarPlayer::OnAvatarClick()
{
    _avatar->SetNotification(false);
    OnClick.Raise(*this);
}

void GameChatSidebarPlayer::OnUpdateState()
{
    _avatar->UpdateCards();
    _stats->UpdateStats();
    UpdateYouState();
    UpdateAllianceState();
    // Must come before the next line, which reads the _isDefeated it sets.
    UpdateDefeated();
    if (!_isDefeated) _avatar->UpdateAIState(); // who didn't come to the match is an AI since
}

void GameChatSidebarPlayer::UpdateYouState()
{
    _player == DevicePlayer() ? _avatar->ShowYou() : _avatar->HideYou();
}

// Who proposes an alliance is marked until the answer: the bubble is soon gone.
void GameChatSidebarPlayer::UpdateAllianceState()
{
    ::Player* own = DevicePlayer();
    // Without an own player or social info about this one, both marks below are taken away.
    const SocialInfo* info = own ? own->GetSocialInfo(_player.Get()) : nullptr;
    _avatar->SetAlliance(info && _player->HasAlliance(own));
    const bool isAsking = info && info->allianceState == AllianceState::Pending && !own->isDefeated() &&
                          !_player->isDefeated() && !_avatar->IsMuted();
    isAsking ? _avatar->ShowBubble() : _avatar->HideBubble();
}

// Acts only on a change, and in both directions: a player who lives again gets the living face
// back. The flag starts as false, so the first update of a living player does nothing.
void GameChatSidebarPlayer::UpdateDefeated()
{
    if (_isDefeated == _player->isDefeated()) return;
    _isDefeated = !_isDefeated;
    _isDefeated ? _avatar->SetDefeated() : _avatar->SetAlive();
}

void GameChatSidebarPlayer::ShowAlliance(AllianceAction action, bool fromAutomation, bool isPartner)
{
    // Muting keeps only the bubble shut; the sign of news below is set for a muted player too.
    if (!_avatar->IsMuted()) _bubble->ShowAlliance(action, fromAutomation);
    if (_player != DevicePlayer() && !isPartner) _avatar->SetNotification(true);
    UpdateAllianceState();
}

void GameChatSidebarPlayer::Refresh()
{
    // A closed one can wait, as whatever is shown next measures its own width.
    if (_bubble->IsOpen()) _bubble->Refresh();
}

void GameChatSidebarPlayer::Read(const LayoutNode& settings)
{
    settings.Link("avatar", _avatar);
    settings.Link("bubble", _bubble);
    settings.Link("stats", _stats);
    settings.Link("left-stripe", _coloredBackgroundLeft);
    settings.Link("right-stripe", _coloredBackgroundRight);
    settings.Link("debug", _debugContainer);
    settings.Link("debug-time", _debugTimeText);
}
