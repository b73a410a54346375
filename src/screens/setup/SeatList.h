#pragma once
#include "core/settings/Config.h"
#include "match/GameManager.h"
#include "match/host/MatchLobby.h"
#include "match/players/PlayerSelectInfo.h"
#include <span>

class DAvatar;

struct RelayCall;
struct RelayMember;

// The seats of the match that is being set up: who sits there, in which look and colour. The first one is the player
// who sets it up. Online, seats wait for players from elsewhere. An empty id stands for no colour.
class SeatList final : public MatchLobby {
public:
    using Colors = std::vector<std::string>;
    using eType = PlayerSelectInfo::eType;

    SeatList();
    ~SeatList() override;

    std::vector<std::unique_ptr<PlayerSelectInfo>>* Slots() override { return &_seats; }
    int Count() const { return int(_seats.size()); }
    PlayerSelectInfo* At(int idx) const; // none beyond the list
    bool Has(const RelayMember& member) const;
    bool IsWaitingForHuman() const; // on one of the seats
    int CountValidPlayers() const;  // open seats don't count
    int CountHumanPlayers() const;
    int CountRobotPlayers() const;
    bool HasEnoughPlayers() const; // to start

    void Seat(eGameSetupType type);         // those that such a match begins with
    void Add(bool isRobot, int index = -1); // at the end, unless told otherwise; nothing when all seats are taken
    void Remove(int idx);                   // a locked seat gets another person at once
    void Clear() { _seats.clear(); }
    void Randomise(int idx); // the next free colour; computer players get a new face and name, too
    // The horde has a seat in its mode, and in no other. The device of whom it takes the place, if anybody has to go.
    std::string SetZombie();
    void SetDifficulty(AI::Difficulty skill); // of all computer players

    // For the host of an online match.
    bool Seat(const RelayMember& member); // on the first open seat; false when they have one or none is left
    void FreeSeatsWithout(std::span<const RelayMember> members);           // of players who have left the room
    void TakeColorOf(const RelayCall& sender, std::string_view lobbyText); // they chose another one, if it is free

    // The colour that a seat gets. People take one from a computer player, who gets another.
    std::string TryGetColor(const std::string& currentColorID, const Colors& availableColorIDs,
                            const std::string& preferredColorID, eType type);
    std::string GetNextColor(const std::string& currentColorID, const Colors& availableColorIDs, eType type);
    std::string GetRandomUnusedColor(const Colors& availableColorIDs) const; // unlike the others, if there is one

    // The players of the match, in the order of the seats; no two wear the same colour.
    GameManager::Seats MakePlayers() const;
    static void ValidateColors(const GameManager::Seats& players);

private:
    static void Free(PlayerSelectInfo& seat);
    PlayerSelectInfo* HolderOf(std::string_view colorID) const;
    bool TakeColor(const std::string& colorID, eType type); // false when its holder keeps it
    void ValidateColors();
    std::string GiveUpSeat(); // to the horde; the device of whoever sat there
    void SetRobotLooks(PlayerSelectInfo& seat) const;
    const DAvatar* GetRobotAvatar(const PlayerSelectInfo& current) const;
    static std::string GetRobotName(bool isMale);

    std::vector<std::unique_ptr<PlayerSelectInfo>> _seats;
};
