/*
 * Declares the bubble that opens for one badge and remembers which one it was, along with its own
 * copy of the user's data.
 */
#pragma once
#include "data/ZorvUserVip.h"
#include "ui/widgets/SpeechBubble.h"

class Image;
class Label;
class VerifiedBadge;

// Tells where a verified player is known, and as what.
class VerifiedTooltip final : public SpeechBubble {
public:
    void Show(VerifiedBadge& badge, const ZorvUserVip& data, const glm::vec3& worldPosition, float offset);
    // HideVerified compares this with the badge it was given, to close only that one's bubble.
    VerifiedBadge* Badge() const { return _badge.Get(); }
    Rectangle* Container() const { return _container.Get(); }

    void Read(const LayoutNode& settings) override;

private:
    void UpdateContent();

    Ref<Rectangle> _container;
    Ref<Image> _icon;
    Ref<Label> _label;
    Ref<VerifiedBadge> _badge;
    ZorvUserVip _data;
};
