/*
 * Applies the players section of a match text to the running match. A PlayersReader first matches
 * the names of the text to the players that exist, makes new ones for the rest, and then fills in
 * profiles, deck, board, hands, AIs, statistics and relations. Its steps share _seats, where the
 * place of a player is the seat number the text uses, so the matching has to come first.
 * SetPlayers applies the whole section, SetCompany just relations and spectators. Both check the
 * numbers beforehand, because a throw halfway would leave the match partly changed.
 */
#include "core/settings/Config.h"
#include "core/values/ArrayUtil.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "data/DAvatar.h"
#include "data/DMap.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchRelay.h"
#include "match/modes/ZombieOutbreaks.h"
#include "match/players/Player.h"
#include "match/state/GameState.h"
#include "match/turns/GameControl.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>
#include <fmt/format.h>
#include <utility>

using enum eGameStateVariable;

namespace {
// The items of a value with a list inside; an empty value has none.
std::vector<std::string_view> Items(std::string_view value, std::string_view separator = ",")
{
    return value.empty() ? std::vector<std::string_view>() : StringUtil::SplitAt(value, separator);
}

// None stands for a missing list as well as for one that is too short. Callers that treat the two
// differently also test the list itself.
template <class T> std::optional<T> At(const std::optional<std::vector<T>>& list, std::size_t place)
{
    return list && place < list->size() ? std::optional<T>((*list)[place]) : std::nullopt;
}

bool IsListed(const std::optional<std::vector<int>>& ids, int id)
{
    return ids && ArrayUtil::Contains(*ids, id);
}

// A card that doesn't exist is a wild one, like all that doesn't read.
Card::CardType Known(Card::CardType type)
{
    // The comparison relies on Wild being the lowest and C the highest of the card types.
    return type >= Card::Wild && type <= Card::C ? type : Card::Wild;
}

// Applies the players section to the running match. The numbers of the text are known to read.
class PlayersReader {
public:
    // Keeps a reference to the data, which therefore has to outlive the reader.
    explicit PlayersReader(const GameStateData& data)
        : _data(data), _isOnlineHost(Config::SetupIsOnline() && MatchHost::Relay().IsHost())
    {
    }

    // The order matters. FindSeats fills _seats for the steps below it and has to see the colours
    // the players had before ReadProfiles changes them. ReadDeck can create the game control that
    // ReadProgress works on. Without names or units nothing after the sequence is applied.
    void Apply(GameState::Company company)
    {
        SetMapData();
        if (!MapManager::Map()) return;
        ReadSequence();
        if (!_data.Contains(players_names) || !_data.Contains(players_units)) return;
        FindSeats();
        ReadConquered();
        ReadProfiles();
        ReadAttackers();
        ReadSpectators(company == GameState::Company::Keep);
        ReadDevices();
        ReadDeck();
        // Hands over the ownership of the new players. The pointers in _seats stay valid, since
        // moving a unique_ptr doesn't move the object it owns.
        GameManager::ArrangeSeats(_seats, std::move(_added));
        ReadBoard();
        ReadHands();
        ReadAIs();
        ReadProgress();
        ReadOutbreaks();
        if (company == GameState::Company::Read) ReadSocial();
    }

    // Takes effect just when the text names exactly the players of the match. HasOthers has then
    // ruled out empty places, so the two steps can use each seat without a check.
    void ApplyCompany()
    {
        if (!MapManager::Map() || !_data.Contains(players_names) || HasOthers()) return;
        _seats = KnownSeats();
        ReadSpectators(false);
        ReadSocial();
    }

    // KnownSeats gives no player twice, so an equal count without an empty place means that text
    // and match pair up one to one. Two names for a match of three fail by the count; three names
    // of which one is unknown fail by the empty place. A text without names is not refused, as
    // Apply leaves the seats alone then.
    bool HasOthers() const
    {
        if (!_data.Contains(players_names)) return false;
        const std::vector<Player*> known = KnownSeats();
        return int(known.size()) != GameManager::PlayerCount() || ArrayUtil::Contains(known, nullptr);
    }

private:
    void SetMapData()
    {
        const bool isRunning = GameManager::game() && MapManager::Map(); // moves don't change the board
        if (isRunning || !_data.Contains(players_packId) || _data.Get(players_packId).empty()) return;
        const DMap* map = GameState::FindMap(_data.Get(players_packId).front());
        // A map that isn't found leaves the current one, and Apply stops if there is none at all.
        if (map) MapManager::SetMap(map);
    }

    void ReadSequence()
    {
        if (_data.Contains(sequence_callID)) GameManager::SetSequenceCallID(_data.Get<int>(sequence_callID));
        // The host of an online match goes on with its own clock, as it does for the times in
        // ReadStatistics.
        if (_data.Contains(sequence_gameTime) && !_isOnlineHost)
            GameManager::SequenceGameTime = float(_data.Get<int>(sequence_gameTime));
    }

    // Whoever sits there already stays the same object, with all that the text doesn't carry.
    void FindSeats()
    {
        const auto& names = _data.Get(players_names);
        auto units = _data.GetArray<int>(players_units);
        auto ids = _data.GetArray<int64_t>(players_ids);
        _seats = KnownSeats();
        for (std::size_t i = 0; i < _seats.size(); ++i) {
            if (!_seats[i]) {
                // _added owns the new player until ArrangeSeats, and _seats just points to it. The
                // user id is set for new players alone; one who was found keeps theirs.
                _seats[i] = _added.emplace_back(std::make_unique<Player>(names[i])).get();
                _seats[i]->userId = At(ids, i).value_or(0);
            }
            // Units that the text doesn't give become 0, for players who were there before too.
            _seats[i]->SetUnits(At(units, i).value_or(0));
        }
    }

    // In the text's order, with none for a seat that is new.
    std::vector<Player*> KnownSeats() const
    {
        auto ids = _data.GetArray<int64_t>(players_ids);
        auto colors = _data.GetArray<std::string>(players_colorID);
        std::vector<Player*> known;
        for (const std::string& name : _data.Get(players_names)) {
            // The size of known, before this name is added, is the place of the name in the text.
            const std::optional<std::string> colorID = At(colors, known.size());
            Player* seat = FindSeat(name, At(ids, known.size()).value_or(0), colorID);
            if (seat && ArrayUtil::Contains(known, seat)) { // an AI player can be somebody's namesake
                // Take two AI players named "Bot", red and then blue, in the match and in the
                // text. The first name finds red. The second finds red again by its name, is
                // looked up by its colour instead and gets blue. If the colour leads to nobody, or
                // to somebody already taken, the place stays empty, which means a new player for
                // FindSeats and a stranger for HasOthers.
                Player* const namesake = std::exchange(seat, FindSeat(colorID));
                if (!seat || ArrayUtil::Contains(known, seat)) {
                    Log::Warning("Player already matched. Creating new player... | Player: " +
                                 namesake->ColoredDisplayName());
                    seat = nullptr;
                }
            }
            known.push_back(seat);
        }
        return known;
    }

    static Player* FindSeat(const std::string& name, int64_t userId, const std::optional<std::string>& colorID)
    {
        // A player with a user id is recognised by that alone, so a new name doesn't cost them the
        // seat; one without is recognised by name. The colour is tried when neither fits.
        for (Player* player : GameManager::players)
            if (player->userId ? player->userId == userId : player->Name() == name) return player;
        return FindSeat(colorID);
    }

    static Player* FindSeat(const std::optional<std::string>& colorID)
    {
        // Without a colour in the text colorID is empty, and an empty optional equals no string,
        // so nobody is found.
        auto found = std::ranges::find(GameManager::players, colorID, &Player::colorID);
        return found == GameManager::players.end() ? nullptr : *found;
    }

    void ReadConquered()
    {
        // One value a seat, with the territory ids inside separated by commas: "3,7" stands for
        // the territories 3 and 7. Ids that the map doesn't have are left out. If the number of
        // values is wrong, the old lists stay.
        const auto* values = OneEach(players_territoriesConquered);
        if (!values) return;
        for (std::size_t i = 0; i < _seats.size(); ++i) {
            _seats[i]->countriesConquered.clear();
            for (std::string_view item : Items((*values)[i]))
                if (Territory* territory = MapManager::Map()->GetTerritoryByID(IntUtil::ParseInt(item)))
                    _seats[i]->countriesConquered.push_back(territory);
        }
    }

    void ReadProfiles()
    {
        auto goldNames = _data.GetArray<bool>(players_hasGoldName);
        auto lobbyIndexes = _data.GetArray<int>(players_lobbyIndex);
        for (std::size_t i = 0; i < _seats.size(); ++i) {
            // A missing flag leaves the seat as it is, whereas a missing list of lobby indexes
            // makes the index follow the order of the seats.
            if (auto hasGoldName = At(goldNames, i)) _seats[i]->hasGoldName = *hasGoldName;
            if (!lobbyIndexes)
                _seats[i]->lobbyIndex = int(i);
            else if (auto index = At(lobbyIndexes, i))
                _seats[i]->lobbyIndex = *index;
        }
        ReadTexts(players_avatarID, &Player::avatarID);
        ReadTexts(players_colorID, &Player::colorID);
        ReadTexts(players_frameID, &Player::frameID, "frame_classic");
        ReadTexts(players_diceID, &Player::diceID, GameData::dice().dice_classicDefault_base_red()->id);
        ReadTexts(players_troopID, &Player::troopID, GameData::troopPiece().troop_classic_stance_idle()->id);
        ReadTexts(players_country, &Player::country);
        ReadTexts(players_vip_flag, &Player::vipFlag);
        ReadTexts(players_vip_platform, &Player::vipPlatform);
        ReadTexts(players_vip_id, &Player::vipID);
        // Has to run before the display names are renewed, since it can still change the colour.
        ReadOldLooks();
        for (Player* seat : _seats) seat->UpdateDisplayName(); // it can be the colour's
    }

    // The default is for a missing key. A list that is too short leaves the field of the remaining
    // seats alone, and an empty text that is there replaces the old one.
    void ReadTexts(eGameStateVariable key, std::string Player::* field, std::string_view ifMissing = {})
    {
        auto texts = _data.GetArray<std::string>(key);
        for (std::size_t i = 0; i < _seats.size(); ++i) {
            if (auto text = At(texts, i))
                _seats[i]->*field = *text;
            else if (!texts && !ifMissing.empty())
                _seats[i]->*field = ifMissing;
        }
    }

    // Start states name avatars and colours by their numbers.
    void ReadOldLooks()
    {
        // The numbers count just where the key with the ids is missing, so a text that has both is
        // read by its ids.
        auto avatars = _data.Contains(players_avatarID) ? std::nullopt : _data.GetArray<int>(removed_players_avatarIdx);
        auto colors = _data.Contains(players_colorID) ? std::nullopt : _data.GetArray<int>(removed_players_colorIdx);
        for (std::size_t i = 0; i < _seats.size(); ++i) {
            if (auto avatar = At(avatars, i)) _seats[i]->avatarID = DAvatar::GetAvatar(*avatar)->id;
            if (auto color = At(colors, i)) _seats[i]->colorID = DPlayerColor::GetOriginalColor(*color)->id;
        }
    }

    void ReadAttackers()
    {
        const auto* values = OneEach(players_attackedBy);
        if (!values) return;
        for (std::size_t i = 0; i < _seats.size(); ++i) {
            _seats[i]->attackedBy.clear();
            // The items are seat numbers: "0,2" in the second value means that seats 0 and 2
            // attacked seat 1. What doesn't read becomes -1, for which Seat gives nobody; 0 would
            // blame the first seat.
            for (std::string_view item : Items((*values)[i]))
                if (Player* attacker = Seat(IntUtil::ParseInt(item, -1))) _seats[i]->AddAttackedBy(attacker);
        }
    }

    // Whoever watches after a defeat does so until the match ends, though the writer may not have heard of it yet.
    // Whether this device's own player does is for this device to say, but a game that was started again learns it
    // here.
    void ReadSpectators(bool isMove)
    {
        auto spectators = _data.GetArray<bool>(players_spectator);
        const bool isRunning = GameManager::game() && GameManager::game()->player();
        for (std::size_t i = 0; i < _seats.size(); ++i) {
            // Without the key nobody watches. Otherwise a seat that watches in a running match
            // keeps doing so even if the text says no, while before the match runs the text
            // decides. With a move, the seats of this device are passed over.
            if (!spectators)
                _seats[i]->isSpectator = false;
            else if (auto isSpectator = At(spectators, i); isSpectator && !(isMove && _seats[i]->isDevice()))
                _seats[i]->isSpectator = *isSpectator || (isRunning && _seats[i]->isSpectator);
        }
    }

    void ReadDevices()
    {
        auto devices = _data.GetArray<std::string>(players_deviceIds);
        // Ends at the first seat without a value. The id is stored before the relay is told, as
        // BindDevice gets nothing but the player.
        for (std::size_t i = 0; i < _seats.size() && At(devices, i); ++i) {
            _seats[i]->deviceId = (*devices)[i];
            MatchHost::Relay().BindDevice(*_seats[i]);
        }
    }

    void ReadDeck()
    {
        auto types = _data.GetArray<Card::CardType>(players_deckCardsType);
        auto territories = _data.GetArray<std::string>(players_deckCardsTerritory);
        if (!types || !territories) return;
        // A single card without a territory is such a case: one type, no territories. The added
        // empty text makes the counts equal, so the card isn't dropped by the next check.
        if (types->size() == 1 && territories->empty()) territories->emplace_back(); // one empty value looks like none
        if (types->size() != territories->size()) return;
        std::vector<Card> cards;
        for (std::size_t i = 0; i < types->size(); ++i)
            cards.push_back({Known((*types)[i]), FindTerritory((*territories)[i])});
        // The deck belongs to the game control, so one is set up if the match has none yet.
        if (!GameManager::game()) GameManager::InitializeControl({});
        if (GameManager::game()) GameManager::game()->cards().CardsPool().SetArray(std::move(cards));
    }

    void ReadBoard()
    {
        if (!_data.Contains(players_territoryPlayer) || !_data.Contains(players_territoryUnits)) return;
        ReadCapitals();
        const auto& territories = MapManager::Map()->Territories();
        const auto& owners = _data.Get(players_territoryPlayer);
        auto units = *_data.GetArray<int>(players_territoryUnits);
        // Owners and units belong to territories by their place on the map, so lists of another
        // length can't be assigned. The board then stays as it was, apart from the capitals, which
        // are already read.
        if (owners.size() != territories.size() || units.size() != territories.size()) {
            Log::Error(fmt::format("Mismatch with game state territory units | Game State: {} | Players: {} | Map: {}",
                                   units.size(), owners.size(), territories.size()));
            return;
        }

        auto blockers = _data.GetArray<int>(players_territory_blockers);
        auto oldBlockers = _data.GetArray<bool>(players_territory_blockers_old);
        auto portals = _data.GetArray<int>(players_territory_portals);
        // The newer key lists the ids of the blocked territories, the older one has a flag at the
        // place of each id. Territory 4 is blocked if the newer list contains 4 or, without that
        // list, if the fifth flag is set.
        auto isBlocker = [&](int id) {
            return blockers ? IsListed(blockers, id) : At(oldBlockers, std::size_t(id)).value_or(false);
        };
        for (std::size_t i = 0; i < territories.size(); ++i) {
            Territory& territory = *territories[i];
            // The owner has to be set before the blocker, which is allowed on a territory without
            // an owner only.
            territory.SetPlayer(FindOwner(owners[i]));
            territory.SetUnits(units[i]);
            if (!Config::SetupIsOnline()) territory.SetPendingUnits(0);
            territory.SetHighlighted(false);
            // Blockers and portals also depend on the rules of the match: with these turned off,
            // what the text lists is cleared.
            territory.SetBlocker(GameManager::isBlockers && !territory.Player() && isBlocker(territory.ID()));
            territory.SetPortal(GameManager::portals != ePortals::Off && IsListed(portals, territory.ID()));
        }
    }

    void ReadCapitals()
    {
        // This key lists the ids of territories, and those not listed lose the mark. The key below
        // has one id for each seat instead and counts in Capital Conquest alone.
        if (auto capitals = _data.GetArray<int>(players_territory_capital))
            for (Territory* territory : MapManager::Map()->Territories())
                territory->SetIsCapital(IsListed(capitals, territory->ID()));
        auto originals = _data.GetArray<int>(players_territory_original_capital);
        if (GameManager::gameMode != eGameMode::CapitalConquest) return;
        for (std::size_t i = 0; i < _seats.size() && At(originals, i); ++i)
            _seats[i]->SetOriginalCapital(MapManager::Map()->GetTerritoryByID((*originals)[i]));
    }

    Player* FindOwner(std::string_view value) const
    {
        // Compares the texts themselves, so whatever isn't exactly the number of a seat means no
        // owner. With three seats "2" is the last one, while "3", "-1" and an empty value are
        // nobody.
        for (std::size_t i = 0; i < _seats.size(); ++i)
            if (value == IntUtil::ToString(int(i))) return _seats[i];
        return nullptr;
    }

    void ReadHands()
    {
        if (const auto* types = OneEach(players_cards))
            for (std::size_t i = 0; i < _seats.size(); ++i) {
                _seats[i]->cards.clear();
                // The cards come without territories at first; the second key adds them below.
                for (std::string_view item : Items((*types)[i]))
                    _seats[i]->cards.push_back({Known(Card::CardType(IntUtil::ParseInt(item))), nullptr});
            }
        const auto* territories = OneEach(players_cardTerritories);
        for (std::size_t i = 0; territories && i < _seats.size(); ++i) {
            std::vector<Card>& hand = _seats[i]->cards;
            // Split directly and not by Items, which would turn the empty text of a single card
            // without a territory into no items, and the counts would differ.
            auto items = StringUtil::SplitAt((*territories)[i], ",");
            // If the counts differ, the territories can't be told apart by card, and the hand
            // stays as it is.
            if (hand.size() != items.size()) continue;
            for (std::size_t j = 0; j < hand.size(); ++j) hand[j].territory = FindTerritory(items[j]);
        }
    }

    void ReadAIs()
    {
        const auto* entries = OneEach(players_bot);
        for (std::size_t i = 0; entries && i < _seats.size(); ++i) {
            auto fields = Items((*entries)[i]);
            // The fields are whether it is an AI, persona, difficulty, type and first persona.
            // Filling up to five lets a shorter entry be read, with empty texts for what it lacks.
            fields.resize(5);
            if (!BoolUtil::Parse(fields[0])) {
                if (_seats[i]->isAi()) _seats[i]->ClearAI();
                continue;
            }
            auto persona = EnumUtil::Parse(fields[1], AI::Persona::continental);
            auto difficulty = EnumUtil::Parse(fields[2], AI::Difficulty::medium);
            auto type = EnumUtil::Parse(fields[3], AI::Type::classic);
            // An AI player that is still the same goes on with what it is doing.
            const AI* ai = _seats[i]->ai();
            bool isSame =
                ai && ai->GetPersona() == persona && ai->GetDifficulty() == difficulty && ai->GetType() == type;
            if (isSame) continue;
            _seats[i]->SetupAI(type, difficulty, persona);
            // The current persona is the fallback, so an entry without a first one changes nothing
            // here.
            const auto first = EnumUtil::Parse(fields[4], persona);
            if (first != persona) _seats[i]->ai()->SetFirstPersona(first);
        }
    }

    void ReadProgress()
    {
        GameControl* game = GameManager::game();
        if (game && _data.Contains(players_isForcedTradeCards)) {
            if (_data.Get<bool>(players_isForcedTradeCards))
                game->cards().StartForceTradeCards();
            else
                game->cards().EndForceTradeCards();
        }
        if (const auto* dice = OneEach(players_stats_dice))
            for (std::size_t i = 0; i < _seats.size(); ++i) {
                auto items = Items((*dice)[i]);
                // Faces that the text doesn't reach become 0: "4,2" gives 4 and 2 for the first
                // two faces and 0 for the others.
                for (std::size_t face = 0; face < _seats[i]->statsDice.size(); ++face)
                    _seats[i]->statsDice[face] = face < items.size() ? GameState::ReadCount(items[face]) : 0;
            }
        if (game && _data.Contains(players_stats_defeatedOrder)) {
            // Cleared first, as the players are added again one by one in the order of their
            // defeat. Values that lead to no seat are skipped.
            game->ResetPlayersLost();
            for (const std::string& value : _data.Get(players_stats_defeatedOrder))
                if (Player* player = value.empty() ? nullptr : Seat(IntUtil::ParseInt(value)))
                    game->AddPlayerLost(*player);
        }
        ReadStatistics();
        // Comes after ReadStatistics, so that the counts of traded cards are in place.
        GameState::ValidateCardBonus();
        if (_data.Contains(game_currentRound)) GameManager::currentRound = _data.Get<int>(game_currentRound);
    }

    void ReadStatistics()
    {
        ReadStatistic(players_stats_defeated, &Player::statsDefeated);
        ReadStatistic(players_stats_lost, &Player::statsLost);
        ReadStatistic(players_stats_moved, &Player::statsMoved);
        ReadStatistic(players_stats_movedAutomated, &Player::statsMovedAutomated);
        ReadStatistic(players_stats_movedOffline, &Player::statsMovedOffline);
        ReadStatistic(players_stats_territoriesConquered, &Player::statsCountriesConquered);
        ReadStatistic(players_stats_cardsEarned, &Player::statsCardsEarned);
        ReadStatistic(players_stats_cardsTraded, &Player::statsCardsTraded);
        if (_isOnlineHost) return; // it measures the times
        ReadStatistic(players_stats_timePlayed, &Player::statsTimePlayed);
        ReadStatistic(players_stats_turnTimeElapsed, &Player::statsTurnTimeElapsed);
    }

    // Unlike the profile fields, a statistic that the text doesn't give is set to 0, whether the
    // key is missing or the list is too short. The text has whole numbers, which are converted to
    // the type of the field.
    template <class Number> void ReadStatistic(eGameStateVariable key, Number Player::* field)
    {
        auto values = _data.GetArray<int>(key);
        for (std::size_t i = 0; i < _seats.size(); ++i) _seats[i]->*field = Number(At(values, i).value_or(0));
    }

    void ReadOutbreaks()
    {
        auto ids = _data.GetArray<int64_t>(zombie_outbreak_players);
        ZombieOutbreaks* outbreaks = ZombieOutbreaks::OfMatch();
        if (!ids || !outbreaks || GameManager::gameMode != eGameMode::ZombieApocalypse) return;
        // The text holds the full list, so the old one is dropped before the players named are
        // added. Ids that fit no seat are ignored, and the horde itself is left out.
        outbreaks->ClearOutbreakAffected();
        for (int64_t id : *ids)
            for (Player* player : _seats)
                if (!player->IsHorde() && ZombieOutbreaks::NumberOf(*player) == id)
                    outbreaks->AddOutbreakAffected(*player);
    }

    void ReadSocial()
    {
        // The old relations go first, because the text lists single pairs and the steps below just
        // set what they find. A pair that is no longer listed would otherwise stay as it was.
        for (Player* a : _seats)
            for (Player* b : _seats)
                if (SocialInfo* info = a->GetSocialInfo(b)) ClearSocial(*info);

        // Ignoring and reporting are marked on both sides: "1|0" sets isIgnoring in what seat 1
        // has on seat 0 and isIgnoredBy in what seat 0 has on seat 1. The alliance keys below
        // change the first side alone, so the other direction needs an entry of its own.
        ForEachPair(players_social_isIgnoring, 2,
                    [](SocialInfo& info, SocialInfo& back, int) { info.isIgnoring = back.isIgnoredBy = true; });
        ForEachPair(players_social_hasReported, 2,
                    [](SocialInfo& info, SocialInfo& back, int) { info.hasReported = back.hasBeenReportedBy = true; });
        ForEachPair(players_social_allianceState, 3, [](SocialInfo& info, SocialInfo&, int state) {
            if (state >= int(AllianceState::None) && state <= int(AllianceState::Active))
                info.allianceState = AllianceState(state);
        });
        ForEachPair(players_social_allianceRejectCount, 3, [](SocialInfo& info, SocialInfo&, int count) {
            info.allianceRejectCount = std::clamp(count, 0, GameState::mostCount);
        });
    }

    // Clears just what the text has a key for; the rest of the relation stays.
    void ClearSocial(SocialInfo& info) const
    {
        if (_data.Contains(players_social_isIgnoring)) info.isIgnoring = info.isIgnoredBy = false;
        if (_data.Contains(players_social_hasReported)) info.hasReported = info.hasBeenReportedBy = false;
        if (_data.Contains(players_social_allianceState)) info.allianceState = AllianceState::None;
        if (_data.Contains(players_social_allianceRejectCount)) info.allianceRejectCount = 0;
    }

    // "1|0" or "1|0|3": what seat 1 thinks of seat 0. Whatever doesn't read is skipped.
    template <class Set> void ForEachPair(eGameStateVariable key, std::size_t count, Set set)
    {
        if (!_data.Contains(key)) return;
        for (const std::string& value : _data.Get(key)) {
            auto fields = Items(value, "|");
            int numbers[3] = {};
            // The number of fields has to fit exactly: "1|0|3" is skipped for a key with two. For
            // a key with three it gives seat 1, seat 0 and the value 3. With two fields the last
            // number stays 0 and the setters ignore it.
            bool isRead = fields.size() == count;
            for (std::size_t i = 0; isRead && i < count; ++i) isRead = IntUtil::TryParseInt(fields[i], numbers[i]);
            Player* a = isRead ? Seat(numbers[0]) : nullptr;
            Player* b = isRead ? Seat(numbers[1]) : nullptr;
            // A seat has no relation to itself, so "1|1" is skipped like a seat that doesn't
            // exist.
            if (a && b && a != b) set(*a->GetSocialInfo(b), *b->GetSocialInfo(a), numbers[2]);
        }
    }

    // The values of a key that has one a seat, or none.
    const GameStateData::Values* OneEach(eGameStateVariable key) const
    {
        if (!_data.Contains(key)) return nullptr;
        const GameStateData::Values& values = _data.Get(key);
        // All or nothing: callers can index the values by seat without checking the length again.
        return values.size() == _seats.size() ? &values : nullptr;
    }

    Player* Seat(int index) const
    {
        // The sign is tested before the cast, which would turn -1 into a huge index.
        return index >= 0 && index < int(_seats.size()) ? _seats[std::size_t(index)] : nullptr;
    }

    static Territory* FindTerritory(std::string_view id)
    {
        // Left without a value, since it is read only after the parsing has succeeded.
        int number;
        return IntUtil::TryParseInt(id, number) ? MapManager::Map()->GetTerritoryByID(number) : nullptr;
    }

    const GameStateData& _data;
    const bool _isOnlineHost;
    // In the order of the names in the text. KnownSeats can leave empty places, which FindSeats
    // fills with new players.
    std::vector<Player*> _seats;
    GameManager::Seats _added; // those of them that are new
};
} // namespace

void GameState::SetPlayers(std::string_view text, Company company)
{
    SetPlayers(Unpack(text), company);
}

void GameState::SetPlayers(const GameStateData& data, Company company)
{
    // The lists of numbers throw when they are read, and the reader reads them between its
    // changes. Checking here makes a bad number fail before the first change.
    CheckNumbers(data);
    PlayersReader reader(data);
    // Before a game exists, even a text that keeps the company may bring new players.
    const bool isMove = company == Company::Keep && GameManager::game();
    if (isMove && reader.HasOthers()) throw GameStateError("A move is told for other players than those of the match");
    reader.Apply(company);
}

void GameState::SetCompany(std::string_view players)
{
    // Kept in a variable because the reader refers to it. Unlike a move in SetPlayers, a text
    // about other players doesn't throw here but is ignored.
    const GameStateData data = Unpack(players);
    CheckNumbers(data);
    PlayersReader(data).ApplyCompany();
}
