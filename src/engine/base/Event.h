#pragma once
#include "engine/base/Contain.h"
#include "engine/base/Ref.h"
#include <functional>
#include <memory>
#include <utility>
#include <vector>

// Keeps a listener on its event; the listener leaves when the token dies or is cleared. A cloned token starts empty.
class EventToken {
public:
    EventToken() = default;
    EventToken(const EventToken&) {}
    EventToken(EventToken&& other) noexcept = default;
    EventToken& operator=(EventToken other) noexcept { return std::swap(_isListening, other._isListening), *this; }
    ~EventToken() { Clear(); }

    void Clear()
    {
        if (_isListening) *_isListening = false;
        _isListening.reset();
    }

private:
    template <class...> friend class Event;
    explicit EventToken(std::shared_ptr<bool> isListening) : _isListening(std::move(isListening)) {}
    std::shared_ptr<bool> _isListening;
};

// Tells its listeners, in the order they were added. Who joins or leaves meanwhile changes only the next raise, but
// nobody is called any more after leaving; raising inside a raise is allowed, and so is destroying the event.
template <class... Args> class Event {
public:
    Event() : _state(std::make_shared<State>()) {}
    Event(const Event&) : Event() {} // listeners belong to the original
    Event& operator=(const Event&) { return *this; }
    ~Event() { _state->isGone = true; }

    [[nodiscard]] EventToken Add(std::function<void(Args...)> listener)
    {
        auto isListening = std::make_shared<bool>(true);
        Join({std::move(listener), isListening, {}, false});
        return EventToken(isListening);
    }

    // The listener leaves when its owner is destroyed.
    void Add(Referable& owner, std::function<void(Args...)> listener)
    {
        Join({std::move(listener), std::make_shared<bool>(true), owner, true});
    }

    void Raise(Args... args)
    {
        auto state = _state;
        auto listeners = state->listeners; // a snapshot: joining copies the list while somebody holds it
        if (!listeners) return;
        for (const Listener& listener : *listeners) {
            if (state->isGone) return;
            if (!listener.IsListening()) continue;
            Contain("Listener", nullptr, [&] { listener.call(args...); });
        }
    }

    void Clear()
    {
        if (!_state->listeners) return;
        for (const Listener& listener : *_state->listeners) *listener.isListening = false;
        _state->listeners.reset();
    }

    bool HasListeners() const
    {
        if (!_state->listeners) return false;
        for (const Listener& listener : *_state->listeners)
            if (listener.IsListening()) return true;
        return false;
    }

private:
    struct Listener {
        std::function<void(Args...)> call;
        std::shared_ptr<bool> isListening;
        Ref<Referable> owner;
        bool isOwned;
        bool IsListening() const { return *isListening && (!isOwned || owner); }
    };
    struct State {
        std::shared_ptr<std::vector<Listener>> listeners;
        bool isGone = false;
    };

    void Join(Listener listener)
    {
        auto& listeners = _state->listeners;
        if (!listeners || listeners.use_count() > 1) {
            auto copy = std::make_shared<std::vector<Listener>>();
            if (listeners) *copy = *listeners;
            listeners = copy;
        }
        std::erase_if(*listeners, [](const Listener& one) { return !one.IsListening(); });
        listeners->push_back(std::move(listener));
    }

    std::shared_ptr<State> _state;
};
