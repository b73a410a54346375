/*
 * Turns an operator's TOML files into Json and serves them in the current language. All files are
 * parsed once at the start, only to stop on a broken one; the values that are served are read when
 * first asked for. Later requests check the file's time at intervals, and a change replaces the
 * parsed form and empties the translations, which are then made again one language at a time.
 */
#include "server/Content.h"
#include "data/TranslationData.h"
#include "engine/base/Log.h"
#include "server/Services.h"
#include <cstdlib>
#include <ctime>
#include <fmt/format.h>
#include <stdexcept>
#include <utility>

// What an operator has half written, such as "[[", must not end the server, as it would by an ordinary assertion.
#define TOML_ASSERT(fact) ((fact) ? void() : throw std::invalid_argument("a line isn't finished"))
#include <toml++/toml.h>

namespace {
constexpr int secondsBetweenLooks = 2;

// Tables and lists are converted by recursion, and a date with a time becomes seconds since 1970.
// A date or a time alone matches no case and becomes null.
Json ToJson(const toml::node& node)
{
    if (const auto* table = node.as_table()) {
        Json::Object object;
        for (auto&& [key, value] : *table) object.emplace_back(std::string(key.str()), ToJson(value));
        return object;
    }
    if (const auto* array = node.as_array()) {
        Json::List list;
        for (const toml::node& item : *array) list.push_back(ToJson(item));
        return list;
    }
    if (const auto* text = node.as_string()) return text->get();
    if (const auto* number = node.as_integer()) return number->get();
    if (const auto* number = node.as_floating_point()) return number->get();
    if (const auto* flag = node.as_boolean()) return flag->get();
    if (const auto* time = node.as_date_time()) {
        const toml::date_time& moment = time->get();
        std::tm parts{};
        parts.tm_year = moment.date.year - 1900;
        parts.tm_mon = moment.date.month - 1;
        parts.tm_mday = moment.date.day;
        parts.tm_hour = moment.time.hour;
        parts.tm_min = moment.time.minute;
        parts.tm_sec = moment.time.second;
        // timegm takes the parts as UTC, and the offset is then subtracted: 12:00 at +02:00 has
        // 120 minutes, so 7200 seconds come off and 10:00 UTC remains. Without an offset the time
        // counts as UTC.
        return int64_t(timegm(&parts)) - (moment.offset ? moment.offset->minutes * 60 : 0);
    }
    return {};
}

Json Parse(const std::string& path) // a broken file throws a std::runtime_error that says where
{
    try {
        return ToJson(toml::parse_file(path));
    } catch (const toml::parse_error& failure) {
        throw std::runtime_error(fmt::format("{}:{}: {}", path, failure.source().begin.line, failure.description()));
    } catch (const std::invalid_argument& failure) {
        throw std::runtime_error(path + ": " + failure.what());
    }
}

// Makes a copy in which the strings among the values went through InLanguage, at any depth. The
// keys stay as they are, since code looks values up by them.
Json WithTexts(const Json& written)
{
    if (written.IsObject()) {
        Json::Object object;
        for (const auto& [key, value] : written.Members()) object.emplace_back(key, WithTexts(value));
        return object;
    }
    if (written.IsList()) {
        Json::List list;
        for (const Json& item : written.Items()) list.push_back(WithTexts(item));
        return list;
    }
    const std::string* text = written.As<std::string>();
    return text ? Json(Content::InLanguage(*text)) : written;
}
} // namespace

Content::Content(std::string folder) : _folder(std::move(folder))
{
    if (!std::filesystem::is_directory(_folder)) throw std::runtime_error("There is no folder " + _folder);
    for (const auto& file : std::filesystem::directory_iterator(_folder))
        if (file.path().extension() == ".toml") Parse(file.path());
}

const Json& Content::operator[](const std::string& name)
{
    File& file = _files[name];
    int64_t now = Services::Now();
    // As looked starts at 0, the first request for a name reads the file at once.
    if (std::abs(now - file.looked) >= secondsBetweenLooks) { // the clock may have been set back
        file.looked = now;
        Read(name, file);
    }
    // The reference that is returned points into this map. It outlives one reload, because Read
    // moves the map to former, but the next successful reload frees it, so callers shouldn't keep
    // it.
    auto [values, isNew] = file.values.try_emplace(currentLanguage);
    if (isNew) values->second = WithTexts(file.written);
    return values->second;
}

std::string Content::InLanguage(const std::string& text)
{
    if (!text.starts_with("server_")) return text;
    if (const DTranslation* row = TranslationData::extra().Item(text)) return std::string(row->copy());
    Log::Error("There is no text " + text);
    return text;
}

void Content::Read(const std::string& name, File& file)
{
    const std::string path = _folder + "/" + name + ".toml";
    std::error_code missing;
    auto changed = std::filesystem::last_write_time(path, missing);
    if (!missing && changed == file.changed) return;
    // The time is noted before parsing, so a broken file isn't parsed and logged again until it
    // changes.
    file.changed = changed;
    try {
        file.written = Parse(path);
        // This runs only after Parse has succeeded; if it throws, both the written form and its
        // translations stay in use.
        file.former = std::exchange(file.values, {});
    } catch (const std::runtime_error& failure) {
        Log::Error(failure.what());
    }
}
