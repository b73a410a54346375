/*
 * Shows whose turn it is, the phase, and the troops or dice that go with it, and offers the button
 * that ends the phase or hurries an AI. OnUpdateState reads the current game and rebuilds the
 * panel from it through ShowPlayer and ShowPhase, which ends by choosing one button or none. A
 * click on that button goes through OnNextClick, perhaps a question, and OnNextConfirm, which
 * moves the game on and asks for a new state update. Troop and dice share one place, so showing
 * one unloads the other.
 */
#include "screens/game/hud/GameStatus.h"
#include "assets/Image3D.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "map/BoardModules.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchTroopTray.h"
#include "screens/game/GameScreen.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/hud/GameStatusDice.h"
#include "screens/game/hud/GameStatusLight.h"
#include "screens/game/hud/InfoNotification.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/PlayerTroop.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/AutoSelectProxy.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/Ticker.h"
#include <algorithm>

void GameStatus::Init()
{
    GameModule::Init();
    _border = Get<Graphic>("Container/border");
    _ring = Get<Graphic>("Container/avatar/ring");
    _avatar = Get<Avatar>("Container/avatar/face");
    _avatar->SetFlipped(true);
    _cardIcon = Get<Image>("Container/avatar/cards");
    _cardLabel = Get<Label>("Container/avatar/cards/count");
    _aiIcon = Get<Image>("Container/avatar/ai/icon");
    _modeTicker = Get<Ticker>("Container/Info/phase");
    _lightsContainer = Get("Container/Info/lights");
    // The children must stand in the order of the phases, as SetLights finds a light by its index.
    for (int i = 0; i < int(_lights.size()); ++i) {
        _lights[std::size_t(i)] = _lightsContainer->Child(i).Get<GameStatusLight>();
        _lights[std::size_t(i)]->Initialize();
    }
    _additionalLabel = Get<Label>("Container/instruction");
    _capitalIcon = Get<Image>("Container/Asset/capital");
    _troopContainer = Get("Container/Asset/troop");
    _troop = _troopContainer->Get<Image3D>();
    _troop->Initialize("Game Status Troop Piece");
    _diceContainer = Get("Container/Asset/dice");
    _gameStatusDice = _diceContainer->Get<::GameStatusDice>();
    _gameStatusDice->Initialize();
    _unitsContainer = Get("Container/Asset/units");
    _unitsBackground = _unitsContainer->Get<Graphic>();
    _unitsLabel = Get<Label>("Container/Asset/units/number");
    _nextButton = Get<GenericButton>("Container/next");
    _skipButton = Get<GenericButton>("Container/skip");
    _disabledButton = Get<GenericButton>("Container/disabled");
    _autoSelectProxy = Get<AutoSelectProxy>("Container/proxy");
    NextButton()->Clicked.Add(*this, [this] { OnNextClick(); });
    _skipButton->Button()->Clicked.Add(*this, [this] { OnSkipClick(); });
    UIManager::instance->OnScreenChanged.Add(*this, [this] { Arrange(); });
    Arrange();
}

// In nearly square windows the column of players reaches down to the panel, which makes room for the last one.
void GameStatus::Arrange()
{
    constexpr float portrait = 30, margin = 16; // it stands out at the left
    // What is free on each side of the centred panel. With 300 there, a column 300 wide asks for a
    // shift of 30, and at most 284 is granted, which keeps 16 free at the right. Windows narrow
    // enough for rows get no shift.
    const float width = UIManager::Width(), beside = (width - Place().Width()) / 2;
    const float wanted = GameChatSidebar::turnWidth + portrait - beside;
    const bool isColumn = width >= GameChatSidebar::widestForRows;
    Get<Rectangle>("Container")->SetAnchoredX(isColumn ? Maths::Clamp(wanted, 0, beside - margin) : 0);
}

Button* GameStatus::NextButton() const
{
    return _nextButton->Button();
}

void GameStatus::Enter()
{
    GameModule::Enter();
    _recursionFlag = _choosesLand = false;
}

void GameStatus::Exit()
{
    GameModule::Exit();
    _recursionFlag = false;
    // Forgetting the player makes ShowPlayer set up the avatar again on the next visit, even for
    // the same player.
    _shown = nullptr; // the screen unloads its portraits
}

void GameStatus::OnOpenTray()
{
    if (!Self().IsActive() || _recursionFlag) return;
    // Set before CloseTray and UpdateState, so that a call coming back in from either returns at
    // once. OnCloseTray, Exit and Enter release it.
    _recursionFlag = true;
    if (MatchHost::TroopTray().IsOpen()) return CloseTray();
    GameModule::OnOpenTray();
    GameManager::UpdateState();
}

void GameStatus::OnCloseTray()
{
    GameModule::OnCloseTray();
    _recursionFlag = false;
    // The header may be absent, but the models below are unloaded in any case.
    if (GameHeader* header = Screen().Header()) header->InfoNotification()->HideInfoNotification();
    _troop->Unload();
    _gameStatusDice->Unload();
}

void GameStatus::OnUpdate()
{
    GameModule::OnUpdate();
    _gameStatusDice->UpdateDice();
}

void GameStatus::OnUpdateState()
{
    const GameControl* game = GameManager::game();
    if (!Self().IsActive() || !game || !game->player()) return;
    // During an announcement the panel keeps showing the previous state.
    if (UIState()->CurrentTray() == eTray::gameAnnouncement) return;
    const Player& player = *game->player();
    if (GameHeader* header = Screen().Header()) {
        const bool isDeployed = game->mode() == eMode::deploy && player.Units() == 0; // the button says what is next
        // Hints are for the person at this device, so they are hidden while an AI plays for them.
        if (IsTrayOpen() && player.isDevice() && !player.isCurrentlyAI() && !isDeployed)
            header->InfoNotification()->ShowInfoNotification();
        else
            header->InfoNotification()->HideInfoNotification();
    }
    ShowPlayer(player);
    ShowPhase(*game);
    // Read after ShowPhase, which decides on the buttons. The disabled button doesn't count: on
    // tvOS the proxy is active when neither next nor skip is there.
    const bool hasButton = _nextButton->Self().IsActive() || _skipButton->Self().IsActive();
    _autoSelectProxy->Self().SetActive(Platform::isTvOS() && !hasButton);
}

void GameStatus::ShowPlayer(const Player& player)
{
    const glm::vec4 color = player.PlayerColor().UI();
    if (_shown != &player) _avatar->Initialize(AvatarData(player)); // it would begin to move anew
    _shown = player;
    if (const MapThemeInfo* theme = MapDisplay::MapTheme()) _cardIcon->SetSprite(theme->CardSprite());
    _cardLabel->SetText(IntUtil::ToString(int(player.cards.size())));
    _aiIcon->Self().Parent()->SetActive(player.isAi());
    _aiIcon->SetColor(color);
    _ring->SetColor(color);
    _border->SetColor(color);
    for (const Ref<GameStatusLight>& light : _lights) light->SetColor(color);
}

// Claiming and choosing a capital return from the switch, as they have no phase button. The other
// phases go on below, where a local AI, another player's turn and the own turn are told apart in
// this order.
void GameStatus::ShowPhase(const GameControl& game)
{
    const Player& player = *game.player();
    const bool isOwnTurn = player.isDevice();
    const bool isLocalAI = Config::SetupIsLocal() && player.isCurrentlyAI();
    const std::string phase(UICopy::GetPhase(game.mode())->copy());
    // The ticker gets the text only when it differs, or it would start again with each state
    // update.
    if (std::exchange(_modeText, phase) != phase) _modeTicker->SetText(phase, true);
    // The first light belongs to the mode with the value 1. This also makes the row visible, which
    // ShowSelection then undoes.
    SetLights(int(game.mode()) - 1);
    _additionalLabel->Self().SetActive(false);
    _capitalIcon->Self().SetActive(false);

    switch (game.mode()) {
    case eMode::claim:
        ShowTroop(player);
        // While claiming, the number is that of the device's own player, also during the turns of
        // others. Deploying shows the number of the player whose turn it is.
        if (const Player* own = game.devicePlayer()) ShowUnits(own->Units(), *own);
        return ShowSelection(player, isOwnTurn, "ui_game_announcement_claimSelectTitle");
    case eMode::capitalSelect:
        HideTroop();
        HideDice();
        _unitsContainer->SetActive(false);
        _capitalIcon->Self().SetActive(true);
        _capitalIcon->SetColor(player.PlayerColor().UI());
        return ShowSelection(player, isOwnTurn, "ui_game_announcement_capitalSelectTitle");
    case eMode::deploy:
        ShowTroop(player);
        break;
    case eMode::combat:
        ShowDice(player);
        break;
    case eMode::fortify:
        ShowTroop(player);
        _unitsContainer->SetActive(false);
        break;
    }
    // This comes before the test for the own turn because an AI can also be playing for the
    // device's player, who then gets the skip button rather than next.
    if (isLocalAI) {
        _unitsContainer->SetActive(false);
        return ShowButton(Choice::skip);
    }
    if (!isOwnTurn) {
        _unitsContainer->SetActive(false);
        return ShowButton(Choice::disabled, "ui_game_opponents_turn");
    }
    // An attack needs more than one unit and an enemy neighbour: land with 2 units beside 1 enemy
    // keeps the button plain, land with 1 unit beside 3 enemies doesn't. Outside combat the button
    // is gold.
    ShowAsNext(game.mode() != eMode::combat || !std::ranges::any_of(player.countriesOwn(), [](const Territory* land) {
                   return land->Units() > 1 && land->CountEnemies() > 0;
               }));
    if (game.mode() == eMode::deploy)
        ShowDeploy(game, isOwnTurn);
    else
        ShowButton(Choice::next, game.mode() == eMode::combat ? "ui_game_end_attack_phase" : "ui_game_end_turn");
}

// Gold is what the player does next: not the end of the attack while there is somebody to attack.
void GameStatus::ShowAsNext(bool isNext)
{
    Label& text = *_nextButton->Self().Get<Label>();
    _nextButton->Self().Get<Shape>()->SetStyle(isNext ? "gold" : "button");
    text.SetStyle(isNext ? "gold-button" : "button");
    text.SetFontSize(isNext ? 34 : 32);
}

// Claiming land and choosing a capital have no button: the board is clicked.
void GameStatus::ShowSelection(const Player& player, bool isOwnTurn, std::string_view instruction)
{
    ShowButton(Choice::none);
    _lightsContainer->SetActive(false);
    _additionalLabel->Self().SetActive(true);
    _additionalLabel->SetText(UICopy::Row(isOwnTurn ? instruction : "ui_game_opponentTurn")->copy());
    _additionalLabel->SetAlpha(isOwnTurn ? 1 : 0.5f);
    // The focus moves once, when the own turn to choose begins. Doing it at each update would pull
    // the remote away from wherever the player has gone since.
    if (std::exchange(_choosesLand, isOwnTurn) != isOwnTurn && isOwnTurn && Platform::isTvOS())
        BoardModules::Screen().FocusMap(); // others' turns took the remote away from the board
}

void GameStatus::ShowDeploy(const GameControl& game, bool isOwnTurn)
{
    const Player& player = *game.player();
    // While units are left to place, their number is shown and the button is disabled. At 0 the
    // number goes and next becomes available, along with the tutorial about attacking.
    if (player.Units() > 0) {
        ShowUnits(player.Units(), player);
        return ShowButton(Choice::disabled, "ui_game_next_phase");
    }
    _unitsContainer->SetActive(false);
    ShowButton(Choice::next, "ui_game_next_phase");
    MatchHost::Popups().ShowTutorial("tutorial_attackPhase");
}

void GameStatus::ShowTroop(const Player& player)
{
    // The dice go first, with their model, as troop and dice stand in the same place.
    HideDice();
    _troopContainer->SetActive(true);
    ShowTroopOf(player, *_troop);
}

void GameStatus::ShowDice(const Player& player)
{
    HideTroop();
    _unitsContainer->SetActive(false);
    _diceContainer->SetActive(true);
    // The dice are set once their container is active; OnUpdate keeps them up to date from then
    // on.
    _gameStatusDice->SetData(player.Dice());
}

void GameStatus::HideTroop()
{
    _troopContainer->SetActive(false);
    _troop->Unload();
}

void GameStatus::HideDice()
{
    _diceContainer->SetActive(false);
    _gameStatusDice->Unload();
}

void GameStatus::ShowUnits(int units, const Player& player)
{
    _unitsContainer->SetActive(true);
    _unitsLabel->SetText(IntUtil::ToString(units));
    _unitsBackground->SetColor(player.PlayerColor().UI());
}

void GameStatus::ShowButton(Choice choice, std::string_view copy)
{
    // Has to be read before the buttons are switched below.
    const bool wasSkipping = _skipButton->Self().IsActive();
    auto show = [&](GenericButton& button, bool isShown) {
        button.Self().SetActive(isShown);
        // Without a copy the button keeps the text it has, as skip does.
        if (isShown && !copy.empty()) button.SetTextCenterId(copy);
    };
    show(*_nextButton, choice == Choice::next);
    show(*_skipButton, choice == Choice::skip);
    show(*_disabledButton, choice == Choice::disabled);
    // After an announcement the remote is on the board, which has no use for it.
    const bool isOnBoard = Screen().Get<Button>("Input/btnMap")->IsSelected();
    // Focus goes to skip when it has just appeared or when the remote is on the board. In other
    // updates it stays where the player put it.
    if (Platform::isTvOS() && choice == Choice::skip && (!wasSkipping || isOnBoard))
        UIState()->hoverManager->SetFocus(_skipButton->Button());
}

void GameStatus::SetLights(int index)
{
    _lightsContainer->SetActive(true);
    // An index outside the row leaves all lights inactive.
    for (int i = 0; i < int(_lights.size()); ++i)
        _lights[std::size_t(i)]->SetState(i == index ? GameStatusLight::State::Active
                                                     : GameStatusLight::State::Inactive);
}

void GameStatus::OnNextClick()
{
    constexpr double pause = 0.5; // a second press isn't meant for the next phase
    const GameControl* game = GameManager::game();
    if (!game || !game->player()) return;
    // Highlighted land stands for moves that are still possible; without it there is nothing to
    // ask about.
    const bool hasMoves = std::ranges::any_of(game->player()->countriesOwn(), &Territory::Highlighted);
    const eMode mode = game->mode();
    // The question comes only if the setting asks for it, moves are left and the phase is combat
    // or fortify. Everything else goes straight on, but not within half a second of the last time:
    // after a press at 10.0, one at 10.3 does nothing and one at 10.6 counts.
    if (::Settings::confirmEndPhase() && hasMoves && (mode == eMode::combat || mode == eMode::fortify)) {
        const char* question =
            mode == eMode::combat ? "popup_gameConfirmNextPhaseFromAttack" : "popup_gameConfirmNextPhaseFromFortify";
        std::string hint = Platform::isTvOS() ? "" : std::string(UICopy::Row("popup_nextPhaseSettings")->copy());
        hint = StringUtil::Replace(hint, "\n\n</", "</"); // blank lines would part it from the answers
        UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, true,
                                            [this](OverlayPopup::Response response) { OnNextConfirm(response); },
                                            UICopy::Row(question), {hint});
    } else if (Clock::Real() - _lastNextTime > pause) {
        OnNextConfirm(OverlayPopup::Response::Confirm);
    }
}

void GameStatus::OnNextConfirm(OverlayPopup::Response response)
{
    // Any other answer leaves the phase as it is and doesn't start the pause.
    if (response != OverlayPopup::Response::Confirm) return;
    _lastNextTime = Clock::Real();
    GameControl* game = GameManager::game();
    // Checked again here because the game goes on while the question is open: the turn may have
    // passed or the troop tray opened.
    if (!game || !game->isDevicePlayer() || MatchHost::TroopTray().IsOpen()) return;
    if (game->mode() == eMode::claim)
        return UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_gameClaimSkip"));
    BoardModules::Screen().CloseChats();
    GameData::audio().sfx_GameNextButton()->Play();
    // What was begun on the map belongs to the ending phase and is dropped before Next changes it.
    MatchHost::MapFeedback().ClearInput();
    game->Next(false);
    // Comes after Next, so that the new phase is what gets shown.
    GameManager::UpdateState();
}

void GameStatus::OnSkipClick()
{
    GameControl* game = GameManager::game();
    // The turn may have passed from the AI to a person since the button was shown.
    if (!game || !game->player() || !game->player()->isCurrentlyAI()) return;
    // Only in a debug battle between AIs does a second click return to normal speed; those battles
    // also go without the sound.
    if (MatchHost::debug.isAIBattle && game->player()->currentAI()->IsFastForward()) return game->ExitFastForward();
    game->EnterFastForward();
    if (!MatchHost::debug.isAIBattle) GameData::audio().sfx_GameFastForward()->Play();
}
