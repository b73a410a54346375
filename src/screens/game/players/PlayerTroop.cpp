/*
 * Puts a player's troop piece into a 3D image in the player's colour. If that piece is shown
 * already it is just recoloured; otherwise it is loaded, and the callback colours, turns and
 * scales it.
 */
#include "screens/game/players/PlayerTroop.h"
#include "assets/Image3D.h"
#include "assets/TroopPieceAsset.h"
#include "data/DTroopPiece.h"
#include "data/GameData.h"
#include "match/players/Player.h"

void ShowTroopOf(const Player& player, Image3D& image)
{
    const DTroopPiece* piece =
        player.IsHorde() ? GameData::troopPiece().Item("troop_zombie_stance_idle") : player.Troop();
    TroopPieceAsset* shown = image.GetTroopPieceAsset();
    if (shown && shown->Data() == piece) return shown->SetColor(player.Color());
    // The colour is copied because the player may be gone when loading ends; the image is held by
    // reference and must outlive it.
    image.SetData(piece, Image3D::Camera3DSetting::StandardTroopPiece,
                  [&image, color = player.Color(), piece](int code) {
                      TroopPieceAsset* loaded = image.GetTroopPieceAsset();
                      if (code != Image3D::success || !loaded) return;
                      loaded->SetColor(color);
                      // Added to the present angle, so it belongs to a fresh load.
                      loaded->Self().SetLocalEuler(loaded->Self().LocalEuler() + piece->rotOffset);
                      loaded->Self().SetLocalScale(glm::vec3(piece->statusScale));
                      // Else the view would cut off a plume.
                      image.SetPivot(image.Pivot() * piece->statusScale);
                      image.SetOffset(image.Offset() * piece->statusScale);
                  });
}
