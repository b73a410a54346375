#pragma once
#include "GameDataTypes/SheetAchievements.h"
#include "GameDataTypes/SheetAiStats.h"
#include "GameDataTypes/SheetColorPreset.h"
#include "GameDataTypes/SheetCustom.h"
#include "GameDataTypes/SheetDice.h"
#include "GameDataTypes/SheetGameMode.h"
#include "GameDataTypes/SheetMap.h"
#include "GameDataTypes/SheetMapPack.h"
#include "GameDataTypes/SheetPlayerColor.h"
#include "GameDataTypes/SheetPlayerRating.h"
#include "GameDataTypes/SheetScenario.h"
#include "GameDataTypes/SheetTroopPiece.h"
#include <vector>

// The game's tables. Each is built when it is first asked for and lives as long as the program.
class GameData {
public:
    static const GameDataTypes::SheetMap& map() { return Sheet<GameDataTypes::SheetMap>(); }
    static const GameDataTypes::SheetMapPack& mapPack() { return Sheet<GameDataTypes::SheetMapPack>(); }
    static const GameDataTypes::SheetCustom& custom() { return Sheet<GameDataTypes::SheetCustom>(); }
    static const GameDataTypes::SheetScenario& scenario() { return Sheet<GameDataTypes::SheetScenario>(); }
    static const GameDataTypes::SheetGameMode& gameMode() { return Sheet<GameDataTypes::SheetGameMode>(); }
    static const GameDataTypes::SheetDice& dice() { return Sheet<GameDataTypes::SheetDice>(); }
    static const GameDataTypes::SheetTroopPiece& troopPiece() { return Sheet<GameDataTypes::SheetTroopPiece>(); }
    static const GameDataTypes::SheetPlayerColor& playerColor() { return Sheet<GameDataTypes::SheetPlayerColor>(); }
    static const GameDataTypes::SheetColorPreset& colorPreset() { return Sheet<GameDataTypes::SheetColorPreset>(); }
    static const GameDataTypes::SheetAiStats& aiStats() { return Sheet<GameDataTypes::SheetAiStats>(); }
    static const GameDataTypes::SheetAchievements& achievements() { return Sheet<GameDataTypes::SheetAchievements>(); }
    static const GameDataTypes::SheetPlayerRating& playerRating() { return Sheet<GameDataTypes::SheetPlayerRating>(); }

    static std::vector<AnySheet*> AllSheets();
    static void FindReferences(); // start-up: from here on the rows know their texts

private:
    template <class T> static T& Sheet()
    {
        static T& sheet = *new T;
        return sheet;
    }
};
