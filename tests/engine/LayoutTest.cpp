#include "InterfaceFixture.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"

namespace {
class LayoutTest : public InterfaceFixture {
protected:
    std::string Failure(const std::string& inside)
    {
        try {
            Build(inside);
        } catch (const std::exception& failure) {
            std::string text = failure.what();
            return text.substr(text.rfind('/') + 1);
        }
        return "";
    }
};
} // namespace

TEST_F(LayoutTest, MistakesNameFileAndLine)
{
    const std::string file = "test-MistakesNameFileAndLine.xml:";
    struct {
        std::string inside, failure;
    } const cases[] = {
        {"<Box/>", ""},
        {"<Box>\n<Bax/></Box>", "3: there is no element <Bax>"},
        {"<Box\n size='10' colour='red'/>", "2: <Box> knows no attribute \"colour\""},
        {"<Label text='a' color='nice'/>", "2: \"nice\" is no color"},
        {"<Box width='much'/>", "2: width: \"much\" is neither a number nor a length of the style sheet"},
        {"<Box size='10 -5'/>", "2: a size can't be negative; between anchors, a margin makes room"},
        {"<Slider handle='nowhere'/>", "2: there is no fitting element nowhere"},
        {"<Slider handle='x'><Box name='x'/></Slider>", ""},
        {"<Box/><Box/>", "2: a layout is one element"},
        {"<Box with='Wings'/>", "2: there is no component Wings"},
        {"<Scroller sound='b'/>", "2: <Scroller> knows no attribute \"sound\""},
        {"<Box>text</Box>", "2: only elements can stand here"},
        {"<Box", "3: Error parsing start element tag"},
    };
    for (const auto& [inside, failure] : cases)
        EXPECT_EQ(Failure(inside), failure.empty() ? "" : file + failure) << inside;
    EXPECT_EQ(Object::Tops().size(), 2u) << "what failed leaves nothing behind";
}

TEST_F(LayoutTest, TemplatesTakeAttributesAndChildren)
{
    Object& top = Build(R"(
        <template name="Card" title="untitled" at-most="2">
            <Column width="300" spacing="5">
                <Label name="title" text="{title}: {0}"/>
                <Column name="inside" slot="true"><Label name="limit" text="{at-most}"/></Column>
            </Column>
        </template>
        <Row spacing="10">
            <Card name="first" title="One" width="200"><Box name="own" height="50"/></Card>
            <Card/>
        </Row>)");
    EXPECT_EQ(top.Find("first/title")->Get<Label>()->Text(), "One: {0}");
    EXPECT_EQ(top.Find("Card/title")->Get<Label>()->Text(), "untitled: {0}");
    EXPECT_EQ(top.Find("Card/inside/limit")->Get<Label>()->Text(), "2");
    EXPECT_TRUE(top.Find("first/inside/own"));
    EXPECT_FLOAT_EQ(top.OwnRectangle()->Width(), 510);

    Object &a = Layout::New("Scroller", &top), &b = Layout::New("Scroller", &top);
    EXPECT_TRUE(a.IsActiveInTree());
    a.Find("content")->SetName("changed");
    EXPECT_EQ(&b.Get<ScrollView>()->Content()->Self(), b.Find("content")) << "references lead into the copy";
}
