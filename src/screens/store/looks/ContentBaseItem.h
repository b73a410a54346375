#pragma once
#include "engine/base/Event.h"
#include "ui/elements/PartFinder.h"

class DContent;

// A plain tile with something to wear: at rest, chosen, or locked while the player doesn't have it.
class ContentBaseItem final : public PartFinder {
public:
    enum class StateType { Normal = 0, Active = 1, Locked = 2 };

    Event<ContentBaseItem&> OnClicked;

    void Initialize(const DContent& data);
    void Select();
    void Deselect();
    void Unload();
    StateType State() const { return _state; }

    void Destroyed() override { Unload(); }

    // Colours, "Active" and the lock, which the wardrobe's own tiles have too.
    static void Draw(const PartFinder& tile, StateType state, bool animateColor);

private:
    void SetState(StateType state);

    StateType _state = StateType::Normal;
    EventToken _clicked;
};
