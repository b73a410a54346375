#pragma once
#include "ui/elements/UIComponent.h"

class Image;
class Label;
class Sprite;

// The piece over a territory: its sign in the owner's colour, with the number of units on it.
class GameMapPuck final : public UIComponent {
public:
    Image& Background() const { return *_background; }
    void SetBackground(Sprite* sprite);
    void SetBackgroundColor(const glm::vec4& color); // its opacity stays
    void SetBackgroundOpacity(float value);

    Label& UnitsLabel() const { return *_unitsLabel; }
    void SetUnits(std::string_view units);
    void SetUnits(int units);
    void SetUnitsColor(const glm::vec4& color);
    void SetUnitsFontSize(float size);
    void SetUnitsFontScale(float scale);
    void SetRing(float scale); // around the piece; 0 is none

    void Read(const LayoutNode& settings) override;

private:
    Ref<Image> _background;
    Ref<Label> _unitsLabel;
    Ref<Object> _ring;
};
