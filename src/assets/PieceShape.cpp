/*
 * Builds the mesh of a piece from its description in pieces.xml. BuildPiece finds the piece, and
 * Builder walks down its parts, multiplying placements on the way, following groups and uses and
 * giving each solid part to a PieceMesh. The helpers above Builder translate attributes into
 * numbers, bodies and placements. Wrong descriptions mostly end in a runtime_error that names the
 * trouble.
 */
#include "assets/PieceShape.h"
#include "assets/PieceMesh.h"
#include "engine/base/Color.h"
#include <algorithm>
#include <filesystem>
#include <glm/gtc/matrix_transform.hpp>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace {
// With a count, a missing attribute gives an empty list, for which callers have a default; without
// one it is an error.
std::vector<float> Numbers(pugi::xml_node node, const char* name, std::size_t count = 0)
{
    std::vector<float> numbers;
    std::istringstream text(node.attribute(name).as_string());
    for (float number; text >> number;) numbers.push_back(number);
    const bool isMissing = numbers.empty() && count == 0;
    // Reading stops at the first thing that is no number. Only if that was the end of the text was
    // all of it understood: "1 2 x" is refused.
    if (!text.eof() || isMissing || (count && !numbers.empty() && numbers.size() != count))
        throw std::runtime_error(std::string("pieces.xml: ") + node.name() + " has a wrong " + name);
    return numbers;
}

glm::vec3 Vector(pugi::xml_node node, const char* name, float otherwise = 0)
{
    const auto numbers = Numbers(node, name, 3);
    return numbers.empty() ? glm::vec3(otherwise) : glm::vec3(numbers[0], numbers[1], numbers[2]);
}

glm::vec2 Pair(pugi::xml_node node, const char* name)
{
    const auto numbers = Numbers(node, name, 2);
    return numbers.empty() ? glm::vec2(0) : glm::vec2(numbers[0], numbers[1]);
}

PieceBody::Line Line(pugi::xml_node node)
{
    const auto numbers = Numbers(node, "line");
    PieceBody::Line line;
    // Numbers go in pairs of distance or x, and height. An odd one at the end is dropped.
    for (std::size_t i = 0; i + 1 < numbers.size(); i += 2) line.emplace_back(numbers[i], numbers[i + 1]);
    return line;
}

PieceBody::Way Way(pugi::xml_node node)
{
    const auto numbers = Numbers(node, "way");
    PieceBody::Way way;
    // Four numbers a place: x, y, z and thickness. An incomplete group at the end is dropped.
    for (std::size_t i = 0; i + 3 < numbers.size(); i += 4)
        way.emplace_back(numbers[i], numbers[i + 1], numbers[i + 2], numbers[i + 3]);
    if (way.size() < 2) throw std::runtime_error("pieces.xml: a tube needs two places");
    return way;
}

PieceBody Body(pugi::xml_node part)
{
    const std::string_view kind = part.name();
    const float fine = part.attribute("fine").as_float(1);
    // How many folds, and how deep.
    const glm::vec2 folds = Pair(part, "folds");
    if (kind == "turned") {
        const auto line = Line(part);
        const float widest = std::ranges::max(line, {}, &glm::vec2::x).x;
        // Wider bodies get more columns: a widest distance of 10 gives 21. With 8 folds it takes
        // at least 28, or the waves would be lost between the columns.
        const int columns = int(std::clamp(7 + widest * 1.4f, 8.0f, 30.0f) * fine);
        return PieceBody::Turned(line, folds.x ? std::max(columns, int(folds.x * 3.5f)) : columns, int(folds.x),
                                 folds.y);
    }
    if (kind == "cloth")
        return PieceBody::Cloth(Line(part), Pair(part, "angles"), part.attribute("thick").as_float(0.6f), int(folds.x),
                                folds.y);
    if (kind == "ball") {
        PieceBody body = PieceBody::Ball(Vector(part, "size"), fine);
        // Pulls work one after the other, each on what the earlier ones left.
        for (pugi::xml_node pull : part.children("pull"))
            body.Pull(Vector(pull, "at"), pull.attribute("reach").as_float(), pull.attribute("by").as_float());
        return body;
    }
    if (kind == "box")
        return PieceBody::Box(Vector(part, "size"), part.attribute("corner").as_float(1),
                              part.attribute("taper").as_float(1));
    if (kind == "tube") return PieceBody::Tube(Way(part), part.attribute("flat").as_float(1), fine);
    if (kind == "rod") {
        const glm::vec2 thick = Pair(part, "thick");
        // A rod is a tube of one straight part, with a thickness for either end.
        return PieceBody::Tube({{Vector(part, "from"), thick.x}, {Vector(part, "to"), thick.y}}, 1, fine);
    }
    if (kind == "plate")
        return PieceBody::Plate(Line(part), part.attribute("thick").as_float(1), part.attribute("edge").as_float(0.25f),
                                part.attribute("bend").as_float());
    throw std::runtime_error("pieces.xml: there is no " + std::string(kind));
}

// Read from the last line up: a point is scaled, turned around x, y and z in that order, and moved
// last. The turns are given in degrees.
glm::mat4 Placement(pugi::xml_node part)
{
    const glm::vec3 turn = glm::radians(Vector(part, "turn"));
    glm::mat4 place = glm::translate(glm::mat4(1), Vector(part, "at"));
    place = glm::rotate(place, turn.z, {0, 0, 1});
    place = glm::rotate(place, turn.y, {0, 1, 0});
    place = glm::rotate(place, turn.x, {1, 0, 0});
    return glm::scale(place, Vector(part, "scale", 1));
}

// How the shader paints it.
float Stuff(pugi::xml_node part)
{
    // The position in this list is the number that goes to the shader, so metal is 4. Reordering
    // it would change what existing pieces look like.
    static constexpr std::string_view stuffs[] = {"paint", "cloth", "skin", "wood", "metal", "light"};
    const std::string_view name = part.attribute("of").as_string("paint");
    const auto found = std::ranges::find(stuffs, name);
    if (found == std::end(stuffs)) throw std::runtime_error("pieces.xml: nothing is made of " + std::string(name));
    return float(found - stuffs);
}

class Builder {
public:
    explicit Builder(pugi::xml_node all) : _all(all) {}

    void Add(pugi::xml_node parts, const glm::mat4& place)
    {
        // While the children are added, their parent stands on the stack, where Named looks for
        // colours.
        _within.push_back(parts);
        for (pugi::xml_node part : parts.children()) {
            if (part.type() != pugi::node_element) continue;
            AddPart(part, place * Placement(part));
            // The mirror comes after the part's own placement: what is at x = 5 appears again at x
            // = -5, in the space of the parent. Shell turns the triangles outwards again.
            if (part.attribute("mirror").as_bool())
                AddPart(part, place * glm::scale(glm::mat4(1), {-1, 1, 1}) * Placement(part));
        }
        _within.pop_back();
    }

    std::unique_ptr<Mesh> Finish() { return _mesh.Finish(); }

private:
    // Groups and uses only lead deeper; anything else becomes a body. Boxes are smoothed up to 60
    // degrees, so that the bevels at 45 and the cut corners at about 55 blend into the faces,
    // while faces at 90 stay apart.
    void AddPart(pugi::xml_node part, const glm::mat4& place)
    {
        const std::string_view kind = part.name();
        if (kind == "group") return Add(part, place);
        if (kind == "use") {
            const pugi::xml_node used =
                _all.find_child_by_attribute("part", "name", part.attribute("part").as_string());
            if (!used) throw std::runtime_error(std::string("pieces.xml: no part ") + part.attribute("part").value());
            // The use goes on the stack before the part it names, so its attributes can give
            // colours to that part: one drawing serves in several colours.
            _within.push_back(part);
            Add(used, place);
            _within.pop_back();
            return;
        }
        // The shade is a grey, 0.5 giving (0.5, 0.5, 0.5, 0). It also remains when the colour's
        // text can't be read.
        glm::vec4 color(glm::vec3(part.attribute("shade").as_float(1)), 0);
        if (pugi::xml_attribute own = part.attribute("color")) color = Color::Read(Named(own.value())).value_or(color);
        // Between the ends of a cloth one can see what it is wound around.
        _mesh.Add(Body(part), place, {color, Stuff(part)}, kind == "box" ? 60 : 42, kind != "cloth");
    }

    // A colour's name stands for what the nearest user of the part says.
    std::string Named(const std::string& color) const
    {
        if (color.starts_with("#")) return color;
        // Searches from the innermost element outwards, so a near setting hides a farther one. The
        // value found is returned as it is, not looked up as a name again.
        for (std::size_t i = _within.size(); i-- > 0;)
            if (pugi::xml_attribute own = _within[i].attribute(color.c_str())) return own.value();
        throw std::runtime_error("pieces.xml: nobody says which colour is " + color);
    }

    pugi::xml_node _all;
    std::vector<pugi::xml_node> _within; // who uses whom, down to the present part
    PieceMesh _mesh;
};
} // namespace

// Only the folder and the name of the file count: tower.piece stands for the piece with the id
// tower in the pieces.xml beside it.
std::unique_ptr<Mesh> BuildPiece(const std::string& file)
{
    const std::filesystem::path path(file);
    pugi::xml_document document;
    if (!document.load_file((path.parent_path() / "pieces.xml").c_str()))
        throw std::runtime_error("pieces.xml can't be read");
    const pugi::xml_node all = document.child("pieces");
    const pugi::xml_node piece = all.find_child_by_attribute("piece", "id", path.stem().c_str());
    if (!piece) throw std::runtime_error("there is no piece " + path.stem().string());
    // The builder holds mere handles into the document, which has to live until the walk is over.
    Builder builder(all);
    // The piece is the outermost element on the stack, so its attributes are the last resort for a
    // colour's name.
    builder.Add(piece, glm::mat4(1));
    return builder.Finish();
}
