/*
 * Lets the player set up a battle between two selected territories, choose blitz or a number of
 * dice, and limit the units a blitz commits. The battle on offer isn't stored: AttackCountry and
 * DefendCountry read it from the map selection each time and return null unless exactly two are
 * selected. StartBattle prepares sides, camera and slider, and OnOpenTray slides the panel in.
 * Arrows, keys and board changes then meet in ValidateDiceMode, which limits the mode, passes the
 * dice counts on and refreshes limit and win chance. Closing hands the map back at once but
 * unloads the dice only after the closing animation.
 */
#include "screens/game/battle/GameAttackTray.h"
#include "assets/AvatarData.h"
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "data/DAudio.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "engine/controls/Slider.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchTroopTray.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTrayDice.h"
#include "screens/game/help/GameTutorial.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include <algorithm>
#include <cmath>

using namespace Qel::Dice;

namespace {
constexpr double slideTime = 0.25;
// The tray slides between trayAway and zero, the mode caption between captionAway and captionHere.
constexpr glm::vec2 trayAway{0, -750}, captionAway{0, -40}, captionHere{0, -5};
} // namespace

// This getter and the two after it dereference without a check, so the screen must already hold
// these modules when they are used.
GameAttackPlayers& GameAttackTray::Players() const
{
    return *Screen().AttackPlayers();
}

GameAttackDice& GameAttackTray::Dice() const
{
    return *Screen().AttackDices();
}

GameAction& GameAttackTray::Action() const
{
    return *Screen().Action();
}

void GameAttackTray::Init()
{
    GameModule::Init();
    _container = Get<Rectangle>("container");
    _nextButton = Get<GenericButton>("container/stage/more");
    _previousButton = Get<GenericButton>("container/stage/less");
    _attackButton = Get<Button>("container/attack");
    _modeLabel = Get<Label>("container/caption/mode");
    _dices = Get<GameAttackTrayDice>("container/stage");
    _attackLimitPanel = Get("container/limit");
    _attackLimitSlider = Get<Slider>("container/limit/slider");
    _attackLimitPercentText = Get<Label>("container/limit/title/percent");
    _attackLimitTroopText = Get<TranslationComponent>("container/limit/troops");
    _attackLimitClampedTransform = Get<Rectangle>("container/limit/slider/track/least");

    _dices->Initialize(*this);
    _nextButton->OnClick.Add(*this, [this] { OnArrowClick(true); });
    _previousButton->OnClick.Add(*this, [this] { OnArrowClick(false); });
    // The dice on the stage act as a second attack button.
    for (Button* button : {_attackButton.Get(), Get<Button>("container/stage/dice")})
        button->Clicked.Add(*this, [this] { OnAttackClick(); });
    Button& leave = *Get<Button>("container/panel/btnClose");
    leave.Self().SetActive(!Platform::isTvOS()); // a remote has its back key
    leave.Clicked.Add(*this, [this] {
        GameData::audio().sfx_UiRedCloseButton()->Play();
        Screen().OnBackKeyPressed();
    });
    _attackLimitSlider->ValueChanged.Add(*this, [this](float) { OnAttackLimitChanged(); });
    UIManager::instance->OnScreenChanged.Add(*this, [this] { Arrange(); });
    // The tray starts out of place, so that the first ShowTray has a way to slide.
    _container->SetAnchoredPosition(trayAway);
    Arrange();
}

void GameAttackTray::Enter()
{
    GameModule::Enter();
    // With no entries left, StartBattle's try_emplace starts each seat at 1.0, the full limit.
    _attackLimits.clear();
}

void GameAttackTray::Exit()
{
    GameModule::Exit();
    // Both delayed calls use this tray, so they are stopped on leaving. That also cancels a
    // pending unload of the dice, which is why they are unloaded directly below.
    _finishing.Kill();
    _unloading.Kill();
    if (BoardModules::input) BoardModules::input->Clear();
    _dices->Unload();
}

void GameAttackTray::OnUpdate()
{
    HandleInput();
    _dices->UpdateDice();
}

// In a narrow window the limit and the button stand in a second row.
void GameAttackTray::Arrange()
{
    constexpr float wideTray = 1240;
    const bool isNarrow = UIManager::Width() < wideTray;
    const float row = isNarrow ? 118 : 0;
    // A window 1000 wide gives a container of 774 by 458; one 600 wide gives 576 by 458.
    _container->SetSize({isNarrow ? std::min(774.0f, UIManager::Width() - 24) : wideTray, 340 + row});
    Get<Rectangle>("container/panel")->SetHeight(150 + row);
    // It stands out over the panel's corner, but not over the window's edge.
    const float beside = (UIManager::Width() - _container->Width()) / 2;
    // With 12 free on each side the button sits at 12 - 38 = -26, its farthest out. With 113 free
    // the sum is 75, which is held at -4.
    Get<Rectangle>("container/panel/btnClose")->SetAnchoredX(std::clamp(beside - 38, -26.0f, -4.0f));
    Get<Rectangle>("container/stage")->SetAnchoredY(60 + row);
    Get<Rectangle>("container/caption")->SetAnchoredY(34 + row);
    constexpr float gaps = 118, narrowestLimit = 232, widestLimit = 366;
    // The button gives way before the limit does. In a container of 576 it shrinks to 576 - 118 -
    // 232 = 226, which leaves the limit exactly its narrowest 232. At 774 the button keeps 270 and
    // the limit is capped at 366 of the 386 left.
    const float button = isNarrow ? std::min(270.0f, _container->Width() - gaps - narrowestLimit) : 270;
    Get<Rectangle>("container/attack")->SetWidth(button);
    Get<Rectangle>("container/limit")
        ->SetWidth(isNarrow ? std::min(widestLimit, _container->Width() - gaps - button) : 284);
    Get<Rectangle>("container/Tutorial Target")->SetHeight(285 + row);
}

// The battle on offer

Territory* GameAttackTray::AttackCountry() const
{
    const GameInput* input = BoardModules::input.Get();
    return input && input->selectionCount() == 2 ? input->selectionFirst() : nullptr;
}

Territory* GameAttackTray::DefendCountry() const
{
    const GameInput* input = BoardModules::input.Get();
    return input && input->selectionCount() == 2 ? input->selectionLast() : nullptr;
}

void GameAttackTray::StartBattle()
{
    Territory *attack = AttackCountry(), *defend = DefendCountry();
    if (!attack || !defend) return;
    BoardModules::RefreshMap();
    SetIsAttacking(false);
    // Worked out before SetupPlayers, because it decides which territory goes to which side, here
    // and for the dice bonuses below.
    _isAttackerLeft = GameCamera::IsAttackerLeft(MapDisplay::RestPosition(*attack), MapDisplay::RestPosition(*defend));
    Players().SetupPlayers(*(_isAttackerLeft ? attack : defend), *(_isAttackerLeft ? defend : attack));
    GameData::audio().sfx_GameBattleBeginZoom()->Play();
    SetCamera();
    // The slider gets this seat's own value before the dice mode is validated, since that ends by
    // saving the slider's position for the attacker's seat. The other way round, the last seat's
    // limit would be stored for this one. try_emplace keeps an existing value and adds 1.0 for a
    // new seat.
    if (const Player* player = attack->Player())
        _attackLimitSlider->SetValue(_attackLimits.try_emplace(player->IdxPlayer(), 1.0f).first->second);
    // Each battle starts from three dice, or as many as can be thrown. The overload without a
    // mode, called when the tray opens, changes this to blitz for a player who has isBlitzMode
    // set.
    ValidateDiceMode(eDiceMode::dice3x);

    DiceAugment attackAugments{}, defendAugments{};
    if (const GameControl* game = GameManager::game())
        game->gameDices().GetDiceAugments(attack, defend, attackAugments, defendAugments);
    // All of them tell what changes for the defender.
    Players().UpdateDiceAugments(_isAttackerLeft ? DiceAugment::None : defendAugments,
                                 _isAttackerLeft ? defendAugments : DiceAugment::None);
    if (attack->Player()) ColorArrows(attack->Player()->PlayerColor());
}

void GameAttackTray::ColorArrows(GamePlayerColor& color)
{
    constexpr float light = 0.6f;
    const bool isLight = Maths::Brightness(color.UI()) > light;
    for (GenericButton* arrow : {_nextButton.Get(), _previousButton.Get()}) {
        arrow->Self().Get<Shape>()->SetColor(color.UI());
        // On a bright colour a white icon would hardly show, so above a brightness of 0.6 it takes
        // the outline colour instead.
        arrow->Icon()->SetColor(isLight ? color.FontOutline() : glm::vec4(1));
    }
}

void GameAttackTray::SetCamera()
{
    Territory* countries[] = {AttackCountry(), DefendCountry()};
    // The two getters share the same condition of two selected territories, so testing the first
    // stands for both.
    if (countries[0] && BoardModules::camera) BoardModules::camera->Set(GameCamera::eType::attackBattle, countries);
}

void GameAttackTray::OnUpdateState()
{
    if (!UIState() || UIState()->CurrentTray() != thisTray) return;
    // While an attack is under way or its outcome is still being shown, an empty selection doesn't
    // close the tray.
    const bool isFighting = _isAttacking || _finishing.IsActive() || Dice().IsInSequence();
    if (!AttackCountry() && !isFighting) return CloseTray(); // who looks at the continents gives the battle up
    ValidateDiceMode();
}

void GameAttackTray::OnOpenTray()
{
    GameModule::OnOpenTray();
    // HandleInput compares this with the current frame, so that the press which opened the tray
    // doesn't also start an attack.
    _openedIn = Clock::Frame();
    // An unload left over from the last closing would otherwise take away the dice of the battle
    // that opens now.
    _unloading.Kill();
    _isSubmitted = false;
    if (const Territory* country = AttackCountry(); country && country->Player())
        _dices->SetData(&AvatarData(*country->Player()).Dice());
    ShowDiceContainer();
    ShowNextAndPreviousButton();
    // When there is nothing to fight for, the tray has already been closed by this call, so the
    // header and footer mustn't be hidden after it.
    if (CheckIfCloseTray()) return;
    ShowTray(0);
    ShowArrowTip();
    SetCamera();
    MapScreen& screen = BoardModules::Screen();
    screen.SetHeaderButtonsVisible(false);
    screen.SetFooterVisible(false);
    Players().Show(); // the tutorial explains the two first, then how they can fight
    ValidateDiceMode();
    UIManager::overlay()->MoveHelp(OverlayScreen::HelpPosition::TopLeft);
    SetArrowBounce(true);
}

// Once, at the fifth battle, for those who haven't found the arrows by then.
void GameAttackTray::ShowArrowTip()
{
    constexpr int shownAt = 5, known = 10;
    // The stored value counts openings of the tray. The first four store 1 to 4; the fifth stores
    // 10 and shows the tip, and from then on 11 is over the limit. OnArrowClick also raises it to
    // 10, so whoever has used the arrows never gets the tip.
    const int counter = Settings::diceArrowTipCounter() + 1;
    const auto* scenario = GameManager::GetGameData<DScenario>();
    if (counter > known || (scenario && scenario->IsTutorial())) return;
    Settings::SetDiceArrowTipCounter(counter == shownAt ? known : counter);
    if (counter != shownAt) return;
    Delay(*this, 0.5, [this] {
        if (!IsTrayOpen()) return Settings::SetDiceArrowTipCounter(shownAt - 1); // the next battle has it
        UIManager::overlay()->Tooltip()->Open(
            TranslationData::tooltip().Item(Platform::isTvOS() ? "tip_diceArrows_TVOS" : "tip_diceArrows"),
            _dices->Place(), 0, OverlayTooltip::eEdge::top);
    });
}

void GameAttackTray::ShowTray(double delay)
{
    // Stopping the slide in progress first keeps two tweens from pulling at the same container.
    _sliding.Kill();
    _sliding =
        Tween::AnchoredPosition(*_container, {0, 0}, slideTime).SetDelay(delay).OnDone([this] { _diceHidden = false; });
}

void GameAttackTray::HideTray()
{
    // Set as soon as hiding begins, whereas ShowTray clears it only when its slide is done.
    // DiceHidden is therefore false only once the tray has fully arrived.
    _diceHidden = true;
    _sliding.Kill();
    _sliding = Tween::AnchoredPosition(*_container, trayAway, slideTime);
}

void GameAttackTray::ShowDiceContainer()
{
    _container->Self().SetActive(true);
}

void GameAttackTray::HideDiceContainer()
{
    _container->Self().SetActive(false);
}

void GameAttackTray::ShowNextAndPreviousButton()
{
    _nextButton->Self().SetActive(true);
    _previousButton->Self().SetActive(true);
}

void GameAttackTray::HideNextAndPreviousButton()
{
    _nextButton->Self().SetActive(false);
    _previousButton->Self().SetActive(false);
}

void GameAttackTray::SetArrowBounce(bool on)
{
    // The two endless tweens are made the first time bouncing is turned on; later calls only pause
    // or resume them. The side mirrors the path: 200 to 225 for next, -200 to -225 for previous.
    if (!_nextBounceTween && on) {
        constexpr float near = 200, far = 225;
        const DAnimationCurve& curve = *GameData::ani().nextButton();
        auto bounce = [&curve](GenericButton& button, float side) {
            button.Place().SetAnchoredX(near * side);
            return TweenerExtentions::SetCurve(Tween::AnchoredX(button.Place(), far * side, curve.duration), curve, "x")
                .InWholeUnits()
                .SetLoops(-1);
        };
        _nextBounceTween = bounce(*_nextButton, 1);
        _prevBounceTween = bounce(*_previousButton, -1);
    }
    for (Tween* tween : {&_nextBounceTween, &_prevBounceTween}) on ? tween->Resume() : tween->Pause();
}

// How it is fought

GameAttackTray::RoundConfig GameAttackTray::GetRoundConfig(bool applyBattle) const
{
    const GameControl* game = GameManager::game();
    return game ? game->gameDices().GetRoundConfig(AttackCountry(), DefendCountry(), applyBattle)
                : RoundConfig::Default();
}

std::optional<BalanceConfig> GameAttackTray::GetBalanceConfig() const
{
    const GameControl* game = GameManager::game();
    return game ? game->gameDices().GetBalanceConfig() : std::nullopt;
}

GameAttackTray::eDiceMode GameAttackTray::MostDice() const
{
    const int count = GetRoundConfig(true).AttackDiceCount();
    // Counts from 1 to 3 match the enum values. Anything else, such as 0, becomes blitz, and since
    // blitz is the lowest value, ValidateDiceMode then limits any mode to it.
    return count >= 1 && count <= int(eDiceMode::dice3x) ? eDiceMode(count) : eDiceMode::blitz;
}

int GameAttackTray::CurrentDiceCount() const
{
    const Territory* country = AttackCountry();
    if (!country) return 0;
    // One unit has to stay behind, so 3 units throw 2 dice even in a blitz, while 10 units throw 3
    // in a blitz and 2 in dice2x.
    return std::min(country->Units() - 1, _diceMode == eDiceMode::blitz ? 3 : int(_diceMode));
}

void GameAttackTray::ValidateDiceMode()
{
    const GameControl* game = GameManager::game();
    if (!game || !game->player()) return;
    // The player's stored choice of blitz wins over the current mode. Otherwise the current mode
    // is only checked again, as units may have been lost since.
    ValidateDiceMode(game->player()->isBlitzMode ? eDiceMode::blitz : _diceMode);
}

void GameAttackTray::ValidateDiceMode(eDiceMode mode)
{
    if (!AttackCountry() || !DefendCountry()) return;
    // The enum's order does the limiting: three dice with at most two possible becomes dice2x, and
    // blitz, being 0, always stays blitz.
    _diceMode = std::min(mode, MostDice());
    const bool isBlitz = _diceMode == eDiceMode::blitz;
    const RoundConfig round = GetRoundConfig(true);
    // Blitz has the enum value 0, which is no number of dice, so its count comes from the round
    // configuration.
    const int count = isBlitz ? round.AttackDiceCount() : int(_diceMode);
    ShowMode();
    Players().UpdateTroopPieces(count, round.DefendDiceCount(), false);
    _dices->SetDiceCount(count, isBlitz);
    MatchHost::Relay().UpdateGameStatusTray(count, isBlitz, true);
    if (isBlitz && count >= 1 && !_isAttacking) MatchHost::Popups().ShowTutorial("tutorial_attack10_blitz");
    // Kept last, because the limit and the win chance both depend on the mode set above.
    OnAttackLimitChanged();
}

void GameAttackTray::ShowMode()
{
    const bool isBlitz = _diceMode == eDiceMode::blitz;
    // Only an invisible caption is put at its starting point. One that is still fading goes on
    // from where it is, without a jump.
    if (isBlitz && _modeLabel->Alpha() == 0) _modeLabel->Place().SetAnchoredPosition(captionAway);
    const DAnimationCurve& curve =
        isBlitz ? *GameData::ani().gameBattleBlitzCopyIn() : *GameData::ani().gameBattleBlitzCopyOut();
    _modeFade.Kill();
    _modeMove.Kill();
    _modeFade = TweenerExtentions::SetCurve(Tween::Alpha(*_modeLabel, isBlitz, curve.duration), curve, "alpha");
    _modeMove = TweenerExtentions::SetCurve(
        Tween::AnchoredPosition(_modeLabel->Place(), isBlitz ? captionHere : captionAway, curve.duration), curve, "y");
}

void GameAttackTray::OnArrowClick(bool isNext)
{
    Settings::SetDiceArrowTipCounter(std::max(10, Settings::diceArrowTipCounter()));
    // If the arrow stayed selected, HandleInput would take the next Return as meant for that
    // button and wouldn't attack.
    if (!Platform::isTvOS()) EventSystem::Select(nullptr); // Return attacks
    OnModeClick(isNext);
}

void GameAttackTray::OnModeClick(bool isNext)
{
    if (IsInSequence() || _isAttacking || !AttackCountry()) return;
    // Blitz counts as one more choice beside the dice. With three dice possible there are 4 modes:
    // next from dice3x gives (3 + 1) % 4 = 0, blitz, and previous from blitz gives (0 + 3) % 4 =
    // 3.
    const int count = int(MostDice()) + 1;
    // The current mode can exceed what is possible by now, such as dice3x when only two dice are
    // left. The click then only brings it back into range instead of stepping on.
    if (int(_diceMode) < count) {
        const eDiceMode mode = eDiceMode((int(_diceMode) + (isNext ? 1 : count - 1)) % count);
        const bool isBlitz = mode == eDiceMode::blitz;
        // The choice is stored with the player before validating, or the next ValidateDiceMode
        // without a mode would go back to the old one.
        if (const GameControl* game = GameManager::game(); game && game->player())
            game->player()->isBlitzMode = isBlitz;
        ValidateDiceMode(mode);
        (isBlitz ? GameData::audio().sfx_GameSelectBlitz() : GameData::audio().sfx_GameBattleDiceToggle())->Play();
    } else {
        ValidateDiceMode();
    }
    Players().UpdatePlayers();
}

AttackLimit GameAttackTray::Limit() const
{
    const Territory* country = AttackCountry();
    // Without a battle a single unit stands in, so the limit can be asked for at any time.
    return {country ? country->Units() : 1, _attackLimitSlider->Value()};
}

int GameAttackTray::AttackLimitUnits() const
{
    return Limit().Committed();
}

void GameAttackTray::OnAttackLimitChanged()
{
    const Territory* country = AttackCountry();
    // Saved for each seat, so that players who take turns on one device find their own limit again
    // in StartBattle.
    if (country && country->Player()) _attackLimits[country->Player()->IdxPlayer()] = _attackLimitSlider->Value();
    UpdateAttackLimit();
    UpdateWinChance();
}

void GameAttackTray::UpdateAttackLimit()
{
    const Territory* country = AttackCountry();
    if (!country || !country->Player()) return;
    const AttackLimit limit = Limit();
    // Single throws have no limit to set, and the panel also goes when the units leave no choice.
    const bool isShown = _diceMode == eDiceMode::blitz && limit.IsChoice();
    _attackLimitPanel->SetActive(isShown);
    if (!isShown) return;
    // The upper anchor marks the least share of the track. With no size difference the bar follows
    // the anchors, and so fits the track at both widths that Arrange gives the limit.
    _attackLimitClampedTransform->SetUpperAnchor({limit.Least(), 1});
    _attackLimitClampedTransform->SetSizeDifference({0, 0});
    _attackLimitClampedTransform->Self().SetActive(limit.ShowsLeast());
    // A slider below the least share is pushed up to it. The texts are left to the next pass,
    // which comes through OnAttackLimitChanged when the slider reports its new value.
    if (_attackLimitSlider->Value() < limit.Least()) return _attackLimitSlider->SetValue(limit.Least());
    // The percentage is taken from whole units, not from the slider: 3 committed of 4 movable
    // reads as 75 percent even if the handle stands a little beside it.
    _attackLimitPercentText->SetText(StringUtil::ToPercentString(float(limit.Committed()) / float(limit.Movable())));
    _attackLimitTroopText->SetParam(0, IntUtil::ToString(limit.Committed()));
    _attackLimitTroopText->SetParam(1, IntUtil::ToString(limit.Movable()));
    const glm::vec4 color = country->Player()->PlayerColor().UI();
    _attackLimitSlider->FillBar()->Self().Get<Shape>()->SetColor(color);
    _attackLimitClampedTransform->Self().Get<Shape>()->SetColor(color);
}

// This is also the callback given to _winChance, so it can run outside the player's input. It
// therefore reads mode, territories and limit anew and copes with having no battle.
void GameAttackTray::UpdateWinChance()
{
    const Territory *attack = AttackCountry(), *defend = DefendCountry();
    // An attacker with one unit can't attack and a territory without units has nobody to beat, so
    // neither case has a chance to show.
    const bool isShown =
        _diceMode == eDiceMode::blitz && attack && defend && attack->Units() > 1 && defend->Units() > 0;
    isShown ? Players().EnableDiceStats() : Players().DisableDiceStats();
    if (!isShown) return;
    Players().UpdateDiceStats(GameManager::diceRolls, _winChance.Percentage(AttackLimitUnits(), defend->Units(),
                                                                            GetRoundConfig(false), GetBalanceConfig()));
}

// Keys and sticks. A stick has to come back before it counts again.
void GameAttackTray::HandleInput()
{
    if (!IsTrayOpen() || _isAttacking || IsInSequence() || BoardModules::Screen().IsTutorialOpen()) return;
    if (UIManager::overlay()->TakesKeysFrom(Self())) {
        // A press begun before the overlay took the keys is forgotten, or letting go after it
        // closes would attack.
        _isSubmitted = false;
        return;
    }
    const float x = Input::Axis("Horizontal"), y = Input::Axis("Vertical");
    if (Input::IsPressed("Submit")) _isSubmitted = Clock::Frame() != _openedIn;
    if (!Platform::isTvOS() && EventSystem::IsByKeys()) EventSystem::Select(nullptr); // all keys are for the battle
    const bool isForButton = !Platform::isTvOS() && EventSystem::Selected(); // clicked before, it hears Return itself
    // An attack needs both press and release in this tray. The exchange comes before the test for
    // a button, so the press is used up even when the selected button handles Return itself.
    if (Input::IsReleased("Submit") && std::exchange(_isSubmitted, false) && !isForButton) OnAttackClick();
    if (std::abs(x) < 0.4f) _inputModeSwitch = false;
    // The stick counts once beyond 0.8 and is ready again only below 0.4. Going 0.9, 0.6, 0.9
    // changes the mode once; 0.9, 0.3, 0.9 changes it twice.
    if (std::abs(x) > 0.8f && !std::exchange(_inputModeSwitch, true)) OnModeClick(x > 0);
    // The vertical axis moves the limit by its strength and the time passed: 0.5 during a delta of
    // 0.02 adds 0.01. Values up to 0.2 are ignored as drift.
    if (std::abs(y) > 0.2f)
        _attackLimitSlider->SetValue(
            std::clamp(_attackLimitSlider->Value() + y * float(Clock::GameDelta()), 0.0f, 1.0f));
}

// The end

bool GameAttackTray::CheckIfCloseTray()
{
    // The troop tray still needs this battle's territories, so nothing is closed while it is open.
    if (MatchHost::TroopTray().IsOpen()) return false;
    const Territory *attack = AttackCountry(), *defend = DefendCountry();
    // After a conquest both territories have the same owner, which ends the battle just as an
    // attacker with one unit left does.
    if (attack && defend && attack->Units() > 1 && attack->Player() != defend->Player()) return false;
    CloseTray();
    return true;
}

void GameAttackTray::ForceClose()
{
    if (!UIState() || UIState()->CurrentTray() != thisTray) return;
    if (!GameManager::isProcessingResults && MatchHost::TroopTray().IsOpen())
        UIState()->OpenTray(eTray::none);
    else
        CloseTray();
}

void GameAttackTray::OnCloseTray()
{
    // If a fight is still being shown, the wait in _finishing is replaced by one without delay, so
    // its outcome is settled right after closing instead of being lost.
    GameModule::OnCloseTray();
    SetIsAttacking(false);
    // Whoever closes it, or pauses, while dice or a conquest are still being shown moves in all the same.
    if (_finishing.IsActive() || Dice().IsInSequence())
        _finishing = Delay(*this, 0, [this] {
            Dice().ForceClose();
            FinishAttack();
        });
    Dice().Hide();
    // With the troop tray open the turn isn't back on the plain map yet, so header and footer stay
    // hidden.
    if (!MatchHost::TroopTray().IsOpen()) {
        BoardModules::Screen().SetFooterVisible(true);
        BoardModules::Screen().SetHeaderButtonsVisible(true);
        UIManager::overlay()->MoveHelp(OverlayScreen::HelpPosition::TopLeft);
    }
    GameInput* input = BoardModules::input.Get();
    const Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    if (Platform::isTvOS() && input && _attack && own) {
        // The remote's focus moves only if it isn't on the player's own land already. The loop
        // doesn't stop at the first match: after a conquest both territories are the player's, and
        // the conquered one, tested last, gets the focus.
        const Territory* hovered = input->TvOSHoveredCountry();
        if (!hovered || hovered->Player() != own)
            for (Territory* country : {_attack->attackCountry.Get(), _attack->defendCountry.Get()})
                if (country && country->Player() == own) input->SetTvOSHoveredCountry(country);
    }
    Players().Hide(); // also while dice fade: nobody else would
    SetArrowBounce(false);
    _winChance.Clear();
    MatchHost::Relay().UpdateGameStatusTray(1, false, false);
    // The dice stay loaded until the closing animation is over, or they would vanish in full view.
    // Opening the tray again before that cancels the unload.
    _unloading = Delay(*this, GameData::ani().trayClose()->duration, [this] { _dices->Unload(); }); // out of sight
}
