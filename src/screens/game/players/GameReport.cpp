/*
 * A panel to report another player: one leafs through reasons, writes a message and sends both.
 * SetCheater has to name the player first; Open then slides the panel in and clears the screen
 * around it, and the end of the closing slide brings the rest back. Send hands the report to the
 * match session, and OnGameReport shows the outcome, empties the form and closes. The chosen
 * reason is an index into the table above, shared by Browse, ShowReason and Send.
 */
#include "screens/game/players/GameReport.h"
#include "backend/Zorv.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Label.h"
#include "engine/controls/TextField.h"
#include "engine/text/Literal.h"
#include "map/GameUnits.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchSession.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/players/GameChatPrivate.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <array>

namespace {
using Reason = GameReport::ReportReason;

// In the order in which one leafs through them.
constexpr std::pair<Reason, const char*> reasons[] = {
    {Reason::Collaboration, "ui_game_report_reasons_collaboration"},
    {Reason::Hacking, "ui_game_report_reasons_hacking"},
    {Reason::Cheating, "ui_game_report_reasons_cheating"},
    {Reason::Harassment, "ui_game_report_reasons_harrassment"},
    {Reason::Stalling, "ui_game_report_reasons_stalling"},
    {Reason::OffensiveNameOrAvatar, "ui_game_report_reasons_offensiveNameOrAvatar"},
};
} // namespace

void GameReport::Init()
{
    GameModule::Init();
    _dark = Get<Graphic>("dark");
    _container = Get<Rectangle>("all");
    _avatar = Get<::Avatar>("all/panel/who/avatar");
    _descriptionLabel = Get<TranslationComponent>("all/panel/who/description");
    _reasonLabel = Get<Label>("all/panel/reasons/reason");
    _messageInput = Get<TextField>("all/panel/message");
    Get<HoverButton>("all/panel/reasons/previous")->Clicked.Add(*this, [this] { Browse(-1); });
    Get<HoverButton>("all/panel/reasons/next")->Clicked.Add(*this, [this] { Browse(1); });
    Get<HoverButton>("all/panel/send")->Clicked.Add(*this, [this] { Send(); });
    auto* close = Get<HoverButton>("all/panel/close");
    close->hover().selectedGraphic = close->TargetGraphic();
    close->Clicked.Add(*this, [this] {
        GameData::audio().sfx_UiRedCloseButton()->Play();
        // Close alone keeps the reason and the message, so only this button and a finished report
        // throw them away on closing.
        Reset();
        Close();
    });
}

void GameReport::Enter()
{
    GameModule::Enter();
    _messageInput->SetPlaceholder(UICopy::Row("ui_game_report_message_placeholder")->copy());
    Reset();
    Hide();
}

void GameReport::Exit()
{
    GameModule::Exit();
    // Reads and clears the flag in one step, so the title is closed only if the panel was open on
    // leaving.
    if (std::exchange(_isOpen, false)) UIManager::overlay()->Title()->Close();
    Tween::KillAll(*_container);
    Hide();
}

void GameReport::SetCheater(Player& cheater)
{
    // Compared before the new player is stored. Choosing the same one again keeps the draft.
    if (_cheater.Get() != &cheater) Reset(); // what was written about somebody else
    _cheater = cheater;
    _descriptionLabel->SetParam(0, Literal(cheater.DisplayName()));
    _avatar->Initialize(AvatarData(cheater), DAvatar::AvatarAnimationType::idle);
}

void GameReport::Reset()
{
    // The first reason of the table. The label follows only when ShowReason runs, as it does on
    // each opening.
    _reason = 0;
    _messageInput->SetValueSilently("");
}

void GameReport::ShowReason()
{
    _reasonLabel->SetText(UICopy::Row(reasons[_reason].second)->copy());
}

void GameReport::Browse(int by)
{
    constexpr int count = std::size(reasons);
    // Adding count keeps the sum from going below zero, where % would give a negative index: back
    // from the first of six is (0 - 1 + 6) % 6 = 5, the last.
    _reason = (_reason + by + count) % count;
    ShowReason();
    GameData::audio().sfx_UiSettingsButtonToggle()->Play();
}

// Opening and closing

void GameReport::Open()
{
    if (_isOpen) return;
    Hide(); // it may still be on its way out
    OpenModule();
}

void GameReport::Close()
{
    // Does nothing while the panel is closed or already sliding out, as OnCloseModule clears the
    // flag at the start of the slide.
    if (_isOpen) CloseModule({}, false);
}

void GameReport::OnOpenModule()
{
    // Before ShowTitle, which does nothing unless the flag is set.
    _isOpen = true;
    ShowReason();
    Screen().Units()->CloseIfOptional();
    ShowTitle();
    Screen().Action()->ClearScreen();
    Screen().CloseAllTrays(this);
    Screen().Header()->HideButtons();
    UIManager::overlay()->SetHelpVisible(false);
    // One window height away, the same place to which the closing slide leads, so the panel comes
    // in from outside.
    _container->SetAnchoredPosition({0, -UIManager::Height()});
    Slide(true);
    // OnCloseModule lifts the freeze by this same name, so the two must stay alike.
    Screen().hoverManager->EnableFreeze("gameReport", &Self());
    Screen().hoverManager->SetFocus(static_cast<Selectable*>(Get<HoverButton>("all/panel/send")));
}

void GameReport::ShowTitle() const
{
    if (_isOpen) UIManager::overlay()->Title()->Open(true, UICopy::Row("ui_game_report_title"));
}

void GameReport::OnCloseModule()
{
    // Already false while the panel slides out, so Open works again at once and needn't wait for
    // the end.
    _isOpen = false;
    Screen().hoverManager->DisableFreeze("gameReport");
    Slide(false);
}

void GameReport::Slide(bool isOpen)
{
    constexpr float darkness = 0.62f;
    const DAnimationCurve& curve = *(isOpen ? GameData::ani().trayOpen() : GameData::ani().trayClose());
    // A slide the other way may still be running and would pull at the same panel.
    Tween::KillAll(*_container);
    Tween::KillAll(*_dark);
    Tween::Alpha(*_dark, isOpen ? darkness : 0, curve.duration);
    Tween slide = TweenerExtentions::SetCurve(
        Tween::AnchoredY(*_container, isOpen ? 0 : -UIManager::Height(), curve.duration), curve, "y");
    // The rest is for closing only. Buttons, help and sidebar come back when the panel has gone
    // and not while it still covers the screen.
    if (isOpen) return;
    slide.OnDone([this] {
        Hide();
        Screen().Header()->ShowButtons();
        UIManager::overlay()->Title()->Close();
        UIManager::overlay()->SetHelpVisible(true);
        Screen().ChatSidebar()->Open();
    });
}

// The report

void GameReport::Send()
{
    if (!_cheater) return;
    const Reason reason = reasons[_reason].first;
    // Stays until OnGameReport closes it, whether the report succeeds or fails.
    UIManager::overlay()->Spinner()->Open(true, true, UICopy::Row("ui_game_report_reporting"));
    // The answer comes later, so the callback checks that the panel still exists. It takes the
    // reason along as it was when sent, whatever is chosen since.
    MatchHost::Session().Report(*_cheater, int(reason), _messageInput->Value(),
                                [report = Ref<GameReport>(this), reason](int error) {
                                    if (report) report->OnGameReport(reason, error);
                                });
    // Masking and blocking don't wait for the answer, so they also hold if the report fails.
    if (reason == Reason::OffensiveNameOrAvatar) Mask();
    MatchHost::Account().AddBlockedUser(int32_t(_cheater->userId));
}

void GameReport::Mask() const
{
    // The name is noted first, then the player's shown name is made anew, and only then are the
    // screen and both places with faces redrawn; earlier they would still show the old one.
    Zorv::AddOffensiveName(_cheater->ServerName());
    _cheater->UpdateDisplayName();
    Screen().Refresh();
    Screen().ChatSidebar()->ReloadAvatars();
    Screen().ChatPrivate()->ReloadAvatars();
}

void GameReport::OnGameReport(Reason reason, int error)
{
    UIManager::overlay()->Spinner()->Close();
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    // The error's number is passed to the popup along with its text.
    if (error != SUCCESS)
        popup.Open(OverlayPopup::Type::Error, UICopy::Row("ui_game_report_error"), {std::to_string(error)});
    else
        popup.Open(OverlayPopup::Type::Info,
                   UICopy::Row(reason == Reason::OffensiveNameOrAvatar ? "ui_game_report_success_offensiveNameOrAvatar"
                                                                       : "ui_game_report_success"));
    // Empties the form even if the report failed. Close after it does nothing if the panel was
    // closed in the meantime.
    Reset();
    Close();
}
