/*
 * Turns picture files into textures, templates and avatar data for the AssetStore. Each reader
 * loads and renders first and hands back a closure that holds the result; for frames and still
 * avatars that closure then builds the template. The path that a reader gets serves to find the
 * real file: its extension tells the kind of asset and is swapped for that of the source.
 */
#include "assets/PictureReader.h"
#include "assets/AvatarAssets.h"
#include "assets/AvatarThumbnailAsset.h"
#include "assets/FrameAsset.h"
#include "engine/canvas/ObjectTemplate.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/AssetStore.h"
#include <filesystem>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace {
struct Pictures {
    // Drawing and mask are rendered at one size, so that a place in one is the same place in the
    // other.
    Pictures(const Drawing& drawing, glm::ivec2 size)
        : drawn(std::make_shared<Texture>(drawing.Render(size), Texture::Filter::Mipmaps)),
          masked(std::make_shared<Texture>(drawing.RenderMask(size), Texture::Filter::Mipmaps))
    {
    }
    std::shared_ptr<Texture> drawn, masked;
};

// A template with an image that fills it. It keeps its textures as long as copies of it live.
template <class AssetType> std::shared_ptr<Referable> MakeTemplate(const char* name, const Pictures& pictures)
{
    return ObjectTemplate::Make([&](Object& parent) -> Object& {
        Object& object = Object::New(name, &parent);
        Image& image = object.Add<Image>();
        image.SetKeepsAspect(true);
        image.SetTakesPointer(false);
        image.Place().SetAnchors({0, 0}, {1, 1});
        image.Place().Fill();
        object.Add<AssetType>().SetPicture(pictures.drawn, pictures.masked);
        return object;
    });
}

// A large picture, whole before the main thread has it: who flips through maps must not notice that they are loaded.
AssetStore::Finish ReadLargePicture(const std::string& file)
{
    // A file that can't be used ends in an exception here, before there is a closure to return.
    Picture picture = Picture::Load(std::filesystem::path(file).replace_extension(".png").string());
    if (picture.IsEmpty()) throw std::runtime_error("this is no picture");
    return [texture = std::make_shared<Texture>(std::move(picture), Texture::Filter::Mipmaps)] { return texture; };
}

// A headshot, a portrait and an avatar of one name therefore share one drawing.
std::string DrawingOf(const std::string& file)
{
    return std::filesystem::path(file).replace_extension(".svg").string();
}

AssetStore::Finish ReadFrame(const std::string& file)
{
    return [pictures = Pictures(Drawing::Load(DrawingOf(file)), {480, 480})] {
        return MakeTemplate<FrameAsset>("frame", pictures);
    };
}

// An avatar that doesn't move: without what only its movements show. The view is a part of its drawing.
Drawing Still(const std::string& file, const char* view)
{
    pugi::xml_document avatar;
    if (!avatar.load_file(DrawingOf(file).c_str())) throw std::runtime_error("the avatar can't be read");
    pugi::xml_node root = avatar.document_element();
    // Only the attribute's value changes, so the root must already have a viewBox; pugixml ignores
    // the assignment otherwise.
    root.attribute("viewBox") = view;
    // Just the root's direct children are searched. A drawing without one of these is fine, as
    // pugixml then removes nothing.
    for (const char* hidden : {"eyes-closed", "mouth-open"})
        root.remove_child(root.find_child_by_attribute("id", hidden));
    std::ostringstream text;
    avatar.save(text, "", pugi::format_raw);
    return Drawing(std::move(text).str());
}

AssetStore::Finish ReadHeadshot(const std::string& file)
{
    // View and size have the same proportions: 220 units become 330 pixels both ways.
    return [pictures = Pictures(Still(file, "10 -4 220 220"), {330, 330})] {
        return MakeTemplate<AvatarThumbnailAsset>("headshot", pictures);
    };
}

AssetStore::Finish ReadPortrait(const std::string& file)
{
    // 244 by 305 units on 320 by 400 pixels is about 1.31 pixels a unit both ways, so nothing is
    // stretched.
    return [pictures = Pictures(Still(file, "-2 -5 244 305"), {320, 400})] {
        return MakeTemplate<AvatarThumbnailAsset>("portrait", pictures);
    };
}

AssetStore::Finish ReadAvatar(const std::string& file)
{
    // The joints come from one file beside the avatars, shared by all in that folder.
    const std::string joints = (std::filesystem::path(file).parent_path() / "avatar.xml").string();
    return [avatar = std::make_shared<AvatarAssets>(SkeletonData::Load(joints, DrawingOf(file)))] { return avatar; };
}
} // namespace

void RegisterPictureReader()
{
    AssetStore::AddReader<Texture>(".picture", ReadLargePicture);
    AssetStore::AddReader<Object>(".frame", ReadFrame);
    AssetStore::AddReader<Object>(".headshot", ReadHeadshot);
    AssetStore::AddReader<Object>(".portrait", ReadPortrait);
    AssetStore::AddReader<AvatarAssets>(".avatar", ReadAvatar);
}
