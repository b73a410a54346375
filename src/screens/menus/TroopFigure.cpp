/*
 * Loads a troop piece into the 3D view on the same object, then colours and turns it. A piece or
 * colour fixed in the layout comes before the looks given to Wear, and those come before the
 * player's own. Wear and Enabled may run before Started has found the view, so they draw only if
 * it is there; Started then draws with whatever was set.
 */
#include "screens/menus/TroopFigure.h"
#include "assets/Image3D.h"
#include "assets/TroopPieceAsset.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/canvas/LayoutNode.h"

void TroopFigure::Read(const LayoutNode& settings)
{
    settings.Read("piece", _piece);
    settings.Read("color", _color);
    settings.Read("turn", _turn);
}

void TroopFigure::Started()
{
    _view = Self().Get<Image3D>();
    _view->Initialize("figure");
    Show();
}

void TroopFigure::Wear(const AvatarData& looks)
{
    _looks = looks;
    if (_view) Show();
}

void TroopFigure::Enabled()
{
    if (_view) Show();
}

void TroopFigure::Show()
{
    const AvatarData& own = _looks ? *_looks : Zorv::User().Customization().Looks();
    const DTroopPiece* piece = _piece.empty() ? &own.Troop() : GameData::troopPiece().Item(_piece);
    // The layout names a colour without its prefix: "red" looks up the row "color_red".
    const DPlayerColor* color = _color.empty() ? &own.Color() : GameData::playerColor().Item("color_" + _color);
    _view->SetData(piece, Image3D::Camera3DSetting::StandardTroopPiece, [this, color](int code) {
        if (code != Image3D::success) return;
        // Colour and turn need the loaded piece, so they wait for the answer, and the view has to
        // be drawn again after them.
        TroopPieceAsset& figure = *_view->GetTroopPieceAsset();
        if (color) figure.SetColor(color->game);
        figure.Transform().SetLocalRotation(glm::angleAxis(glm::radians(_turn), glm::vec3(0, 1, 0)));
        _view->Redraw();
    });
}
