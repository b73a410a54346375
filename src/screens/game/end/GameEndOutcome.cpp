/*
 * Turns the facts about a finished or lost match into text keys and achievement counts. The two
 * key methods only read the flags, so whoever fills the struct has to set them first;
 * CountAchievements passes its counts on to MatchHost.
 */
#include "screens/game/end/GameEndOutcome.h"
#include "core/settings/Config.h"
#include "match/MatchHost.h"
#include "match/host/MatchAchievements.h"
#include "match/players/Player.h"

std::string_view GameEndOutcome::TitleKey() const
{
    if (!isMatchOver) return "ui_gameEnd_titleDefeated";
    return isWin ? "ui_gameEnd_titleVictory" : "ui_gameEnd_titleMatchOver";
}

std::string_view GameEndOutcome::DescriptionKey() const
{
    // Somebody else has won, so the text names the winner. Past this point a missing win means
    // that this player is out while others play on, which is what the defeat texts below are for.
    if (isMatchOver && !isWin)
        return mode == eGameMode::ZombieApocalypse && isHordeWinner ? "ui_gameEnd_descriptionPlayerWinnerZombie"
                                                                    : "ui_gameEnd_descriptionPlayerWinner";
    switch (mode) {
    case eGameMode::WorldDomination:
    case eGameMode::Speedy:
        if (isWin && isLandLeft) return "ui_gameEnd_descriptionWorldSecretMissionsVictory";
        return isWin ? "ui_gameEnd_descriptionWorldDominationVictory" : "ui_gameEnd_descriptionWorldDominationDefeat";
    case eGameMode::RapidRound:
        return isWin ? "ui_gameEnd_descriptionRapidRoundVictory" : "ui_gameEnd_descriptionRapidRoundDefeat";
    case eGameMode::RapidPercentage:
        return isWin ? "ui_gameEnd_descriptionRapidPercentageVictory" : "ui_gameEnd_descriptionRapidPercentageDefeat";
    case eGameMode::ZombieApocalypse:
        if (isWin) return "ui_gameEnd_descriptionZombieApocalypseVictory";
        return isHordeWinner ? "ui_gameEnd_descriptionZombieApocalypseDefeatZombie"
                             : "ui_gameEnd_descriptionZombieApocalypseDefeatHuman";
    case eGameMode::CapitalConquest:
        return isWin ? "ui_gameEnd_descriptionWorldCapitalsVictory" : "ui_gameEnd_descriptionWorldCapitalsDefeat";
    default:
        return {};
    }
}

void GameEndOutcome::CountAchievements(const Player& player) const
{
    MatchAchievements& achievements = MatchHost::Achievements();
    if (isWin) {
        achievements.Increment("a_win200");
        const bool isOnline = Config::SetupIsOnline();
        // A win raises all four counters: online these are a_winMPonline1, a_winMPonline25,
        // a_winMPonline50 and a_winMPonline100.
        for (const char* count : {"1", "25", "50", "100"})
            achievements.Increment((isOnline ? "a_winMPonline" : "a_winSP") + std::string(count));
        // Every loss below adds one to a_lose3row, so two losses, a win and a loss leave it at 1.
        achievements.SetValue("a_lose3row", 0);
        return;
    }
    for (const char* id : {"a_lose3", "a_lose10", "a_lose50", "a_lose3row"}) achievements.Increment(id);
    if (player.statsMoved < 1) achievements.Increment("a_loseBeforeTurn");
}
