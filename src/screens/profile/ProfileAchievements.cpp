#include "screens/profile/ProfileAchievements.h"
#include "data/GameData.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/AutoSelectOther.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/UIManager.h"

void ProfileAchievements::Initialize()
{
    _achievementsButton = PartFinder::Get<HoverButton>(Self(), "achievements");
    _leaderboardButton = PartFinder::Get<HoverButton>(Self(), "leaderboard");
    for (const auto& button : {_achievementsButton, _leaderboardButton}) button->hover().isRotateEffect = false;
    _leaderboard = _leaderboardButton->Clicked.Add([this] { OnLeaderboardClick(); });
    PartFinder::Get<AutoSelectOther>(Self(), "selection")->ProcessDirectionCallback =
        [this](AutoSelectOther& sender, Direction direction) { return AutoSelectAchievements(sender, direction); };
}

// No platform of this build shows achievements of its own.
void ProfileAchievements::Enter()
{
    UIExtension::Hide(*_achievementsButton);
}

void ProfileAchievements::OnLeaderboardClick()
{
    UIManager::Goto(BaseScreen::eState::leaderboard);
    GameData::audio().sfx_UiHomeBlueButtons()->Play();
}

Selectable* ProfileAchievements::AutoSelectAchievements(AutoSelectOther& autoSelector, Direction direction) const
{
    if (direction == Direction::None) return nullptr;
    if (direction == Direction::Down)
        for (const auto& button : {_achievementsButton, _leaderboardButton})
            if (UIExtension::IsVisible(*button)) return button.Get();
    return autoSelector.FindInDirection(direction);
}
