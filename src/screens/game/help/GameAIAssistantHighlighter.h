#pragma once
#include "engine/base/Rect.h"
#include "engine/scene/Tween.h"
#include "match/board/Territory.h"
#include "ui/elements/PartFinder.h"
#include <vector>

class Group;

// The frame around the land or the button that the assistant means. Land lies under it with its piece and its name on
// top, a button below it.
class GameAIAssistantHighlighter final : public PartFinder {
public:
    void Initialize();
    void AnimateIn();
    void AnimateOut();
    void SetTarget(Object& element);
    void SetTarget(Territory& territory);
    void SetTarget(const Region& region); // around all its land
    bool IsShowing() const;               // then it glides to the next target, and jumps there otherwise

    void Step() override; // stays around it when the camera or the window changes

private:
    Rect TargetArea() const; // empty when that has gone
    void SetLand(std::vector<Ref<Territory>> land);
    void MoveTarget(bool animate);

    Ref<Group> _canvasGroup;
    Ref<Object> _element; // one of the two
    std::vector<Ref<Territory>> _land;
    Tween _fade, _lower, _upper;
};
