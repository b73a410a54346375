/*
 * Plays an SVG whose groups carry motions, and renders it frame by frame. Load finds the groups
 * with data-move and reads a curve for each motion; Frame writes the values for its time into the
 * document, saves that as text and renders it; Sheet places all frames in one picture. The
 * document is changed even by the const methods, so one drawing must not render two frames at the
 * same time.
 */
#include "assets/EmoteDrawing.h"
#include "engine/base/Curve.h"
#include "engine/base/Maths.h"
#include "engine/drawing/Drawing.h"
#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

// The movers hold handles into the drawing, so they are of use only as long as it lives.
struct EmoteDrawing::Document {
    struct Mover {
        pugi::xml_node group;
        std::string transform; // before it moves
        glm::vec2 at{0};
        std::map<std::string, Curve> motions;

        // A group need not have every motion; for one that is missing the caller's neutral value
        // counts, such as 1 for the scale.
        float Value(const char* motion, float time, float otherwise) const
        {
            auto found = motions.find(motion);
            return found == motions.end() ? otherwise : found->second.At(time);
        }
    };
    pugi::xml_document drawing;
    std::vector<Mover> movers;
};

EmoteDrawing::EmoteDrawing() : _document(std::make_unique<Document>()) {}
// Defined here because the destructor of the unique_ptr needs the complete Document.
EmoteDrawing::~EmoteDrawing() = default;
EmoteDrawing::EmoteDrawing(EmoteDrawing&&) noexcept = default;

static std::map<std::string, Curve> ReadMotions(std::string text)
{
    std::map<std::string, Curve> motions;
    std::istringstream parts(std::move(text));
    for (std::string part; std::getline(parts, part, ';');) {
        std::istringstream words(part);
        std::string name;
        words >> name;
        if (!name.empty() && name.back() == ':') name.pop_back();
        std::vector<glm::vec2> points;
        for (glm::vec2 point; words >> point.x >> point.y;) points.push_back(point);
        // Reading stops early at a word that is no number, so not having reached the end means a
        // mistake. A part without points, even a blank one, throws too.
        if (points.empty() || !words.eof()) throw std::runtime_error("this is no motion: " + part);
        motions[name] = Curve::Through(points);
    }
    return motions;
}

EmoteDrawing EmoteDrawing::Load(const std::string& path)
{
    EmoteDrawing emote;
    Document& document = *emote._document;
    if (!document.drawing.load_file(path.c_str())) throw std::runtime_error("The drawing " + path + " can't be read");
    const pugi::xml_node root = document.drawing.document_element();
    emote._length = root.attribute("data-length").as_float(1);
    std::istringstream box(root.attribute("viewBox").as_string());
    glm::vec2 corner;
    box >> corner.x >> corner.y >> emote._size.x >> emote._size.y;

    for (const pugi::xpath_node& found : document.drawing.select_nodes("//*[@data-move]")) {
        Document::Mover mover;
        mover.group = found.node();
        // Kept apart because Frame overwrites the attribute, and each frame has to start from the
        // original and not from the frame before.
        mover.transform = mover.group.attribute("transform").as_string();
        std::istringstream at(mover.group.attribute("data-at").as_string());
        at >> mover.at.x >> mover.at.y;
        mover.motions = ReadMotions(mover.group.attribute("data-move").as_string());
        // Removing and adding leaves exactly one of each, which Frame can then assign. An opacity
        // from the file is dropped by this; only the motion "show" decides it.
        for (const char* name : {"transform", "opacity"}) {
            mover.group.remove_attribute(name);
            mover.group.append_attribute(name);
        }
        document.movers.push_back(std::move(mover));
    }
    return emote;
}

int EmoteDrawing::FrameCount() const
{
    // Adding a half rounds to the nearest count, and a length of 0 still has one frame.
    return std::max(1, int(_length * Framerate + 0.5f));
}

glm::ivec2 EmoteDrawing::FrameSize() const
{
    return glm::ivec2(_size);
}

Picture EmoteDrawing::Frame(int frame) const
{
    // Curves run from 0 to 1 over the whole emote, however long it is. The last frame stays short
    // of 1, at 11/12 with twelve frames, so a loop doesn't show its start twice.
    const float time = float(frame) / FrameCount();
    for (Document::Mover& mover : _document->movers) {
        const float scale = mover.Value("scale", time, 1);
        // SVG applies these from right to left: the point at goes to the origin, the group is
        // scaled and turned around it, then put back with the offset x and y, and last comes its
        // own transform. With at 50,50 and x 10 that point ends at 60,50 before the last step.
        // Scales of zero or less become 0.001.
        mover.group.attribute("transform") =
            fmt::format("{} translate({:.2f},{:.2f}) rotate({:.2f}) scale({:.3f}) translate({:.2f},{:.2f})",
                        mover.transform, mover.at.x + mover.Value("x", time, 0), mover.at.y + mover.Value("y", time, 0),
                        mover.Value("turn", time, 0), std::max(scale, 0.001f), -mover.at.x, -mover.at.y)
                .c_str();
        mover.group.attribute("opacity") = Maths::Clamp(mover.Value("show", time, 1), 0, 1);
    }
    std::ostringstream text;
    _document->drawing.save(text, "", pugi::format_raw);
    return Drawing(std::move(text).str()).Render(FrameSize());
}

Picture EmoteDrawing::Sheet(int columns) const
{
    const glm::ivec2 size = FrameSize();
    // Rounds up, so that a last row which isn't full still has room: 10 frames in 4 columns need 3
    // rows. There must be at least one column.
    const int rows = (FrameCount() + columns - 1) / columns;
    Picture sheet(size * glm::ivec2(columns, rows));
    for (int frame = 0; frame < FrameCount(); ++frame) {
        const Picture picture = Frame(frame);
        // The first row of frames gets the highest y. With 4 columns and 3 rows, frame 0 is in
        // column 0 of row 2 and frame 5 in column 1 of row 1.
        const glm::ivec2 corner = size * glm::ivec2(frame % columns, rows - 1 - frame / columns);
        // Copies line by line, since a line of the sheet is longer than one of a frame.
        for (int y = 0; y < size.y; ++y) std::copy_n(&picture.At(0, y), size.x, &sheet.At(corner.x, corner.y + y));
    }
    return sheet;
}
