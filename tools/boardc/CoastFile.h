#pragma once
#include "Lines.h"
#include <string>

// A piece of land: its outer ring, then the lakes in it. Points are longitude and latitude, or board units.
struct Land {
    std::string name; // of the province it belongs to; empty where land has only a coast
    std::vector<Ring> rings;
};

// Coastlines as text: a line a ring, "land" or "lake" and its points; a lake belongs to the land before it. Provinces
// bear their name: "land Somme: 1.2,50.1 …".
class CoastFile {
public:
    static std::vector<Land> Read(const std::string& path);
    static void Write(const std::string& path, const std::vector<Land>& lands, const std::string& comment);

    // Reads the outlines of a world-atlas file and keeps what is larger than the tolerance (degrees) inside the box
    // (west, south, east, north).
    static std::vector<Land> Import(const std::string& path, double tolerance, glm::dvec4 box);
};
