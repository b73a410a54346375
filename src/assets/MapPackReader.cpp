/*
 * Builds the look of a map pack from its emblem and the pictures of its maps. All artwork is put
 * together as SVG text: Cover composes the front, and Begin opens the drawing with the shared
 * definitions and the pack's colours. From this ReadBox renders a texture for a box mesh, and
 * ReadSalePicture makes a flat sprite of the box. Both take the pack's id from the file name, and
 * throw when the pack or its emblem can't be found.
 */
#include "assets/MapPackReader.h"
#include "assets/MapPackAsset.h"
#include "data/GameData.h"
#include "engine/base/Crypto.h"
#include "engine/base/SafeFile.h"
#include "engine/canvas/ObjectTemplate.h"
#include "engine/canvas/Shapes.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/AssetStore.h"
#include <filesystem>
#include <fmt/format.h>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace {
namespace fs = std::filesystem;
// Width to height is 35 to 42, as in the cover's 350 by 420, so the cover isn't stretched.
constexpr glm::vec3 boxSize{35, 42, 9};

// The pictures of the pack's first maps, as SVG reads them.
std::vector<std::string> MapPictures(const fs::path& assets, const DMapPack& pack)
{
    std::vector<std::string> pictures;
    for (const DMap* map : pack.GetMaps()) {
        // A map without a thumbnail is skipped and the next one takes its place. The bytes go into
        // the SVG itself, which then needs no files when it is rendered.
        const auto picture = SafeFile::Read(assets / "boards" / (std::string(map->id) + "_thumbnail.png"));
        if (picture) pictures.push_back("data:image/png;base64," + Crypto::ToBase64(*picture));
        if (pictures.size() == 3) break;
    }
    return pictures;
}

// A picture of a map on the cover, in a golden frame.
std::string Framed(const std::string& picture, float x, float y, float width, float turn)
{
    // The golden rim stands out 5 on each side. The shadow drawn before it reaches 2 further to
    // the right and 8 further down, so it shows only there. A picture of another shape is cropped
    // to fill 16 to 9.
    const float height = width * 9 / 16;
    return fmt::format(
        R"svg(<g transform="translate({},{}) rotate({})"><rect x="{}" y="{}" width="{}" height="{}" rx="9" opacity="0.35"/>)svg"
        R"svg(<rect x="{}" y="{}" width="{}" height="{}" rx="7" fill="url(#rim)"/>)svg"
        R"svg(<image x="{}" y="{}" width="{}" height="{}" href="{}" preserveAspectRatio="xMidYMid slice"/></g>)svg",
        x, y, turn, -width / 2 - 5, -height / 2 - 1, width + 12, height + 14, -width / 2 - 5, -height / 2 - 5,
        width + 10, height + 10, -width / 2, -height / 2, width, height, picture);
}

// What art/mapPacks/emblems.svg says of a pack.
struct Emblem {
    Emblem(const fs::path& assets, std::string_view id)
    {
        pugi::xml_document file;
        if (!file.load_file((assets / "mapPacks/emblems.svg").c_str()))
            throw std::runtime_error("emblems.svg can't be read");
        const pugi::xml_node root = file.document_element();
        const pugi::xml_node sign = root.find_child_by_attribute("id", std::string(id).c_str());
        if (!sign) throw std::runtime_error("emblems.svg has none for " + std::string(id));
        // The attribute holds two colours parted by a space, the lighter first.
        std::istringstream(sign.attribute("data-colors").as_string()) >> light >> dark;
        std::ostringstream text;
        root.child("defs").print(text, "", pugi::format_raw);
        // The exchange leaves an empty stream, so that the definitions don't appear again in the
        // drawing.
        defs = std::exchange(text, {}).str();
        sign.print(text, "", pugi::format_raw);
        drawing = std::move(text).str();
    }

    // On a medal of this radius.
    std::string At(float y, float radius) const
    {
        // The medal is drawn with a rim of radius 74 and scaled from there: a radius of 46 gives a
        // scale of about 0.62.
        return fmt::format(
            R"svg(<g transform="translate(175,{}) scale({})"><circle cy="5" r="76" opacity="0.35"/><circle r="74" fill="url(#rim)"/>)svg"
            R"svg(<circle r="65" fill="url(#deep)"/><g fill="url(#gold)">{}</g></g>)svg",
            y, radius / 74, drawing);
    }

    std::string light, dark, defs, drawing;
};

// Later parts cover earlier ones: field, 15 rays, pictures, medal, border, gloss. Without pictures
// the medal fills the middle; with one or two, only the first is shown and the medal sits below
// it; with three, two small tilted ones flank a smaller medal. The ids it uses besides "field"
// must come from the definitions in emblems.svg.
std::string Cover(const Emblem& emblem, const std::vector<std::string>& maps)
{
    std::string cover = R"svg(<rect width="350" height="420" fill="url(#field)"/>)svg";
    for (int turn = 0; turn < 360; turn += 24)
        cover += fmt::format(R"svg(<use href="#ray" transform="translate(175,210) rotate({})"/>)svg", turn);
    if (!maps.empty()) cover += Framed(maps[0], 175, 122, 282, 0);
    if (maps.size() > 2) cover += Framed(maps[1], 103, 308, 146, -6) + Framed(maps[2], 247, 308, 146, 6);
    cover += maps.empty() ? emblem.At(210, 118) : maps.size() > 2 ? emblem.At(232, 46) : emblem.At(302, 72);
    return cover +
           R"svg(<rect x="9" y="9" width="332" height="402" rx="12" fill="none" stroke="url(#rim)" stroke-width="7"/>)svg"
           R"svg(<rect width="350" height="420" fill="url(#gloss)"/>)svg";
}

// The beginning of a drawing with the pack's colours.
std::string Begin(const Emblem& emblem, std::string_view view)
{
    // Leaves the svg element open: the caller adds the content and the closing tag.
    return fmt::format(
        R"svg(<svg xmlns="http://www.w3.org/2000/svg" viewBox="{}">{}<defs><linearGradient id="field" x2="0" y2="1">)svg"
        R"svg(<stop offset="0" stop-color="{}"/><stop offset="1" stop-color="{}"/></linearGradient></defs>)svg",
        view, emblem.defs, emblem.light, emblem.dark);
}

// A plain side and the cover beside each other, as fine as the pictures of maps are there.
Picture Sides(const fs::path& assets, const DMapPack& pack)
{
    const Emblem emblem(assets, pack.id);
    const std::string cover = Cover(emblem, MapPictures(assets, pack));
    constexpr const char* side =
        R"svg(<rect width="350" height="420" fill="url(#field)"/><path d="M0 24h350M0 396h350" stroke="#E2B75C" stroke-width="8"/>)svg";
    // The plain side takes the left half, the cover the right. 700 units become 1050 pixels, so
    // 1.5 for each unit.
    return Drawing(Begin(emblem, "0 0 700 420") +
                   fmt::format(
                       R"svg(<svg width="350" height="420">{}</svg><svg x="350" width="350" height="420">{}</svg>)svg",
                       side, cover) +
                   "</svg>")
        .Render({1050, 630});
}

// The box seen from its upper left, small and flat, for where it is advertised.
Drawing SalePicture(const fs::path& assets, const DMapPack& pack)
{
    // The matrix lays the cover on the front of the box: its upper right corner (350, 0) lands at
    // (34 + 168, 30 - 4) = (202, 26), where the lid's path ends, and its lower left (0, 420) at
    // (34, 206), the foot of the side.
    const Emblem emblem(assets, pack.id);
    return Drawing(
        Begin(emblem, "0 0 212 220") +
        R"svg(<ellipse cx="112" cy="206" rx="92" ry="11" opacity="0.35"/>)svg"
        R"svg(<path d="M34 30 10 14V182l24 24z" fill="url(#field)"/><path d="M34 30 10 14V182l24 24z" opacity="0.35"/>)svg"
        R"svg(<path d="M34 30 10 14 176 10l26 16z" fill="url(#field)"/><path d="M34 30 10 14 176 10l26 16z" fill="#FFF" opacity="0.3"/>)svg"
        R"svg(<g transform="matrix(0.48 -0.0114 0 0.419 34 30)"><svg width="350" height="420">)svg" +
        Cover(emblem, MapPictures(assets, pack)) + "</svg></g></svg>");
}

// The cover is at the front and at the back.
std::unique_ptr<Mesh> Body()
{
    auto mesh = Shapes::RoundedBox(boxSize, 1);
    std::vector<glm::vec2> uvs = mesh->Uvs();
    for (std::size_t i = 0; i < uvs.size(); ++i) {
        // The mesh holds its six sides one after another, with equally many vertices, and u runs
        // through six strips. Taking off the side's number leaves 0 to 1 within it. Sides 4 and 5,
        // front and back, then move to the right half: on side 4, u = 0.75 becomes (4.5 - 4 + 1) /
        // 2 = 0.75, while on side 1, 0.25 becomes 0.25 in the left half.
        const std::size_t side = i * 6 / uvs.size();
        uvs[i].x = (uvs[i].x * 6 - float(side) + (side >= 4 ? 1.0f : 0.0f)) / 2;
    }
    mesh->SetUvs(std::move(uvs));
    return mesh;
}

// Owns what the renderer and the material only point to. The box must therefore live as long as
// any copy of the object.
struct Box {
    explicit Box(std::shared_ptr<Texture> sides) : mesh(Body()), texture(std::move(sides)), material("die")
    {
        material.SetTexture("_MainTex", texture.get());
        material.SetFloat("_Gloss", 0.35f);
    }
    std::unique_ptr<Mesh> mesh;
    std::shared_ptr<Texture> texture;
    Material material;
};

const DMapPack& PackOf(const fs::path& file)
{
    const DMapPack* pack = GameData::mapPack().Item(file.stem().string());
    if (!pack) throw std::runtime_error("there is no map pack " + file.stem().string());
    return *pack;
}

AssetStore::Finish ReadSalePicture(const std::string& file)
{
    const fs::path path(file);
    // Going up two folders from the file gives the assets folder, below which boards and mapPacks
    // are looked up.
    auto drawing = std::make_shared<Drawing>(SalePicture(path.parent_path().parent_path(), PackOf(path)));
    return [drawing, name = path.stem().string()] { return std::make_shared<Sprite>(name, *drawing); };
}

AssetStore::Finish ReadBox(const std::string& file)
{
    const fs::path path(file);
    return [sides = std::make_shared<Texture>(Sides(path.parent_path().parent_path(), PackOf(path)),
                                              Texture::Filter::Mipmaps)] {
        auto box = std::make_shared<Box>(sides);
        return ObjectTemplate::Make([&](Object& parent) -> Object& {
            Object& object = Object::New("map pack", &parent);
            MeshRenderer& body = Object::New("body", &object).Add<MeshRenderer>();
            body.SetMesh(box->mesh.get());
            body.SetMaterial(&box->material);
            // Hands the box over to the component, which keeps mesh, texture and material alive
            // after this function has ended.
            object.Add<MapPackAsset>().SetLook(box);
            return object;
        });
    };
}
} // namespace

void RegisterMapPackReader()
{
    AssetStore::AddReader<Object>(".box", ReadBox);
    AssetStore::AddReader<Sprite>(".cover", ReadSalePicture);
}
