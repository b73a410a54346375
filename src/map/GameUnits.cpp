/*
 * Takes a question about a number of units from its registration to its answer. Register stores
 * it, and Open either answers at once, waits behind an announcement or shows the wheel. While the
 * wheel stands, OnUpdate writes the chosen number onto the pieces of the map; OK leads through
 * Answer to Close, cancelling to Close alone. The steps share _request, whose lands are reached
 * through countries(), so Close does what needs them before Clear empties it. A question that
 * arrives during an answer waits in _next, and Close takes it up last.
 */
#include "map/GameUnits.h"
#include "core/device/Platform.h"
#include "core/values/IntUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"
#include "engine/controls/Input.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAchievements.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/turns/GameControlCards.h"
#include "ui/elements/UICopy.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/HoverNumberScroller.h"
#include "ui/widgets/NumberScroller.h"
#include <algorithm>

using eMode = GameControl::eMode;

namespace {
const DTranslation* TitleAttack()
{
    return UICopy::Row("ui_game_units_titleAttack");
}

void RefreshMatch()
{
    GameManager::UpdateState();
}

void ClearInput()
{
    if (BoardModules::input) BoardModules::input->Clear();
}

void RegisterClickTime()
{
    if (BoardModules::input) BoardModules::input->RegisterClickTime();
}

void CloseTitle()
{
    if (OverlayScreen* overlay = UIManager::overlay()) overlay->Title()->Close();
}

void MoveHelp()
{
    if (OverlayScreen* overlay = UIManager::overlay()) overlay->MoveHelp(OverlayScreen::HelpPosition::TopLeft);
}
} // namespace

void GameUnits::Init()
{
    BaseModule::Init();
    BoardModules::units = this;
    MatchHost::Set(static_cast<MatchTroopTray*>(this));
    _transferArrows = GameMapArrow::Create(GameMapArrow::Kind::transfer, 0.5f, 30);
    _tray = Get<Rectangle>("Units Scroller");
    _okButton = Get<Button>("Units Scroller/buttons/ok");
    _cancelButton = Get<Button>("Units Scroller/buttons/cancel");
    _backgroundFade = Get<Image>("fade");
    _slider = Get<NumberScroller>("Units Scroller/wheel");
    _handle = Get<Graphic>("Units Scroller/wheel/handle");
    _handleScroller = Get<HoverNumberScroller>("Units Scroller/wheel/focus");
    _okButton->Clicked.Add(*this, [this] { ClickOK(); });
    _cancelButton->Clicked.Add(*this, [this] { OnCancelClick(); });
    // On TVs the remote does the work of both: Submit on the wheel confirms in OnUpdate, and
    // moving down from the wheel cancels.
    if (Platform::isTvOS()) {
        UIExtension::Hide(*_okButton);
        UIExtension::Hide(*_cancelButton);
    }
}

GameUnits::~GameUnits()
{
    // Another picker may have entered itself since, and its entry has to stay.
    if (&MatchHost::TroopTray() == this) MatchHost::Set(static_cast<MatchTroopTray*>(nullptr));
}

void GameUnits::Enter()
{
    BaseModule::Enter();
    Close(false);
}

// A match can end with the question open: neither its arrows nor what is selected stay for the next one.
void GameUnits::Exit()
{
    BaseModule::Exit();
    Self().SetActive(false);
    GameMapArrowExtension::SetupArrowsHide(_transferArrows);
    Clear();
}

// The lands are plain pointers that live as long as the board, so without it the list counts as
// empty. Callers test for empty before they touch a land; the static list keeps the returned
// reference valid.
const std::vector<Territory*>& GameUnits::countries() const
{
    static const std::vector<Territory*> none;
    return _request.board ? _request.countries : none;
}

bool GameUnits::isOpen() const
{
    // The title doubles as the sign that a question is registered; Clear takes it away.
    return (isPostponendAfterAnnoucement && _request.title) || Self().IsActive();
}

void GameUnits::Register(const DTranslation& title, int min, int max, bool isCancelAble, DOnConfirmUnits onConfirmUnits,
                         std::span<Territory* const> countries)
{
    Request request{&title,
                    min,
                    max,
                    isCancelAble,
                    std::move(onConfirmUnits),
                    MapManager::Map(),
                    {countries.begin(), countries.end()}};
    // Close still reads the title and lands of the answered question and then wipes it, so a new
    // one stored in its place would be lost. A second one within the same answer replaces the
    // first.
    if (_isAnswering)
        _next = std::move(request);
    else
        _request = std::move(request);
}

// After a conquest. The battle's own panels open it once the dice have been seen.
void GameUnits::Register(int minimum, int maximum, DOnConfirmUnits confirm, Territory& from, Territory& to)
{
    // The order matters later: the first land gives the units, the last one gets them.
    Territory* const countries[] = {&from, &to};
    Register(*TitleAttack(), minimum, maximum, false, std::move(confirm), countries);
    if (!BoardModules::Screen().IsAttackTrayOpen()) Open();
}

void GameUnits::Open()
{
    // Only noted here; Close opens the waiting question once the present one is wiped.
    if (_isAnswering) {
        _opensNext = true;
        return;
    }
    const GameControl* game = GameManager::game();
    // Answer takes the callback out, so a question that has been answered cannot open again.
    if (!_request.onConfirmUnits || !game || countries().empty()) return;
    MapScreen& screen = BoardModules::Screen();
    _openTime = Clock::Game();
    if (countries().size() == 2) screen.TriggerArrowsClear(false);
    isPostponendAfterAnnoucement = screen.HasAnnouncement();
    // The question is kept and isOpen already says yes, but it takes another Open to go on from
    // here.
    if (isPostponendAfterAnnoucement) return;
    // Without a player at this device nobody is asked: the minimum is taken and passed on as
    // automatic.
    if (!game->isDevicePlayer()) {
        OnDisplayUIUnits(_request.min);
        Answer(_request.min, true);
        ClearInput();
        RefreshMatch();
        return Close(false);
    }
    screen.TriggerSelection(true, countries());
    screen.SetHeaderButtonsVisible(false);
    MoveHelp();
    MatchHost::Relay().RefreshPlayers();
    // With nothing to choose, as from 3 to 3, the answer goes out without the wheel, yet not
    // marked as automatic.
    if (_request.min == _request.max) {
        ClearInput();
        OnDisplayUIUnits(_request.min);
        Answer(_request.min, false);
        RefreshMatch();
        return Close(false);
    }
    ShowPicker();
}

void GameUnits::ShowPicker()
{
    MapScreen& screen = BoardModules::Screen();
    Delay(*this, 0.15, [this] {
        // The picker may have closed during the delay, and then there are no lands left to look
        // at.
        if (!countries().empty() && BoardModules::camera)
            BoardModules::camera->Set(GameCamera::eType::attackPlan, countries());
    });
    Self().SetActive(true);
    // Has to run before ShowWheel, which slides the tray in by the height that is set here.
    Arrange();
    ShowWheel();
    if (BoardModules::map) BoardModules::map->SetLabelVisibility(1);
    BoardModules::RefreshMap();
    if (UIManager::current) UIManager::current->CloseTray(eTray::gameStatus);
    // Only now, for settings that had just been opened take their title along, and bring the header's buttons back.
    screen.SetHeaderButtonsVisible(false);
    if (OverlayScreen* overlay = UIManager::overlay())
        overlay->Title()->Open(true, _request.title,
                               {IntUtil::ToString(_request.min), IntUtil::ToString(_request.max)});
    screen.SetStatsButtonEnabled(false);
    if (!_request.isCancelAble) screen.SetFooterVisible(false); // nothing else can be done before
    if (countries().size() == 2) {
        const auto path = GameMapArrowExtension::GetFortifyPath(*countries()[0], *countries()[1]);
        screen.TriggerArrowsFortify(true, true, path);
        GameMapArrowExtension::SetupArrowsFortify(_transferArrows, path);
    }
    EmphasizePieces(true);
    // OnUpdate repeats this while the picker is active; the first call spares the pieces a moment
    // with the old numbers.
    PreviewUnits();
    RegisterClickTime();
    ShowTutorial();
}

void GameUnits::ShowWheel()
{
    _slider->ResetSound();
    _slider->SetMinValue(_request.min);
    // The wheel gets one more than the maximum as its upper value, but starts on the maximum
    // itself: for 1 to 7 it is given 1, 8 and 7.
    _slider->SetMaxValue(_request.max + 1);
    _slider->SetSelectedValue(_request.max);
    _handle->SetColor(GameManager::game()->player()->PlayerColor().UI());
    _backgroundFade->SetAlpha(0);
    Tween::Alpha(*_backgroundFade, 1, 0.5);
    // An earlier slide that still runs would move the tray as well, so it ends before the tray is
    // put below the edge by its own height and brought up to 0.
    Tween::KillAll(*_tray);
    _tray->SetAnchoredY(-_tray->Height());
    Tween::AnchoredY(*_tray, 0, 0.3).SetEase(Ease::CubicOut);
    SetupHoverNavigation(true);
    // What follows is for the remote only; elsewhere the cancel button is all that is left to set.
    if (!Platform::isTvOS()) return UIExtension::SetVisible(*_cancelButton, _request.isCancelAble);
    UIExtension::Show(*_handleScroller);
    BoardModules::Screen().SetFooterVisible(false);
    Delay(*this, 0.25, [this] {
        // Closed again within the quarter of a second, the picker must not take the focus.
        if (Self().IsActive()) _handleScroller->Select();
    });
    // A question that must be answered stays open all the same, for OnCancelClick turns it down.
    _handleScroller->OnMoveDownCall = [this] { OnCancelClick(); };
}

void GameUnits::ShowTutorial()
{
    // Claiming and other phases have no step of their own and leave without one.
    const char* step = nullptr;
    switch (GameManager::game()->mode()) {
    case eMode::deploy:
        step = Platform::isTvOS() ? "tutorial_draft3_tvOS" : "tutorial_draft3";
        break;
    case eMode::combat:
        step = "tutorial_attack14_deployTroops";
        break;
    case eMode::fortify:
        step = Platform::isTvOS() ? "tutorial_fortify4_tvOS" : "tutorial_fortify4";
        break;
    default:
        return;
    }
    MatchHost::Popups().ShowTutorial(step);
}

// A press soon after opening is ignored, so that the one that led here does not confirm as well.
// At 0.2 seconds it counts with a mouse or finger, but not yet on TVs.
void GameUnits::ClickOK()
{
    if (Clock::Game() - _openTime >= (Platform::isTvOS() ? 0.25 : 0.15)) OnOKClick();
}

void GameUnits::OnOKClick()
{
    const GameControl* game = GameManager::game();
    if (countries().empty() || !game || BoardModules::Screen().IsTutorialOpen()) return;
    // Number and phase are read before the answer, which may move the match on.
    const int count = _slider->SelectedValue();
    const bool isDeploy = game->mode() == eMode::deploy;
    // The map input keeps its selection while the picker is open.
    Self().SetActive(false);
    ClearInput();
    BoardModules::RefreshMap();
    OnDisplayUIUnits(count);
    Answer(count, false);
    // The goals differ but are fed alike: deploying 12 units adds 12 to each of the three.
    if (isDeploy)
        for (const char* achievement : {"a_draft250", "a_draft1000", "a_draft10000"})
            MatchHost::Achievements().Increment(achievement, count);
    GameData::audio().sfx_GameSliderSelect()->Play();
    Close(false);
}

void GameUnits::OnCancelClick()
{
    // While the camera still moves, cancelling is ignored, not remembered.
    if (!_request.isCancelAble || (BoardModules::camera && BoardModules::camera->IsTweening())) return;
    const GameControl* game = GameManager::game();
    // When claiming, the selection on the map is left as it is. In either case the callback is
    // never called; Close drops it with the question.
    if (game && game->mode() != eMode::claim) {
        Self().SetActive(false);
        ClearInput();
        BoardModules::RefreshMap();
    }
    GameData::audio().sfx_GameSliderCancel()->Play();
    Close(false);
}

void GameUnits::Answer(int count, bool isAutoExecute)
{
    // Taken out before it runs, so that whatever the answer sets off, such as a forced close,
    // cannot give a second one.
    const DOnConfirmUnits confirm = std::exchange(_request.onConfirmUnits, nullptr);
    // A copy, for the callback may lead to Clear, which empties the list in the request.
    const std::vector<Territory*> asked = countries();
    if (!confirm) return;
    // While this is set, Register and Open put things off instead of acting. It has to fall before
    // Close, which may open the next question.
    _isAnswering = true;
    Contain("the answer of the unit picker", &Self(), [&] { confirm(count, asked, isAutoExecute); });
    _isAnswering = false;
}

void GameUnits::ForceClose(bool isOpenendBefore, bool savingGameState)
{
    const GameControl* game = GameManager::game();
    // With isOpenendBefore false, a question that was registered but never opened is answered too.
    if ((isOpen() || !isOpenendBefore) && _request.onConfirmUnits && game) {
        // For a range of 1 to 5 this gives 5 when deploying and 1 in any other phase.
        const int count = game->mode() == eMode::deploy ? _request.max : _request.min;
        OnDisplayUIUnits(count);
        Answer(count, true);
        isPostponendAfterAnnoucement = false;
    }
    Close(savingGameState);
    if (GameManager::game() && GameManager::game()->mode() == eMode::fortify) ClearInput(); // other land may follow
}

void GameUnits::CloseIfOptional()
{
    // Closes without an answer; a question that cannot be cancelled is left standing.
    if (!_request.title || !_request.isCancelAble || !isOpen()) return;
    Close(false);
    ClearInput();
    RefreshMatch();
}

void GameUnits::Close(bool savingGameState)
{
    MapScreen& screen = BoardModules::Screen();
    Self().SetActive(false);
    SetupHoverNavigation(false);
    // Needs the lands of the question, so it comes before Clear, or their pieces would stay
    // enlarged.
    EmphasizePieces(false);
    isPostponendAfterAnnoucement = false;
    screen.TriggerArrowsClear(true);
    GameMapArrowExtension::SetupArrowsHide(_transferArrows);
    RegisterClickTime();
    CloseTitle();
    if (!screen.IsChatOpen()) {
        screen.SetHeaderButtonsVisible(true);
        MoveHelp();
    }
    screen.SetStatsButtonEnabled(true);
    screen.SetFooterVisible(true);
    BaseScreen* current = UIManager::current.Get();
    // The status tray returns only to an empty place: not over another tray or an announcement,
    // nor while the state is being saved.
    if (current && current->CurrentTray() == eTray::none && !screen.HasAnnouncement() && !savingGameState)
        current->OpenTray(eTray::gameStatus);
    if (GameControl* game = GameManager::game()) {
        game->cards().CheckForceTradeCards();
        const bool canAttack = game->mode() == eMode::combat && game->player()->CountriesOwnCount() >= 2;
        // Close also runs when nothing was asked, as from Enter; the title tells the two apart.
        if (_request.title && game->isDevicePlayer() && canAttack) // units were asked for
            MatchHost::Popups().ShowTutorial("tutorial_attack15_attackAgain");
        // Also before Clear, since the remote goes on from the lands just used.
        if (Platform::isTvOS() && !countries().empty()) ContinueByRemote();
    }
    Clear();
    // The waiting question moves in only after Clear, which would wipe it. Registered without
    // Open, it stays closed until someone opens it.
    if (!_next) return;
    _request = std::move(*_next);
    _next.reset();
    if (std::exchange(_opensNext, false)) Open();
}

// On TVs the remote stands on the land from which to go on.
void GameUnits::ContinueByRemote()
{
    if (!BoardModules::input) return;
    GameInput& input = *BoardModules::input;
    BoardModules::RefreshMap();
    const auto glow = [] { // what can be chosen now, at once
        if (BoardModules::map) BoardModules::map->CheckUpdateState();
    };
    glow();
    // Judged by what glows now, hence the refresh before it.
    if (Territory* best = GameInput::GetBestCountryContinueAfterAttack(countries())) {
        input.SetTvOSHoveredCountry(best);
        // In combat the land is also chosen as if clicked, after the old selection is gone, so the
        // next attack can start from it.
        if (GameManager::game()->mode() == eMode::combat && !best->Selected()) {
            input.Clear();
            glow();
            input.OnClickCountry(best, GameMapLabelInfo::PlaceOf(*best), true);
        }
    } else {
        input.Clear();
        glow();
        // With no land to go on from, the remote stands near the last one, where the units went.
        // Close has made sure that there is one.
        input.SetTvOSHoveredCountry(input.GetClosestCountryWorld(GameMapLabelInfo::PlaceOf(*countries().back())));
    }
    BoardModules::Screen().SetFooterVisible(true);
    BoardModules::Screen().FocusMap();
}

void GameUnits::Clear()
{
    // Asked before the reset, as the number of lands is gone after it. Only questions about two
    // lands take their selection back here.
    if (countries().size() == 2) BoardModules::Screen().TriggerSelectionClear(true);
    _request = {};
}

void GameUnits::Hide()
{
    BaseModule::Hide();
    CloseTitle();
    EmphasizePieces(false);
    BoardModules::Screen().TriggerArrowsClear(false);
    GameMapArrowExtension::SetupArrowsHide(_transferArrows);
    // The question itself is kept, so isOpen goes on saying yes while nothing is seen.
    if (_request.title) isPostponendAfterAnnoucement = true;
}

void GameUnits::SetArguments(Player& attacker, Player& defender, int attackerLoss, int defenderLoss)
{
    _arguments = {&attacker, &defender, attackerLoss, defenderLoss};
}

void GameUnits::OnUpdate()
{
    if (!MatchHost::Screen().IsCurrent() || !GameManager::game()) return;
    // Goes on without the wheel too, before the check for an active picker.
    GameMapArrowExtension::Update(_transferArrows);
    if (!Self().IsActive()) return;
    PreviewUnits();
    // On TVs Submit counts only with the focus on the wheel, as it may be meant for another
    // control; on desktops Return does the same as the button.
    const bool isConfirmed = Platform::isTvOS() ? Input::IsPressed("Submit") && _handleScroller->IsSelected()
                                                : Platform::isStandalone() && Input::IsPressed(KeyCode::Return);
    if (isConfirmed && !(UIManager::overlay() && UIManager::overlay()->TakesKeysFrom(Self())))
        ClickOK();
    else if (Platform::isTvOS())
        KeepFocus();
}

// A tip of the battle that closes only now gives the focus back to the board, from where nobody could answer.
void GameUnits::KeepFocus()
{
    const OverlayScreen* overlay = UIManager::overlay();
    // The first quarter of a second belongs to ShowWheel, which selects the wheel by itself.
    if (!overlay || _handleScroller->IsSelected() || Clock::Game() - _openTime <= 0.25) return;
    const bool isElsewhere = overlay->Popup()->IsOpen() || overlay->Tooltip()->isOpen() ||
                             overlay->HelpButton()->IsSelected() || BoardModules::Screen().IsTutorialOpen();
    if (!isElsewhere) _handleScroller->Select();
}

// The pieces on the board already show what the chosen number would bring.
void GameUnits::PreviewUnits()
{
    const GameControl* game = GameManager::game();
    // Only the numbers on the pieces change; the territories keep their units until the answer.
    if (!isOpen() || countries().empty() || !BoardModules::map || !game) return;
    const int count = _slider->SelectedValue();
    auto show = [](const Territory& country, int units) {
        if (GameMapLabelInfo* label = BoardModules::map->Label(country)) label->SetUnits(units);
    };
    const Territory& first = *countries().front();
    if (countries().size() == 1) {
        const bool isClaimed = GameManager::isFogOfWar && game->countEmptyCountries() == 0;
        // With 3 units there and 4 chosen, the piece shows 7. When claiming, this holds only under
        // fog of war and with no empty land left.
        if (game->mode() == eMode::deploy || (game->mode() == eMode::claim && isClaimed))
            show(first, first.Units() + count);
        return;
    }
    const Territory& to = *countries().back();
    // Moving 4 from a land with 10 to one with 2 shows 6 on both.
    if (game->mode() == eMode::fortify) {
        show(to, to.Units() + count);
        show(first, first.Units() - count);
    } else if (game->mode() == eMode::combat) { // all that can go are already there
        // With 1 unit behind and 5 in the conquered land, choosing 3 shows 3 there and 1 + 5 - 3 =
        // 3 behind. The sum stays 6.
        show(to, count);
        show(first, first.Units() + to.Units() - count);
    }
}

void GameUnits::EmphasizePieces(bool value)
{
    if (!BoardModules::map) return;
    for (const Territory* country : countries())
        if (GameMapLabelInfo* label = BoardModules::map->Label(*country)) label->SetEmphasized(value);
}

void GameUnits::OnDisplayUIUnits(int count)
{
    const GameControl* game = GameManager::game();
    // After a conquest no numbers rise, for the units are already in the new land.
    if (!game || !game->player() || _request.title == TitleAttack()) return;
    const glm::vec4 color = game->player()->Color();
    const std::string number = IntUtil::ToString(count);
    const auto& shown = countries();
    // The last land gains and one before it loses: 5 units show as -5 and +5 for a move, and as +5
    // alone for a single land.
    for (std::size_t i = 0; i < shown.size(); ++i)
        BoardModules::Screen().TriggerLabelOnCountry(true, *shown[i], (i + 1 < shown.size() ? "-" : "+") + number,
                                                     color);
}

void GameUnits::SetupHoverNavigation(bool isOpenState)
{
    OverlayScreen* overlay = UIManager::overlay();
    HoverButton* help = overlay ? overlay->HelpButton() : nullptr;
    if (!help) return;
    Navigation navigation = help->GetNavigation();
    navigation.mode = Navigation::Mode::Automatic;
    // While open, the help button and the wheel know only each other as neighbours, so the focus
    // cannot wander off; closing makes the button automatic again.
    if (isOpenState) {
        navigation = {Navigation::Mode::Explicit, {}, {}, {}, *_handleScroller};
        _handleScroller->SetNavigation({Navigation::Mode::Explicit, {}, *help, {}, {}});
    }
    help->SetNavigation(navigation);
}

void GameUnits::RectChanged()
{
    // The size can change before Init has linked the tray.
    if (_tray) Arrange();
}

// Beside each other, or in a narrow window the buttons below a shorter wheel.
void GameUnits::Arrange()
{
    constexpr float cancelWidth = 130;
    const bool hasCancel = _request.isCancelAble && !Platform::isTvOS();
    // The parts need 1026, or 1156 with the cancel button, and 24 to spare. A window of 1100 thus
    // has them side by side without that button and stacked with it.
    const float wide = 1026 + (hasCancel ? cancelWidth : 0);
    const bool isNarrow = Place().Width() < wide + 24;
    _tray->SetSize(isNarrow ? glm::vec2(522, 326) : glm::vec2(wide, 186));
    // Anchor and pivot are the same point, so the offset is the gap to that edge: when stacked, 33
    // down from the top for the wheel and 33 up from the bottom for the buttons.
    auto stand = [isNarrow](Rectangle& part, glm::vec2 narrow, glm::vec2 otherwise, glm::vec2 at) {
        part.SetAnchors(isNarrow ? narrow : otherwise);
        part.SetPivot(isNarrow ? narrow : otherwise);
        part.SetAnchoredPosition(isNarrow ? glm::vec2(0, narrow.y > 0.5f ? -33 : 33) : at);
    };
    Rectangle &wheel = _slider->Place(), &buttons = *_okButton->Self().Parent()->OwnRectangle();
    stand(wheel, {0.5f, 1}, {0, 0.5f}, {33, 0});
    stand(buttons, {0.5f, 0}, {1, 0.5f}, {-32, 0});
    wheel.SetWidth(isNarrow ? 456 : 756);
}
