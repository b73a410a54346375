/*
 * Takes components through their lives: created once, enabled and disabled as they come and go,
 * started before their first step, and destroyed at the end. Run is the one place that switches a
 * component on or off, and it puts it on the waiting lists. RunSteps empties those lists before it
 * steps. Components leave the lists only in Collect, which must come before their memory is freed.
 */
#include "engine/scene/World.h"
#include "engine/base/Contain.h"
#include "engine/scene/Routine.h"
#include <algorithm>
#include <utility>

World& World::Now()
{
    static World& world = *new World; // outlives everything static that still holds objects
    return world;
}

void Component::SetEnabled(bool on)
{
    if (on == _isEnabled) return;
    _isEnabled = on;
    // Outside the active tree only the wish is noted; Show acts on it when the object comes in.
    if (_self && _self->IsActiveInTree()) World::Now().Run(*this, on);
}

bool Component::IsEnabledInTree() const
{
    return _isRunning && !_self->_isGone;
}

// What is switched off is created all the same: others may use it.
void World::Show(Component& component, bool active)
{
    if (active && !component._isEnabled) Create(component);
    Run(component, active && component._isEnabled);
}

void World::Create(Component& component)
{
    // The mark is set before the call, so Created cannot run twice even if it leads back here.
    if (std::exchange(component._isCreated, true)) return;
    Contain("Created", component._self, [&] { component.Created(); });
}

void World::Run(Component& component, bool run)
{
    if (run == component._isRunning) return;
    // Set before any callback, so a nested call with the same value returns at once.
    component._isRunning = run;
    if (!run) {
        if (component._hostsRoutines) RoutineHandle::StopAll(component);
        Contain("Disabled", component._self, [&] { component.Disabled(); });
        return;
    }
    Create(component);
    // Created may have switched it off again.
    if (!component._isRunning) return;
    const ComponentKind& kind = *component._kind;
    if (!component._isStarted) _toStart.push_back(&component);
    // The mark lasts until Collect, so going off and on within a frame does not list it twice.
    if (!component._isListed && (kind.steps || kind.stepsLate || kind.stepsAfterLate)) {
        component._isListed = true;
        _joining.push_back(&component);
    }
    Contain("Enabled", component._self, [&] { component.Enabled(); });
}

void World::StartWaiting()
{
    // By index, because the vector may grow and move. One that is off by now is skipped and
    // dropped; Run adds it again when it is next switched on.
    for (std::size_t i = 0; i < _toStart.size(); ++i) { // starting one may add others
        Component& component = *_toStart[i];
        if (!component._isRunning || component._isStarted || component._self->_isGone) continue;
        component._isStarted = true;
        Contain("Started", component._self, [&] { component.Started(); });
    }
    _toStart.clear();
}

void World::RunSteps(void (Component::*call)(), bool ComponentKind::* wanted, const char* name)
{
    StartWaiting();
    if (!_joining.empty()) {
        // Keeps the order of creation without sorting everything: 1, 4, 7 joined by 5 and 2
        // becomes 1, 2, 4, 5, 7.
        auto byNumber = [](Component* a, Component* b) { return a->_number < b->_number; };
        std::sort(_joining.begin(), _joining.end(), byNumber);
        std::size_t middle = _stepped.size();
        _stepped.insert(_stepped.end(), _joining.begin(), _joining.end());
        std::inplace_merge(_stepped.begin(), _stepped.begin() + middle, _stepped.end(), byNumber);
        _joining.clear();
    }
    // Components switched on during the steps go to _joining, so this vector does not change under
    // the loop. One switched off by an earlier component is skipped in the same pass.
    for (Component* component : _stepped) {
        if (!(component->_kind->*wanted) || !component->_isRunning || component->_self->_isGone) continue;
        Contain(name, component->_self, [&] { (component->*call)(); });
    }
}

void World::Collect()
{
    auto isOver = [](Component* component) {
        bool isOver = !component->_isRunning || component->_self->_isGone;
        // Lets Run list it again when it comes back.
        if (isOver) component->_isListed = false;
        return isOver;
    };
    std::erase_if(_stepped, isOver);
    std::erase_if(_joining, isOver);
    std::erase_if(_toStart, [](Component* component) { return !component->_isRunning || component->_self->_isGone; });
}

void World::FreeDestroyed()
{
    Collect();
    // Destroyed and Disabled may destroy more, which lands in the emptied members and is handled
    // in the next round.
    while (!_destroyed.empty() || !_removed.empty()) {
        auto objects = std::move(_destroyed);
        auto components = std::move(_removed);
        _destroyed.clear();
        _removed.clear();
        auto end = [&](Component& component) {
            // Disabled comes before Destroyed, and Destroyed only goes to those that had Created.
            Run(component, false);
            if (component._isCreated) Contain("Destroyed", component._self, [&] { component.Destroyed(); });
        };
        auto endAll = [&](auto& self, Object& object) -> void {
            for (auto& component : object._components) end(*component);
            for (auto& child : object._children) self(self, *child);
        };
        for (auto& object : objects) endAll(endAll, *object);
        for (auto& component : components) end(*component);
        // The objects are freed at the end of this round, so no list may still point to their
        // components.
        Collect();
    }
}

void World::Clear()
{
    while (!tops.empty()) tops.back()->Destroy();
    FreeDestroyed();
}

void World::Tell(void (Component::*call)(bool), bool value, const char* name)
{
    // Gathered first, since the calls may change the tree. Whether a component runs is checked
    // just before its call.
    std::vector<Component*> all;
    for (std::size_t i = 0; i < tops.size(); ++i) tops[i]->GetBelow(all);
    for (Component* component : all)
        if (component->_isRunning) Contain(name, component->_self, [&] { (component->*call)(value); });
}

void World::TellQuitting()
{
    std::vector<Component*> all;
    for (std::size_t i = 0; i < tops.size(); ++i) tops[i]->GetBelow(all);
    for (Component* component : all)
        if (component->_isRunning) Contain("Quitting", component->_self, [&] { component->Quitting(); });
}
