#include "assets/PieceShape.h"
#include "assets/Folds.h"
#include "engine/Color.h"
#include "engine/Shapes.h"
#include <algorithm>
#include <filesystem>
#include <glm/gtc/matrix_transform.hpp>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace {
std::vector<float> Numbers(pugi::xml_node node, const char* name, std::size_t count = 0)
{
    std::vector<float> numbers;
    std::istringstream text(node.attribute(name).as_string());
    for (float number; text >> number;) numbers.push_back(number);
    const bool isMissing = numbers.empty() && count == 0;
    if (!text.eof() || isMissing || (count && !numbers.empty() && numbers.size() != count))
        throw std::runtime_error(std::string("pieces.xml: ") + node.name() + " has a wrong " + name);
    return numbers;
}

glm::vec3 Vector(pugi::xml_node node, const char* name)
{
    const auto numbers = Numbers(node, name, 3);
    return numbers.empty() ? glm::vec3(0) : glm::vec3(numbers[0], numbers[1], numbers[2]);
}

// A line of this radius at both ends, with round caps, along the y axis.
std::unique_ptr<Mesh> Rod(float length, float low, float high)
{
    std::vector<glm::vec2> line;
    constexpr int steps = 5;
    for (int i = 0; i <= steps; ++i) {
        const float angle = glm::half_pi<float>() * i / steps;
        line.push_back(glm::vec2(glm::sin(angle), -glm::cos(angle)) * low);
    }
    for (int i = 0; i <= steps; ++i) {
        const float angle = glm::half_pi<float>() * i / steps;
        line.push_back(glm::vec2(glm::cos(angle), glm::sin(angle)) * high + glm::vec2(0, length));
    }
    return Shapes::Turned(line, 16);
}

std::unique_ptr<Mesh> Ball()
{
    std::vector<glm::vec2> line;
    constexpr int steps = 14;
    for (int i = 0; i <= steps; ++i) {
        const float angle = glm::pi<float>() * i / steps;
        line.push_back(glm::vec2(glm::sin(angle), -glm::cos(angle)) * 0.5f);
    }
    return Shapes::Turned(line, 24);
}

// Turns the y axis towards a direction.
glm::mat4 Along(const glm::vec3& direction)
{
    const glm::vec3 up = glm::normalize(direction);
    const glm::vec3 side =
        glm::normalize(glm::cross(up, glm::abs(up.x) < 0.9f ? glm::vec3(1, 0, 0) : glm::vec3(0, 0, 1)));
    return glm::mat4(glm::vec4(side, 0), glm::vec4(up, 0), glm::vec4(glm::cross(side, up), 0), glm::vec4(0, 0, 0, 1));
}

class Builder {
public:
    explicit Builder(pugi::xml_node all) : _all(all) {}

    void Add(pugi::xml_node parts)
    {
        for (pugi::xml_node part : parts.children())
            if (std::string_view(part.name()) == "use")
                Add(_all.find_child_by_attribute("part", "name", part.attribute("part").as_string()));
            else if (part.type() == pugi::node_element)
                AddPart(part);
    }

    std::unique_ptr<Mesh> Finish()
    {
        auto mesh = std::make_unique<Mesh>();
        mesh->SetVertices(std::move(_vertices));
        mesh->SetNormals(std::move(_normals));
        mesh->SetColors(std::move(_colors));
        mesh->SetTriangles(std::move(_triangles));
        DarkenFolds(*mesh, 7);
        return mesh;
    }

private:
    void AddPart(pugi::xml_node part)
    {
        const std::string_view kind = part.name();
        glm::mat4 place = glm::translate(glm::mat4(1), Vector(part, "at"));
        const glm::vec3 turn = glm::radians(Vector(part, "turn"));
        place = glm::rotate(place, turn.z, {0, 0, 1});
        place = glm::rotate(place, turn.y, {0, 1, 0});
        place = glm::rotate(place, turn.x, {1, 0, 0});

        std::unique_ptr<Mesh> shape;
        if (kind == "turned") {
            const auto numbers = Numbers(part, "line");
            std::vector<glm::vec2> line;
            for (std::size_t i = 0; i + 1 < numbers.size(); i += 2) line.emplace_back(numbers[i], numbers[i + 1]);
            if (line.back().y < line.front().y) std::reverse(line.begin(), line.end()); // its outside is seen
            shape = Shapes::Turned(line, 32);
        } else if (kind == "ball") {
            shape = Ball();
            place = glm::scale(place, Vector(part, "size"));
        } else if (kind == "box") {
            shape = Shapes::RoundedBox(Vector(part, "size"), part.attribute("corner").as_float(1), 4);
        } else if (kind == "rod") {
            const glm::vec3 from = Vector(part, "from"), along = Vector(part, "to") - from;
            const auto thick = Numbers(part, "thick", 2);
            shape = Rod(glm::length(along), thick.at(0), thick.at(1));
            place = glm::translate(place, from) * Along(along);
        } else {
            throw std::runtime_error("pieces.xml: there is no " + std::string(kind));
        }

        glm::vec4 color(glm::vec3(part.attribute("shade").as_float(1)), 0);
        if (pugi::xml_attribute own = part.attribute("color")) color = Color::Read(own.as_string()).value_or(color);
        Append(*shape, place, color);
    }

    void Append(const Mesh& shape, const glm::mat4& place, const glm::vec4& color)
    {
        const uint32_t first = uint32_t(_vertices.size());
        const glm::mat3 turned = glm::transpose(glm::inverse(glm::mat3(place)));
        auto forward = [](const glm::vec3& point) { return glm::vec3(point.z, point.y, -point.x); };
        for (const glm::vec3& vertex : shape.Vertices()) _vertices.push_back(forward(place * glm::vec4(vertex, 1)));
        for (const glm::vec3& normal : shape.Normals()) _normals.push_back(forward(glm::normalize(turned * normal)));
        _colors.insert(_colors.end(), shape.Vertices().size(), color);
        for (uint32_t corner : shape.Triangles()) _triangles.push_back(first + corner);
    }

    pugi::xml_node _all;
    std::vector<glm::vec3> _vertices, _normals;
    std::vector<glm::vec4> _colors;
    std::vector<uint32_t> _triangles;
};
} // namespace

std::unique_ptr<Mesh> BuildPiece(const std::string& file)
{
    const std::filesystem::path path(file);
    pugi::xml_document document;
    if (!document.load_file((path.parent_path() / "pieces.xml").c_str()))
        throw std::runtime_error("pieces.xml can't be read");
    const pugi::xml_node all = document.child("pieces");
    const pugi::xml_node piece = all.find_child_by_attribute("piece", "id", path.stem().c_str());
    if (!piece) throw std::runtime_error("there is no piece " + path.stem().string());
    Builder builder(all);
    builder.Add(piece);
    return builder.Finish();
}
