/*
 * Tests rich text from reading its tags, through measuring, wrapping, shrinking and cutting it in
 * labels, to hitting links and making distance fields for glyphs. Describe turns the spans of a
 * text into one short string, so that a whole table of cases can be compared at once. The label
 * tests change text on a built canvas and read the sizes straight afterwards, without stepping a
 * frame. Where exact widths depend on the font, they compare measurements with each other instead
 * of with fixed numbers.
 */
#include "InterfaceFixture.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/StyleSheet.h"
#include "engine/text/DistanceField.h"
#include "engine/text/Literal.h"
#include <fmt/format.h>
#include <gmock/gmock.h>

namespace {
class TextTest : public InterfaceFixture {};

// The spans of a text, with a letter for what differs from plain.
std::string Describe(const std::string& source)
{
    RichText text;
    // The 20 is the font size that absolute sizes are measured against: a size of 40 is described
    // as 2, and 65% as 0.65.
    text.Read(source, {}, 20);
    std::string told;
    uint32_t begin = 0;
    for (const RichText::Span& span : text.spans) {
        // A span stores only its end, so each one begins where the one before it ended.
        std::string part = text.text.substr(begin, span.end - begin);
        begin = span.end;
        const TextLook& look = span.look;
        std::string marks;
        if (look.weight == FontWeight::Bold) marks += "b";
        if (look.isItalic) marks += "i";
        if (look.isUnderlined) marks += "u";
        if (look.isStruck) marks += "s";
        if (look.hasColor) marks += look.color == glm::vec4(1, 0, 0, 1) ? "R" : "C";
        if (look.size != 1) marks += fmt::format("{:g}", look.size);
        if (look.rise != 0) marks += fmt::format("^{:g}", look.rise);
        // A negative link means none; otherwise it is an index into the links of the text.
        if (look.link >= 0) marks += "@" + text.links[look.link].id;
        told += marks.empty() ? part : "[" + marks + ":" + part + "]";
    }
    return told;
}
} // namespace

TEST_F(TextTest, TagsAreReadAndForeignOnesStay)
{
    // Tags needn't nest: where bold closes inside italic, the rest stays italic. A closing tag
    // without an opening one vanishes, a missing one reaches to the end, and unknown or badly
    // written tags stay as text.
    struct {
        std::string source, described;
    } const cases[] = {
        {"plain", "plain"},
        {"a<b>b</b>c", "a[b:b]c"},
        {"<b>to the end", "[b:to the end]"},
        {"<b>a<i>b</b>c</i>d", "[b:a][bi:b][i:c]d"},
        {"</b>a", "a"},
        {"<u><s>a</s></u>", "[us:a]"},
        {"<color=red>a</color><color=#FF0000>b</color><color=#12345680>c", "[R:a][R:b][C:c]"},
        {"<size=65%>a</size><size=40>b</size><voffset=-0.55em>c", "[0.65:a][2:b][^-0.55:c]"},
        {"<link=shop>x</link> <link=\"two words\">y", "[@shop:x] [@two words:y]"},
        {"<style=Link>x</style>", "[uC@Link:x]"},
        {"<blink>a</blink> 1 < 2 > 0 <", "<blink>a</blink> 1 < 2 > 0 <"},
        {"<color=nocolor>a <size=>b <b=1>c", "<color=nocolor>a <size=>b <b=1>c"},
        {"a\nb", "a\nb"},
    };
    for (const auto& [source, described] : cases) EXPECT_EQ(Describe(source), described);
    // Literal puts a word joiner behind each opening bracket, so the inner closing tag doesn't end
    // the bold. Only the real one does, which leaves the "!" plain.
    EXPECT_EQ(Describe("<b>" + Literal("<size=900></b>") + "</b>!"), "[b:<\u2060size=900><\u2060/b>]!");
}

TEST_F(TextTest, TextsAreMeasuredAndCut)
{
    Object& canvas = Build(R"(<Canvas><Label name="text" text="x" font-size="20" width="200"/></Canvas>)");
    Label& label = *canvas.Find("text")->Get<Label>();
    auto lines = [&](const std::string& text) {
        label.SetText(text);
        return label.LineCount();
    };
    float line = label.PreferredSize().y;
    // Empty lines count, also the one behind the last break: a, nothing, b, nothing.
    EXPECT_EQ(lines("a\n\nb\n"), 4);
    EXPECT_EQ(label.PreferredSize().y, 4 * line);
    EXPECT_EQ(lines("one two three four five six seven"), 2);
    EXPECT_EQ(lines("世界地图上的每一个国家都可以被征服"), 2) << "Chinese breaks between its characters";
    EXPECT_EQ(lines("oneverylongwordthathasnoplacetobreakbutmust"), 3);
    int spaces = lines("twelve twelve twelve 12 000");
    EXPECT_EQ(spaces, 2);
    EXPECT_LT(label.PreferredSize(100).x, 100.1f);
    EXPECT_GT(label.PreferredSize(100).y, label.PreferredSize(200).y);
    label.SetText("12\u00a0000\u202f000");
    EXPECT_GT(label.PreferredSize(20).y, line) << "no-break spaces hold until nothing else helps";

    // The hyphen is a possible break. With room for just the whole word, breaking there would give
    // a widest line other than that word.
    label.SetText("e-mail");
    const float mail = label.PreferredSize().x;
    label.SetText("an e-mail");
    EXPECT_FLOAT_EQ(label.PreferredSize(mail + 1).x, mail) << "not broken behind its e";

    label.SetText("one two three four five six seven eight nine ten");
    // The text needs more than this one line. By default it is drawn beyond the box, and only the
    // ellipsis makes it lose characters.
    label.Place().SetHeight(line);
    EXPECT_FALSE(label.IsCut()) << "it may flow over";
    EXPECT_GT(label.DrawnBounds().Height(), line);
    int all = label.VisibleCharacters();
    label.SetOverflow(TextFlow::Overflow::Ellipsis);
    EXPECT_TRUE(label.IsCut());
    // The 39 letters and the 9 spaces between the words.
    EXPECT_EQ(all, 48);
    EXPECT_LT(label.VisibleCharacters(), 25);
    EXPECT_LE(label.DrawnBounds().Width(), 200);
    // Shrinking is tried before cutting, so a permitted smaller size brings the whole text back
    // although the ellipsis stays switched on.
    label.SetSmallestSize(5);
    EXPECT_FALSE(label.IsCut()) << "rather smaller than cut";
    label.SetText("short");
    EXPECT_EQ(label.VisibleCharacters(), 5);
}

TEST_F(TextTest, LongWordsShrinkBeforeTheyBreak)
{
    Object& canvas = Build(R"(<Canvas>
        <Label name="word" text="Geschwindigkeitsbegrenzung" font-size="40" smallest-size="12" width="300"/>
        <Row name="bubble" padding="10"><Label name="said" text="Well" font-size="20" widest="300"/></Row>
    </Canvas>)");
    const Label& word = *canvas.Find("word")->Get<Label>();
    EXPECT_EQ(word.LineCount(), 1);
    // The size is searched between 12 and 40. Filling at least nine tenths of the 300 shows that
    // it doesn't simply jump to the smallest.
    EXPECT_GT(word.DrawnBounds().Width(), 270) << "no smaller than it has to be";
    EXPECT_LT(word.Place().Height(), 40) << "and no higher than its line";

    Label& said = *canvas.Find("bubble/said")->Get<Label>();
    const Rectangle& bubble = *canvas.Find("bubble")->OwnRectangle();
    EXPECT_LT(bubble.Width(), 70);
    said.SetText("Well, I would rather have your troops in Kamchatka than mine");
    // The text has reached its widest 300, and the padding adds 10 on each side.
    EXPECT_FLOAT_EQ(bubble.Width(), 320);
    EXPECT_EQ(said.LineCount(), 2);
    // Padding of 10 above and below, plus two lines of 24 each at font size 20.
    EXPECT_FLOAT_EQ(bubble.Height(), 20 + 2 * 24);
}

TEST_F(TextTest, AMissingFontNamesItsPackage)
{
    // Needs the fonts of the style sheet to be installed, or the test ends here with the
    // exception.
    Font::CheckFiles();
    // A reference into the shared style sheet: the path must be put back, or later tests would
    // look for the missing file. EXPECT_THAT goes on after a failure, so the restoring line is
    // still reached.
    std::string& path = StyleSheet::Now().fonts.back().path;
    const std::string installed = std::exchange(path, "/nowhere.ttc");
    EXPECT_THAT(Font::CheckFiles, testing::ThrowsMessage<std::runtime_error>(
                                      "The font /nowhere.ttc is missing; the Debian package fonts-noto-cjk brings it"));
    path = installed;
}

TEST_F(TextTest, LinksAreHit)
{
    Object& canvas = Build(
        R"(<Canvas><Label name="text" text="read &lt;link=rules>the &lt;b>rules&lt;/b>&lt;/link> now" font-size="20"/></Canvas>)");
    Label& label = *canvas.Find("text")->Get<Label>();
    Rect pixels = label.Place().Pixels();
    // Near the left edge lies "read", which is outside the link; the middle of the label falls on
    // the linked words.
    EXPECT_FALSE(label.LinkAt({pixels.low.x + 5, 540}));
    auto link = label.LinkAt({pixels.Center().x, 540});
    ASSERT_TRUE(link);
    EXPECT_EQ(link->id, "rules");
    // The bold tag inside the link splits it into different looks, but the link's text is whole
    // and free of tags.
    EXPECT_EQ(link->text, "the rules");
    EXPECT_EQ(EventSystem::HitAt(pixels.Center()), &label);
}

TEST_F(TextTest, OutlinesAndShadowsKnowTheDistanceFromAGlyph)
{
    // A frame 10 pixels wide, around a hole of 4.
    std::vector<FontFace::Edge> outline;
    const auto addSquare = [&outline](std::initializer_list<glm::vec2> corners) {
        // The last corner is joined to the first, which closes the outline.
        for (const glm::vec2* from = corners.begin(); from != corners.end(); ++from)
            outline.push_back({*from, from + 1 == corners.end() ? *corners.begin() : *(from + 1)});
    };
    addSquare({{0, 0}, {0, 10}, {10, 10}, {10, 0}});
    // Its corners run the opposite way round from the outer square, which makes it a hole.
    addSquare({{3, 3}, {7, 3}, {7, 7}, {3, 7}});
    constexpr float spread = 4;
    FontFace::Cover field;
    DistanceField::Make(outline, spread, field);
    // Distances are taken from pixel centres: pixel 1, 5 has its centre at 1.5, 5.5 and so lies
    // 1.5 from the left edge. Off a corner the distance is slanting, the root of 1.5² + 1.5²,
    // about 2.12. The last pixel is about 4.3 away and is held at the spread of 4.
    struct {
        glm::ivec2 pixel;
        float distance; // inside it is positive
    } const cases[] = {{{1, 5}, 1.5f},  {{0, 5}, 0.5f}, {{-1, 5}, -0.5f},   {{-3, 5}, -2.5f},
                       {{4, 5}, -1.5f}, {{8, 1}, 1.5f}, {{-2, -2}, -2.12f}, {{12, 13}, -4}};
    for (const auto& [pixel, distance] : cases) {
        // The field starts at its own corner, which lies left of and below zero to make room for
        // the spread.
        const glm::ivec2 at = pixel - field.corner;
        const float found = float(field.pixels[std::size_t(at.y) * field.size.x + at.x]) / 255;
        // Half of the byte range is the edge, and the whole range covers -4 to 4. A distance of
        // 1.5 is stored as 0.5 + 1.5 / 8 = 0.6875. One byte step is about 0.03, so rounding stays
        // within the tolerance.
        EXPECT_NEAR((found - 0.5f) * 2 * spread, distance, 0.05f) << pixel.x << " " << pixel.y;
    }
}
