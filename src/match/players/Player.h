#pragma once
#include "data/ZorvUserVip.h"
#include "match/board/TerritoryList.h"
#include "match/players/AI.h"
#include "match/players/PhotonUser.h"
#include "match/players/PlayerShape.h"
#include "match/players/SocialInfo.h"
#include "match/turns/Card.h"
#include <array>
#include <map>
#include <memory>
#include <optional>
#include <vector>

class Map;
class Region;
class Territory;

// One seat of a match: a person on this device, an AI or a person elsewhere.
class Player : public PhotonUser {
public:
    explicit Player(const std::string& name);
    ~Player() override;

    // Seconds without a sign of life on its turn online, and whether it was warned.
    float timeInactive = 0;
    bool hasSentInactiveWarning = false;
    int lobbyIndex = 0;
    std::vector<Card> cards; // the hand, in the order drawn
    bool isQuit = false;
    int countQuitBlessing = 0;
    std::vector<Territory*> countriesConquered; // in this turn
    std::vector<Player*> attackedBy;            // each once, in order of the first attack
    bool isSpectator = false;
    int networkActor = -1; // in the online room; -1 for seats without one
    std::vector<Player*> alliancesBrokenAutomation;
    bool isBlitzMode = true;

    // How often each face was rolled, and what happened in this match.
    std::array<int, 6> statsDice{};
    int statsDefeated = 0, statsLost = 0, statsMoved = 0, statsMovedAutomated = 0, statsMovedOffline = 0;
    int statsCountriesConquered = 0, statsCountriesLost = 0, statsCardsEarned = 0, statsCardsTraded = 0;
    float statsTimePlayed = 0, statsTurnTimeElapsed = 0;

    void SetupAI(AI::Type type, AI::Difficulty difficulty, AI::Persona persona);
    void SetupAutomatedAI(AI::Type type, AI::Difficulty difficulty, AI::Persona persona);
    void ClearAI();
    void SetupHuman(bool isHost);

    int IdxPlayer() const override; // its place among the seats; -1 when it isn't there
    int LobbyIndex() const override { return lobbyIndex; }

    AI* ai() const { return _ai.get(); }
    AI* automatedAi() const { return _automatedAi.get(); } // plays for a person who is away
    AI* currentAI() const { return _ai ? _ai.get() : _automatedAi.get(); }
    template <class T> T* GetCurrentAI() const { return dynamic_cast<T*>(currentAI()); }
    bool isAi() const { return _ai != nullptr; }
    bool isCurrentlyAI() const { return _ai || _automatedAi; }
    bool IsHorde() const { return isCurrentlyAI() && currentAI()->GetType() == AI::Type::zombie; }
    bool HasAutomatedAI() const { return _automatedAi != nullptr; }
    bool isOnline() const;
    bool isConnectionLost() const;
    bool isDevice() const; // played on this device
    bool isDefeated() const;
    // Left for good while it held land. That seat has lost, however well an AI player plays it on.
    bool HasSurrendered() const { return isQuit && !isSpectator; }

    bool HasFullHand() const { return cards.size() >= 5; } // too many cards to fight: some have to be traded
    int Units() const { return _units; }                   // in hand, to be placed
    void SetUnits(int units) { _units = units; }
    Territory* OriginalCapital() const { return _originalCapital; }
    int OriginalCapitalID() const; // -1 without one
    void SetOriginalCapital(Territory* territory) { _originalCapital = territory; }
    int LastCardTradeRound() const { return _lastCardTradeRound; }
    bool IsCurrentlyAutomated() const { return _isCurrentlyAutomated; }

    int totalUnits() const; // in hand and on the board
    TerritoryList countriesOwn() const;
    TerritoryList CountriesDeployable() const; // below the troop cap
    int CountriesOwnCount() const;
    TerritoryList countriesEnemy() const; // unclaimed ones included
    float countriesOwnPercentage() const; // 0..1
    std::vector<Region*> continentsOwn() const;
    int continentsOwnBonus() const;
    int ContinentsOwnCount() const;
    int CapitalCount() const;

    SocialInfo* GetSocialInfo(const Player* other); // none about itself
    bool HasAlliance(const Player* other) const;
    bool HasAlliance() const; // with anybody who isn't on this device
    bool WasAttackedBy(const Player* other) const;
    bool WasAttackedByAll() const;

    void Forget(const Player& seat); // it is no seat any more
    void ForgetBoard();
    void ForgetMatch(); // before another one

    void AddAttackedBy(Player* other);
    void OnDefeated();
    void OnTradedInCards();
    void RememberTrade(); // without counting it
    void TrackCardsTraded() { statsCardsTraded += Card::perSet; }
    void StartAutomation(bool force);
    void StopAutomation();
    void BreakAlliancesByAutomation();
    void SetAutomationValue(bool value);
    void ResetTimeInactive();
    void ResetTracking();
    void TrackDice(int face); // 0 for a one
    void TrackWon(int unitsDefeated);
    void TrackLost(int unitsLost) { statsLost += unitsLost; }
    void TrackMove();
    void TrackCountryConquered() { ++statsCountriesConquered; }
    void TrackCountryLost() { ++statsCountriesLost; }
    void TrackCardEarned(int count) { statsCardsEarned += count; }

    std::optional<ZorvUserVip> GetVIP() const; // the verified badge, if there is one
    std::string spriteRank() const;            // name of its sprite
    std::string ColoredDisplayName() const;
    PlayerShape GetPlayerShape() const;
    std::string GetPlayerShapeText() const; // as rich text

private:
    int _units = 0;
    std::unique_ptr<AI> _ai, _automatedAi;
    std::map<const Player*, SocialInfo> _socialInfo;
    bool _isCurrentlyAutomated = false;
    Territory* _originalCapital = nullptr;
    int _lastCardTradeRound = -1;

    // AI players ask for these far more often than anything changes.
    struct OwnCount {
        const Map* board = nullptr;
        unsigned ownerChanges = 0, unitChanges = 0;
        int count = 0;
    };
    mutable OwnCount _ownCount, _ownUnits, _ownCapitals;
};
