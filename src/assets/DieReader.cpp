/*
 * Makes dice out of DieLook, either as object templates or as thumbnails. The readers parse and
 * draw first and return a closure that finishes the asset; for a template it builds a body, sparks
 * and an animator around a DieAsset. Dice share the body's mesh and the sparks' mesh and material,
 * while a surface belongs to one look.
 */
#include "assets/DieReader.h"
#include "assets/DieAsset.h"
#include "assets/DieLook.h"
#include "engine/canvas/Animator.h"
#include "engine/canvas/ObjectTemplate.h"
#include "engine/canvas/Shapes.h"
#include "engine/scene/AssetStore.h"
#include "engine/scene/Library.h"
#include <cmath>

namespace {
using Face = DieAsset::FaceType;
constexpr float edge = 24;

Mesh& DieMesh()
{
    // Released from its owner on purpose: it is made once, at first use, and lives until the
    // program ends, so a renderer can keep its address.
    static Mesh& mesh = *Shapes::RoundedBox(glm::vec3(edge), 4.6f).release();
    return mesh;
}

// Squares that the shader lets fly: each from its vertices' position along their normal. The colour tells when it
// starts, how large it is and how many others fly before it.
std::unique_ptr<Mesh> Sparks()
{
    std::vector<glm::vec3> starts, ways;
    std::vector<glm::vec2> corners;
    std::vector<glm::vec4> rhythms;
    std::vector<uint32_t> triangles;
    for (uint32_t i = 0; i < 24; ++i) {
        // Multiples of fixed steps give scattered but repeatable values: square 1 gets an angle of
        // 2.4, 0.618 and 0.755. The two fractions stay below 1.
        const float angle = 2.4f * float(i), varied = glm::fract(0.618f * float(i)),
                    other = glm::fract(0.755f * float(i));
        const glm::vec3 aside(std::cos(angle), 0, std::sin(angle));
        for (glm::vec2 corner : std::initializer_list<glm::vec2>{{0, 0}, {1, 0}, {1, 1}, {0, 1}}) {
            // All four corners start at the same point and differ only in their uv. The start is
            // 12 to 15.6 units from the upright axis, and between 14.4 below the middle and 9.6
            // above it.
            starts.push_back(aside * (0.5f + 0.15f * varied) * edge + glm::vec3(0, (other - 0.6f) * edge, 0));
            // Every square moves 6 units outwards and 12 to 24 up.
            ways.push_back((aside * 0.25f + glm::vec3(0, 0.5f + 0.5f * varied, 0)) * edge);
            corners.push_back(corner);
            rhythms.emplace_back(other, 0.03f + 0.03f * varied, i, 1);
        }
        // Two triangles for each square, whose vertices begin at 4 * i: square 1 gives 4, 5, 6 and
        // 4, 6, 7.
        for (uint32_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(4 * i + corner);
    }
    auto mesh = std::make_unique<Mesh>();
    mesh->SetVertices(std::move(starts));
    mesh->SetNormals(std::move(ways));
    mesh->SetUvs(std::move(corners));
    mesh->SetColors(std::move(rhythms));
    mesh->SetTriangles(std::move(triangles));
    return mesh;
}

struct Surface {
    Surface(const DieLook& look, std::shared_ptr<Texture> faces) : texture(std::move(faces)), material("die")
    {
        material.SetTexture("_MainTex", texture.get());
        material.SetFloat("_Gloss", look.Gloss());
        material.SetFloat("_Metal", look.Metal());
    }
    // Stands before the material, which only has the texture's address: members are destroyed in
    // reverse order, so the texture goes last.
    std::shared_ptr<Texture> texture;
    Material material;
};

void AddSparks(DieAsset& die)
{
    static Mesh& mesh = *Sparks().release();
    static Material& material = *std::make_unique<Material>("spark").release();
    MeshRenderer& sparks = Object::New("sparks", &die.Self()).Add<MeshRenderer>();
    sparks.SetMesh(&mesh);
    sparks.SetMaterial(&material);
    // Off until DieAsset::Step finds a glow that has sparks.
    sparks.SetEnabled(false);
    die.SetSparks(sparks);
}

Object& Build(Object& parent, std::shared_ptr<Surface> surface)
{
    Object& die = Object::New("die", &parent);
    MeshRenderer& body = Object::New("body", &die).Add<MeshRenderer>();
    body.SetMesh(&DieMesh());
    body.SetMaterial(&surface->material);
    DieAsset& asset = die.Add<DieAsset>();
    // The renderer gets only the address of the material, so the asset takes a share of the
    // surface to keep it alive.
    asset.SetBody(body, surface);
    AddSparks(asset);
    // The index is the value less one. The default is the same face as that of index 5, so a die
    // that isn't thrown looks like a six.
    asset.SetFaces({{{Face::Top}, {Face::Front}, {Face::Right}, {Face::Left}, {Face::Back}, {Face::Bottom}}},
                   {Face::Bottom});
    die.Add<Animator>().SetAnimation(Library::Get<Animation>("dice"));
    return die;
}

AssetStore::Finish ReadDie(const std::string& file)
{
    const DieLook look = DieLook::Load(file);
    // The closure owns copies of the look and the texture, as it runs after this function has
    // returned.
    return [look, faces = std::make_shared<Texture>(look.Faces(), Texture::Filter::Mipmaps)] {
        auto surface = std::make_shared<Surface>(look, faces);
        return ObjectTemplate::Make([&](Object& parent) -> Object& { return Build(parent, surface); });
    };
}

AssetStore::Finish ReadThumbnail(const std::string& file)
{
    return [texture = std::make_shared<Texture>(DieLook::Load(file).Thumbnail(), Texture::Filter::Mipmaps)] {
        return texture;
    };
}
} // namespace

void RegisterDieReader()
{
    // Both readers have the same ending; the type that is asked for decides between a template and
    // a thumbnail.
    AssetStore::AddReader<Object>(".die", ReadDie);
    AssetStore::AddReader<Texture>(".die", ReadThumbnail);
}
