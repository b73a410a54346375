#include "assets/MapPackReader.h"
#include "assets/MapPackAsset.h"
#include "data/GameData.h"
#include "engine/AssetStore.h"
#include "engine/Crypto.h"
#include "engine/Drawing.h"
#include "engine/MeshRenderer.h"
#include "engine/ObjectTemplate.h"
#include "engine/Shapes.h"
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace {
namespace fs = std::filesystem;
constexpr glm::vec3 BoxSize{35, 42, 9};

// The pictures of the pack's first maps, as SVG reads them.
std::vector<std::string> MapPictures(const fs::path& assets, const DMapPack& pack)
{
    std::vector<std::string> pictures;
    for (const DMap* map : pack.GetMaps()) {
        std::ifstream file(assets / "boards" / (std::string(map->id) + "_thumbnail.png"), std::ios::binary);
        const std::string bytes(std::istreambuf_iterator<char>(file), {});
        if (!bytes.empty()) pictures.push_back("data:image/png;base64," + Crypto::ToBase64(bytes));
        if (pictures.size() == 3) break;
    }
    return pictures;
}

// A picture of a map on the cover, in a golden frame.
std::string Framed(const std::string& picture, float x, float y, float width, float turn)
{
    const float height = width * 9 / 16;
    return fmt::format(
        R"svg(<g transform="translate({},{}) rotate({})"><rect x="{}" y="{}" width="{}" height="{}" rx="7" fill="#E2B75C"/>)svg"
        R"svg(<image x="{}" y="{}" width="{}" height="{}" href="{}" preserveAspectRatio="xMidYMid slice"/></g>)svg",
        x, y, turn, -width / 2 - 5, -height / 2 - 5, width + 10, height + 10, -width / 2, -height / 2, width, height,
        picture);
}

// Fills the cover where there is no second map.
constexpr const char* Compass =
    R"svg(<g transform="translate(175,{})"><circle r="44" fill="none" stroke="#E2B75C" stroke-width="4"/>)svg"
    R"svg(<path d="M0-58L11-11 58 0 11 11 0 58-11 11-58 0-11-11z" fill="#E2B75C"/>)svg"
    R"svg(<path d="M0-58V0H58L11 11 0 58V0H-58L-11-11z" fill="#83480A" opacity="0.55"/></g>)svg";

// All six sides beside each other, as Shapes::RoundedBox wants them; the cover is at the front and at the back.
Picture Sides(const fs::path& assets, const DMapPack& pack)
{
    constexpr const char* colors[] = {"#1D4A68", "#6B2A2A", "#2C5A3C", "#4A3568", "#7A5424", "#24566B"};
    const char* color = colors[GameData::mapPack().IndexOf(&pack) % std::size(colors)];
    const auto maps = MapPictures(assets, pack);
    std::string cover = fmt::format(
        R"svg(<rect width="350" height="420" fill="{}"/><rect y="250" width="350" height="170" fill="#061D30" opacity="0.35"/>)svg"
        R"svg(<rect x="14" y="14" width="322" height="392" rx="12" fill="none" stroke="#E2B75C" stroke-width="5"/>)svg",
        color);
    if (maps.size() > 2) cover += Framed(maps[2], 236, 316, 170, 7);
    if (maps.size() > 1) cover += Framed(maps[1], 116, 306, 170, -7);
    if (maps.size() < 2) cover += fmt::format(Compass, maps.empty() ? 210 : 318);
    if (!maps.empty()) cover += Framed(maps[0], 175, 156, 270, 0);
    const std::string side = fmt::format(
        R"svg(<rect width="350" height="420" fill="{}"/><path d="M0 24h350M0 396h350" stroke="#E2B75C" stroke-width="8"/>)svg",
        color);
    std::string all = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 2100 420">)";
    for (int i = 0; i < 6; ++i)
        all += fmt::format(R"svg(<svg x="{}" width="350" height="420" viewBox="0 0 350 420">{}</svg>)svg", 350 * i,
                           i < 4 ? side : cover);
    return Drawing(all + "</svg>").Render({2100, 420});
}

struct Box {
    explicit Box(const Picture& sides)
        : mesh(Shapes::RoundedBox(BoxSize, 1)), texture(sides, Texture::Filter::Mipmaps), material("die")
    {
        material.SetTexture("_MainTex", &texture);
        material.SetFloat("_Gloss", 0.35f);
    }
    std::unique_ptr<Mesh> mesh;
    Texture texture;
    Material material;
};

AssetStore::Finish ReadBox(const std::string& file)
{
    const fs::path path(file);
    const DMapPack* pack = GameData::mapPack().Item(path.stem().string());
    if (!pack) throw std::runtime_error("there is no map pack " + path.stem().string());
    return [sides = Sides(path.parent_path().parent_path(), *pack)] {
        auto box = std::make_shared<Box>(sides);
        return ObjectTemplate::Make([&](Object& parent) -> Object& {
            Object& object = Object::New("map pack", &parent);
            MeshRenderer& body = Object::New("body", &object).Add<MeshRenderer>();
            body.SetMesh(box->mesh.get());
            body.SetMaterial(&box->material);
            object.Add<MapPackAsset>().SetLook(box);
            return object;
        });
    };
}
} // namespace

void RegisterMapPackReader()
{
    AssetStore::AddReader<Object>(".box", ReadBox);
}
