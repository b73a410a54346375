#include "match/state/GameState.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/ArrayUtil.h"
#include "core/values/BoolUtil.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "data/DGame.h"
#include "data/DMap.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchSession.h"
#include "match/modes/GameModes.h"
#include "match/players/Player.h"
#include "match/turns/GameControl.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>
#include <fmt/format.h>
#include <numeric>

using enum eGameStateVariable;

namespace {
std::string_view Flag(bool value)
{
    return BoolUtil::ToIntString(value);
}

std::string FirstValue(const GameStateData& data, eGameStateVariable key)
{
    const auto& values = data.Get(key);
    return values.empty() ? std::string() : values.front();
}

template <class E> void ReadOption(const GameStateData& data, eGameStateVariable key, E& option, E otherwise)
{
    if (data.Contains(key)) option = EnumUtil::Parse(FirstValue(data, key), otherwise);
}

template <class T> void ReadOption(const GameStateData& data, eGameStateVariable key, T& option)
{
    if (data.Contains(key)) option = data.Get<T>(key);
}
} // namespace

const std::string& GameState::GetVariable(eVariable key)
{
    static std::vector<std::string> texts(512);
    std::string& text = texts.at(std::size_t(key));
    if (text.empty()) text = fmt::format("[{}]", int(key));
    return text;
}

std::string GameState::GetVariableOld(eVariable key)
{
    return StringUtil::Replace(EnumUtil::ToString(key), "_", ".");
}

void GameState::Append(std::string& text, std::string_view value)
{
    // Each separator has two bytes, of which the first starts no other sign of this text.
    bool isClean = value.find_first_of("\xCE\xCF") == value.npos;
    text += isClean ? value : std::string_view(WithoutSeparators(value));
}

void GameState::Append(std::string& text, bool value)
{
    text += value ? "True" : "False";
}

void GameState::Append(std::string& text, float value)
{
    text += NumberText::Write(value);
}

void GameState::Append(std::string& text, int64_t value)
{
    if (value == int(value))
        text += IntUtil::ToString(int(value));
    else
        text += IntUtil::ToString(value);
}

std::string GameState::Package(const std::vector<std::string>& packages)
{
    return fmt::format("{}", fmt::join(packages, splitKeyPackage));
}

GameStateData GameState::Unpack(std::string_view text)
{
    GameStateData data;
    for (std::string_view package : StringUtil::SplitAt(text, splitKeyPackage)) {
        std::vector<std::string_view> parts = StringUtil::SplitAt(package, splitKeyValue);
        if (parts.size() < 2) continue;
        GameStateData::Values values;
        if (!parts[1].empty())
            for (std::string_view value : StringUtil::SplitAt(parts[1], splitKeyVars)) values.emplace_back(value);
        data.Add(std::string(parts[0]), std::move(values));
    }
    return data;
}

bool GameState::Contains(std::string_view text, eVariable key)
{
    return text.find(GetVariable(key)) != text.npos;
}

std::string GameState::WithoutSeparators(std::string_view text, std::string_view another)
{
    std::string clean(text);
    for (std::string_view separator : {splitKeyPackage, splitKeyValue, splitKeyVars, another})
        if (!separator.empty()) clean = StringUtil::Replace(std::move(clean), separator, "?");
    return clean;
}

const DMap* GameState::FindMap(const std::string& text)
{
    int number;
    return IntUtil::TryParseInt(text, number) ? DMap::GetMap(number) : GameData::map().Item(text);
}

int GameState::ReadCount(std::string_view text)
{
    return std::clamp(IntUtil::ParseInt(text), -mostCount, mostCount);
}

std::string GameState::complete()
{
    if (!GameManager::game() || !GameManager::game()->player()) return {};
    std::vector<std::string> sections{setup(), players(), selection()};
    if (Config::SetupIsOnline() && MatchHost::Relay().IsJoined()) sections.push_back(online());
    return Package(sections);
}

std::string GameState::MapAndRules()
{
    return Package({
        Pack(setup_mapPack, MapManager::MapData()->uid),
        Pack(setup_botDifficulty, GameManager::botDifficulty),
        Pack(setup_fogOfWar, Flag(GameManager::isFogOfWar)),
        Pack(setup_blockers, Flag(GameManager::isBlockers)),
        Pack(setup_isFortifyOnce, Flag(GameManager::isFortifyOnce)),
        Pack(setup_gameMode, GameManager::gameMode),
        Pack(setup_turnTime, GameManager::turnTime),
        Pack(setup_isFixedCardValues, Flag(GameManager::isFixedCardValues)),
    });
}

std::string GameState::Members()
{
    return Package({
        Pack(setup_minimumRank, GameManager::minimumRank),
        Pack(setup_maximumRank, GameManager::maximumRank),
        Pack(setup_alliances, Flag(GameManager::isAlliance)),
        Pack(setup_ranked, Flag(GameManager::isRanked)),
    });
}

std::string GameState::setup()
{
    if (!MapManager::MapData() || !GameManager::gameData) return {};
    return Package({
        MapAndRules(),
        Pack(setup_serverID, MatchHost::Session().gameID),
        Members(),
        Pack(setup_diceRolls, GameManager::diceRolls),
        Pack(setup_maxTroops, GameManager::maxTroops),
        Pack(setup_portals, GameManager::portals),
        Pack(setup_gameID, GameManager::gameData->uid),
        Pack(setup_appVersion, appVersion),
    });
}

std::string GameState::scenarioSetup()
{
    if (!MapManager::MapData()) return {};
    return Package({
        MapAndRules(),
        Members(),
        Pack(setup_maxTroops, GameManager::maxTroops),
        Pack(setup_diceRolls, GameManager::diceRolls),
        Pack(setup_portals, GameManager::portals),
        Pack(setup_appVersion, appVersion),
    });
}

// A custom game that is unknown here is played as the classic one.
void GameState::ReadGameData(int uid)
{
    const DGame* game = DGame::GetGame(uid);
    GameManager::gameData = game ? game : GameData::custom().custom_classic();
}

void GameState::SetSetup(std::string_view text)
{
    SetSetup(Unpack(text));
}

void GameState::SetSetup(const GameStateData& data)
{
    if (data.Contains(setup_mapPack)) MapManager::SetMap(FindMap(FirstValue(data, setup_mapPack)));
    bool hasBoard = MapManager::Load();
    MatchHost::MapFeedback().Show();

    ReadOption(data, setup_gameMode, GameManager::gameMode, eGameMode::WorldDomination);
    ReadOption(data, setup_botDifficulty, GameManager::botDifficulty, AI::Difficulty::medium);
    ReadOption(data, setup_fogOfWar, GameManager::isFogOfWar);
    ReadOption(data, setup_blockers, GameManager::isBlockers);
    ReadOption(data, setup_turnTime, GameManager::turnTime, eTurnTime::Seconds60);
    ReadOption(data, setup_isFortifyOnce, GameManager::isFortifyOnce);
    ReadOption(data, setup_isFixedCardValues, GameManager::isFixedCardValues);
    if (data.Contains(setup_serverID)) MatchHost::Session().gameID = FirstValue(data, setup_serverID);
    ReadOption(data, setup_minimumRank, GameManager::minimumRank);
    ReadOption(data, setup_maximumRank, GameManager::maximumRank);
    ReadOption(data, setup_alliances, GameManager::isAlliance);
    ReadOption(data, setup_ranked, GameManager::isRanked);
    ReadOption(data, setup_diceRolls, GameManager::diceRolls, eDiceRoll::TrueRandom);
    ReadOption(data, setup_maxTroops, GameManager::maxTroops, eMaxTroops::Unlimited);
    ReadOption(data, setup_portals, GameManager::portals, ePortals::Off);
    if (data.Contains(setup_gameID)) ReadGameData(data.Get<int>(setup_gameID));

    if (GameManager::game() || !hasBoard) return;
    GameManager::InitializeMode();
    GameManager::InitializeControl(MapManager::Map()->Territories());
}

std::string GameState::selection()
{
    const GameControl* game = GameManager::game();
    if (!game || !game->player()) return {};
    ValidateCardBonus();
    return Package({Pack(selection_player, game->player()->IdxPlayer()), Pack(selection_mode, game->mode()),
                    Pack(selection_cardBonus, game->cards().CardBonus())});
}

void GameState::SetSelection(std::string_view text)
{
    if (GameManager::game()) SetSelection(Unpack(text));
}

void GameState::SetSelection(const GameStateData& data)
{
    if (!GameManager::game()) return;
    if (data.Contains(selection_player)) {
        int seat = data.Get<int>(selection_player);
        if (seat >= 0 && seat < GameManager::PlayerCount())
            GameManager::game()->SetPlayer(GameManager::players[std::size_t(seat)], true);
    }
    if (data.Contains(selection_mode)) GameManager::game()->SetMode(data.Get<GameControl::eMode>(selection_mode));
    if (data.Contains(selection_cardBonus)) {
        GameManager::game()->cards().SetCardBonus(data.Get<int>(selection_cardBonus));
        ValidateCardBonus();
    }
}

void GameState::ValidateCardBonus()
{
    if (GameManager::isFixedCardValues || !GameManager::game()) return;
    GameControlCards& cards = GameManager::game()->cards();
    int traded = 0;
    for (const Player* player : GameManager::players) traded += player->statsCardsTraded;
    int sets = traded / 3;

    const auto& sequence = Config::GetCardProgressiveSequence();
    int expected = sequence[std::size_t(std::clamp(sets, 0, int(sequence.size()) - 1))];
    if (cards.CardBonus() == expected) return;
    Log::Warning(fmt::format("[Game State] Unexpected progressive card bonus | Card Bonus: {} | Expected: {} | Cards "
                             "Traded: {} | Sets Traded: {}",
                             cards.CardBonus(), expected, traded, sets));
    cards.SetCardBonus(expected);
}

std::string GameState::online()
{
    const auto& seats = GameManager::players;
    return Package({Pack(online_players_deviceID, seats, &Player::deviceId),
                    Pack(online_players_rank, seats, &Player::rank),
                    Pack(online_players_isAdult, seats, &Player::isAdult)});
}

void GameState::SetOnline(std::string_view text)
{
    if (GameManager::game()) SetOnline(Unpack(text));
}

void GameState::SetOnline(const GameStateData& data)
{
    const auto& seats = GameManager::players;
    auto deviceIDs = data.GetArray<std::string>(online_players_deviceID);
    auto ranks = data.GetArray<float>(online_players_rank);
    auto areAdults = data.GetArray<bool>(online_players_isAdult);
    auto hasOneEach = [&](const auto& list, std::string_view name) {
        if (!list) return false;
        if (list->size() == seats.size()) return true;
        Log::Error(fmt::format("Invalid {} | Array Length: {} / {} Players", name, list->size(), seats.size()));
        return false;
    };

    if (hasOneEach(deviceIDs, "online_players_deviceID"))
        for (std::size_t i = 0; i < seats.size(); ++i)
            if (!(*deviceIDs)[i].empty()) seats[i]->deviceId = (*deviceIDs)[i];
    if (hasOneEach(ranks, "online_players_rank"))
        for (std::size_t i = 0; i < seats.size(); ++i)
            if ((*ranks)[i] > 0) seats[i]->rank = (*ranks)[i];
    if (hasOneEach(areAdults, "online_players_isAdult"))
        for (std::size_t i = 0; i < seats.size(); ++i)
            if (!seats[i]->isAi()) seats[i]->isAdult = (*areAdults)[i];

    if (deviceIDs) return AutomateAbsentPlayers();
    for (Player* player : seats) {
        if (player->isAi()) continue;
        player->hasSentInactiveWarning = false;
        player->StopAutomation();
    }
}

void GameState::AutomateAbsentPlayers()
{
    Log::Info("Restore Online Game Offline");
    AI::Type type = GameManager::game()->GetAutomatedBotType();
    int64_t userID = MatchHost::Account().UserID();
    for (Player* player : GameManager::players) {
        bool isOwn = player->deviceId == Settings::deviceID() || (userID > 0 && player->userId == userID);
        if (player->isAi() || isOwn) continue;
        player->SetupAI(type, AI::Difficulty::expert, AI::Persona::none);
        if (player == GameManager::game()->player()) player->ai()->StartAction(false);
        Log::Info(fmt::format("Automate Player | Player: {} | Bot Type: {}", player->Name(), EnumUtil::ToString(type)));
    }
}

std::string GameState::scenario()
{
    if (!GameManager::game() || !GameManager::game()->player()) return {};
    return Package({scenarioSetup(), scenarioPlayers(), selection()});
}

std::optional<GameStateData> GameState::Validate(std::string_view text)
{
    if (!Contains(text, setup_mapPack) || !Contains(text, players_names)) return {};
    try {
        GameStateData data = Read(text);
        SetSetup(data);
        SetPlayers(data);
        SetSelection(data);
        SetOnline(data);
        return data;
    } catch (const GameStateError& error) {
        Log::Error(error.what());
        return {};
    }
}

GameStateData GameState::Read(std::string_view text)
{
    GameStateData data = Unpack(text);
    CheckMatch(data);
    if (!data.Contains(players_names) || !data.Contains(players_units))
        throw GameStateError("A match text has no seats");
    CheckStart(data);
    return data;
}

bool GameState::IsReadable(std::string_view text)
{
    if (!Contains(text, setup_mapPack)) return false;
    try {
        Read(text);
        return true;
    } catch (const GameStateError& error) {
        Log::Error(error.what());
        return false;
    }
}

void GameState::SetAll(std::string_view setup, std::string_view players, std::string_view selection, Company company)
{
    GameStateData data = Unpack(fmt::format("{}{}{}{}{}", setup, splitKeyPackage, players, splitKeyPackage, selection));
    if (setup.empty()) {
        CheckPhase(data, GameManager::gameMode);
        CheckNumbers(data);
    } else {
        CheckMatch(data);
        SetSetup(data);
    }
    if (!players.empty()) SetPlayers(data, company);
    if (!selection.empty()) SetSelection(data);
    // Whose turn it is decides which seat is this device's.
    if (!players.empty()) SetPlayers(data, company);
}

void GameState::CheckMatch(const GameStateData& data)
{
    const DMap* map = data.Contains(setup_mapPack) ? FindMap(FirstValue(data, setup_mapPack)) : MapManager::MapData();
    if (!map || !MapsInfo::GetMapInfo(map->id)) throw GameStateError("A match text is for a map that has no board");
    const DMap* deckMap = data.Contains(players_packId) ? FindMap(FirstValue(data, players_packId)) : nullptr;
    if (deckMap && deckMap != map) throw GameStateError("The sections of a match text are for different maps");
    eGameMode mode = GameManager::gameMode;
    ReadOption(data, setup_gameMode, mode, eGameMode::WorldDomination);
    if (mode < eGameMode::WorldDomination || mode > lastPlayedMode)
        throw GameStateError(fmt::format("A match text is for the mode {}, which nobody plays", int(mode)));
    CheckPhase(data, mode);
    CheckNumbers(data);
}

void GameState::CheckPhase(const GameStateData& data, eGameMode mode)
{
    using enum GameControl::eMode;
    if (!data.Contains(selection_mode)) return;
    const auto phase = data.Get<GameControl::eMode>(selection_mode);
    if (phase < claim || phase > (mode == eGameMode::CapitalConquest ? capitalSelect : fortify))
        throw GameStateError(fmt::format("A match text is in the phase {}, which its mode doesn't have", int(phase)));
}

void GameState::CheckStart(const GameStateData& data)
{
    std::string turn = data.Contains(selection_player) ? FirstValue(data, selection_player) : std::string();
    if (IntUtil::ParseInt(turn, -1) < 0 || IntUtil::ParseInt(turn) >= int(data.Get(players_names).size()))
        throw GameStateError("A match text doesn't say whose turn it is");
    const auto& owners = data.Get(players_territoryPlayer);
    std::size_t land = MapsInfo::GetMapInfo(FindMap(FirstValue(data, setup_mapPack))->id)->territories.size();
    if (owners.size() != land || data.Get(players_territoryUnits).size() != land)
        throw GameStateError("A match text is for another version of the board");
    bool isClaim =
        data.Contains(selection_mode) && data.Get<GameControl::eMode>(selection_mode) == GameControl::eMode::claim;
    if (!isClaim && !ArrayUtil::Contains(owners, turn))
        throw GameStateError("In a match text it is the turn of somebody without land");
}

void GameState::CheckNumbers(const GameStateData& data)
{
    static constexpr eVariable counts[] = {
        removed_players_colorIdx,
        removed_players_avatarIdx,
        players_units,
        players_territoryUnits,
        players_stats_defeated,
        players_stats_lost,
        players_stats_moved,
        players_stats_movedAutomated,
        players_stats_movedOffline,
        players_stats_territoriesConquered,
        players_stats_cardsEarned,
        players_stats_cardsTraded,
        players_stats_timePlayed,
        players_stats_turnTimeElapsed,
        players_territory_blockers,
        players_territory_original_capital,
        players_territory_capital,
        players_lobbyIndex,
        players_territory_portals,
    };
    auto check = [](int count, eVariable key) {
        if (count < -mostCount || count > mostCount)
            throw GameStateError(fmt::format("A match text counts {} in {}", count, EnumUtil::ToString(key)));
    };
    for (eVariable key : counts)
        for (int count : data.GetArray<int>(key).value_or(std::vector<int>())) check(count, key);
    for (eVariable key : {game_currentRound, sequence_callID, sequence_gameTime, selection_cardBonus})
        if (data.Contains(key)) check(IntUtil::ParseInt(FirstValue(data, key)), key);
    for (eVariable key : {players_ids, zombie_outbreak_players}) data.GetArray<int64_t>(key);
    data.GetArray<float>(online_players_rank);
    if (!data.Contains(players_names)) return;
    std::size_t seats = data.Get(players_names).size();
    if (seats < 1 || seats > mostSeats) throw GameStateError(fmt::format("A match text has {} seats", seats));
}
