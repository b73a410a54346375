/*
 * Reads and writes coastlines as lines of text, and imports them from a world-atlas file in
 * TopoJSON. Import rebuilds rings from shared arcs, puts them on one continuous range of
 * longitudes, thins them out and keeps those that matter inside a box. In the resulting lands the
 * outer ring comes first and its lakes follow, an order on which Write relies. Files that can't be
 * opened and malformed lines end in exceptions.
 */
#include "CoastFile.h"
#include "SourceError.h"
#include "geometry/Simplify.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

constexpr double beringStrait = -169, margin = 35; // degrees

std::vector<Land> CoastFile::Read(const std::string& path)
{
    std::ifstream file(path);
    if (!file) throw std::runtime_error("can't read " + path);
    std::vector<Land> lands;
    std::string line, kind;
    for (int number = 1; std::getline(file, line); number++) {
        std::istringstream words(line);
        if (!(words >> kind) || kind[0] == '#') continue;
        if (kind != "land" && kind != "lake")
            throw SourceError(fmt::format("{}:{}", path, number), "a ring is \"land\" or \"lake\"");
        if (kind == "land") {
            lands.emplace_back();
            const size_t colon = line.find(':');
            if (colon != std::string::npos) {
                // The name starts after "land " at the line's beginning: in "land Somme: 1.2,50.1"
                // the colon is at 10, which leaves five letters. It may have spaces, so reading
                // goes on behind the colon.
                lands.back().name = line.substr(5, colon - 5);
                words.seekg(std::streamoff(colon) + 1);
            }
        }
        if (lands.empty()) throw SourceError(fmt::format("{}:{}", path, number), "a lake without land");
        Ring ring;
        char comma;
        for (glm::dvec2 point; words >> point.x >> comma >> point.y;) ring.push_back(point);
        // The loop above stops at the first thing that isn't a point; unless that is the line's
        // end, the line is malformed.
        if (ring.size() < 3 || !words.eof())
            throw SourceError(fmt::format("{}:{}", path, number), "points are written 12.3,45.6");
        lands.back().rings.push_back(std::move(ring));
    }
    return lands;
}

void CoastFile::Write(const std::string& path, const std::vector<Land>& lands, const std::string& comment)
{
    std::ofstream file(path);
    file << "# " << comment << "\n";
    for (const Land& land : lands) {
        for (size_t i = 0; i < land.rings.size(); i++) {
            // Names aren't written, so a land reads back without one, and its points with two
            // decimals.
            file << (i ? "lake" : "land");
            for (glm::dvec2 point : land.rings[i]) file << fmt::format(" {:.2f},{:.2f}", point.x, point.y);
            file << "\n";
        }
    }
    if (!file) throw std::runtime_error("can't write " + path);
}

std::vector<Land> CoastFile::Import(const std::string& path, double tolerance, glm::dvec4 box)
{
    std::ifstream file(path);
    if (!file) throw std::runtime_error("can't read " + path);
    const auto data = nlohmann::json::parse(file);
    const auto& scale = data["transform"]["scale"];
    const auto& translate = data["transform"]["translate"];

    std::vector<Ring> arcs;
    for (const auto& arc : data["arcs"]) {
        Ring points;
        // An arc's steps are differences in whole numbers, beginning from zero in each arc; scale
        // and translation make degrees of their sum.
        glm::dvec2 sum{0};
        for (const auto& step : arc) {
            sum += glm::dvec2(step[0], step[1]);
            points.emplace_back(sum.x * double(scale[0]) + double(translate[0]),
                                sum.y * double(scale[1]) + double(translate[1]));
        }
        arcs.push_back(std::move(points));
    }
    const auto readRing = [&](const nlohmann::json& numbers) {
        Ring ring;
        for (int number : numbers) {
            // A negative number means an arc run backwards: -1 is arc 0 and -3 is arc 2.
            Ring arc = arcs[number < 0 ? ~number : number];
            if (number < 0) std::ranges::reverse(arc);
            // An arc begins with the point where the one before it ended, so that point is
            // skipped.
            ring.insert(ring.end(), arc.begin() + (ring.empty() ? 0 : 1), arc.end());
        }
        ring.pop_back(); // the first point again
        // Keeps neighbouring points within half a turn of each other: -179 after 179 becomes 181.
        for (size_t i = 1; i < ring.size(); i++) ring[i].x -= 360 * std::round((ring[i].x - ring[i - 1].x) / 360);
        // Boards begin between Asia and Alaska, not at the date line.
        glm::dvec2 sum{0};
        for (glm::dvec2 point : ring) sum += point;
        // Moves the whole ring by full turns until its mean longitude is between -169 and 191. A
        // mean of -175 becomes 185.
        const double turn = 360 * std::floor((sum.x / double(ring.size()) - beringStrait) / 360);
        for (glm::dvec2& point : ring) point.x -= turn;
        return ring;
    };
    const auto isInside = [&](const Ring& ring) {
        return std::ranges::any_of(
            ring, [&](glm::dvec2 p) { return p.x >= box.x && p.y >= box.y && p.x <= box.z && p.y <= box.w; });
    };

    std::vector<Land> lands;
    for (const auto& geometry : data["objects"]["land"]["geometries"]) {
        for (const auto& polygon : geometry["arcs"]) {
            std::vector<Ring> land;
            for (const auto& numbers : polygon) {
                Ring ring = Simplify::Ring(readRing(numbers), tolerance);
                if (!isInside(ring)) {
                    // Without its outer ring the whole land is dropped; a lake is dropped alone.
                    if (land.empty()) break;
                    continue;
                }
                // With a tolerance of 0.1 degrees, a ring needs an area of 0.04 square degrees.
                if (std::abs(Simplify::Area(ring)) < tolerance * tolerance * 4) {
                    if (land.empty()) break;
                    continue;
                }
                land.push_back(std::move(ring));
            }
            if (land.empty()) continue;
            // What lies beyond the box ends a little outside of it.
            for (Ring& ring : land) {
                for (glm::dvec2& point : ring)
                    point = glm::clamp(point, glm::dvec2(box) - margin, glm::dvec2(box.z, box.w) + margin);
                // Clamping lines up many points on the same edge, which simplifying thins out
                // again.
                ring = Simplify::Ring(ring, tolerance);
            }
            lands.push_back({"", std::move(land)});
        }
    }
    return lands;
}
