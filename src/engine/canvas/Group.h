#pragma once
#include "engine/canvas/CanvasComponent.h"

// What holds for an element and everything below it: transparency, and whether it takes input.
class Group final : public CanvasComponent {
public:
    float Alpha() const { return _alpha; } // multiplies downward
    void SetAlpha(float alpha);
    bool IsInteractable() const { return _isInteractable; } // false: all controls below look disabled and do nothing
    void SetInteractable(bool interactable) { _isInteractable = interactable; }
    bool BlocksInput() const { return _blocksInput; } // false: the pointer goes through; holds at alpha 0 too
    void SetBlocksInput(bool blocks);
    bool IgnoresAbove() const { return _ignoresAbove; } // of the groups above, none counts

    // What the groups at and above an object say together.
    static float AlphaAt(const Object& object);
    static bool IsInteractableAt(const Object& object);
    static bool BlocksInputAt(const Object& object);

    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void Disabled() override;

private:
    float _alpha = 1;
    bool _isInteractable = true, _blocksInput = true, _ignoresAbove = false;
};
