#include "screens/game/GameScreen.h"
#include "core/Settings.h"
#include "data/GameData.h"
#include "engine/canvas/Layout.h"
#include "engine/scene/Resources.h"
#include "engine/text/Literal.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameAnnouncement.h"
#include "screens/game/GameAnnouncements.h"
#include "screens/game/GameAttackDice.h"
#include "screens/game/GameAttackPlayers.h"
#include "screens/game/GameAttackTray.h"
#include "screens/game/GameChatSidebar.h"
#include "screens/game/GameCover.h"
#include "screens/game/GameFooter.h"
#include "screens/game/GameHeader.h"
#include "screens/game/GameHelp.h"
#include "screens/game/GameHost.h"
#include "screens/game/GameMapScreen.h"
#include "screens/game/GameStatus.h"
#include "screens/game/GameTimer.h"
#include "screens/game/TerritorySprites.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <filesystem>
#include <fmt/format.h>

namespace {
// The modules by their layouts in art/layouts/game/, from the farthest to the nearest one to the player. Those before
// "FadeOverlay" lie in the dark behind an open tray.
constexpr const char* Layers[] = {
    "input",  "camera",   "map",         "action",   "timer",         "chatSidebar",  "aiAssistant",
    "footer", "header",   "FadeOverlay", "status",   "attackPlayers", "attackDices",  "attackTray",
    "cards",  "settings", "units",       "tutorial", "cover",         "announcement", "pause",
};

// The order in which they are set up, entered and stepped.
constexpr const char* Order[] = {
    "input",    "camera", "units",        "map",        "cards",         "action",      "chatSidebar",
    "settings", "status", "announcement", "attackTray", "attackPlayers", "attackDices", "tutorial",
    "cover",    "pause",  "timer",        "header",     "footer",        "aiAssistant",
};
static_assert(std::size(Layers) == std::size(Order) + 1);
} // namespace

GameScreen::GameScreen() : BaseScreen(eState::game, true), _mapScreen(std::make_unique<GameMapScreen>(*this)) {}

GameScreen::~GameScreen()
{
    if (&MatchHost::Screen() == this) MatchHost::Set(static_cast<MatchScreen*>(nullptr));
    if (&BoardModules::Screen() == _mapScreen.get()) BoardModules::SetScreen(nullptr);
}

void GameScreen::Init()
{
    BaseScreen::Init();
    MatchHost::Set(static_cast<MatchScreen*>(this));
    BoardModules::SetScreen(_mapScreen.get());
    _host = std::make_unique<GameHost>();
    BuildModules();
    AddTrays();
    _help = std::make_unique<GameHelp>(*this);
    _announcements = std::make_unique<GameAnnouncements>(*this);
    _territorySprites = std::make_unique<TerritorySprites>();
}

void GameScreen::BuildModules()
{
    std::map<std::string_view, BaseModule*> built;
    for (const char* name : Layers) {
        if (Object* there = Self().Find(name)) {
            there->SetIndex(-1);
            continue;
        }
        const std::string layout = std::string("game/") + name;
        if (!std::filesystem::exists(Resources::Root() + "/layouts/" + layout + ".xml")) continue;
        built[name] = Layout::Build(layout, &Self()).Get<BaseModule>();
    }
    for (const char* name : Order)
        if (auto found = built.find(name); found != built.end()) AddModule(found->second);
}

void GameScreen::AddTrays()
{
    struct Tray {
        const char* object;
        eTray type;
        TrayOptions options;
    };
    const Tray trays[] = {
        {"Status", eTray::gameStatus, {}},
        {"AttackTray", eTray::gameAttackTray, {.onCloseGoto = eTray::gameStatus}},
        {"Settings", eTray::gameSettings, {.doFadeBkg = true, .onCloseGoto = eTray::gameStatus}},
        {"Announcement", eTray::gameAnnouncement, {.onCloseGoto = eTray::gameStatus, .isMoveVertical = false}},
    };
    for (const Tray& tray : trays)
        if (Object* object = Self().Find(tray.object))
            AddTray(tray.type, *object->Get<BaseModule>(), *object, tray.options);
}

void GameScreen::Enter()
{
    BaseScreen::Enter();
    ::Settings::SetGameInProgress(true);
    ::Settings::SetNewsHasPlayedGame(true);
    hoverManager->DisableFreezeAll();
    if (GameChatSidebar* players = ChatSidebar()) players->Open();
    if (GameCover* cover = Cover()) cover->Hide();
    UIManager::overlay()->Spinner()->Close();
    SetNextButtonVisibility(false);
    SetBackButtonVisibility(false);
    MapDisplay::Show(true, true);
    if (GameCamera* camera = Camera()) camera->Reset();
    if (GameTimer* timer = Timer()) timer->Self().SetActive(GameManager::turnTime != eTurnTime::Unlimited);
    GameData::music().music_game()->PlayMusic();
    for (Player* player : GameManager::players) player->ResetTimeInactive();
    OpenTray(eTray::gameStatus);
    if (GameFooter* footer = Footer()) footer->ShowFooter();
    InitializeGame();
}

void GameScreen::InitializeGame()
{
    if (GameManager::gameStateType != GameManager::eGameStateType::None) {
        GameManager::GameStarted();
    } else {
        MatchHost::Announcements().Open(MatchAnnouncements::Type::getReady, GameManager::game()->devicePlayer());
        GameManager::Start();
    }
    Announcement()->Unfreeze();
}

void GameScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    OpenTray(eTray::none);
    if (GameFooter* footer = Footer()) footer->HideFooter();
    if (!MatchHost::debug.isAIBattle)
        for (Player* player : GameManager::players) player->StopAutomation();
}

void GameScreen::OnNextButtonPressed()
{
    BaseScreen::OnNextButtonPressed();
    Announcement()->OnNextPressed();
}

Sprite* GameScreen::GetTerritorySprite(const MapTerritoryInfo& territoryInfo) const
{
    return _territorySprites->Get(territoryInfo);
}

void GameScreen::OnBackKeyPressed()
{
    if (CurrentTray() == eTray::gameAnnouncement) return;
    if (MatchHost::MapFeedback().SelectionCount()) {
        MatchHost::MapFeedback().ClearInput();
        return GameManager::UpdateState();
    }
    UIManager::overlay()->Popup()->Open(
        OverlayPopup::Type::Attention, true, true,
        [](OverlayPopup::Response response) {
            if (response == OverlayPopup::Response::Confirm) GameManager::Quit(true, nullptr);
        },
        UICopy::Row("popup_gameExitGame"));
}

void GameScreen::OnHelpPressed()
{
    _help->ProcessHelpClick();
}

void GameScreen::Step()
{
    BaseScreen::Step();
    if (!GameManager::game() || !IsCurrentState()) return;
    CheckTimeStats();
    CheckTurnTime();
}

void GameScreen::AfterLate()
{
    const GameControl* game = GameManager::game();
    if (IsActive() && Map() && game && game->player() && game->devicePlayer()) Map()->CheckUpdateState();
}

bool GameScreen::Refresh()
{
    const GameControl* game = GameManager::game();
    if (!IsActive() || !game || !game->player() || !game->devicePlayer()) return true;
    if (GameCamera* camera = Camera()) camera->OnUpdateState();
    if (GameMap* map = Map()) map->OnUpdateState();
    if (GameStatus* status = Status()) status->OnUpdateState();
    AttackTray()->OnUpdateState();
    if (GameTimer* timer = Timer()) timer->OnUpdateState();
    if (GameFooter* footer = Footer()) footer->OnUpdateState();
    if (GameHeader* header = Header()) header->OnUpdateState();
    if (GameChatSidebar* players = ChatSidebar()) players->OnUpdateState();
    ShowAttacks();
    return true;
}

// One selected land shows what it can attack; two begin a battle.
void GameScreen::ShowAttacks()
{
    const GameControl& game = *GameManager::game();
    GameMapArrow::Arrows &battle = AttackPlayers()->ArrowsBattle(), &linked = AttackPlayers()->ArrowsLinked();
    const GameInput& input = *Input();
    const bool isAttacking = game.isDevicePlayer() && game.mode() == GameControl::eMode::combat;
    const int selected = isAttacking ? input.selectionCount() : 0;
    if (selected != 1) GameMapArrowExtension::SetupArrowsHide(linked);
    if (selected != 2) GameMapArrowExtension::SetupArrowsHide(battle);
    if (selected == 1) {
        Action()->TriggerArrows(true, false, *input.selectionFirst());
        GameMapArrowExtension::SetupArrows(linked, *input.selectionFirst());
    } else if (selected == 2) {
        Action()->TriggerArrows(true, false, *input.selectionFirst(), *input.selectionLast());
        GameMapArrowExtension::SetupArrows(battle, *input.selectionFirst(), *input.selectionLast());
        const bool isOpen = AttackTray()->IsTrayOpen() || AttackDices()->IsVisible();
        if (!isOpen && input.selectionFirst()->Player() != input.selectionLast()->Player())
            OpenTray(eTray::gameAttackTray);
    }
}

void GameScreen::CloseAttackUI()
{
    AttackTray()->ForceClose();
    AttackDices()->ForceClose();
    AttackPlayers()->ForceClose();
}

void GameScreen::HideTroopPieces()
{
    AttackPlayers()->HideTroopPieces();
}

bool GameScreen::IsAttackerLeft() const
{
    return AttackTray()->IsAttackerLeft();
}

void GameScreen::CloseAllUI()
{
    if (MatchHost::TroopTray().IsOpen()) MatchHost::TroopTray().ForceClose();
}

void GameScreen::SetTurn(Player& player)
{
    if (GameChatSidebar* players = ChatSidebar()) players->SetTurn(&player);
}

void GameScreen::SetPlayerDefeated(Player& player)
{
    if (GameChatSidebar* players = ChatSidebar()) players->SetPlayerDefeated(player);
}

// Until there is a screen for the end of a match.
void GameScreen::SetupWinner(Player& player)
{
    const std::string message =
        fmt::format("{}\n{}", UICopy::Row("ui_gameEnd_titleMatchOver")->copy(),
                    UICopy::Row("ui_gameEnd_descriptionPlayerWinner")->Vars(Literal(player.DisplayName())));
    using Handle = OverlayPopup::HandleType;
    UIManager::overlay()->Popup()->Open(
        OverlayPopup::Type::Info, true, false, [this](OverlayPopup::Response) { OpenHome(); },
        OverlayPopup::ContentType::None, Handle::Automatic, Handle::No, message);
}

bool GameScreen::InGameScreen() const
{
    return UIManager::InGameScreen();
}

void GameScreen::Open()
{
    UIManager::Goto(eState::game);
}

void GameScreen::OpenHome()
{
    UIManager::Goto(eState::home);
}

std::string GameScreen::StateName() const
{
    return UIManager::current ? EnumUtil::ToString(UIManager::current->State()) : "";
}
