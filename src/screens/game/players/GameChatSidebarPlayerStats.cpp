/*
 * Writes a player's name, troops and territories on a strip and slides it between a hidden and a
 * shown place. Opening and closing move only the strip, so UpdateStats may be called in either
 * state.
 */
#include "screens/game/players/GameChatSidebarPlayerStats.h"
#include "core/values/IntUtil.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "match/GameManager.h"
#include "ui/elements/UIExtension.h"

// From the right end of the player's plate, under which it hides.
static constexpr float hiddenX = -210, shownX = -38;

void GameChatSidebarPlayerStats::Initialize(Player& data)
{
    _data = data;
    // Set at once, without a slide, so the strip starts out hidden.
    UIExtension::SetX(*this, hiddenX);
    UpdateStats();
}

void GameChatSidebarPlayerStats::UpdateStats()
{
    _nameLabel->SetText(_data->DisplayName()); // an offensive one is hidden once it is reported
    const Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    // In the fog one still reads one's own numbers and those of allies. The name is set before
    // this, so it shows for everybody.
    if (GameManager::isFogOfWar && _data != own && !_data->HasAlliance(own)) {
        _troopsLabel->SetText("???");
        return _territoriesLabel->SetText("???");
    }
    _troopsLabel->SetText(IntUtil::ToString(_data->totalUnits()));
    // Here the share of the map counts; it is cut and not rounded, so 0.427 gives 42%.
    if (GameManager::gameMode == eGameMode::RapidPercentage)
        _territoriesLabel->SetText(IntUtil::ToString(int(_data->countriesOwnPercentage() * 100)) + "%");
    else
        _territoriesLabel->SetText(IntUtil::ToString(_data->CountriesOwnCount()));
}

void GameChatSidebarPlayerStats::SetShownWidth(float width)
{
    // shownX is negative, so this adds 38 for the part that stays under the plate: 100 visible
    // needs 138.
    UIExtension::SetWidth(*this, width - shownX);
}

void GameChatSidebarPlayerStats::Open()
{
    Tween::KillAll(Place());
    Tween::AnchoredX(Place(), shownX, 0.2).SetEase(Ease::BackOut);
}

void GameChatSidebarPlayerStats::Close()
{
    Tween::KillAll(Place());
    Tween::AnchoredX(Place(), hiddenX, 0.2).SetEase(Ease::CubicIn);
}

void GameChatSidebarPlayerStats::SetTransparent(bool isTransparent)
{
    // Fades at once but comes back 0.1 seconds later. The former fade is ended first, or both
    // would change the same alpha.
    Tween::KillAll(*_group);
    Tween::Alpha(*_group, isTransparent ? 0.2f : 1, 0.2).SetDelay(isTransparent ? 0 : 0.1);
}

void GameChatSidebarPlayerStats::Read(const LayoutNode& settings)
{
    settings.Link("group", _group);
    settings.Link("name-label", _nameLabel);
    settings.Link("troops", _troopsLabel);
    settings.Link("territories", _territoriesLabel);
}
