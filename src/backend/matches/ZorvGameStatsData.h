#pragma once
#include "backend/matches/ZorvGameCategoryStatsData.h"
#include "core/settings/GameEnums.h"
#include <optional>

// What a player did in all matches so far, in total and by kind of match.
class ZorvGameStatsData {
public:
    using Category = std::optional<ZorvGameCategoryStatsData>; // none: not known

    ZorvGameStatsData() = default;
    explicit ZorvGameStatsData(const Json& reply); // of the backend; kinds that it leaves out aren't known

    int WinStreak() const { return _winStreak; }
    int LossStreak() const { return _lossStreak; }
    int GamesCompleted() const { return _gamesCompleted; }
    int GamesWon() const { return _gamesWon; }
    int GamesLost() const { return _gamesCompleted - _gamesWon; }
    const Category& Singleplayer() const { return _singleplayer; }
    const Category& Scenario() const { return _scenario; }
    const Category& PassAndPlay() const { return _passAndPlay; }
    const Category& PlayFriends() const { return _playFriends; }
    const Category& Online() const { return _online; }
    const Category& Automatch() const { return _automatch; }
    const ZorvGameCategoryStatsData& Total() const { return _total; }

    void AddGameStats(const Player& player, eGameSetupType gameSetup, bool isWin); // one finished match

    // The stored text. One that can't be read is as if nothing had been played.
    std::string Write() const;
    static ZorvGameStatsData Read(std::string_view text);

private:
    Category* Find(eGameSetupType gameSetup);
    void AddUp(); // the total

    int _winStreak = 0, _lossStreak = 0, _gamesCompleted = 0, _gamesWon = 0;
    Category _singleplayer{std::in_place}, _scenario{std::in_place}, _passAndPlay{std::in_place},
        _playFriends{std::in_place}, _online{std::in_place}, _automatch{std::in_place};
    ZorvGameCategoryStatsData _total;
};
