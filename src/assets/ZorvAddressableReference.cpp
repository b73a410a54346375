/*
 * Loads an asset for its first handle, keeps it while handles remain and drops it 15 unscaled
 * seconds after the last one is released. CreateHandle starts Load, whose answer goes through
 * OnLoadCompleted to the waiting listeners; WaitForUnload starts the delay that ends in Unload.
 */
#include "assets/ZorvAddressableReference.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include <algorithm>
#include <utility>

double ZorvAddressableReference::IdleTime() const
{
    return _state == StateType::Loaded && _handleList.empty() ? Clock::Unscaled() - _idleSince : 0;
}

int ZorvAddressableReference::CreateHandle()
{
    _unloading.Kill();
    _handleList.push_back(++_handleIndex);
    // Load may answer at once, and its listeners may take more handles and move _handleIndex on.
    const int handle = _handleIndex;
    if (_state == StateType::Unloaded) Load();
    return handle;
}

bool ZorvAddressableReference::ContainsHandle(int handle) const
{
    return std::find(_handleList.begin(), _handleList.end(), handle) != _handleList.end();
}

void ZorvAddressableReference::ReleaseHandle(int handle)
{
    // A second release of the same handle must not start the 15 seconds anew.
    if (std::erase(_handleList, handle) == 0) return;
    std::erase_if(_waiting, [handle](const Waiting& one) { return one.handle == handle; });
    WaitForUnload();
}

void ZorvAddressableReference::AddLoadListener(int handle, Listener listener)
{
    if (_state == StateType::Loading && ContainsHandle(handle))
        _waiting.push_back({handle, std::move(listener)});
    else
        listener(ContainsHandle(handle) ? _asset.Get() : nullptr);
}

void ZorvAddressableReference::Load()
{
    // Set before the call, because the answer may come within it.
    _state = StateType::Loading;
    _load([self = weak_from_this()](Result result) {
        if (auto reference = self.lock()) reference->OnLoadCompleted(std::move(result));
    });
}

void ZorvAddressableReference::OnLoadCompleted(Result result)
{
    _asset = result.asset;
    _keeper = result.asset ? std::move(result.keeper) : nullptr;
    // A missing asset leaves the state Unloaded, so the next CreateHandle tries again.
    _state = result.asset ? StateType::Loaded : StateType::Unloaded;
    WaitForUnload();

    // A listener may release the others, or load the address again.
    auto self = shared_from_this();
    const Ref<Referable> asset = _asset;
    // Taking the list out first leaves _waiting free for a new load that a listener starts.
    for (Waiting& one : std::exchange(_waiting, {}))
        if (ContainsHandle(one.handle)) Contain("Asset's answer", nullptr, [&] { one.listener(asset.Get()); });
    Loaded.Raise();
}

void ZorvAddressableReference::WaitForUnload()
{
    if (_state != StateType::Loaded || !_handleList.empty()) return;
    _idleSince = Clock::Unscaled();
    _unloading.Kill();
    _unloading = Delay(unloadDuration, [this] { Unload(); });
}

void ZorvAddressableReference::Unload()
{
    _asset = nullptr;
    _keeper.reset();
    _state = StateType::Unloaded;
    Unloaded.Raise();
}
