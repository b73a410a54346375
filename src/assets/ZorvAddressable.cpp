/*
 * Keeps one shared reference for each address and hands it to all who ask for that address. The
 * Load overloads take the address from a data row and fix the asset type that belongs to such a
 * row. The table outlives a scene, so it joins the loop's reset, which empties it through Init.
 */
#include "assets/ZorvAddressable.h"
#include "assets/DieAsset.h"
#include "assets/EmoteAsset.h"
#include "assets/FrameAsset.h"
#include "assets/MapPackAsset.h"
#include "assets/TroopPieceAsset.h"
#include "data/DChatEmote.h"
#include "data/DDice.h"
#include "data/DFrame.h"
#include "data/DMapPack.h"
#include "data/DTroopPiece.h"
#include "engine/base/Log.h"
#include "engine/scene/Loop.h"
#include <fmt/format.h>
#include <map>
#include <utility>

namespace {
auto& References()
{
    static std::map<std::string, std::shared_ptr<ZorvAddressableReference>> references;
    static bool isJoined = false;
    // Joins on first use and only once. The flag is set before the call, so a nested call doesn't
    // join again.
    if (!std::exchange(isJoined, true)) Loop::JoinReset(ZorvAddressable::Init); // the templates go with the scene
    return references;
}
} // namespace

std::shared_ptr<ZorvAddressableReference> ZorvAddressable::GetReference(const std::string& address,
                                                                        std::type_index type, Reference::Loader load)
{
    if (address.empty()) return nullptr;
    // Creates an empty entry for a new address, which the next line fills. The loader of the first
    // request is kept; those of later requests for the same address are dropped.
    auto& reference = References()[address];
    if (!reference) reference = std::make_shared<Reference>(address, type, std::move(load));
    // The first request also settles the type. An address first asked for as DieAsset gives none
    // when asked for as EmoteAsset, and the existing reference stays as it is.
    return reference->Type() == type ? reference : nullptr;
}

ZorvAddressableHandle<DieAsset> ZorvAddressable::Load(const DDice& dice, std::function<void(DieAsset*)> onLoaded)
{
    // The row's address is copied into a string of its own, which serves as the key of the table.
    return Load<DieAsset>(std::string(dice.addressable), std::move(onLoaded));
}

ZorvAddressableHandle<TroopPieceAsset> ZorvAddressable::Load(const DTroopPiece& troopPiece,
                                                             std::function<void(TroopPieceAsset*)> onLoaded)
{
    return Load<TroopPieceAsset>(std::string(troopPiece.addressable), std::move(onLoaded));
}

ZorvAddressableHandle<FrameAsset> ZorvAddressable::Load(const DFrame& frame, std::function<void(FrameAsset*)> onLoaded)
{
    return Load<FrameAsset>(std::string(frame.addressable), std::move(onLoaded));
}

ZorvAddressableHandle<EmoteAsset> ZorvAddressable::Load(const DChatEmote& emote,
                                                        std::function<void(EmoteAsset*)> onLoaded)
{
    return Load<EmoteAsset>(std::string(emote.addressable), std::move(onLoaded));
}

ZorvAddressableHandle<MapPackAsset> ZorvAddressable::Load(const DMapPack& mapPack,
                                                          std::function<void(MapPackAsset*)> onLoaded)
{
    return Load<MapPackAsset>(std::string(mapPack.addressable), std::move(onLoaded));
}

void ZorvAddressable::LogStatus()
{
    Log::Info("Addressables:");
    constexpr std::pair<Reference::StateType, const char*> states[] = {{Reference::StateType::Loaded, "Loaded"},
                                                                       {Reference::StateType::Loading, "Loading"},
                                                                       {Reference::StateType::Unloaded, "Unloaded"}};
    for (const auto& [state, name] : states) {
        std::string text = name;
        for (const auto& [address, reference] : References()) {
            if (reference->State() != state) continue;
            text += "\n" + address;
            // Unloaded ones are listed by address alone. Others show their handle count, and the
            // idle time when it is 0: " [0] (12.5)" means no handles and an idle time of 12.5.
            if (state == Reference::StateType::Unloaded) continue;
            text += fmt::format(" [{}]", reference->HandleCount());
            if (reference->HandleCount() == 0) text += fmt::format(" ({:.1f})", reference->IdleTime());
        }
        // A state without any references has added nothing to its name and is passed over.
        if (text != name) Log::Info(text);
    }
}

void ZorvAddressable::Init()
{
    // Drops only the table's share. A reference that someone still holds lives on, but the next
    // request for its address makes a new one.
    References().clear();
}
