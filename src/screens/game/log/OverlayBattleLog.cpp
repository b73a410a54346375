/*
 * Shows the log as a scrolling list beside the player's losses and the match options. It owns the
 * log and registers it with MatchHost in Init, so entries gather while the overlay is closed.
 * Opening it rebuilds everything from the top, and while it is open each change of the log
 * refreshes it. The list asks for its rows through RowCount, RowHeight and ShowRow, which all go
 * by the readable entries, so row numbers fit the present reader.
 */
#include "screens/game/log/OverlayBattleLog.h"
#include "core/device/Platform.h"
#include "core/values/IntUtil.h"
#include "data/GameData.h"
#include "engine/canvas/Label.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchBattleLog.h"
#include "screens/game/GameScreen.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/log/GameMatchInfo.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/TextLabelUtil.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/AvatarHeadshot.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <fmt/format.h>

// What happened stands out; how it came about follows in smaller letters.
static std::string Shown(const std::string& message)
{
    // Blanks and line breaks at the end would make the cell too high. For a message of nothing
    // else the search gives npos, and adding 1 makes the length 0.
    const std::string_view whole = std::string_view(message).substr(0, message.find_last_not_of(" \n") + 1);
    const std::size_t first = whole.find('\n');
    if (first == whole.npos) return std::string(whole);
    // The second part starts with the line break itself, so the small letters begin on the next
    // line.
    return fmt::format("{}<size=86%>{}</size>", whole.substr(0, first), whole.substr(first));
}

OverlayBattleLog::~OverlayBattleLog()
{
    // Gives the place back only if it still holds this log, so a log that was set later stays in
    // use.
    if (&MatchHost::BattleLog() == &_log) MatchHost::Set(static_cast<MatchBattleLog*>(nullptr));
}

void OverlayBattleLog::Init()
{
    OverlayModule::Init();
    MatchHost::Set(&_log);
    _titleLabel = Get<Label>("page/title");
    _troopsKilledLabel = Get<Label>("page/side/killed");
    _troopsLostLabel = Get<Label>("page/side/lost");
    _gameIDTitle = Get<Label>("page/side/idTitle");
    _gameIDLabel = Get<Label>("page/side/id");
    _infoLabel = Get<Label>("page/side/options/content/info");
    _goBattle = Get("page/goBattle");
    _scroller = Get<ListView>("page/list");
    _measure = Get<Label>("page/list/item/message");
    _closeButton = Get<HoverButton>("page/close");
    _scroller->SetOwner(this);
    _closed = _closeButton->Clicked.Add([this] {
        GameData::audio().sfx_UiRedCloseButton()->Play();
        Close();
    });
    _changed = _log.Changed.Add([this] {
        // Nothing is missed while closed, because OnOpenModule reloads the whole list.
        if (!IsModuleOpen()) return;
        ShowInfo();
        RefreshItems(false);
    });
}

bool OverlayBattleLog::ShouldClose(GameAnnouncementCall::eType announcement, const Player* player)
{
    using enum GameAnnouncementCall::eType;
    // Received units matter just for the player of this device; the other announcements named here
    // close the log whoever they are about.
    if (announcement == unitsReceived) return player && player->isDevice();
    return announcement == defeated || announcement == zombieOutbreak || announcement == capital;
}

void OverlayBattleLog::OnOpenModule()
{
    ShowInfo();
    RefreshItems(true);
    GameScreen& game = *UIManager::game();
    game.Header()->HideButtons();
    if (game.IsCurrentState()) game.CloseAllTrays(this);
    constexpr float anywhere = 1e5f;
    HoverManager& focus = *UIManager::current->hoverManager;
    focus.EnableFreeze("battleLog", &Self());
    focus.SetFocus(_closeButton.Get());
    focus.AddAutoScroll(_scroller.Get(), 0, 0, -anywhere, anywhere);
    if (Platform::isTvOS()) HoverManager::SetGameScreenBackgroundButtonVisible(false);
}

void OverlayBattleLog::OnCloseModule()
{
    GameScreen& game = *UIManager::game();
    game.Header()->ShowButtons();
    if (game.IsCurrentState()) game.ChatSidebar()->Open();
    // The scrolling, the background button and the freeze are put back on tvOS only.
    if (!Platform::isTvOS()) return;
    UIManager::current->hoverManager->AddAutoScroll(nullptr, 0, 0, 0, 0);
    HoverManager::SetGameScreenBackgroundButtonVisible(true); // before one of them gets the focus back
    UIManager::current->hoverManager->DisableFreeze("battleLog");
}

void OverlayBattleLog::ShowInfo()
{
    const Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    // Takes the member to read, so both counters share the "-" for a device without a player.
    auto count = [own](int Player::* stats) { return own ? IntUtil::ToString(own->*stats) : std::string("-"); };
    _troopsKilledLabel->SetText(UICopy::Row("battleLog_troopsKilled")->Vars(count(&Player::statsDefeated)));
    _troopsLostLabel->SetText(UICopy::Row("battleLog_troopsLost")->Vars(count(&Player::statsLost)));
    _gameIDTitle->SetText(fmt::format("<b>{}</b>", TextLabelUtil::WithColon(UICopy::Row("ui_game_gameID")->copy())));
    _gameIDLabel->SetText(GameMatchInfo::ID());
    _infoLabel->SetText(GameMatchInfo::Lines());
}

// What somebody reads stays where it is when a new entry comes above it.
void OverlayBattleLog::RefreshItems(bool resetScroll)
{
    constexpr float spacing = 12;
    // Read before the reload, which may move the list.
    const float position = _scroller->Position();
    _scroller->Reload();
    const bool isReading = position > 0 && !resetScroll && RowCount();
    // At 300 with a new top row of 180, the list goes to 300 + 180 + 12 = 492 and the same text
    // stays in view. At the very top it stays at 0 and shows the new entry.
    _scroller->SetPosition(isReading ? position + RowHeight(0) + spacing : 0);
    // Shown in place of the list as long as there is nothing to read.
    _goBattle->SetActive(!RowCount());
}

int OverlayBattleLog::RowCount()
{
    return int(_log.Readable().size());
}

GameLogData* OverlayBattleLog::EntryAt(int row)
{
    const std::vector<GameLogData*> readable = _log.Readable();
    // Readable may give fewer entries than before when the turn passes to another player, so a row
    // can be past the end.
    return row < int(readable.size()) ? readable[std::size_t(row)] : nullptr;
}

float OverlayBattleLog::RowHeight(int row)
{
    constexpr float least = 180, around = 42;
    GameLogData* entry = EntryAt(row);
    if (!entry) return least;
    // Measuring text is slow, so it is done once for each entry and kept there.
    if (!entry->ItemHeight) {
        // Has to be the same text that ShowRow sets, or the height would not fit the cell.
        _measure->SetText(Shown(entry->Message));
        const float width = _scroller->Place().Width() + _measure->Place().SizeDifference().x;
        // Text 100 high needs 142 and gets the least height of 180; text 200 high gets 242.
        entry->ItemHeight = std::max(least, _measure->PreferredSize(width).y + around);
    }
    return entry->ItemHeight;
}

void OverlayBattleLog::ShowRow(int row, Object& cell)
{
    const GameLogData* entry = EntryAt(row);
    if (!entry) return;
    cell.SetName("GameLogItem" + IntUtil::ToString(row));
    Get<Label>(cell, "round")->SetText(fmt::format("{} {}", UICopy::Row("ui_game_round")->copy(), entry->Round + 1));
    Get<Label>(cell, "message")->SetText(Shown(entry->Message));
    if (entry->Player) Get<AvatarHeadshot>(cell, "head")->SetData(*entry->Player);
}
