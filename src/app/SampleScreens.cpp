/*
 * A settings screen whose switches and sliders write straight to Settings and Sfx, and its
 * registration for layouts. Init ties the controls to the setters, and Enter shows the current
 * values whenever the screen is entered. Both go through one table that links a row of the layout
 * with a getter and a setter.
 */
#include "app/SampleScreens.h"
#include "core/settings/Settings.h"
#include "core/sound/Sfx.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/Slider.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericToggle.h"

namespace {
using eState = BaseScreen::eState;

// Volumes and preferences, each kept at once.
class SampleSettings final : public BaseScreen {
public:
    SampleSettings() : BaseScreen(eState::settings, false) {}

    void Init() override
    {
        BaseScreen::Init();
        for (const Switch& one : switches)
            _tokens.push_back(Find(one)->OnToggled.Add([&one](bool on) { one.set(on); }));
        _tokens.push_back(Get<Slider>(options + "sounds/bar")->ValueChanged.Add(Sfx::SetVolumeSfx));
        _tokens.push_back(Get<Slider>(options + "music/bar")->ValueChanged.Add(Sfx::SetVolumeMusic));
    }
    void Enter() override
    {
        BaseScreen::Enter();
        SetBackButtonVisibility(true);
        for (const Switch& one : switches) Find(one)->SetOn(one.get());
        // Set silently, so that showing a volume doesn't set it again.
        Get<Slider>(options + "sounds/bar")->SetValueSilently(Sfx::volumeSfx());
        Get<Slider>(options + "music/bar")->SetValueSilently(Sfx::volumeMusic());
        UIManager::overlay()->Title()->Open(true, UICopy::Row("Ui_settings_title"));
    }
    void Exit(eState stateNext, bool isCloseTray) override
    {
        SetBackButtonVisibility(false);
        BaseScreen::Exit(stateNext, isCloseTray);
    }

private:
    // Plain function pointers, so the lambdas in the table can't capture anything.
    struct Switch {
        const char* row;
        bool (*get)();
        void (*set)(bool on);
    };
    // A further preference needs one entry here and a row of that name in the layout: "names" is
    // looked up as room/card/options/names/switch.
    static constexpr Switch switches[] = {
        {"names", [] { return ::Settings::territoryNames(); }, [](bool on) { ::Settings::SetTerritoryNames(on); }},
        {"hints", [] { return ::Settings::TurnInfoNotifications(); },
         [](bool on) { ::Settings::SetTurnInfoNotifications(on); }},
        {"confirm", [] { return ::Settings::confirmEndPhase(); }, [](bool on) { ::Settings::SetConfirmEndPhase(on); }},
        {"camera", [] { return ::Settings::CameraAnimations(); }, [](bool on) { ::Settings::SetCameraAnimations(on); }},
    };
    GenericToggle* Find(const Switch& one) const { return Get<GenericToggle>(options + one.row + "/switch"); }
    const std::string options = "room/card/options/";
    std::vector<EventToken> _tokens;
};
} // namespace

void SampleScreens::Register()
{
    Layout::Register<SampleSettings>("SampleSettings");
}
