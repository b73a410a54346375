/*
 * Holds alpha and input settings for a whole branch of objects. Questions about an object are
 * answered by walking up its parents at that moment; no result is stored, so an object moved
 * elsewhere follows its new groups at once.
 */
#include "engine/canvas/Group.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/LayoutNode.h"

namespace {
// Calls for each group that counts at the object, the nearest first, while the call returns true.
template <class Call> void ForGroups(const Object& object, Call call)
{
    for (const Object* at = &object; at; at = at->Parent()) {
        Group* group = at->OwnRectangle() ? at->OwnRectangle()->OwnGroup() : nullptr;
        if (!group || !group->IsEnabled()) continue;
        // A group that ignores those above still counts itself, and then the walk ends.
        if (!call(*group) || group->IgnoresAbove()) return;
    }
}
} // namespace

void Group::SetAlpha(float alpha)
{
    if (alpha == _alpha) return;
    _alpha = alpha;
    Canvas::Redraw();
}

void Group::SetBlocksInput(bool blocks)
{
    _blocksInput = blocks;
    Canvas::Redraw();
}

float Group::AlphaAt(const Object& object)
{
    float alpha = 1;
    // Always goes on, so alphas multiply: two groups of 0.5 give 0.25.
    ForGroups(object, [&](Group& group) { return alpha *= group.Alpha(), true; });
    return alpha;
}

bool Group::IsInteractableAt(const Object& object)
{
    bool isInteractable = true;
    // The answer also steers the walk: the first group that says no ends it, and without groups it
    // stays yes.
    ForGroups(object, [&](Group& group) { return isInteractable = group.IsInteractable(); });
    return isInteractable;
}

bool Group::BlocksInputAt(const Object& object)
{
    bool blocks = true;
    ForGroups(object, [&](Group& group) { return blocks = group.BlocksInput(); });
    return blocks;
}

void Group::Read(const LayoutNode& settings)
{
    settings.Read("alpha", _alpha);
    settings.Read("interactable", _isInteractable);
    settings.Read("blocks-input", _blocksInput);
    settings.Read("ignores-above", _ignoresAbove);
}

void Group::Enabled()
{
    Canvas::Redraw();
}

void Group::Disabled()
{
    Canvas::Redraw();
}
