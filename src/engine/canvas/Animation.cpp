/*
 * Turns an animation's XML into clips, marks and cues that hold all an Animator needs to play
 * them. The word in a track's "moves" is looked up once, at loading, and kept as a function
 * pointer or as an axis to turn about. Load reads all nodes first and checks the names of clips
 * afterwards, so a trigger may stand before the clip that it plays. A node that breaks the rules
 * goes to Fail, which must not return: the lines after it rely on that.
 */
#include "engine/canvas/Animation.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutFile.h"

namespace {
template <int axis> void Move(Object& object, float value)
{
    // A rectangle's anchored position has only x and y, so z goes to the local position for canvas
    // elements too.
    if (Rectangle* place = object.OwnRectangle(); place && axis < 2) {
        glm::vec2 position = place->AnchoredPosition();
        position[axis] = value;
        place->SetAnchoredPosition(position);
        return;
    }
    glm::vec3 position = object.LocalPosition();
    position[axis] = value;
    object.SetLocalPosition(position);
}

template <int axis> void Scale(Object& object, float value)
{
    // The other axes are read back and kept, so tracks for scale-x and scale-y can work on one
    // element together.
    glm::vec3 scale = object.LocalScale();
    scale[axis] = value;
    object.SetLocalScale(scale);
}

void Fade(Object& object, float value)
{
    // Where an object has both, only the group is set and the graphic keeps its own alpha.
    if (Group* group = object.Get<Group>()) return group->SetAlpha(value);
    if (Graphic* graphic = object.Get<Graphic>()) graphic->SetAlpha(value);
}

void Fill(Object& object, float value)
{
    if (Image* image = object.Get<Image>()) image->SetFilledShare(value);
}

const struct {
    std::string_view name;
    Animation::Motion motion;
    // The axis for Euler angles, 0 to 2. Such entries have no function, because the Animator has
    // to keep the angles between frames.
    int turns = -1;
} motions[] = {
    {"x", Move<0>},
    {"y", Move<1>},
    {"z", Move<2>},
    {"turn", nullptr, 2},
    {"turn-x", nullptr, 0},
    {"turn-y", nullptr, 1},
    {"scale", [](Object& object, float value) { object.SetLocalScale(glm::vec3(value)); }},
    {"scale-x", Scale<0>},
    {"scale-y", Scale<1>},
    {"alpha", Fade},
    {"filled", Fill},
    {"active", [](Object& object, float value) { object.SetActive(value > 0.5f); }},
};

Animation::Clip ReadClip(const LayoutFile& file, pugi::xml_node node)
{
    Animation::Clip clip{node.attribute("name").value(), node.attribute("length").as_float(),
                         node.attribute("loops").as_bool()};
    // A missing length reads as 0 and ends here too. Animator::Step divides by the length when a
    // clip loops, so it must be above 0.
    if (clip.name.empty() || clip.length <= 0) file.Fail(node, "a clip needs a name and a length");
    for (pugi::xml_node part : node.children()) {
        if (part.name() == std::string_view("mark")) {
            clip.marks.push_back({part.attribute("at").as_float(), part.attribute("name").value()});
            continue;
        }
        if (part.name() != std::string_view("track")) file.Fail(part, "a clip has tracks and marks");
        std::string_view moves = part.attribute("moves").value();
        auto known = std::find_if(std::begin(motions), std::end(motions), [&](auto& one) { return one.name == moves; });
        if (known == std::end(motions)) file.Fail(part, "nothing moves \"" + std::string(moves) + "\"");
        clip.tracks.push_back({part.attribute("element").value(), known->motion, file.ReadCurve(part), known->turns});
    }
    return clip;
}
} // namespace

Animation Animation::Load(const std::string& path)
{
    LayoutFile file(path);
    Animation animation;
    animation._start = file.Root().attribute("starts").value();
    for (pugi::xml_node node : file.Root().children()) {
        std::string_view kind = node.name();
        if (kind == "clip")
            animation._clips.push_back(ReadClip(file, node));
        else if (kind == "trigger" || kind == "flag")
            animation._cues.push_back(
                {node.attribute("name").value(), node.attribute("plays").value(), node.attribute("else").value()});
        else
            file.Fail(node, "an animation has clips, triggers and flags");
    }
    // An attribute may be left out, but one that is there must name a clip. An empty one fails as
    // well, since ReadClip accepts no empty names.
    for (pugi::xml_node node : file.Root().children())
        for (const char* name : {"plays", "else"})
            if (node.attribute(name) && !animation.Find(node.attribute(name).value()))
                file.Fail(node, "there is no such clip");
    if (!animation._start.empty() && !animation.Find(animation._start)) file.Fail(file.Root(), "there is no such clip");
    return animation;
}

const Animation::Clip* Animation::Find(std::string_view clip) const
{
    // Of two clips with one name the first is found. The pointer leads into _clips, so it holds
    // only while that list stays as it is.
    auto found = std::find_if(_clips.begin(), _clips.end(), [clip](const Clip& one) { return one.name == clip; });
    return found == _clips.end() ? nullptr : &*found;
}

const Animation::Cue* Animation::FindCue(std::string_view name) const
{
    auto found = std::find_if(_cues.begin(), _cues.end(), [name](const Cue& one) { return one.name == name; });
    return found == _cues.end() ? nullptr : &*found;
}
