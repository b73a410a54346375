/*
 * Sets up UIManager with screens that record their calls, next to the overlay from its own layout.
 * SetUp registers a PlainScreen type for each state, writes a small layout file that names it, and
 * has UIManager build from those files. Since the layouts create the screens, a test reaches them
 * by state through static members: Told takes what was recorded, and entering injects behaviour
 * into Enter. GoTo changes the screen and waits until the change is over.
 */
#pragma once
#include "Folders.h"
#include "core/device/Platform.h"
#include "core/settings/CachedPrefs.h"
#include "engine/InterfaceFixture.h"
#include "engine/drawing/Graphics.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIComponents.h"
#include "ui/screens/UIManager.h"

// A screen that writes down what happens to it.
template <BaseScreen::eState state> class PlainScreen final : public BaseScreen {
public:
    PlainScreen() : BaseScreen(state, state == eState::home) {}
    // There is one list for each state, static and so kept from test to test until Add clears it.
    static inline std::vector<std::string> told;
    static inline std::function<void()> entering;

    void Enter() override
    {
        BaseScreen::Enter();
        told.push_back("enter");
        // Runs last, so "enter" is already noted if the hook throws or goes to another screen.
        if (entering) entering();
    }
    void Exit(eState next, bool isCloseTray) override
    {
        BaseScreen::Exit(next, isCloseTray);
        told.push_back("exit");
    }
    void OnControllerShake() override { told.push_back("shake"); }
    void OnScreenTrayOpen(eTray tray) override { told.push_back("open " + EnumUtil::ToString(tray)); }
    void OnScreenTrayClosed(eTray tray) override { told.push_back("closed " + EnumUtil::ToString(tray)); }
};

// The router with a few plain screens and the real overlay.
class ScreenFixture : public InterfaceFixture {
protected:
    using eState = BaseScreen::eState;
    using eTray = BaseTray::eTray;

    void SetUp() override
    {
        InterfaceFixture::SetUp();
        CachedPrefs::DeleteAll();
        Platform::Init(*Platform::Profile("desktop"));
        Graphics::Init();
        RegisterUIComponents();
        Add<eState::background>("");
        Add<eState::home>("");
        Add<eState::settings>("");
        Add<eState::profile>("");
        Add<eState::news>("");
        Add<eState::game>(gameParts);
        Add<eState::updateRequired>("");
        Add<eState::login>("");
        Add<eState::age>("");
        Add<eState::multiplayerGames>("");
        Add<eState::settingsPlayers>("");
        // The views point into _layouts, so it may not grow after this; every Add comes before.
        std::vector<std::string_view> layouts(_layouts.begin(), _layouts.end());
        layouts.push_back("ui/overlay");
        UIManager::Build(layouts);
        Loop::RunFor(0.1);
        // Deleted only after Build is through with them.
        for (const std::string& layout : _layouts) std::remove(FileOf(layout).c_str());
    }
    void TearDown() override
    {
        // Takes back the platform that SetUp or the test chose, before the base class cleans up.
        Platform::Init({});
        InterfaceFixture::TearDown();
    }

    // Empties the list as it reads it, so a second call gives what came since the first.
    template <eState state> static std::vector<std::string> Told()
    {
        return std::exchange(PlainScreen<state>::told, {});
    }
    static OverlayScreen& Overlay() { return *UIManager::overlay(); }
    static OverlayPopup& Popup() { return *UIManager::overlay()->Popup(); }
    static eState Now() { return UIManager::current ? UIManager::current->State() : eState::unkown; }
    static void GoTo(eState state, bool isHistory = true)
    {
        // A second is long enough for the fade, so the next step starts from a settled screen.
        UIManager::Goto(state, isHistory, true);
        Loop::RunFor(1);
    }
    static void AddTray(BaseScreen& screen, const char* path, eTray type, const BaseTray::TrayOptions& options)
    {
        BaseModule* module = screen.Get<BaseModule>(path);
        screen.AddModule(module);
        screen.AddTray(type, *module, module->Self(), options);
    }
    static const char* gameParts;

private:
    static std::string FileOf(const std::string& layout)
    {
        return BuildFolder() + "/assets/layouts/" + layout + ".xml";
    }
    template <eState state> void Add(const std::string& inside)
    {
        std::string name = "Plain-" + EnumUtil::ToString(state);
        Layout::Register<PlainScreen<state>>(name);
        PlainScreen<state>::told.clear();
        PlainScreen<state>::entering = nullptr;
        // The test's name is in the file name, so that different tests run side by side in one
        // folder don't overwrite each other's layouts.
        _layouts.push_back(std::string("test-") + testing::UnitTest::GetInstance()->current_test_info()->name() + name);
        std::ofstream(FileOf(_layouts.back()))
            << "<layout><" << name << " anchor='fill'>" << inside << "</" << name << "></layout>";
    }
    std::vector<std::string> _layouts;
};

// pause covers the whole screen, and its Group takes the input there until a test switches it off.
inline const char* ScreenFixture::gameParts = R"(
    <Button name="first" shape="button" at="-400 0" size="100"/>
    <Button name="second" shape="button" at="400 0" size="100"/>
    <Module name="status" anchor="bottom" size="800 100"/>
    <Module name="cards" anchor="bottom" size="800 300"><Button name="btnClose" shape="button" size="50"/><Button name="trade" shape="button" at="200 0" size="50"/></Module>
    <Module name="pause" anchor="fill" with="Group"/>
)";
