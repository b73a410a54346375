/*
 * Fills a component of the layout with something from the catalogue that its settings name. Read
 * splits the text into thing, colour and frame, and Started hands them to the first component it
 * finds on the same object, in the order of its tests. Where none of them is there, the thing is a
 * colour to tint with or a picture to load. Loaded pictures and emotes stay in handles of this
 * class, and the rest load through their own component.
 */
#include "ui/looks/Fill.h"
#include "assets/AvatarData.h"
#include "assets/DieAsset.h"
#include "assets/Image3D.h"
#include "assets/MapPackAsset.h"
#include "assets/TroopPieceAsset.h"
#include "assets/ZorvAddressable.h"
#include "core/values/EnumUtil.h"
#include "data/DCountry.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/looks/AssetThumbnail.h"
#include "ui/looks/Avatar.h"
#include "ui/looks/AvatarCharacter.h"
#include "ui/looks/AvatarHeadshot.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/Emote.h"
#include <sstream>

namespace {
// The tables are asked in turn and the first that knows the id wins.
const DContent* RowOf(std::string_view id)
{
    if (const auto* row = GameData::dice().Item(id)) return row;
    if (const auto* row = GameData::troopPiece().Item(id)) return row;
    if (const auto* row = GameData::mapPack().Item(id)) return row;
    if (const auto* row = GameData::frame().Item(id)) return row;
    if (const auto* row = GameData::chatEmote().Item(id)) return row;
    if (const auto* row = GameData::playerColor().Item(id)) return row;
    return GameData::avatars().Item(id);
}
} // namespace

void Fill::Read(const LayoutNode& settings)
{
    std::string shown, color = "color_red";
    settings.Read("shows", shown);
    std::istringstream parts(shown);
    // The form is "thing|color|frame". A part missing at the end leaves its variable as it was, so
    // "x" alone keeps color_red, but "x||y" makes the colour empty, not red.
    std::getline(parts, _thing, '|');
    std::getline(parts, color, '|');
    std::getline(parts, _frame, '|');
    // A thing that is itself a colour takes the place of the second part. Started uses _color
    // without a test, so it has to be found here.
    _color = GameData::playerColor().Item(_thing.starts_with("color_") ? _thing : color);
    if (!_color) settings.Fail("there is no color " + color);
    settings.Read("plays", _plays);
    settings.Read("light", _light);
    settings.Read("turn", _turn);
    settings.Read("camera", _camera);
    settings.Read("grey", _isGrey);
    settings.Read("moves", _moves);
}

void Fill::Started()
{
    auto clip = Avatar::AnimationType::idle;
    EnumUtil::TryParse(_plays, clip);
    const AvatarData looks(_thing, std::string(_color->id), _frame, {}, {});
    if (auto* portrait = Self().Get<Avatar>()) return portrait->Initialize(looks, clip);
    if (auto* figure = Self().Get<AvatarCharacter>()) return figure->Initialize(&looks.Avatar(), clip, _color->ui);
    if (auto* head = Self().Get<AvatarHeadshot>()) return head->SetData(_thing, _color->id);
    if (auto* flag = Self().Get<CountryFlag>()) return flag->Initialize(DCountry::GetCountry(_thing));
    if (auto* thumbnail = Self().Get<AssetThumbnail>()) {
        // _moves works both ways: when set, emotes play and avatars move, and when not, avatars
        // are shown by their still thumbnail.
        thumbnail->Initialize(RowOf(_thing), _color, _moves, false, !_moves);
        return thumbnail->SetGreyscale(_isGrey);
    }
    if (auto* view = Self().Get<Image3D>()) return ShowSolid(*view);
    if (auto* emote = Self().Get<Emote>()) {
        const DChatEmote& row = *GameData::chatEmote().Item(_thing);
        // The row is captured by reference and belongs to the game's table, so it is still there
        // when the load answers after this method has returned.
        _emote = ZorvAddressable::Load(row, [emote, &row](EmoteAsset* asset) {
            if (!asset) return;
            emote->SetData(row, *asset, -1);
            emote->Show(false);
        });
        return;
    }
    _thing.starts_with("color_") ? Tint() : ShowPicture();
}

void Fill::ShowSolid(Image3D& view)
{
    using enum Image3D::Camera3DSetting;
    // Below 0 stands for the usual camera of that kind of thing. 0 is already a setting of its
    // own.
    const auto camera = [this](auto usual) { return _camera < 0 ? usual : Image3D::Camera3DSetting(_camera); };
    // The right factor acts first: the model tilts by _turn.y about the x axis, then turns by
    // _turn.x about the vertical one. Both are in degrees.
    const glm::quat turn = glm::angleAxis(glm::radians(_turn.x), glm::vec3(0, 1, 0)) *
                           glm::angleAxis(glm::radians(_turn.y), glm::vec3(1, 0, 0));
    // The rotation is captured by value because this may run after ShowSolid has ended.
    const auto done = [this, &view, turn](int code) {
        if (code != Image3D::success) return;
        if (DieAsset* die = view.GetDieAsset()) die->Container().SetLocalRotation(turn);
        if (MapPackAsset* pack = view.GetMapPackAsset()) pack->Self().SetLocalRotation(turn);
        if (TroopPieceAsset* piece = view.GetTroopPieceAsset()) {
            piece->SetColor(_color->game);
            piece->Transform().SetLocalRotation(turn);
        }
        // Comes last, so that the turn and the colour get into the picture.
        view.Redraw();
    };
    // An id that is in none of the three tables below leaves the view without a model.
    view.Initialize(_thing);
    if (const auto* dice = GameData::dice().Item(_thing)) view.SetData(dice, camera(StandardDice), done);
    if (const auto* piece = GameData::troopPiece().Item(_thing)) view.SetData(piece, camera(StandardTroopPiece), done);
    if (const auto* pack = GameData::mapPack().Item(_thing)) view.SetData(pack, camera(StandardMapPack), done);
}

void Fill::ShowPicture()
{
    const DMap* map = GameData::map().Item(_thing);
    const DCustom* board = map ? map->Custom() : nullptr;
    // A map with a board is shown by the board's thumbnail. For anything else the thing is itself
    // the name of the texture.
    _picture = ZorvAddressable::Load<Texture>(board ? std::string(board->thumbnail) : _thing);
    _picture.AddLoadListener([this](Texture* picture) { Self().Get<Image>()->SetTexture(picture); });
}

void Fill::Tint()
{
    const glm::vec3 color(_color->ui);
    // 1 keeps the colour, less darkens it and more mixes in white. At 0.5 a channel of 0.2 becomes
    // 0.1, at 1.5 it becomes 0.6, and at 2 the result is white.
    const glm::vec3 lit = _light > 1 ? glm::mix(color, glm::vec3(1), _light - 1) : color * _light;
    // The colour's own alpha is dropped, so the tint is opaque.
    Place().FirstGraphic()->SetColor(glm::vec4(lit, 1));
}
