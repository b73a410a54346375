/*
 * Puts the widgets of the interface on one screen, with sample values and states that otherwise
 * need a pointer or a running match. Open registers the screen classes, builds the board and the
 * interface, and goes to the home state, which is the state of this screen. Init finds the content
 * that the other methods search by path, so it has to run before Enter and Step. Enter sets up
 * states, numbers and notices, and Step runs the countdown while the screen is active.
 */
#include "app/scenes/WidgetScreen.h"
#include "app/scenes/BoardScene.h"
#include "app/scenes/TestWords.h"
#include "data/DChatEmote.h"
#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TextField.h"
#include "ui/elements/TimeText.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/Emote.h"
#include "ui/widgets/FloatingTextManager.h"
#include "ui/widgets/HoverNumberScroller.h"
#include "ui/widgets/MultiSelect.h"
#include "ui/widgets/NavigationTab.h"
#include "ui/widgets/NumberScroller.h"
#include "ui/widgets/Ticker.h"
#include "ui/widgets/TooltipBoxManager.h"
#include "ui/widgets/VerifiedBadge.h"

namespace {
// A screen without behaviour of its own, which stands for the background state.
class WidgetBackground final : public BaseScreen {
public:
    WidgetBackground() : BaseScreen(eState::background, false) {}
};
} // namespace

void WidgetScreen::Open()
{
    // Both classes are registered before Build, so that the layouts can use them by these names.
    Layout::Register<WidgetBackground>("WidgetBackground");
    Layout::Register<WidgetScreen>("WidgetScreen");
    Object& board = Object::New("board");
    const BoardScene& scene = board.Add<BoardScene>();
    UIManager::Build(std::array<std::string_view, 3>{"test/background", "test/widgets", "ui/overlay"});
    // The camera is there as soon as the scene is added, while the board itself may still be
    // loading.
    UIManager::SetMainCamera(&scene.Camera().Eye());
    UIManager::Goto(eState::home, false, false);
}

void WidgetScreen::Init()
{
    BaseScreen::Init();
    TestWords::Translate(Self());
    _content = Self().Find("page/content");
}

void WidgetScreen::Enter()
{
    BaseScreen::Enter();
    ShowStates();
    ShowNumbers();
    ShowNotices();
}

// As if the pointer were on several buttons at once.
void WidgetScreen::ShowStates()
{
    Object& states = *_content->Find("second/states/inside");
    for (const char* name : {"hovered", "pressed", "gold-pressed"})
        states.Find(name)->Get<Button>()->OnPointerEnter({});
    // The pressed buttons were entered in the loop before, in the order in which a real pointer
    // would do it. Nothing releases them, so they keep the look.
    for (const char* name : {"pressed", "gold-pressed"}) states.Find(name)->Get<Button>()->OnPointerDown({});
    _content->Find("first/buttons/inside/icons/marked")->Get<GenericButton>()->SetNotificationIconVisible(true, 0.3f);

    Object& tabs = *states.Find("tabs");
    for (int i = 0; i < tabs.ChildCount(); ++i) {
        NavigationTab& tab = *tabs.Child(i).Get<NavigationTab>();
        // The tabs don't know each other, so a click first deselects all of them, the clicked one
        // included, and then selects that one. This way exactly one is left selected.
        tab.OnClick.Add(*this, [&tabs, &tab] {
            for (NavigationTab* other : tabs.GetBelow<NavigationTab>()) other->Deselect();
            tab.Select();
        });
    }
    tabs.Child(0).Get<NavigationTab>()->Select();

    MultiSelect& stepper = *_content->Find("third/toggles/inside/stepper")->Get<MultiSelect>();
    static constexpr const char* choices[] = {"{fog}", "{portals}", "{blockers}"};
    // The 3 must match the number of choices, as the handler uses the current value as an index
    // and needs it between 0 and 2.
    stepper.Setup(0, 3, TestWords::Fill(choices[0]));
    stepper.OnPressed.Add(
        *this, [&stepper](int) { stepper.SetCurrentText(TestWords::Fill(choices[stepper.CurrentValue()])); });
    _content->Find("first/fields/inside/wrong")->Get<Shape>()->SetStyle("field-error");
}

void WidgetScreen::ShowNumbers()
{
    Object& numbers = *_content->Find("third/numbers/inside");
    for (const char* name : {"wheel", "clamped"}) numbers.Find(name)->Get<NumberScroller>()->ResetSound();
    numbers.Find("wheel")->Get<NumberScroller>()->SetSelectedValue(12);
    numbers.Find("clamped")->Get<NumberScroller>()->SetSelectedValue(1);
    // By keys, the wheel has the focus until the player goes down from it.
    HoverNumberScroller& focus = *numbers.Find("wheel/focus")->Get<HoverNumberScroller>();
    Button& choose = *numbers.Find("choose")->Get<Button>();
    choose.Clicked.Add(*this, [&focus] {
        // Going down from the wheel switches its focus object off, so it has to be switched on
        // again before it can be selected.
        focus.Self().SetActive(true);
        focus.Select();
    });
    focus.OnMoveDownCall = [&focus, &choose] {
        // Leaves the wheel and hands the focus to the button, from which a click leads back.
        focus.Self().SetActive(false);
        EventSystem::Select(&choose.Self(), Direction::Down);
    };
    Ticker& ticker = *numbers.Find("ticker")->Get<Ticker>();
    // Starts at page 3 of 1 to 12, the same as _page. If the two differed, the first click would
    // jump.
    ticker.Init(1, 12, 3);
    for (auto [name, way] : {std::pair("previous", -1), {"following", 1}})
        numbers.Find(name)->Get<GenericButton>()->OnClick.Add(*this, [this, &ticker, way = way] {
            // Pages count from 1, but Wrap works from 0, hence the shift by one on both sides.
            // From page 12 onwards: 12 - 1 + 1 = 12 wraps to 0 and gives page 1. From page 1 back:
            // -1 wraps to 11 and gives page 12.
            _page = Maths::Wrap(_page - 1 + way, 12) + 1;
            ticker.SetValue(_page);
        });
}

void WidgetScreen::ShowNotices()
{
    Object& notices = *_content->Find("second/notices/inside");
    notices.Find("notice")->Get<GenericButton>()->OnClick.Add(*this, [&notices] {
        Rectangle& button = *notices.Find("notice")->OwnRectangle();
        // The position is read at the click and not at the set-up, so the text appears where the
        // button is by then.
        FloatingTextManager::Create("copied", TestWords::Fill("{copied}"), button.Self().Position(), button,
                                    FloatingTextManager::usualSize, {0, 52});
    });
    using enum TooltipBox::Direction;
    for (auto [name, direction] : {std::pair("above", Up), {"right", Right}, {"left", Left}, {"below", Down}}) {
        Rectangle& button = *notices.Find(name)->OwnRectangle();
        // The button is a reference, so its capture leads to the rectangle in the layout and
        // outlives the loop. The direction is a variable of the loop and has to be copied.
        button.Self().Get<GenericButton>()->OnClick.Add(*this, [&button, direction = direction] {
            TooltipBoxManager::Show(TestWords::Fill("{bubble}"), 400, direction, Center, button.Self().Position(),
                                    button, 50);
        });
    }
    // Used unchecked, so the table must contain this emote.
    const DChatEmote& row = *DChatEmote::GetEmote("emote_thumbsUp", true);
    // The handle is kept in a member, so that the claim on the asset lasts beyond this method. If
    // the load fails, the emote stays unset.
    _emote = ZorvAddressable::Load(row, [&row, &emote = *notices.Find("emote")->Get<Emote>()](EmoteAsset* asset) {
        if (!asset) return;
        emote.SetData(row, *asset, -1);
        emote.Show(true);
    });
    notices.Find("flag")->Get<CountryFlag>()->Initialize(DCountry::GetCountry("TR"));
    ZorvUserVip friendly, staff;
    friendly.Parse("VIP", "Twitch", "Amara plays", true);
    staff.Parse("Developer", "Qel", "Qel Studio", true);
    notices.Find("badge")->Get<VerifiedBadge>()->Initialize(&friendly);
    notices.Find("staff")->Get<VerifiedBadge>()->Initialize(&staff);
}

void WidgetScreen::Step()
{
    BaseScreen::Step();
    if (!IsActive()) return;
    // Stands still while the screen isn't active, because of the return above.
    _secondsLeft -= Clock::Delta();
    Object& numbers = *_content->Find("third/numbers/inside");
    numbers.Find("countdown")->Get<Label>()->SetText(TimeText(TimeSpan::FromSeconds(_secondsLeft)).ToString());
    // The full slider stands for 600 seconds: at the start, 449 / 600 fills about three quarters.
    numbers.Find("time")->Get<Slider>()->SetValueSilently(float(_secondsLeft / 600));
    numbers.Find("progress")->Get<Slider>()->SetValueSilently(0.62f);
}
