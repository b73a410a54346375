/*
 * Compares how a match stands in one frame with how it stood in the frame before, and tells
 * Findings what the rules don't allow. Look takes a Standing by Now, hands it with the former one
 * to CheckTurn while the turn counter is the same, else to CheckNewTurn, and keeps it for the next
 * frame. Where two frames can't be compared _before is emptied, so that the next Standing only
 * sets a new base. Apart from this the destructor leaves a line of Description in a file, against
 * which the next run holds the match that it resumes.
 */
#include "app/random/Referee.h"
#include "app/random/Findings.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DMap.h"
#include "data/DScenario.h"
#include "engine/base/DataFolder.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/modes/SpeedyGameControl.h"
#include "match/turns/GameControlCards.h"
#include <fmt/format.h>
#include <fstream>

namespace {
constexpr const char* closedMatchFile = "closed-match.txt";

bool HasMatch()
{
    // Now and Description use game, player and map unasked, so this has to be true before either
    // is called.
    return GameManager::game() && GameManager::game()->player() && MapManager::Map();
}
} // namespace

Referee::Referee(Findings& findings) : _findings(findings)
{
    // Without a file _closed stays empty, which means that there is nothing to compare.
    std::getline(std::ifstream(DataFolder::File(closedMatchFile)), _closed);
    if (!_closed.empty() && !Settings::hasOfflineGameSaved()) _findings.Tell("a closed match is lost", _closed);
}

// Games with a server are killed next, before they save (tests/random).
Referee::~Referee()
{
    const bool isKept = Config::ServerUrl().empty() && HasMatch() && GameManager::hasStarted &&
                        !GameManager::hasEnded && !Config::SetupIsOnline() && MatchHost::Screen().IsCurrent();
    if (isKept) MatchHost::TroopTray().ForceClose(); // as the program does before it saves
    // Opening it empties the file, so a match that isn't kept also wipes out the line of an
    // earlier run.
    std::ofstream(DataFolder::File(closedMatchFile)) << (isKept ? Description() : "") << '\n';
}

void Referee::Look()
{
    if (!HasMatch()) return _before.reset();
    GameControl& game = *GameManager::game();
    if (_match != &game) {
        _match = &game;
        _before.reset();
        ++_matches;
        const bool isScenario = Config::setupGameType() == eGameSetupType::localScenario;
        _findings.Note(fmt::format("match on {}: {}",
                                   isScenario ? GameManager::gameData->id : MapManager::MapData()->id, Description()));
        CompareWithClosed();
    }
    // The exchange stores the new flag and gives the former one, so this is true only in the frame
    // where a match ends, and _ends counts it once. It has to come before the return for matches
    // that are over.
    if (!std::exchange(_hasEnded, GameManager::hasEnded) && GameManager::hasEnded) {
        ++_ends;
        _findings.Note("the match is over: " + Description());
    }
    if (!GameManager::hasStarted || GameManager::hasEnded || !game.isInControl() || IsArriving())
        return _before.reset();

    const Standing now = Now();
    CheckLand();
    if (_before) {
        // Deck and hands together stay the same: 40 and 4 make 44. Traded cards aren't in the sum,
        // so three of them must be back in the deck by the same frame, as 43 and 1.
        if (now.cards != _before->cards)
            _findings.Tell("cards don't add up", fmt::format("{} became {}", _before->cards, now.cards));
        now.turn == _before->turn ? CheckTurn(*_before, now) : CheckNewTurn(*_before, now);
    }
    _before = now;
}

// Whoever comes back finds the match as others know it, and a turn from elsewhere comes in several messages.
bool Referee::IsArriving()
{
    // While this holds Look empties _before, so a new turn online that is first seen after 0.4
    // seconds doesn't get to CheckNewTurn; its frames are compared from one second on.
    constexpr double longest = 1;
    return Config::SetupIsOnline() && (!MatchHost::Relay().KnowsMatch() || GameManager::game()->timePassed() < longest);
}

Referee::Standing Referee::Now()
{
    const GameControl& game = *GameManager::game();
    Player& player = *game.player();
    Standing now{.player = &player,
                 .phase = game.mode(),
                 .turn = game.turnsPassed,
                 .round = GameManager::currentRound,
                 .cards = game.cards().CardsPool().Length(),
                 .cardsEarned = player.statsCardsEarned,
                 .hasFullHand = player.HasFullHand(),
                 .hasConquered = !player.countriesConquered.empty()};
    for (const Player* seat : GameManager::players) {
        // Whoever falls moves from one summand to the other: 30 units that lose 2 count as 28 and
        // 2, so fights leave the sum as it was.
        now.units += seat->totalUnits() + seat->statsLost;
        now.fallen += seat->statsLost;
        now.capitals += seat->CapitalCount();
        now.cards += int(seat->cards.size());
        now.traded += seat->statsCardsTraded;
    }
    // Units placed but still pending are taken from the land, or placing them would look like a
    // loss.
    for (const Territory* land : MapManager::Map()->Territories()) now.units += land->PendingUnits();
    return now;
}

// Apart from the units that come with a capital.
int Referee::Gained(const Standing& before, const Standing& now)
{
    // From 40 to 46 units with one more capital only 3 are gained, since the other 3 came with it.
    constexpr int capitalUnits = 3;
    return now.units - before.units - capitalUnits * (now.capitals - before.capitals);
}

// Has to stay on one line, since the constructor reads no more, and to hold only what is the same
// after a match is resumed, since CompareWithClosed compares it letter by letter.
std::string Referee::Description()
{
    const GameControl& game = *GameManager::game();
    std::string text = fmt::format("{} round {} seat {} {}, deck {}", EnumUtil::ToString(GameManager::gameMode),
                                   GameManager::currentRound, game.player()->IdxPlayer(),
                                   EnumUtil::ToString(game.mode()), game.cards().CardsPool().Length());
    for (const Player* seat : GameManager::players) {
        const TerritoryList lands = seat->countriesOwn();
        int units = 0; // what was placed in secret counts as done when the match goes on
        for (const Territory* land : lands) units += land->Units() + land->PendingUnits();
        text += fmt::format("; {} units on {} land, {} in hand, {} cards, {} conquered", units, lands.size(),
                            seat->Units(), seat->cards.size(), seat->countriesConquered.size());
    }
    return text;
}

void Referee::CompareWithClosed()
{
    // Taken out at once, so only the first match of a run is compared, and the line is dropped if
    // that one wasn't restored.
    const std::string closed = std::exchange(_closed, {});
    if (closed.empty() || GameManager::gameStateType != GameManager::eGameStateType::OfflineRestore) return;
    const std::string resumed = Description();
    if (resumed != closed) _findings.Tell("a match goes on otherwise", fmt::format("{}\n  not {}", resumed, closed));
}

void Referee::CheckLand()
{
    for (const Territory* land : MapManager::Map()->Territories())
        if (land->Player() && land->Units() < 1)
            return _findings.Tell("land without units", land->TerritoryInfo()->name);
}

void Referee::CheckTurn(const Standing& before, const Standing& now)
{
    constexpr double grace = 5; // seconds
    // In these phases players take turns within one and the same turn count.
    const bool isOneByOne = now.phase == eTurnPhase::claim || now.phase == eTurnPhase::capitalSelect;
    if (now.player != before.player && !isOneByOne) _findings.Tell("the player changed within a turn");
    const bool isAhead = Config::SetupIsOnline(); // a host that ends a turn tells the new round before the board
    if (now.round != before.round && !isAhead) _findings.Tell("the round changed within a turn");
    CheckUnits(before, now);
    CheckPhase(before, now);
    // Phase and hand are those of the frame before, from which the fight came; by now both may
    // have changed.
    const bool isFighting = now.fallen != before.fallen && before.phase == eTurnPhase::combat;
    if (isFighting && before.hasFullHand && !now.player->isCurrentlyAI())
        _findings.Tell("somebody fights with a full hand");
    if (GameManager::game()->timeLeft() < -grace) _findings.Tell("a turn goes on after its time");
}

void Referee::CheckUnits(const Standing& before, const Standing& now)
{
    if (now.player->IsHorde()) return; // it grows as it fights
    const int gained = Gained(before, now);
    // Without a trade nothing may change; with one the sum may grow, from 50 to 58, but never
    // shrink to 49.
    const bool isRight = now.traded == before.traded ? gained == 0 : gained >= 0;
    if (!isRight) _findings.Tell("units don't add up", fmt::format("{} became {}", before.units, now.units));
}

// The only way back leads whoever has too many cards to a trade, which AI players do at once.
void Referee::CheckPhase(const Standing& before, const Standing& now)
{
    if (now.phase >= before.phase) return;
    // A hand that was traded at once is no longer full in this frame, so a changed count of traded
    // cards is proof enough.
    const bool isForced = now.hasFullHand || now.traded != before.traded;
    if (now.phase != eTurnPhase::deploy || !isForced)
        _findings.Tell("phases out of order", fmt::format("{} came after {}", EnumUtil::ToString(now.phase),
                                                          EnumUtil::ToString(before.phase)));
}

void Referee::CheckNewTurn(const Standing& before, const Standing& now)
{
    constexpr double longestFrame = 1;
    // The checks below know a single step: from turn 7 to 8 they judge, from 7 to 10 they would
    // blame the wrong player.
    if (now.turn != before.turn + 1) return; // AI players whom nobody watches may play several in a frame
    CheckOrder(before, now);
    CheckReinforcements(before, now);
    CheckCardEarned(before, now);
    const double passed = GameManager::game()->timePassed();
    if (passed > longestFrame) _findings.Tell("a turn begins late", fmt::format("{:.1f} s are gone", passed));
}

// Whoever has land comes after the former player, and with the first of them a round begins.
void Referee::CheckOrder(const Standing& before, const Standing& now)
{
    const auto& players = GameManager::players;
    const int next = now.player->IdxPlayer(), seats = int(players.size());
    // Before the first round nobody was on turn; starting from the last seat makes seat 0 the
    // first that is tried.
    int seat = before.round < 0 ? seats - 1 : before.player->IdxPlayer();
    // With four seats, seat 1 before and no land for seat 2, this goes on to 3. It stops at the
    // player on turn in any case, so it ends even if nobody has land.
    do seat = (seat + 1) % seats;
    while (seat != next && !players[std::size_t(seat)]->CountriesOwnCount());
    if (seat != next) _findings.Tell("players out of order", fmt::format("seat {} instead of {}", next, seat));

    if (now.round != before.round) _findings.Note(Description());
    const int round = before.round + (now.player == GameManager::game()->firstPlayer());
    if (now.round != round) _findings.Tell("rounds out of order", fmt::format("{} instead of {}", now.round, round));
}

void Referee::CheckReinforcements(const Standing& before, const Standing& now)
{
    // A trade brings units of its own, which can't be told apart from the reinforcements here.
    if (before.player->IsHorde() || now.player->IsHorde() || now.traded != before.traded) return;
    const bool isDue = GameManager::gameMode != eGameMode::Speedy || SpeedyGameControl::IsManualRound();
    const int due = isDue ? GameManager::game()->GetHandoutUnitInfo(*now.player).Total() : 0;
    const int gained = Gained(before, now);
    if (gained != due) _findings.Tell("wrong reinforcements", fmt::format("{} instead of {}", gained, due));
}

// One for a turn with conquests, while the deck has any.
void Referee::CheckCardEarned(const Standing& before, const Standing& now)
{
    const GameControl& game = *GameManager::game();
    // Losses since the last frame may belong to a conquest that the former standing doesn't know
    // yet. A deck emptied by the very card that was earned isn't judged either.
    if (now.fallen != before.fallen || !game.cards().CardsPool().Length()) return;
    const bool isDue =
        before.hasConquered && game.CanHaveCards(*before.player) && GameManager::gameMode != eGameMode::Speedy;
    // The former player's counter is read anew, since now.cardsEarned belongs to whoever is on
    // turn now.
    const int earned = before.player->statsCardsEarned - before.cardsEarned;
    if (earned != int(isDue)) _findings.Tell("wrong cards for a turn", fmt::format("{} instead of {}", earned, isDue));
}
