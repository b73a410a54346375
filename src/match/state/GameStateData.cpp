/*
 * Holds the values of a match text under their packed keys, such as "[250]", and turns them into
 * numbers on request. Input that doesn't read ends in a GameStateError here; the templates of the
 * header either let it through, as GetArray does, or log it and give a default, as the Get of a
 * single value does.
 */
#include "match/state/GameStateData.h"
#include "core/values/IntUtil.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "match/state/GameState.h"
#include <fmt/format.h>

namespace {
template <class Number> Number ReadInteger(std::string_view text)
{
    Number number = 0;
    // An empty value skips the parsing and stays 0; anything else that doesn't parse throws.
    if (!text.empty() && !IntUtil::TryParseInt(text, number))
        throw GameStateError(fmt::format("\"{}\" in a match text is no whole number", text));
    return number;
}
} // namespace

void GameStateData::Add(std::string key, Values values)
{
    auto [entry, isNew] = _values.try_emplace(std::move(key), std::move(values));
    // On a duplicate the first values stay. The message takes the key from the entry, since key
    // itself may have been moved from.
    if (!isNew) throw GameStateError(fmt::format("The key {} stands twice in a match text", entry->first));
}

void GameStateData::Set(eVariable key, Values values)
{
    _values.insert_or_assign(GameState::GetVariable(key), std::move(values));
}

const GameStateData::Values& GameStateData::Get(eVariable key) const
{
    if (const Values* values = Find(key)) return *values;
    throw GameStateError(fmt::format("The key {} is missing in a match text", GameState::GetVariable(key)));
}

const GameStateData::Values* GameStateData::Find(eVariable key) const
{
    auto found = _values.find(GameState::GetVariable(key));
    return found == _values.end() ? nullptr : &found->second;
}

template <> int GameStateData::Convert<int>(std::string_view text)
{
    return ReadInteger<int>(text);
}

template <> int64_t GameStateData::Convert<int64_t>(std::string_view text)
{
    return ReadInteger<int64_t>(text);
}

template <> float GameStateData::Convert<float>(std::string_view text)
{
    if (text.empty()) return 0;
    if (auto number = NumberText::ReadFloat(text, NumberText::Groups::Accepted)) return *number;
    throw GameStateError(fmt::format("\"{}\" in a match text is no number", text));
}

// The value is empty when the key was missing or had no values, for Get fills it just before
// converting.
void GameStateData::LogFailure(const GameStateError& failure, eVariable key, const std::string& value,
                               std::string_view type)
{
    Log::Error(failure.what());
    Log::Error(fmt::format("Failed to convert game state value | Variable: {} | String: {} | Values: {} | Type: {}",
                           EnumUtil::ToString(key), GameState::GetVariable(key), value, type));
}
