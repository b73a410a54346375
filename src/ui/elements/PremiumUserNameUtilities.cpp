/*
 * Turns a label gold by giving it the one shared gold font material, or by wrapping its text in a
 * tag that names that material. Reverting swaps a plain material back in, the default one only if
 * it has been set.
 */
#include "ui/elements/PremiumUserNameUtilities.h"
#include "engine/canvas/Label.h"
#include "engine/text/Literal.h"

namespace {
FontMaterial& Golden()
{
    static FontMaterial& golden = *FontMaterial::Find("gold");
    return golden;
}
} // namespace

void PremiumUserNameUtilities::MakeGolden(Label& text)
{
    if (&text.Material() != &Golden()) text.SetMaterial(Golden());
}

void PremiumUserNameUtilities::MakeGolden(Label& text, const glm::vec4& underlay)
{
    MakeGolden(text);
    // The label's own material takes the colour, so the gold that other labels share keeps its
    // underlay.
    text.OwnMaterial().SetUnderlayColor(underlay);
}

void PremiumUserNameUtilities::MakeGoldenRichTextTag(Label& text)
{
    const std::string name = text.VisibleText();
    text.SetReadsTags(true);
    text.SetText("<material=" + Golden().Name() + ">" + Literal(name) + "</material>");
}

void PremiumUserNameUtilities::RevertToDefault(Label& text)
{
    if (_defaultMaterial) RevertToDefault(text, *_defaultMaterial);
}

void PremiumUserNameUtilities::RevertToDefault(Label& text, FontMaterial& material)
{
    if (&text.Material() != &material) text.SetMaterial(material);
}
