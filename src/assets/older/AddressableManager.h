#pragma once
#include "assets/older/AddressableAssetManager.h"

// Loads what rows of the catalogue look like, by their address, through the older asset manager. An address that it
// doesn't know is never answered.
class AddressableManager {
public:
    template <class T> static void Load(std::string_view address, std::function<void(T*)> onComplete)
    {
        const auto key = AddressableAssetManager::GetAddressableReference(std::string(address));
        if (!key) return;
        using Call = std::function<void(T*)>;
        AddressableAssetManager::Load<Object, Call>(
            *key,
            [](Object* asset, const Call& call) {
                if (call) call(asset ? asset->Get<T>() : nullptr);
            },
            std::move(onComplete));
    }
    static void Unload(std::string_view address);

    // Everything of a kind at once, to see what that costs. It stays loaded.
    static void LoadDieTest();
    static void LoadTroopPieceTest();
    static void LoadFrameTest();
    static void LoadEmoteTest();
};
