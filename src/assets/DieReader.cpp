#include "assets/DieReader.h"
#include "assets/DieAsset.h"
#include "assets/DieLook.h"
#include "engine/canvas/Animator.h"
#include "engine/canvas/ObjectTemplate.h"
#include "engine/canvas/Shapes.h"
#include "engine/scene/AssetStore.h"
#include "engine/scene/Library.h"

namespace {
using Face = DieAsset::FaceType;
constexpr float Edge = 24;

Mesh& DieMesh()
{
    static Mesh& mesh = *Shapes::RoundedBox(glm::vec3(Edge), 4.6f).release();
    return mesh;
}

struct Surface {
    Surface(const DieLook& look, std::shared_ptr<Texture> faces) : texture(std::move(faces)), material("die")
    {
        material.SetTexture("_MainTex", texture.get());
        material.SetFloat("_Gloss", look.Gloss());
        material.SetFloat("_Metal", look.Metal());
    }
    std::shared_ptr<Texture> texture;
    Material material;
};

Object& Build(Object& parent, std::shared_ptr<Surface> surface)
{
    Object& die = Object::New("die", &parent);
    MeshRenderer& body = Object::New("body", &die).Add<MeshRenderer>();
    body.SetMesh(&DieMesh());
    body.SetMaterial(&surface->material);
    DieAsset& asset = die.Add<DieAsset>();
    asset.SetBody(body, surface);
    asset.SetFaces({{{Face::Top}, {Face::Front}, {Face::Right}, {Face::Left}, {Face::Back}, {Face::Bottom}}},
                   {Face::Bottom});
    die.Add<Animator>().SetAnimation(Library::Get<Animation>("dice"));
    return die;
}

AssetStore::Finish ReadDie(const std::string& file)
{
    const DieLook look = DieLook::Load(file);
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
    AssetStore::AddReader<Object>(".die", ReadDie);
    AssetStore::AddReader<Texture>(".die", ReadThumbnail);
}
