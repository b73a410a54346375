#pragma once
#include "engine/base/Json.h"

// Plain records to and from JSON. A record lists its fields once, in order, under their stored names:
//   struct Item {
//       std::string id;
//       int count = 1;
//       void Fields(auto& field) { field("_id", id), field("_count", count); }
//   };
//   std::string text = JsonRecord::ToJson(item).Write();
//   std::optional<Item> item = JsonRecord::From<Item>(Json::Read(text));
// Fields are flags, numbers, texts, enumerations (as their numbers), Json, other records, and optionals and vectors of
// these.
namespace JsonRecord {
struct Writer;

template <class T>
concept IsRecord = std::is_class_v<T> && requires(T record, Writer writer) { record.Fields(writer); };

template <class T> Json ToJson(const T& value);
template <class T> Json ToJson(const std::vector<T>& values);
template <class T> Json ToJson(const std::optional<T>& value);

// None when the value is no object. A field that is missing or doesn't convert keeps its default.
template <IsRecord T> std::optional<T> From(const Json& json);

template <class T> void Read(const Json& json, T& value);
template <class T> void Read(const Json& json, std::vector<T>& values);
template <class T> void Read(const Json& json, std::optional<T>& value);

struct Writer {
    Json::Object members;
    template <class T> void operator()(std::string_view name, const T& value)
    {
        members.emplace_back(std::string(name), ToJson(value));
    }
};

struct Reader {
    const Json& source;
    template <class T> void operator()(std::string_view name, T& value)
    {
        if (const Json* found = source.Find(name)) Read(*found, value);
    }
};

template <class T> Json ToJson(const T& value)
{
    if constexpr (IsRecord<T>) {
        Writer writer;
        const_cast<T&>(value).Fields(writer); // the one list of fields serves both ways; a writer only reads
        return Json(std::move(writer.members));
    } else if constexpr (std::is_enum_v<T>) {
        return Json(std::underlying_type_t<T>(value));
    } else {
        return Json(value);
    }
}

template <class T> Json ToJson(const std::vector<T>& values)
{
    Json::List items;
    for (const T& value : values) items.push_back(ToJson(value));
    return Json(std::move(items));
}

template <class T> Json ToJson(const std::optional<T>& value)
{
    return value ? ToJson(*value) : Json();
}

template <class T> void Read(const Json& json, T& value)
{
    if constexpr (std::is_same_v<T, Json>) {
        value = json;
    } else if constexpr (IsRecord<T>) {
        Reader reader{json};
        value.Fields(reader);
    } else if (auto read = json.To<T>()) {
        value = std::move(*read);
    }
}

template <class T> void Read(const Json& json, std::vector<T>& values)
{
    if (!json.IsList()) return;
    values.clear();
    for (const Json& item : json.Items()) Read(item, values.emplace_back());
}

template <class T> void Read(const Json& json, std::optional<T>& value)
{
    value.reset();
    if (!json.IsNull()) Read(json, value.emplace());
}

template <IsRecord T> std::optional<T> From(const Json& json)
{
    if (!json.IsObject()) return {};
    std::optional<T> record(std::in_place);
    Read(json, *record);
    return record;
}
} // namespace JsonRecord
