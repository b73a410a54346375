#pragma once
#include "ui/widgets/TooltipBox.h"
#include "ui/widgets/VerifiedTooltip.h"

// Makes the bubbles that explain something beside a point, and knows which are open.
class TooltipBoxManager {
public:
    using Direction = TooltipBox::Direction;

    static TooltipBox& Show(std::string_view text, float width, Direction direction, Direction expandDirection,
                            const glm::vec3& worldPosition, Rectangle& parent, float offset);
    static VerifiedTooltip& ShowVerified(VerifiedBadge& badge, const ZorvUserVip& data, const glm::vec3& worldPosition,
                                         Rectangle& parent, float offset);
    static void HideVerified(const VerifiedBadge* badge); // none: of all badges
    static const std::vector<Ref<TooltipBox>>& Items();
};
