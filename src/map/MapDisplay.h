#pragma once
#include "engine/base/Event.h"
#include "engine/base/Ray.h"
#include "map/BoardView.h"

class MapThemeInfo;
class Player;
class Territory;

// Shows the board that MapManager owns, in the look that its map and the match ask for, and finds the land under the
// pointer.
class MapDisplay {
public:
    static void Init(); // nothing shown

    // Shows the chosen map, which is read in the background. MapReady tells true once the board stands there in its
    // theme.
    static void Show(bool isSetupLobbyColors, bool resetCamera);
    static void Hide();
    static Event<bool> MapReady;

    static BoardView* Board();             // none while nothing is loaded
    static const MapThemeInfo* MapTheme(); // the applied one, or none
    static std::string GetExpectedMapThemeID();

    static TerritoryView* View(const Territory& territory); // none while it isn't on the board shown
    // Where it stands at the moment; an action across the map's edge is seen on the copy there.
    static glm::vec3 Position(const Territory& territory);
    static glm::vec3 RestPosition(const Territory& territory); // the same, as if no land were raised

    static void SetupLobby();                       // all land without an owner
    static void SetupWinner(Player& player);        // all land is the winner's
    static void SetSpotlight(const Player* player); // on the land of one player; none: on nobody's

    // The territory there, or the nearest one beside it; mirror copies too.
    static Territory* GetCountry(glm::vec2 pixel);
    static Territory* GetCountry(const Ray& ray, float indirectRadius, bool includeMirrors);

private:
    static void Dress(); // the board in its theme
};
