#pragma once
#include <glm/glm.hpp>
#include <optional>
#include <string>
#include <vector>

// A board as its author writes it in boards/<id>.toml. Places are longitude and latitude where the board has a
// projection, else those of the home view. Each record remembers its file and line for
// error messages.
struct BoardSource {
    struct Built { // what people or time left on a land, named by a word each
        std::string houses, middle, floor, inside, ways;
        double density = 1; // how much of it the houses cover
        double trees = 0, craters = 0;
    };
    struct Territory {
        std::string where;
        int id = -1;
        std::string name;
        int card = 0; // the figure's digit, as in the map table
        int continent = 0;
        double weight = 1;                  // above 1 it spreads farther
        std::vector<glm::dvec2> at;         // where it begins to grow; more than one for several islands
        std::vector<std::string> provinces; // named land of the coast that it holds, alone or shared
        std::vector<glm::dvec2> outline;    // its land as drawn by the author
        std::optional<glm::dvec2> place;    // where its piece stands, if not where there is most room
        Built built;
        std::optional<glm::vec3> owner; // on pictures of scenarios, the colour of whoever holds it
    };
    struct Continent {
        std::string where;
        std::string name;
        int bonus = 0;
        Built built; // where its territories say nothing else
        glm::vec3 color{1};
    };
    struct Inactive { // land that takes no part in play
        std::string where;
        std::vector<glm::dvec2> at;
        Built built;
        bool areNeighbours = false; // provinces that nobody holds
    };
    struct SeaLink {
        std::string where;
        std::string from, to;
        bool wraps = false; // across the map's edge
    };
    struct Swell { // stretches the land around a place
        glm::dvec2 at{0};
        double radius = 100, by = 1; // board units, magnification in the middle
    };
    struct Islands { // enlarges and moves the islands around a place
        glm::dvec2 at{0};
        double radius = 5, by = 1; // in the coast's units
        glm::dvec2 move{0};        // board units
    };
    struct Stroke { // a line of new land or water
        std::vector<glm::dvec2> line;
        double width = 5; // board units
    };

    struct Wall : Stroke {
        std::vector<glm::dvec2> gates;
    };

    std::string where, id, coast;
    std::string theme; // if not the one of the map table
    int version = 1;
    bool isTranslated = false;
    std::vector<glm::dvec2> longitudes, latitudes; // pairs of degree and board unit; empty without a projection
    struct Globe {                                 // the land as one sees it from far above a place, at its true size
        glm::dvec2 center{0}, stretch{1};
        double turn = 0; // degrees to the left
        double even = 0; // 0 keeps true sizes, 1 makes all provinces' territories alike
        double scale = 1;
        glm::dvec2 move{0};
    };
    std::optional<Globe> globe;
    std::vector<std::string> leaveOut; // named land that vanishes
    std::vector<std::string> lakes;    // of coasts/lakes.txt, cut out of the land
    std::vector<Swell> swells;
    std::vector<Islands> islands;
    double wild = 1; // how natural lines are: 0 where people built them
    std::vector<Stroke> land, water, mountains;
    std::vector<Stroke> docks;        // land of planks
    std::vector<Stroke> slipways;     // from the shore into the water, a ship being built on each
    std::vector<Stroke> stoneBridges; // land over water; territories meet in their middle
    std::vector<Stroke> boats;        // from stern to bow; together they are the last inactive land
    std::vector<Wall> walls;          // nobody crosses them but through their gates
    std::vector<Stroke> ramparts;     // walls that only stand there
    std::vector<Stroke> gates;        // between two of them, each along its way through
    std::vector<Stroke> roads;
    std::vector<Stroke> lamps;                    // rows of them; wide ones are avenues
    std::vector<glm::vec3> sea;                   // its colours: far out, open, at the coast
    std::optional<Stroke> compass;                // a rose drawn on the water: its middle and its width
    std::vector<std::vector<glm::dvec2>> borders; // lines that no territory grows across
    std::vector<Continent> continents;
    std::vector<Territory> territories; // by id
    std::vector<Inactive> inactives;
    glm::vec3 inactiveColor{1}, lampColor{1};
    std::vector<SeaLink> seaLinks;
    double around = 0; // how far a copy beyond the map's edge stands from its territory
    using Pairs = std::vector<std::pair<std::string, std::string>>;
    Pairs apart;         // territories that share a border which nobody crosses
    Pairs unspaced;      // neighbours that have to stand closer together or farther apart than others
    double spacing = 60; // from one piece to the next, at least

    static BoardSource Read(const std::string& path);
};
