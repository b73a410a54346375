#include "app/NewMatch.h"
#include "app/Names.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DAvatar.h"
#include "data/DPlayerColor.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/CommandLine.h"
#include "engine/scene/Tween.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchScreen.h"
#include "match/turns/GameControlCards.h"
#include "network/match/MatchStart.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "network/room/PhotonPlayerExtentions.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
constexpr const char *person = "person", *usualSeats = "person,expert,hard,medium";
} // namespace

void NewMatch::CheckOptions()
{
    Names::ReadSeats(usualSeats, person, Names::ReadGameMode());
}

// Whatever set-up can choose.
void NewMatch::DrawOptions()
{
    const auto drawn = [](const auto& values) { return ZorvRandom::GetElement(values); };
    const auto isOn = [] { return ZorvRandom::GetInt(2) == 1; };
    MapManager::SetMap(GameData::map().Item(drawn(Names::Maps())));
    GameManager::gameMode = eGameMode(ZorvRandom::GetInt(int(eGameMode::Speedy) + 1));
    GameManager::turnTime = drawn(EnumUtil::GetValues<eTurnTime>());
    GameManager::maxTroops = drawn(EnumUtil::GetValues<eMaxTroops>());
    GameManager::diceRolls = drawn(EnumUtil::GetValues<eDiceRoll>());
    GameManager::portals = drawn(EnumUtil::GetValues<ePortals>());
    for (bool* option : {&GameManager::isFogOfWar, &GameManager::isBlockers, &GameManager::isFortifyOnce,
                         &GameManager::isFixedCardValues})
        *option = isOn();
    // No screen offers it, and what is placed there in secret stays on its device.
    if (CommandLine::Has("--devices") && GameManager::gameMode == eGameMode::Speedy)
        GameManager::gameMode = eGameMode::WorldDomination;
    if (MapManager::MapData() == GameData::map().frozenClassic()) GameManager::isBlockers = true; // its ice
    GameManager::isAutoSetup = ZorvRandom::GetInt(5) > 0; // choosing land takes long
}

// One person, two to four at one device or one at each device, and AI players beside them.
std::string NewMatch::DrawSeats(eGameSetupType type)
{
    const int persons = CommandLine::Has("--devices")        ? std::stoi(CommandLine::After("--devices"))
                        : type == eGameSetupType::localGroup ? 2 + ZorvRandom::GetInt(3)
                                                             : 1;
    const int fewest = std::max(persons, GameManager::gameMode == eGameMode::ZombieApocalypse ? 3 : 2);
    const int most = CommandLine::Has("--devices") ? std::min(fewest + 1, 6) : 6; // matches between devices are short
    const int seats = fewest + ZorvRandom::GetInt(most + 1 - fewest);
    std::string text = person;
    for (int i = 1; i < seats; ++i)
        text += fmt::format(
            ",{}",
            i < persons ? person : EnumUtil::ToString(ZorvRandom::GetElement(EnumUtil::GetValues<eAIDifficulty>())));
    return text;
}

void NewMatch::SetOptions()
{
    if (CommandLine::Has("--any-match")) return DrawOptions();
    MapManager::SetMap(GameData::map().Item(CommandLine::Has("--map") ? CommandLine::After("--map") : "classic"));
    GameManager::gameMode = Names::ReadGameMode();
    GameManager::isFogOfWar = CommandLine::Has("--fog");
    if (CommandLine::Has("--no-turn-time")) GameManager::turnTime = eTurnTime::Unlimited;
    GameManager::isAlliance = CommandLine::Has("--alliances");
    GameManager::isAutoSetup = !CommandLine::Has("--claim");
    MatchHost::debug.isAIBattle = MatchHost::debug.aiBattleCount > 0; // developers may have asked for a series
}

bool NewMatch::Start(eGameSetupType type)
{
    if (CommandLine::Has("--any-match")) {
        const bool isSingle = type == eGameSetupType::localSingle;
        if (ZorvRandom::GetInt(4) == 0) { // through the screens that set up matches
            if (isSingle && ZorvRandom::GetInt(2)) OfferScenario();
            return false;
        }
        static const int scenarios = ZorvRandom::GetInt(5) ? 20 : 80; // of a hundred matches: some like them best
        if (isSingle && ZorvRandom::GetInt(100) < scenarios) {
            GameManager::Init();
            StartScenario();
            return true;
        }
    }
    GameManager::Init();
    Config::SetSetupGameType(type);
    SetOptions();
    GameManager::Create(type, [type] { Begin(type); }, {});
    return true;
}

// Half of them are the tutorial, where the most can go wrong.
const DScenario& NewMatch::DrawScenario()
{
    const auto shown = GameData::scenario().FindAll([](const DScenario& one) { return one.IsVisible(); });
    return *(ZorvRandom::GetInt(2) ? ZorvRandom::GetElement(shown) : GameData::scenario().scenario_tutorial());
}

void NewMatch::StartScenario()
{
    const DScenario& scenario = DrawScenario();
    const auto start = [&scenario] {
        GameManager::StartScenario(&scenario);
        if (!scenario.IsTutorial() && IsDealtLate()) DealAsIfLate();
    };
    GameManager::Create(eGameSetupType::localScenario, start, {});
}

void NewMatch::OfferScenario()
{
    ::Settings::SetHasSeenTryOfflineFirstMessage(true);
    ::Settings::SetLastGamePlayed(DrawScenario().uid);
}

void NewMatch::Begin(eGameSetupType type)
{
    GameManager::Seats seats = ReadSeats(type);
    const bool isWatched = std::ranges::all_of(seats, [](const auto& seat) { return seat->isAi(); });
    if (isWatched) seats.front()->ClearAI(), seats.front()->SetupHuman(true);
    if (!GameManager::Setup(true, std::move(seats))) return;
    if (isWatched) WatchAIPlayers();
    if (IsDealtLate()) DealAsIfLate();
    MatchHost::Screen().Open();
}

bool NewMatch::IsDealtLate()
{
    return CommandLine::Has("--any-match") && GameManager::isAutoSetup &&
           (CommandLine::Has("--devices") || ZorvRandom::GetInt(2));
}

// As after many rounds, to where few come who press at random: one player is about to win, and all have cards.
void NewMatch::DealAsIfLate()
{
    constexpr int mostCards = 4, mostUnits = 12;
    // More may have won already. Between devices the others keep little more than the last land.
    const float mostLand =
        CommandLine::Has("--devices") && GameManager::gameMode != eGameMode::RapidPercentage ? 0.9f : 0.65f;
    const auto& players = GameManager::players;
    Player* leader = ZorvRandom::GetInt(3) ? *std::ranges::find(players, false, &Player::isAi) : players.back();
    for (Player* player : players)
        for (int i = ZorvRandom::GetInt(mostCards + 1); i > 0 && !player->IsHorde(); --i)
            if (const auto card = GameManager::game()->cards().CardsPool().Draw()) player->cards.push_back(*card);
    for (Territory* land : MapManager::Map()->Territories()) {
        const Player* owner = land->Player();
        if (!owner || owner->IsHorde()) continue;
        if (owner->CountriesOwnCount() > 1 && leader->countriesOwnPercentage() < mostLand) land->SetPlayer(leader);
        if (land->Player() == leader) land->SetUnits(land->Units() + land->Fitting(ZorvRandom::GetInt(mostUnits)));
    }
}

bool NewMatch::Meet(eGameSetupType type)
{
    const bool isHost = type == eGameSetupType::localSingle;
    GameManager::Init();
    Config::SetSetupGameType(isHost ? eGameSetupType::friendsHost : eGameSetupType::friendsJoin);
    SetOptions();
    NetworkManager::Connect();
    static EventToken tokens[4];
    tokens[0] = NetworkEvents::OnConnected.Add([isHost] {
        const bool isOnTheWayBack = GameManager::game() || Settings::IsLastOnlineGameValid();
        if (isHost && !isOnTheWayBack) NetworkManager::Host(NetworkManager::eHostType::friends);
    });
    tokens[1] = NetworkEvents::OnRoomListChanged.Add([isHost] {
        if (isHost || Settings::IsLastOnlineGameValid()) return;
        for (const RelayListing& room : NetworkManager::rooms())
            if (room.isOpen && NetworkManager::Entry() == NetworkManager::eEntry::none)
                return NetworkManager::Join(false, NetworkManager::eHostType::friends, room.name, false);
    });
    tokens[2] = NetworkEvents::OnPlayerPropertiesChanged.Add([](const RelayMember&) { StartOnline(); });
    tokens[3] = NetworkEvents::OnPlayerEntered.Add([](const RelayMember&) { StartOnline(); });
    return true;
}

void NewMatch::StartOnline()
{
    if (GameManager::game() || !NetworkManager::isHost()) return;
    if (int(NetworkManager::players().size()) != std::stoi(CommandLine::After("--devices"))) return;
    GameManager::Seats seats;
    for (const RelayMember& member : NetworkManager::players()) {
        Player& player = *seats.emplace_back(std::make_unique<Player>(""));
        PhotonPlayerExtentions::GetPhotonData(member, player);
        player.lobbyIndex = int(seats.size()) - 1;
        player.colorID = DPlayerColor::GetOriginalColor(player.lobbyIndex)->id;
    }
    for (auto& seat : ReadSeats(eGameSetupType::localSingle)) {
        if (!seat->isAi()) continue;
        seat->lobbyIndex = int(seats.size());
        seat->colorID = DPlayerColor::GetOriginalColor(seat->lobbyIndex)->id;
        seats.push_back(std::move(seat));
    }
    MatchStart::StartConfirmationPhase();
    MatchStart::InitializeGame(std::move(seats));
    if (IsDealtLate()) DealAsIfLate(); // the others get the board once more when the match begins
}

GameManager::Seats NewMatch::ReadSeats(eGameSetupType type)
{
    const std::string otherwise = CommandLine::Has("--any-match")      ? DrawSeats(type)
                                  : type == eGameSetupType::localGroup ? "person,person,medium,easy"
                                                                       : usualSeats;
    std::vector<const DAvatar*> avatars;
    for (const DAvatar* avatar : GameData::avatars())
        if (avatar->name) avatars.push_back(avatar);
    ZorvRandom::Shuffle(avatars);

    GameManager::Seats seats;
    int persons = 0;
    for (const AIBattle::Seat& seat : Names::ReadSeats(otherwise, person, GameManager::gameMode)) {
        const DAvatar& avatar = *avatars.at(seats.size());
        const int place = int(seats.size());
        const bool isPerson = seat.isPerson;
        std::string name = isPerson ? ::Settings::name() : std::string(avatar.name->copy());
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
    if (GameManager::gameMode == eGameMode::ZombieApocalypse)
        seats.back()->SetupAI(AI::Type::zombie, AI::Difficulty::medium, AI::Persona::none);
    return seats;
}

// The screen shows the match of somebody at this device. So one seat is a person's, whom an AI player replaces as soon
// as the match runs, and again when the same players start another.
void NewMatch::WatchAIPlayers()
{
    static const EventToken token = GameControl::GameStateChanged.Add([] {
        const auto own = std::ranges::find_if(GameManager::players, &Player::isDevice);
        if (!GameManager::hasStarted || own == GameManager::players.end() || (*own)->HasAutomatedAI()) return;
        Delay(0, [own = Ref<Player>(*own)] {
            if (!own || own->HasAutomatedAI()) return;
            MatchHost::debug.isAIBattle = true; // nobody wins by being the last person
            own->StartAutomation(true);
        });
    });
}
