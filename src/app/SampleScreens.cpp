#include "app/SampleScreens.h"
#include "app/NewMatch.h"
#include "core/Config.h"
#include "core/Settings.h"
#include "core/Sfx.h"
#include "engine/base/CommandLine.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/text/Literal.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/MapManager.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericToggle.h"

namespace {
using eState = BaseScreen::eState;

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

// Leads to the screens where a match is set up, or straight into the one that --seats describes, and offers to go on
// with a match that was left.
class SampleHome final : public SampleScreen {
public:
    SampleHome() : SampleScreen(eState::home, false) {}

    void Init() override
    {
        SampleScreen::Init();
        OnClick("room/all/games/modes/single", [] { ChooseMatch(eGameSetupType::localSingle); });
        OnClick("room/all/games/modes/pass", [] { ChooseMatch(eGameSetupType::localGroup); });
        OnClick("room/all/games/modes/settings", [] { UIManager::Goto(eState::settings); });
        OnClick("room/all/games/modes/quit", [this] { QuitApp(); });
    }
    void Enter() override
    {
        SampleScreen::Enter();
        SetNextButtonVisibility(false);
        SetBackButtonVisibility(false);
        MapDisplay::Show(true, true); // lies out of focus behind
        Get<Label>("room/all/player/plate/Column/name")->SetText(Literal(::Settings::name()));
        AskToGoOn();
    }
    void OnBackKeyPressed() override { QuitApp(); }

private:
    static void ChooseMatch(eGameSetupType type)
    {
        if (CommandLine::Has("--seats")) return NewMatch::Start(type);
        Config::SetSetupGameType(type);
        UIManager::Goto(eState::mapSelect);
    }
    void AskToGoOn()
    {
        if (!::Settings::hasOfflineGameSaved()) return;
        UIManager::overlay()->Popup()->Open(
            OverlayPopup::Type::Attention, true, true, [this](OverlayPopup::Response response) { GoOn(response); },
            UICopy::Row("popup_gameLocalContinue"));
    }
    void GoOn(OverlayPopup::Response response)
    {
        if (response == OverlayPopup::Response::Reject) return GameManager::ClearGameState();
        if (response != OverlayPopup::Response::Confirm ||
            !GameManager::LoadGameState(::Settings::offlineGameSaveState(), GameManager::eGameStateType::OfflineRestore,
                                        false))
            AskToGoOn();
    }
};

// Volumes and preferences, each kept at once.
class SampleSettings final : public SampleScreen {
public:
    SampleSettings() : SampleScreen(eState::settings, false) {}

    void Init() override
    {
        SampleScreen::Init();
        for (const Switch& one : switches)
            _tokens.push_back(Find(one)->OnToggled.Add([&one](bool on) { one.set(on); }));
        _tokens.push_back(Get<Slider>(options + "sounds/bar")->ValueChanged.Add(Sfx::SetVolumeSfx));
        _tokens.push_back(Get<Slider>(options + "music/bar")->ValueChanged.Add(Sfx::SetVolumeMusic));
    }
    void Enter() override
    {
        SampleScreen::Enter();
        SetBackButtonVisibility(true);
        for (const Switch& one : switches) Find(one)->SetOn(one.get());
        Get<Slider>(options + "sounds/bar")->SetValueSilently(Sfx::volumeSfx());
        Get<Slider>(options + "music/bar")->SetValueSilently(Sfx::volumeMusic());
        UIManager::overlay()->Title()->Open(true, UICopy::Row("Ui_settings_title"));
    }
    void Exit(eState stateNext, bool isCloseTray) override
    {
        SetBackButtonVisibility(false);
        SampleScreen::Exit(stateNext, isCloseTray);
    }

private:
    struct Switch {
        const char* row;
        bool (*get)();
        void (*set)(bool on);
    };
    static constexpr Switch switches[] = {
        {"names", [] { return ::Settings::territoryNames(); }, [](bool on) { ::Settings::SetTerritoryNames(on); }},
        {"hints", [] { return ::Settings::TurnInfoNotifications(); },
         [](bool on) { ::Settings::SetTurnInfoNotifications(on); }},
        {"confirm", [] { return ::Settings::confirmEndPhase(); }, [](bool on) { ::Settings::SetConfirmEndPhase(on); }},
        {"camera", [] { return ::Settings::CameraAnimations(); }, [](bool on) { ::Settings::SetCameraAnimations(on); }},
    };
    GenericToggle* Find(const Switch& one) const { return Get<GenericToggle>(options + one.row + "/switch"); }
    const std::string options = "room/card/options/";
};
} // namespace

void SampleScreens::Open()
{
    Layout::Register<SampleBackground>("SampleBackground");
    Layout::Register<SampleHome>("SampleHome");
    Layout::Register<SampleSettings>("SampleSettings");
    UIManager::Build(std::array<std::string_view, 10>{"sample/background", "sample/home", "setup/maps",
                                                      "setup/scenario", "setup/options", "setup/players", "game/screen",
                                                      "game/end", "sample/settings", "ui/overlay"});
    MapManager::Init();
    MapDisplay::Show(true, true);
    UIManager::Goto(eState::home, false, false);
}
