#pragma once
#include "engine/base/Event.h"
#include "ui/screens/BaseModule.h"

class Button;
class DTranslation;
class HoverButton;
class Label;
class Tooltip;

// One bubble that explains an element of any screen. The rest of the screen darkens meanwhile, the element doesn't.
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

    // The first line of the text is its title. Refused while one is open, and for half a second after the last.
    void Open(const DTranslation* copy, Rectangle& target, double delay = 0, eEdge edge = eEdge::automatic,
              const Arguments& arguments = {});
    void Open(Tooltip& tooltip, const Arguments& arguments = {}); // for a help icon
    void Close(bool fromBack = false);
    // What happens once it has closed; also, or not, by the back key or a click on what it explains. Set right after
    // opening.
    void SetTooltipClosedCallback(std::function<void()> onClosed, bool callFromBack = true);
    bool isOpen() const;
    double timeOpen() const;                                                            // seconds; 0 when closed
    bool NeedsDarkness() const { return isOpen() && _timeOpenStart > _timeCloseStart; } // until it closes

    void Init() override;
    void OnUpdate() override;

private:
    // An element that is drawn above the darkness for a while.
    struct Lifted {
        Ref<Rectangle> element;
        void Lift(Rectangle& rectangle);
        void Return();
    };
    struct Side {
        eEdge edge;
        glm::vec2 direction; // from the element to the bubble
    };
    void ShowAt(Rectangle& target, eEdge edge);
    void OnTipPressed();
    Button* ButtonMeant() const;
    void FollowTarget();
    Side SetLayout(const Rectangle& target, eEdge edge);
    void PlacePanel(const Side& side, glm::vec2 arrow);
    void Closed(bool fromBack);

    Ref<Group> _group;
    Ref<HoverButton> _tip;
    Ref<Rectangle> _area, _arrow, _panel;
    Ref<Label> _txtTitle, _txtBody;
    Tween _slide, _fade, _waiting;
    double _timeOpenStart = -1e9, _timeCloseStart = -1e9;
    Lifted _target, _icon;
    Ref<Rectangle> _explained; // what it points at
    eEdge _edge = eEdge::automatic;
    glm::vec2 _explainedAt{0}; // pixels
    Ref<Tooltip> _activeTooltip;
    std::function<void()> _onTooltipClosed;
    bool _callFromBack = true;
    EventToken _pressed;
};
