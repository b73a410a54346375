#pragma once
#include "engine/scene/Object.h"
#include <functional>
#include <glm/glm.hpp>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// What a layout file says about one element, as one of its components reads it. Every Read takes the value over if it
// is written and says whether it was; an attribute that no component reads is an error, so always read all of yours.
class LayoutNode {
public:
    bool Read(std::string_view name, std::string& value) const;
    bool Read(std::string_view name, bool& value) const; // true, false
    bool Read(std::string_view name, int& value) const;
    bool Read(std::string_view name, float& value) const;     // a number or a length named in the style sheet
    bool Read(std::string_view name, glm::vec2& value) const; // one number counts for both
    bool Read(std::string_view name, glm::vec4& value) const; // four sides: left, top, right, bottom; or one for all
    bool ReadColor(std::string_view name, glm::vec4& color) const;         // "#RRGGBB", or named in the style sheet
    bool ReadAlignment(std::string_view name, glm::vec2& alignment) const; // "left top": 0 is left and bottom

    template <class T>
    bool Read(std::string_view name, T& value, std::initializer_list<std::pair<std::string_view, T>> choices) const
    {
        std::string text;
        if (!Read(name, text)) return false;
        for (const auto& [word, choice] : choices)
            if (word == text) return value = choice, true;
        Fail(std::string(name) + " can't be \"" + text + "\"");
    }
    bool ReadWords(std::string_view name, std::vector<std::string>& words) const;
    glm::vec4 ColorNamed(const std::string& text) const; // "gold", "#E2B75C" or "gold 80%"

    // An element named by its path from this one; "../" goes up. It is found when the whole layout stands, and a
    // missing one fails. T is Object or a component class.
    template <class T> void Link(std::string_view name, Ref<T>& target) const
    {
        LinkLater(name, [&target](Object& found) {
            if constexpr (std::is_same_v<T, Object>)
                target = found;
            else
                target = found.Get<T>();
            return bool(target);
        });
    }

    // Ends the building of the layout, with its file and line.
    [[noreturn]] void Fail(const std::string& why) const;

    struct Source;
    explicit LayoutNode(Source& source, std::string_view component = {}) : _source(source), _component(component) {}

private:
    bool ReadNumbers(std::string_view name, float* values, std::initializer_list<int> counts, int& count) const;
    void LinkLater(std::string_view name, std::function<bool(Object&)> take) const;
    Source& _source;
    std::string_view _component; // "Component.attribute" is for this one alone
};
