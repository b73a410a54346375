/*
 * Sets outline and underlay together on a label's font material, so that both show the same
 * colour. SharedMaterial picks the material to change: the label's own in place of the common
 * plain one, else the one it already uses.
 */
#include "ui/elements/TextLabelExtentions.h"
#include "core/values/ColorUtil.h"
#include "engine/base/Maths.h"

// A label without a preset uses the one that all plain labels share: that one stays as it is.
static FontMaterial& SharedMaterial(Label& label)
{
    if (&label.Material() == &FontMaterial::Plain()) return label.OwnMaterial();
    return const_cast<FontMaterial&>(label.Material());
}

void TextLabelExtentions::SetFontOutline(Label& label, float width, const glm::vec4& color)
{
    width = Maths::Clamp(width, 0, 1);
    FontMaterial& material = SharedMaterial(label);
    // The outline's colour is rounded to steps of 1/255: 0.25 becomes 64/255. The underlay below
    // gets it unrounded.
    material.SetOutline(width, glm::vec4(glm::round(color * 255.0f)) / 255.0f);
    material.SetUnderlay(true);
    material.SetUnderlayColor(color);
    // The spread is twice the width, and GetFontOutlineWidth halves it again: 0.3 gives 0.6 and
    // reads back as 0.3. From 0.5 on the spread stays at 1, so wider outlines read back as 0.5.
    material.SetUnderlaySpread(Maths::Clamp(2 * width, 0, 1));
}

void TextLabelExtentions::SetFontOutlineColor(Label& label, const glm::vec4& color)
{
    FontMaterial& material = SharedMaterial(label);
    material.SetOutline(material.Get().outlineWidth, color);
    material.SetUnderlayColor(color);
}

void TextLabelExtentions::SetNameOutlineColor(Label& label, const glm::vec4& color)
{
    constexpr float palest = 0.35f;
    SetFontOutlineColor(label, Maths::Brightness(color) > palest ? ColorUtil::Darken(color, 0.7f) : color);
}

void TextLabelExtentions::SetFontOutlineEnabled(Label& label, bool enabled)
{
    SharedMaterial(label).SetUnderlay(enabled);
}

std::unique_ptr<FontMaterial> TextLabelExtentions::CreateMaterialInstance(const FontMaterial* source)
{
    const FontMaterial& original = source ? *source : FontMaterial::Plain();
    return std::make_unique<FontMaterial>(original.Name() + " (Instance)", original.Get());
}
