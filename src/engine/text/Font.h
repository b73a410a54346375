#pragma once
#include "engine/text/FontFace.h"

enum class FontWeight { Regular, Bold, Black };

// The typeface of the interface: a face for every weight, and for each those that help out with other scripts. The
// style sheet names their files.
class Font {
public:
    static void CheckFiles(); // throws for a font that isn't installed, and names the package that brings it
    static const FontFace& Face(FontWeight weight, bool italic = false);
    // The first of them that has the character; the main one when none has.
    static const FontFace& FaceFor(char32_t character, FontWeight weight, bool italic);
    static constexpr float lineHeight = 1.2f; // of the font size, in all weights and scripts
};
