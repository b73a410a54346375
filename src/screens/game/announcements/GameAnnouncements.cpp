#include "screens/game/announcements/GameAnnouncements.h"
#include "core/values/ColorUtil.h"
#include "data/TranslationData.h"
#include "match/GameManager.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/announcements/GameAnnouncementPhaseChange.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/PopupContentFriendsMessage.h"
#include "ui/screens/UIManager.h"

using eType = GameAnnouncementCall::eType;

static_assert(int(MatchAnnouncements::Type::unitsReceived) == int(eType::unitsReceived));

static GameAnnouncementCall MakeCall(MatchAnnouncements::Type type, Player* player, std::span<const Card> cards,
                                     int countCards)
{
    return {
        .type = eType(int(type)), .player = player, .cards = {cards.begin(), cards.end()}, .countCards = countCards};
}

// Notices show their text as it is written.
static std::string WithoutTags(const std::string& text)
{
    std::string plain;
    bool isTag = false;
    for (char letter : text) {
        if (letter == '<') isTag = true;
        if (!isTag) plain += letter;
        if (letter == '>') isTag = false;
    }
    return plain;
}

GameAnnouncements::GameAnnouncements(GameScreen& screen) : _screen(screen)
{
    MatchHost::Set(static_cast<MatchAnnouncements*>(this));
}

GameAnnouncements::~GameAnnouncements()
{
    if (&MatchHost::Announcements() == this) MatchHost::Set(static_cast<MatchAnnouncements*>(nullptr));
}

GameAnnouncement& GameAnnouncements::Queue() const
{
    return *_screen.Announcement();
}

void GameAnnouncements::Open(Type type, Player* player, std::span<const Card> cards, int countCards,
                             const UnitHandoutInfo* units)
{
    GameAnnouncementCall call = MakeCall(type, player, cards, countCards);
    if (units) call.unitsReceived = *units;
    Queue().Open(std::move(call));
}

void GameAnnouncements::AddQueue(Type type, Player* player, std::span<const Card> cards, int countCards)
{
    Queue().AddQueue(MakeCall(type, player, cards, countCards));
}

void GameAnnouncements::CheckQueue()
{
    Queue().CheckQueue();
}

void GameAnnouncements::Freeze()
{
    Queue().Freeze();
}

void GameAnnouncements::Reset()
{
    Queue().Reset();
}

bool GameAnnouncements::IsGettingReady() const
{
    return _screen.IsCurrent() && Queue().IsCall(GameAnnouncement::eType::getReady);
}

// A notice at the upper edge; the match goes on.
void GameAnnouncements::ShowCardsTraded(const CardTradeResult& trade)
{
    if (!_screen.IsCurrent()) return;
    const Player& player = *trade.player;
    const std::string text = WithoutTags(TranslationData::notification().gameNotification_cardsTraded()->Vars(
        ColorUtil::GetHexString(player.Color()), player.ColorName(), trade.troopsGained));
    UIManager::overlay()->Popup()->FriendsMessage()->OpenNotificationInfo(player.avatarID, player.DisplayName(),
                                                                          player.colorID, text, false, false, {});
}

void GameAnnouncements::ShowPhaseChange(Player* player, eTurnPhase phase)
{
    if (player && _screen.IsCurrent() && GameAnnouncementPhaseChange::ShouldShow(*player))
        Queue().OpenPhase(*player, phase);
}

void GameAnnouncements::ShowCapitalSelect(Player* player)
{
    ShowCapital(player, "ui_game_announcement_capitalSelectTitle", "ui_game_announcement_capitalSelectDescription");
}

void GameAnnouncements::ShowCapitalActive()
{
    ShowCapital(nullptr, "ui_game_announcement_capitalActiveTitle", "ui_game_announcement_capitalActiveDescription");
}

void GameAnnouncements::ShowCapitalInactive()
{
    ShowCapital(nullptr, "ui_game_announcement_capitalInactiveTitle",
                "ui_game_announcement_capitalInactiveDescription");
}

void GameAnnouncements::ShowCapital(Player* player, std::string_view title, std::string_view description)
{
    if (!_screen.IsCurrent() || !GameManager::game()) return;
    if (!player) player = GameManager::game()->devicePlayer();
    Queue().Open({.type = eType::capital,
                  .player = player,
                  .capital = GameAnnouncementCapitalInfo{std::string(UICopy::Row(title)->copy()),
                                                         std::string(UICopy::Row(description)->copy())}});
}

void GameAnnouncements::ShowZombieOutbreak(std::span<Territory* const> territories, std::span<Player* const> players,
                                           Player* zombie)
{
    if (!zombie || !_screen.IsCurrent()) return;
    GameAnnouncementZombieOutbreakInfo info{.zombiePlayer = zombie};
    for (Player* player : players) info.targetPlayers.emplace_back(player);
    info.targetCountries.assign(territories.begin(), territories.end());
    Queue().Open({.type = eType::zombieOutbreak, .zombieOutbreak = std::move(info)});
}
