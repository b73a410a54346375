/*
 * Keeps the footer in step with the match and hands its clicks on to chats, trays and tooltips.
 * Init binds the parts, Enter clears what a former match left, and OnUpdateState then fills the
 * status for the current mode, lays everything out again and refreshes the cards. Sliding and
 * covering are separate: ShowFooter and HideFooter move the whole footer, while SetCovered hides
 * it without touching that movement. The trade tab runs on its own list of tweens, which is killed
 * before a new set starts.
 */
#include "screens/game/hud/GameFooter.h"
#include "core/objects/GameObjectUtil.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Library.h"
#include "map/BoardModules.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchTroopTray.h"
#include "match/modes/GameModes.h"
#include "match/modes/SpeedyGameControl.h"
#include "match/turns/GameControlCards.h"
#include "screens/game/GameScreen.h"
#include "screens/game/hud/GameFooterStatsButton.h"
#include "screens/game/players/GameChatPublic.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/elements/UIExtension.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressButtonScale.h"
#include "ui/widgets/SlideButton.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>

namespace {
constexpr glm::vec4 red{151 / 255.0f, 32 / 255.0f, 42 / 255.0f, 1}, green{76 / 255.0f, 112 / 255.0f, 23 / 255.0f, 1},
    black{0, 0, 0, 1};
constexpr float hiddenY = -500;
constexpr double tabSeconds = 0.25;
} // namespace

void GameFooter::Init()
{
    GameModule::Init();
    _statsButton = Get<GameFooterStatsButton>("buttons/stats");
    _statsButton->Initialize(Screen());
    _footerButtonContainer = Get<Rectangle>("buttons");
    _cardsButton = Get<DepressButtonScale>("buttons/cards");
    _cardsCountLabel = Get<Label>("buttons/cards/count");
    _cardsImage = Get<Image>("buttons/cards/deck");
    _chatButton = Get<DepressButtonScale>("buttons/chat");
    _statusContainer = Get<Rectangle>("status");
    _roundContainer = Get("status/round");
    _roundLabel = Get<Label>("status/round/value");
    _percentageContainer = Get("status/percentage");
    _percentageLabel = Get<Label>("status/percentage/value");
    _capitalContainer = Get("status/capital");
    _capitalLabel = Get<Label>("status/capital/value");
    _scenarioContainer = Get("status/scenario");
    _scenarioObjectiveLabel = GameObjectUtil::GetOrAdd<TranslationComponent>(*Get("status/scenario/value"));
    _personaContainer = Get("status/persona");
    _personaLabel = Get<Label>("status/persona/value");
    _cardsTooltip = Get<SlideButton>("tradeTab");
    _toolTipContainer = Get<Rectangle>("tradeTab/slider");
    _toolTipHoverIcon = Get<Image>("tradeTab/slider/icon");

    auto* percentageHelp = Get<HoverButton>("status/percentage/help");
    auto* capitalHelp = Get<HoverButton>("status/capital/help");
    // The cast gives the braced list a single element type, without which the loop wouldn't
    // compile.
    for (HoverButton* button : {static_cast<HoverButton*>(_cardsButton.Get()), percentageHelp, capitalHelp}) {
        button->hover().scaleHover = 1.25f;
        button->hover().scalePulse = 2.2f;
    }
    _roundLabel->SetText("-/-");
    _percentageLabel->SetText("0%");
    _capitalLabel->SetText("-");
    _scenarioObjectiveLabel->ForceText("-");
    auto onClick = [this](Button& button, std::function<void()> call) { button.Clicked.Add(*this, std::move(call)); };
    onClick(*_cardsButton, [this] { OnCardsClick(); });
    onClick(*_chatButton, [this] { OnChatClick(); });
    onClick(*percentageHelp, [this] { Explain("ui_game_LeaderHelp", *_percentageLabel); });
    onClick(*capitalHelp, [this] { Explain("ui_game_CapitalHelp", *_capitalLabel); });
    onClick(*Get<Button>("status/persona/less"), [this] { SwapPersona(-1); });
    onClick(*Get<Button>("status/persona/more"), [this] { SwapPersona(1); });
    UIExtension::Hide(*_toolTipHoverIcon);
    _cardsTooltip->onSlide.Add(*this, [this](bool hoverOn) { OnToolTipHover(hoverOn); });
    // Parks the tab switched off with its slider pushed out, so the first set to trade starts from
    // the hidden place.
    EnableCardToolTip(false);
}

void GameFooter::Enter()
{
    GameModule::Enter();
    // The update methods mostly switch on just the areas of their own mode, so one left on from a
    // match in another mode would stay visible.
    for (const Ref<Object>& area :
         {_roundContainer, _percentageContainer, _capitalContainer, _scenarioContainer, _personaContainer})
        area->SetActive(false);
    RectChanged();
    ToggleChatButton();
    _mapReady = {};
    // With a theme loaded already there may be no further event to wait for, so the deck is set at
    // once. Otherwise the token holds the subscription until Exit or the next Enter clears it.
    if (MapDisplay::MapTheme())
        OnMapReady(true);
    else
        _mapReady = MapDisplay::MapReady.Add([this](bool success) { OnMapReady(success); });
    _statsButton->Enter();
}

void GameFooter::Exit()
{
    GameModule::Exit();
    _mapReady = {};
}

bool GameFooter::IsAbovePanel() const
{
    constexpr float narrow = 1500;
    return Place().Width() < narrow;
}

// How far the match has got stands in the corner; where the panel leaves no room there, above that, beside the players,
// and in a tall window above the buttons.
void GameFooter::RectChanged()
{
    constexpr float margin = 24, abovePanel = 198, panel = 900, besideAdviser = 136, besidePlayers = 206;
    constexpr float buttons = 128, line = 72;
    // The layout can be asked for before Init has bound the parts; there is nothing to place then.
    if (!_statusContainer) return;
    const float width = Place().Width(), status = _statusContainer->PreferredWidth();
    const float y = IsAbovePanel() ? abovePanel : margin;
    const bool isTall = width < GameChatSidebar::widestForRows;
    const float corner = Config::setupGameType() == eGameSetupType::localSingle ? besideAdviser : margin;
    const bool isInCorner = corner + status < (width - panel) / 2;
    if (isTall)
        UIExtension::SetPosition(*_statusContainer, margin, y + buttons);
    else if (isInCorner)
        UIExtension::SetPosition(*_statusContainer, corner, margin);
    else
        UIExtension::SetPosition(*_statusContainer, besidePlayers, abovePanel);
    constexpr float leastForSwitches = 766; // beside the buttons, where above them is land
    // True from 766 up to, but not including, 1500, the width from which the buttons stand beside
    // the panel.
    _statsButton->Arrange(IsAbovePanel() && width >= leastForSwitches);
    UIExtension::SetY(*_footerButtonContainer, y);
    // In a tall window the status takes the line right above the buttons, so the tab moves up by
    // 72 more. With y at 198 that is 398 instead of 326; an empty status takes no line.
    UIExtension::SetY(*_cardsTooltip, y + buttons + (isTall && status > 0 ? line : 0));
}

void GameFooter::ToggleChatButton()
{
    UIExtension::SetVisible(*_chatButton, Config::SetupIsOnline() || Config::allowChatInSinglePlayer);
}

// A failed load or a missing theme clears the sprite, so the deck of a former map doesn't stay on
// the button.
void GameFooter::OnMapReady(bool success)
{
    const MapThemeInfo* theme = success ? MapDisplay::MapTheme() : nullptr;
    _cardsImage->SetSprite(theme ? Library::Get<Sprite>(theme->CardDeckSprite()) : nullptr);
}

// Sliding

void GameFooter::ShowFooter()
{
    if (!Screen().IsActive()) return;
    if (!_isCovered) Show();
    SetStatusVisible(true);
    Slide(0, *GameData::ani().gameButtonsIn());
}

void GameFooter::HideFooter()
{
    if (!Screen().IsActive()) return;
    _statsButton->Close();
    SetStatusVisible(false);
    Slide(hiddenY, *GameData::ani().gameButtonsOut());
}

void GameFooter::SetStatusVisible(bool visible)
{
    UIExtension::SetVisible(*_statusContainer, visible);
}

void GameFooter::SetCovered(bool isCovered)
{
    _isCovered = isCovered;
    isCovered ? Hide() : Show();
}

void GameFooter::Slide(float y, const DAnimationCurve& curve)
{
    // The former slide ends here, or two tweens would pull at the same position when the footer is
    // shown and hidden in quick succession.
    _containerTween.Kill();
    _containerTween = Tween::AnchoredPosition(Place(), {0, y}, curve.duration);
    TweenerExtentions::SetCurve(_containerTween, curve, "y");
}

// The state of the match

bool GameFooter::TellsStatus()
{
    using enum eGameMode;
    // These are the modes that have a case in OnUpdateState, and the scenario test matches its
    // default branch. A mode added to one has to be added to the other.
    constexpr eGameMode modes[] = {RapidRound, RapidPercentage, CapitalConquest, Speedy};
    const auto* scenario = GameManager::GetGameData<DScenario>();
    return std::ranges::find(modes, GameManager::gameMode) != std::end(modes) || (scenario && scenario->HasObjective());
}

// The order matters: the mode's update switches areas on or off and changes their texts, and
// RectChanged afterwards measures the status container's preferred width. Measured earlier, the
// layout would be that of the former state.
void GameFooter::OnUpdateState()
{
    const GameControl* game = GameManager::game();
    UIExtension::SetVisible(*_cardsButton, game && game->devicePlayer());
    switch (GameManager::gameMode) {
    case eGameMode::RapidRound:
        UpdateRound();
        break;
    case eGameMode::RapidPercentage:
        UpdatePercentage();
        break;
    case eGameMode::CapitalConquest:
        UpdateCapital();
        break;
    case eGameMode::Speedy:
        UpdateSpeedy();
        break;
    default:
        if (const auto* scenario = GameManager::GetGameData<DScenario>(); scenario && scenario->HasObjective())
            UpdateScenario();
    }
    RectChanged(); // the state may need a line of its own
    UpdateCardCount();
}

// Safe to repeat on every update: a pulse that runs already is left alone, so it doesn't jump back
// to its start. When it stops, the scale returns to 1, as the tween may have been killed anywhere
// between 1 and 0.9.
void GameFooter::Emphasize(Label& label, const glm::vec4& outline, bool pulses, Tween& pulse)
{
    label.OwnMaterial().SetOutline(0.5f, outline);
    if (!pulses) {
        pulse.Kill();
        label.Self().SetLocalScale(glm::vec3(1));
    } else if (!pulse.IsActive()) {
        pulse =
            Tween::Scale(label.Self(), {0.9f, 0.9f, 1}, 1.5).SetEase(Ease::QuadOut).SetLoops(-1, Repeat::BackAndForth);
    }
}

// Also used by the capital and speedy modes, which show the bare round without a limit or a pulse.
// Rounds count from 0: with a limit of 10, round 9 reads "10/10", passes 9 >= 9 and pulses in red.
void GameFooter::UpdateRound()
{
    _roundContainer->SetActive(true);
    const int round = GameManager::currentRound;
    const bool isLimited = GameManager::gameMode == eGameMode::RapidRound;
    _roundLabel->SetText(isLimited ? fmt::format("{}/{}", round + 1, GameManager::roundLimit)
                                   : IntUtil::ToString(round + 1));
    const bool isLast = isLimited && round >= GameManager::roundLimit - 1;
    Emphasize(*_roundLabel, isLast ? red : black, isLast, _roundTween);
}

void GameFooter::UpdatePercentage()
{
    constexpr float nearVictory = 0.6f;
    _percentageContainer->SetActive(true);
    const auto* mode = GameManager::GetMode<RapidPercentageMode>();
    const Player* leader = mode && GameManager::game() ? mode->GetLeaderPlayer() : nullptr;
    if (!leader) return _percentageLabel->SetText("-%");
    const float share = leader->countriesOwnPercentage();
    // Rounded down, so the label doesn't promise more than is owned: 0.625 reads "62%". The pulse
    // goes by the unrounded share, green when the device's player leads and red when another does.
    _percentageLabel->SetText(fmt::format("{}%", int(std::floor(share * 100))));
    const bool isNear = share >= nearVictory, isOwn = leader == GameManager::game()->devicePlayer();
    Emphasize(*_percentageLabel, !isNear ? black : isOwn ? green : red, isNear, _percentageTween);
}

// Round and capitals take turns in the same corner: up to firstRound the round shows, from then on
// the capitals. A negative round shows neither unless firstRound is negative too.
void GameFooter::UpdateCapital()
{
    if (!GameManager::game()) return;
    const int round = GameManager::currentRound;
    const bool countsCapitals = round >= CapitalMode::firstRound;
    _capitalContainer->SetActive(countsCapitals);
    _roundContainer->SetActive(round >= 0 && !countsCapitals);
    if (!countsCapitals) {
        if (round >= 0) UpdateRound();
        return;
    }
    int capitals = 0;
    const auto* mode = GameManager::GetMode<CapitalMode>();
    // The call also fills in capitals, so it has to come before the text is put together. A leader
    // with 3 capitals among 6 players reads "3/6".
    const Player* leader = mode ? mode->GetLeaderPlayer(capitals) : nullptr;
    _capitalLabel->SetText(leader ? fmt::format("{}/{}", capitals, GameManager::PlayerCount()) : "-");
}

void GameFooter::UpdateSpeedy()
{
    UpdateRound();
    const auto* game = GameManager::GetGame<SpeedyGameControl>();
    // The persona can be chosen just while the device's player has the turn and deploys by hand;
    // at other times its switches are hidden.
    const bool isChoosing = game && game->isDevicePlayer() && game->IsManualDeploy();
    _personaContainer->SetActive(isChoosing);
    if (isChoosing) UpdatePersona();
}

void GameFooter::UpdatePersona()
{
    if (const auto* game = GameManager::GetGame<SpeedyGameControl>())
        _personaLabel->SetText(StringUtil::ToDisplayString(game->AutomatedPersona()));
}

void GameFooter::SwapPersona(int by)
{
    auto* game = GameManager::GetGame<SpeedyGameControl>();
    if (!game) return;
    game->SwapAutomatedPersona(by);
    // The label is refreshed right here, as the next OnUpdateState may be a while off.
    UpdatePersona();
}

void GameFooter::UpdateScenario()
{
    _scenarioContainer->SetActive(true);
    const auto* scenario = GameManager::GetGameData<DScenario>();
    if (!scenario || !GameManager::game()) return;
    TranslationComponent& text = *_scenarioObjectiveLabel;
    // What objectiveValue means depends on the type: for Survive it goes into the text as it is,
    // beside the current round counted from 1; for Defeat it is the name of the player to beat.
    if (scenario->objectiveType == DScenario::eObjectiveType::Survive) {
        text.SetID("scenario_label_objective_survive");
        text.SetParam(0, IntUtil::ToString(GameManager::currentRound + 1));
        return text.SetParam(1, std::string(scenario->objectiveValue));
    }
    const auto target = std::ranges::find(GameManager::players, scenario->objectiveValue, &Player::Name);
    // Other types of objective, and a name that no player in the match bears, end in a dash. The
    // check also guards the dereference of target below.
    if (scenario->objectiveType != DScenario::eObjectiveType::Defeat || target == GameManager::players.end())
        return text.ForceText("-");
    text.SetID("scenario_label_objective_defeat");
    text.SetParam(0, (*target)->ColoredDisplayName());
}

void GameFooter::UpdateCardCount()
{
    GameControl* game = GameManager::game();
    const Player* own = game ? game->devicePlayer() : nullptr;
    if (!own) return;
    _cardsCountLabel->SetText(IntUtil::ToString(int(own->cards.size())));
    for (const char* part : {"buttons/cards/badge", "buttons/cards/count"}) Get(part)->SetActive(!own->cards.empty());
    // Runs after every change of the match, yet the tab doesn't replay its entrance:
    // EnableCardToolTip returns early while its state stays the same.
    EnableCardToolTip(game->mode() == GameControl::eMode::deploy && game->cards().MatchAvailable());
}

// The buttons

void GameFooter::Explain(std::string_view text, Label& label)
{
    // Chats are closed before the tooltip opens at the label's right edge, so that they don't lie
    // over each other.
    BoardModules::Screen().CloseChats();
    UIManager::overlay()->Tooltip()->Open(TranslationData::tooltip().Item(text), label.Place(), 0,
                                          OverlayTooltip::eEdge::right);
}

void GameFooter::OnChatClick()
{
    ::Settings::SetHasSeenPublicChatHelp(true);
    GameChatPublic& chat = *Screen().ChatPublic();
    // Has to be read before CloseChats, which would make an open chat look closed and let the
    // click open it again instead of closing it.
    const bool wasOpen = chat.IsOpen();
    BoardModules::Screen().CloseChats();
    if (!wasOpen) chat.Open();
}

// While a trade is forced, an open troop tray or a hand that isn't full brings up an error instead
// of the cards, and the tray is checked first. A spectator gets past these checks but opens no
// tray.
void GameFooter::OnCardsClick()
{
    GameControl* game = GameManager::game();
    const Player* own = game ? game->devicePlayer() : nullptr;
    if (!own) return;
    BoardModules::Screen().CloseChats();
    const bool isForced = game->cards().IsForcedHere();
    if (isForced && MatchHost::TroopTray().IsOpen())
        return MatchHost::Popups().ShowError("popup_gameDeployForcedCardTradingErrorOnOpen", {});
    if (isForced && !own->HasFullHand())
        return MatchHost::Popups().ShowError("popup_gameDeployForcedCardTradingErrorOnTrade", {});
    if (!own->isSpectator) Screen().OpenTray(eTray::gameCards);
}

// The tab that tells of a set to trade. It comes out from the right, behind the window's edge.

void GameFooter::EnableCardToolTip(bool enable)
{
    if (_cardsTooltip->Self().IsActive() == enable) return;
    _cardsTooltip->Self().SetActive(enable);
    KillToolTipTweens();
    Rectangle& slider = *_toolTipContainer;
    // Shifted by its own width the slider is just out of view, whatever its size.
    const float hiddenX = slider.Width();
    slider.SetAnchoredPosition({hiddenX, 0});
    if (!enable) return;
    Object& tab = _cardsTooltip->Self();
    // Everything starts together and the delays set the order. The tab swells to 1.2 within 0.15
    // seconds and shrinks back between 0.25 and 0.35; the slider is in after 0.25, rests until 1
    // and is gone by 1.25.
    _toolTipTweens = {
        Tween::ScaleX(tab, 1.2f, 0.15).SetEase(Ease::BounceOut),
        Tween::ScaleX(tab, 1, 0.1).SetEase(Ease::BounceIn).SetDelay(0.25),
        Tween::ScaleY(tab, 1.2f, 0.15).SetEase(Ease::BounceOut),
        Tween::ScaleY(tab, 1, 0.1).SetEase(Ease::BounceIn).SetDelay(0.25),
        Tween::AnchoredPosition(slider, {0, 0}, tabSeconds),
        Tween::AnchoredPosition(slider, {hiddenX, 0}, tabSeconds).SetDelay(1),
    };
}

void GameFooter::OnToolTipHover(bool hoverOn)
{
    // Without this the entrance's delayed slide out would still pull the slider away under the
    // pointer.
    KillToolTipTweens();
    Rectangle& slider = *_toolTipContainer;
    if (hoverOn) UIExtension::Show(*_toolTipHoverIcon);
    Tween slide = Tween::AnchoredPosition(slider, {hoverOn ? 0 : slider.Width(), 0}, tabSeconds);
    // The icon goes when the slider has arrived outside; hidden at the start, it would vanish
    // while still in view.
    if (!hoverOn) slide.OnDone([this] { UIExtension::Hide(*_toolTipHoverIcon); });
    _toolTipTweens = {slide};
}

void GameFooter::KillToolTipTweens()
{
    TweenerExtentions::KillAll(_toolTipTweens);
    // A killed swell can leave the tab at any scale up to 1.2, and a hover tween moves just the
    // slider, so nothing else would bring the size back.
    _cardsTooltip->Self().SetLocalScale(glm::vec3(1));
}
