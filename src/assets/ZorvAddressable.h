#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/scene/Addresses.h"

class DChatEmote;
class DDice;
class DFrame;
class DMapPack;
class DTroopPiece;
class DieAsset;
class EmoteAsset;
class FrameAsset;
class MapPackAsset;
class TroopPieceAsset;

// Everybody gets pictures, sounds and templates by address here, and shares what is loaded. An asset stays as long as
// somebody holds a handle, and 15 seconds more. A component type means the template that carries it.
class ZorvAddressable {
public:
    // The answer comes once, perhaps before this returns; it is none when the asset can't be had, or is in use as
    // another type. An empty address gives an empty handle.
    template <class T>
    static ZorvAddressableHandle<T> Load(const std::string& address, std::function<void(T*)> onLoaded = nullptr)
    {
        ZorvAddressableHandle<T> handle;
        if (auto reference = GetReference(address, typeid(T), LoaderOf<T>(address)))
            handle = ZorvAddressableHandle<T>(std::move(reference));
        if (onLoaded) handle.AddLoadListener(std::move(onLoaded));
        return handle;
    }

    // What a row of the catalogue looks like.
    static ZorvAddressableHandle<DieAsset> Load(const DDice& dice, std::function<void(DieAsset*)> onLoaded = nullptr);
    static ZorvAddressableHandle<TroopPieceAsset> Load(const DTroopPiece& troopPiece,
                                                       std::function<void(TroopPieceAsset*)> onLoaded = nullptr);
    static ZorvAddressableHandle<FrameAsset> Load(const DFrame& frame,
                                                  std::function<void(FrameAsset*)> onLoaded = nullptr);
    static ZorvAddressableHandle<EmoteAsset> Load(const DChatEmote& emote,
                                                  std::function<void(EmoteAsset*)> onLoaded = nullptr);
    static ZorvAddressableHandle<MapPackAsset> Load(const DMapPack& mapPack,
                                                    std::function<void(MapPackAsset*)> onLoaded = nullptr);

    static void LogStatus(); // all addresses ever used
    static void Init();      // nothing is loaded

private:
    using Reference = ZorvAddressableReference;
    template <class T> static Reference::Loader LoaderOf(const std::string& address)
    {
        return [address](std::function<void(Reference::Result)> then) {
            Addresses::Load<T>(address, [then = std::move(then)](Asset<T> asset) {
                auto keeper = std::make_shared<Asset<T>>(std::move(asset));
                then({keeper->Get(), keeper});
            });
        };
    }
    static std::shared_ptr<Reference> GetReference(const std::string& address, std::type_index type,
                                                   Reference::Loader load);
};
