#include "MatchFixture.h"
#include "RandomMatch.h"

namespace {
class WholeMatchTest : public MatchFixture {
protected:
    static GameManager::Seats People(int count)
    {
        GameManager::Seats seats;
        for (int i = 0; i < count; ++i) {
            seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
            seats.back()->lobbyIndex = i;
        }
        return seats;
    }
};
} // namespace

TEST_F(WholeMatchTest, Plays)
{
    for (int count = 2; count <= 6; ++count) {
        ASSERT_TRUE(GameManager::Setup(true, People(count)));
        GameManager::Start();
        EXPECT_TRUE(RandomMatch().Play()) << count;
    }
}
