/*
 * Shows the end of a match, or of this device's part in it, and leads on from there. SetupWinner
 * and SetupLost both go through SetupEnd, which works out _outcome and brings up the screen. Enter
 * then counts the results, fills in the player and repaints the board; EnterAnim starts the intro,
 * and ShowWaysOn ends it by bringing in the buttons. _gameEnded separates a match that is over
 * from one that others play on, and must be right before SetupEnd reads it. Exit kills the tweens
 * and clears that flag.
 */
#include "screens/game/end/GameEndScreen.h"
#include "ai/devtools/AIBattleSeries.h"
#include "assets/Image3D.h"
#include "backend/Zorv.h"
#include "backend/matches/ZorvStats.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/ColorUtil.h"
#include "core/values/IntUtil.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/drawing/Camera.h"
#include "engine/text/Literal.h"
#include "map/GameMap.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAnnouncements.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/end/GameEndAIBattleResults.h"
#include "screens/game/end/GameEndFriends.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/log/OverlayBattleLog.h"
#include "screens/game/players/PlayerTroop.h"
#include "screens/store/AdScreen.h"
#include "ui/elements/UICopy.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/VerifiedBadge.h"
#include <algorithm>
#include <cmath>
#include <ranges>

static constexpr std::string_view introKey = "gameEnd";

// Whoever sits at this device, whether it is their turn or not.
static bool IsHere(const Player& player)
{
    // Offline every person counts, so with two people against four AI players a win by either of
    // the two is a win here.
    return Config::SetupIsOnline() ? player.isDevice() : !player.isAi();
}

// Of several people at this device one has the account: what a friend wins there is no win of theirs.
static const Player* AccountsPlayer(const GameControl& game)
{
    const auto seat = std::ranges::find_if(
        GameManager::players, [](const Player* player) { return !player->isAi() && player->userId == Zorv::UserID(); });
    // Without a seat that carries the account's user ID the device player stands in. CountResults
    // checks the result for null.
    return seat == GameManager::players.end() ? game.devicePlayer() : *seat;
}

// Nobody can give up, or go on with, what is over.
static bool AsksAboutMatch(const OverlayPopup& popup)
{
    constexpr std::string_view questions[] = {"popup_gameExitGame", "popup_gameStartAgain",
                                              "popup_gameConfirmNextPhaseFromAttack",
                                              "popup_gameConfirmNextPhaseFromFortify"};
    return popup.IsOpen() && std::ranges::find(questions, popup.CopyID()) != std::end(questions);
}

void GameEndScreen::Init()
{
    BaseScreen::Init();
    _gameEnded = false;
    const Object& page = *BaseScreen::Get("page");
    _glow = Get<Rectangle>(page, "lights/mask/glow");
    _brightGlow = Get<Graphic>(page, "lights/brightGlow");
    _darkness = Get<Graphic>(page, "darkness");
    _confetti = Get(page, "confetti");
    _starsContainer = Get<Rectangle>(page, "stage/stars");
    _panelRing = Get<Rectangle>(page, "stage/panelRing");
    _avatar = Get<Avatar>(page, "stage/panelRing");
    _panelOnline = Get<Rectangle>(page, "stage/panelOnline");
    _iconPanelWhite = Get<Graphic>(page, "stage/panelOnline/panelWhite");
    _txtTitle = Get<Label>(page, "txtTitle");
    _txtInfo = Get<Label>(page, "stage/info/txtInfo");
    _troop = Get<Image3D>(page, "troop");
    _troop->Initialize("Game End Troop Piece");
    _guards[0] = Get<Image>(page, "guards/left");
    _guards[1] = Get<Image>(page, "guards/right");
    BuildStars();

    auto onClick = [this](std::string_view name, void (GameEndScreen::*call)()) {
        HoverButton* button = BaseScreen::Get<HoverButton>("room/ways/" + std::string(name));
        button->hover().selectedGraphic = button->Self().Get<Graphic>();
        button->Clicked.Add(*this, [this, call] { (this->*call)(); });
        return button;
    };
    _replayButton = onClick("btnReplay", &GameEndScreen::OnClickReplay);
    _spectateButton = onClick("btnSpectate", &GameEndScreen::OnClickSpectate);
    _battleLogButton = onClick("btnBattleLog", &GameEndScreen::OnClickBattleLog);
    _endFriends = CreateModule<GameEndFriends>("moduleEndFriends");
    AddTray(eTray::endFriends, *_endFriends, _endFriends->Self(), {});
    auto* results = CreateModule<GameEndAIBattleResults>("moduleAIBattleResults");
    AddTray(eTray::endAIBattleResults, *results, results->Self(), {.doFadeBkg = true, .isMoveVertical = false});
}

// Two fans of them, an outer one and one of smaller stars inside it.
void GameEndScreen::BuildStars()
{
    constexpr float open = 250; // degrees
    // _stars has 42 entries, so each fan gets 21: the first half at full scale, the second at
    // 0.75.
    constexpr int half = int(std::tuple_size_v<decltype(_stars)>) / 2;
    Object& first = *Get(_starsContainer->Self(), "star");
    for (int i = 0; i < 2 * half; ++i) {
        Star& star = _stars[std::size_t(i)];
        // The star from the layout serves as the first one, and the other 41 are cloned from it.
        Object& object = i ? first.Clone(&_starsContainer->Self()) : first;
        star.image = object.Get<Image>();
        star.scale = i < half ? 1 : 0.75f;
        // Each star sits in the middle of its share of the 250 degrees, about 11.9 each. In either
        // fan the first gets 0.5 / 21 * 250 - 125, about -119, the eleventh gets 0 and the last
        // about 119.
        star.angle = (float(i % half) + 0.5f) / float(half) * open - open / 2;
        object.SetLocalEuler({0, 0, star.angle});
    }
    _starsContainer->Self().SetActive(false);
}

void GameEndScreen::SetupWinner(Player& playerWinner)
{
    if (IsCurrentState()) Exit(eState::gameEnd, true); // the router doesn't leave a screen for itself
    // Has to come after Exit, which clears the flag, and before SetupEnd, which reads it to find
    // the winner and decide on a win.
    _gameEnded = true;
    _playerWinner = playerWinner;
    SetupEnd(playerWinner);
}

void GameEndScreen::SetupLost(Player& playerLost)
{
    if (IsCurrentState()) Exit(eState::gameEnd, true);
    // _gameEnded is left false here, so the outcome can't be a win and the title is the one for
    // the defeated.
    SetupEnd(playerLost);
}

void GameEndScreen::SetupEnd(Player& player)
{
    playerFocus = player;
    const GameControl* match = GameManager::game();
    // Only who is on turn can have taken the last land; the former match may have had another winner.
    const Player* victor = _gameEnded ? _playerWinner.Get() : match ? match->player() : nullptr;
    // An AI player who wins gives isMatchOver without isWin; somebody who is out while others play
    // on gives neither.
    _outcome = {.isMatchOver = _gameEnded,
                .isWin = _gameEnded && IsHere(player),
                .mode = GameManager::gameMode,
                .isHordeWinner = victor && victor->IsHorde(),
                .isLandLeft = std::ranges::any_of(GameManager::players, [&player](const Player* other) {
                    // With a rival who still holds three territories this is true, and a win in
                    // WorldDomination or Speedy gets the text about secret missions instead of the
                    // one about the whole world.
                    return other != &player && !other->isDefeated() && other->CountriesOwnCount() > 0;
                })};
    MatchHost::Announcements().Reset();
    GameScreen& game = *UIManager::game();
    game.Action()->ClearScreen();
    game.Action()->TriggerArrowsClear(false);
    game.CloseAttackUI();
    game.Map()->HideCards(true);
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    if (popup.CurrentContentType() == OverlayPopup::ContentType::FriendMessage || AsksAboutMatch(popup)) popup.Close();
    // When the match ends for all while this screen already shows the defeat, it is the current
    // state and is entered directly, not through the router.
    IsCurrentState() ? Enter() : UIManager::Goto(eState::gameEnd, false, true);
}

void GameEndScreen::Enter()
{
    BaseScreen::Enter();
    Clock::SetScale(1);
    _isReplayingGame = _isGoingToWatch = false;
    BaseScreen::Get("page")->SetActive(true); // new friends took its place
    _panelRing->Self().SetActive(true);
    if (!_outcome.isWin) CheckAssignHost();
    GameManager::ClearGameState();
    UIManager::overlay()->Module<OverlayBattleLog>()->Close(); // which shows the ways on again
    SetBackButtonVisibility(false);
    SetNextButtonVisibility(false);
    ::Settings::SetGameInProgress(false);
    ::Settings::ClearLastOnlineGame();
    if (playerFocus) SetupInfo();
    ShowBoard();
    hoverManager->ClearFocus();
    // Focus stays frozen during the intro. ShowWaysOn lifts the freeze under the same key, and
    // Exit does it when the screen is left sooner.
    hoverManager->EnableFreeze(introKey);
    UIManager::game()->Header()->ShowButtons();
    if (AIBattleSeries::IsOn()) ShowAIBattle();
}

// The same players meet again, until the series is over.
void GameEndScreen::ShowAIBattle()
{
    constexpr double pause = 5;
    _panelRing->Self().SetActive(false);
    // As long as ProcessBattle returns true, the next match starts by itself after 5 seconds. The
    // delay is one of _tweens, so leaving the screen cancels it.
    if (AIBattleSeries::ProcessBattle(_playerWinner.Get())) Play(Delay(*this, pause, [this] { OnClickReplay(); }));
    OpenTray(eTray::endAIBattleResults);
}

// All land is the winner's when nobody else has any.
void GameEndScreen::ShowBoard()
{
    const ::Map* map = MapManager::Map();
    BoardView* board = MapDisplay::Board();
    if (!map || !board) return;
    Player* owner = nullptr;
    bool isShared = false;
    for (const Territory* territory : map->Territories()) {
        Player* player = territory->Player();
        // Compares each owner with the last one seen and skips land without a player. Owners A,
        // none, A leave isShared false; A, B, A set it at B, and it stays set.
        isShared |= player && owner && player != owner;
        if (player) owner = player;
    }
    // When no territory has a player, owner is still null and no winner is set up on the board.
    if (owner && !isShared) MapDisplay::SetupWinner(*owner);
    for (const Ref<TerritoryView>& territory : board->Territories()) territory->ResetBleed();
    board->OnUpdate();
}

void GameEndScreen::OnUpdateState()
{
    // While others play on, the board is left as it is; only the last state of a match that is
    // over is worth another look for a single owner.
    if (IsActive() && _gameEnded) ShowBoard();
}

void GameEndScreen::SetupInfo()
{
    // The buttons stay hidden through the intro, and ShowWaysOn slides in those that apply.
    for (const Ref<HoverButton>& button : {_replayButton, _spectateButton, _battleLogButton})
        UIExtension::Hide(*button);
    _darkness->SetAlpha(_outcome.isWin ? 0 : 0.8f);
    CountResults();
    // The player on show can differ from playerFocus, by whom the results are counted, and there
    // may be none.
    if (const Player* shown = ShownPlayer()) ShowPlayer(*shown);
}

// A match counts once, also when it ends first for this device and later for all.
void GameEndScreen::CountResults()
{
    const auto& audio = GameData::audio();
    (_outcome.isWin ? audio.sfx_GameVictory() : audio.sfx_GameDefeat())->Play();
    GameControl* game = GameManager::game();
    // Suppose this device's player goes out and somebody else wins later: SetupLost counts the
    // defeat, then SetupWinner brings the same match here again, and it stops at this line. The
    // sound above plays both times. Battles of an AI series count for nothing.
    if (!game || _counted == game || AIBattleSeries::IsOn()) return;
    _counted = *game;
    _outcome.CountAchievements(*playerFocus);
    const Player* own = AccountsPlayer(*game);
    if (!own) return;
    const bool isScenario = GameManager::GetGameData<DScenario>();
    // The statistics get a win only when the account's own player is the winner. If a friend at
    // the same device wins, the achievements above count a win, but this call reports none.
    Zorv::Stats().Game().AddGameStats(*own, isScenario ? eGameSetupType::localScenario : Config::setupGameType(),
                                      _outcome.isWin && playerFocus.Get() == own);
    Zorv::Stats().SavePrefs();
}

// A winner from this device is shown as such. If others play on, the list of the lost is searched
// from its end, so the device's player who went out last is found first. If somebody else has won,
// the device player is shown, and the winner appears only by name in the description.
Player* GameEndScreen::ShownPlayer() const
{
    const GameControl* game = GameManager::game();
    if (_outcome.isWin || !game) return playerFocus.Get();
    if (!_gameEnded)
        for (Player* player : std::views::reverse(game->playersLost))
            if (player->isDevice()) return player;
    return game->devicePlayer();
}

void GameEndScreen::ShowPlayer(const Player& player)
{
    const glm::vec4 color = player.PlayerColor().UI(), outline = player.PlayerColor().FontOutline();
    _avatar->Initialize(AvatarData(player), Avatar::AnimationType::none);
    const Object& row = *Get(_panelOnline->Self(), "name");
    Label& name = *Get<Label>(row, "text");
    name.OwnMaterial().SetOutline(0.5f, outline);
    name.SetText(Literal(player.DisplayName()));
    CountryFlag& flag = *Get<CountryFlag>(row, "flag");
    flag.Initialize(player.isAi() ? nullptr : DCountry::GetCountry(player.country));
    flag.SetBorderColor(outline);
    const std::optional<ZorvUserVip> badge = player.GetVIP();
    Get<VerifiedBadge>(row, "badge")->Initialize(badge ? &*badge : nullptr);
    BaseScreen::Get<Graphic>("page/numbers")->SetColor(ColorUtil::ReadableOnPaper(color)); // its signs are as pale
    ShowTroopOf(player, *_troop);
    ShowNumbers(player);
}

void GameEndScreen::ShowNumbers(const Player& player)
{
    constexpr double roll = 1.2, wait = 0.5;
    auto show = [&](std::string_view name, int number) {
        Ref<Label> label = Get<Label>(*BaseScreen::Get("page/numbers"), std::string(name) + "/row/number");
        // Stands there during the half second before the number starts to roll.
        label->SetText("0");
        // The tween runs on floats, so each value is rounded for display: on the way to 7, a value
        // of 3.6 shows as 4, and the end shows 7 itself.
        Play(Tween::Value(0, float(number), roll,
                          [label](float value) { label->SetText(IntUtil::ToString(int(std::round(value)))); }))
            .SetOwner(*label)
            .SetDelay(wait);
    };
    show("territories", player.CountriesOwnCount());
    show("defeated", player.statsDefeated);
    show("lost", player.statsLost);
}

void GameEndScreen::ShowTexts()
{
    _txtTitle->SetText(UICopy::Row(_outcome.TitleKey())->copy());
    const std::string_view key = _outcome.DescriptionKey();
    if (key.empty()) return;
    const std::string winner = _playerWinner ? Literal(_playerWinner->DisplayName()) : "";
    _txtInfo->SetText(UICopy::Row(key)->Vars(winner));
}

// Puts the animated parts back to where they start. The screen can be entered many times, and
// Celebrate leaves the stars moved, the glow enlarged and the panel lit up.
void GameEndScreen::EnterAnim()
{
    ShowTexts();
    _starsContainer->Self().SetActive(false);
    _confetti->SetActive(false);
    for (const Star& star : _stars) {
        star.image->Place().SetAnchoredPosition({0, 0});
        star.image->Self().SetLocalScale(glm::vec3(star.scale));
    }
    // The first letter tells the two apart: gold is on after a win, silver otherwise.
    for (const char* part : {"gold", "silver"})
        Get(*BaseScreen::Get("page/stage/panelRing/stage"), part)->SetActive((part[0] == 'g') == _outcome.isWin);
    _txtTitle->SetMaterial(*FontMaterial::Find(_outcome.isWin ? "title" : "silver-title"));
    _iconPanelWhite->SetAlpha(0);
    _brightGlow->SetAlpha(0.6f);
    _brightGlow->Self().SetLocalScale(glm::vec3(1));
    _glow->Self().Parent()->SetLocalScale(glm::vec3(1));
    _glow->Self().Parent()->SetActive(false);
    PopIn(*_panelRing, 0, 35, 0.2, 0.1);
    PopIn(*_panelOnline, -300, -210, 0.1, 0);
    _txtInfo->SetAlpha(0);
    _txtInfo->Place().SetAnchoredPosition({0, 190});
    _txtTitle->SetAlpha(0);
    // The longest delay given to PopIn above is 0.2 seconds on the same curve, so 0.3 seconds past
    // its duration both parts have come to rest.
    Play(Delay(*this, GameData::ani().homePopin()->duration + 0.3, [this] { ShowWaysOn(); }));
}

// Moves the part along y while it grows from nothing. All three tweens follow the homePopin curve,
// but the position and the scale have delays of their own; at scale 0 the part can't be seen until
// it starts to grow.
void GameEndScreen::PopIn(Rectangle& part, float fromY, float toY, double delay, double scaleDelay)
{
    const DAnimationCurve& curve = *GameData::ani().homePopin();
    part.SetAnchoredPosition({0, fromY});
    part.Self().SetLocalScale({0, 0, 1});
    TweenerExtentions::SetCurve(Play(Tween::AnchoredPosition(part, {0, toY}, curve.duration)), curve, "y", delay)
        .InWholeUnits();
    TweenerExtentions::SetCurve(Play(Tween::ScaleX(part.Self(), 1, curve.duration)), curve, "scaleX", scaleDelay);
    TweenerExtentions::SetCurve(Play(Tween::ScaleY(part.Self(), 1, curve.duration)), curve, "scaleY", scaleDelay);
}

void GameEndScreen::ShowWaysOn()
{
    // CheckSpectate compares with this ID to tell whether the match has moved on since.
    _prevSequenceID = GameManager::SequenceCallID();
    SetNextButtonVisibility(!AIBattleSeries::IsOn());
    hoverManager->DisableFreeze(introKey);
    hoverManager->SetFocus(UIManager::overlay()->BtnNext());
    // CanReplay asks for an offline match that is over, CanSpectate for an online one that goes
    // on, so at most one of them takes the first place. The battle log then comes second; after an
    // online match that is over neither applies, and it moves up to the first place.
    if (CanReplay()) SlideIn(*_replayButton, true);
    if (CanSpectate()) SlideIn(*_spectateButton, true);
    SlideIn(*_battleLogButton, !CanReplay() && !CanSpectate());

    const DAnimationCurve& text = *GameData::ani().gameEnd_text();
    TweenerExtentions::SetCurve(Play(Tween::Alpha(*_txtInfo, 1, text.duration)), text, "fade");
    TweenerExtentions::SetCurve(Play(Tween::AnchoredPosition(_txtInfo->Place(), {0, 160}, text.duration)), text, "y");
    _txtTitle->Place().SetAnchoredPosition({0, -80});
    TweenerExtentions::SetCurve(Play(Tween::Alpha(*_txtTitle, 1, text.duration)), text, "fade", 0.25);
    TweenerExtentions::SetCurve(Play(Tween::AnchoredPosition(_txtTitle->Place(), {0, -110}, text.duration)), text, "y");

    Play(Tween::Alpha(*_darkness, _outcome.isWin ? 0 : 0.8f, GameData::ani().gameEnd_Levelup_glow()->duration));
    const auto mood = _outcome.isWin ? AvatarSkeleton::AnimationType::victory : AvatarSkeleton::AnimationType::lose;
    constexpr double betweenMoves = 3;
    Move(mood);
    // Repeats the move every 3 seconds without end; Exit stops it by killing _tweens.
    Play(Delay(*this, betweenMoves, [this, mood] { Move(mood); })).SetLoops(-1);
    if (_outcome.isWin) Celebrate();
}

bool GameEndScreen::CanReplay() const
{
    return _gameEnded && !Config::SetupIsOnline();
}

void GameEndScreen::SetBackgroundButtonsVisible(bool visible)
{
    UIExtension::SetVisible(*_battleLogButton, visible);
    // Being visible is only one of the conditions, so showing the ways on again can't bring up a
    // button that doesn't apply to this end.
    UIExtension::SetVisible(*_replayButton, visible && CanReplay());
    UIExtension::SetVisible(*_spectateButton, visible && CanSpectate());
    SetNextButtonVisibility(visible);
}

void GameEndScreen::Move(AvatarSkeleton::AnimationType type)
{
    // Without a skeleton the move is skipped, and the repeating delay in ShowWaysOn tries again 3
    // seconds later.
    if (AvatarSkeleton* figure = _avatar->SkeletonView()) figure->PlayRandomAnimation(type, true);
}

void GameEndScreen::SlideIn(HoverButton& button, bool isFirst)
{
    constexpr double seconds = 0.25;
    UIExtension::Show(button);
    // The button starts at the left and ends at x = 100 in the first place or 265 in the second,
    // so the two don't land on each other.
    UIExtension::SetX(button, isFirst ? -145 : -68);
    Play(Tween::AnchoredX(button.Place(), isFirst ? 100 : 265, seconds));
}

void GameEndScreen::Celebrate()
{
    _starsContainer->Self().SetActive(true);
    _glow->Self().Parent()->SetActive(true);
    _confetti->SetActive(true);
    const DAnimationCurve& flight = *GameData::ani().gameEnd_Levelup_stars();
    for (Star& star : _stars) {
        // An exact comparison works here because BuildStars stores either 1 or 0.75, and later
        // code only reads it.
        const bool isOuter = star.scale == 1;
        const float radius = isOuter ? 320 : 250, angle = glm::radians(star.angle);
        // Sine for x and cosine for y make angle 0 point along y: an outer star at 0 flies to (0,
        // 320), one at 119 degrees to about (280, -155).
        star.move = Tween::AnchoredPosition(star.image->Place(), glm::vec2(std::sin(angle), std::cos(angle)) * radius,
                                            flight.duration);
        TweenerExtentions::SetCurve(star.move, flight, "move", isOuter ? 0.125 : 0.1);
        star.twinkle = Tween::Scale(star.image->Self(), isOuter ? 1.5f : 0.9f, isOuter ? 5 : 3);
        // A random start within 3 seconds keeps the stars from twinkling in step.
        TweenerExtentions::SetCurve(star.twinkle, flight, "twinkle", Random::Range(0.0f, 3.0f)).SetLoops(-1);
    }
    const DAnimationCurve& glow = *GameData::ani().gameEnd_Levelup_glow();
    const DAnimationCurve& pulse = *GameData::ani().gameEnd_Levelup_pulse();
    TweenerExtentions::SetCurve(Play(Tween::Alpha(*_iconPanelWhite, 1.5f, glow.duration)), glow, "glow", 0.1);
    TweenerExtentions::SetCurve(Play(Tween::Scale(*_glow->Self().Parent(), 5, pulse.duration)), pulse, "pulse", 0.1);
    TweenerExtentions::SetCurve(Play(Tween::Alpha(*_brightGlow, 1.5f, glow.duration)), glow, "glow");
    TweenerExtentions::SetCurve(Play(Tween::Scale(_brightGlow->Self(), 2, pulse.duration)), pulse, "pulse");
}

// The reference points into the vector, and the next call may move its elements. Finish setting up
// the tween in the same expression, as the callers do, and don't keep the reference.
Tween& GameEndScreen::Play(Tween tween)
{
    return _tweens.emplace_back(std::move(tween));
}

void GameEndScreen::Step()
{
    BaseScreen::Step();
    if (!IsActive()) return;
    CheckAssignHost();
    CheckSpectate();
    constexpr float degreesPerSecond = 7.5f;
    // At 7.5 degrees per second a full turn takes 48 seconds, and fmod keeps the angle below 360.
    // The unscaled clock makes it independent of the game's speed.
    _glow->Self().SetLocalEuler({0, 0, -std::fmod(float(Clock::Unscaled()) * degreesPerSecond, 360.0f)});
    // Both guards show the picture that the troop's camera renders. It is fetched anew in each
    // step, and is null as long as there is no camera.
    const Texture* picture = _troop->GetCamera() ? _troop->GetCamera()->Result() : nullptr;
    for (const Ref<Image>& guard : _guards) guard->SetTexture(picture);
}

void GameEndScreen::OnClickReplay()
{
    GameData::audio().sfx_UiSmallButton()->Play();
    // The exchange sets the flag and returns its former value, so a second click, or the timer of
    // an AI series after a click, does nothing while a match is being created. Without a game the
    // flag stays untouched.
    if (!GameManager::game() || std::exchange(_isReplayingGame, true)) return;
    Telemetry::Get().SendEvent("GameReplay");
    GameManager::ClearGame();
    GameManager::Create(
        Config::setupGameType(),
        [self = Ref<GameEndScreen>(*this)] {
            if (!self || !self->_isReplayingGame) return; // the player has gone home meanwhile
            GameScreen::SetupAgain();
            UIManager::Goto(eState::game, false, false);
        },
        [self = Ref<GameEndScreen>(*this)](int error) {
            if (!self || !self->IsCurrentState()) return;
            UIManager::Goto(eState::home);
            UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_onlineServerErrorCreate"),
                                                {IntUtil::ToString(error)});
        });
}

void GameEndScreen::OnClickBattleLog()
{
    UIManager::overlay()->Module<OverlayBattleLog>()->Open();
}

void GameEndScreen::OnNextButtonPressed()
{
    BaseScreen::OnNextButtonPressed();
    if (!OfferFriends()) GoHome();
}

void GameEndScreen::OnBackKeyPressed()
{
    // Back in the open tray goes home instead of offering the same friends again. The next button
    // needs no such check, since OfferFriends hides it.
    if (CurrentTray() == eTray::endFriends || !OfferFriends()) GoHome();
}

void GameEndScreen::GoHome()
{
    // Cleared first, so that a match still being created for a replay doesn't pull the player out
    // of the menu when it arrives.
    _isReplayingGame = false;
    GameManager::Quit(false, nullptr);
    AdScreen::Lead(ZorvAds::AdPlacement::GameEnd, eState::home);
}

void GameEndScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    hoverManager->DisableFreeze(introKey);
    // The menu's music is for leaving the match behind. A replay, watching on, or this screen
    // entered anew doesn't start it.
    if (stateNext != eState::game && stateNext != eState::gameEnd && stateNext != eState::debug)
        GameData::music().music_menu()->PlayMusic();
    TweenerExtentions::KillAll(_tweens);
    // These tweens are kept in the stars and not in _tweens, so KillAll doesn't reach them, and
    // twinkle would loop on.
    for (Star& star : _stars) {
        star.move.Kill();
        star.twinkle.Kill();
    }
    // SetupWinner and SetupLost exit with gameEnd when the screen is already open. The room has to
    // survive that, as others may still be playing in it.
    if (stateNext != eState::gameEnd) LeaveRoom();
    _gameEnded = _isReplayingGame = false;
}
