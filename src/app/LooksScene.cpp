/*
 * Fills a grid with cells for the rows of a game table, so that their looks can be compared. Show
 * sets the grid and the cell size first, because NewCell needs the grid and the helpers read
 * _cell. Assets arrive through callbacks, which may run after Show has returned and fill the cells
 * already standing. The load handles are of different types and are kept as shared_ptr<void> in
 * _claims for as long as the scene lives.
 */
#include "app/LooksScene.h"
#include "assets/AvatarAssets.h"
#include "assets/AvatarThumbnailAsset.h"
#include "assets/DieAsset.h"
#include "assets/EmoteAsset.h"
#include "assets/FrameAsset.h"
#include "assets/Image3D.h"
#include "assets/SpriteSheetImage.h"
#include "assets/TroopPieceAsset.h"
#include "data/GameData.h"
#include "engine/Canvas.h"
#include "engine/Image.h"
#include "engine/Layout.h"
#include "engine/Skeleton.h"

// Must name the same kinds as Show, which for an unknown one adds no cells.
bool LooksScene::Has(const std::string& kind)
{
    return kind == "dice" || kind == "dice-thumbnails" || kind == "pieces" || kind == "map-packs" || kind == "frames" ||
           kind == "avatars" || kind == "emotes";
}

Object& LooksScene::NewCell(float size)
{
    Object& cell = Object::New("cell", _grid.Get());
    // Every cell has an Image, so callers fetch it without a check; avatars and frames set its
    // alpha to 0 and put their own figure in.
    cell.Add<Image>();
    cell.OwnRectangle()->SetPreferred(glm::vec2(size));
    cell.OwnRectangle()->SetSize(glm::vec2(size));
    return cell;
}

template <class Row> void LooksScene::ShowSolid(const Row& row, int setting)
{
    Image3D& view = NewCell(_cell).Add<Image3D>();
    view.Initialize(std::string(row.id));
    // seat is counted now, with the new cell included, since the grid may hold more cells when the
    // callback runs. The remainder wraps the colours: with 13 of them, seat 14 gets item 1. Where
    // the view holds no troop piece, nothing is coloured.
    view.SetData(&row, Image3D::Camera3DSetting(setting), [&view, seat = _grid->ChildCount()](int) {
        if (TroopPieceAsset* piece = view.GetTroopPieceAsset())
            piece->SetColor(GameData::playerColor().Item(seat % GameData::playerColor().Count())->game);
    });
}

void LooksScene::ShowPicture(std::string_view address)
{
    Image& image = *NewCell(_cell).Get<Image>();
    _claims.push_back(std::make_shared<ZorvAddressableHandle<Texture>>(ZorvAddressable::Load<Texture>(
        std::string(address), [&image](Texture* picture) { image.SetTexture(picture); })));
}

void LooksScene::Show(const std::string& kind)
{
    Object& canvas = Layout::Build("test/looks", &Self());
    _grid = canvas.Find("grid");
    _cell = 140;
    if (kind == "dice")
        for (const DDice* row : GameData::dice()) ShowSolid(*row, int(Image3D::Camera3DSetting::StandardDice));
    if (kind == "dice-thumbnails")
        for (const DDice* row : GameData::dice()) ShowPicture(row->thumbnail);
    if (kind == "pieces") _cell = 300;
    if (kind == "pieces")
        for (const DTroopPiece* row : GameData::troopPiece())
            ShowSolid(*row, int(Image3D::Camera3DSetting::StandardTroopPiece));
    if (kind == "map-packs") {
        _cell = 300;
        // A pack without an address has nothing to load and gets no cell.
        for (const DMapPack* row : GameData::mapPack())
            if (!row->addressable.empty()) ShowSolid(*row, int(Image3D::Camera3DSetting::StandardMapPack));
    }
    if (kind == "avatars") {
        _cell = 170;
        for (const DAvatar* row : GameData::avatars()) {
            Object& cell = NewCell(_cell);
            cell.Get<Image>()->SetAlpha(0);
            const glm::vec4 color = GameData::playerColor().Item(_grid->ChildCount() % 13)->ui;
            // The row and the colour are copied into the callback, but cell refers to the object
            // itself, which outlasts this turn of the loop.
            _claims.push_back(std::make_shared<ZorvAddressableHandle<AvatarThumbnailAsset>>(
                ZorvAddressable::Load<AvatarThumbnailAsset>(std::string(row->headshot), [=, &cell](auto* picture) {
                    // The loaded object serves as a pattern: the cell gets a clone, and the row
                    // and colour go to that.
                    if (picture)
                        picture->Self().Clone(&cell).template Get<AvatarThumbnailAsset>()->Initialize(row, color);
                })));
        }
        // A second round, so that all heads come before the figures in the grid.
        for (const DAvatar* row : GameData::avatars()) {
            Object& cell = NewCell(_cell);
            cell.Get<Image>()->SetAlpha(0);
            _claims.push_back(std::make_shared<ZorvAddressableHandle<AvatarAssets>>(
                ZorvAddressable::Load<AvatarAssets>(std::string(row->id), [&cell](AvatarAssets* avatar) {
                    if (!avatar) return;
                    Skeleton& figure = Object::New("figure", &cell).Add<Skeleton>();
                    figure.SetData(&avatar->GetSkeletonData());
                    // Anchor and pivot are both the bottom middle, so the figure stands on the
                    // cell's lower edge and shrinking it to 0.55 leaves that point in place.
                    figure.Place().SetAnchors(glm::vec2(0.5f, 0));
                    figure.Place().SetPivot({0.5f, 0});
                    figure.Self().SetLocalScale(glm::vec3(0.55f));
                    figure.Play("victory2", true);
                })));
        }
    }
    if (kind == "frames") {
        _cell = 230;
        for (const DFrame* row : GameData::frame()) {
            Object& cell = NewCell(_cell);
            cell.Get<Image>()->SetAlpha(0);
            _claims.push_back(std::make_shared<ZorvAddressableHandle<FrameAsset>>(
                ZorvAddressable::Load(*row, [&cell](FrameAsset* frame) {
                    if (frame) frame->Self().Clone(&cell).Get<FrameAsset>()->SetColor({0.24f, 0.5f, 0.84f, 1});
                })));
        }
    }
    if (kind == "emotes") {
        _cell = 200;
        for (const DChatEmote* row : GameData::chatEmote()) {
            Object& cell = NewCell(_cell);
            cell.Add<SpriteSheetImage>();
            _claims.push_back(std::make_shared<ZorvAddressableHandle<EmoteAsset>>(
                ZorvAddressable::Load(*row, [&cell](EmoteAsset* emote) {
                    if (emote)
                        cell.Get<SpriteSheetImage>()->Initialize(emote->SpriteAtlas(), emote->Framerate(), -1, nullptr);
                })));
        }
    }
}
