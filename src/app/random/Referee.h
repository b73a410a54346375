#pragma once
#include "engine/base/Ref.h"
#include "match/turns/TurnPhase.h"
#include <optional>
#include <string>

class Findings;
class GameControl;
class Player;

// Knows the rules that hold from one frame of a match to the next: units and cards add up, each turn brings its
// reinforcements, players and phases come in order. Also that a match which was closed goes on as it stood. Of matches
// with others it judges the turns that are played here, since of the rest arrives only how the board stands.
class Referee {
public:
    explicit Referee(Findings& findings);
    ~Referee(); // writes down how the match stands, for when it is resumed

    void Look();                             // after every frame
    int Matches() const { return _matches; } // so far
    int Ends() const { return _ends; }       // of them were played to their end

private:
    struct Standing {
        Ref<Player> player; // on turn
        eTurnPhase phase{};
        int turn = 0, round = 0;
        int units = 0, fallen = 0; // of all players; those in hand and the fallen are units, too
        int capitals = 0;
        int cards = 0, traded = 0; // of all players; the deck's are cards, too
        int cardsEarned = 0;       // by whoever is on turn
        bool hasFullHand = false, hasConquered = false;
    };
    static bool IsArriving();
    static Standing Now();
    static int Gained(const Standing& before, const Standing& now);
    static std::string Description();
    void CompareWithClosed();

    void CheckLand();
    void CheckTurn(const Standing& before, const Standing& now);
    void CheckUnits(const Standing& before, const Standing& now);
    void CheckPhase(const Standing& before, const Standing& now);
    void CheckNewTurn(const Standing& before, const Standing& now);
    void CheckOrder(const Standing& before, const Standing& now);
    void CheckReinforcements(const Standing& before, const Standing& now);
    void CheckCardEarned(const Standing& before, const Standing& now);

    Findings& _findings;
    Ref<GameControl> _match;
    std::optional<Standing> _before; // none when the next frame can't be compared
    std::string _closed;             // how the match stood that can be resumed
    int _matches = 0, _ends = 0;
    bool _hasEnded = false; // the match
};
