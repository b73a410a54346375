/*
 * Declares the screen that holds the seats of a coming match together with the lobby that shares
 * them. The seat list and the lobby are members and live as long as the screen, while the widgets
 * are references that Init fills, so nothing here may be used before it. The public methods that
 * change seats also redraw them, so a caller need not call UpdatePlayers after them; one who
 * changes the list through Seats() must.
 */
#pragma once
#include "screens/lobby/OnlineLobby.h"
#include "screens/setup/PlayerSelectGameInfoPage.h"
#include "screens/setup/PlayerSelectItem.h"
#include "screens/setup/SeatList.h"
#include "ui/screens/BaseScreen.h"

class Ticker;

// The last screen before a match: who plays. Above the seats stands what was chosen so far. Online all devices of a
// room show it, see OnlineLobby.
class PlayerSelectScreen final : public BaseScreen {
public:
    PlayerSelectScreen() : BaseScreen(eState::settingsPlayers, true) {}

    SeatList& Seats() { return playerInfoList; }
    Rectangle& SafeAreaContainer() const { return *safeAreaContainer; }
    const std::string& ShareKey() const { return shareKey; }
    bool IsLocalAdmin() const; // may add, remove and start
    bool IsLocalPlayer(int idx) const;

    void Add(bool isRobot, int index = -1);
    void Remove(int idx);
    void Remove(const PlayerSelectItem& item) { Remove(IndexOf(item)); }
    // Like the overload above, ends in the one that takes an index, where the kick and the update
    // happen.
    void Remove(const PlayerSelectInfo& info) { Remove(info.IdxPlayer()); }
    void Clear();
    void Randomise(const PlayerSelectItem& item);
    void UpdatePlayers(); // shows the seats as they are
    void OnUpdateMapSettings();
    void ShowShareKey(); // of the room
    void NextGameInfoPage(bool instant);

    void HandleError(int errorCode) override;
    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void Step() override;
    void OnNextButtonPressed() override;
    void OnBackButtonPressed() override;
    void OnBackKeyPressed() override { OnBackButtonPressed(); }
    void UpdateRichPresence() override;
    void OnHelpPressed() override;
    void OnScreenTrayOpen(eTray tray) override;
    void OnScreenTrayClosed(eTray tray) override;

private:
    using GameInfo = PlayerSelectGameInfoPage::GameInfo;
    void BindHostSection();
    void ArrangeHostSection();
    void OnClipboardClick();
    void ShowUnknownSettings();
    int IndexOf(const PlayerSelectItem& item) const;
    void UpdatePlayer(int idx);
    void AddGameInfo(int page, std::string_view name, std::string_view label);
    const GameInfo* GetGameInfo(std::string_view name) const;
    void ShowInfo(std::string_view name, std::string_view value);
    void ValidateSideButtonVisibility();
    void UpdateHoverSelection(int idx);
    void ShowTips(std::vector<std::pair<std::string_view, Ref<Object>>> tips);
    void SetupOfflineGame(GameManager::Seats players);

    SeatList playerInfoList;
    // Gets the screen while that is still being built. Standing after playerInfoList, it is made
    // later and destroyed earlier than the list.
    OnlineLobby _lobby{*this};
    std::vector<Ref<PlayerSelectItem>> playerItemList; // by seat
    Ref<Rectangle> safeAreaContainer;
    Ref<Label> gameModeText, gameModeSubtiteText;
    Ref<Object> hostSection, shareKeyPanel, _waitingForHost;
    Ref<Rectangle> _addPlayers, _seats;
    Ref<HoverButton> addHumanButton, addAIButton, inviteButton;
    Ref<Label> shareKeyText;
    // Empty as long as there is no room.
    std::string shareKey;
    double enterTime = 0;
    Ref<Ticker> playerTicker;
    std::vector<Ref<PlayerSelectGameInfoPage>> gameInfoPageList;
    // In the order of AddGameInfo; GetGameInfo hands out pointers into it.
    std::vector<GameInfo> gameInfoList;
    Ref<Object> _infoTemplate, _pips;
    int currentGameInfoPage = -1;
    // Seconds since the last turn of a page, counted on tvOS only.
    double gameInfoAutoUpdateTime = 0;
};
