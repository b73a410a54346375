#pragma once
#include "../Board.h"
#include <functional>
#include <random>

// A face of something built, seen from above in the light from the upper left.
struct Shape {
    enum class Color { Owner, Masonry, Slate, Earth, Light, Lamp }; // the others no owner changes

    Ring corners;                // of a convex face, counter-clockwise; without them it is round
    glm::dvec2 middle{0};        // of a round one
    double radius = 0, hole = 0; // the same
    float light = 1;             // beside level ground
    float bulge = 0;             // how much lighter the sunny side of a round one is
    float soft = 0;              // width of its edge
    Color color = Color::Owner;
};

// What people built on a board: houses, walls, rooms with their furniture, stations on the moon. Authors name it by a
// word for a territory or a continent; where each thing stands follows from the borders and the places of the pieces.
class Places {
public:
    struct Layer { // each lies on the ones before it
        std::vector<Shape> shadows, faces;
    };
    struct Crater {
        glm::dvec2 middle;
        double radius;
    };

    explicit Places(const Board& board);

    const std::vector<Layer>& Layers() const { return _layers; }
    const std::vector<Crater>& Craters() const { return _craters; }
    // The light on a floor's tiles, boards or bars; one pixel is so many units wide.
    float GetFloor(int owner, glm::dvec2 point, double pixel) const;
    bool IsLevel(int owner) const; // built over, so that no hills show

private:
    static constexpr glm::dvec2 shadowWay{0.65, -0.76}; // of the light from the upper left
    // How light a slope is that leans to a side, beside level ground.
    static float GetLight(glm::dvec2 side, double slope);

    enum Height { Ground, Low, High };
    struct Spot { // the x axis runs along the nearest border, the y axis away from it
        glm::dvec2 at, along;
        glm::dvec2 To(glm::dvec2 local) const { return at + along * local.x + glm::dvec2(-along.y, along.x) * local.y; }
    };
    struct Land {
        int owner;
        const BoardSource::Built* built;
        std::vector<int> cells; // of the ground
        double room = 0;
        glm::dvec2 middle{0};
        double turn = 0;
    };
    using Build = std::function<void(const Spot&, glm::dvec2 half)>;

    double Chance() { return double(_random() % 10000) / 10000; }
    double Between(double low, double high) { return low + (high - low) * Chance(); }
    bool IsFree(const Land& land, const Spot& spot, glm::dvec2 half, double margin) const;
    bool IsInside(const Land& land, const Spot& spot, glm::dvec2 half, double margin) const; // its corners
    void Take(const Spot& spot, glm::dvec2 half);
    bool Claim(const Land& land, const Spot& spot, glm::dvec2 half, double margin);
    Spot GetSpot(const Land& land, int cell) const;
    struct Row {
        double inside;          // from the border to its middle
        glm::dvec2 least, most; // sizes of the things in it
        double gap = 0;
        glm::dvec2 run{1e9}, lane{0}; // how many stand side by side before a lane, and its width
    };
    // Sets things side by side in a row that follows the border.
    void SetRow(const Land& land, const Row& row, const Build& build, const Build& buildLane = {});
    void SetQuarter(const Land& land, double margin, glm::dvec2 lot, double empty, const Build& build);
    void SetGrid(const Land& land, glm::dvec2 half, glm::dvec2 step, double margin, const Build& build);

    void Block(const Spot& spot, glm::dvec2 low, glm::dvec2 high, double tall, float light);
    void Face(Height height, const Spot& spot, glm::dvec2 low, glm::dvec2 high, float light,
              Shape::Color color = Shape::Color::Owner, float soft = 0);
    void Disc(Height height, glm::dvec2 middle, double radius, double hole, float light, float bulge = 0,
              Shape::Color color = Shape::Color::Owner, float soft = 0);
    void CastShadow(Height height, const Spot& spot, glm::dvec2 half, double tall);
    void CastRoundShadow(Height height, glm::dvec2 middle, double radius, double tall);
    void Battle(glm::dvec2 middle, double radius, Shape::Color color); // battlements around a round tower

    void BuildRoof(Height height, const Spot& spot, glm::dvec2 half, bool isHip, float tone, Shape::Color color);
    void BuildHouse(const Spot& spot, glm::dvec2 half);
    void BuildCityBlock(const Spot& spot, glm::dvec2 half);
    void BuildHighRise(const Spot& spot, glm::dvec2 half);
    void BuildRuin(const Spot& spot, glm::dvec2 half);
    void BuildDome(glm::dvec2 middle, double radius);
    void BuildPanel(const Spot& spot, glm::dvec2 half);
    void PlantTree(glm::dvec2 at, double radius);

    void BuildWall(const BoardSource::Stroke& wall);
    void BuildGate(const BoardSource::Stroke& gate);
    void BuildDock(const BoardSource::Stroke& dock);
    void BuildSlipway(const BoardSource::Stroke& slipway);
    void BuildStoneBridge(const BoardSource::Stroke& bridge);
    void BuildBoat(const BoardSource::Stroke& boat);
    void BuildRoomWalls();
    void BuildRoad(const BoardSource::Stroke& road);
    void BuildLamps(const BoardSource::Stroke& row);
    bool IsCorridor(const Borders::Line& border) const;
    void BuildCorridor(const Borders::Line& border);
    void BuildWays();
    void BuildMiddle(const Land& land);
    void LayCarpet(const Land& land);
    void BuildTower(glm::dvec2 middle, double radius);
    void BuildKeep(const Land& land, const Spot& spot, double radius);
    void BuildPad(glm::dvec2 middle, double radius);
    void BuildBeside(const Land& land, const std::string& kind);
    void BuildChurch(const Spot& spot, glm::dvec2 half);
    void BuildPagoda(const Spot& spot, glm::dvec2 half);
    void BuildHouses(const Land& land);
    void Furnish(const Land& land);
    void PlantTrees(const Land& land);
    void DigCraters(const Land& land);

    const Board& _board;
    std::vector<Layer> _layers;
    std::vector<Crater> _craters;
    std::vector<Land> _lands;
    Cells<char> _isTaken;
    std::minstd_rand _random;
};
