#pragma once
#include "engine/scene/Object.h"

// All objects: who stands at the top, who is stepped and who is to be freed. Loop drives it; the game never needs it.
class World {
public:
    static World& Now();

    void RunSteps(void (Component::*call)(), bool ComponentKind::* wanted, const char* name);
    void FreeDestroyed();
    void Clear();
    // Every component of active objects.
    void Tell(void (Component::*call)(bool), bool value, const char* name);
    void TellQuitting();

    std::vector<std::unique_ptr<Object>> tops;

private:
    friend class Object;
    friend class Component;
    void Show(Component& component, bool active); // its object came into the tree, or left it
    void Run(Component& component, bool run);     // begins or ends its being stepped, with Enabled or Disabled
    void Create(Component& component);            // once
    void StartWaiting();
    void Collect();

    std::vector<Component*> _stepped; // in order of creation; those no longer running go at the end of the frame
    std::vector<Component*> _joining;
    std::vector<Component*> _toStart;
    std::vector<std::unique_ptr<Object>> _destroyed;
    std::vector<std::unique_ptr<Component>> _removed;
    unsigned _count = 0;
};
