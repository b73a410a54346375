/*
 * Starts the program and follows it to its end. Open lists the building of the game scene as
 * pieces and opens the preloader; the first piece adds this component, whose Started brings up the
 * managers, the online part and the first screen. A saved flag runs through the rest: MarkRunning
 * sets it, Paused and Quitting clear it, and one still set at the next start counts as a crash.
 */
#include "app/Main.h"
#include "app/NewMatch.h"
#include "app/Preloader.h"
#include "app/random/DrawnMatch.h"
#include "backend/Zorv.h"
#include "backend/calls/Server.h"
#include "backend/matches/GameSession.h"
#include "core/device/FlashWindow.h"
#include "core/device/NetworkTime.h"
#include "core/device/PluginDeviceID.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/base/CommandLine.h"
#include "engine/base/Device.h"
#include "engine/base/Log.h"
#include "engine/canvas/Layout.h"
#include "engine/drawing/Shader.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapInfo.h"
#include "match/board/MapManager.h"
#include "network/WebSocketLine.h"
#include "network/match/NetworkZorv.h"
#include "network/room/Network.h"
#include "network/room/NetworkManager.h"
#include "platform/PlatformModules.h"
#include "screens/OnlineMatchScreens.h"
#include "screens/RoomMessages.h"
#include "screens/ScreenFolders.h"
#include "screens/SessionMessages.h"
#include "screens/lobby/AutoConnect.h"
#include "screens/menus/HomeScreen.h"
#include "store/ads/ZorvAds.h"
#include "ui/screens/UIManager.h"

void Main::Open()
{
    Layout::Register<Preloader>("Preloader");
    MapsInfo::ReadInBackground();
    if (!CommandLine::Has("--language")) Zorv::InitializeLanguage();
    if (CommandLine::Has("--seats") || DrawnMatch::IsWanted())
        HomeScreen::startMatch = CommandLine::Has("--devices") ? NewMatch::Meet : NewMatch::Start;

    // Must be first: the pieces that add screens and dialogs look up the ui by name under the same
    // parent.
    std::vector<Scene::Piece> pieces = {[](Object& parent) {
        UIManager::Make(&parent);
        Object::New("main", &parent).Add<Main>();
    }};
    const auto add = [&pieces](std::string_view layout, void (UIManager::*step)(std::string_view)) {
        // A piece keeps only a view of the name, so the text must live until the piece has run.
        pieces.emplace_back([=](Object& parent) { (parent.Find("ui")->Get<UIManager>()->*step)(layout); });
    };
    for (const ScreenFolder& folder : ScreenFolders::All())
        for (std::string_view layout : folder.screens) add(layout, &UIManager::AddScreen);
    add("ui/overlay", &UIManager::AddScreen);
    for (const ScreenFolder& folder : ScreenFolders::All())
        for (std::string_view layout : folder.dialogs) add(layout, &UIManager::AddDialog);
    pieces.emplace_back([](Object&) { MapsInfo::IncludedMaps(); });
    // Prepared while loading, so that their first use in play doesn't have to wait for it.
    for (std::string_view shader :
         {"piece", "shadow", "Zorv/UI/Avatar", "die", "land", "water", "border", "shoreline", "arrow"})
        pieces.emplace_back([=](Object&) { Shader::Get(shader).Prepare(); });
    Scene::Add("game", std::move(pieces));
    Preloader::Open();
}

void Main::Created()
{
    Device::KeepDisplayAwake(true);
}

void Main::Started()
{
    GameManager::Init();
    MapManager::Init();
    ValidateDeviceID();
    NetworkTime::StartUpdateNetworkTime();
    StartClient();
    UIManager::Init();
    UIManager::Goto(BaseScreen::eState::loading, false, false);
    StartPlatformServices();
    MarkRunning();
    FlashWindow::FlashUntilFocused();
}

void Main::StartClient()
{
    // Without a server address none of the online part is set up, and Started goes on with the
    // rest.
    if (::Config::ServerUrl().empty()) return;
    Server::Init();
    Loop::Join(Phase::Steps, Server::Step);
    SessionMessages::Listen();
    NetworkManager::Init(::Config::GetPhotonID(), WebSocketLine::Open);
    Network::Initialize();
    NetworkZorv::Initialize();
    RoomMessages::Listen();
    OnlineMatchScreens::Listen();
    AutoConnect::Listen();
    // Static because MatchHost is given its address, which must stay good after this function
    // returns.
    static GameSession session;
    MatchHost::Set(&session);
}

void Main::ValidateDeviceID()
{
    const std::string now = PluginDeviceID::HardwareID();
    std::string stored = Settings::HardwareID();
    Settings::deviceID(); // there is one from here on
    if (!stored.empty() && stored == PluginDeviceID::GenerateOldHardwareID()) {
        Log::Warning("Device using old HWID. Updating without resetting device...");
        // An id in the old form is the same device: taking over the new form also makes the next
        // comparison true, so the device ID is not reset.
        Settings::SetHardwareID(stored = now);
    }
    if (stored == now) return;
    Settings::SetHardwareID(now);
    // The first run has nothing stored: the hardware ID is saved, but there is no mismatch to
    // reset for.
    if (stored.empty()) return;
    Log::Warning("Mismatch found between device and saved data. Resetting device ID");
    Settings::ResetDeviceID();
}

// Saved at once: a crash in the first minute counts, too.
void Main::MarkRunning()
{
    // Read before it is set, or every start would look like one after a crash.
    if (Settings::appRunning()) Settings::SetHasAppCrashedEver(true);
    Settings::SetAppRunning(true);
    CachedPrefs::Save();
}

void Main::Paused(bool paused)
{
    Server::RestartTimer();
    // A pause clears the flag only if it was set, and a return sets it only if a pause had cleared
    // it. So an app ended while paused doesn't count as crashed, and a second pause in a row
    // changes nothing.
    if (paused ? Settings::appRunning() : _isPaused) {
        Settings::SetAppRunning(!paused);
        _isPaused = paused;
    }
    if (!paused) NetworkManager::EndPause(LifeCycle::LastPause());
    if (ZorvAds* ads = Zorv::Ads()) ads->OnApplicationPause(paused);
}

void Main::Focused(bool focused)
{
    Server::RestartTimer();
    if (focused) NetworkTime::StartUpdateNetworkTime();
}

void Main::Quitting()
{
    Settings::SetAppRunning(false);
    EndPlatformServices();
}
