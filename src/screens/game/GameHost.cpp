/*
 * Connects the match to the interface while the match screen exists. GameHost owns the objects for
 * popups, sounds and achievements, gives MatchHost pointers to them when it is built and takes
 * them back when it is destroyed. Their methods look up a row in GameData by its key or pass the
 * call on to the overlay or the tutorial.
 */
#include "screens/game/GameHost.h"
#include "data/GameData.h"
#include "match/MatchHost.h"
#include "match/MatchSettings.h"
#include "screens/game/GameScreen.h"
#include "screens/game/help/GameTutorial.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

GameHost::GameHost(GameScreen& screen) : _popups(screen), _map(screen)
{
    MatchHost::Set(&_popups);
    MatchHost::Set(&_sounds);
    MatchHost::Set(&_achievements);
}

GameHost::~GameHost()
{
    // A bare nullptr would fit several overloads, so the cast picks the one to clear. This runs
    // before the members are destroyed, so MatchHost isn't left pointing at them.
    MatchHost::Set(static_cast<MatchPopups*>(nullptr));
    MatchHost::Set(static_cast<MatchSound*>(nullptr));
    MatchHost::Set(static_cast<MatchAchievements*>(nullptr));
}

void GamePopups::ShowError(std::string_view key, std::span<const std::string> arguments)
{
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row(key),
                                        {arguments.begin(), arguments.end()});
}

void GamePopups::ShowTutorial(std::string_view step, double delay)
{
    if (!MatchSettings::isTutorialGame()) return;
    GameTutorial& tutorial = *_screen.Tutorial();
    const DTutorial* row = GameData::tutorial().Item(step);
    if (delay <= 0) return tutorial.Show(row);
    // The row is looked up before the wait; the tutorial is held by reference and must still exist
    // when it ends.
    Delay(tutorial, delay, [&tutorial, row] { tutorial.Show(row); });
}

bool GamePopups::HasSeenTutorial(std::string_view step) const
{
    const DTutorial* row = GameData::tutorial().Item(step);
    // Outside a tutorial game, or for an unknown step, the answer is true.
    return !MatchSettings::isTutorialGame() || !row || row->HasBeenSeen();
}

void GamePopups::ResetTutorial()
{
    _screen.Tutorial()->Reset();
}

void GamePopups::HideTutorial()
{
    _screen.Tutorial()->Hide();
}

void GamePopups::ShowSpinner(std::string_view key)
{
    UIManager::overlay()->Spinner()->Open(true, true, UICopy::Row(key));
}

void GamePopups::HideSpinner()
{
    UIManager::overlay()->Spinner()->Close();
}

void GameSounds::Play(std::string_view cue)
{
    if (const DAudio* sound = GameData::audio().Item(cue)) sound->Play();
}

void GameSounds::Stop(std::string_view cue)
{
    if (const DAudio* sound = GameData::audio().Item(cue)) sound->Stop();
}

void GameAchievements::Increment(std::string_view id, int by)
{
    // An unknown id is passed over silently, here and in the methods below.
    if (const DAchievements* one = GameData::achievements().Item(id)) one->IncrementAchievement(by);
}

void GameAchievements::SetValue(std::string_view id, int value)
{
    if (const DAchievements* one = GameData::achievements().Item(id)) one->SetAchievementValue(value, true);
}

void GameAchievements::AddUniqueItem(std::string_view id, std::string_view item)
{
    using enum DAchievements::UniqueItemAchievementCondition;
    if (const DAchievements* one = GameData::achievements().Item(id)) one->AddUniqueItem(item, UseCountOfItems);
}

void GameAchievements::AddItem(std::string_view id, std::string_view item)
{
    using enum DAchievements::UniqueItemAchievementCondition;
    // Differs from AddUniqueItem only in the condition, which goes by a single item's value
    // instead of the number of items.
    if (const DAchievements* one = GameData::achievements().Item(id)) one->AddUniqueItem(item, UseValueOfSingleItem);
}
