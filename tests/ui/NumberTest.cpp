/*
 * Builds a number wheel or a rolling number from a line of layout, feeds it values, drags, clicks
 * and scrolling, and checks which number ends up shown. Wheel comes first in a wheel test, because
 * Middle and Drag read the reference it stores. Motion takes time, so Loop::RunFor stands between
 * an action and the check of where it ends.
 */
#include "engine/InterfaceFixture.h"
#include "engine/canvas/Label.h"
#include "ui/screens/UIComponents.h"
#include "ui/widgets/NumberScroller.h"
#include "ui/widgets/Ticker.h"

namespace {
class NumberTest : public InterfaceFixture {
protected:
    void SetUp() override
    {
        InterfaceFixture::SetUp();
        RegisterUIComponents();
    }
    NumberScroller& Wheel(const std::string& settings)
    {
        Object& canvas = Build("<Canvas><NumberWheel name='wheel' " + settings + "/></Canvas>");
        _wheel = canvas.Find("wheel")->Get<NumberScroller>();
        // A change is noted as a whole number and a space, so a change to 5 adds "5 ".
        _heard = _wheel->onValueChanged.Add([this](float value) { told += std::to_string(int(value)) + " "; });
        return *_wheel;
    }
    // What is written in the middle, and how far it is from there.
    std::string Middle() const
    {
        for (Label* label : _wheel->Self().GetBelow<Label>())
            if (glm::distance(label->Place().CenterPixel(), _wheel->Place().CenterPixel()) < 2) return label->Text();
        return "nothing";
    }
    // Moves in ten equal steps, 15 pixels each for a way of 150, so the wheel sees a drag and not
    // one leap.
    void Drag(float way)
    {
        glm::vec2 from = _wheel->Place().CenterPixel();
        Point(from);
        Press(true);
        for (int i = 1; i <= 10; ++i) Point(from + glm::vec2(way * float(i) / 10, 0));
        Loop::RunFor(0.5); // held still: it isn't flung
        Press(false);
        Loop::RunFor(3);
    }

    Ref<NumberScroller> _wheel;
    EventToken _heard;
};
} // namespace

TEST_F(NumberTest, WheelGoesRound)
{
    NumberScroller& wheel = Wheel("min='1' max='6'");
    wheel.SetSelectedValue(5);
    EXPECT_EQ(wheel.SelectedValue(), 5);
    EXPECT_EQ(Middle(), "5");
    EXPECT_EQ(told, "5 ");
    // The max is not part of the wheel: it holds 1 to 5, and its numbers stand 150 pixels apart.
    // One such step to the left leads from 5 round to 1; the 330 pixels back are two steps and a
    // rest, from 1 over 5 to 4.
    Drag(-150);
    EXPECT_EQ(wheel.SelectedValue(), 1);
    EXPECT_EQ(Middle(), "1");
    Drag(2 * 150 + 30); // comes to rest on a number
    EXPECT_EQ(wheel.SelectedValue(), 4);
    EXPECT_EQ(Middle(), "4");
}

TEST_F(NumberTest, AClickChoosesTheNumberUnderIt)
{
    NumberScroller& wheel = Wheel("anchor='left' width='800' min='1' max='60'");
    for (int way : {-2, -1, 0, 1, 2}) {
        wheel.SetSelectedValue(30);
        Loop::RunFor(0.1);
        Point(_wheel->Place().CenterPixel() + glm::vec2(150 * way, 0));
        Press(true);
        Press(false);
        Loop::RunFor(3);
        EXPECT_EQ(Middle(), std::to_string(30 + way));
    }
}

TEST_F(NumberTest, ClampedWheelStopsAtItsEnds)
{
    NumberScroller& wheel = Wheel("clamped='true' min='3' max='6'");
    // With a max of 6 the last number is 5, so 1 becomes 3 and 9 becomes 5.
    for (auto [wanted, given] : {std::pair(4, 4), {1, 3}, {9, 5}}) {
        wheel.SetSelectedValue(wanted);
        EXPECT_EQ(wheel.SelectedValue(), given);
        EXPECT_EQ(Middle(), std::to_string(given));
    }
    Drag(-500);
    EXPECT_EQ(Middle(), "5") << "the last one";
    wheel.ControllerScroll(1500);
    Loop::RunFor(4);
    EXPECT_EQ(Middle(), "3") << "turned back at the first one";
    EXPECT_EQ(wheel.SelectedValue(), 3);
}

TEST_F(NumberTest, TickerRollsThroughWhatWaits)
{
    Object& canvas = Build("<Canvas><RollingNumber name='ticker'/></Canvas>");
    Ticker& ticker = *canvas.Find("ticker")->Get<Ticker>();
    auto seen = [&] { // the label that is clearer
        Label &a = *canvas.Find("ticker/number/a")->Get<Label>(), &b = *canvas.Find("ticker/number/b")->Get<Label>();
        // One label must be all but invisible, or the ticker is still rolling and there is no
        // single number to read.
        EXPECT_LT(std::min(a.Alpha(), b.Alpha()), 0.01f);
        return (a.Alpha() > b.Alpha() ? a : b).Text() + canvas.Find("ticker/maximum")->Get<Label>()->Text();
    };
    ticker.Init(1, 4, -1);
    EXPECT_EQ(seen(), "1/4");
    ticker.SetValue(2);
    ticker.SetValue(9); // above the maximum
    ticker.SetValue(4);
    Loop::RunFor(1.5);
    EXPECT_EQ(seen(), "4/4");

    ticker.SetValue(1);
    Loop::RunFor(0.2); // in the middle of its roll
    // It has to cancel the roll to 1 as well as show 3 at once; the second check, a second later,
    // would see a 1 that still came through.
    ticker.ForceValue(3);
    EXPECT_EQ(seen(), "3/4");
    Loop::RunFor(1);
    EXPECT_EQ(seen(), "3/4");

    ticker.SetValue(4);
    Loop::RunFor(0.1);
    ticker.Init(1, 6, 2);
    Loop::RunFor(1);
    EXPECT_EQ(seen(), "2/6");

    ticker.Init(-1, -1, 0);
    EXPECT_EQ(seen(), "-/-");
    ticker.SetValueAndMax(2, 3);
    ticker.SetValue(-1); // from before there was anything to count
    Loop::RunFor(1.5);
    EXPECT_EQ(seen(), "2/3");
}

TEST_F(NumberTest, TickerGoesOnBeyondItsEnds)
{
    Object& canvas = Build("<Canvas><RollingNumber name='ticker'/></Canvas>");
    Ticker& ticker = *canvas.Find("ticker")->Get<Ticker>();
    // Stepping past an end goes on in the same direction: 4 to 1 rolls like 2 to 3, and 1 to 4
    // like 3 to 2.
    struct {
        int from, to;
        bool down;
    } const cases[] = {{2, 3, false}, {3, 2, true}, {4, 1, false}, {1, 4, true}};
    for (auto [from, to, down] : cases) {
        ticker.Init(1, 4, from);
        ticker.ForceValue(from);
        ticker.SetValue(to);
        Loop::RunFor(0.1);
        float lowest = 0, highest = 0;
        for (const char* name : {"a", "b"}) {
            float y = canvas.Find(std::string("ticker/number/") + name)->OwnRectangle()->AnchoredPosition().y;
            lowest = std::min(lowest, y);
            highest = std::max(highest, y);
        }
        EXPECT_EQ(lowest <= -19, down) << from << " to " << to; // the new one waits below
        EXPECT_EQ(highest >= 19, !down) << from << " to " << to;
        Loop::RunFor(1);
    }
}
