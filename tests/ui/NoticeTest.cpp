/*
 * Checks the short-lived notices of the interface: tooltip bubbles, help buttons, floating texts,
 * the verified badge and links in texts. The fixture builds a canvas with a small box, to which
 * bubbles and floating texts are attached, and a badge. Tests open notices through their managers
 * or by clicks, let the loop run, and then look at the managers' records and at the children in
 * the tree, which have to agree once a notice has gone.
 */
#include "core/device/Platform.h"
#include "data/TranslationData.h"
#include "engine/InterfaceFixture.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/drawing/Graphics.h"
#include "engine/text/Literal.h"
#include "ui/screens/UIComponents.h"
#include "ui/widgets/FloatingTextManager.h"
#include "ui/widgets/HelpTooltipBox.h"
#include "ui/widgets/LinkSelector.h"
#include "ui/widgets/TooltipBoxManager.h"
#include "ui/widgets/VerifiedBadge.h"

namespace {
class NoticeTest : public InterfaceFixture {
protected:
    void SetUp() override
    {
        InterfaceFixture::SetUp();
        Graphics::Init();
        // Comes before Build, whose XML contains a Badge.
        RegisterUIComponents();
        _canvas =
            Build("<Canvas><Box name='here' size='80 40' at='100 50'/><Badge name='badge' large='true'/></Canvas>");
        _here = _canvas->Find("here")->OwnRectangle();
    }
    void TearDown() override
    {
        // Takes back the tv profile that a test may have chosen, so the next one doesn't start
        // with it.
        Platform::Init({});
        InterfaceFixture::TearDown();
    }
    // Opens a bubble at the box's position, as a child of the box, and gives it 0.3 s before it is
    // measured. The text is long enough to need several lines.
    TooltipBox& Bubble(TooltipBox::Direction direction, TooltipBox::Direction expands)
    {
        TooltipBox& box = TooltipBoxManager::Show(
            "Your troops fight on until the land is taken or only one of them is left. Then the "
            "next player begins the turn.",
            200, direction, expands, _here->Self().Position(), *_here, 20);
        Loop::RunFor(0.3);
        return box;
    }

    Ref<Object> _canvas;
    Ref<Rectangle> _here;
};
} // namespace

TEST_F(NoticeTest, BubblesStandBesideTheirPoint)
{
    using enum TooltipBox::Direction;
    struct {
        TooltipBox::Direction direction, expands;
        // The direction decides one axis and expands the other, with y growing upwards: Up with
        // Right lies at (1, 1), Up with Center at (0, 1).
        glm::vec2 side; // on which the bubble's middle lies
    } const cases[] = {
        {Up, Center, {0, 1}},    {Up, Right, {1, 1}}, {Up, Left, {-1, 1}},    {Down, Center, {0, -1}},
        {Left, Center, {-1, 0}}, {Left, Up, {-1, 1}}, {Right, Down, {1, -1}}, {Right, Center, {1, 0}},
    };
    for (const auto& [direction, expands, side] : cases) {
        TooltipBox& box = Bubble(direction, expands);
        glm::vec2 way = box.Self().Find("container")->OwnRectangle()->CenterPixel() - _here->CenterPixel();
        for (int axis = 0; axis < 2; ++axis) {
            // Up to 15 pixels off counts as centred: a way of (3, 60) becomes (0, 1).
            int lies = way[axis] > 15 ? 1 : way[axis] < -15 ? -1 : 0;
            EXPECT_EQ(lies, side[axis]) << int(direction) << " " << int(expands) << " axis " << axis;
        }
        box.Remove();
    }
    // Both name the vertical axis, so no side can be worked out; the box stays at 0 and its
    // container at a height of 25.
    TooltipBox& box = Bubble(Up, Down); // don't fit together
    EXPECT_EQ(box.Place().AnchoredPosition(), glm::vec2(0));
    EXPECT_FLOAT_EQ(box.Self().Find("container")->OwnRectangle()->AnchoredPosition().y, 25);
}

TEST_F(NoticeTest, AnyPressClosesBubbles)
{
    using enum TooltipBox::Direction;
    Bubble(Up, Center);
    Bubble(Down, Center);
    // Opening a second bubble leaves the first one open, so the press has two to close.
    EXPECT_EQ(TooltipBoxManager::Items().size(), 2u);
    Point({5, 5});
    Press(true);
    EXPECT_TRUE(TooltipBoxManager::Items().empty());
    // Checked before the release: the bubbles leave the tree with the press itself.
    EXPECT_EQ(_here->Self().ChildCount(), 0);
    Press(false);

    Bubble(Up, Center);
    // Hiding the canvas has to end its bubbles as well, instead of showing them again with it.
    _canvas->SetActive(false); // left by the back key
    _canvas->SetActive(true);
    Loop::RunFor(0.1);
    EXPECT_TRUE(TooltipBoxManager::Items().empty());

    Platform::Init(*Platform::Profile("tv"));
    Bubble(Up, Center);
    // Under the tv profile a pointer press leaves the bubble open, and Return closes it.
    Press(true);
    EXPECT_EQ(TooltipBoxManager::Items().size(), 1u);
    Press(false);
    Tap(KeyCode::Return);
    EXPECT_TRUE(TooltipBoxManager::Items().empty());
}

TEST_F(NoticeTest, HelpButtonsExplain)
{
    Object& canvas = Build("<Canvas><IconButton name='help' icon='gear' with='HelpTooltipBox'/></Canvas>");
    HelpTooltipBox& help = *canvas.Find("help")->Get<HelpTooltipBox>();
    help.SetCopy(TranslationData::tooltipBox().Item(0)->id);
    Click(help.Self());
    ASSERT_EQ(TooltipBoxManager::Items().size(), 1u);
    EXPECT_EQ(TooltipBoxManager::Items()[0]->Self().Find("container/message")->Get<Label>()->Text(),
              TranslationData::tooltipBox().Item(0)->copy());
    help.SetCopy("nothing");
    // An unknown id opens nothing and logs this line.
    expectedLines = {"[HelpTooltipBox] Copy ID not found in TooltipBox translations"};
    Click(help.Self());
    EXPECT_TRUE(TooltipBoxManager::Items().empty()) << "closed by the press";
}

TEST_F(NoticeTest, OneFloatingTextAnId)
{
    glm::vec3 place = _here->Self().Position();
    FloatingText& text = FloatingTextManager::Create("a", "Copied", place, *_here);
    FloatingTextManager::Create("b", "Sent", place, *_here);
    Loop::RunFor(2);
    // An id in use gives back the same object with new text and place, and its time starts afresh.
    // At 2 s "b" is still there, at 2.5 s it has gone; "a", renewed at 2 s, is still opaque at 2.5
    // s and gone by 4.5 s.
    EXPECT_EQ(&FloatingTextManager::Create("a", "Copied again", place + glm::vec3(50, 0, 0), *_here), &text);
    EXPECT_EQ(_here->Self().ChildCount(), 2);
    EXPECT_EQ(text.Self().Find("ground/message")->Get<Label>()->Text(), "Copied again");
    EXPECT_FLOAT_EQ(text.Place().AnchoredPosition().x, 50);
    FloatingTextManager::Create("a", "Copied again", place,
                                *_canvas->Find("badge")->OwnRectangle()); // on another screen
    EXPECT_EQ(text.Self().Parent(), _canvas->Find("badge"));
    // Changing the parent must not move the text on the window.
    EXPECT_NEAR(text.Self().Position().x, place.x, 0.01);
    Loop::RunFor(0.5);
    EXPECT_FALSE(FloatingTextManager::HasCreated("b"));
    EXPECT_NEAR(text.Self().Get<Group>()->Alpha(), 1, 0.01);
    Loop::RunFor(2);
    EXPECT_FALSE(FloatingTextManager::HasCreated("a"));
    EXPECT_EQ(_here->Self().ChildCount(), 0);
}

TEST_F(NoticeTest, NothingLeavesTheWindow)
{
    Window::SetSize({640, 1080});
    Loop::RunFor(0.1);
    // Takes the point far to the left and then to the right, where bubble and text have to shift
    // inwards to stay within 0 to 640 pixels.
    for (float x : {-320.0f, 320.0f}) {
        _here->SetAnchoredPosition({x, 0});
        const std::string longText = "To view continents, exit the troop transfer, or wait for the next player's turn";
        // The second pass asks for "a" again while it is shown, so it also tests moving an
        // existing text.
        FloatingText& text = FloatingTextManager::Create("a", longText, _here->Self().Position(), *_here);
        TooltipBox& bubble = Bubble(TooltipBox::Direction::Up, TooltipBox::Direction::Center);
        for (const Object* part : {text.Self().Find("ground"), bubble.Self().Find("container")}) {
            const Rect seen = part->OwnRectangle()->Pixels();
            EXPECT_GE(seen.low.x, 0) << part->Path() << " at " << x;
            EXPECT_LE(seen.high.x, 640) << part->Path() << " at " << x;
        }
        bubble.Remove();
    }
}

TEST_F(NoticeTest, AFloatingTextBreaksWhereTheWindowIsNarrow)
{
    const glm::vec3 place = _here->Self().Position();
    // Two words of 80 wide letters don't fit on one line, so the space between them has to become
    // the line break. Neither word is broken itself.
    const std::string part(80, 'm');
    const FloatingText& text = FloatingTextManager::Create("a", part + " " + part, place, *_here);
    EXPECT_EQ(text.Self().Find("ground/message")->Get<Label>()->Text(), part + "\n" + part);
}

TEST_F(NoticeTest, BadgeTellsWhoThatIs)
{
    VerifiedBadge& badge = *_canvas->Find("badge")->Get<VerifiedBadge>();
    ZorvUserVip vip;
    // With "None" as the second value the badge hides; parsing the same object again with another
    // value gives it something to show.
    vip.Parse("Moderator", "None", "nobody", true);
    badge.Initialize(&vip);
    EXPECT_FALSE(badge.Self().IsActive());
    vip.Parse("Moderator", "Twitch", "<size=900>", true);
    badge.Initialize(&vip);
    Click(badge.Self());
    Object* bubble = badge.Self().Find("VerifiedBubble");
    ASSERT_TRUE(bubble);
    EXPECT_FLOAT_EQ(bubble->OwnRectangle()->AnchoredPosition().y, 34);
    // The name looks like a markup tag. It has to appear as plain characters instead of changing
    // the size of the text.
    EXPECT_EQ(bubble->Find("container/message")->Get<Label>()->VisibleText(), Literal("<size=900>") + " (MOD)");
    TooltipBoxManager::HideVerified(nullptr);
    EXPECT_FALSE(badge.Self().Find("VerifiedBubble"));
}

TEST_F(NoticeTest, LinksArePressed)
{
    Object& canvas = Build("<Canvas><Label name='text' with='LinkSelector' text='&lt;style=Link>one&lt;/style> and "
                           "&lt;style=Link>two&lt;/style>'/></Canvas>");
    Label& label = *canvas.Find("text")->Get<Label>();
    LinkSelector& links = *label.Self().Get<LinkSelector>();
    // Links count from 0, so 1 is "two". The second call for the same link replaces the first, and
    // "former" may not be told.
    links.SetLinkPressedAction([this] { told += "former "; }, 1);
    links.SetLinkPressedAction([this] { told += "two "; }, 1);
    Rect pixels = label.Place().Pixels();
    // Presses at one share of the text's width and releases at another. The exchange returns what
    // was told and empties it, so each call is judged alone.
    auto press = [&](float from, float to) { // shares of the width
        Point({glm::mix(pixels.low.x, pixels.high.x, from), pixels.Center().y});
        Press(true);
        Point({glm::mix(pixels.low.x, pixels.high.x, to), pixels.Center().y});
        Press(false);
        return std::exchange(told, "");
    };
    EXPECT_EQ(press(0.9f, 0.9f), "two ");
    // The first link was given no action.
    EXPECT_EQ(press(0.1f, 0.1f), "");
    EXPECT_EQ(press(0.5f, 0.9f), "") << "not begun on a link";
    // The press has to begin on a link, but the one under the release decides.
    EXPECT_EQ(press(0.1f, 0.9f), "two ");
    // The text has links 0 and 1; an index beyond them has to be survived without an action.
    links.OpenLink(7);
}
