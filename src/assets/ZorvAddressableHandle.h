#pragma once
#include "assets/ZorvAddressableReference.h"

// One holder's claim on an asset. It is given back by Release or when the handle goes; a copy holds nothing.
template <class T> class ZorvAddressableHandle {
public:
    ZorvAddressableHandle() = default;
    ZorvAddressableHandle(std::shared_ptr<ZorvAddressableReference> reference)
        : _reference(reference), _handleID(reference->CreateHandle())
    {
    }
    ZorvAddressableHandle(const ZorvAddressableHandle&) {}
    ZorvAddressableHandle(ZorvAddressableHandle&& other) noexcept { *this = std::move(other); }
    ZorvAddressableHandle& operator=(ZorvAddressableHandle&& other) noexcept
    {
        std::swap(_reference, other._reference);
        std::swap(_handleID, other._handleID);
        other.Release();
        return *this;
    }
    ~ZorvAddressableHandle() { Release(); }

    bool IsValid() const
    {
        auto reference = _reference.lock();
        return reference && reference->ContainsHandle(_handleID);
    }

    // What is known of the address; none once this is released.
    std::shared_ptr<ZorvAddressableReference> Reference() const { return _reference.lock(); }

    // Answers once, with none when there is no such asset; at once when that is known already. Who keeps the handle in
    // a field stores it first and then asks, so that the answer finds it there.
    void AddLoadListener(std::function<void(T*)> listener) const
    {
        auto reference = _reference.lock();
        if (!reference) return listener(nullptr);
        reference->AddLoadListener(
            _handleID, [listener = std::move(listener)](Referable* asset) { listener(static_cast<T*>(asset)); });
    }

    void Release() // no answer comes any more
    {
        if (auto reference = _reference.lock()) reference->ReleaseHandle(_handleID);
        _reference.reset();
    }

private:
    std::weak_ptr<ZorvAddressableReference> _reference;
    int _handleID = 0;
};
