#pragma once
#include <glm/glm.hpp>
#include <stdexcept>
#include <string>
#include <vector>

class Object;
class Selectable;
class Territory;

// What a PATH in a script means; Script.h tells how they are written. Each throws Absent when that isn't there.
class ScriptPath {
public:
    struct Absent : std::runtime_error {
        using runtime_error::runtime_error;
    };

    static Object& Find(const std::string& path);
    static const Territory& FindLand(std::string name);
    static glm::vec2 PixelOf(const std::string& path); // the middle of an object or of land

    static bool IsThere(const std::string& path);
    static bool IsUncovered(const Selectable& control); // a click on its middle reaches it
    static std::vector<Selectable*> Reachable();        // all controls that a click reaches now
};
