#include "screens/game/GameHost.h"
#include "data/GameData.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

GameHost::GameHost()
{
    MatchHost::Set(&_popups);
    MatchHost::Set(&_sounds);
    MatchHost::Set(&_achievements);
}

GameHost::~GameHost()
{
    MatchHost::Set(static_cast<MatchPopups*>(nullptr));
    MatchHost::Set(static_cast<MatchSound*>(nullptr));
    MatchHost::Set(static_cast<MatchAchievements*>(nullptr));
}

void GamePopups::ShowError(std::string_view key, std::span<const std::string> arguments)
{
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row(key),
                                        {arguments.begin(), arguments.end()});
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
    if (const DAchievements* one = GameData::achievements().Item(id)) one->AddUniqueItem(item, UseValueOfSingleItem);
}
