/*
 * Turns a board's geometry into one string of bytes and back. Writer and Reader are callable
 * objects with matching overloads: structs and meshes are split into their parts until only plain
 * values are left to copy. The bytes hold no names or types, so the order of the calls is the
 * format itself, in Write and Read as in each pair of overloads; a change on one side needs the
 * same change on the other. The Reader consumes its view from the front and throws when too little
 * is left.
 */
#include "geometry/BoardGeometry.h"
#include <cstring>
#include <stdexcept>
#include <type_traits>

using MeshOwner = BoardGeometry::MeshOwner;

namespace {
// Lists begin with their length; numbers are stored as they lie in memory.
class Writer {
public:
    std::string bytes;

    template <class T> void operator()(const T& value)
    {
        static_assert(std::is_trivially_copyable_v<T>);
        bytes.append(reinterpret_cast<const char*>(&value), sizeof(T));
    }
    template <class T> void operator()(const std::vector<T>& list)
    {
        (*this)(uint32_t(list.size()));
        // The item's type picks the overload, so territories and meshes go through their own
        // operators. Two vec2 take 4 + 2 * 8 = 20 bytes.
        for (const T& item : list) (*this)(item);
    }
    void operator()(const MeshOwner& mesh)
    {
        (*this)(mesh ? mesh->Vertices() : std::vector<glm::vec3>());
        // A missing mesh is thus just the length 0, and the Reader stops at the same place. A mesh
        // without vertices comes back as none.
        if (!mesh || mesh->Vertices().empty()) return;
        (*this)(mesh->Uvs());
        std::vector<glm::u8vec4> colors;
        // Adding 0.5 rounds where the conversion to a byte would cut off: 0.5 becomes 128, which
        // is read back as 0.502. The clamp keeps the value within a byte.
        for (const glm::vec4& color : mesh->Colors()) colors.emplace_back(glm::clamp(color, 0.f, 1.f) * 255.f + 0.5f);
        (*this)(colors);
        (*this)(mesh->Triangles());
    }
    void operator()(const BoardGeometry::Territory& territory)
    {
        All(territory.id, territory.fill, territory.outline, territory.shape);
    }
    void operator()(const BoardGeometry::Region& region) { All(region.id, region.fill, region.outline); }
    void operator()(const BoardGeometry::Bridge& bridge)
    {
        All(bridge.id, bridge.path, bridge.mirrorPath, bridge.startNode, bridge.endNode);
    }

private:
    // The comma fold runs from left to right, so the order of the arguments is the order of the
    // bytes.
    template <class... T> void All(const T&... values) { ((*this)(values), ...); }
};

class Reader {
public:
    explicit Reader(std::string_view bytes) : _bytes(bytes) {}

    template <class T> void operator()(T& value)
    {
        static_assert(std::is_trivially_copyable_v<T>);
        if (_bytes.size() < sizeof(T)) throw std::runtime_error("a board's geometry is cut off");
        std::memcpy(&value, _bytes.data(), sizeof(T));
        _bytes.remove_prefix(sizeof(T));
    }
    template <class T> void operator()(std::vector<T>& list)
    {
        uint32_t count = 0;
        (*this)(count);
        // An item takes at least one byte, so a larger count cannot be true. Asking before the
        // resize avoids claiming memory for it.
        if (count > _bytes.size()) throw std::runtime_error("a board's geometry is damaged");
        list.resize(count);
        for (T& item : list) (*this)(item);
    }
    void operator()(MeshOwner& mesh)
    {
        std::vector<glm::vec3> vertices;
        (*this)(vertices);
        if (vertices.empty()) return;
        const size_t count = vertices.size();
        std::vector<glm::vec2> uvs;
        std::vector<glm::u8vec4> bytes;
        std::vector<uint32_t> triangles;
        (*this)(uvs);
        (*this)(bytes);
        (*this)(triangles);
        mesh = std::make_unique<Mesh>();
        mesh->SetVertices(std::move(vertices));
        // Normals are not stored; whatever they were when written, they look up after reading.
        mesh->SetNormals(std::vector<glm::vec3>(count, glm::vec3(0, 1, 0)));
        mesh->SetUvs(std::move(uvs));
        std::vector<glm::vec4> colors;
        for (const glm::u8vec4& color : bytes) colors.emplace_back(glm::vec4(color) / 255.f);
        mesh->SetColors(std::move(colors));
        mesh->SetTriangles(std::move(triangles));
    }
    void operator()(BoardGeometry::Territory& territory)
    {
        All(territory.id, territory.fill, territory.outline, territory.shape);
    }
    void operator()(BoardGeometry::Region& region) { All(region.id, region.fill, region.outline); }
    void operator()(BoardGeometry::Bridge& bridge)
    {
        All(bridge.id, bridge.path, bridge.mirrorPath, bridge.startNode, bridge.endNode);
    }

private:
    template <class... T> void All(T&... values) { ((*this)(values), ...); }
    // Only a view: the bytes must outlive the Reader.
    std::string_view _bytes;
};
} // namespace

std::string BoardGeometry::Write() const
{
    Writer write;
    write(territories);
    write(regions);
    write(bridges);
    write(inactives);
    write(shorelines);
    write(waves);
    write(cameraPath);
    write(pictureCorner);
    write(pictureSize);
    write(seaColors);
    return std::move(write.bytes);
}

BoardGeometry BoardGeometry::Read(std::string_view bytes)
{
    BoardGeometry geometry;
    Reader read(bytes);
    read(geometry.territories);
    read(geometry.regions);
    read(geometry.bridges);
    read(geometry.inactives);
    read(geometry.shorelines);
    read(geometry.waves);
    read(geometry.cameraPath);
    read(geometry.pictureCorner);
    read(geometry.pictureSize);
    read(geometry.seaColors);
    return geometry;
}
