#pragma once
#include "engine/canvas/Style.h"
#include "engine/text/FontMaterial.h"
#include <initializer_list>
#include <map>
#include <memory>
#include <vector>

// What stands in the style sheet.
struct StyleSheet {
    struct FontFile {
        FontWeight weight = FontWeight::Regular;
        bool isItalic = false;
        std::string path;
        int index = 0; // in a collection
        std::string package;
    };
    template <class T> using Named = std::map<std::string, T, std::less<>>;

    Named<glm::vec4> colors;
    Named<float> lengths;
    Named<TextStyle> texts;
    Named<ShapeStyle> shapes;
    Named<std::unique_ptr<FontMaterial>> materials;
    std::vector<FontFile> fonts; // the first of a weight is its main face, the others help out

    static StyleSheet& Now();
    static const std::initializer_list<std::pair<std::string_view, FontWeight>> weights;
};
