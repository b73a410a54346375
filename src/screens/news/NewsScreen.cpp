/*
 * Fills a scrolling list with copies of two hidden template cards: first the direct messages
 * already at hand, then the posts that the backend sends. Enter builds the list and Exit destroys
 * it, so each visit starts empty. The answer to LoadNews arrives later and is dropped if the
 * player has left by then. Once the posts are in, alerts move to the top and the unread count is
 * stored for use outside this screen.
 */
#include "screens/news/NewsScreen.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvDirectMessage.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "engine/base/Device.h"
#include "engine/controls/ScrollView.h"
#include "screens/news/NewsItem.h"
#include "ui/elements/UICopy.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <ranges>

void NewsScreen::Init()
{
    BaseScreen::Init();
    newsItemTemplate = Get<NewsItem>("all/scroller/content/post");
    _messageTemplate = Get<NewsItem>("all/scroller/content/message");
    _empty = Get("all/empty");
    // The templates stay in the list as its hidden first children; PutAlertsFirst counts on that.
    UIExtension::Hide(*newsItemTemplate);
    UIExtension::Hide(*_messageTemplate);
}

void NewsScreen::Enter()
{
    BaseScreen::Enter();
    SetBackButtonVisibility(true);
    SetNextButtonVisibility(false);
    OverlayScreen& overlay = *UIManager::overlay();
    overlay.Title()->Open(true, UICopy::Row("ui_news_title"));
    ScrollView* scroller = Get<ScrollView>("all/scroller");
    scroller->Stop();
    scroller->Content()->SetAnchoredPosition({0, 0});
    // Hidden until the news is in, so that a list still loading isn't called empty.
    _empty->SetActive(false);
    if (Platform::isTvOS()) hoverManager->AddAutoScroll(scroller, 0, 0, 0, 0);
    hoverManager->SetFocus(static_cast<Selectable*>(overlay.BtnBack()));
    if (!Device::IsOnline(::Config::ServerUrl())) {
        overlay.Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("error_noConnection"),
                              {std::to_string(CALL_ERROR_TIMEOUT)});
        // Offline nothing is built, not even the direct messages.
        return;
    }
    for (const auto& message : Zorv::DirectMessage().Items()) SetupNewsItem(*_messageTemplate).Setup(message);
    LoadNews();
}

NewsItem& NewsScreen::SetupNewsItem(NewsItem& original)
{
    Object& card = original.Self().Clone(original.Self().Parent());
    // The copy is made from a hidden card and has to be switched on.
    card.SetActive(true);
    return *newsItems.emplace_back(*card.Get<NewsItem>());
}

void NewsScreen::LoadNews()
{
    UIManager::overlay()->Spinner()->Open(false, false, UICopy::Row("ui_spinner_lobby_loading"));
    GameData::serverApi().NewsGet()->Ask([this](const DServerApi& item, int error) { OnNewsLoaded(item, error); },
                                         Json::List{});
}

void NewsScreen::OnNewsLoaded(const DServerApi& item, int error)
{
    // Exit has already cleared the cards; new ones would be added to a screen that isn't shown.
    if (!IsCurrentState()) return;
    UIManager::overlay()->Spinner()->Close();
    // An answer without "results" is handled as an error. The messages set up before stay on the
    // screen.
    if (!item.ContainsKey("results")) return HandleError(error);
    for (const Json& post : item.GetList("results")) SetupNewsItem(*newsItemTemplate).Setup(post);
    PutAlertsFirst();
    CountAndStoreUnreadItems();
    _empty->SetActive(newsItems.empty());
    if (!Platform::isTvOS()) return;
    // PutAlertsFirst moves the cards on the screen but not in newsItems, so the first alert has to
    // be looked for. Without one the focus goes to the first card, and on an empty list it stays
    // where it is.
    auto first = std::ranges::find_if(newsItems, [](const auto& card) { return card->IsAlert(); });
    if (first == newsItems.end()) first = newsItems.begin();
    if (first != newsItems.end()) hoverManager->SetFocus((*first)->ExpandButton());
}

void NewsScreen::PutAlertsFirst()
{
    constexpr int behindTemplates = 2;
    // Backwards, because each alert goes in front of those moved before it. From alert A, post B,
    // alert C, first C moves to the front and then A, which gives A, C, B.
    for (const auto& card : newsItems | std::views::reverse)
        if (card->IsAlert()) card->Self().SetIndex(behindTemplates);
}

void NewsScreen::CountAndStoreUnreadItems()
{
    const auto unread = std::ranges::count_if(newsItems, [](const auto& card) { return !card->IsRead(); });
    ::Settings::SetNewsUnreadCount(int(unread));
    // With unread items left the mark stays as it was; this never sets it.
    if (unread == 0) ::Settings::SetNewsHasCritical(false);
}

void NewsScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    // The player may leave before the answer, and OnNewsLoaded then returns without closing the
    // spinner.
    UIManager::overlay()->Spinner()->Close();
    ClearAllNewsItems();
}

void NewsScreen::ClearAllNewsItems()
{
    for (const auto& card : newsItems)
        if (card) card->Self().Destroy();
    newsItems.clear();
}
