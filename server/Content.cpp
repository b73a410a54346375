#include "server/Content.h"
#include "engine/base/Log.h"
#include "server/Services.h"
#include <ctime>
#include <fmt/format.h>
#include <stdexcept>
#include <toml++/toml.h>

namespace {
constexpr int secondsBetweenLooks = 2;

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
        return int64_t(timegm(&parts)) - (moment.offset ? moment.offset->minutes * 60 : 0);
    }
    return {};
}
} // namespace

Content::Content(std::string folder) : _folder(std::move(folder))
{
    if (!std::filesystem::is_directory(_folder)) throw std::runtime_error("There is no folder " + _folder);
}

const Json& Content::operator[](const std::string& name)
{
    File& file = _files[name];
    int64_t now = Services::Now();
    if (now - file.looked >= secondsBetweenLooks) {
        file.looked = now;
        Read(name, file);
    }
    return file.values;
}

void Content::Read(const std::string& name, File& file)
{
    const std::string path = _folder + "/" + name + ".toml";
    std::error_code missing;
    auto written = std::filesystem::last_write_time(path, missing);
    if (!missing && written == file.written) return;
    file.written = written;
    try {
        file.values = ToJson(toml::parse_file(path));
    } catch (const toml::parse_error& failure) {
        Log::Error(fmt::format("{}:{}: {}", path, failure.source().begin.line, failure.description()));
    }
}
