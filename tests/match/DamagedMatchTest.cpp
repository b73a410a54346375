/*
 * Plays a match in each mode up to Speedy, damages its saved text at random and feeds that to
 * validation and loading. Begin leaves a running match, whose text is kept whole. Damage makes a
 * broken copy of it, and PlayOn makes a few moves if the copy loads. Since GameManager is static,
 * the whole text is loaded again after each try, so that no try builds on the one before.
 */
#include "MatchFixture.h"
#include "RandomMatch.h"
#include "TestHorde.h"
#include "core/values/StringUtil.h"
#include <random>

namespace {
class DamagedMatchTest : public MatchFixture {
protected:
    DamagedMatchTest() { TestHorde::Install(); }
    ~DamagedMatchTest() override
    {
        GameManager::Init();
        AI::SetMaker(nullptr);
    }

    // A match of four in the middle, with a person and everything that a text can tell.
    static void Begin(eGameMode mode)
    {
        GameManager::Init();
        GameManager::gameMode = mode;
        GameManager::isBlockers = true;
        GameManager::portals = ePortals::On;
        GameManager::isFixedCardValues = false;
        GameManager::Seats seats = People(4);
        for (const auto& seat : seats) seat->userId = 100 + seat->lobbyIndex;
        seats[0]->SetupAI(AI::Type::classic, AI::Difficulty::hard, AI::Persona::stacker);
        if (mode == eGameMode::ZombieApocalypse)
            seats[1]->SetupAI(AI::Type::zombie, AI::Difficulty::expert, AI::Persona::zombie);
        ASSERT_TRUE(GameManager::Setup(true, std::move(seats)));
        GameManager::Start();
        RandomMatch().Play(60);
        ASSERT_FALSE(GameManager::hasEnded);
    }

    // The argument must not be 0. The plain remainder of mt19937 is the same with each standard
    // library, which a standard distribution doesn't promise.
    std::size_t Draw(std::size_t below) { return std::size_t(_random()) % below; }

    std::string Damage(std::string text)
    {
        static const std::vector<std::string> splinters = {"Σ",     "ϟ",          "λ", ",", "|",  "-1", "99",   "0,",
                                                           "99999", "2147483647", "x", "",  "-7", "λλ", "\xCE", "[3]"};
        for (std::size_t changes = 1 + Draw(4); changes > 0; --changes) {
            // Three times in four 0 to 5 bytes go, otherwise up to 199; with 0 the splinter is
            // only put in. A length past the end of the text is cut by replace itself.
            std::size_t start = Draw(text.size()), length = Draw(Draw(4) ? 6 : 200);
            text.replace(start, length, splinters[Draw(splinters.size())]);
        }
        return text;
    }

    static void PlayOn()
    {
        RandomMatch match;
        // Outside the claim phase a player without land has no move to make, so the turn is forced
        // on.
        for (int move = 0; move < 10 && !GameManager::hasEnded; ++move)
            if (match.Game().mode() == GameControl::eMode::claim || match.OnTurn().CountriesOwnCount())
                match.Move();
            else
                match.Game().ForceNext();
    }

private:
    std::mt19937 _random{1};
};
} // namespace

// A text is refused and changes nothing, or it leaves a match that can be played and saved.
TEST_F(DamagedMatchTest, DamagedTextsDoNoHarm)
{
    int refused = 0, taken = 0;
    for (int mode = 0; mode <= int(eGameMode::Speedy); ++mode) {
        Begin(eGameMode(mode));
        const std::string whole = GameState::complete();
        for (int i = 0; i < 500; ++i) {
            const std::string text = Damage(whole), before = GameState::complete();
            SCOPED_TRACE(text);
            if (GameState::Validate(text)) {
                ++taken;
                ASSERT_NE(GameState::complete(), "");
            } else {
                ++refused;
                ASSERT_EQ(GameState::complete(), before);
            }
            if (GameManager::LoadGameState(text, GameManager::eGameStateType::OfflineRestore, false)) PlayOn();
            ASSERT_TRUE(GameManager::LoadGameState(whole, GameManager::eGameStateType::OfflineRestore, false));
        }
    }
    // Both counts must be high, or the damage would be too heavy or too light to try one of the
    // two branches.
    EXPECT_GT(refused, 300);
    EXPECT_GT(taken, 300);
}
