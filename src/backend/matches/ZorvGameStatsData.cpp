/*
 * Holds the overall counters and streaks of a player, one record for each kind of match and their
 * total. It is filled from a reply of the backend or from the stored text, and AddGameStats then
 * counts finished matches on top. An empty category means that its figures aren't known, which
 * differs from a category full of zeros: it isn't counted in, adds nothing to the total and stays
 * empty through Write and Read.
 */
#include "backend/matches/ZorvGameStatsData.h"
#include "core/values/DictionaryUtil.h"

ZorvGameStatsData::ZorvGameStatsData(const Json& reply)
    : _winStreak(DictionaryUtil::Get<int>(reply, "winStreak")),
      _lossStreak(DictionaryUtil::Get<int>(reply, "lossStreak")),
      _gamesCompleted(DictionaryUtil::Get<int>(reply, "gamesCompleted")),
      _gamesWon(DictionaryUtil::Get<int>(reply, "gamesWon"))
{
    const std::pair<std::string_view, Category*> kinds[] = {
        {"Single Player", &_singleplayer},
        {"Pass and Play", &_passAndPlay},
        {"Multiplayer (With Friends)", &_playFriends},
        {"Multiplayer (With Strangers)", &_online},
        {"Multiplayer (Automatch)", &_automatch},
    };
    // The members start out as known and zero, so they are emptied first; a kind that the reply
    // leaves out then stays unknown.
    for (const auto& [name, category] : kinds) category->reset();
    _scenario.reset();
    for (const auto& [key, value] : reply["gametypes"].Members()) {
        if (!value.IsObject()) continue;
        auto read = ZorvGameCategoryStatsData::FromReply(value);
        // The kind is recognized by the category name inside the entry, not by the entry's key.
        // Entries with other names are dropped.
        for (const auto& [name, category] : kinds)
            if (name == read.Category()) *category = read;
    }
    // Scenario figures come in a list of their own, where the single player entry carries the same
    // category name as in the other list. If several entries match, the last one stays.
    for (const auto& [key, value] : reply["scenarios"].Members())
        if (value.IsObject() && value["category"] == Json("Single Player"))
            _scenario = ZorvGameCategoryStatsData::FromReply(value);
    AddUp();
}

void ZorvGameStatsData::AddGameStats(const Player& player, eGameSetupType gameSetup, bool isWin)
{
    ++_gamesCompleted;
    _gamesWon += isWin;
    // A result ends the opposite streak: a win after three losses makes the win streak 1 and the
    // loss streak 0.
    _winStreak = isWin ? _winStreak + 1 : 0;
    _lossStreak = isWin ? 0 : _lossStreak + 1;
    Category* category = Find(gameSetup);
    // Find may return null for the setup or point to an unknown category, so both are checked. The
    // overall counters above have counted the match by then, but the total below leaves it out.
    if (!category || !*category) return;
    (*category)->AddGameStats(player, isWin);
    AddUp();
}

void ZorvGameStatsData::AddUp()
{
    // The total is built anew from the known categories, so calling this repeatedly doesn't count
    // anything twice.
    std::vector<const ZorvGameCategoryStatsData*> parts;
    for (const Category* part : {&_singleplayer, &_passAndPlay, &_playFriends, &_online, &_automatch, &_scenario})
        if (*part) parts.push_back(&**part);
    _total = ZorvGameCategoryStatsData(parts);
}

// Hosting and joining count as the same kind. The pointer leads to the member itself, so the
// caller changes the record in place.
ZorvGameStatsData::Category* ZorvGameStatsData::Find(eGameSetupType gameSetup)
{
    switch (gameSetup) {
    case eGameSetupType::onlineHost:
    case eGameSetupType::onlineJoin:
        return &_online;
    case eGameSetupType::friendsHost:
    case eGameSetupType::friendsJoin:
        return &_playFriends;
    case eGameSetupType::localSingle:
        return &_singleplayer;
    case eGameSetupType::localGroup:
        return &_passAndPlay;
    case eGameSetupType::localScenario:
        return &_scenario;
    case eGameSetupType::automatchHost:
    case eGameSetupType::automatchJoin:
        return &_automatch;
    default:
        return nullptr;
    }
}

std::string ZorvGameStatsData::Write() const
{
    // An unknown category is written as a value that is no object, which Read turns back into an
    // unknown one.
    auto write = [](const Category& category) { return category ? category->Write() : Json(); };
    Json text;
    text["_winStreak"] = _winStreak;
    text["_lossStreak"] = _lossStreak;
    text["_gamesCompleted"] = _gamesCompleted;
    text["_gamesWon"] = _gamesWon;
    text["_singleplayer"] = write(_singleplayer);
    text["_scenario"] = write(_scenario);
    text["_passAndPlay"] = write(_passAndPlay);
    text["_playFriends"] = write(_playFriends);
    text["_online"] = write(_online);
    text["_automatch"] = write(_automatch);
    text["_total"] = _total.Write();
    return text.Write();
}

ZorvGameStatsData ZorvGameStatsData::Read(std::string_view text)
{
    ZorvGameStatsData found;
    const Json stored = Json::TryRead(text).value_or(Json());
    // The default record has all six categories known and at zero, so matches can be counted in
    // them from the start.
    if (!stored.IsObject()) return found;
    auto count = [&](std::string_view key) { return stored[key].To<int>().value_or(0); };
    auto category = [&](std::string_view key) {
        return stored[key].IsObject() ? Category(ZorvGameCategoryStatsData::Read(stored[key])) : std::nullopt;
    };
    found._winStreak = count("_winStreak");
    found._lossStreak = count("_lossStreak");
    found._gamesCompleted = count("_gamesCompleted");
    found._gamesWon = count("_gamesWon");
    found._singleplayer = category("_singleplayer");
    found._scenario = category("_scenario");
    found._passAndPlay = category("_passAndPlay");
    found._playFriends = category("_playFriends");
    found._online = category("_online");
    found._automatch = category("_automatch");
    // The total is taken as stored, not added up; the next match counted in a known category
    // rebuilds it.
    found._total = ZorvGameCategoryStatsData::Read(stored["_total"]);
    return found;
}
