#include "screens/game/GameScreen.h"
#include "core/Settings.h"
#include "data/GameData.h"
#include "engine/canvas/Layout.h"
#include "engine/scene/Resources.h"
#include "map/BoardModules.h"
#include "match/GameManager.h"
#include "screens/game/GameMapScreen.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <array>
#include <filesystem>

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
    BuildModules();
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

void GameScreen::Enter()
{
    BaseScreen::Enter();
    ::Settings::SetGameInProgress(true);
    ::Settings::SetNewsHasPlayedGame(true);
    hoverManager->DisableFreezeAll();
    MatchHost::MapFeedback().Show();
    InitializeGame();
}

void GameScreen::InitializeGame()
{
    if (GameManager::gameStateType != GameManager::eGameStateType::None) return GameManager::GameStarted();
    MatchHost::Announcements().Open(MatchAnnouncements::Type::getReady, GameManager::game()->devicePlayer());
    GameManager::Start();
}

void GameScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    OpenTray(eTray::none);
}

void GameScreen::OnBackKeyPressed()
{
    OpenHome();
}

bool GameScreen::Refresh()
{
    return true;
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
