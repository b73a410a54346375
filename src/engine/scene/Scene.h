#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Object;

// One of the worlds that the program shows in turn: the splash, then the game. It is built piece by piece, asleep and
// out of sight, while the old one goes on, and takes its place between two frames. Objects marked KeepAcrossLoads stay.
class Scene {
public:
    using Piece = std::function<void(Object& parent)>; // what it builds below the parent becomes a top object
    static void Add(std::string name, std::vector<Piece> pieces);

    enum class Switch { WhenBuilt, WhenAllowed };
    static void Load(std::string_view name, Switch when = Switch::WhenBuilt); // given up when another is asked for
    static double Progress();                                                 // up to 0.9 until the switch, then 1
    static void AllowSwitch();

private:
    friend class Loop;
    static void Step(); // before each frame
    static void Reset();
};
