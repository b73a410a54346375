/*
 * Carries what the match rules announce to the announcement queue of the game screen. The
 * constructor registers the object with MatchHost and the network channels, and from then on two
 * paths lead to the queue. Open and AddQueue put a call there directly on this device. The Show
 * methods for phases, capitals and outbreaks go through OnAll, which sends plain indices and ids
 * or calls the receiver here, and the On methods turn these back into objects before they open the
 * announcement. Traded cards take neither path but become a popup notice.
 */
#include "screens/game/announcements/GameAnnouncements.h"
#include "core/settings/Settings.h"
#include "core/values/ColorUtil.h"
#include "data/TranslationData.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/turns/CardTradeResult.h"
#include "network/room/Network.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/announcements/GameAnnouncementGetReady.h"
#include "screens/game/announcements/GameAnnouncementPhaseChange.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/PopupContentFriendsMessage.h"
#include "ui/screens/UIManager.h"

using eType = GameAnnouncementCall::eType;

// MakeCall turns one enum into the other by number, so both must list their values in the same
// order; a value added before unitsReceived in just one of them stops the build here.
static_assert(int(MatchAnnouncements::Type::unitsReceived) == int(eType::unitsReceived));

static GameAnnouncementCall MakeCall(MatchAnnouncements::Type type, Player* player, std::span<const Card> cards,
                                     int countCards)
{
    // The cards are copied out of the span, so a call that waits in the queue doesn't depend on
    // the caller's array.
    return {
        .type = eType(int(type)), .player = player, .cards = {cards.begin(), cards.end()}, .countCards = countCards};
}

GameAnnouncements::GameAnnouncements(GameScreen& screen) : _screen(screen)
{
    MatchHost::Set(static_cast<MatchAnnouncements*>(this));
    Listen();
}

GameAnnouncements::~GameAnnouncements()
{
    // Clears the entry only if it is still this object, so that a successor registered in the
    // meantime stays in place.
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

GameAnnouncementGetReady& GameAnnouncements::Greeting() const
{
    return *Queue().Get<GameAnnouncementGetReady>("getReady");
}

bool GameAnnouncements::IsWaitingForPlayers() const
{
    // The order matters: the greeting is asked for its stage only while it is the call being
    // shown, so a stage left from before doesn't count.
    return IsGettingReady() && Greeting().IsConfirmationStage();
}

int GameAnnouncements::ConfirmationCountdown() const
{
    return Greeting().ConfirmationCountdown();
}

void GameAnnouncements::StartGetReadyCountdown(int seconds)
{
    Greeting().StartGetReadyCountdown(seconds);
}

bool GameAnnouncements::GameStarted() const
{
    return Greeting().GameStarted();
}

void GameAnnouncements::ReadyForGame()
{
    Greeting().ReadyForGame();
}

// A notice at the upper edge; the match goes on.
void GameAnnouncements::ShowCardsTraded(const CardTradeResult& trade)
{
    // Nothing is shown unless the game screen is the current one. The trade must name its player.
    if (!_screen.IsCurrent()) return;
    const Player& player = *trade.player;
    const std::string text = TranslationData::notification().gameNotification_cardsTraded()->Vars(
        ColorUtil::GetHexString(ColorUtil::ReadableOnPaper(player.Color())), player.ColorName(), trade.troopsGained);
    UIManager::overlay()->Popup()->FriendsMessage()->OpenNotificationInfo(
        player.avatarID, player.DisplayName(), player.PlayerColor().UI(), text, false, false, {});
}

// What follows is shown on every device of the match, or here when there is no other.

template <class Receiver, class... Args>
static void OnAll(NetworkBehaviour& channel, std::string_view name, Receiver receiver, const Args&... args)
{
    // Outside a match nothing happens. Online only the RPC goes out and the receiver isn't called
    // here as well, or this device would show the announcement twice.
    if (!Network::IsGame()) return;
    if (Network::IsOnlineGame())
        channel.RPC_All(name, args...);
    else
        receiver(args...);
}

void GameAnnouncements::Listen()
{
    // The names, and the order and types of the parameters, must match what is passed to OnAll,
    // since only the string links sender and handler. The outbreak uses the Common channel at both
    // ends.
    NetworkBehaviour& channel = Network::Announcement();
    channel.Receive("RPC_ShowPhaseChange", [this](int player, eTurnPhase phase) { OnPhaseChange(player, phase); });
    channel.Receive("RPC_ShowCapitalSelect", [this](const std::string& device) {
        // Each device gets the message, but only the one whose id was sent shows it. Offline the
        // receiver in ShowCapitalSelect skips this test.
        if (device == ::Settings::deviceID()) OnCapital("Select");
    });
    channel.Receive("RPC_ShowCapitalActive", [this] { OnCapital("Active"); });
    channel.Receive("RPC_ShowCapitalInactive", [this] { OnCapital("Inactive"); });
    Network::Common().Receive("RPC_ShowZombieOutbreakAnnouncement",
                              [this](const std::vector<int>& territories, const std::vector<int>& players, int zombie) {
                                  OnZombieOutbreak(territories, players, zombie);
                              });
}

void GameAnnouncements::ShowPhaseChange(Player* player, eTurnPhase phase)
{
    // The player travels as an index, as a pointer means nothing on another device.
    if (player)
        OnAll(
            Network::Announcement(), "RPC_ShowPhaseChange",
            [this](int index, eTurnPhase newPhase) { OnPhaseChange(index, newPhase); }, player->IdxPlayer(), phase);
}

void GameAnnouncements::OnPhaseChange(int index, eTurnPhase phase)
{
    Player* player = Network::GetPlayer(index);
    // An index that names no player here is dropped, and ShouldShow can still refuse the
    // announcement.
    if (player && GameAnnouncementPhaseChange::ShouldShow(*player)) Queue().OpenPhase(*player, phase);
}

void GameAnnouncements::ShowCapitalSelect(Player* player)
{
    if (player)
        OnAll(
            Network::Announcement(), "RPC_ShowCapitalSelect", [this](const auto&) { OnCapital("Select"); },
            player->deviceId);
}

void GameAnnouncements::ShowCapitalActive()
{
    OnAll(Network::Announcement(), "RPC_ShowCapitalActive", [this] { OnCapital("Active"); });
}

void GameAnnouncements::ShowCapitalInactive()
{
    OnAll(Network::Announcement(), "RPC_ShowCapitalInactive", [this] { OnCapital("Inactive"); });
}

void GameAnnouncements::OnCapital(const std::string& name)
{
    // The RPC handlers come here without passing through OnAll on this device, so the test is made
    // again.
    if (!Network::IsGame()) return;
    auto text = [&](const char* part) {
        // The key is put together from pieces: Select and Title give
        // ui_game_announcement_capitalSelectTitle.
        return std::string(UICopy::Row("ui_game_announcement_capital" + name + part)->copy());
    };
    Queue().Open({.type = eType::capital,
                  .player = GameManager::game()->devicePlayer(),
                  .capital = GameAnnouncementCapitalInfo{text("Title"), text("Description")}});
}

void GameAnnouncements::ShowZombieOutbreak(std::span<Territory* const> territories, std::span<Player* const> players,
                                           Player* zombie)
{
    if (!zombie) return;
    // Entries of both spans must not be null; only the zombie is tested.
    std::vector<int> ids, seats;
    for (const Territory* territory : territories) ids.push_back(territory->ID());
    for (const Player* player : players) seats.push_back(player->IdxPlayer());
    OnAll(
        Network::Common(), "RPC_ShowZombieOutbreakAnnouncement",
        [this](const auto&... outbreak) { OnZombieOutbreak(outbreak...); }, ids, seats, zombie->IdxPlayer());
}

void GameAnnouncements::OnZombieOutbreak(const std::vector<int>& territories, const std::vector<int>& players,
                                         int zombie)
{
    GameAnnouncementZombieOutbreakInfo info{.zombiePlayer = Network::GetPlayer(zombie)};
    if (!info.zombiePlayer || !MapManager::Map()) return;
    // Players and territories unknown here are left out one by one instead of dropping the whole
    // announcement. What remains decides the text, which names a land only if exactly one is left.
    for (int index : players)
        if (Player* player = Network::GetPlayer(index)) info.targetPlayers.emplace_back(player);
    for (int id : territories)
        if (Territory* territory = MapManager::Map()->GetTerritoryByID(id)) info.targetCountries.push_back(territory);
    Queue().Open({.type = eType::zombieOutbreak, .zombieOutbreak = std::move(info)});
}
