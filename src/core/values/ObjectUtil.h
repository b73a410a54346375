#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

// Texts and members of things that may be missing.
class ObjectUtil {
public:
    static constexpr std::string_view nullString = "null";

    static std::string ToSafeString(const std::optional<std::string>& text)
    {
        return text ? *text : std::string(nullString);
    }

    // The text that the selector takes from the object, if it finds one.
    template <class T, class Select> static std::string ToSafeString(const T* object, Select textOf)
    {
        return object ? ToSafeString(std::optional<std::string>(std::invoke(textOf, *object)))
                      : std::string(nullString);
    }

    // None when there is no object.
    template <class T, class Select> static auto SafeSelect(const T* object, Select select)
    {
        using Selected = std::remove_cvref_t<std::invoke_result_t<Select, const T&>>;
        return object ? std::optional<Selected>(std::invoke(select, *object)) : std::nullopt;
    }
};
