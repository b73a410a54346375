#pragma once
#include "engine/canvas/CanvasComponent.h"
#include "engine/canvas/Graphic.h"
#include "engine/controls/InputEvents.h"
#include "engine/scene/Tween.h"
#include <functional>

// How arrows and sticks leave a control.
struct Navigation {
    enum class Mode { None, Horizontal, Vertical, Automatic, Explicit };
    Mode mode = Mode::Automatic;                 // the nearest control in that direction
    Ref<class Selectable> left, up, right, down; // for Explicit; for Automatic they go before the nearest
};

// A control: it can be selected, shows its state on a graphic, and leads on to its neighbours. Disabled, it takes no
// hits and can't be selected; not interactable, it looks disabled, still takes the pointer and does nothing.
class Selectable : public CanvasComponent,
                   public HoverHandler,
                   public PressHandler,
                   public SelectHandler,
                   public MoveHandler {
public:
    enum class State { Normal, Highlighted, Pressed, Selected, Disabled };
    enum class Transition { None, Color };
    struct Colors { // multiply the graphic's own; above 1 brightens shapes
        glm::vec4 normal{1}, highlighted{1.12f, 1.12f, 1.12f, 1}, pressed{0.86f, 0.86f, 0.86f, 1};
        glm::vec4 selected{1.06f, 1.06f, 1.06f, 1};
        double fade = 0.1;
    };

    bool IsInteractable() const; // itself and all groups above
    void SetInteractable(bool interactable);
    Graphic* TargetGraphic() const { return _target.Get(); }
    void SetTargetGraphic(Graphic* graphic);
    void SetTransition(Transition transition);
    void SetColors(const Colors& colors);
    void SetMarksSelection(bool marks); // with a ring, when arrows or sticks selected it

    const Navigation& GetNavigation() const { return _navigation; }
    void SetNavigation(const Navigation& navigation) { _navigation = navigation; }
    Selectable* Neighbour(Direction direction) const;       // as its navigation says
    Selectable* FindInDirection(Direction direction) const; // the nearest control there

    void Select(); // unless it is disabled
    bool IsSelected() const;
    State CurrentState() const;
    static const std::vector<Selectable*>& All(); // enabled ones
    // Where arrows and sticks lead besides, for instance only within an open dialog. Without it, everywhere.
    static void SetReach(std::function<bool(const Selectable& control)> isReachable);

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnMove(Direction direction) override;

protected:
    virtual void ShowState(State state, bool atOnce);
    void RefreshState(bool atOnce = false);
    void ShowPressed(bool pressed); // for a submit by key

private:
    void ShowColors(State state, bool atOnce);

    Ref<Graphic> _target;
    Navigation _navigation;
    Transition _transition = Transition::Color;
    Colors _colors;
    bool _isInteractable = true, _marksSelection = true;
    Fresh<bool> _isHovered, _isPressed, _isShownPressed;
    Fresh<bool> _isByPointer; // selected by it: then it needs no sign
    Fresh<State> _shown;
    Tween _tint, _sink, _fade;
};
