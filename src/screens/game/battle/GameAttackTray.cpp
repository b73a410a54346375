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
#include "dice/WinChanceCache.h"
#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "engine/controls/Slider.h"
#include "engine/scene/Loop.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/GameUnits.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "platform/lighting/GameSenseManager.h"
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
constexpr double SlideTime = 0.25;
constexpr glm::vec2 TrayAway{0, -750}, CaptionAway{0, -40}, CaptionHere{0, -5};

void RefreshMap()
{
    if (BoardModules::map) BoardModules::map->OnUpdateState();
}

void HideUnits()
{
    if (BoardModules::units) BoardModules::units->Self().SetActive(false);
}
} // namespace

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
    _tokens.push_back(_nextButton->OnClick.Add([this] { OnArrowClick(true); }));
    _tokens.push_back(_previousButton->OnClick.Add([this] { OnArrowClick(false); }));
    for (Button* button : {_attackButton.Get(), Get<Button>("container/stage/dice")})
        _tokens.push_back(button->Clicked.Add([this] { OnAttackClick(); }));
    Button& leave = *Get<Button>("container/panel/btnClose");
    leave.Self().SetActive(!Platform::isTvOS()); // a remote has its back key
    _tokens.push_back(leave.Clicked.Add([this] {
        GameData::audio().sfx_UiRedCloseButton()->Play();
        Screen().OnBackKeyPressed();
    }));
    _tokens.push_back(_attackLimitSlider->ValueChanged.Add([this](float) { OnAttackLimitChanged(); }));
    _tokens.push_back(UIManager::instance->OnScreenChanged.Add([this] { Arrange(); }));
    _container->SetAnchoredPosition(TrayAway);
    Arrange();
}

void GameAttackTray::Exit()
{
    GameModule::Exit();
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
    _container->SetSize({isNarrow ? std::min(774.0f, UIManager::Width() - 24) : wideTray, 340 + row});
    Get<Rectangle>("container/panel")->SetHeight(150 + row);
    // There the panel ends at the window's edge.
    Get<Rectangle>("container/panel/btnClose")->SetAnchoredX(isNarrow ? -26 : -4);
    Get<Rectangle>("container/stage")->SetAnchoredY(60 + row);
    Get<Rectangle>("container/caption")->SetAnchoredY(34 + row);
    constexpr float gaps = 118, narrowestLimit = 232, widestLimit = 366;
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
    RefreshMap();
    SetIsAttacking(false);
    _isAttackerLeft = GameCamera::IsAttackerLeft(MapDisplay::RestPosition(*attack), MapDisplay::RestPosition(*defend));
    Players().SetupPlayers(*(_isAttackerLeft ? attack : defend), *(_isAttackerLeft ? defend : attack));
    GameData::audio().sfx_GameBattleBeginZoom()->Play();
    SetCamera();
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
        arrow->Icon()->SetColor(isLight ? color.FontOutline() : glm::vec4(1));
    }
}

void GameAttackTray::SetCamera()
{
    Territory* countries[] = {AttackCountry(), DefendCountry()};
    if (countries[0] && BoardModules::camera) BoardModules::camera->Set(GameCamera::eType::attackBattle, countries);
}

void GameAttackTray::OnUpdateState()
{
    if (UIState() && UIState()->CurrentTray() == ThisTray) ValidateDiceMode();
}

void GameAttackTray::OnOpenTray()
{
    GameModule::OnOpenTray();
    _openedIn = Clock::Frame();
    _unloading.Kill();
    _isSubmitted = false;
    if (const Territory* country = AttackCountry(); country && country->Player())
        _dices->SetData(&AvatarData(*country->Player()).Dice());
    ShowDiceContainer();
    ShowNextAndPreviousButton();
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
    const int counter = Settings::diceArrowTipCounter() + 1;
    const auto* scenario = GameManager::GetGameData<DScenario>();
    if (counter > known || (scenario && scenario->IsTutorial())) return;
    Settings::SetDiceArrowTipCounter(counter == shownAt ? known : counter);
    if (counter != shownAt) return;
    Delay(*this, 0.5, [this] {
        UIManager::overlay()->Tooltip()->Open(
            TranslationData::tooltip().Item(Platform::isTvOS() ? "tip_diceArrows_TVOS" : "tip_diceArrows"), *_container,
            0, OverlayTooltip::eEdge::top);
    });
}

void GameAttackTray::ShowTray(double delay)
{
    _sliding.Kill();
    _sliding =
        Tween::AnchoredPosition(*_container, {0, 0}, SlideTime).SetDelay(delay).OnDone([this] { _diceHidden = false; });
}

void GameAttackTray::HideTray()
{
    _diceHidden = true;
    _sliding.Kill();
    _sliding = Tween::AnchoredPosition(*_container, TrayAway, SlideTime);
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
    return count >= 1 && count <= int(eDiceMode::dice3x) ? eDiceMode(count) : eDiceMode::blitz;
}

int GameAttackTray::CurrentDiceCount() const
{
    const Territory* country = AttackCountry();
    if (!country) return 0;
    return std::min(country->Units() - 1, _diceMode == eDiceMode::blitz ? 3 : int(_diceMode));
}

void GameAttackTray::ValidateDiceMode()
{
    const GameControl* game = GameManager::game();
    if (!game || !game->player()) return;
    ValidateDiceMode(game->player()->isBlitzMode ? eDiceMode::blitz : _diceMode);
}

void GameAttackTray::ValidateDiceMode(eDiceMode mode)
{
    if (!AttackCountry() || !DefendCountry()) return;
    _diceMode = std::min(mode, MostDice());
    const bool isBlitz = _diceMode == eDiceMode::blitz;
    const RoundConfig round = GetRoundConfig(true);
    const int count = isBlitz ? round.AttackDiceCount() : int(_diceMode);
    ShowMode();
    Players().UpdateTroopPieces(count, round.DefendDiceCount(), false);
    _dices->SetDiceCount(count, isBlitz);
    MatchHost::Relay().UpdateGameStatusTray(count, isBlitz, true);
    if (isBlitz && count >= 1 && !_isAttacking) MatchHost::Popups().ShowTutorial("tutorial_attack10_blitz");
    OnAttackLimitChanged();
}

void GameAttackTray::ShowMode()
{
    const bool isBlitz = _diceMode == eDiceMode::blitz;
    if (isBlitz && _modeLabel->Alpha() == 0) _modeLabel->Place().SetAnchoredPosition(CaptionAway);
    const DAnimationCurve& curve =
        isBlitz ? *GameData::ani().gameBattleBlitzCopyIn() : *GameData::ani().gameBattleBlitzCopyOut();
    _modeFade.Kill();
    _modeMove.Kill();
    _modeFade = TweenerExtentions::SetCurve(Tween::Alpha(*_modeLabel, isBlitz, curve.duration), curve, "alpha");
    _modeMove = TweenerExtentions::SetCurve(
        Tween::AnchoredPosition(_modeLabel->Place(), isBlitz ? CaptionHere : CaptionAway, curve.duration), curve, "y");
}

void GameAttackTray::OnArrowClick(bool isNext)
{
    Settings::SetDiceArrowTipCounter(std::max(10, Settings::diceArrowTipCounter()));
    if (!Platform::isTvOS()) EventSystem::Select(nullptr); // Return attacks
    OnModeClick(isNext);
}

void GameAttackTray::OnModeClick(bool isNext)
{
    if (IsInSequence() || _isAttacking || !AttackCountry()) return;
    const int count = int(MostDice()) + 1;
    if (int(_diceMode) < count) {
        const eDiceMode mode = eDiceMode((int(_diceMode) + (isNext ? 1 : count - 1)) % count);
        const bool isBlitz = mode == eDiceMode::blitz;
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
    return {country ? country->Units() : 1, _attackLimitSlider->Value()};
}

int GameAttackTray::AttackLimitUnits() const
{
    return Limit().Committed();
}

void GameAttackTray::OnAttackLimitChanged()
{
    UpdateAttackLimit();
    UpdateWinChance();
}

void GameAttackTray::UpdateAttackLimit()
{
    const Territory* country = AttackCountry();
    if (!country || !country->Player()) return;
    const AttackLimit limit = Limit();
    const bool isShown = _diceMode == eDiceMode::blitz && limit.IsChoice();
    _attackLimitPanel->SetActive(isShown);
    if (!isShown) return;
    _attackLimitClampedTransform->SetUpperAnchor({limit.Least(), 1});
    _attackLimitClampedTransform->SetSizeDifference({0, 0});
    _attackLimitClampedTransform->Self().SetActive(limit.ShowsLeast());
    if (_attackLimitSlider->Value() < limit.Least()) return _attackLimitSlider->SetValue(limit.Least());
    _attackLimitPercentText->SetText(StringUtil::ToPercentString(float(limit.Committed()) / float(limit.Movable())));
    _attackLimitTroopText->SetParam(0, IntUtil::ToString(limit.Committed()));
    _attackLimitTroopText->SetParam(1, IntUtil::ToString(limit.Movable()));
    const glm::vec4 color = country->Player()->PlayerColor().UI();
    _attackLimitSlider->FillBar()->Self().Get<Shape>()->SetColor(color);
    _attackLimitClampedTransform->Self().Get<Shape>()->SetColor(color);
}

void GameAttackTray::UpdateWinChance()
{
    const Territory *attack = AttackCountry(), *defend = DefendCountry();
    const bool isShown =
        _diceMode == eDiceMode::blitz && attack && defend && attack->Units() > 1 && defend->Units() > 0;
    isShown ? Players().EnableDiceStats() : Players().DisableDiceStats();
    if (!isShown) return;

    constexpr int most = MaxWinChanceThreshold, unknown = -1;
    const eDiceRoll rolls = GameManager::diceRolls;
    const int attackers = AttackLimitUnits(), defenders = defend->Units();
    const int larger = std::max(attackers, defenders), smaller = std::min(attackers, defenders);
    if (larger > most && smaller >= most) return Players().UpdateDiceStats(rolls, unknown);

    auto info = WinChanceCache::Get(std::min(larger, most), GetRoundConfig(false), GetBalanceConfig());
    if (!info->IsReady()) {
        Players().UpdateDiceStats(rolls, unknown);
        if (info == _winChanceInfo) return;
        SetWinChanceInfo(info);
        _winChanceRoutine.Start(Loop::Host(), CalculateWinChance(this, info));
        return;
    }
    SetWinChanceInfo(info);
    const float chance = info->WinChances(std::min(attackers, most), std::min(defenders, most));
    int percentage = GameAttackPlayers::GetDicePercentage(rolls, chance);
    // Of larger armies the table only tells whether it is decided.
    if (larger > most && !GameAttackPlayers::IsPercentageAtLimit(rolls, percentage, defenders > attackers))
        percentage = unknown;
    Players().UpdateDiceStats(rolls, percentage);
}

void GameAttackTray::SetWinChanceInfo(std::shared_ptr<WinChanceInfo> info)
{
    if (info == _winChanceInfo) return;
    _winChanceRoutine.Stop();
    _winChanceRoutine.Clear();
    _winChanceInfo = std::move(info);
}

Routine GameAttackTray::CalculateWinChance(Ref<GameAttackTray> tray, std::shared_ptr<WinChanceInfo> info)
{
    co_await Wait::Frame();
    co_await info->CalculateCoroutine();
    co_await Wait::Frame();
    if (tray && tray->_winChanceInfo == info) tray->UpdateWinChance();
}

// The attack

bool GameAttackTray::IsInSequence() const
{
    const double seconds = Settings::CameraAnimations() ? 2.2 : 0.5;
    return Dice().IsInSequence() || Clock::Unscaled() - _lastTimeOnClickAttack <= seconds;
}

bool GameAttackTray::CanAttack() const
{
    const GameControl* game = GameManager::game();
    const Territory *attack = AttackCountry(), *defend = DefendCountry();
    return IsTrayOpen() && !_isAttacking && !IsInSequence() && game && game->devicePlayer() && attack && defend &&
           attack->Player() && defend->Player() && !Dice().IsOpen() && !MatchHost::TroopTray().IsOpen() &&
           attack->Units() > 1 && defend->Units() != 0;
}

void GameAttackTray::OnAttackClick()
{
    if (!CanAttack()) return;
    SetIsAttacking(true);
    _lastTimeOnClickAttack = Clock::Unscaled();
    ValidateDiceMode();
    Territory &attack = *AttackCountry(), &defend = *DefendCountry();
    _attack = std::make_unique<GameAttack>(attack, defend, int(_diceMode));
    _attack->IsBlitz() ? SendBlitz(attack, defend) : SendAttack(attack, defend);
}

void GameAttackTray::SendAttack(Territory& attackCountry, Territory& defendCountry)
{
    const auto& audio = GameData::audio();
    (_diceMode == eDiceMode::dice3x   ? audio.sfx_GameBattleDice3()
     : _diceMode == eDiceMode::dice2x ? audio.sfx_GameBattleDice2()
                                      : audio.sfx_GameBattleDice1())
        ->Play();
    _attack->HoldColor();
    GameManager::game()->Attack(&attackCountry, &defendCountry, _attack->diceCount, WhenRolled(), WhenConfirmed());
}

void GameAttackTray::SendBlitz(Territory& attackCountry, Territory& defendCountry)
{
    Territory::activeCountries = {&attackCountry, &defendCountry};
    Action().TriggerExplosionOnCountry(true, defendCountry, glm::vec4(1), false);
    GameData::audio().sfx_GameBattleDiceBlitz()->Play();
    GameManager::game()->Blitz(&attackCountry, &defendCountry, Limit().StopUntil(), WhenRolled(), WhenConfirmed());
}

// The answer can come before the attack has been sent, or after another one took its place.
GameControl::OnComplete GameAttackTray::WhenRolled()
{
    return [tray = Ref(*this), attack = Ref(*_attack)](bool isAttackerWin) {
        if (tray && attack) tray->OnRolled(*attack, isAttackerWin);
    };
}

GameControl::ConfirmUnits GameAttackTray::WhenConfirmed()
{
    return [tray = Ref(*this)](int countUnits, std::span<Territory* const> countries, bool isAutoExecute) {
        if (tray) tray->OnConfirmUnitsIfWin(countUnits, countries, isAutoExecute);
    };
}

void GameAttackTray::OnRolled(GameAttack& attack, bool isAttackerWin)
{
    SetIsAttacking(false);
    const GameBattleDiceInfo* battle = GameManager::game() ? GameManager::game()->LastBattleInfo() : nullptr;
    if (!battle) { // refused or lapsed: there is nothing to show
        attack.ReleaseColor();
        attack.step = GameAttack::Step::finished;
        return;
    }
    attack.battle = *battle;
    attack.step = GameAttack::Step::rolled;
    Territory &from = *attack.attackCountry, &to = *attack.defendCountry;
    MatchRelay& relay = MatchHost::Relay();
    if (isAttackerWin) relay.AttackPreUnitsMoved(from, to, from.Units() - 1);
    if (attack.IsBlitz()) return OnBlitzRolled(attack, isAttackerWin);
    Dice().ShowDice(attack);
    if (!isAttackerWin) Delay(*this, 1.5, [] { MatchHost::Relay().RefreshState(); });
}

void GameAttackTray::OnBlitzRolled(GameAttack& attack, bool isAttackerWin)
{
    using Reaction = GameAttackPlayers::Reaction;
    Players().PlayCharacter(attack.attacker.Get(), isAttackerWin ? Reaction::victory : Reaction::lose);
    Players().PlayCharacter(attack.defender.Get(), isAttackerWin ? Reaction::lose : Reaction::victory);
    Players().UpdateUnits(); // along with the losses that rise from the land
    GameSenseManager::SetBattleCompleteAnimation(attack.IsConquered() == _isAttackerLeft);
    attack.step = GameAttack::Step::shown;
    if (!isAttackerWin) {
        MatchHost::Relay().RefreshState();
        FinishAttack();
        OnAttackLimitChanged();
        if (Platform::isTvOS() && BoardModules::input)
            BoardModules::input->SetTvOSHoveredCountry(attack.attackCountry.Get());
        return;
    }
    if (attack.IsConquered()) {
        attack.SpreadColor();
        Players().UpdateTroopPieces(std::min(3, attack.defendCountry->Units()), 0, false);
    }
    _finishing.Kill();
    const DTutorial* victory = GameData::tutorial().tutorial_attack13_battleWon();
    if (attack.IsConquered() && !MatchHost::Popups().HasSeenTutorial(victory->id)) {
        constexpr double untilSeen = 1; // the land has its new colour
        Screen().Tutorial()->Show(victory, [this] { FinishAttack(); }, untilSeen);
    } else if (Settings::CameraAnimations()) {
        _finishing = Delay(*this, GameData::ani().gameAttackCountryBleed()->duration, [this] { FinishAttack(); });
    } else {
        Players().UpdateTroopPieces(0, 0, true);
        FinishAttack();
    }
}

void GameAttackTray::OnDiceShown(GameAttack& attack)
{
    if (&attack != _attack.get() || !attack.IsRunning()) return;
    attack.step = GameAttack::Step::shown;
    FinishAttack();
}

void GameAttackTray::SettleAttack()
{
    if (_attack && _attack->step != GameAttack::Step::sent) FinishAttack();
}

// Once for each attack: the next throw, the move into the land, or the end of somebody.
void GameAttackTray::FinishAttack()
{
    _finishing.Kill();
    if (!_attack || !_attack->IsRunning()) return;
    GameAttack& attack = *_attack;
    attack.step = GameAttack::Step::finished;
    attack.ReleaseColor();
    GameData::audio().sfx_GameBattleEndZoom()->Play();
    const Player* defender = attack.defender.Get();
    const bool isBeaten = attack.IsConquered() && defender && !defender->CountriesOwnCount();
    const bool isLast = GameManager::CheckGameOver() || GameManager::IsGameOver(); // all others are beaten, too
    if (defender && (isBeaten || (isLast && attack.IsConquered()))) DefeatAchievements(*defender);
    if (isLast) return;
    if (isBeaten) GameManager::CheckIfPlayerLost(attack.defender.Get()); // and tells everybody

    BoardModules::Screen().SetFooterVisible(false);
    if (BoardModules::units) BoardModules::units->Open();
    RefreshMap();
    Players().UpdatePlayers();
    if (attack.IsConquered()) return MatchHost::Screen().CloseAttackUI();
    if (attack.attackCountry->Units() < 2) {
        if (BoardModules::input) BoardModules::input->Clear();
        MatchHost::Screen().CloseAttackUI();
    }
    GameManager::UpdateState();
}

void GameAttackTray::DefeatAchievements(const Player& player)
{
    MatchAchievements& achievements = MatchHost::Achievements();
    for (const char* id : {"a_defeat25", "a_defeat50", player.isAi() ? "a_defeat100ai" : "a_defeat100human"})
        achievements.Increment(id);
}

void GameAttackTray::OnConfirmUnitsIfWin(int countUnits, std::span<Territory* const> countries, bool isAutoExecute)
{
    GameInput* input = BoardModules::input.Get();
    Territory &source = *countries[0], &target = *countries[1];
    auto close = [&] {
        MatchHost::Screen().CloseAttackUI();
        GameManager::UpdateState();
        RefreshMap();
    };
    if (source.Player() != target.Player()) {
        HideUnits();
        if (input) input->Clear();
        return close();
    }
    GameControl& game = *GameManager::game();
    if (game.isDevicePlayer()) game.ProcessUnitsAfterAttack(source, target, countUnits);
    if (input) input->Clear();
    Territory* kept = nullptr;
    if (!isAutoExecute) {
        HideUnits();
        kept = GameInput::GetBestCountryContinueAfterAttack(&target, &source);
        if (kept) SelectCountryAfterAttack(*kept);
        close();
    }
    MatchRelay& relay = MatchHost::Relay();
    if (BoardModules::units) {
        const GameUnits::Arguments& battle = BoardModules::units->GetArguments();
        if (battle.attacker && battle.defender)
            relay.Attack(source, target, *battle.attacker, *battle.defender, battle.attackerLoss, battle.defenderLoss);
    }
    relay.RefreshState();
    if (kept) relay.TriggerSelection(std::span(&kept, 1));
}

// On TVs the unit picker goes on from there itself, once it has closed.
void GameAttackTray::SelectCountryAfterAttack(Territory& country)
{
    GameInput* input = BoardModules::input.Get();
    if (!input || Platform::isTvOS()) return;
    country.SetHighlighted(true); // the board will only look again after this
    input->OnClickCountry(&country, country.StartPosition(), true);
}

void GameAttackTray::SetIsAttacking(bool on)
{
    _isAttacking = on;
    _attackLimitSlider->SetInteractable(!on);
    _nextButton->SetInteractable(!on);
    _previousButton->SetInteractable(!on);
    _attackButton->SetInteractable(!on);
}

// Keys and sticks. A stick has to come back before it counts again.
void GameAttackTray::HandleInput()
{
    if (!IsTrayOpen() || _isAttacking || IsInSequence() || BoardModules::Screen().IsTutorialOpen()) return;
    const float x = Input::Axis("Horizontal"), y = Input::Axis("Vertical");
    if (Input::IsPressed("Submit")) _isSubmitted = Clock::Frame() != _openedIn;
    const OverlayScreen& overlay = *UIManager::overlay();
    if (overlay.Popup()->IsOpen() || overlay.Tooltip()->isOpen()) return;
    if (!Platform::isTvOS() && EventSystem::IsByKeys()) EventSystem::Select(nullptr); // all keys are for the battle
    const bool isForButton = !Platform::isTvOS() && EventSystem::Selected(); // clicked before, it hears Return itself
    if (Input::IsReleased("Submit") && std::exchange(_isSubmitted, false) && !isForButton) OnAttackClick();
    if (std::abs(x) < 0.4f) _inputModeSwitch = false;
    if (std::abs(x) > 0.8f && !std::exchange(_inputModeSwitch, true)) OnModeClick(x > 0);
    if (std::abs(y) > 0.2f)
        _attackLimitSlider->SetValue(
            std::clamp(_attackLimitSlider->Value() + y * float(Clock::GameDelta()), 0.0f, 1.0f));
}

// The end

bool GameAttackTray::CheckIfCloseTray()
{
    if (MatchHost::TroopTray().IsOpen()) return false;
    const Territory *attack = AttackCountry(), *defend = DefendCountry();
    if (attack && defend && attack->Units() > 1 && attack->Player() != defend->Player()) return false;
    CloseTray();
    return true;
}

void GameAttackTray::ForceClose()
{
    if (!UIState() || UIState()->CurrentTray() != ThisTray) return;
    if (!GameManager::isProcessingResults && MatchHost::TroopTray().IsOpen())
        UIState()->OpenTray(eTray::none);
    else
        CloseTray();
}

void GameAttackTray::OnCloseTray()
{
    GameModule::OnCloseTray();
    SetIsAttacking(false);
    // Who closes it while a conquest is still being shown moves in all the same.
    if (_finishing.IsActive()) _finishing = Delay(*this, 0, [this] { FinishAttack(); });
    Dice().Hide();
    if (!MatchHost::TroopTray().IsOpen()) {
        BoardModules::Screen().SetFooterVisible(true);
        BoardModules::Screen().SetHeaderButtonsVisible(true);
        UIManager::overlay()->MoveHelp(OverlayScreen::HelpPosition::TopLeft);
    }
    GameInput* input = BoardModules::input.Get();
    const Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    if (Platform::isTvOS() && input && _attack && own) {
        const Territory* hovered = input->TvOSHoveredCountry();
        if (!hovered || hovered->Player() != own)
            for (Territory* country : {_attack->attackCountry.Get(), _attack->defendCountry.Get()})
                if (country && country->Player() == own) input->SetTvOSHoveredCountry(country);
    }
    if (!Dice().IsOpen()) Players().Hide();
    SetArrowBounce(false);
    SetWinChanceInfo(nullptr);
    MatchHost::Relay().UpdateGameStatusTray(1, false, false);
    _unloading = Delay(*this, GameData::ani().trayClose()->duration, [this] { _dices->Unload(); }); // out of sight
}
