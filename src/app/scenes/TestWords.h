#pragma once
#include "engine/scene/Object.h"
#include <string>

// The words of the test pages in a few languages: "{attack}" in a text is filled in.
class TestWords {
public:
    static void SetLanguage(std::string language); // en, tr, ru or zh
    static std::string Fill(std::string text);
    static void Translate(Object& object); // all texts there and below
};
