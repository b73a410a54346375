/*
 * Ties each name that a layout may write to the component class made for it. The names are plain
 * strings, so renaming a class leaves layouts working, while changing a string here breaks those
 * that use it.
 */
#include "ui/looks/Looks.h"
#include "engine/canvas/Layout.h"
#include "ui/looks/AssetThumbnail.h"
#include "ui/looks/Avatar.h"
#include "ui/looks/AvatarCharacter.h"
#include "ui/looks/AvatarHeadshot.h"
#include "ui/looks/Fill.h"
#include "ui/looks/Logo.h"
#include "ui/looks/ScaledStage.h"

void RegisterLooks()
{
    Layout::Register<ScaledStage>("ScaledStage");
    Layout::Register<AvatarSkeleton>("AvatarSkeleton");
    Layout::Register<Avatar>("Avatar");
    Layout::Register<AvatarCharacter>("AvatarCharacter");
    Layout::Register<AvatarHeadshot>("AvatarHeadshot");
    Layout::Register<AssetThumbnail>("AssetThumbnail");
    Layout::Register<Fill>("Fill");
    Layout::Register<Logo>("Logo");
}
