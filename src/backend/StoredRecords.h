/*
 * Keeps single records and lists of them under preference keys as JSON texts, where a record that
 * can't be read or converted loads as a default T, and a list that can't is logged with its key
 * and loads empty.
 */
#pragma once
#include "core/settings/CachedPrefs.h"
#include "core/values/JsonArrayUtility.h"
#include "engine/base/Log.h"

// What services keep in the preferences as JSON texts. What is missing or broken reads as nothing.
namespace StoredRecords {
template <class T> T LoadRecord(std::string_view key)
{
    const std::optional<Json> stored = Json::TryRead(CachedPrefs::Get(key, ""));
    return stored ? JsonRecord::From<T>(*stored).value_or(T()) : T();
}

template <class T> void SaveRecord(std::string_view key, const T& record)
{
    CachedPrefs::Set(key, JsonRecord::ToJson(record).Write());
}

template <class T> std::vector<T> LoadList(std::string_view key)
{
    const std::string text = CachedPrefs::Get(key, "");
    try {
        // An empty text skips the parser, so it gives no warning.
        if (!text.empty()) return JsonArrayUtility::FromJsonWrapped<T>(text);
    } catch (const JsonError& failure) {
        Log::Warning(std::string(key) + " can't be read: " + failure.what());
    }
    return {};
}

template <class T> void SaveList(std::string_view key, const std::vector<T>& list)
{
    CachedPrefs::Set(key, JsonArrayUtility::ToJson(list));
}
} // namespace StoredRecords
