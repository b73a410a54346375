#include "app/SampleScreens.h"
#include "app/NewMatch.h"
#include "core/Settings.h"
#include "data/TranslationData.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "map/MapDisplay.h"
#include "match/MapManager.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/PopupContentFriendsMessage.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericToggle.h"
#include "ui/widgets/Tooltip.h"

namespace {
using eState = BaseScreen::eState;
using eTray = BaseTray::eTray;

// Clicks of the buttons at the paths.
class SampleScreen : public BaseScreen {
public:
    using BaseScreen::BaseScreen;

protected:
    void OnClick(std::string_view path, std::function<void()> call)
    {
        _tokens.push_back(Get<Button>(path)->Clicked.Add(std::move(call)));
    }
    std::vector<EventToken> _tokens;
};

class SampleBackground final : public SampleScreen {
public:
    SampleBackground() : SampleScreen(eState::background, false) {}
};

class SampleHome final : public SampleScreen {
public:
    SampleHome() : SampleScreen(eState::home, true) {}

    void Init() override
    {
        SampleScreen::Init();
        OnClick("room/all/games/modes/single", [] { NewMatch::Start(eGameSetupType::localSingle); });
        OnClick("room/all/games/modes/pass", [] { NewMatch::Start(eGameSetupType::localGroup); });
        OnClick("room/all/games/places/settings", [] { UIManager::Goto(eState::settings); });
        OnClick("room/all/games/places/store", [this] { HandleError(1234); });
        OnClick("room/all/games/places/news", [] {
            UIManager::overlay()->Popup()->FriendsMessage()->OpenNotificationInfo(
                "", "Amara", "", "wants to be your friend", true, true, {});
        });
        OnClick("room/all/games/places/ranks", [] {
            using Handle = OverlayPopup::HandleType;
            UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, false, false, {},
                                                OverlayPopup::ContentType::SuspensionMessage, Handle::No, Handle::No,
                                                UICopy::Row("popup_suspension"), {"12 May", "18:00"});
        });
    }
    void Enter() override
    {
        SampleScreen::Enter();
        Get<Label>("room/all/player/plate/Column/name")->SetText(::Settings::name());
    }
    void OnBackKeyPressed() override { QuitApp(); }
    void OnHelpPressed() override
    {
        UIManager::overlay()->Tooltip()->Open(TranslationData::tooltip().Item("tip_homeProfileButton"),
                                              *Get<Rectangle>("room/all/player/plate"));
    }
};

class SampleSettings final : public SampleScreen {
public:
    SampleSettings() : SampleScreen(eState::settings, false) {}

    void Init() override
    {
        SampleScreen::Init();
        OnClick("room/card/buttons/quit", [this] { QuitApp(); });
        OnClick("room/card/buttons/report", [] {
            UIManager::overlay()->Spinner()->Open(true, true, UICopy::Row("ui_settings_spinner_processing"));
            Delay(2.5, [] {
                UIManager::overlay()->Spinner()->Close();
                UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Info, UICopy::Row("popup_allianceRequestSent"),
                                                    {"Amara"});
            });
        });
    }
    void Enter() override
    {
        SampleScreen::Enter();
        SetBackButtonVisibility(true);
        for (GenericToggle* toggle : Self().GetBelow<GenericToggle>()) toggle->SetOn(true);
        UIManager::overlay()->Title()->Open(true, UICopy::Row("Ui_settings_title"));
    }
    void Exit(eState stateNext, bool isCloseTray) override
    {
        SetBackButtonVisibility(false);
        SampleScreen::Exit(stateNext, isCloseTray);
    }
};
} // namespace

void SampleScreens::Open()
{
    Layout::Register<SampleBackground>("SampleBackground");
    Layout::Register<SampleHome>("SampleHome");
    Layout::Register<SampleSettings>("SampleSettings");
    UIManager::Build(std::array<std::string_view, 9>{"sample/background", "sample/home", "setup/maps", "setup/scenario",
                                                     "setup/options", "setup/players", "game/screen", "sample/settings",
                                                     "ui/overlay"});
    MapManager::Init();
    MapDisplay::Show(true, true);
    UIManager::Goto(eState::home, false, false);
}
