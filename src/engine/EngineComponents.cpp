/*
 * Makes the engine's component types known to Layout under the names that layouts use, and teaches
 * AssetStore to turn layout files into object templates. Canvas::Init calls this behind its own
 * flag, before it joins the loop; there is no guard here against a second call. A new component
 * type needs its include above and a line in the list.
 */
#include "engine/EngineComponents.h"
#include "engine/Animator.h"
#include "engine/AspectFitter.h"
#include "engine/AssetStore.h"
#include "engine/Button.h"
#include "engine/Canvas.h"
#include "engine/FlowLayout.h"
#include "engine/FrameRateMonitor.h"
#include "engine/GridLayout.h"
#include "engine/Group.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Layout.h"
#include "engine/LineLayout.h"
#include "engine/ListView.h"
#include "engine/LogConsole.h"
#include "engine/Mask.h"
#include "engine/ObjectTemplate.h"
#include "engine/Particles.h"
#include "engine/Shape.h"
#include "engine/ShrinkToFit.h"
#include "engine/Skeleton.h"
#include "engine/Slider.h"
#include "engine/SpriteSheet.h"
#include "engine/TextField.h"
#include "engine/Toggle.h"
#include "engine/ToggleGroup.h"

namespace {
// A layout among the assets is a template: it is loaded once and copied by its users.
AssetStore::Finish ReadTemplate(const std::string& file)
{
    // Nothing is built yet: the work waits until the returned function is called. It therefore
    // holds the file name by value, since the parameter is gone by then.
    return [file] {
        // Make calls the inner function before it returns, so that one may refer to the name. The
        // parent it passes is the inactive shelf of templates, which keeps the built objects
        // inactive as well.
        return ObjectTemplate::Make([&](Object& parent) -> Object& { return Layout::BuildFile(file, &parent); });
    };
}
} // namespace

// Graphics are drawn in this order where several stand on one element.
void RegisterEngineComponents()
{
    // The names are independent of the class names, as with "Row" for RowLayout; changing one here
    // means changing the layouts that use it.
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
    // Only files ending in .xml that are asked for as an Object go through this reader.
    AssetStore::AddReader<Object>(".xml", ReadTemplate);
}
