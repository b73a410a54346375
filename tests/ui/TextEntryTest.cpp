/*
 * Types words into a text entry module through simulated clicks and keys and reads the verdict
 * from the line style of the field's shape. The test's own subclass turns down all but one word,
 * so right and wrong entries can follow each other. Afterwards the focus helper beside the field
 * is asked which neighbour it picks for a direction.
 */
#include "engine/InterfaceFixture.h"
#include "engine/canvas/Shape.h"
#include "engine/canvas/Style.h"
#include "engine/controls/TextField.h"
#include "engine/drawing/Graphics.h"
#include "ui/focus/AutoSelectOther.h"
#include "ui/screens/TextEntryModule.h"
#include "ui/screens/UIComponents.h"
#include "ui/widgets/DepressButton.h"

namespace {
// Takes one word only.
class Riddle final : public TextEntryModule {
public:
    void ProcessInput(const std::string& text) override
    {
        // SetError comes after the base class has had its turn, so nothing that the base does to
        // the error state can undo it.
        TextEntryModule::ProcessInput(text);
        if (text != "open") SetError(true);
    }
};
} // namespace

using TextEntryTest = InterfaceFixture;

TEST_F(TextEntryTest, WrongEntriesAreMarkedUntilTheNext)
{
    Graphics::Init();
    RegisterUIComponents();
    Layout::Register<Riddle>("Riddle");
    Object& canvas = Build(R"(<Canvas><Riddle name="tray" size="500 200"><Column name="Container">
        <CloseButton name="btnClose"/><Field name="inputField"/><AutoSelectOther name="AutoSelect" size="10"/>
    </Column></Riddle></Canvas>)");
    Riddle& tray = *canvas.Find("tray")->Get<Riddle>();
    TextField& field = *canvas.Find("tray/Container/inputField")->Get<TextField>();
    tray.Init();
    tray.OnOpenTray();
    auto enter = [&](const std::string& text) {
        // Each attempt starts from an empty field, or the typed word could join the one before it.
        field.SetValue("");
        Click(field.Self());
        Write(text);
        Tap(KeyCode::Return);
        return field.Self().Get<Shape>()->Style().line == Style::Shape("field-error")->line;
    };
    // Wrong, right, wrong: the mark has to go with a good entry and come back with the next bad
    // one.
    EXPECT_TRUE(enter("closed"));
    EXPECT_FALSE(enter("open"));
    EXPECT_TRUE(enter("shut"));
    // The last entry was wrong, so opening again has both a text and a mark to clear.
    tray.OnOpenTray();
    EXPECT_EQ(field.Value(), "");
    EXPECT_EQ(field.Self().Get<Shape>()->Style().line, Style::Shape("field")->line);

    auto& leading = *canvas.Find("tray/Container/AutoSelect")->Get<AutoSelectOther>();
    Selectable* close = canvas.Find("tray/Container/btnClose")->Get<Selectable>();
    EXPECT_EQ(leading.ProcessDirectionCallback(leading, Direction::Up), close);
    EXPECT_EQ(leading.ProcessDirectionCallback(leading, Direction::Right), &field);
    EXPECT_EQ(leading.ProcessDirectionCallback(leading, Direction::None), nullptr);
}
