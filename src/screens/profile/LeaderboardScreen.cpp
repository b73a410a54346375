/*
 * Shows the leaderboard by moving ten cards over a list of any length and loading its pages as the
 * player scrolls. Enter asks for the own place first, and its answer starts page 0. Each loaded
 * page calls ForceRefreshScroll, so that the next Step lays out the cards and asks for a further
 * page if the scroll position needs it. _scrollIndex, _loadingPage and _lastLoadedPage tie these
 * steps together, and Exit sets the two pages back to -1.
 */
#include "screens/profile/LeaderboardScreen.h"
#include "backend/account/ZorvUser.h"
#include "backend/social/ZorvLeaderboard.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/DCountry.h"
#include "data/GameData.h"
#include "engine/controls/ScrollView.h"
#include "screens/profile/LeaderboardItem.h"
#include "screens/profile/ProfileDetails.h"
#include "ui/elements/UICopy.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/WebLink.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr float pitch = 100; // from one row to the next
// The x of cards that have no player to show; those in use stand at 0.
constexpr float aside = 5000;
// One press adds 1000 to the speed. Three quick ones reach the limit of 3000, and a fourth adds
// nothing.
constexpr float scrollStep = 1000, scrollSpeed = 3000;
} // namespace

void LeaderboardScreen::Init()
{
    BaseScreen::Init();
    _list = Get("all/page/room/list");
    _empty = Get("all/empty");
    _playerCard = Get<LeaderboardItem>("all/page/room/own");
    _scrollPanel = Get<ScrollView>("all/page/room/list/scroller");
    _cardContainer = Get<Rectangle>("all/page/room/list/scroller/content");
    _leaderboardCard = Get<LeaderboardItem>("all/page/room/list/scroller/content/row");
    for (Card& card : _cards) card.item = InstantiateCard();
    UIExtension::Hide(*_leaderboardCard);
    BindButtons();
}

// A copy starts aside and stays there until RearrangeCards gives it a row. Its clicks are bound
// here, once, because the same ten copies serve every visit.
LeaderboardItem& LeaderboardScreen::InstantiateCard()
{
    LeaderboardItem& card = *_leaderboardCard->Self().Clone(&_cardContainer->Self()).Get<LeaderboardItem>();
    UIExtension::SetX(card, aside);
    card.Init();
    return card;
}

void LeaderboardScreen::BindButtons()
{
    const auto bind = [this](const char* path, std::function<void()> call) {
        HoverButton* button = Get<HoverButton>(path);
        button->Clicked.Add(*this, std::move(call));
        return button;
    };
    bind("all/page/room/list/ways/up", [this] { Push(-scrollStep); });
    bind("all/page/room/list/ways/down", [this] { Push(scrollStep); });
    HoverButton* more = bind("all/page/room/list/ways/more", [] { WebLink::OpenUrl(::Config::GetZorvURL()); });
    UIExtension::SetVisible(*more, !Platform::isTvOS() && !::Config::GetZorvURL().empty());
}

// The push is added to the present speed, so a press against the movement slows it first. A
// positive speed goes down the list.
void LeaderboardScreen::Push(float velocity)
{
    _scrollPanel->SetVelocity({0, std::clamp(_scrollPanel->Velocity().y + velocity, -scrollSpeed, scrollSpeed)});
}

// Rows hang downwards from the top of the content: row 0 is at 0, row 3 at -300.
float LeaderboardScreen::GetLeaderboardItemYPos(int index)
{
    return float(index) * -pitch;
}

void LeaderboardScreen::Enter()
{
    BaseScreen::Enter();
    SetBackButtonVisibility(true);
    SetNextButtonVisibility(false);
    OverlayScreen& overlay = *UIManager::overlay();
    overlay.Title()->Open(true, UICopy::Row("ui_leaderboard_title"));
    Zorv::Leaderboard().Reset();
    _scrollPanel->Stop();
    _cardContainer->SetAnchoredPosition({0, 0});
    ForceRefreshScroll();
    // This counts as loading for IsLoadingPage, so Step asks for no page before the own place is
    // answered.
    _loadingPage = awaitingOwnRank;
    _lastLoadedPage = -1;
    _list->SetActive(true);
    _empty->SetActive(false);
    UIExtension::Hide(*_playerCard);
    overlay.Spinner()->Open(false, false, UICopy::Row("ui_settings_spinner_processing"));
    GameData::serverApi().StatsUserPosn()->Ask(
        [this](const DServerApi& item, int error) { OnUserRankLoaded(item, error); }, Json::List{Zorv::UserID()});
    if (Platform::isTvOS()) hoverManager->AddAutoScroll(_scrollPanel.Get(), -200, 0, 0, 0);
    hoverManager->SetFocus(static_cast<Selectable*>(overlay.BtnBack()));
}

void LeaderboardScreen::OnUserRankLoaded(const DServerApi& item, int error)
{
    // The place is stored even if the screen was left meanwhile. An answer without a number gives
    // 0, which means no place.
    if (error == SUCCESS) Zorv::SetLeaderboardPos(item.GetItem("posn").To<int>().value_or(0));
    // Once one answer has ended the wait, or Exit has, a further one changes nothing on the
    // screen.
    if (!IsCurrentState() || _loadingPage != awaitingOwnRank) return;
    _loadingPage = -1;
    if (error != SUCCESS) HandleError(error);
    // After a failure the place stored earlier decides, and the list is loaded all the same.
    const bool hasPlace = Zorv::LeaderboardPos() >= 1;
    UIExtension::SetVisible(*_playerCard, hasPlace);
    if (hasPlace) ShowOwn(*_playerCard);
    LoadLeaderboardEntry(0);
}

// Pages count from 0 here and from 1 in the request, so page 0 is asked for as 1. Once the list
// holds MaxEntries players, nothing more is asked for and _loadingPage stays as it is.
void LeaderboardScreen::LoadLeaderboardEntry(int page)
{
    if (Zorv::Leaderboard().Players().size() >= ZorvLeaderboard::MaxEntries) return;
    _loadingPage = page;
    Zorv::Leaderboard().LoadLeaderboard([this](const DServerApi&, int error) { OnLeaderboardLoaded(error); }, page + 1);
}

// After a failure the page keeps loading, so that no further one is asked for during this visit.
void LeaderboardScreen::OnLeaderboardLoaded(int error)
{
    if (!IsCurrentState()) return;
    UIManager::overlay()->Spinner()->Close();
    const bool isEmpty = Zorv::Leaderboard().Players().empty();
    _list->SetActive(!isEmpty);
    // Codes below 0 and FRIENDS_ALREADY_LOADED_ERROR go on as loaded. On other codes the notice
    // for an empty list isn't shown, though an empty list is still hidden.
    if (error >= 0 && error != FRIENDS_ALREADY_LOADED_ERROR) return HandleError(error);
    _lastLoadedPage = std::max(_lastLoadedPage, _loadingPage);
    _loadingPage = -1;
    // The scroll position may not have changed, and Step would then return before giving cards to
    // the new players.
    ForceRefreshScroll();
    _empty->SetActive(isEmpty);
}

void LeaderboardScreen::Step()
{
    BaseScreen::Step();
    if (!IsActive()) return;
    // Rounding down matters above the top: at y = -50 the index is -1, where a plain cast would
    // give 0.
    const int index = int(std::floor(_cardContainer->AnchoredPosition().y / pitch));
    if (index == _scrollIndex) return;
    // A forced refresh makes the cards forget their rows, so that those whose row stays the same
    // are filled again too.
    if (_scrollIndex == nowhere)
        for (Card& card : _cards) card.row = -1;
    _scrollIndex = index;
    // The page after the one in which the first seen row lies. At index 0 this is 1, so page 1 is
    // asked for as soon as page 0 is there. While a page is loading, nothing further is asked for.
    const int wanted = (index + ZorvLeaderboard::EntriesPerPage) / ZorvLeaderboard::EntriesPerPage;
    if (!IsLoadingPage() && _lastLoadedPage < wanted) LoadLeaderboardEntry(_lastLoadedPage + 1);
    RearrangeCards();
}

// Lays out the ten rows from _scrollIndex on. Going from index 0 to 1 wants rows 1 to 10: cards 1
// to 9 already show theirs, and only card 0 moves, from row 0 to row 10. Above the top the loop
// begins at row 0, as there are no negative rows.
void LeaderboardScreen::RearrangeCards()
{
    auto& players = Zorv::Leaderboard().Players();
    _cardContainer->SetHeight(float(players.size()) * pitch);
    for (int row = std::max(_scrollIndex, 0); row < _scrollIndex + int(_cards.size()); ++row) {
        Card& card = _cards[std::size_t(row) % _cards.size()];
        if (card.row == row) continue;
        const bool isInList = std::size_t(row) < players.size();
        // A card beyond the end of the list remembers no row, so it is looked at again at the next
        // call, when the list may have grown.
        card.row = isInList ? row : -1;
        UIExtension::SetPosition(*card.item, isInList ? 0 : aside, GetLeaderboardItemYPos(row));
        if (isInList) SetCardInfo(row, players[std::size_t(row)], *card.item);
    }
}

// The own place is known more exactly than the list, which others' matches change meanwhile.
void LeaderboardScreen::SetCardInfo(int index, ZorvLeaderboardPlayerData& player, LeaderboardItem& card)
{
    // Say the own place is 12 but the list still has the player at 13. The entry at 12 is then
    // replaced by the own card, and the one at 13 gets the text ui_game_pause_player as its name
    // and isn't marked as own. Where both agree, the entry is shown as it came and marked.
    const bool isOwn = player.IsDevicePlayer(), isAtOwn = player.Position() == Zorv::LeaderboardPos();
    if (isOwn && !isAtOwn) player.SetDisplayName(std::string(UICopy::Row("ui_game_pause_player")->copy()));
    if (!isOwn && isAtOwn) {
        ShowOwn(card);
    } else {
        card.SetStats({index + 1, player.UserID(), player.DisplayName(), player.Points(), player.Country(),
                       &player.VIP(), player.HasPremium()});
        card.SetLooks(player.Customization().Looks());
    }
    card.SetPlayer(isAtOwn);
}

// Fills a card from the account instead of the list, for the card beside the list and for the row
// at the own place. An empty country code is passed on as null and not looked up.
void LeaderboardScreen::ShowOwn(LeaderboardItem& card)
{
    ZorvUser& user = Zorv::User();
    const std::string country = Zorv::Country();
    card.SetStats({Zorv::LeaderboardPos(), Zorv::UserID(), Zorv::DisplayName(), Zorv::Rank(),
                   country.empty() ? nullptr : DCountry::GetCountry(country), &user.VIP(), true});
    card.SetPlayer(true);
    card.SetLooks(user.Customization().Looks());
}

void LeaderboardScreen::OnHelpPressed()
{
    // The tooltip points at the own card if that is seen, else at the notice for an empty list or
    // at the list, whichever is active.
    const Object& others = _empty->IsActive() ? *_empty : *_list;
    Rectangle& place = UIExtension::IsVisible(*_playerCard) ? _playerCard->Place() : *others.OwnRectangle();
    UIManager::overlay()->Tooltip()->Open(ProfileDetails::RankHelp(), place, 0, OverlayTooltip::eEdge::top);
}

void LeaderboardScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    UIManager::overlay()->Spinner()->Close();
    // With the wait for the own place ended, its late answer can't start loading a list for a
    // screen that was left.
    _loadingPage = _lastLoadedPage = -1;
    Zorv::Leaderboard().Reset();
    for (const Card& card : _cards) card.item->Unload();
}
