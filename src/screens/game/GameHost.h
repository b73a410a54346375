#pragma once
#include "match/host/MatchAchievements.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchSound.h"
#include "screens/game/GameMapFeedback.h"

// The groups of MatchHost that the match screen brings, each in a class of its own. They are there as long as it is.

class GamePopups final : public MatchPopups {
public:
    explicit GamePopups(GameScreen& screen) : _screen(screen) {}

    void ShowError(std::string_view key, std::span<const std::string> arguments) override;
    void ShowTutorial(std::string_view step, double delay) override;
    bool HasSeenTutorial(std::string_view step) const override; // also when nothing is taught
    void ResetTutorial() override;
    void HideTutorial() override;
    void ShowSpinner(std::string_view key) override;
    void HideSpinner() override;

private:
    GameScreen& _screen;
};

class GameSounds final : public MatchSound {
public:
    void Play(std::string_view cue) override;
    void Stop(std::string_view cue) override;
};

// Counts in the table of achievements, which keeps the progress.
class GameAchievements final : public MatchAchievements {
public:
    void Increment(std::string_view id, int by) override;
    void SetValue(std::string_view id, int value) override;
    void AddUniqueItem(std::string_view id, std::string_view item) override;
    void AddItem(std::string_view id, std::string_view item) override;
};

class GameHost {
public:
    explicit GameHost(GameScreen& screen);
    ~GameHost();

private:
    GamePopups _popups;
    GameSounds _sounds;
    GameAchievements _achievements;
    GameMapFeedback _map;
};
