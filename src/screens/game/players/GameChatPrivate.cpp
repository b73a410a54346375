/*
 * Runs the panel about one other player: who it is, muting, the alliance, and what can be said to
 * an ally. Init binds the buttons once, Enter makes an avatar for each player of the match, and
 * Open fills the panel for one of them. That one is kept in _player, which is null while nobody is
 * shown, so the handlers check it, directly or through Own, before they act. The alliance itself
 * is kept elsewhere: handlers ask the network to change it, then UpdateAllianceState draws
 * whatever SocialInfo says.
 */
#include "screens/game/players/GameChatPrivate.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "data/DCountry.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAchievements.h"
#include "network/room/Network.h"
#include "screens/game/GameScreen.h"
#include "screens/game/players/DepressButtonAlliance.h"
#include "screens/game/players/GameChatAvatar.h"
#include "screens/game/players/GameChatItem.h"
#include "screens/game/players/GameChatProfile.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameReport.h"
#include "ui/elements/UICopy.h"
#include "ui/elements/UIExtension.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/VerifiedBadge.h"

void GameChatPrivate::Init()
{
    GameChatPanel::Init();
    _avatar = Get<GameChatAvatar>("place/panel/head/avatar");
    _nameLabel = Get<Label>("place/panel/head/name");
    _country = Get<CountryFlag>("place/panel/head/from/country");
    _verifiedBadge = Get<VerifiedBadge>("place/panel/head/from/badge");
    _muteButton = Get<HoverButton>("place/panel/head/buttons/mute");
    _muteIcon = Get<Image>("place/panel/head/buttons/mute/icon");
    _allianceButton = Get<DepressButtonAlliance>("place/panel/alliance/button");
    _acceptAllianceButton = Get<HoverButton>("place/panel/alliance/accept");
    _rejectAllianceButton = Get<HoverButton>("place/panel/alliance/reject");
    _allianceStateLabel = Get<Label>("place/panel/alliance/state");
    _attackGroup = Get<Group>("place/panel/players");
    _playersContainer = Get<Rectangle>("place/panel/players");
    _basePlayer = Get("player");
    // Measured once, before CreatePlayers changes the height; measured on each Enter, a panel
    // already cut to one row would shrink further every time.
    _fullHeight = Container().Height();
    _avatar->OnClicked.Add(*this, [this](GameChatAvatar&) { OnProfileClick(); });
    Get<HoverButton>("place/panel/head/buttons/profile")->Clicked.Add(*this, [this] { OnProfileClick(); });
    Get<HoverButton>("place/panel/head/buttons/report")->Clicked.Add(*this, [this] { OnReportClick(); });
    _muteButton->Clicked.Add(*this, [this] { OnMuteClick(); });
    _allianceButton->Clicked.Add(*this, [this] { OnAllianceClick(); });
    _acceptAllianceButton->Clicked.Add(*this, [this] { OnAnswerClick(true); });
    _rejectAllianceButton->Clicked.Add(*this, [this] { OnAnswerClick(false); });
    for (const char* id : {"reaction_thumbsUp", "reaction_thumbsDown", "reaction_heart"}) {
        GameChatItem& item = *Get<GameChatItem>(std::string("place/panel/reactions/") + id);
        // The index is the number of reactions so far: thumbs up gets 0, thumbs down 1, the heart
        // 2.
        item.Initialize(GameData::chatReaction().Item(id), int(_reactions.size()));
        item.OnClick.Add(*this, [this](GameChatItem& clicked) { OnReactionClick(clicked); });
        _reactions.emplace_back(item);
    }
    // It may be any player, and the panel may be closed; UpdateAllianceState then returns early,
    // as Own gives null without a _player.
    Network::Game().OnAutomationChanged.Add(*this, [this](::Player&) { UpdateAllianceState(); });
}

void GameChatPrivate::Enter()
{
    GameChatPanel::Enter();
    _player = nullptr;
    CreatePlayers();
}

void GameChatPrivate::Exit()
{
    GameChatPanel::Exit();
    _player = nullptr;
    RemovePlayers();
}

void GameChatPrivate::CreatePlayers()
{
    constexpr int columns = 3;
    constexpr float gap = 110, rowY = 58;
    // Entering again must not add a second set beside the first.
    RemovePlayers();
    for (int i = 0; ::Player * player : GameManager::players) {
        GameChatAvatar& avatar = *_basePlayer->Clone(&_playersContainer->Self()).Get<GameChatAvatar>();
        // Switched on explicitly, so the template may itself be inactive.
        avatar.Self().SetActive(true);
        avatar.Self().SetName("player " + player->Name());
        avatar.Initialize(*player);
        if (player->isDevice()) avatar.ShowYou();
        avatar.OnClicked.Add(*this, [this](GameChatAvatar& clicked) { OnPlayerClick(clicked); });
        // Columns stand at -110, 0 and 110, the first three above and the rest below. The fifth
        // has i = 4: 4 % 3 - 1 = 0, so it stands at 0, -58. Two rows of three are what this grid
        // can keep apart.
        UIExtension::SetPosition(avatar, float(i % columns - 1) * gap, i < columns ? rowY : -rowY);
        _players.emplace_back(avatar);
        ++i;
    }
    // Few stand in the middle, and a panel with one row is no higher than that.
    const int count = int(_players.size()), missing = std::max(columns - count, 0);
    // Places are filled from the left, so the container moves half a gap for each one missing. Two
    // players stand at -110 and 0; moved by 55 they are at -55 and 55.
    UIExtension::SetX(*_playersContainer, float(missing) * gap / 2);
    const float height = count > columns ? _fullHeight : _fullHeight - 2 * rowY;
    // Both get the same height, as GameChatPanel scales the outer one by its height in tall
    // windows while the inner one slides.
    for (Rectangle* part : {Get<Rectangle>("place"), &Container()}) UIExtension::SetHeight(*part, height);
}

void GameChatPrivate::RemovePlayers()
{
    for (const Ref<GameChatAvatar>& avatar : _players)
        if (avatar) avatar->Self().Destroy();
    // Emptied too, so that no later loop reaches a destroyed avatar.
    _players.clear();
}

void GameChatPrivate::ReloadAvatars()
{
    for (const Ref<GameChatAvatar>& avatar : _players) avatar->ReloadAvatar();
}

// Who didn't come to the match is an AI since.
void GameChatPrivate::UpdateAIState()
{
    for (const Ref<GameChatAvatar>& avatar : _players) avatar->UpdateAIState();
}

// Who it is

void GameChatPrivate::Open(::Player& player)
{
    // Set before the updates below, which read it. The panel may already be open for somebody
    // else, who is simply replaced.
    _player = player;
    _avatar->Initialize(player);
    if (player.isDefeated()) _avatar->SetDefeated();
    _country->Initialize(DCountry::GetCountry(player.country));
    _country->SetBorderColor(player.Color());
    _nameLabel->SetText(player.ColoredDisplayName());
    const std::optional<ZorvUserVip> vip = player.GetVIP();
    // The badge takes a pointer, null for no VIP status, so the optional is held in a local that
    // lives through the call.
    _verifiedBadge->Initialize(vip ? &*vip : nullptr);
    _allianceButton->SetupPlayer(player);
    UpdateMuteState();
    UpdateAllianceState();
    // Does nothing if the panel is open already: then just the contents change, without sliding in
    // again.
    GameChatPanel::Open();
    Screen().ChatSidebar()->SetPartner(&player);
}

void GameChatPrivate::OnCloseModule()
{
    GameChatPanel::OnCloseModule();
    // The panel is still sliding out now, but presses on the way find no player and do nothing.
    _player = nullptr;
    Screen().ChatSidebar()->SetPartner(nullptr);
}

Selectable* GameChatPrivate::FirstFocus() const
{
    // The alliance buttons come and go with the state, so the focus starts on one that this class
    // doesn't hide.
    return _muteButton.Get();
}

::Player* GameChatPrivate::Own() const
{
    return _player && GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
}

void GameChatPrivate::UpdateMuteState()
{
    // Asks the chat instead of keeping a flag here, so the icon can't drift from the real state.
    _muteIcon->SetSprite(Network::Chat().IsMuted(*_player) ? "muted" : "speaker");
}

void GameChatPrivate::OnMuteClick()
{
    if (!_player) return;
    Network::Chat().ToggleMuted(*_player);
    UpdateMuteState();
    GameChatSidebar& players = *Screen().ChatSidebar();
    // Read back after the toggle, so the sidebar shows the same result as the icon.
    Network::Chat().IsMuted(*_player) ? players.Mute(*_player) : players.Unmute(*_player);
    GameData::audio().sfx_ChatPanelButton()->Play();
}

void GameChatPrivate::OnProfileClick()
{
    if (!Own()) return;
    ::Player& player = *_player;
    // Closing empties _player, hence the reference taken before it.
    Close();
    Screen().ChatProfile()->Initialize(player);
    GameData::audio().sfx_ChatPanelButton()->Play();
    Telemetry::Get().SendEvent("GameChatPrivateProfile");
}

void GameChatPrivate::OnReportClick()
{
    // An AI can be reported only where the settings allow chat in single player.
    if (!Own() || (_player->isAi() && !Config::allowChatInSinglePlayer)) return;
    // Before Close, while _player is still there.
    Screen().Report()->SetCheater(*_player);
    Close();
    Screen().Report()->Open();
    GameData::audio().sfx_ChatPanelButton()->Play();
}

// The alliance

void GameChatPrivate::UpdateAllianceState()
{
    constexpr float pale = 0.35f;
    ::Player* own = Own();
    const SocialInfo* info = own ? own->GetSocialInfo(_player.Get()) : nullptr;
    if (!info) return;
    const bool isAllied = info->allianceState == AllianceState::Active;
    _avatar->SetAlliance(isAllied);
    // Only an active alliance opens reactions and players; with a proposal merely sent or pending
    // they stay disabled and the group is at 0.35.
    for (const Ref<GameChatItem>& reaction : _reactions) isAllied ? reaction->Enable() : reaction->Disable();
    for (const Ref<GameChatAvatar>& avatar : _players) isAllied ? avatar->Enable() : avatar->Disable();
    _attackGroup->SetAlpha(isAllied ? 1 : pale);
    ShowAllianceArea(*info);
}

// A button, the answers to a proposal, or why there can't be an alliance.
void GameChatPrivate::ShowAllianceArea(const SocialInfo& info)
{
    using enum DepressButtonAlliance::eAllianceButtonState;
    const auto& copy = TranslationData::copy();
    // The first that applies wins: if both players are defeated, the text is about one's own
    // defeat.
    const DTranslation* reason = Own()->isDefeated()               ? copy.ui_game_chat_alliancePlayerDeviceDefeated()
                                 : _player->IsCurrentlyAutomated() ? copy.ui_game_chat_alliancePlayerNotOnline()
                                 : _player->isDefeated()           ? copy.ui_game_chat_alliancePlayerDefeated()
                                 : !GameManager::isAlliance        ? copy.ui_game_chat_allianceGameOff()
                                                                   : nullptr;
    const bool isBlocked = info.isIgnoring || info.isIgnoredBy;
    // A proposal can be answered only if nothing stands in its way; when either side ignores the
    // other, the alliance button appears instead and says so.
    const bool isAsked = !reason && !isBlocked && info.allianceState == AllianceState::Pending;
    UIExtension::SetVisible(*_allianceStateLabel, reason);
    if (reason) _allianceStateLabel->SetText(reason->copy());
    UIExtension::SetVisible(*_acceptAllianceButton, isAsked);
    UIExtension::SetVisible(*_rejectAllianceButton, isAsked);
    UIExtension::SetVisible(*_allianceButton, !reason && !isAsked);
    // Ignoring comes before being ignored, so if both are true it shows Blocked. A pending
    // proposal without a block ends at Default, which isn't seen, as the answers take the button's
    // place.
    _allianceButton->SetState(info.isIgnoring                               ? Blocked
                              : info.isIgnoredBy                            ? BlockedBy
                              : info.allianceState == AllianceState::Active ? Accepted
                              : info.allianceState == AllianceState::Sent   ? Requested
                                                                            : Default);
}

void GameChatPrivate::OnAllianceClick()
{
    ::Player* own = Own();
    const SocialInfo* info = own ? own->GetSocialInfo(_player.Get()) : nullptr;
    if (!info) return;
    GameData::audio().sfx_ChatPanelButton()->Play();
    // The match may have moved on since the button was drawn, so this redraws the area instead of
    // sending anything.
    if (_player->isDefeated() || own->isDefeated() || !GameManager::isAlliance) return UpdateAllianceState();
    // One proposal is enough: another press makes its sound but sends nothing.
    if (info->allianceState == AllianceState::Sent) return;
    // The same button ends an alliance that is active and proposes one otherwise.
    if (info->allianceState == AllianceState::Active) {
        MatchHost::Achievements().Increment("a_breakAlliance5");
        Network::Alliance().BreakAlliance(*own, *_player, false);
    } else if (info->CanSendAllianceRequest()) {
        Network::Alliance().SendAllianceRequest(*own, *_player);
    } else {
        UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_allianceRequestSpam"));
    }
    UpdateAllianceState();
}

void GameChatPrivate::OnAnswerClick(bool isAccepted)
{
    ::Player* own = Own();
    const SocialInfo* info = own ? own->GetSocialInfo(_player.Get()) : nullptr;
    if (!info) return;
    // If the proposal is no longer pending, the press changes nothing and the area is just
    // redrawn.
    if (info->allianceState == AllianceState::Pending) {
        if (isAccepted) {
            // One acceptance counts towards all three.
            for (const char* achievement : {"a_alliance1", "a_alliance25", "a_alliance50"})
                MatchHost::Achievements().Increment(achievement);
            Network::Alliance().AcceptAllianceRequest(*own, *_player);
        } else {
            Network::Alliance().RejectAllianceRequest(*own, *_player);
        }
    }
    UpdateAllianceState();
    GameData::audio().sfx_ChatPanelButton()->Play();
}

// Among allies

void GameChatPrivate::OnReactionClick(const GameChatItem& item)
{
    if (!_player) return;
    // The item knows its data only as the general chat type, so the reaction is looked up again by
    // id. It is sent before Close, which empties _player.
    Network::Chat().SendReaction(*_player, *GameData::chatReaction().Item(item.Data()->id));
    Close();
    GameData::audio().sfx_ChatSidebarMessageSent()->Play();
}

void GameChatPrivate::OnPlayerClick(const GameChatAvatar& avatar)
{
    if (!_player) return;
    MatchHost::Achievements().Increment("a_agreeAttackRequest10");
    // The receiver is the player this panel is about; the avatar pressed says whom the message
    // names. UpdateAllianceState disables these avatars unless the alliance is active.
    Network::Chat().SendAttack(*_player, *avatar.Data());
    Close();
    GameData::audio().sfx_ChatSidebarMessageSent()->Play();
}
