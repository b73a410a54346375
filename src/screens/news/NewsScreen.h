#pragma once
#include "ui/screens/BaseScreen.h"

class DServerApi;
class NewsItem;

// Messages to this player, and the news for all of them.
class NewsScreen final : public BaseScreen {
public:
    NewsScreen() : BaseScreen(eState::news, false) {}

    void CountAndStoreUnreadItems(); // for the mark on the home screen

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;

private:
    NewsItem& SetupNewsItem(NewsItem& original);
    void LoadNews();
    void OnNewsLoaded(const DServerApi& item, int error);
    void PutAlertsFirst();
    void ClearAllNewsItems();

    Ref<NewsItem> newsItemTemplate, _messageTemplate;
    Ref<Object> _empty;
    std::vector<Ref<NewsItem>> newsItems;
};
