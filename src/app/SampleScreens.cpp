#include "app/SampleScreens.h"
#include "app/BoardScene.h"
#include "app/WatchedMatch.h"
#include "core/Settings.h"
#include "data/TranslationData.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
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
        for (const char* mode : {"single", "pass", "online", "friends"})
            OnClick(std::string("room/all/games/modes/") + mode, [] { UIManager::Goto(eState::game); });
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

class SampleMatch final : public SampleScreen {
public:
    SampleMatch() : SampleScreen(eState::game, true) {}

    void Init() override
    {
        SampleScreen::Init();
        AddTray("status", eTray::gameStatus, {});
        AddTray("cards", eTray::gameCards, {.doFadeBkg = true, .onCloseGoto = eTray::gameStatus});
        AddTray("pause", eTray::gamePause,
                {.doFadeBkg = true, .onCloseGoto = eTray::gameStatus, .isMoveVertical = false});
        OnClick("footer/cards", [this] { OpenTray(eTray::gameCards); });
        auto* cards = Get<BaseModule>("cards");
        OnClick("cards/btnClose", [cards] { cards->CloseTray(); });
        OnClick("cards/trade", [cards] { cards->CloseTray(); });
        OnClick("header/pause", [this] { OpenTray(eTray::gamePause); });
        OnClick("pause/btnClose", [this] { Get<BaseModule>("pause")->CloseTray(); });
        OnClick("pause/card/leave", [] { UIManager::Back(); });
        OnClick("header/settings", [] { UIManager::Goto(eState::settings); });
        _tokens.push_back(UIManager::instance->OnScreenChanged.Add([this] { PlaceFooter(); }));
    }
    void Enter() override
    {
        SampleScreen::Enter();
        PlaceFooter();
        OpenTray(eTray::gameStatus);
    }
    void Step() override
    {
        SampleScreen::Step();
        if (!IsActive()) return;
        const BoardScene& scene = *Object::FindAnywhere("board")->Get<BoardScene>();
        if (!_match && scene.Board()) _match = std::make_unique<WatchedMatch>(*this, *scene.Board(), scene.Camera());
        if (_match) _match->Step();
    }
    void Exit(eState stateNext, bool isCloseTray) override
    {
        _match.reset();
        SampleScreen::Exit(stateNext, isCloseTray);
    }
    void OnBackKeyPressed() override
    {
        if (CurrentTray() == eTray::gamePause)
            CloseTray(eTray::gamePause);
        else
            SampleScreen::OnBackKeyPressed();
    }
    bool ShowsHeaderButtons() const override { return true; }
    void OnScreenTrayOpen(eTray tray) override
    {
        UIManager::overlay()->SetHelpVisible(tray == eTray::gameStatus); // it would stay bright above the darkness
        GameManager::SetIsPaused(tray == eTray::gamePause);
    }

private:
    // Beside the tray, or above it in a narrow window.
    void PlaceFooter() { Get<Rectangle>("footer")->SetAnchoredY(UIManager::Width() < 1400 ? 210 : 24); }

    void AddTray(std::string_view path, eTray type, const TrayOptions& options)
    {
        auto* module = Get<BaseModule>(path);
        AddModule(module);
        BaseTray::AddTray(type, *module, module->Self(), options);
    }

    std::unique_ptr<WatchedMatch> _match; // while the screen is open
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
    Layout::Register<SampleMatch>("SampleMatch");
    Layout::Register<SampleSettings>("SampleSettings");
    Object& board = Object::New("board");
    board.Add<BoardScene>();
    UIManager::Build(std::array<std::string_view, 5>{"sample/background", "sample/home", "sample/match",
                                                     "sample/settings", "ui/overlay"});
    UIManager::SetMainCamera(board.GetBelow<Camera>().at(0));
    UIManager::Goto(eState::home, false, false);
}
