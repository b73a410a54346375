/*
 * Plays whole matches with random moves and checks that they keep to the rules. The first test
 * goes through modes, boards and numbers of seats while a Referee compares the state after each
 * action with the one before. The second saves a match midway, lets it go on, loads the saved text
 * and goes on again with the same luck, which must lead to the same place. RandomMatch makes the
 * moves, TestHorde supplies the AIs and Difference compares the match texts.
 */
#include "MatchFixture.h"
#include "RandomMatch.h"
#include "TestHorde.h"
#include "core/values/StringUtil.h"
#include "data/DMap.h"
#include "data/GameData.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/Seeds.h"
#include "match/modes/SpeedyGameControl.h"
#include "match/turns/GameControlDice.h"
#include <fmt/format.h>

namespace {
// What must hold after every action of a match, whoever makes it.
class Referee {
public:
    // Takes its first picture from the running match, so it can be made only after the match has
    // begun.
    Referee() : _cards(AllCards()) { Remember(); }

    // Compares with the state kept by the call before and then keeps the new one, so it has to run
    // after every single action. A failing assertion leaves the method before anything is kept.
    void Check()
    {
        const GameControl& game = RandomMatch::Game();
        // As long as land is free, a seat may have neither land nor units, so the check of the
        // seat on turn waits for that.
        const bool isClaimed = !game.countEmptyCountries();
        for (const Territory* country : MapManager::Map()->Territories()) {
            if (country->IsBlocker())
                ASSERT_TRUE(!country->Player() && !country->Units());
            else if (country->Player())
                ASSERT_GE(country->Units(), 1) << country->ID();
        }
        for (const Player* player : GameManager::players) ASSERT_GE(player->Units(), 0);
        // Cards only move between the deck and the hands, so none may vanish or appear twice.
        ASSERT_EQ(AllCards(), _cards);
        if (game.mode() == GameControl::eMode::combat) ASSERT_LT(game.player()->cards.size(), 5u);
        if (isClaimed && !GameManager::hasEnded)
            ASSERT_TRUE(game.player()->CountriesOwnCount() || game.player()->Units());

        // Within a turn units only come from cards and go in battles.
        const bool isSameTurn = game.turnsPassed == _turn && game.player() == _player;
        // Steps into, within or out of choosing capitals are left out, as the comparison of units
        // and phases isn't meant for them.
        if (isSameTurn && game.mode() != GameControl::eMode::capitalSelect &&
            _phase != GameControl::eMode::capitalSelect) {
            if (Traded() == _traded)
                ASSERT_EQ(Units(), _units);
            else
                ASSERT_GT(Units(), _units);
            // Phases otherwise follow the order of the enum; the one way back within a turn is
            // from combat to deploy.
            const bool isForced = game.mode() == GameControl::eMode::deploy && _phase == GameControl::eMode::combat;
            ASSERT_TRUE(game.mode() >= _phase || isForced) << int(_phase) << " to " << int(game.mode());
        }
        Remember();
    }

private:
    using CardKey = std::pair<int, int>;
    static std::vector<CardKey> AllCards()
    {
        std::vector<CardKey> all;
        auto add = [&](const std::vector<Card>& cards) {
            for (const Card& card : cards) all.emplace_back(card.type, card.territory ? card.territory->ID() : -1);
        };
        add(RandomMatch::Game().cards().CardsPool().Array());
        for (const Player* player : GameManager::players) add(player->cards);
        // Cards change hands and places, so both lists are sorted to be comparable. A card without
        // a land has -1 in its key.
        std::ranges::sort(all);
        return all;
    }
    static int Traded()
    {
        int traded = 0;
        for (const Player* player : GameManager::players) traded += player->statsCardsTraded;
        return traded;
    }
    static int Units() // the fallen ones too
    {
        int units = 0;
        // Losses are added back so that a battle doesn't alter the sum: if 3 units fall,
        // totalUnits() drops by 3 and statsLost rises by 3. Pending units are added from the lands
        // in the same way.
        for (const Player* player : GameManager::players) units += player->totalUnits() + player->statsLost;
        for (const Territory* country : MapManager::Map()->Territories()) units += country->PendingUnits();
        return units;
    }
    void Remember()
    {
        _turn = RandomMatch::Game().turnsPassed;
        _player = RandomMatch::Game().player();
        _phase = RandomMatch::Game().mode();
        _units = Units();
        _traded = Traded();
    }

    // Filled once by the constructor and held for the whole match, while Remember renews the
    // fields below.
    std::vector<CardKey> _cards;
    int _turn = 0, _units = 0, _traded = 0;
    const Player* _player = nullptr;
    GameControl::eMode _phase{};
};

// The first thing in which two match texts differ, apart from times.
std::string Difference(const std::string& a, const std::string& b)
{
    auto first = StringUtil::SplitAt(a, GameState::splitKeyPackage),
         second = StringUtil::SplitAt(b, GameState::splitKeyPackage);
    // Must come before the loop, which uses the same index for both texts.
    if (first.size() != second.size()) return "another number of packages";
    for (std::size_t i = 0; i < first.size(); ++i) {
        // Packages that begin with one of these keys may differ; the first other difference is
        // returned with both versions. Equal texts give an empty string.
        bool isAside = std::ranges::any_of(std::array{"[30]", "[31]", "[503]", "[504]"},
                                           [&](const char* key) { return first[i].starts_with(key); });
        if (!isAside && first[i] != second[i]) return fmt::format("{}\n{}", first[i], second[i]);
    }
    return {};
}

class WholeMatchTest : public MatchFixture {
protected:
    // Installed before any match begins and removed by the destructor, since the maker is shared
    // with other tests.
    WholeMatchTest() { TestHorde::Install(); }
    ~WholeMatchTest() override { AI::SetMaker(nullptr); }

    // In Speedy the first seat begins.
    static void Begin(eGameMode mode, int count) { MatchFixture::Begin(mode, count, mode != eGameMode::Speedy); }
};
} // namespace

TEST_F(WholeMatchTest, EveryModeOnSeveralBoardsKeepsTheRules)
{
    int matches = 0;
    for (const DMap* map : {GameData::map().classic(), GameData::map().simple(), GameData::map().europe()}) {
        // Runs through the enum by number up to Speedy, so a mode placed after it wouldn't be
        // played here.
        for (int mode = 0; mode <= int(eGameMode::Speedy); ++mode) {
            for (int count = 2; count <= 6; ++count) {
                SCOPED_TRACE(fmt::format("{}, {}, {} seats", map->id, EnumUtil::ToString(eGameMode(mode)), count));
                if (mode == int(eGameMode::ZombieApocalypse) && count < 3) continue;
                // The options take turns.
                const int options = ++matches;
                // Mostly different divisors make the options come in changing combinations. Match
                // 6, for example, has auto setup, portals, fixed card values and true random dice,
                // but no blockers and no single fortify.
                GameManager::isAutoSetup = options % 4 != 0;
                GameManager::isBlockers = options % 2 != 0;
                GameManager::portals = options % 3 ? ePortals::Off : ePortals::On;
                GameManager::isFixedCardValues = options % 5 < 2;
                GameManager::isFortifyOnce = options % 7 < 3;
                GameManager::diceRolls = options % 2 ? eDiceRoll::BalancedBlitz : eDiceRoll::TrueRandom;
                MapManager::SetMap(map);
                Begin(eGameMode(mode), count);
                // A fatal assertion in a helper leaves only that helper, so the test has to ask
                // and stop by itself.
                if (HasFatalFailure()) return;
                Referee referee;
                RandomMatch match;
                match.afterAction = [&] { referee.Check(); };
                ASSERT_TRUE(match.Play());
                // The same holds for the referee: its assertions end Check but not the match, so a
                // breach is noticed here after Play.
                if (HasFatalFailure()) return;
            }
        }
    }
}

TEST_F(WholeMatchTest, AResumedMatchGoesOnAsTheFormerOne)
{
    constexpr int matches = 200, moves = 60;
    // So many moves with the same luck, and where they lead.
    auto goOn = [](int luck) {
        // The seeds, both generators and the dice are set anew from the same number. If one kept
        // its former state, the two runs could part although the match was restored well.
        Seeds::Fix(uint64_t(luck));
        ZorvRandom::Init();
        Random::Seed(luck);
        GameManager::game()->gameDices().SetRNG(GameControlDice::RNGConfig::Default());
        RandomMatch().Play(moves);
        return GameState::complete();
    };
    int resumed = 0;
    // Here match counts the tries and picks mode and options, while resumed counts those that were
    // still running when saved. The loop goes on until there are 200 of these.
    for (int match = 0; resumed < matches; ++match) {
        const auto mode = eGameMode(match % 6);
        SCOPED_TRACE(fmt::format("match {}, {}", match, EnumUtil::ToString(mode)));
        GameManager::isAutoSetup = match % 5 != 0;
        GameManager::isBlockers = match % 2 != 0;
        GameManager::portals = match % 3 ? ePortals::Off : ePortals::On;
        GameManager::isFixedCardValues = match % 7 < 4;
        // Between 3 and 6 seats, which is enough for the zombie mode too.
        Begin(mode, 3 + match % 4);
        // A match that ends during these first moves has nothing to resume and is skipped.
        if (RandomMatch().Play(Random::Range(0, 200))) continue;
        ++resumed;

        // The text is taken before the former match goes on, as goOn changes the state that the
        // loaded match must start from.
        const std::string saved = GameState::complete();
        const std::string later = goOn(match);
        ASSERT_TRUE(GameManager::LoadGameState(saved, GameManager::eGameStateType::OfflineRestore, false));
        // Compared right after loading, so that a fault in saving or loading shows here and isn't
        // taken for one in the moves that follow.
        ASSERT_EQ(Difference(GameState::complete(), saved), "");
        GameManager::GameStarted();
        // The same luck as before the load, so a difference can come only from what was restored.
        ASSERT_EQ(Difference(goOn(match), later), "");
    }
}
