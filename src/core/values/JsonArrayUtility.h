#pragma once
#include "engine/base/JsonRecord.h"

// Lists of records as texts of the form {"items":[...]}.
class JsonArrayUtility {
public:
    template <class T> struct Wrapper {
        std::vector<T> items;
        void Fields(auto& field) { field("items", items); }
    };

    template <class T> static std::string ToJson(std::vector<T> array, bool prettyPrint = false)
    {
        return JsonRecord::ToJson(Wrapper<T>{std::move(array)})
            .Write(prettyPrint ? Json::Style::Indented : Json::Style::Compact);
    }

    // Broken text throws a JsonError; without items the list is empty.
    template <class T> static std::vector<T> FromJsonWrapped(std::string_view jsonObject)
    {
        auto wrapper = JsonRecord::From<Wrapper<T>>(Json::Read(jsonObject));
        return wrapper ? std::move(wrapper->items) : std::vector<T>();
    }

    template <class T> static std::vector<T> FromJson(std::string_view jsonArray) // the bare array
    {
        return FromJsonWrapped<T>("{ \"items\": " + std::string(jsonArray) + "}");
    }
};
