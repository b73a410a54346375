#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Tween.h"
#include "ui/screens/BaseModule.h"

class DGame;
class MapListItem;
class MapSelectMapViewerModule;
class Pool;
class ScrollView;

// All games to choose from, one a row. The chosen row stands in the middle; list and viewer follow each other.
class MapListComponent final : public BaseModule {
public:
    void SetViewer(MapSelectMapViewerModule& viewer) { _mapViewer = viewer; }
    const std::vector<const DGame*>& Data() const { return _data; }

    void UpdateGamesData();
    void UpdateItems(); // after another order or another state
    MapListItem* Selected() const;
    void GotoSelectedItem(bool animate);
    void SnapToSelected();
    void CancelMoveTween() { _moveTween.Kill(); }
    void ValidateSelection(bool animate);
    void ChooseScrolled(); // what the player has scrolled to, if anything, is the choice

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;

private:
    void CreateItems();
    void Arrange(); // for the view's height
    void RemoveItems();
    void GotoItem(const MapListItem* item, bool animate);
    void OnItemClicked(MapListItem& row);
    void Choose(MapListItem& row);
    void OnItemHovered(int index, bool isHovered);
    void OnRoomIndexUpdated();
    void FollowScroll();
    void FollowWheel();

    float _seenY = 0, _target = 0; // of the content
    double _movedAt = 0;
    bool _isScrolled = false; // by the player, since the last choice
    bool _ignoreTween = true; // while it is closed
    Ref<MapSelectMapViewerModule> _mapViewer;
    Ref<ScrollView> _scroll;
    Ref<Rectangle> _listContent;
    std::vector<Ref<MapListItem>> _items; // in the order of the data
    std::vector<const DGame*> _data;
    float _arrangedHeight = 0;
    Tween _moveTween;
    Ref<Pool> _pool;
    EventToken _indexUpdated, _wheeled;
    std::vector<EventToken> _hovered;
};
