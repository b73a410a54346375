/*
 * Fills a grid with one cell for each row of a game data table, so that all looks of a kind can be
 * compared. Show builds the layout, picks the entry of the kind and calls its method, which makes
 * the cells and starts the loads. The pictures come in through callbacks, which may run after the
 * method has returned. Cells are therefore made before their load, which also keeps them in the
 * order of the table. The claims on most of the loaded assets are kept in the scene.
 */
#include "app/scenes/LooksScene.h"
#include "assets/AvatarAssets.h"
#include "assets/AvatarThumbnailAsset.h"
#include "assets/DieAsset.h"
#include "assets/EmoteAsset.h"
#include "assets/FrameAsset.h"
#include "assets/Image3D.h"
#include "assets/SpriteSheetImage.h"
#include "assets/TroopPieceAsset.h"
#include "data/GameData.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Skeleton.h"
#include "ui/looks/Avatar.h"
#include "ui/looks/AvatarHeadshot.h"
#include <algorithm>

// Ties the name that Show takes to the size of a cell and the method that fills the grid. A new
// kind needs a row here and its method, and Kinds then lists it as well.
const LooksScene::Kind LooksScene::kinds[] = {
    {"dice", 140, &LooksScene::ShowDice},       {"dice-thumbnails", 140, &LooksScene::ShowDiceThumbnails},
    {"pieces", 300, &LooksScene::ShowPieces},   {"map-packs", 300, &LooksScene::ShowMapPacks},
    {"avatars", 170, &LooksScene::ShowAvatars}, {"frames", 230, &LooksScene::ShowFrames},
    {"emotes", 200, &LooksScene::ShowEmotes},   {"portraits", 230, &LooksScene::ShowPortraits},
};

std::vector<std::string_view> LooksScene::Kinds()
{
    std::vector<std::string_view> names;
    for (const Kind& kind : kinds) names.push_back(kind.name);
    return names;
}

void LooksScene::Show(const std::string& kind)
{
    _grid = Layout::Build("test/looks", &Self()).Find("grid");
    // The result is used unchecked, so the name must be one of those that Kinds returns.
    const Kind& chosen = *std::ranges::find(kinds, kind, &Kind::name);
    // Set before the method is called, as NewCell reads it for each cell.
    _cell = chosen.cell;
    (this->*chosen.show)();
}

Object& LooksScene::NewCell()
{
    Object& cell = Object::New("cell", _grid.Get());
    cell.Add<Image>();
    cell.OwnRectangle()->SetPreferred(glm::vec2(_cell));
    cell.OwnRectangle()->SetSize(glm::vec2(_cell));
    return cell;
}

Object& LooksScene::NewEmptyCell()
{
    Object& cell = NewCell();
    cell.Get<Image>()->SetAlpha(0);
    return cell;
}

// Handles of different asset types share one list as shared_ptr<void>, which remembers how to
// destroy the real type. Each claim is held until the scene goes, so the pictures on show don't
// lose their assets.
template <class T> void LooksScene::Keep(ZorvAddressableHandle<T> claim)
{
    _claims.push_back(std::make_shared<ZorvAddressableHandle<T>>(std::move(claim)));
}

template <class Row> void LooksScene::ShowSolid(const Row& row, int setting)
{
    Image3D& view = NewCell().Add<Image3D>();
    view.Initialize(std::string(row.id));
    // The count is taken here, when the cell has just been added, and not in the callback, when
    // the grid may already be full. The first cell therefore has seat 1. The remainder starts the
    // player colours over when there are more cells than colours.
    view.SetData(&row, Image3D::Camera3DSetting(setting), [&view, seat = _grid->ChildCount()](int) {
        // Only pieces take a player colour; for dice and map packs there is no such asset and they
        // stay as they are.
        if (TroopPieceAsset* piece = view.GetTroopPieceAsset())
            piece->SetColor(GameData::playerColor().Item(seat % GameData::playerColor().Count())->game);
    });
}

void LooksScene::ShowDice()
{
    for (const DDice* row : GameData::dice()) ShowSolid(*row, int(Image3D::Camera3DSetting::StandardDice));
}

void LooksScene::ShowDiceThumbnails()
{
    for (const DDice* row : GameData::dice()) {
        Image& image = *NewCell().Get<Image>();
        // The image belongs to the cell, so the reference still holds when the texture arrives
        // after the loop has moved on.
        Keep(ZorvAddressable::Load<Texture>(std::string(row->thumbnail),
                                            [&image](Texture* picture) { image.SetTexture(picture); }));
    }
}

void LooksScene::ShowPieces()
{
    for (const DTroopPiece* row : GameData::troopPiece())
        ShowSolid(*row, int(Image3D::Camera3DSetting::StandardTroopPiece));
}

void LooksScene::ShowMapPacks()
{
    // A pack without an addressable has nothing to load, so it gets no cell.
    for (const DMapPack* row : GameData::mapPack())
        if (!row->addressable.empty()) ShowSolid(*row, int(Image3D::Camera3DSetting::StandardMapPack));
}

// First their heads, then the whole figures.
void LooksScene::ShowAvatars()
{
    for (const DAvatar* row : GameData::avatars()) {
        Object& cell = NewEmptyCell();
        // The new cell is already counted: the first takes colour 1, the thirteenth takes 0 and
        // the fourteenth takes 1 again. The table needs at least 13 colours.
        const glm::vec4 color = GameData::playerColor().Item(_grid->ChildCount() % 13)->ui;
        Keep(ZorvAddressable::Load<AvatarThumbnailAsset>(std::string(row->headshot), [=, &cell](auto* picture) {
            // The loaded object serves as a pattern: the cell gets a clone, and colour and data
            // are set on that alone.
            if (picture) picture->Self().Clone(&cell).template Get<AvatarThumbnailAsset>()->Initialize(row, color);
        }));
    }
    for (const DAvatar* row : GameData::avatars()) {
        Object& cell = NewEmptyCell();
        Keep(ZorvAddressable::Load<AvatarAssets>(std::string(row->id), [&cell](AvatarAssets* avatar) {
            if (!avatar) return;
            Skeleton& figure = Object::New("figure", &cell).Add<Skeleton>();
            figure.SetData(&avatar->GetSkeletonData());
            // Anchors and pivot are both at the middle of the lower edge, so the figure stands on
            // the bottom of its cell whatever its height.
            figure.Place().SetAnchors(glm::vec2(0.5f, 0));
            figure.Place().SetPivot({0.5f, 0});
            figure.Self().SetLocalScale(glm::vec3(30));
            figure.Play("victory2", true);
        }));
    }
}

// As portraits, as figures that stand free, and as heads.
void LooksScene::ShowPortraits()
{
    int seat = 0;
    for (const DAvatar* row : GameData::avatars()) {
        if (!row->name) continue;
        // The seat only moves on for avatars that are shown, so a row without a name doesn't use
        // up a colour.
        const DPlayerColor& color = *GameData::playerColor().Item(seat++ % GameData::playerColor().Count());
        const AvatarData data(std::string(row->id), std::string(color.id), {}, {}, {});
        Object& cell = NewEmptyCell();
        Object& portrait = Layout::New("AvatarView", &cell);
        // With cells of 230 units the portrait is 161 wide and moves 34.5 to the left, which
        // leaves room for the heads 82.8 to the right.
        portrait.OwnRectangle()->SetSize(glm::vec2(_cell * 0.7f));
        portrait.OwnRectangle()->SetAnchoredX(_cell * -0.15f);
        portrait.Get<Avatar>()->Initialize(data);
        for (float size : {48, 36}) {
            Object& head = Layout::New("HeadshotView", &cell);
            head.OwnRectangle()->SetSize(glm::vec2(size));
            // The large head sits at 20 and the small one at -30. With their pivots in the middle
            // they reach from -4 to 44 and from -48 to -12, so 8 units stay free between them.
            head.OwnRectangle()->SetAnchoredPosition({_cell * 0.36f, size == 48 ? 20 : -30});
            head.Get<AvatarHeadshot>()->SetData(row->id, color.id);
        }
    }
}

void LooksScene::ShowFrames()
{
    for (const DFrame* row : GameData::frame()) {
        Object& cell = NewEmptyCell();
        Keep(ZorvAddressable::Load(*row, [&cell](FrameAsset* frame) {
            // Coloured on the clone, so that the loaded frame keeps its own colour.
            if (frame) frame->Self().Clone(&cell).Get<FrameAsset>()->SetColor({0.24f, 0.5f, 0.84f, 1});
        }));
    }
}

void LooksScene::ShowEmotes()
{
    for (const DChatEmote* row : GameData::chatEmote()) {
        Object& cell = NewCell();
        cell.Add<SpriteSheetImage>();
        Keep(ZorvAddressable::Load(*row, [&cell](EmoteAsset* emote) {
            if (emote) cell.Get<SpriteSheetImage>()->Initialize(emote->SpriteAtlas(), emote->Framerate(), -1, nullptr);
        }));
    }
}
