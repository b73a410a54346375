/*
 * Renders an emote drawing to a sheet of frames and cuts it into the sprites of an object
 * template, and renders a plain SVG to a texture. Each reader does its rendering first and returns
 * a Finish that holds the result by shared pointer, so that it outlives the reading.
 */
#include "assets/EmoteReader.h"
#include "assets/EmoteAsset.h"
#include "assets/EmoteDrawing.h"
#include "engine/canvas/ObjectTemplate.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/AssetStore.h"
#include <fmt/format.h>

namespace {
constexpr int columns = 5;

AssetStore::Finish ReadEmote(const std::string& file)
{
    const EmoteDrawing drawing = EmoteDrawing::Load(file.substr(0, file.rfind('.')) + ".svg");
    return [sheet = std::make_shared<Texture>(drawing.Sheet(columns)), count = drawing.FrameCount(),
            size = drawing.FrameSize()] {
        const int rows = sheet->Size().y / size.y;
        std::vector<std::unique_ptr<Sprite>> sprites;
        // Frames run from the upper left while sprite rows count from the bottom, hence the flip:
        // of 18 frames in 4 rows, frame 7 lies in column 2, row 4 - 1 - 1 = 2.
        for (int i = 0; i < count; ++i)
            sprites.push_back(std::make_unique<Sprite>(fmt::format("{:03}", i), *sheet,
                                                       size * glm::ivec2(i % columns, rows - 1 - i / columns), size));
        return ObjectTemplate::Make([&](Object& parent) -> Object& {
            Object& emote = Object::New("emote", &parent);
            emote.Add<EmoteAsset>().SetPictures(sheet, std::move(sprites), EmoteDrawing::Framerate, 2);
            return emote;
        });
    };
}

AssetStore::Finish ReadPicture(const std::string& file)
{
    const Drawing drawing = Drawing::Load(file);
    return [texture = std::make_shared<Texture>(drawing.Render(glm::ivec2(drawing.Size())), Texture::Filter::Mipmaps)] {
        return texture;
    };
}
} // namespace

void RegisterEmoteReader()
{
    AssetStore::AddReader<Object>(".emote", ReadEmote);
    AssetStore::AddReader<Texture>(".svg", ReadPicture);
}
