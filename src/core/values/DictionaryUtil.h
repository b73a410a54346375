#pragma once
#include "engine/base/Json.h"
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Reads typed values out of replies. Nothing here throws: what is missing or doesn't convert reads as the caller's
// default. Numbers, flags and numeric texts convert into each other; enumerations are read by number only.
class DictionaryUtil {
public:
    template <class T> static T Get(const Json& source, std::string_view key, const T& otherwise = {})
    {
        const Json* value = key.empty() ? nullptr : source.Find(key);
        return value ? ConvertType(*value, otherwise) : otherwise;
    }

    template <class T> static T Get(const Json& source, int index, const T& otherwise = {})
    {
        const Json::List& items = source.Items();
        return index < 0 || std::size_t(index) >= items.size() ? otherwise
                                                               : ConvertType(items[std::size_t(index)], otherwise);
    }

    // The default when there is no list. One bad element reads as the element's default and spoils nothing else.
    template <class T> static std::vector<T> GetArray(const Json& source, std::string_view key,
                                                      const std::vector<T>& otherwise = {},
                                                      const T& otherwiseElement = {})
    {
        const Json& value = source[key];
        if (key.empty() || !value.IsList()) return otherwise;
        std::vector<T> array;
        for (const Json& item : value.Items()) array.push_back(ConvertType(item, otherwiseElement));
        return array;
    }

    // The objects live as long as the source.
    static const Json* GetObject(const Json& source, std::string_view key); // none when it is anything else
    // The objects of a list; an empty array for a single object, none for anything else.
    static std::optional<std::vector<const Json*>> GetObjectArray(const Json& source, std::string_view key);

    template <class T> static T ConvertType(const Json& value, const T& otherwise)
    {
        if constexpr (std::is_same_v<T, Json>) {
            return value;
        } else {
            // A text that is null is there, and absent.
            if (std::is_same_v<T, std::string> && value.IsNull()) return {};
            return value.To<T>().value_or(otherwise);
        }
    }
};
