/*
 * Makes tooltip bubbles from layout templates and keeps a process-wide list for each of the two
 * kinds. Both Show functions go through Make, which builds the bubble under its parent, raises it
 * above the parent's canvas, lists it and subscribes to its destruction, so that it leaves its
 * list again. Only then do they fill it in.
 */
#include "ui/widgets/TooltipBoxManager.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"

namespace {
std::vector<Ref<TooltipBox>> items;
std::vector<Ref<VerifiedTooltip>> verifiedItems;

// A box that went with its parent told nobody.
template <class T> void Forget(std::vector<Ref<T>>& list, const T* gone)
{
    // Empty references go out in either case, so a null argument, as Make passes, only sweeps the
    // list.
    std::erase_if(list, [gone](const Ref<T>& one) { return !one || one == gone; });
}

template <class T> T& Make(std::string_view templateName, Rectangle& parent, std::vector<Ref<T>>& list)
{
    T& made = *Layout::New(templateName, &parent.Self()).template Get<T>();
    made.Self().template Get<Canvas>()->RiseAbove(*parent.NearestCanvas());
    Forget<T>(list, nullptr);
    list.push_back(made);
    // The cast holds because this handler is only ever attached to a T. The list outlives the
    // bubble, as it belongs to the namespace.
    made.OnDestroyed.Add(made, [&list](SpeechBubble& gone) { Forget(list, static_cast<const T*>(&gone)); });
    return made;
}
} // namespace

TooltipBox& TooltipBoxManager::Show(std::string_view text, float width, Direction direction, Direction expandDirection,
                                    const glm::vec3& worldPosition, Rectangle& parent, float offset)
{
    TooltipBox& box = Make("TipBubble", parent, items);
    box.Show(text, width, direction, expandDirection, worldPosition, offset);
    return box;
}

VerifiedTooltip& TooltipBoxManager::ShowVerified(VerifiedBadge& badge, const ZorvUserVip& data,
                                                 const glm::vec3& worldPosition, Rectangle& parent, float offset)
{
    VerifiedTooltip& tooltip = Make("VerifiedBubble", parent, verifiedItems);
    tooltip.Show(badge, data, worldPosition, offset);
    return tooltip;
}

void TooltipBoxManager::HideVerified(const VerifiedBadge* badge)
{
    // Walks a copy, since a removal can reach Forget, which erases from verifiedItems.
    for (const Ref<VerifiedTooltip>& tooltip : std::vector(verifiedItems))
        if (tooltip && (!badge || tooltip->Badge() == badge)) tooltip->Remove();
}

const std::vector<Ref<TooltipBox>>& TooltipBoxManager::Items()
{
    return items;
}
