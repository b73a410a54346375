#pragma once
#include "engine/base/Rect.h"
#include "engine/scene/Tween.h"
#include "ui/elements/PartFinder.h"

class Group;
class Object;
class Territory;

// The frame around the land or the button that the assistant means. Land lies under it with its piece and its name on
// top, a button below it.
class GameAIAssistantHighlighter final : public PartFinder {
public:
    void Initialize();
    void AnimateIn();
    void AnimateOut();
    void SetTarget(const Object& element);
    void SetTarget(const Territory& territory);
    bool IsShowing() const; // then it glides to the next target, and jumps there otherwise

private:
    void MoveTarget(const Rect& rect, bool animate);

    Ref<Group> _canvasGroup;
    Tween _fade, _lower, _upper;
};
