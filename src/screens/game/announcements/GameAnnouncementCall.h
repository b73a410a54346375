#pragma once
#include "engine/base/Ref.h"
#include "match/players/Player.h"
#include "match/turns/Card.h"
#include "match/turns/UnitHandoutInfo.h"
#include <optional>
#include <string>
#include <vector>

class Territory;

// The land that the dead have taken, and from whom.
struct GameAnnouncementZombieOutbreakInfo {
    Ref<Player> zombiePlayer;
    std::vector<Ref<Player>> targetPlayers;
    std::vector<Territory*> targetCountries;
};

struct GameAnnouncementCapitalInfo {
    std::string title, description; // in the player's language
};

// One thing to announce.
struct GameAnnouncementCall {
    enum class eType {
        getReady,
        nextPlayer,
        defeated,
        cardsReceived,
        cardsSeized,
        cardsSeizedLimit,
        unitsReceived,
        zombieOutbreak,
        capital,
        phaseChange,
    };

    eType type = eType::getReady;
    Ref<Player> player; // whom it is about; none for an outbreak
    std::vector<Card> cards;
    int countCards = 0;
    std::optional<UnitHandoutInfo> unitsReceived;
    std::optional<GameAnnouncementZombieOutbreakInfo> zombieOutbreak;
    std::optional<GameAnnouncementCapitalInfo> capital;
};
