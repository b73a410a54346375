#pragma once
#include "assets/AssetComponents.h"
#include "data/GameData.h"
#include "map/MapComponents.h"
#include "screens/ScreenFolders.h"
#include "ui/ScreenFixture.h"

// The program's own screens, built as it builds them; nothing is drawn.
class RealScreensFixture : public InterfaceFixture {
protected:
    std::string_view device = "desktop";

    void SetUp() override
    {
        InterfaceFixture::SetUp();
        CachedPrefs::DeleteAll();
        Platform::Init(*Platform::Profile(device));
        Graphics::Init();
        Graphics::SetDrawing(false);
        RegisterAssetComponents();
        RegisterUIComponents();
        RegisterMapComponents();
        ScreenFolders::Register();
        GameData::FindReferences();
    }
    // Over a plain ground, and below the overlay with these dialogs. "home" is a plain one, too.
    static void BuildScreens(std::vector<std::string_view> layouts, std::vector<std::string_view> dialogs = {})
    {
        Layout::Register<PlainScreen<BaseScreen::eState::background>>("TestBackground");
        Layout::Register<PlainScreen<BaseScreen::eState::home>>("TestHome");
        // Files of this test alone: several run at once.
        const std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
        const std::string back = "back-" + test, home = "home-" + test;
        const auto file = [](const std::string& name) { return BuildFolder() + "/assets/layouts/" + name + ".xml"; };
        std::ofstream(file(back)) << "<layout><TestBackground name='Back' anchor='fill' with='Group'/></layout>";
        std::ofstream(file(home)) << "<layout><TestHome name='Home' anchor='fill'><Button name='play' shape='button' "
                                     "anchor='left' size='90'/></TestHome></layout>";
        std::ranges::replace(layouts, std::string_view("home"), std::string_view(home));
        layouts.insert(layouts.begin(), back);
        layouts.push_back("ui/overlay");
        UIManager::Build(layouts, dialogs);
        std::remove(file(back).c_str());
        std::remove(file(home).c_str());
    }
};
