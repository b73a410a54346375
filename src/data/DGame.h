#pragma once
#include "data/DContent.h"

class DMap;

// A game that players can choose from the map list: a custom game on one map, or a scenario.
class DGame : public DContent {
public:
    const DMap* map = nullptr;
    const DTranslation* shortName = nullptr; // of custom games
    std::string_view steamRichPresence;

    bool IsOwned() const override; // as its map
    int Index() const;             // its place among the scenarios or the custom games
    bool IsScenario() const;
    bool IsCustom() const { return !IsScenario(); }
    bool IsMapAvailable() const; // and owned, where the map is a reward

    static const DGame* GetGame(int uid); // saved matches name their game by this number
};
