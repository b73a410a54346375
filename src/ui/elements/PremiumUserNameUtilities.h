#pragma once
#include <glm/vec4.hpp>

class FontMaterial;
class Label;

// Names in gold, and back to plain ones: rows of lists show one player after the other.
class PremiumUserNameUtilities {
public:
    static FontMaterial* DefaultMaterial() { return _defaultMaterial; } // of the lobby's names; none elsewhere
    static void SetDefaultMaterial(FontMaterial* material) { _defaultMaterial = material; }

    static void MakeGolden(Label& text);
    static void MakeGolden(Label& text, const glm::vec4& underlay);
    static void MakeGoldenRichTextTag(Label& text); // the material stays; all tags in the text go
    static void RevertToDefault(Label& text);
    static void RevertToDefault(Label& text, FontMaterial& material);

private:
    static inline FontMaterial* _defaultMaterial = nullptr;
};
