/*
 * Reads a figure from its file and renders its drawing into textures. Load adds the bones with
 * their parts, sorts the parts by drawing order, reads the clips and packs the pictures last.
 * Bones, parts and tracks refer to each other by index, so this order matters: once tracks are
 * read, the parts must not move. Positions are turned to y up on reading, and moved to the middle
 * of the drawing's lower edge at the end.
 */
#include "engine/canvas/SkeletonData.h"
#include "engine/base/Unattended.h"
#include "engine/canvas/LayoutFile.h"
#include "engine/drawing/Drawing.h"
#include <algorithm>
#include <filesystem>
#include <sstream>

// Leaves only a narrow edge of the clear pixels around a part, which can be most of it, and as much of its mask.
static void Trim(Drawing::Part& drawn, Drawing::Part& masked)
{
    constexpr int edge = 4;
    // Starting with low at the far end and high at zero, the first visible pixel sets both. If
    // there is none, high stays zero and the part is left uncut.
    const glm::ivec2 size = drawn.picture.size;
    glm::ivec2 low = size, high(0);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
            if (drawn.picture.At(x, y).a) low = glm::min(low, {x, y}), high = glm::max(high, {x + 1, y + 1});
    if (high.x == 0) return;
    low = glm::max(low - edge, 0);
    high = glm::min(high + edge, size);
    const glm::vec2 pixel = drawn.place.Size() / glm::vec2(size), corner = drawn.place.low;
    // The place shrinks with the picture, so the part stays where it was. If columns 10 to 19 are
    // visible, 6 to 23 are kept, and the place starts 6 pixels further right.
    drawn.place = {corner + glm::vec2(low) * pixel, corner + glm::vec2(high) * pixel};
    if (masked.picture.size == size) masked.picture = masked.picture.Cut(low, high - low);
    drawn.picture = drawn.picture.Cut(low, high - low);
}

struct SkeletonData::Reader {
    SkeletonData& data;
    const LayoutFile& file;

    // Gives the index of the first entry with that name, or -1.
    int Place(const auto& list, pugi::xml_node node, const char* attribute) const
    {
        std::string_view name = node.attribute(attribute).value();
        auto found = std::find_if(list.begin(), list.end(), [name](auto& one) { return one.name == name; });
        return found == list.end() ? -1 : int(found - list.begin());
    }

    // Adds a bone before its children, so a parent's index is always the lower one. Skeleton::Draw
    // depends on that, as it places all bones in one pass.
    void AddBone(pugi::xml_node node, int above, float height)
    {
        std::istringstream at(node.attribute("at").value()), parts(node.attribute("parts").value());
        glm::vec2 joint;
        if (!(at >> joint.x >> joint.y)) file.Fail(node, "a bone needs the place of its joint");
        int bone = int(data._bones.size());
        // The file counts y downwards: 180 in a drawing 400 high becomes 220. The index above is
        // kept rather than a pointer, as the list may move while it grows.
        data._bones.push_back({node.attribute("name").value(), above, {joint.x, height - joint.y}});
        for (std::string part; parts >> part;) {
            bool isHidden = part.starts_with('-');
            // A leading minus marks a part that is hidden at rest; substr then starts at 1 and
            // leaves the sign out of the name.
            data._parts.push_back({part.substr(isHidden), bone, {}, {}, {}, isHidden});
        }
        for (pugi::xml_node child : node.children("bone")) AddBone(child, bone, height);
    }

    void AddClip(pugi::xml_node node, bool isOwn)
    {
        static constexpr std::pair<std::string_view, Motion> motions[] = {{"x", Motion::X},
                                                                          {"y", Motion::Y},
                                                                          {"turn", Motion::Turn},
                                                                          {"scale-x", Motion::ScaleX},
                                                                          {"scale-y", Motion::ScaleY},
                                                                          {"scale", Motion::Scale},
                                                                          {"shown", Motion::Shown}};
        Clip clip{node.attribute("name").value(), node.attribute("length").as_float(), {}};
        if (data.Find(clip.name)) return; // its own clips go before those of others
        // A length above zero is also needed by Skeleton::Step, which takes the time modulo the
        // length when a clip loops.
        if (clip.name.empty() || clip.length <= 0) file.Fail(node, "a clip needs a name and a length");
        for (pugi::xml_node track : node.children("track")) {
            std::string_view moves = track.attribute("moves").value();
            auto known =
                std::find_if(std::begin(motions), std::end(motions), [moves](auto& one) { return one.first == moves; });
            if (known == std::end(motions)) file.Fail(track, "nothing moves \"" + std::string(moves) + "\"");
            bool isPart = known->second == Motion::Shown;
            int which = isPart ? Place(data._parts, track, "part") : Place(data._bones, track, "bone");
            // In the figure's own file an unknown bone or part is an error. Clips shared from
            // another file may move more than this figure has, and such tracks are dropped.
            if (which < 0 && isOwn) file.Fail(track, "it moves what isn't there");
            if (which >= 0) clip.tracks.push_back({known->second, which, file.ReadCurve(track)});
        }
        data._clips.push_back(std::move(clip));
    }

    // All parts side by side on one texture, and their masks at the same places on another.
    void AddPictures(const Drawing& drawing)
    {
        const float longest = isUnattended ? 60 : 1000; // pixels of the drawing's longer side
        constexpr int gap = 4;                          // so that small ones don't run into each other
        float scale = longest / std::max(drawing.Size().x, drawing.Size().y);
        const Drawing::Parts parts(drawing);
        std::vector<Drawing::Part> pictures, masks;
        std::vector<glm::ivec2> corners;
        int area = 0, widest = 0;
        for (const Part& part : data._parts) {
            pictures.push_back(parts.Render(part.name, scale));
            masks.push_back(parts.RenderMask(part.name, scale));
            Trim(pictures.back(), masks.back());
            // The gap is part of the size, so both the area and the widest part allow for it.
            glm::ivec2 size = pictures.back().picture.size + gap;
            area += size.x * size.y;
            widest = std::max(widest, size.x);
        }
        // About square, with a tenth more width for what the rows waste: an area of 10000 gives
        // 110. It is at least as wide as the widest part, so each part fits into a row of its own.
        glm::ivec2 size(std::max(int(std::sqrt(float(area)) * 1.1f), widest), 0), free(0);
        for (const Drawing::Part& one : pictures) {
            // Parts fill rows from left to right. A part that would pass the edge starts a new row
            // at size.y, which is above everything placed so far. At width 110, two parts of 50
            // with their gaps reach 108, and a third goes to the next row.
            if (free.x + one.picture.size.x + gap > size.x) free = {0, size.y};
            corners.push_back(free);
            free.x += one.picture.size.x + gap;
            size.y = std::max(size.y, free.y + one.picture.size.y + gap);
        }
        Picture sheet(size), mask(size);
        glm::vec2 middle(drawing.Size().x / 2, 0);
        for (std::size_t i = 0; i < pictures.size(); ++i) {
            Part& part = data._parts[i];
            sheet.Insert(corners[i], pictures[i].picture);
            // A mask of another size than its picture wouldn't match the texture positions, so its
            // place in the mask is left as it was created.
            if (masks[i].picture.size == pictures[i].picture.size) mask.Insert(corners[i], masks[i].picture);
            part.place = {pictures[i].place.low - middle, pictures[i].place.high - middle};
            part.uvLow = glm::vec2(corners[i]) / glm::vec2(size);
            part.uvHigh = glm::vec2(corners[i] + pictures[i].picture.size) / glm::vec2(size);
        }
        data._picture = std::make_unique<Texture>(std::move(sheet), Texture::Filter::Mipmaps);
        data._mask = std::make_unique<Texture>(std::move(mask), Texture::Filter::Mipmaps);
        // The joints get the same shift as the places of the parts above; moving only one of them
        // would make the parts turn around wrong points.
        for (Bone& bone : data._bones) bone.joint -= middle;
    }
};

std::unique_ptr<SkeletonData> SkeletonData::Load(const std::string& path, const std::string& otherDrawing)
{
    auto data = std::make_unique<SkeletonData>();
    LayoutFile file(path);
    pugi::xml_node root = file.Root();
    std::filesystem::path folder = std::filesystem::path(path).parent_path();
    Drawing drawing =
        Drawing::Load(otherDrawing.empty() ? (folder / root.attribute("drawing").value()).string() : otherDrawing);
    Reader reader{*data, file};
    data->_unit = root.attribute("unit").as_float(1);
    for (pugi::xml_node node : root.children("bone")) reader.AddBone(node, -1, drawing.Size().y);
    // Must come before the clips, since a Shown track keeps the index of its part. Bones keep
    // their order, so the parts' bone indices stay right. Parts of equal order stay as the file
    // lists them.
    std::stable_sort(data->_parts.begin(), data->_parts.end(),
                     [&](const Part& a, const Part& b) { return drawing.OrderOf(a.name) < drawing.OrderOf(b.name); });
    for (pugi::xml_node node : root.children("clip")) reader.AddClip(node, true);
    // Read after the figure's own clips, because AddClip skips a name that is already there.
    if (pugi::xml_attribute more = root.attribute("clips")) {
        LayoutFile other(folder / (more.value() + std::string(".xml")));
        for (pugi::xml_node node : other.Root().children("clip")) Reader{*data, other}.AddClip(node, false);
    }
    reader.AddPictures(drawing);
    return data;
}

// The result points into the list of clips, which doesn't change after Load; Skeleton keeps such
// pointers in its queue.
const SkeletonData::Clip* SkeletonData::Find(std::string_view clip) const
{
    auto found = std::find_if(_clips.begin(), _clips.end(), [clip](const Clip& one) { return one.name == clip; });
    return found == _clips.end() ? nullptr : &*found;
}
