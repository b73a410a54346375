#pragma once
#include "data/DTranslation.h"

// A step of the tutorial match: its text, and what it points at.
class DTutorial : public DTranslation {
public:
    enum class eInteraction {
        tap = 0,
        tapTerritory_player = 1,
        doubleTapTerritory_player = 2,
        panMap = 3,
        deployTroops = 4
    };
    enum class eGuidePosition { top = 1, center = 0, bottom = -1 };
    enum class eArrowPoints { hide = 0, up = 1, down = 2, left = 3, right = 4 };
    // What keys and remotes go on with when he has left.
    enum class eGoOn { selection, focusLand, selectLand, endPhase };
    // What there must be to speak of, where the target doesn't tell.
    enum class eSubject { any, chosenLand, ownFighter, otherFighter };
    // What is seen of a battle meanwhile. A blitz is the dice without the arrows that choose others.
    enum class eBattle { all, fighters, dice, blitz, board };

    std::string_view nextTutorial; // when the player closes this one
    eGuidePosition guidePosition = eGuidePosition::center;
    eArrowPoints arrowPoints = eArrowPoints::hide;

    eInteraction interaction = eInteraction::tap;
    std::string_view target; // "mapTop", "region:…", "continent", "btnHelp" or the path of an element
    float delay = 0;         // seconds before it shows
    bool isAsked = false;    // the player is to use the target now
    eGoOn goOn = eGoOn::selection;
    eBattle battle = eBattle::all;
    eSubject subject = eSubject::any;

    // That the player has just completed.
    bool IsAboutContinent() const { return target == "continent"; }
    bool HasBeenSeen() const { return _hasBeenSeen; } // in this match
    void SetSeen() const { _hasBeenSeen = true; }
    static void ResetAllTutorials();
    static std::string AllSeen(); // as a text, for a match that is continued
    static void SetAllSeen(std::string_view steps);
    static void Forget(std::string_view begin); // all whose ids begin like this can be shown again

private:
    mutable bool _hasBeenSeen = false;
};
