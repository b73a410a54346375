#pragma once
#include "engine/canvas/Label.h"

// The outline of texts: their own, and a wider copy of the glyphs behind them.
class TextLabelExtentions {
public:
    // These change the font material, and so every label that shares it.
    static void SetFontOutline(Label& label, float width, const glm::vec4& color); // width 0 to 1
    static void SetFontOutlineColor(Label& label, const glm::vec4& color);
    // The name on a plate in the player's colour: white letters stand out on a white one, too.
    static void SetNameOutlineColor(Label& label, const glm::vec4& color);
    static void SetFontOutlineEnabled(Label& label, bool enabled);
    static glm::vec4 GetFontOutlineColor(const Label& label) { return label.Material().Get().underlayColor; }
    static float GetFontOutlineWidth(const Label& label) { return label.Material().Get().underlaySpread * 0.5f; }
    static bool GetFontOutlineEnabled(const Label& label) { return label.Material().Get().hasUnderlay; }

    // These change this label alone.
    static void SetUnderlayEnabled(Label& label, bool enabled) { label.OwnMaterial().SetUnderlay(enabled); }
    static void SetUnderlayColor(Label& label, const glm::vec4& color) { label.OwnMaterial().SetUnderlayColor(color); }
    static void SetUnderlayWidth(Label& label, float width) { label.OwnMaterial().SetUnderlaySpread(width); }

    // A copy, for labels that are to look alike; without a source one that looks like plain text.
    static std::unique_ptr<FontMaterial> CreateMaterialInstance(const FontMaterial* source);
};
