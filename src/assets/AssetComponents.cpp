/*
 * Binds the component types of this module to the names that layouts use for them, then lets each
 * template reader register itself. The readers work through calls of their own; the one for dice,
 * for example, adds itself to the AssetStore.
 */
#include "assets/AssetComponents.h"
#include "assets/Despawner.h"
#include "assets/DieReader.h"
#include "assets/EmoteReader.h"
#include "assets/Image3D.h"
#include "assets/MapPackReader.h"
#include "assets/PictureReader.h"
#include "assets/PieceReader.h"
#include "assets/Pool.h"
#include "assets/ResourceSpriteLoader.h"
#include "assets/SpriteSheetImage.h"
#include "engine/canvas/Layout.h"

void RegisterAssetComponents()
{
    Layout::Register<Image3D>("Image3D");
    Layout::Register<SpriteSheetImage>("SpriteSheetImage");
    Layout::Register<ResourceSpriteLoader>("ResourceSpriteLoader", "resource");
    Layout::Register<Pool>("Pool");
    Layout::Register<Despawner>("Despawner");
    RegisterDieReader();
    RegisterPieceReader();
    RegisterEmoteReader();
    RegisterPictureReader();
    RegisterMapPackReader();
}
