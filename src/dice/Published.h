#pragma once
#include <atomic>
#include <utility>

namespace Qel::Dice {

// A result that any thread may store and others read as soon as it is there. What was stored before lives on as long
// as the owner, because somebody may still be reading it.
template <class T> class Published {
public:
    Published() = default;
    Published(const Published&) = delete;
    Published& operator=(const Published&) = delete;
    ~Published()
    {
        for (const Node* node = _last; node;) delete std::exchange(node, node->former);
    }

    const T& Get() const // empty before anything was stored
    {
        static const T none{};
        const Node* last = _last.load(std::memory_order_acquire);
        return last ? last->value : none;
    }

    void Set(T value)
    {
        auto* node = new Node{std::move(value), _last.load(std::memory_order_relaxed)};
        while (!_last.compare_exchange_weak(node->former, node, std::memory_order_acq_rel)) {
        }
    }

private:
    struct Node {
        T value;
        const Node* former;
    };
    std::atomic<const Node*> _last = nullptr;
};

} // namespace Qel::Dice
