#pragma once
#include "ui/screens/BaseScreen.h"
#include <array>

class AvatarData;
class DServerApi;
class LeaderboardItem;
class ScrollView;
class ZorvLeaderboardPlayerData;

// The best players. Ten rows show any number of them: a row that leaves at one end comes back at the other.
class LeaderboardScreen final : public BaseScreen {
public:
    LeaderboardScreen() : BaseScreen(eState::leaderboard, true) {}

    static float GetLeaderboardItemYPos(int index); // in the content
    bool IsLoadingPage() const { return _loadingPage >= 0; }
    void ForceRefreshScroll() { _scrollIndex = nowhere; }

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void Step() override;
    void OnHelpPressed() override;

private:
    static constexpr int nowhere = -100;
    static constexpr int awaitingOwnRank = 999; // instead of a page

    LeaderboardItem& InstantiateCard();
    void BindButtons();
    void Push(float velocity);
    void LoadLeaderboardEntry(int page);
    void OnUserRankLoaded(const DServerApi& item, int error);
    void OnLeaderboardLoaded(int error);
    void RearrangeCards();
    void SetCardInfo(int index, ZorvLeaderboardPlayerData& player, LeaderboardItem& card);
    void ShowOwn(LeaderboardItem& card);

    Ref<LeaderboardItem> _leaderboardCard, _playerCard; // the template, and the own one beside the list
    Ref<ScrollView> _scrollPanel;
    Ref<Rectangle> _cardContainer;
    Ref<Object> _list, _empty;
    struct Card {
        Ref<LeaderboardItem> item;
        int row = -1; // that it shows
    };
    std::array<Card, 10> _cards;               // row i is shown by number i mod 10
    int _scrollIndex = 0;                      // of the first row that is seen
    int _loadingPage = 0, _lastLoadedPage = 0; // from 0; -1 for none
};
