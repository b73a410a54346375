#pragma once
#include "engine/controls/InputEvents.h"
#include "ui/elements/UIComponent.h"

class AutoSelectOther;
class HoverButton;

// The ways from the own profile to what one has reached: the platform's achievements, where it has them, and the
// leaderboard.
class ProfileAchievements final : public UIComponent {
public:
    void Initialize(); // once
    void Enter();

private:
    static bool HasAchievementsView(); // of the service where the player is signed in
    static void OnAchievementsClick();
    void OnLeaderboardClick();
    Selectable* AutoSelectAchievements(AutoSelectOther& autoSelector, Direction direction) const;

    Ref<HoverButton> _achievementsButton, _leaderboardButton;
    EventToken _achievements, _leaderboard;
};
