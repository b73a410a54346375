/*
 * Shows test pages behind tabs, over a board with a sign in its space. Created builds the board,
 * then the sign that needs its camera, then the frame with the tabs. Turning on a tab replaces the
 * page, and the controls, motion and effects pages get extra set-up after their layout is built.
 * The scene also serves as the owner of the list on the controls page and makes its rows. Each
 * LateStep turns the sign to the camera.
 */
#include "app/scenes/TestScene.h"
#include "app/scenes/BoardScene.h"
#include "app/scenes/EffectsPage.h"
#include "app/scenes/TestWords.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "engine/drawing/Camera.h"

void TestScene::Created()
{
    // Must come first: AddSign looks for the BoardScene below this object and takes its camera,
    // which has to exist by then.
    Object::New("board", &Self()).Add<BoardScene>();
    AddSign();
    _canvas = Layout::Build("test/frame", &Self());
    TestWords::Translate(*_canvas);
    for (const char* name : {"home", "battle", "controls", "texts", "motion", "effects"}) {
        Toggle& tab = *_canvas->Find(std::string("tabs/") + name)->Get<Toggle>();
        tab.ValueChanged.Add(*this, [this, name](bool on) {
            // Toggles report being turned off as well. Only the tab that goes on may build a page.
            if (on) ShowPage(name);
        });
    }
    // Done after the handlers are in place, as it is the handler that builds the first page.
    _canvas->Find("tabs/home")->Get<Toggle>()->SetOn(true);
}

// A text over the board that always faces the camera.
void TestScene::AddSign()
{
    _sign = Layout::Build("test/sign", &Self());
    TestWords::Translate(*_sign);
    _sign->SetPosition({20, 30, 40});
    _sign->Get<Canvas>()->SetCamera(&Self().GetBelow<BoardScene>().at(0)->Camera().Eye());
}

void TestScene::LateStep()
{
    // Takes over the camera's rotation instead of turning towards its position, so the text stays
    // parallel to the screen even at the edge. It is done in LateStep because the board moves its
    // camera in Step.
    _sign->SetRotation(_sign->Get<Canvas>()->GetCamera()->Self().Rotation());
}

void TestScene::ShowPage(const std::string& name)
{
    if (_page) _page->Destroy();
    // The name of the tab is also the name of the layout: "home" builds "test/home".
    _page = Layout::Build("test/" + name, _canvas->Find("page"));
    TestWords::Translate(*_page);
    if (name == "controls") ShowStates(*_page);
    if (name == "motion") ShowMotion(*_page);
    if (name == "effects") _page->Add<EffectsPage>();
}

void TestScene::ShowRow(int row, Object& cell)
{
    cell.Find("place")->Get<Label>()->SetText(std::to_string(row + 1));
    cell.Find("name")->Get<Label>()->SetText(row % 3 ? "Amara" : "Sir Zollie");
    // The points fall by 7 a row, from 12000 in row 0 to 8507 in row 499, the last of the 500.
    cell.Find("points")->Get<Label>()->SetText(std::to_string(12000 - row * 7));
}

// As if the pointer were on several controls at once.
void TestScene::ShowStates(Object& page)
{
    auto control = [&](const char* name) {
        return page.Find(std::string("content/states/inside/") + name)->Get<Button>();
    };
    control("hovered")->OnPointerEnter({});
    for (const char* name : {"pressed", "gold-pressed"}) {
        control(name)->OnPointerEnter({});
        // No leave or release ever follows from here, so the buttons stay in these states to be
        // looked at.
        control(name)->OnPointerDown({});
    }
    EventSystem::Select(&control("selected")->Self(), Direction::Down);
    ListView& list = *page.Find("content/lists/inside/list")->Get<ListView>();
    // The list asks its owner for the number, heights and contents of rows, so the owner is set
    // before Reload.
    list.SetOwner(this);
    list.Reload();
}

void TestScene::ShowMotion(Object& page)
{
    page.Find("room/flow/effects/again")->Get<Button>()->Clicked.Add(*this, [this] { Move(); });
    Move();
}

void TestScene::Move()
{
    static constexpr std::pair<const char*, Ease> eases[] = {
        {"Linear", Ease::Linear},        {"Sine in-out", Ease::SineInOut},   {"Quad out", Ease::QuadOut},
        {"Cubic in", Ease::CubicIn},     {"Quart in-out", Ease::QuartInOut}, {"Back out", Ease::BackOut},
        {"Bounce out", Ease::BounceOut}, {"Elastic out", Ease::ElasticOut},
    };
    Object& lanes = *_page->Find("room/flow/lanes");
    Object& effects = *_page->Find("room/flow/effects");
    for (const auto& [name, ease] : eases) {
        Object* lane = lanes.Find(name);
        // The first run clones a lane for each ease from the pattern. Later runs find the lanes by
        // their names and use them again.
        if (!lane) {
            lane = &_page->Find("pattern")->Clone(&lanes);
            lane->SetName(name);
            lane->SetActive(true);
            lane->Find("text")->Get<Label>()->SetText(name);
        }
        Rectangle& piece = *lane->Find("track/piece")->OwnRectangle();
        // A motion from an earlier run would go on pulling at the piece, so it is stopped before
        // the piece goes back to its start at 4.
        Tween::KillAll(piece);
        piece.SetAnchoredX(4);
        Tween::AnchoredX(piece, 460, 2).SetEase(ease).SetDelay(0.3);
        Tween::Color(*piece.FirstGraphic(), {1, 0.6f, 0.4f, 1}, 2).SetEase(ease).SetDelay(0.3);
    }
    auto effect = [&](const char* name) -> Object& {
        Object& object = *effects.Find(name);
        // Finishes a running effect instead of stopping it midway. Otherwise a second click during
        // a punch or shake would start from a displaced state and keep it as the place of rest.
        Tween::CompleteAll(object);
        return object;
    };
    Tween::PunchScale(effect("punch"), glm::vec3(0.5f), 1.5, 5);
    Tween::Turn(effect("turn"), {0, 0, -540}, 2);
    Tween::Shake(effect("shake"), {14, 14, 0}, 1.5, 20);
    Image& image = *effect("fill").Get<Image>();
    // Emptied only after effect() has finished the earlier fill, which would otherwise set the
    // share to its end value again.
    image.SetFilledShare(0);
    Tween::Fill(image, 1, 2);
    Label& count = *effect("count").Get<Label>();
    Tween::Value(0, 12000, 2, [label = Ref<Label>(count)](float value) { label->SetText(std::to_string(int(value))); })
        .SetOwner(count)
        .InWholeUnits();
}
