/*
 * Turns the command line into a running match, at this device or between several. Start sets the
 * options, creates the game and passes Begin on as a callback, which seats the players and opens
 * the match screen. Meet connects to the network instead, and its handlers call StartOnline until
 * enough devices are in the room. Both ways run GameManager::Init and set the type before
 * SetOptions, and both take their AI players from ReadSeats. With --any-match, DrawnMatch provides
 * the options and the fallback for the seats.
 */
#include "app/NewMatch.h"
#include "app/Names.h"
#include "app/random/DrawnMatch.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DAvatar.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/CommandLine.h"
#include "engine/scene/Tween.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchScreen.h"
#include "network/match/MatchStart.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "network/room/PhotonPlayerExtentions.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
constexpr const char *person = "person", *usualSeats = "person,expert,hard,medium";
} // namespace

// Reads both only for what they throw and drops the results. The mode comes first, as the seats
// are checked against it.
void NewMatch::CheckOptions()
{
    Names::ReadSeats(usualSeats, person, Names::ReadGameMode());
}

void NewMatch::SetOptions()
{
    // A drawn match gets its options there, so none of those below are looked at.
    if (CommandLine::Has("--any-match")) return DrawnMatch::DrawOptions();
    MapManager::SetMap(GameData::map().Item(CommandLine::Has("--map") ? CommandLine::After("--map") : "classic"));
    GameManager::gameMode = Names::ReadGameMode();
    GameManager::isFogOfWar = CommandLine::Has("--fog");
    // The flags around this are written either way, while the turn time stays as it was without
    // the option.
    if (CommandLine::Has("--no-turn-time")) GameManager::turnTime = eTurnTime::Unlimited;
    GameManager::isAlliance = CommandLine::Has("--alliances");
    GameManager::isAutoSetup = !CommandLine::Has("--claim");
    MatchHost::debug.isAIBattle = MatchHost::debug.aiBattleCount > 0; // developers may have asked for a series
}

bool NewMatch::Start(eGameSetupType type)
{
    if (CommandLine::Has("--any-match")) {
        // Both questions come before Init, so this method has set up nothing yet when false leaves
        // the choice to the player.
        if (DrawnMatch::IsSetUpByPlayer(type)) return false;
        if (DrawnMatch::StartScenario(type)) return true;
    }
    GameManager::Init();
    Config::SetSetupGameType(type);
    SetOptions();
    // The type is captured by value, so the callback may run after Start has returned.
    GameManager::Create(type, [type] { Begin(type); }, {});
    return true;
}

void NewMatch::Begin(eGameSetupType type)
{
    GameManager::Seats seats = ReadSeats(type);
    // Has to be asked before the first seat changes hands below. It would also hold for no seats
    // at all, so ReadSeats must return at least one for front.
    const bool isWatched = std::ranges::all_of(seats, [](const auto& seat) { return seat->isAi(); });
    if (isWatched) seats.front()->ClearAI(), seats.front()->SetupHuman(true);
    // Setup takes the seats over; nothing after this line may use them.
    if (!GameManager::Setup(true, std::move(seats))) return;
    if (isWatched) WatchAIPlayers();
    if (CommandLine::Has("--any-match")) DrawnMatch::DealAsIfLate();
    MatchHost::Screen().Open();
}

bool NewMatch::Meet(eGameSetupType type)
{
    // The type only tells the two buttons apart: localSingle hosts, anything else joins.
    const bool isHost = type == eGameSetupType::localSingle;
    GameManager::Init();
    Config::SetSetupGameType(isHost ? eGameSetupType::friendsHost : eGameSetupType::friendsJoin);
    SetOptions();
    NetworkManager::Connect();
    // Static, because the handlers have to outlive this call. Meeting again puts new tokens in the
    // place of the old ones.
    static EventToken tokens[4];
    tokens[0] = NetworkEvents::OnConnected.Add([isHost] {
        const bool isOnTheWayBack = GameManager::game() || Settings::IsLastOnlineGameValid();
        if (isHost && !isOnTheWayBack) NetworkManager::Host(NetworkManager::eHostType::friends);
    });
    tokens[1] = NetworkEvents::OnRoomListChanged.Add([isHost] {
        if (isHost || Settings::IsLastOnlineGameValid()) return;
        // The guest takes the first open room while no entry is under way, and the return keeps
        // one change of the list from leading to two joins.
        for (const RelayListing& room : NetworkManager::rooms())
            if (room.isOpen && NetworkManager::Entry() == NetworkManager::eEntry::none)
                return NetworkManager::Join(false, NetworkManager::eHostType::friends, room.name, false);
    });
    // Either event may be the one that completes the room, so both ask, and StartOnline decides
    // whether it is time.
    tokens[2] = NetworkEvents::OnPlayerPropertiesChanged.Add([](const RelayMember&) { StartOnline(); });
    tokens[3] = NetworkEvents::OnPlayerEntered.Add([](const RelayMember&) { StartOnline(); });
    return true;
}

void NewMatch::StartOnline()
{
    // Runs at many changes in the room, so it must do nothing once a game exists or on a device
    // that doesn't host. The number has to match exactly: with --devices 2, three players start
    // nothing. A word that is no number makes stoi throw.
    if (GameManager::game() || !NetworkManager::isHost()) return;
    if (int(NetworkManager::players().size()) != std::stoi(CommandLine::After("--devices"))) return;
    GameManager::Seats seats;
    for (const RelayMember& member : NetworkManager::players()) {
        Player& player = *seats.emplace_back(std::make_unique<Player>(""));
        PhotonPlayerExtentions::GetPhotonData(member, player);
        // The player is already in the list, so the first one gets 1 - 1 = 0.
        player.lobbyIndex = int(seats.size()) - 1;
        player.colorID = DPlayerColor::GetOriginalColor(player.lobbyIndex)->id;
    }
    // Persons in the list are skipped, since the members of the room take their places. Two
    // devices and the usual seats give the members 0 and 1, and the three AI players 2, 3 and 4.
    for (auto& seat : ReadSeats(eGameSetupType::localSingle)) {
        if (!seat->isAi()) continue;
        seat->lobbyIndex = int(seats.size());
        seat->colorID = DPlayerColor::GetOriginalColor(seat->lobbyIndex)->id;
        seats.push_back(std::move(seat));
    }
    MatchStart::StartConfirmationPhase();
    MatchStart::InitializeGame(std::move(seats));
    if (CommandLine::Has("--any-match"))
        DrawnMatch::DealAsIfLate(); // the others get the board once more when the match begins
}

GameManager::Seats NewMatch::ReadSeats(eGameSetupType type)
{
    const std::string otherwise = CommandLine::Has("--any-match")      ? DrawnMatch::DrawSeats(type)
                                  : type == eGameSetupType::localGroup ? "person,person,medium,easy"
                                                                       : usualSeats;
    std::vector<const DAvatar*> avatars;
    for (const DAvatar* avatar : GameData::avatars())
        if (avatar->name) avatars.push_back(avatar);
    // Shuffled once and then dealt by place, so each seat takes an entry of its own. More seats
    // than named avatars make at() throw.
    ZorvRandom::Shuffle(avatars);

    GameManager::Seats seats;
    int persons = 0;
    for (const AIBattle::Seat& seat : Names::ReadSeats(otherwise, person, GameManager::gameMode)) {
        const DAvatar& avatar = *avatars.at(seats.size());
        const int place = int(seats.size());
        const bool isPerson = seat.isPerson;
        std::string name = isPerson ? ::Settings::name() : std::string(avatar.name->copy());
        // The first person keeps the plain name; the second one's ends in 2, the third one's in 3.
        if (isPerson && ++persons > 1) name += fmt::format(" {}", persons);
        Player& player = *seats.emplace_back(std::make_unique<Player>(name));
        player.lobbyIndex = place;
        player.avatarID = avatar.id;
        player.colorID = DPlayerColor::GetOriginalColor(place)->id;
        if (isPerson) {
            player.SetupHuman(persons == 1);
            continue;
        }
        const bool isCapital = GameManager::gameMode == eGameMode::CapitalConquest;
        player.SetupAI(isCapital ? AI::Type::capital : AI::Type::classic, seat.difficulty, seat.persona);
    }
    // The last seat becomes the zombie whatever the list said of it, so the usual seats lose their
    // medium player in this mode.
    if (GameManager::gameMode == eGameMode::ZombieApocalypse)
        seats.back()->SetupAI(AI::Type::zombie, AI::Difficulty::medium, AI::Persona::none);
    return seats;
}

// The screen shows the match of somebody at this device. So one seat is a person's, whom an AI player replaces as soon
// as the match runs, and again when the same players start another.
void NewMatch::WatchAIPlayers()
{
    // A static local is initialised once, so the handler is added a single time however many
    // watched matches begin.
    static const EventToken token = GameControl::GameStateChanged.Add([] {
        const auto own = std::ranges::find_if(GameManager::players, &Player::isDevice);
        if (!GameManager::hasStarted || own == GameManager::players.end() || (*own)->HasAutomatedAI()) return;
        Delay(0, [own = Ref<Player>(*own)] {
            // Asked again, because the player may be gone or automated by the time the delayed
            // call runs.
            if (!own || own->HasAutomatedAI()) return;
            MatchHost::debug.isAIBattle = true; // nobody wins by being the last person
            own->StartAutomation(true);
        });
    });
}
