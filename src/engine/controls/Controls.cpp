#include "engine/controls/Controls.h"
#include "engine/canvas/Animator.h"
#include "engine/canvas/AspectFitter.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/FlowLayout.h"
#include "engine/canvas/GridLayout.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/LineLayout.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/ObjectTemplate.h"
#include "engine/canvas/Particles.h"
#include "engine/canvas/Shape.h"
#include "engine/canvas/ShrinkToFit.h"
#include "engine/canvas/Skeleton.h"
#include "engine/canvas/SpriteSheet.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/FrameRateMonitor.h"
#include "engine/controls/ListView.h"
#include "engine/controls/LogConsole.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TextCommands.h"
#include "engine/controls/TextField.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/scene/AssetStore.h"
#include "engine/scene/Loop.h"
#include <utility>

namespace {
// A layout among the assets is a template: it is loaded once and copied by its users.
AssetStore::Finish ReadTemplate(const std::string& file)
{
    return [file] {
        return ObjectTemplate::Make([&](Object& parent) -> Object& { return Layout::BuildFile(file, &parent); });
    };
}
} // namespace

void Controls::Init()
{
    Canvas::Init();
    static bool isDone = false;
    if (std::exchange(isDone, true)) return;
    Input::Init();
    EventSystem::Init();
    Loop::JoinReset(TextCommands::Clear);

    // Graphics are drawn in this order where several stand on one element.
    Layout::Register<Rectangle>("Box");
    Layout::Register<Shape>("Shape", "shape");
    Layout::Register<Image>("Image", "sprite");
    Layout::Register<Label>("Label", "text");
    Layout::Register<Skeleton>("Skeleton", "skeleton");
    Layout::Register<Particles>("Particles");
    Layout::Register<Canvas>("Canvas");
    Layout::Register<Group>("Group");
    Layout::Register<Mask>("Mask");
    Layout::Register<RowLayout>("Row");
    Layout::Register<ColumnLayout>("Column");
    Layout::Register<GridLayout>("Grid");
    Layout::Register<FlowLayout>("Flow");
    Layout::Register<AspectFitter>("AspectFitter");
    Layout::Register<ShrinkToFit>("ShrinkToFit");
    Layout::Register<Selectable>("Selectable");
    Layout::Register<Button>("Button");
    Layout::Register<Toggle>("Toggle");
    Layout::Register<ToggleGroup>("ToggleGroup");
    Layout::Register<Slider>("Slider");
    Layout::Register<TextField>("TextField");
    Layout::Register<ScrollView>("ScrollView");
    Layout::Register<ListView>("ListView");
    Layout::Register<SpriteSheet>("SpriteSheet");
    Layout::Register<Animator>("Animator", "animation");
    Layout::Register<LogConsole>("LogConsole");
    Layout::Register<FrameRateMonitor>("FrameRateMonitor");
    AssetStore::AddReader<Object>(".xml", ReadTemplate);
}
