#pragma once
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/scene/Tween.h"
#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

// What is known of one address: its asset while it is loaded, and who holds it. It is loaded for its first holder and
// goes some time after the last one.
class ZorvAddressableReference : public std::enable_shared_from_this<ZorvAddressableReference> {
public:
    enum class StateType { Unloaded = 0, Loading = 1, Loaded = 2 };
    static constexpr double unloadDuration = 15; // unscaled seconds without a holder

    // What a load brought: the asset, or none, and what keeps it in memory.
    struct Result {
        Referable* asset = nullptr;
        std::shared_ptr<void> keeper;
    };
    using Loader = std::function<void(std::function<void(Result)>)>;
    using Listener = std::function<void(Referable*)>;

    ZorvAddressableReference(std::string address, std::type_index type, Loader load)
        : _addressable(std::move(address)), _type(type), _load(std::move(load))
    {
    }
    ~ZorvAddressableReference() { _unloading.Kill(); }

    const std::string& Addressable() const { return _addressable; }
    std::type_index Type() const { return _type; }
    StateType State() const { return _state; }
    int HandleCount() const { return int(_handleList.size()); }
    double IdleTime() const; // since it is loaded and nobody holds it

    Event<> Loaded; // or found to be missing
    Event<> Unloaded;

    int CreateHandle(); // starts loading when needed
    bool ContainsHandle(int handle) const;
    void ReleaseHandle(int handle); // its listeners are never called then
    // Answers at once when that is possible; with none when the asset can't be had.
    void AddLoadListener(int handle, Listener listener);

private:
    void Load();
    void OnLoadCompleted(Result result);
    void WaitForUnload();
    void Unload();

    struct Waiting {
        int handle;
        Listener listener;
    };
    std::string _addressable;
    std::type_index _type;
    Loader _load;
    StateType _state = StateType::Unloaded;
    Ref<Referable> _asset;
    std::shared_ptr<void> _keeper;
    std::vector<int> _handleList;
    int _handleIndex = 0; // the last number given out
    std::vector<Waiting> _waiting;
    Tween _unloading;
    double _idleSince = 0;
};
