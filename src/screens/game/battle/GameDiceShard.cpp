/*
 * Throws sixteen small splinters from the spot where a die was and lets them fall and shrink for
 * three quarters of a second. Init creates the pieces once, and each Explode sets them up again
 * with new random directions, so one object serves many throws. Step moves them by the frame time
 * and hides the whole object at the end. The splinter meshes are built once and shared by every
 * instance.
 */
#include "screens/game/battle/GameDiceShard.h"
#include "core/objects/Layer.h"
#include "engine/base/Clock.h"
#include "engine/base/SeededRandom.h"
#include "engine/canvas/Shapes.h"
#include <algorithm>

namespace {
constexpr int pieceCount = 16;
constexpr float lifeTime = 0.75f, fall = 260; // seconds; units a second, each second

float Between(float low, float high)
{
    static SeededRandom random; // of its own, so that a burst never changes a battle
    return glm::mix(low, high, float(random.Share()));
}

// A splinter with four sides. All of it shows the colour at a corner of a die, where no pip is.
std::unique_ptr<Mesh> NewSplinter(float size)
{
    static const glm::vec2 plain = [] {
        const auto die = Shapes::RoundedBox(glm::vec3(24), 4.6f);
        const auto& points = die->Vertices();
        // The largest sum of x, y and z is the vertex nearest to the corner between the three
        // positive sides. Its texture coordinate is later given to every point of the splinter.
        const auto corner = std::ranges::max_element(points, {}, [](const glm::vec3& p) { return p.x + p.y + p.z; });
        return die->Uvs().at(std::size_t(corner - points.begin()));
    }();
    glm::vec3 corners[] = {{-1, -0.6f, -0.7f}, {1, -0.5f, -0.5f}, {0.1f, -0.5f, 1}, {0, 1, 0}};
    // Factors from 0.5 to 1 make each splinter irregular but never flip a sign, so the origin
    // stays inside it. The test of the normals below relies on that.
    for (glm::vec3& corner : corners) corner *= size * glm::vec3(Between(0.5f, 1), Between(0.5f, 1), Between(0.5f, 1));
    std::vector<glm::vec3> points, normals;
    std::vector<uint32_t> triangles;
    for (auto [a, b, c] : {std::array{0, 1, 2}, {0, 3, 1}, {1, 3, 2}, {2, 3, 0}}) {
        glm::vec3 normal = glm::normalize(glm::cross(corners[b] - corners[a], corners[c] - corners[a]));
        // Seen from the origin inside, an outward normal points the same way as the side's
        // corners. If it doesn't, the order of the corners and the normal are turned together, so
        // that they keep matching.
        if (glm::dot(normal, corners[a] + corners[b] + corners[c]) < 0) std::swap(b, c), normal = -normal;
        for (int corner : {a, b, c}) {
            // Sides don't share points: four sides give 12, each with its own side's normal, which
            // keeps the edges sharp.
            triangles.push_back(uint32_t(points.size()));
            points.push_back(corners[corner]);
            normals.push_back(normal);
        }
    }
    auto mesh = std::make_unique<Mesh>();
    mesh->SetUvs(std::vector<glm::vec2>(points.size(), plain));
    mesh->SetNormals(std::move(normals));
    mesh->SetVertices(std::move(points));
    mesh->SetTriangles(std::move(triangles));
    return mesh;
}

Mesh& Splinter(int index)
{
    static const auto splinters = [] {
        std::array<std::unique_ptr<Mesh>, 4> made;
        // The sizes are 4, 5.6, 7.2 and 8.8. Sixteen pieces use each shape four times.
        for (std::size_t i = 0; i < made.size(); ++i) made[i] = NewSplinter(4 + float(i) * 1.6f);
        return made;
    }();
    return *splinters[std::size_t(index) % splinters.size()];
}
} // namespace

void GameDiceShard::Init(bool isLeft)
{
    Self().SetName(isLeft ? "Left Shard" : "Right Shard");
    for (int i = 0; i < pieceCount; ++i) {
        MeshRenderer& renderer = Object::New("piece", &Self()).Add<MeshRenderer>();
        renderer.SetMesh(&Splinter(i));
        _pieces.push_back({renderer});
    }
    Self().SetLayerBelow(Layer::UI3D_ID());
}

void GameDiceShard::SetMaterial(const Material& material)
{
    _material = std::make_unique<Material>(material);
    for (const Piece& piece : _pieces) piece.renderer->SetMaterial(_material.get());
}

void GameDiceShard::Explode(const glm::vec3& position, const glm::quat& rotation)
{
    Self().SetPosition(position);
    Self().SetRotation(rotation);
    Self().SetLocalScale(glm::vec3(1));
    SetVisible(true);
    _age = 0;
    for (Piece& piece : _pieces) {
        // Mostly upwards, since y starts at -0.2. The same vector gives the starting place and the
        // speed, so pieces move away from the middle: 1, 0.5, 0 starts at 6, 3, 0.
        const glm::vec3 way{Between(-1, 1), Between(-0.2f, 1), Between(-1, 1)};
        piece.renderer->Self().SetLocalPosition(way * 6.0f);
        piece.speed = way * Between(60, 150);
        piece.spin = {Between(-9, 9), Between(-9, 9), Between(-9, 9)};
    }
}

void GameDiceShard::Step()
{
    const float delta = float(Clock::Delta());
    _age += delta;
    if (_age >= lifeTime) return SetVisible(false);
    // Full size for the first half of the life, then down to nothing: at 0.6 seconds it is 0.4.
    const float size = std::min(1.0f, (1 - _age / lifeTime) * 2);
    for (Piece& piece : _pieces) {
        Object& body = piece.renderer->Self();
        piece.speed.y -= fall * delta;
        body.SetLocalPosition(body.LocalPosition() + piece.speed * delta);
        // Multiplied from the left, so a piece spins about the axes of the burst and not about its
        // own turned ones.
        body.SetLocalRotation(glm::quat(piece.spin * delta) * body.LocalRotation());
        body.SetLocalScale(glm::vec3(size));
    }
}
