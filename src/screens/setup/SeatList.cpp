/*
 * Keeps the seats of a match in setup and turns them into players when it starts. Seat(type) fills
 * the list through Add, the host fills or frees open seats as people come and go, and MakePlayers
 * copies the taken ones into Player objects. They share _seats, whose first entry is the person
 * who sets the match up. A person may take the colour of a computer player, which then has an
 * empty id until ValidateColors() hands out a free one; Add, Randomise, Seat(member) and
 * TakeColorOf therefore call it after their changes.
 */
#include "screens/setup/SeatList.h"
#include "data/DAvatar.h"
#include "data/DCountry.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/state/GameState.h"
#include "network/room/PhotonPlayerExtentions.h"
#include <algorithm>

SeatList::SeatList()
{
    MatchHost::Set(this);
}

SeatList::~SeatList()
{
    // A newer list may have registered itself meanwhile, so only the own entry is cleared.
    if (&MatchHost::Lobby() == this) MatchHost::Set(static_cast<MatchLobby*>(nullptr));
}

PlayerSelectInfo* SeatList::At(int idx) const
{
    return idx >= 0 && idx < Count() ? _seats[idx].get() : nullptr;
}

bool SeatList::Has(const RelayMember& member) const
{
    return std::ranges::any_of(_seats, [&](const auto& seat) { return seat->deviceId == member.device; });
}

bool SeatList::IsWaitingForHuman() const
{
    return CountValidPlayers() < Count();
}

int SeatList::CountValidPlayers() const
{
    return int(std::ranges::count_if(_seats, [](const auto& seat) { return !seat->IsWaitingForHuman(); }));
}

int SeatList::CountHumanPlayers() const
{
    const eType wanted = Config::setupGameType() == eGameSetupType::localGroup ? eType::LocalHuman : eType::OnlineHuman;
    return int(std::ranges::count_if(
        _seats, [wanted](const auto& seat) { return seat->type == wanted && !seat->IsWaitingForHuman(); }));
}

int SeatList::CountRobotPlayers() const
{
    return int(std::ranges::count(_seats, eType::Robot, [](const auto& seat) { return seat->type; }));
}

bool SeatList::HasEnoughPlayers() const
{
    return Config::GetHasEnoughPlayers(Config::setupGameType(), GameManager::gameMode, CountValidPlayers(),
                                       CountHumanPlayers());
}

void SeatList::Seat(eGameSetupType type)
{
    // Has to be empty first, as Add gives the local player's data to whoever comes into an empty
    // list.
    _seats.clear();
    const bool isGroup = type == eGameSetupType::localGroup;
    const bool isOnline = type == eGameSetupType::onlineHost || type == eGameSetupType::friendsHost;
    // Other types, such as localScenario, leave the list empty.
    if (!isGroup && !isOnline && type != eGameSetupType::localSingle) return;
    Add(false);
    // With the person added above, localSingle gets three seats, two of them for computer players,
    // localGroup gets three people, and the online types get four seats, three of them open. Add
    // reads the type from Config, so Config has to hold the same type by now.
    for (int others = 0; others < (isOnline ? 3 : 2); ++others) Add(!isGroup && !isOnline);
}

void SeatList::Add(bool isRobot, int index)
{
    constexpr int mostAmongStrangers = 4;
    const bool isAmongStrangers = Config::setupGameType() == eGameSetupType::onlineHost;
    if (Count() >= Config::maxPlayers) return;
    // With four computer players in an onlineHost match a fifth is refused without notice.
    if (isRobot && isAmongStrangers && CountRobotPlayers() >= mostAmongStrangers) return;
    auto made = std::make_unique<PlayerSelectInfo>();
    PlayerSelectInfo& seat = *made;
    seat.type = isRobot ? eType::Robot : Config::SetupIsOnline() ? eType::OnlineHuman : eType::LocalHuman;
    seat.botSkill = GameManager::botDifficulty;
    // The new seat isn't in _seats yet, so the searches for used colours and avatars below see
    // only the others.
    if (_seats.empty()) {
        seat.SetLocalPhotonData();
        seat.colorID = TryGetColor({}, seat.availableColorIDs, seat.preferredColorID, seat.type);
    } else if (seat.type != eType::OnlineHuman) { // else it waits for somebody
        // Further people at this device in a localGroup match come here too: they start with a
        // drawn face and name like a computer player.
        SetRobotLooks(seat);
        seat.SetLocalPhotonDataRobot();
        seat.country = (*TranslationData::country().begin())->ISO();
        seat.vipFlag = seat.vipPlatform = "None";
        seat.colorID = GetRandomUnusedColor(seat.availableColorIDs);
    }
    const bool isInside = index >= 0 && index <= Count();
    // An index equal to Count() counts as inside and means the end; -1 and anything beyond go
    // there too.
    _seats.insert(isInside ? _seats.begin() + index : _seats.end(), std::move(made));
    ValidateColors();
}

void SeatList::Remove(int idx)
{
    if (!At(idx)) return;
    _seats.erase(_seats.begin() + idx);
    // The new person gets the index of the erased seat, so the seats behind it keep their places.
    if (Config::IsPlayerSlotLocked(Config::setupGameType(), idx)) Add(false, idx);
}

void SeatList::Randomise(int idx)
{
    PlayerSelectInfo* seat = At(idx);
    if (!seat) return;
    if (idx > 0 && seat->type != eType::OnlineHuman) SetRobotLooks(*seat);
    // May take the colour of a computer player and leave it without one, hence the ValidateColors
    // after it.
    seat->colorID = GetNextColor(seat->colorID, seat->availableColorIDs, seat->type);
    ValidateColors();
}

std::string SeatList::SetZombie()
{
    auto horde = std::ranges::find_if(_seats, [](const auto& seat) { return seat->IsZombie(); });
    if (GameManager::gameMode != eGameMode::ZombieApocalypse) {
        if (horde != _seats.end()) Remove(int(horde - _seats.begin()));
        return {};
    }
    std::string gone;
    PlayerSelectInfo* zombie = horde == _seats.end() ? nullptr : horde->get();
    if (!zombie) {
        if (Count() >= Config::maxPlayers) gone = GiveUpSeat();
        if (Count() >= Config::maxPlayers) return {}; // they all sit at this device
        // Index 1 leaves the first seat to the person who sets up the match.
        Add(true, 1);
        zombie = At(1);
        if (!zombie) return gone;
    }
    // Type and botType come before SetRobotLooks, which draws a zombie avatar only if IsZombie()
    // holds. The name comes after it, as SetRobotLooks sets a random one.
    zombie->type = eType::Robot;
    zombie->botType = AI::Type::zombie;
    zombie->colorID = GameData::playerColor().color_green()->id;
    SetRobotLooks(*zombie);
    zombie->SetName(std::string(TranslationData::copy().ui_game_zombie_name()->copy()));
    // Whoever wore the horde's colour moves to a free one. The empty current id makes GetNextColor
    // skip colours in use, so nobody else loses theirs.
    for (const auto& seat : _seats)
        if (seat.get() != zombie && seat->colorID == zombie->colorID)
            seat->colorID = GetNextColor({}, seat->availableColorIDs, seat->type);
    return gone;
}

// A computer player's, else an open one, else somebody's from elsewhere. Who sits at this device stays.
std::string SeatList::GiveUpSeat()
{
    const auto isRobot = [](const auto& seat) { return seat->type == eType::Robot; };
    const auto isOpen = [](const auto& seat) { return seat->IsWaitingForHuman(); };
    const auto isElsewhere = [](const auto& seat) { return seat->type == eType::OnlineHuman; };
    auto free = std::ranges::find_if(_seats, isRobot);
    if (free == _seats.end()) free = std::ranges::find_if(_seats, isOpen);
    // Starts behind the first seat because in an online match the host is an OnlineHuman as well.
    if (free == _seats.end()) free = std::find_if(_seats.begin() + 1, _seats.end(), isElsewhere);
    if (free == _seats.end()) return {};
    const std::string device = (*free)->deviceId;
    _seats.erase(free);
    return device;
}

void SeatList::SetDifficulty(AI::Difficulty skill)
{
    // Written to people's seats too, where MakePlayers doesn't read it.
    for (const auto& seat : _seats) seat->botSkill = skill;
}

// Players from elsewhere

bool SeatList::Seat(const RelayMember& member)
{
    if (Has(member)) return false;
    auto open = std::ranges::find_if(_seats, [](const auto& seat) { return seat->IsWaitingForHuman(); });
    if (open == _seats.end()) return false;
    PlayerSelectInfo& seat = **open;
    PhotonPlayerExtentions::GetPhotonData(member, seat);
    seat.colorID = TryGetColor({}, seat.availableColorIDs, seat.preferredColorID, seat.type);
    ValidateColors();
    return true;
}

void SeatList::Free(PlayerSelectInfo& seat)
{
    // The seat is overwritten in place, so its index and its address stay; of the old content only
    // botSkill survives.
    const AI::Difficulty skill = seat.botSkill;
    PlayerSelectInfo open;
    open.type = eType::OnlineHuman;
    open.botSkill = skill;
    seat = open;
}

void SeatList::FreeSeatsWithout(std::span<const RelayMember> members)
{
    // Seats without a device are passed over. The host's own seat is an OnlineHuman as well, so
    // members has to include the host's device.
    for (const auto& seat : _seats)
        if (seat->type == eType::OnlineHuman && !seat->deviceId.empty() &&
            std::ranges::find(members, seat->deviceId, &RelayMember::device) == members.end())
            Free(*seat);
}

void SeatList::TakeColorOf(const RelayCall& sender, std::string_view lobbyText)
{
    auto found = std::ranges::find_if(_seats, [&](const auto& seat) {
        return seat->HasDeviceID() && seat->deviceId == sender.device && seat->userId == sender.user;
    });
    if (found == _seats.end()) return;
    PlayerSelectInfo& seat = **found;
    const std::string before = seat.colorID;
    GameState::SetLobbyColor(lobbyText, sender.device, sender.user);
    // SetLobbyColor has put the choice straight into the seat. It is undone first, since HolderOf
    // could otherwise find this very seat as the holder and TakeColor would refuse.
    const std::string chosen = std::exchange(seat.colorID, before);
    const bool isTheirs = std::ranges::find(seat.availableColorIDs, chosen) != seat.availableColorIDs.end();
    if (chosen != before && isTheirs && TakeColor(chosen, seat.type)) seat.colorID = chosen;
    seat.UpdateDisplayName();
    ValidateColors();
}

// Colours

PlayerSelectInfo* SeatList::HolderOf(std::string_view colorID) const
{
    auto found = std::ranges::find(_seats, colorID, [](const auto& seat) -> std::string_view { return seat->colorID; });
    return found == _seats.end() ? nullptr : found->get();
}

bool SeatList::TakeColor(const std::string& colorID, eType type)
{
    PlayerSelectInfo* holder = HolderOf(colorID);
    if (!holder) return true;
    // People may take from a computer player but not from the horde, and a computer player takes
    // from nobody but an open seat.
    const bool isRobot = holder->type == eType::Robot && !holder->IsZombie();
    if (!holder->IsWaitingForHuman() && !(type != eType::Robot && isRobot)) return false;
    holder->colorID.clear();
    return true;
}

std::string SeatList::TryGetColor(const std::string& currentColorID, const Colors& availableColorIDs,
                                  const std::string& preferredColorID, eType type)
{
    if (availableColorIDs.empty()) return {};
    // The own colour is checked first, as TakeColor would find the seat itself as the holder.
    if (!preferredColorID.empty() && (currentColorID == preferredColorID || TakeColor(preferredColorID, type)))
        return preferredColorID;
    return GetNextColor(currentColorID, availableColorIDs, type);
}

std::string SeatList::GetNextColor(const std::string& currentColorID, const Colors& availableColorIDs, eType type)
{
    const int count = int(availableColorIDs.size());
    auto current = std::ranges::find(availableColorIDs, currentColorID);
    // Starts behind the current colour and wraps round: of red, green and blue with green current
    // it tries blue, red, green. An unknown or empty current id starts at 0.
    const int start = current == availableColorIDs.end() ? 0 : int(current - availableColorIDs.begin()) + 1;
    for (int i = 0; i < count; ++i) {
        const std::string& candidate = availableColorIDs[(start + i) % count];
        // A seat without a colour gets only one that nobody holds, which also keeps ValidateColors
        // from robbing one seat to serve another.
        if (currentColorID.empty() ? !HolderOf(candidate) : TakeColor(candidate, type)) return candidate;
    }
    return availableColorIDs.empty() ? std::string() : currentColorID;
}

// Two colours that are hard to tell apart on a board, like blue and azure.
static bool AreAlike(std::string_view one, std::string_view other)
{
    // Compared with the distance between both game values: a difference of 0.2 in two components
    // gives about 0.28 and counts as alike, 0.3 in two gives about 0.42 and doesn't.
    constexpr float clearly = 0.41f;
    const auto& colors = GameData::playerColor();
    const DPlayerColor *first = colors.Item(one), *second = colors.Item(other);
    return first && second && glm::distance(first->game, second->game) < clearly;
}

std::string SeatList::GetRandomUnusedColor(const Colors& availableColorIDs) const
{
    Colors unused, distinct;
    for (const std::string& id : availableColorIDs) {
        if (HolderOf(id)) continue;
        unused.push_back(id);
        if (std::ranges::none_of(_seats, [&](const auto& seat) { return AreAlike(seat->colorID, id); }))
            distinct.push_back(id);
    }
    // If every free colour resembles one in use, a similar free one will do.
    return ZorvRandom::GetElement(distinct.empty() ? unused : distinct);
}

void SeatList::ValidateColors()
{
    for (const auto& seat : _seats)
        if (seat->colorID.empty()) seat->colorID = GetNextColor({}, seat->availableColorIDs, seat->type);
}

void SeatList::ValidateColors(const GameManager::Seats& players)
{
    Colors left;
    for (const DPlayerColor* color : GameData::playerColor()) left.emplace_back(color->id);
    std::vector<Player*> without;
    for (const auto& player : players)
        if (!std::erase(left, player->colorID)) without.push_back(player.get());
    for (Player* player : without) {
        // With more players than colours the rest keep what they have.
        if (left.empty()) return;
        auto own = std::ranges::find_if(player->availableColorIDs,
                                        [&](const std::string& id) { return std::ranges::count(left, id) > 0; });
        player->colorID = own == player->availableColorIDs.end() ? left.front() : *own;
        std::erase(left, player->colorID);
    }
}

// Computer players

void SeatList::SetRobotLooks(PlayerSelectInfo& seat) const
{
    const DAvatar* avatar = GetRobotAvatar(seat);
    seat.avatarID = avatar->id;
    seat.frameID = GameData::frame().frame_classic()->id;
    seat.diceID = GameData::dice().dice_classicDefault_base_red()->id;
    seat.troopID = GameData::troopPiece().troop_classic_stance_idle()->id;
    seat.SetName(GetRobotName(avatar->isMale));
}

// How often each group of avatars is in the hat, by the packs of the chosen map.
static int ShareOf(DAvatar::eAvatarGroup group)
{
    using enum DAvatar::eAvatarGroup;
    // The result is the number of copies in the pool: on a fantasy map a Fantasy avatar is eight
    // times as likely as a Classic one, and a share of 0 leaves the group out. The first matching
    // pack decides; without a map only Classic is drawn.
    const auto& packs = GameData::mapPack();
    const DMap* map = MapManager::MapData();
    auto isIn = [map](const DMapPack* pack) { return map && map->IncludedWithMapPack(pack); };
    if (isIn(packs.mapPack_fantasy()) || isIn(packs.mapPack_fantasy2()))
        return group == Fantasy ? 8 : group == Classic ? 1 : 0;
    if (isIn(packs.mapPack_pirates())) return group == Pirate ? 1 : 0;
    if (isIn(packs.mapPack_scifiLunar())) return group == SciFi ? 8 : group == Classic ? 1 : 0;
    return group == Classic ? 1 : 0;
}

const DAvatar* SeatList::GetRobotAvatar(const PlayerSelectInfo& current) const
{
    const auto& avatars = GameData::avatars();
    if (current.IsZombie())
        return ZorvRandom::GetElement(
            avatars.FindAll([](const DAvatar& avatar) { return avatar.avatarGroup == DAvatar::eAvatarGroup::Zombie; }));
    std::vector<const DAvatar*> pool, unused;
    for (int i = 1; i < avatars.Count(); ++i) {
        const DAvatar* avatar = avatars.Item(i);
        if (!avatar->reference.empty() || avatar == avatars.AVATAR22MYSTERY()) continue;
        const int share = ShareOf(avatar->avatarGroup);
        pool.insert(pool.end(), share, avatar);
        if (std::ranges::none_of(_seats, [&](const auto& seat) { return seat->avatarID == avatar->id; }))
            unused.insert(unused.end(), share, avatar);
    }
    // Avatars repeat only once every one in the pool is worn.
    return ZorvRandom::GetElement(unused.empty() ? pool : unused);
}

std::string SeatList::GetRobotName(bool isMale)
{
    auto drawn = [](const auto& names) { return std::string(names.Item(ZorvRandom::GetInt(names.Count()))->name); };
    const std::string first = isMale ? drawn(GameData::botNamesM()) : drawn(GameData::botNamesF());
    return first + ' ' + drawn(GameData::botNamesSur());
}

// The match

// Their device is found in the room when the match starts.
static void SetupNet(const PhotonUser& seat, Player& player)
{
    player.userId = seat.userId;
    player.deviceId = seat.deviceId;
    player.rank = seat.rank;
    player.isAdult = seat.isAdult;
    player.hasGoldName = seat.hasGoldName;
    player.vipFlag = seat.vipFlag;
    player.vipPlatform = seat.vipPlatform;
    player.vipID = seat.vipID;
}

GameManager::Seats SeatList::MakePlayers() const
{
    const auto isClassic = [](const auto& seat) {
        return seat->type == eType::Robot && seat->botType == AI::Type::classic;
    };
    // One persona is asked for per classic computer player; when the list runs out, the rest get
    // Persona::none.
    const auto personas = GameManager::GetStartAIPersonas(int(std::ranges::count_if(_seats, isClassic)));
    auto next = personas.begin();
    GameManager::Seats players;
    for (const auto& seat : _seats) {
        if (seat->IsWaitingForHuman()) continue;
        Player& player = *players.emplace_back(std::make_unique<Player>(seat->ServerName()));
        player.country = seat->country;
        player.avatarID = seat->avatarID;
        player.colorID = seat->colorID;
        player.preferredColorID = seat->preferredColorID;
        player.availableColorIDs = seat->availableColorIDs;
        player.frameID = seat->frameID;
        player.diceID = seat->diceID;
        player.troopID = seat->troopID;
        player.lobbyIndex = seat->IdxPlayer();
        player.UpdateDisplayName();
        if (seat->type == eType::LocalHuman)
            player.SetupHuman(seat == _seats.front());
        else if (seat->type == eType::OnlineHuman)
            SetupNet(*seat, player);
        else if (seat->botType == AI::Type::zombie)
            player.SetupAI(AI::Type::zombie, seat->botSkill, AI::Persona::none);
        else
            player.SetupAI(GameManager::gameMode == eGameMode::CapitalConquest ? AI::Type::capital : seat->botType,
                           seat->botSkill, next == personas.end() ? AI::Persona::none : *next++);
    }
    ValidateColors(players);
    return players;
}
