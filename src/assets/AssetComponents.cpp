#include "assets/AssetComponents.h"
#include "assets/AvatarAssets.h"
#include "assets/Despawner.h"
#include "assets/DieReader.h"
#include "assets/EmoteReader.h"
#include "assets/Image3D.h"
#include "assets/PieceReader.h"
#include "assets/Pool.h"
#include "assets/ResourceSpriteLoader.h"
#include "assets/SpriteSheetImage.h"
#include "engine/AssetStore.h"
#include "engine/Layout.h"

namespace {
AssetStore::Finish ReadAvatar(const std::string& file)
{
    return [avatar = std::make_shared<AvatarAssets>(SkeletonData::Load(file))] { return avatar; };
}
} // namespace

void RegisterAssetComponents()
{
    Layout::Register<Image3D>("Image3D");
    Layout::Register<SpriteSheetImage>("SpriteSheetImage");
    Layout::Register<ResourceSpriteLoader>("ResourceSpriteLoader", "resource");
    Layout::Register<Pool>("Pool");
    Layout::Register<Despawner>("Despawner");
    AssetStore::AddReader<AvatarAssets>(".xml", ReadAvatar);
    RegisterDieReader();
    RegisterPieceReader();
    RegisterEmoteReader();
}
