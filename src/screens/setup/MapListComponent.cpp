/*
 * Builds a pooled row for each game, keeps the chosen one in the middle, and turns clicks, key
 * focus and scrolling into a choice. A choice goes to the viewer first, whose current index is the
 * one record of what is chosen; the list then reads it back to glide and to mark the row. OnUpdate
 * watches the content's position, so a scroll that comes to rest chooses as well. The viewer has
 * to be set before Enter.
 */
#include "screens/setup/MapListComponent.h"
#include "assets/Pool.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "engine/controls/ScrollView.h"
#include "screens/setup/MapListItem.h"
#include "screens/setup/MapPackOrderComparer.h"
#include "screens/setup/MapSelectMapViewerModule.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr float rowHeight = 150, rowDistance = 164, rowWidth = 626;
}

void MapListComponent::Init()
{
    BaseModule::Init();
    _scroll = Get<ScrollView>("ScrollRect");
    _listContent = Get<Rectangle>("ScrollRect/ScrollContent");
    _wheeled = _scroll->Wheeled.Add([this] { FollowWheel(); });
}

void MapListComponent::Enter()
{
    BaseModule::Enter();
    CreateItems();
    _indexUpdated = _mapViewer->OnRoomIndexUpdated.Add([this] { OnRoomIndexUpdated(); });
    // _ignoreTween is still true here, so an index update raised while the viewer takes its data
    // marks the row but doesn't glide to it.
    _mapViewer->UpdateData(_data);
    _ignoreTween = false;
}

void MapListComponent::Exit()
{
    BaseModule::Exit();
    RemoveItems();
    CancelMoveTween();
    _ignoreTween = true;
    _indexUpdated = {};
}

void MapListComponent::UpdateGamesData()
{
    _data = MapPackOrderComparer::GetGames(Config::setupGameType());
}

void MapListComponent::CreateItems()
{
    RemoveItems();
    UpdateGamesData();
    _pool = Pools::Get("UI");
    for (int i = 0; i < int(_data.size()); ++i) {
        MapListItem* row = _pool->Spawn<MapListItem>("Map Select List Item");
        if (!row) return;
        row->Self().SetParent(&_listContent->Self());
        row->Self().SetLocalScale(glm::vec3(1));
        row->Place().SetSize({rowWidth, rowHeight});
        row->SetData(i, [this](MapListItem& clicked) { OnItemClicked(clicked); }, _data[i]);
        _hovered.push_back(
            row->onItemHovered.Add([this](int index, bool isHovered) { OnItemHovered(index, isHovered); }));
        _items.emplace_back(row);
    }
    Arrange();
}

// So that the first and the last row can stand in the middle, too.
void MapListComponent::Arrange()
{
    _arrangedHeight = _scroll->Place().Height();
    // With a view 800 high, half is 400: row 0 lies at -400 and row 3 at -892. Ten rows make the
    // content 800 + 1476 = 2276 high, which leaves just the 1476 of scrolling that brings the last
    // row to the middle. So a row's scroll position is rowDistance times its index.
    const float half = std::round(_arrangedHeight / 2);
    const bool isBesideMap = _mapViewer->Place().Pixels().low.x > Place().Pixels().Center().x;
    for (const auto& row : _items) {
        row->Place().SetAnchoredPosition({0, -half - rowDistance * float(row->Index())});
        row->PointAtMap(isBesideMap);
    }
    _listContent->SetHeight(2 * half + rowDistance * float(std::max(0, int(_data.size()) - 1)));
}

void MapListComponent::OnUpdate()
{
    BaseModule::OnUpdate();
    if (_arrangedHeight != _scroll->Place().Height()) {
        Arrange();
        SnapToSelected();
    }
    FollowScroll();
}

// The row that comes to rest in the middle is meant.
void MapListComponent::FollowScroll()
{
    constexpr double atRest = 0.25;
    const float y = _listContent->AnchoredPosition().y;
    // Noted during a glide too, else the first frame after it would take the whole distance for a
    // scroll by the player.
    const bool hasMoved = std::exchange(_seenY, y) != y;
    if (_scroll->IsDragged()) CancelMoveTween();
    if (_moveTween.IsActive() || Platform::isTvOS()) return;
    _isScrolled |= hasMoved;
    // A held button counts as movement, so the quarter second doesn't run out while the player
    // holds the list still.
    if (hasMoved || Input::IsHeld(PointerButton::Left)) _movedAt = Clock::Unscaled();
    if (Clock::Unscaled() - _movedAt > atRest) ChooseScrolled();
}

// A notch while the list glides to a row leads on from there.
void MapListComponent::FollowWheel()
{
    if (!_moveTween.IsActive()) return;
    CancelMoveTween();
    // With the target at 492 and the content at 400, the remaining 92 are handed to the scroll
    // view.
    _scroll->GlideBy({0, _target - _listContent->AnchoredPosition().y});
}

void MapListComponent::ChooseScrolled()
{
    if (!std::exchange(_isScrolled, false) || _items.empty()) return;
    // A position of 250 gives 250 / 164 = 1.52, so row 2; the clamp catches a list pulled past its
    // ends.
    const int middle = int(std::lround(_listContent->AnchoredPosition().y / rowDistance));
    MapListItem& row = *_items[std::size_t(std::clamp(middle, 0, int(_items.size()) - 1))];
    row.Index() == _mapViewer->CurrentMapIndex() ? GotoSelectedItem(true) : Choose(row);
}

void MapListComponent::RemoveItems()
{
    // The hover events are let go first, so rows on their way to the pool don't call back.
    _hovered.clear();
    for (const auto& row : _items)
        if (row) PooledInstance::TryDespawn(&row->Self());
    _items.clear();
}

void MapListComponent::UpdateItems()
{
    std::vector<Ref<MapListItem>> arranged;
    for (const auto& row : _items) row->Self().SetActive(std::ranges::count(_data, row->Data()) > 0);
    for (const DGame* game : _data) {
        auto row = std::ranges::find(_items, game, [](const auto& item) { return item->Data(); });
        if (row == _items.end()) continue;
        // Counts the rows kept, so a row's index stays its position in _items. SetData also
        // unselects the row, so ValidateSelection has to follow to mark the chosen one again.
        const int place = int(arranged.size());
        (*row)->SetData(place, [this](MapListItem& clicked) { OnItemClicked(clicked); }, game);
        (*row)->Self().SetIndex(place);
        arranged.push_back(*row);
    }
    _items = std::move(arranged);
    Arrange();
}

MapListItem* MapListComponent::Selected() const
{
    const int index = _mapViewer->CurrentMapIndex();
    return index >= 0 && index < int(_items.size()) ? _items[index].Get() : nullptr;
}

void MapListComponent::GotoItem(const MapListItem* item, bool animate)
{
    // Done even without a row: the old glide ends, and a pending scroll no longer leads to a
    // choice.
    CancelMoveTween();
    _isScrolled = false;
    if (!item) return;
    _target = rowDistance * float(item->Index());
    if (animate)
        _moveTween = Tween::AnchoredY(*_listContent, _target, 0.3);
    else
        _listContent->SetAnchoredY(_seenY = _target);
}

void MapListComponent::GotoSelectedItem(bool animate)
{
    GotoItem(Selected(), animate);
}

void MapListComponent::SnapToSelected()
{
    GotoSelectedItem(false);
}

void MapListComponent::ValidateSelection(bool animate)
{
    const MapListItem* selected = Selected();
    for (const auto& row : _items) row == selected ? row->Select(animate) : row->Unselect(animate);
}

// Enter on the chosen row leads on, as on its picture.
void MapListComponent::OnItemClicked(MapListItem& row)
{
    if (row.Index() != _mapViewer->CurrentMapIndex())
        Choose(row);
    else if (EventSystem::IsByKeys())
        _mapViewer->GetCurrent()->MapPressed();
}

void MapListComponent::Choose(MapListItem& row)
{
    // Must come first: the two calls after it read the viewer's current index.
    _mapViewer->JumpToIndex(row.Index(), true);
    GotoSelectedItem(true);
    ValidateSelection(true);
    GameData::audio().sfx_UiMapScroll()->Play();
}

// Arrow keys choose as they go.
void MapListComponent::OnItemHovered(int index, bool isHovered)
{
    if (!isHovered) return;
    // On a TV the focus only scrolls; the choice waits for the click.
    if (Platform::isTvOS()) return GotoItem(_items.at(index).Get(), true);
    if (!EventSystem::IsByKeys()) return;
    // Leftover scroll speed would pull against the glide.
    _scroll->Stop();
    index == _mapViewer->CurrentMapIndex() ? GotoSelectedItem(true) : Choose(*_items.at(index));
}

void MapListComponent::OnRoomIndexUpdated()
{
    if (!_ignoreTween) GotoSelectedItem(true);
    ValidateSelection(true);
}
