/*
 * Turns the paths of a script into objects, land and pixels. Each call searches the active objects
 * or the board afresh, so a result holds only until the next frame may change them. PixelOf brings
 * the parts together: it finds the place, then checks that nothing which takes all clicks lies on
 * it. What can't be found or pressed is thrown as Absent, which callers may pass over or wait out,
 * unlike a number that can't be read.
 */
#include "app/script/ScriptPath.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "engine/base/Rect.h"
#include "engine/canvas/Graphic.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Selectable.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Object.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

namespace {
// The object itself or anything below it; between two names of the path may stand others.
Object* FindFrom(Object& object, std::string_view path)
{
    if (!object.IsActive()) return nullptr;
    std::size_t slash = path.find('/');
    // A _ in the path fits a blank or itself: "Player_2" finds "Player 2" as well as "Player_2".
    bool isNamed = std::ranges::equal(object.Name(), path.substr(0, slash), [](char one, char other) {
        return one == other || (one == ' ' && other == '_');
    });
    if (isNamed && slash == path.npos) return &object;
    // Below a fitting name the rest of the path is sought first, then the whole path in each
    // child. So a "tray" without an "attack" doesn't end the search for "tray/attack" while
    // another tray may follow.
    for (int i = 0; isNamed && i < object.ChildCount(); ++i)
        if (Object* found = FindFrom(object.Child(i), path.substr(slash + 1))) return found;
    for (int i = 0; i < object.ChildCount(); ++i)
        if (Object* found = FindFrom(object.Child(i), path)) return found;
    return nullptr;
}

// The glowing land with which one would go on. On others' turns what they choose glows.
const Territory* FindGlowing(bool isOwn)
{
    const GameControl* game = GameManager::game();
    const Territory* found = nullptr;
    if (!game || !game->isDevicePlayer()) return found;
    for (const Territory* land : MapManager::Map()->Territories()) {
        if (!land->Highlighted() || land->Selected() || (land->Player() == game->player()) != isOwn) continue;
        // Equal ones leave the earlier in place: own lands of 3, 7 and 7 units give the first 7.
        if (!found || (isOwn ? land->Units() > found->Units() : land->Units() < found->Units())) found = land;
    }
    return found;
}

template <class List> auto Counted(const List& list, const std::string& text)
{
    const std::optional<double> number = NumberText::ReadDouble(text);
    if (!number) throw std::invalid_argument("\"" + text + "\" is no number");
    if (list.empty()) throw ScriptPath::Absent("there is nothing to choose from");
    // Counts round from index 0: of 5 entries, 7 gives the one at index 2. The check for an empty
    // list has to come first, as a remainder by 0 is undefined.
    return list[std::size_t(*number) % list.size()];
}

Object& FindControl(const std::string& number)
{
    Object& found = Counted(ScriptPath::Reachable(), number)->Self();
    // The number alone doesn't tell what was pressed, so the log does.
    Log::Info("The script goes to " + found.Path());
    return found;
}
} // namespace

Object& ScriptPath::Find(const std::string& path)
{
    if (path.starts_with('?')) return FindControl(path.substr(1));
    for (const auto& top : Object::Tops())
        if (Object* found = FindFrom(*top, path)) return *found;
    throw Absent("there is no active " + path);
}

const Territory& ScriptPath::FindLand(std::string name)
{
    if (!MapManager::Map()) throw Absent("there is no board");
    if (name.starts_with("@?")) return *Counted(MapManager::Map()->Territories(), name.substr(2));
    std::ranges::replace(name, '_', ' ');
    const bool isOwn = name == "@own";
    // The @ stays on for the two special names and is cut off only here: "@North_Africa" asks
    // GetCountry for "North Africa".
    const Territory* found =
        isOwn || name == "@other" ? FindGlowing(isOwn) : MapManager::GetCountry(std::string_view(name).substr(1));
    if (!found) throw Absent("there is no land " + name);
    return *found;
}

static bool IsIn(const Object* object, const Object& whole)
{
    while (object && object != &whole) object = object->Parent();
    // An object is in itself, too; null is in nothing, which CheckNothingLiesOn relies on for
    // land.
    return object;
}

// Questions lie on all else with the darkness around them, and so do announcements and the spinner while they take all
// clicks: players see that. The button of the settings hears a click below an announcement, too.
static void CheckNothingLiesOn(const std::string& path, const Object* asked, const glm::vec2& pixel)
{
    // Only the four things listed below count; whatever else is hit passes. A button within the
    // popup may be pressed although the popup is hit, since it is in it.
    const OverlayScreen* overlay = UIManager::overlay();
    const Graphic* hit = overlay && UIManager::current ? EventSystem::HitAt(pixel) : nullptr;
    if (!hit) return;
    const bool isSettings = asked && asked->Name() == "settings";
    for (const Object* above : {&overlay->Popup()->Self(), &overlay->Spinner()->Self(), overlay->Self().Find("fade"),
                                isSettings ? nullptr : UIManager::current->Self().Find("Announcement")})
        if (above && IsIn(&hit->Self(), *above) && !IsIn(asked, *above))
            throw ScriptPath::Absent("the " + above->Name() + " lies on " + path);
}

glm::vec2 ScriptPath::PixelOf(const std::string& path)
{
    const bool isLand = path.starts_with('@');
    // A pixel reckoned now would point at other land once the board has moved on.
    if (isLand && BoardModules::camera && BoardModules::camera->IsTweening()) throw Absent("the board still moves");
    const Object* asked = isLand ? nullptr : &Find(path);
    const Rectangle* place = asked ? asked->OwnRectangle() : nullptr;
    if (asked && !place) throw Absent(path + " stands on no canvas");
    const glm::vec2 pixel =
        place ? place->CenterPixel() : UIManager::MainCamera()->ToPixel(FindLand(path).StartPosition());
    CheckNothingLiesOn(path, asked, pixel);
    return pixel;
}

bool ScriptPath::IsThere(const std::string& path)
{
    // Being active is enough: what is covered or outside the window counts as there. Neither "?"
    // nor "@" has a special meaning here.
    return std::ranges::any_of(Object::Tops(), [&](const auto& top) { return FindFrom(*top, path) != nullptr; });
}

bool ScriptPath::IsUncovered(const Selectable& control)
{
    // The hit may be on a picture or text within the control, so the way up from it has to lead to
    // the control.
    const Graphic* hit = EventSystem::HitAt(control.Place().CenterPixel());
    const Object* above = hit ? &hit->Self() : nullptr;
    while (above && above != &control.Self()) above = above->Parent();
    return above;
}

std::vector<Selectable*> ScriptPath::Reachable()
{
    const Rect window{{0, 0}, glm::vec2(Window::Size())};
    std::vector<Selectable*> controls;
    // Keeps the order of Selectable::All(), so a number means the same control only as long as the
    // same ones can be pressed.
    for (Selectable* control : Selectable::All())
        if (control->IsInteractable() && window.Contains(control->Place().CenterPixel()) && IsUncovered(*control))
            controls.push_back(control);
    return controls;
}
