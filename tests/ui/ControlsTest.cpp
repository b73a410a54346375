/*
 * Works the controls with a pointer or with direct calls and checks what they tell, sound and
 * show. Clicks, toggles and the files of heard sounds go into one string, told, so their order can
 * be checked; Heard hands it over and empties it, and a check sees just what came since the last.
 * Loop::RunFor passes the time of slides and fades, and of the pause in which a cue isn't
 * repeated.
 */
#include "core/device/Platform.h"
#include "core/sound/Sfx.h"
#include "data/DAudio.h"
#include "engine/InterfaceFixture.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/canvas/Style.h"
#include "engine/drawing/Graphics.h"
#include "ui/screens/UIComponents.h"
#include "ui/widgets/ColorPicker.h"
#include "ui/widgets/DepressButton.h"
#include "ui/widgets/GenericToggle.h"
#include "ui/widgets/MultiSelect.h"
#include "ui/widgets/SlideToggle.h"

namespace {
enum class Gapped { Zero = 0, One = 1, Three = 3 };

class ControlsTest : public InterfaceFixture {
protected:
    void SetUp() override
    {
        InterfaceFixture::SetUp();
        Graphics::Init();
        RegisterUIComponents();
        DAudio::Init();
        _sounds = Sfx::Heard.Add([this](std::string_view file) { told += std::string(file) + " "; });
        Loop::RunFor(1); // cues aren't repeated at once
    }
    void TearDown() override
    {
        Platform::Init({});
        InterfaceFixture::TearDown();
    }
    std::string Heard() { return std::exchange(told, ""); }

private:
    EventToken _sounds;
};
} // namespace

// Stands outside the unnamed namespace, since a specialization belongs to the namespace of its
// template, and before the first use for Gapped.
template <> inline constexpr auto EnumNames<Gapped> =
    std::to_array<EnumName<Gapped>>({{Gapped::Zero, "Zero"}, {Gapped::One, "One"}, {Gapped::Three, "Three"}});

TEST_F(ControlsTest, ButtonActsBeforeItSounds)
{
    Object& canvas = Build("<Canvas><PlainButton name='a' text='Go' width='200'/></Canvas>");
    GenericButton& button = *canvas.Find("a")->Get<GenericButton>();
    auto token = button.OnClick.Add([this] { told += "clicked "; });
    Click(button.Self());
    EXPECT_EQ(Heard(), "clicked ui-button-mid ");

    // An unknown sound is passed over, and the click still counts.
    button.pressedSoundId = "there is none";
    Click(button.Self());
    EXPECT_EQ(Heard(), "clicked ");

    // Its last units at the edge belong to it while it shrinks, too.
    Point(button.Self().OwnRectangle()->CenterPixel() + glm::vec2(99, 0));
    Press(true);
    Loop::RunFor(0.3);
    // The button is 200 wide, so its edge lies 100 from the middle, but at 0.95 only 95. The
    // pointer at 99 is then outside the shrunken face, and letting go there must still click.
    EXPECT_NEAR(button.Self().LocalScale().x, 0.95f, 0.001f);
    Press(false);
    EXPECT_EQ(Heard(), "clicked ");

    button.SetInteractable(false);
    Click(button.Self());
    Loop::RunFor(0.3);
    EXPECT_EQ(Heard(), "");
    EXPECT_FLOAT_EQ(button.Self().Get<Group>()->Alpha(), 0.4f);
    EXPECT_FLOAT_EQ(button.Self().LocalScale().x, 1);
}

TEST_F(ControlsTest, ButtonColors)
{
    Object& canvas = Build("<Canvas><PlainButton name='a' text='Go' corner='40'/></Canvas>");
    GenericButton& button = *canvas.Find("a")->Get<GenericButton>();
    Shape& background = *button.Self().Get<Shape>();
    ShapeStyle own = background.Style();
    // Custom leaves the style alone. A named color takes the fill of its style but keeps the
    // corner of 40 from the layout, and a number that is no color, such as 77, gives grey.
    button.SetColor(GenericButton::ButtonColor::Custom);
    EXPECT_EQ(background.Style(), own);
    button.SetColor(GenericButton::ButtonColor::Green);
    EXPECT_EQ(background.Style().fill, Style::Shape("green")->fill);
    EXPECT_EQ(background.Style().corner, 40);
    button.SetColor(GenericButton::ButtonColor(77));
    EXPECT_EQ(background.Style().fill, Style::Shape("grey")->fill);
    EXPECT_EQ(GenericButton::EnumToColor(GenericButton::ButtonColor(77)), glm::vec4(0.64f, 0.64f, 0.64f, 1));
}

TEST_F(ControlsTest, PressedFaceGoesDown)
{
    Object& canvas = Build("<Canvas><CloseButton name='a'/></Canvas>");
    DepressButton& button = *canvas.Find("a")->Get<DepressButton>();
    // The face rests 6 above its pressed place, and a button that is switched off leaves it there
    // even while held.
    auto height = [&] { return button.Self().Find("face")->OwnRectangle()->AnchoredPosition().y; };
    for (bool isOn : {true, false}) {
        button.SetInteractable(isOn);
        Point(button.Place().CenterPixel());
        Press(true);
        Loop::RunFor(0.2);
        EXPECT_FLOAT_EQ(height(), isOn ? 0 : 6);
        Press(false);
        Loop::RunFor(0.2);
        EXPECT_FLOAT_EQ(height(), 6);
    }
}

TEST_F(ControlsTest, SwitchTellsChangesOnly)
{
    Object& canvas = Build("<Canvas><Switch name='a'/></Canvas>");
    GenericToggle& toggle = *canvas.Find("a")->Get<GenericToggle>();
    auto token = toggle.OnToggled.Add([this](bool on) { told += on ? "on " : "off "; });
    auto handle = [&] { return toggle.Self().Find("handle")->OwnRectangle()->AnchoredPosition().x; };
    EXPECT_FLOAT_EQ(handle(), -27);
    // It is off already, so nothing is told.
    toggle.SetOn(false);
    EXPECT_EQ(Heard(), "");
    toggle.SetOn(true);
    EXPECT_EQ(Heard(), "on ");
    // Set by code, the handle is at its end at once; after a click it needs time to get there.
    EXPECT_FLOAT_EQ(handle(), 27);
    Click(toggle.Self());
    EXPECT_EQ(Heard(), "off ");
    EXPECT_GT(handle(), -27) << "it slides";
    Loop::RunFor(0.2);
    EXPECT_FLOAT_EQ(handle(), -27);
}

TEST_F(ControlsTest, TickPopsUpWhenItIsClicked)
{
    Object& canvas = Build("<Canvas><Check name='a' text='Fog'/></Canvas>");
    Click(*canvas.Find("a"));
    // Time enough for the pop to settle near full size.
    Loop::RunFor(0.7);
    Object& tick = *canvas.Find("a/box/tick");
    EXPECT_FLOAT_EQ(tick.Get<Image>()->Alpha(), 1);
    EXPECT_NEAR(tick.LocalScale().x, 1, 0.01);
}

TEST_F(ControlsTest, DraggedSwitchDecidesInTheMiddle)
{
    Object& canvas = Build("<Canvas><SlideSwitch name='a'/></Canvas>");
    SlideToggle& toggle = *canvas.Find("a")->Get<SlideToggle>();
    Rectangle& knob = *toggle.Self().Find("knob")->OwnRectangle();
    // 116 - 42 leaves the knob 74 to move, 37 to either side, less 5 at the ends: it rests at -32
    // or 32.
    const float rest = (116 - 42) / 2 - 5;
    EXPECT_FLOAT_EQ(knob.AnchoredPosition().x, -rest);
    // Takes the knob where it rests, goes by way of 20 to the last place and returns where the
    // knob was just before letting go. By then the knob has also had time to slide to its end.
    auto drag = [&](float to) {
        glm::vec2 middle = toggle.Place().CenterPixel();
        Point(middle + knob.AnchoredPosition());
        Press(true);
        Point(middle + glm::vec2(20, 0));
        Point(middle + glm::vec2(to, 0));
        float dragged = knob.AnchoredPosition().x;
        Press(false);
        Loop::RunFor(0.2);
        return dragged;
    };
    // The middle itself counts as on; -2 further down is off.
    drag(0);
    EXPECT_TRUE(toggle.IsOn());
    EXPECT_EQ(Heard(), "ui-toggle-switch ");
    EXPECT_FLOAT_EQ(knob.AnchoredPosition().x, rest);
    // The knob follows the pointer to 300 only as far as 32 + 15 = 47.
    EXPECT_FLOAT_EQ(drag(300), rest + 15) << "pulled beyond its end";
    EXPECT_FLOAT_EQ(knob.AnchoredPosition().x, rest);
    drag(-2);
    EXPECT_FALSE(toggle.IsOn());
    Click(toggle.Self());
    EXPECT_TRUE(toggle.IsOn());
}

TEST_F(ControlsTest, StepperGoesRound)
{
    Object& canvas = Build("<Canvas><Stepper name='a'/></Canvas>");
    MultiSelect& stepper = *canvas.Find("a")->Get<MultiSelect>();
    std::string values;
    auto token = stepper.OnPressed.Add([&](int way) { values += std::to_string(stepper.CurrentValue()); });
    auto steps = [&](const char* arrow, int count) {
        // A second must pass, or the cue wouldn't play again after the last round. The clicks then
        // come in the same moment, so one sound is heard for them together.
        Loop::RunFor(1);
        for (int i = 0; i < count; ++i) stepper.Self().Find(arrow)->Get<Button>()->Clicked.Raise();
        EXPECT_EQ(Heard(), "ui-toggle-switch ") << "once, and no other sound of the arrow";
        return std::exchange(values, "");
    };
    // The end 3 is left out: up from 0 come 1, 2 and 0 again, then down 2 and 1. With 0 for both
    // there are no ends, and the steps go below zero.
    stepper.Setup(0, 3, "first");
    EXPECT_EQ(steps("more", 3), "120");
    EXPECT_EQ(steps("less", 2), "21");
    stepper.Setup(0, 0, "without ends");
    EXPECT_EQ(steps("less", 2), "-1-2");
    stepper.Setup(Gapped::One, "a gap");
    // 2 is no value of Gapped: the step up from One goes round to 0, and the step down from there
    // to the last, 3.
    EXPECT_EQ(steps("more", 1), "0");
    EXPECT_EQ(steps("less", 1), "3");
}

TEST_F(ControlsTest, TheGroundTakesThePickedColor)
{
    Object& canvas = Build("<Canvas><Shape name='ground' shape='plain' with='SolidBG' SolidBG.picker='picker'>"
                           "<Column name='picker' with='ColorPicker' hue='h' saturation='s' brightness='b'>"
                           "<BarSlider name='h'/><BarSlider name='s'/><BarSlider name='b'/></Column></Shape></Canvas>");
    const Shape& ground = *canvas.Find("ground")->Get<Shape>();
    const glm::vec4 orange(1, 0.5f, 0, 1);
    canvas.Find("ground/picker")->Get<ColorPicker>()->SetColor(orange);
    // The color is held as hue, saturation and brightness on the way and may come back slightly
    // off, hence the tolerance.
    Loop::Step(0.01);
    EXPECT_LT(glm::distance(ground.Color(), orange), 0.01f);
}
