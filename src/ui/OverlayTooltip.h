#pragma once
#include "ui/BaseModule.h"

class DTranslation;
class HoverButton;
class Label;
class Tooltip;

// One bubble that explains an element of any screen. The element is lifted above the darkness meanwhile and comes back
// to its place afterwards.
class OverlayTooltip final : public BaseModule {
public:
    // Where the bubble goes, seen from the element.
    enum class eEdge {
        automatic = 0, // where there is most room
        top = 1,
        left = 2,
        bottom = 3,
        right = 4,
        centerFromTop = 5,
        centerFromBottom = 6,
        topOrBottom = 7,
        leftOrRight = 8,
    };
    using Arguments = std::vector<std::string>;

    // The first line of the text is its title.
    void Open(const DTranslation* copy, Rectangle& target, double delay = 0, eEdge edge = eEdge::automatic,
              const Arguments& arguments = {});
    void Open(Tooltip& tooltip, const Arguments& arguments = {}); // for a help icon
    void Close(bool fromBack = false);
    // What happens once it has closed, by the back key too or not. Set right after opening.
    void SetTooltipClosedCallback(std::function<void()> onClosed, bool callFromBack = true);
    bool isOpen() const;
    double timeOpen() const; // seconds; 0 when closed

    void Init() override;
    void OnUpdate() override;
};
