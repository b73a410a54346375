/*
 * Runs the screen of a match from its building to its end. Init registers the screen with the
 * match and the board, builds the modules and declares the trays; Enter prepares them for each new
 * match and either starts it or takes up one already going on; Step watches the connection, the
 * clocks and idle players; Exit puts everything away. The modules live as long as the screen and
 * are used again for the next match, so what one match leaves behind has to be reset in Enter or
 * Exit. The rest decides what the back key does, what can be reached and what happens when the
 * program is put aside.
 */
#include "screens/game/GameScreen.h"
#include "ai/devtools/AIBattleSeries.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/Input.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/GameUnits.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchAnalytics.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchSession.h"
#include "network/match/MatchActivity.h"
#include "network/room/Network.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "platform/lighting/GameSenseManager.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameHost.h"
#include "screens/game/GameMapScreen.h"
#include "screens/game/GameMirror.h"
#include "screens/game/GamePresence.h"
#include "screens/game/GameReconnection.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/announcements/GameAnnouncements.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/cards/GameCards.h"
#include "screens/game/devtools/GameDebug.h"
#include "screens/game/help/GameAIAssistant.h"
#include "screens/game/help/GameHelp.h"
#include "screens/game/help/GameTutorial.h"
#include "screens/game/hud/GameCover.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/hud/GameStatus.h"
#include "screens/game/hud/GameTimer.h"
#include "screens/game/log/OverlayBattleLog.h"
#include "screens/game/pause/GamePause.h"
#include "screens/game/pause/GameSettings.h"
#include "screens/game/players/GameChatPrivate.h"
#include "screens/game/players/GameChatProfile.h"
#include "screens/game/players/GameChatPublic.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameReport.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

// The map screen gets a reference to an object still being built and may only store it.
GameScreen::GameScreen() : BaseScreen(eState::game, true), _mapScreen(std::make_unique<GameMapScreen>(*this)) {}

GameScreen::~GameScreen()
{
    // Each entry is removed only if it still points here, so a screen that took over in the
    // meantime stays registered.
    if (&MatchHost::Screen() == this) MatchHost::Set(static_cast<MatchScreen*>(nullptr));
    if (&BoardModules::Screen() == _mapScreen.get()) BoardModules::SetScreen(nullptr);
}

void GameScreen::Init()
{
    BaseScreen::Init();
    // Registered before anything is built, so that code running while the modules come up already
    // finds this screen and its map side.
    MatchHost::Set(static_cast<MatchScreen*>(this));
    BoardModules::SetScreen(_mapScreen.get());
    _host = std::make_unique<GameHost>(*this);
    BuildModules();
    AddTrays();
    _help = std::make_unique<GameHelp>(*this);
    _announcements = std::make_unique<GameAnnouncements>(*this);
    GameMirror::Listen(*this);
    _reconnection = std::make_unique<GameReconnection>(*this);
    _left = NetworkEvents::OnPlayerLeft.Add([this](const RelayMember& member) { OnPhotonPlayerLost(member); });
    _pressed = Input::AnythingPressed.Add([this] {
        if (IsCurrentState()) MatchActivity::PingActivityTouch();
    });
}

template <class T> void GameScreen::Build(Ref<T>& part, const char* layout)
{
    part = Layout::Build(layout, &Self()).Get<T>();
    // Known only after the layout has been built, so a part can't use its screen while it is being
    // laid out. It is set before AddModule sees the part. Types that aren't a GameModule have no
    // such field and skip the step at compile time.
    if constexpr (std::derived_from<T, GameModule>) part->_screen = this;
}

void GameScreen::BuildModules()
{
    // From the farthest to the nearest one to the player.
    Build(_input, "game/input");
    Build(_camera, "game/camera");
    Build(_map, "game/map");
    Build(_action, "game/action");
    Build(_timer, "game/timer");
    Build(_header, "game/header");
    Build(_chatPublic, "game/chatPublic");
    Build(_chatPrivate, "game/chatPrivate");
    Build(_chatSidebar, "game/chatSidebar");
    Build(_footer, "game/footer");
    Build(_aiAssistant, "game/aiAssistant");
    // Outside development _debug stays null, which is why it is added separately after the list
    // below.
    if (Platform::isDevelopment()) Build(_debug, "game/debug");
    Self().Find("FadeOverlay")->SetIndex(-1); // those before it lie in the dark behind an open tray
    Build(_status, "game/status");
    Build(_attackPlayers, "game/attackPlayers");
    Build(_attackDices, "game/attackDices");
    Build(_attackTray, "game/attackTray");
    Build(_cards, "game/cards");
    Build(_settings, "game/settings");
    Build(_chatProfile, "game/profile");
    Build(_units, "game/units");
    Build(_report, "game/report");
    Build(_cover, "game/cover");
    Build(_announcement, "game/announcement");
    Build(_tutorial, "game/tutorial");
    Build(_pause, "game/pause");

    // In this order they are set up, entered and stepped.
    const std::initializer_list<BaseModule*> order = {
        Input(),       Camera(),      Units(),  Map(),      Cards(),  Action(),       ChatSidebar(), ChatPublic(),
        ChatPrivate(), ChatProfile(), Report(), Settings(), Status(), Announcement(), AttackTray(),  AttackPlayers(),
        AttackDices(), Tutorial(),    Cover(),  Pause(),    Timer(),  Header(),       Footer(),      AIAssistant(),
    };
    // This order differs from the one in which the parts were built: the units, built late to lie
    // near the player, are stepped third, before the map. Moving a module in one list doesn't move
    // it in the other.
    for (BaseModule* module : order) AddModule(module);
    if (_debug) AddModule(_debug.Get());
}

void GameScreen::AddTrays()
{
    auto add = [this](eTray type, BaseModule& module, const TrayOptions& options) {
        AddTray(type, module, module.Self(), options);
    };
    // The status tray is where the match rests. It names no successor, while the others return to
    // it when they close.
    add(eTray::gameStatus, *_status, {});
    add(eTray::gameAttackTray, *_attackTray, {.onCloseGoto = eTray::gameStatus});
    add(eTray::gameSettings, *_settings, {.doFadeBkg = true, .onCloseGoto = eTray::gameStatus});
    add(eTray::gameChatProfile, *_chatProfile, {.doFadeBkg = true, .onCloseGoto = eTray::gameStatus});
    add(eTray::gameCards, *_cards, {.doFadeBkg = true, .onCloseGoto = eTray::gameStatus});
    add(eTray::gameAnnouncement, *_announcement, {.onCloseGoto = eTray::gameStatus, .isMoveVertical = false});
    add(eTray::gamePause, *_pause,
        {.doFadeBkg = true, .onCloseGoto = eTray::gameStatus, .isMoveVertical = false, .isFade = true});
}

void GameScreen::Enter()
{
    SetBackgroundButtonsVisible(true); // the last match may have ended behind an open battle log
    BaseScreen::Enter();
    Network::Chat().EnterGame();
    ::Settings::SetGameInProgress(true);
    ::Settings::SetNewsHasPlayedGame(true);
    hoverManager->DisableFreezeAll();
    if (GameChatSidebar* players = ChatSidebar()) players->Open();
    if (GameCover* cover = Cover()) cover->Hide();
    UIManager::overlay()->Spinner()->Close();
    SetNextButtonVisibility(false);
    SetBackButtonVisibility(false);
    MapDisplay::Show(true, true);
    // The leading colons name the global class. Inside this screen the plain name is the method
    // that returns the module, as with Settings.
    if (::Map* map = MapManager::Map()) {
        // GetTerritorySprite reads from this sheet, so it has to be changed to the new map before
        // its territories are drawn.
        _territorySheet.Show(map->MapInfo());
        map->SetRegionOverlay(false); // the last match may have been left with it
    }
    if (GameCamera* camera = Camera()) camera->Reset();
    if (GameTimer* timer = Timer()) timer->Self().SetActive(GameManager::turnTime != eTurnTime::Unlimited);
    GameData::music().music_game()->PlayMusic();
    // Idle time gathered earlier must not count against anybody in this match.
    for (Player* player : GameManager::players) player->ResetTimeInactive();
    // Opened before InitializeGame, which may call up an announcement that has to end up in front.
    OpenTray(eTray::gameStatus);
    if (GameFooter* footer = Footer()) footer->ShowFooter();
    InitializeGame();
    AIBattleSeries::OnMatchOpened();
    GameSenseManager::BindGameEvents();
}

void GameScreen::UpdateRichPresence()
{
    // Needs a game, since the presence reads its round, mode and players.
    if (Platform::isSteam() && GameManager::game()) PresenceHost::Get().Show(GetGamePresence());
}

// Of several people at this device, whoever is signed in.
static Player* WhoIsGreeted()
{
    // Zero stands for nobody. Unless several people share the device it stays 0, no seat matches,
    // and the player of this device is greeted.
    const int64_t userID = Config::setupGameType() == eGameSetupType::localGroup ? MatchHost::Account().UserID() : 0;
    auto found = std::ranges::find_if(GameManager::players, [userID](const Player* player) {
        // Robots are passed over even if they carry the same user id.
        return userID && player->userId == userID && !player->isAi();
    });
    return found == GameManager::players.end() ? GameManager::game()->devicePlayer() : *found;
}

void GameScreen::InitializeGame()
{
    if (Config::SetupIsOnline()) return InitializeOnlineGame();
    // A match restored from the device keeps its battle log, and further down its session isn't
    // started anew either.
    if (GameManager::gameStateType != GameManager::eGameStateType::OfflineRestore)
        UIManager::overlay()->Module<OverlayBattleLog>()->Clear();
    // Any state but None means that the match is already going on: it is taken up where it stands,
    // without the call to get ready and without a new start.
    if (GameManager::gameStateType != GameManager::eGameStateType::None) {
        GameManager::GameStarted();
        AskForOwner();
    } else {
        MatchHost::Announcements().Open(MatchAnnouncements::Type::getReady, WhoIsGreeted());
        GameManager::Start();
    }
    if (GameManager::gameStateType != GameManager::eGameStateType::OfflineRestore) MatchHost::Session().Start(false);
    Announcement()->Unfreeze();
}

// In the fog, whoever opens a shared device may not be the one whose land a match that goes on would show.
void GameScreen::AskForOwner()
{
    Player* player = GameManager::game() ? GameManager::game()->player() : nullptr;
    // Asked only when the turn belongs to a person and the board holds something to hide. A
    // robot's turn needs nobody to confirm who is looking.
    if (player && !player->isCurrentlyAI() && GameAnnouncement::IsBoardSecret())
        MatchHost::Announcements().Open(MatchAnnouncements::Type::nextPlayer, player);
}

void GameScreen::Exit(eState stateNext, bool isCloseTray)
{
    if (IsCurrentState()) {
        HideInactivityWarning(); // who slept to the end sees who won
        _reconnection->Close();
    }
    BaseScreen::Exit(stateNext, isCloseTray);
    // A delayed opening of the cards would otherwise strike after the match has been left.
    _openCards.Kill();
    Network::Chat().ExitGame();
    GameSenseManager::DisableEvents();
    OpenTray(eTray::none);
    if (GameFooter* footer = Footer()) footer->HideFooter();
    // Avatars in hidden parts are included, since they can hold a picture as well.
    for (Avatar* avatar : Self().GetBelow<Avatar>(Inactive::Include)) avatar->Unload();
    // In a series of matches between robots the players stay automated for the next one.
    if (!MatchHost::debug.isAIBattle)
        for (Player* player : GameManager::players) player->StopAutomation();
}

void GameScreen::OnNextButtonPressed()
{
    BaseScreen::OnNextButtonPressed();
    Announcement()->OnNextPressed();
}

bool GameScreen::IgnoresBackKey() const
{
    // Two situations can't be stepped out of: the call to get ready, and cards that have to be
    // traded in.
    const bool isGettingReady =
        CurrentTray() == eTray::gameAnnouncement && Announcement()->IsCall(GameAnnouncement::eType::getReady);
    return isGettingReady || (CurrentTray() == eTray::gameCards && Cards()->MustTrade());
}

// Takes back one thing per press, from what lies in front to what lies behind. Whatever returns
// early has used up the press. Only an idle attack tray, or a selection with neither the attack
// tray nor the unit picker open, reaches the end, where input and battle are cleared and the state
// is worked out again.
void GameScreen::OnBackKeyPressed()
{
    const eTray tray = CurrentTray();
    if (tray == eTray::gameAnnouncement) return;
    if (tray == eTray::gamePause) {
        const Player* paused = Pause()->pausedPlayer.Get();
        // In a joined room, only the player who paused may end the pause. Without a room, or with
        // no paused player known, anybody can.
        if (!MatchHost::Relay().IsJoined() || !paused || paused->isDevice()) Pause()->OnClickResume();
        return;
    }
    if (Report()->IsOpen()) return Report()->Close();
    if (tray == eTray::gameChatProfile) return CloseTray(eTray::none);
    if (tray == eTray::gameSettings || tray == eTray::gameCards) return CloseTray(tray);
    if (AttackTray()->IsTrayOpen()) {
        // A battle that is rolling or attacking can't be broken off, so the press is swallowed.
        if (AttackDices()->IsInSequence() || AttackTray()->IsAttacking()) return;
    } else if (Units()->isOpen()) {
        return Units()->CloseIfOptional();
    } else if (!MatchHost::MapFeedback().SelectionCount()) {
        if (BoardModules::Screen().IsChatOpen()) return BoardModules::Screen().CloseChats();
        if (Platform::isAndroid() && Config::SetupIsLocal()) return PauseMatch();
        return Settings()->OnQuitClick();
    }
    MatchHost::MapFeedback().ClearInput();
    CloseAttackUI();
    GameManager::UpdateState();
}

// A report darkens all else, though it isn't a tray.
bool GameScreen::IsReachable(const Object& element) const
{
    if (!Report()->IsOpen()) return BaseScreen::IsReachable(element);
    // Climbs from the element until it meets the report, this screen or the top. Under the report
    // it can be reached; elsewhere on this screen it can't; outside the screen, as in an overlay,
    // it can.
    const Object* part = &element;
    while (part && part != &Report()->Self() && part != &Self()) part = part->Parent();
    return part != &Self();
}

// The program goes to the background, or the player puts the match aside.
void GameScreen::PauseMatch()
{
    // In a match shared on one device the call for the next player already covers the board, so
    // nothing is paused on top of it.
    const bool isHandedOn = Announcement()->IsCall(GameAnnouncement::eType::nextPlayer);
    if (isHandedOn && Config::setupGameType() == eGameSetupType::localGroup) return;
    ::Settings::SetGameInProgress(false);
    NetworkManager::AssignNewHost();
    // An online match goes on without this device, so it is neither saved here nor halted.
    if (Config::SetupIsOnline()) return;
    GameManager::SaveOffline();
    if (GamePause* pause = Pause()) pause->SetPause(GameManager::game()->devicePlayer(), true);
}

void GameScreen::Paused(bool isPaused)
{
    if (!IsCurrentState() || !GameManager::game()) return;
    if (isPaused) return PauseMatch();
    // The room may have been lost while the program was in the background, so the search starts on
    // return without waiting for a failure to be reported.
    if (Config::SetupIsOnline() && !NetworkManager::isJoined()) {
        _reconnection->Start();
        if (MatchHost::Analytics().IsAvailable()) MatchHost::Analytics().SendEvent("GameDisconnect");
    }
    ::Settings::SetGameInProgress(true);
}

void GameScreen::Quitting()
{
    if (!IsCurrentState() || !GameManager::game()) return;
    ::Settings::SetGameInProgress(false);
    NetworkManager::AssignNewHost();
    // There may be no later chance to store the match.
    GameManager::SaveOffline();
}

Sprite* GameScreen::GetTerritorySprite(const MapTerritoryInfo& territory)
{
    return _territorySheet.GetSprite(territory);
}

// Searches depth first and lets levels between the named parts be skipped. For "Footer/btnStats"
// it finds a Footer at any depth, then looks for btnStats anywhere below it, so
// Footer/Row/btnStats matches too. If the rest isn't found below one Footer, the search moves on
// to its siblings. Returns null when nothing fits.
static Object* FindBelow(const Object& above, std::string_view path)
{
    const std::size_t slash = path.find('/');
    for (int i = 0; i < above.ChildCount(); ++i) {
        Object& child = above.Child(i);
        const bool isNamed = child.Name() == path.substr(0, slash);
        // Without a slash the whole path is the name, and the search ends here. The cut after the
        // slash below is thus made only when there is one.
        if (isNamed && slash == path.npos) return &child;
        if (Object* found = FindBelow(child, isNamed ? path.substr(slash + 1) : path)) return found;
    }
    return nullptr;
}

Object* GameScreen::FindPart(std::string_view path) const
{
    Object* exact = Self().Find(path);
    // The exact path wins, so the looser search can't pick a part of the same name that merely
    // comes earlier.
    return exact ? exact : FindBelow(Self(), path);
}

// Clears the way for the module that is about to open, and leaves that one alone; null closes them
// all. The chats are the exception and close in any case, so a chat has to be opened after this
// call, not before it.
void GameScreen::CloseAllTrays(const BaseModule* opening)
{
    BoardModules::Screen().CloseChats();
    for (eTray tray : {eTray::gameSettings, eTray::gameCards})
        if (CurrentTray() == tray && (!opening || opening->TrayType() != tray)) CloseTray(tray);
    if (opening != Report()) Report()->Close();
    GameChatSidebar* players = ChatSidebar();
    if (players && opening != players) players->Close();
}

void GameScreen::OnHelpPressed()
{
    if (!UIManager::overlay()->Popup()->IsOpen()) _help->ProcessHelpClick(); // a question comes first
}

void GameScreen::Step()
{
    BaseScreen::Step();
    // The modules are stepped by the base class regardless. The checks below need a running match
    // and this screen in front.
    if (!GameManager::game() || !IsCurrentState()) return;
    _reconnection->OnUpdate();
    CheckSyncTimes();
    CheckTimeStats();
    CheckPlayerInactivity();
    CheckTurnTime();
}

void GameScreen::AfterLate()
{
    const GameControl* game = GameManager::game();
    // The map asks for both the player on turn and the one at this device, so it is left alone
    // until both exist.
    if (IsActive() && Map() && game && game->player() && game->devicePlayer()) Map()->CheckUpdateState();
}

void GameScreen::SetupAgain()
{
    // A scenario starts over from its own data. In other matches the seats are taken from the
    // present match before Setup begins to replace it.
    if (const auto* scenario = GameManager::GetGameData<DScenario>())
        GameManager::StartScenario(scenario);
    else
        GameManager::Setup(true, GameManager::TakeSeats());
}

bool GameScreen::ShowsHeaderButtons() const
{
    return Header()->IsShowingButtons();
}
