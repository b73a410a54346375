#pragma once
#include "engine/controls/ListView.h"
#include "screens/game/announcements/GameAnnouncementCall.h"
#include "screens/game/log/GameLog.h"
#include "ui/screens/OverlayModule.h"

class HoverButton;
class Label;

// The battle log: what has happened in the match, beside its numbers and options. It records also while it is closed.
class OverlayBattleLog final : public OverlayModule, private ListOwner {
public:
    ~OverlayBattleLog() override;

    // Something that everybody should see takes its place.
    static bool ShouldClose(GameAnnouncementCall::eType announcement, const Player* player);
    void Open() { OpenModule(); }
    void Clear() { _log.Clear(); }
    Label* TitleLabel() const { return _titleLabel.Get(); }

    int BackKeyOrder() const override { return 1; }
    bool CoversScreens() const override { return true; }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

private:
    void RefreshItems(bool resetScroll);
    void ShowInfo();
    int RowCount() override;
    float RowHeight(int row) override;
    void ShowRow(int row, Object& cell) override;

    GameLogData* EntryAt(int row); // none when the device has just changed hands and the list doesn't know yet

    GameLog _log;
    Ref<ListView> _scroller;
    Ref<Label> _titleLabel, _troopsKilledLabel, _troopsLostLabel, _gameIDTitle, _gameIDLabel, _infoLabel;
    Ref<Label> _measure; // a message as wide as those in the list
    Ref<Object> _goBattle;
    Ref<HoverButton> _closeButton;
    EventToken _closed, _changed;
};
