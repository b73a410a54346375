/*
 * Takes one kind of backend call from its values to its answer. Each Call with a callback puts it
 * in _onLoaded and gives named parameters to Start, which passes them to the one carrier that all
 * rows share. The result returns through OnServerLoaded, which replaces the kept reply before it
 * runs the callback. The getters read that reply until the next result replaces it.
 */
#include "data/DServerApi.h"
#include "core/device/Telemetry.h"
#include "core/values/StringUtil.h"
#include <fmt/format.h>

static DServerApi::Carrier& TheCarrier()
{
    // Never destroyed, so calls made while the program's statics are being torn down still find
    // it.
    static auto& carrier = *new DServerApi::Carrier;
    return carrier;
}

void DServerApi::SetCarrier(Carrier carrier)
{
    TheCarrier() = std::move(carrier);
}

void DServerApi::Start(Json::Object parameters, Result result) const
{
    // Without a carrier the result runs before this returns. Ask then calls a second time and
    // hands that failure to its caller.
    if (TheCarrier())
        TheCarrier()(*this, std::move(parameters), std::move(result));
    else if (result)
        result(nullptr, FIRST_SESSION_INIT_REQUIRED);
}

void DServerApi::Call(delegateLoaded onLoaded, Json::List values) const
{
    _onLoaded = std::move(onLoaded);
    // With two required names and one optional, two or three values pass.
    if (values.size() < paramters.size() || values.size() > paramters.size() + optionalParamters.size()) return;
    Json::Object parameters;
    for (std::size_t i = 0; i < values.size(); ++i) {
        const bool isRequired = i < paramters.size();
        // Optional names count on from the required ones: after two of those, the value at index 2
        // gets optionalParamters[0].
        parameters.emplace_back(isRequired ? paramters[i] : optionalParamters[i - paramters.size()],
                                std::move(values[i]));
    }
    Start(std::move(parameters), [this](const Json* value, int error) { OnServerLoaded(value, error); });
}

void DServerApi::Call(delegateLoaded onLoaded, Json::Object parameters) const
{
    _onLoaded = std::move(onLoaded);
    Start(std::move(parameters), [this](const Json* value, int error) { OnServerLoaded(value, error); });
}

void DServerApi::Call(Json::Object parameters) const
{
    Start(std::move(parameters), {});
}

void DServerApi::HearNext(delegateLoaded onLoaded) const
{
    _onLoaded = std::move(onLoaded);
}

void DServerApi::OnServerLoaded(const Json* value, int error) const
{
    // A sole member that is an object is taken for a wrapper: {"a": {"status": "OK"}} is kept as
    // {"status": "OK"}.
    const bool isWrapped = value && value->Members().size() == 1 && value->Members().front().second.IsObject();
    Json loaded = !value ? Json() : isWrapped ? value->Members().front().second : *value;
    _hasLoaded = value;
    _loaded = std::move(loaded);
    // The callback leaves its place before it runs, so it can Call again from inside, as Ask does,
    // without its new callback being lost.
    if (delegateLoaded onLoaded = std::exchange(_onLoaded, {})) onLoaded(*this, error);
}

bool DServerApi::isOk() const
{
    // A status that is missing or no text counts as not OK.
    const std::string* status = _hasLoaded ? _loaded["status"].As<std::string>() : nullptr;
    return status && StringUtil::IsEqualIgnoreCase(*status, "OK");
}

bool DServerApi::ContainsKey(std::string_view key) const
{
    return _hasLoaded && _loaded.Find(key);
}

const Json& DServerApi::GetItem(std::string_view key) const
{
    if (!ContainsKey(key)) LogMissing(key);
    return std::as_const(_loaded)[key];
}

Json::List DServerApi::GetList(std::string_view key) const
{
    if (!ContainsKey(key)) return LogMissing(key), Json::List();
    const Json& value = std::as_const(_loaded)[key];
    if (value.IsList()) return value.Items();
    Log(fmt::format("[Invalid Format] Server ID: {} | Key: {}", id, key));
    return {value};
}

bool DServerApi::IsSentLater(int error) const
{
    const bool wasUnheard = ZorvErrorCodeUtil::IsOffline(error) || error == SERVER_UNDER_MAINTENANCE;
    return wasUnheard && cacheOffline != eCacheOffline::Never;
}

std::vector<std::string> DServerApi::Keys() const
{
    std::vector<std::string> keys;
    for (const auto& [key, value] : std::as_const(_loaded).Members()) keys.push_back(key);
    return keys;
}

void DServerApi::Log(std::string_view text)
{
    Telemetry::Get().Log(text);
}

void DServerApi::LogMissing(std::string_view key) const
{
    Log(fmt::format("[Missing Key] Server ID: {} | Key: {}", id, key));
}

void DServerApi::LogKind(std::string_view key, std::string_view expected) const
{
    // Indexed by the number of Json::Type, so the order must follow that enum. Null has returned
    // before this is read.
    static constexpr std::string_view kinds[] = {"", "Boolean", "Int64", "Double", "String", "List", "Dictionary"};
    const Json::Type type = std::as_const(_loaded)[key].GetType();
    if (type == Json::Type::Null) return Log(fmt::format("[Null Key] Server ID: {} | Key: {}", id, key));
    Log(fmt::format("[Invalid Key Type] Server ID: {} | Key: {} | Expected Type: {} | Returned Type: {}", id, key,
                    expected, kinds[int(type)]));
}
