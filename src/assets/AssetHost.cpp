/*
 * Starts the load of an avatar's assets by address and wraps its handle in a shared_ptr<void>, so
 * that callers can hold it without knowing its type.
 */
#include "assets/AssetHost.h"
#include "assets/AvatarAssets.h"
#include "assets/ZorvAddressable.h"

std::shared_ptr<void> AssetHost::LoadAvatar(std::string_view address, std::function<void(const AvatarAssets*)> loaded)
{
    return std::make_shared<ZorvAddressableHandle<AvatarAssets>>(
        ZorvAddressable::Load<AvatarAssets>(std::string(address), [loaded](AvatarAssets* assets) { loaded(assets); }));
}
