/*
 * Makes islands from a height formula and cuts them into lands, each the ground nearest to its
 * seed. The constructor's order matters: Survey fills the grid of spots that Cut reads, and each
 * land is appended before Cut gives it its meshes. DrawRelief uses no spots: it samples Height on
 * a finer grid of its own and turns the coast into distances and slopes for the shaders.
 */
#include "app/DemoIslands.h"
#include "engine/Noise.h"
#include <algorithm>
#include <map>

namespace {
constexpr float Step = 6, Top = 4, Below = -5;
constexpr glm::ivec2 Corners(int(DemoIslands::size.x / Step) + 1, int(DemoIslands::size.y / Step) + 1);

struct Blob {
    glm::vec2 middle, reach;
};
const Blob blobs[] = {{{-330, 60}, {250, 190}}, {{-150, -190}, {130, 90}}, {{180, 110}, {250, 170}},
                      {{330, -120}, {180, 150}}, {{560, 190}, {95, 110}}, {{20, -300}, {70, 45}}, {{-560, -210}, {90, 70}}};
const struct {
    glm::vec2 middle;
    int owner;
} seeds[] = {{{-470, 110}, 0}, {{-380, -20}, 0}, {{-300, 150}, 0}, {{-210, 40}, 3}, {{-170, -190}, 3}, {{40, 150}, 1},
             {{170, 200}, 1}, {{300, 150}, 1}, {{180, 60}, 4}, {{270, -60}, 4}, {{390, -60}, 2}, {{330, -190}, 2},
             {{560, 190}, 2}, {{20, -300}, 3}, {{-560, -210}, 0}};
} // namespace

DemoIslands::DemoIslands()
{
    Survey();
    for (int land = 0; land < int(std::size(seeds)); ++land) {
        lands.push_back({seeds[land].middle, seeds[land].owner});
        Cut(land);
    }
    DrawRelief();
}

float DemoIslands::Height(glm::vec2 place)
{
    // A blob gives 1 in its middle and 0 on its ellipse: 125 to the right of the first middle,
    // with a reach of 250, it is 0.5. The highest blob counts, not the sum, and the noise then
    // frays the coast.
    float height = -1;
    for (const Blob& blob : blobs) height = std::max(height, 1 - glm::length((place - blob.middle) / blob.reach));
    return height + Noise::Hills(place / 150.0f, 5) * 0.75f + 0.05f;
}

void DemoIslands::Survey()
{
    for (int i = 0; i < Corners.x * Corners.y; ++i) {
        glm::vec2 place = low + glm::vec2(i % Corners.x, i / Corners.x) * Step;
        // 1e9 lets the first seed win at once. Distances of 50, 30 and 40 leave 30 as the nearest
        // and 40 as the second: when 30 takes over, 50 moves down, and 40 then replaces it.
        Spot spot{Height(place), 0, 1e9f, 1e9f};
        // Only the distances to the seeds use the bent place, which makes borders wavy instead of
        // straight; the coast comes from the unbent one.
        glm::vec2 bent = place + 22.0f * glm::vec2(Noise::Hills(place / 55.0f, 3, 1 << 20, 5), Noise::Hills(place / 55.0f, 3, 1 << 20, 9));
        for (int land = 0; land < int(std::size(seeds)); ++land) {
            float away = glm::distance(bent, seeds[land].middle);
            if (away < spot.nearestAway) spot = {spot.height, land, away, spot.nearestAway};
            else spot.secondAway = std::min(spot.secondAway, away);
        }
        _spots.push_back(spot);
    }
}

// Goes over a grid and keeps of every cell the part that is this land; where that ends, a wall goes down into the sea.
void DemoIslands::Cut(int land)
{
    std::vector<glm::vec3> vertices, normals, rim;
    std::vector<uint32_t> triangles, rimTriangles;
    auto add = [](auto& list, const glm::vec3& vertex) { return list.push_back(vertex), uint32_t(list.size() - 1); };
    // Above 0 where it is this land, less towards its edges.
    auto shareAt = [&](glm::ivec2 corner) {
        const Spot& spot = _spots[corner.y * Corners.x + corner.x];
        float lead = (spot.secondAway - spot.nearestAway) / 2;
        // With distances 30 and 40 the nearest land gets 5 and the second -5, so both find their
        // border at the same point. A height of 0 or less makes the share 0 or less for every
        // land, which is the sea.
        return std::min(spot.height * 90, spot.nearest == land ? lead : -lead);
    };
    for (int y = 0; y + 1 < Corners.y; ++y) {
        for (int x = 0; x + 1 < Corners.x; ++x) {
            const glm::ivec2 ring[] = {{x, y}, {x, y + 1}, {x + 1, y + 1}, {x + 1, y}};
            std::vector<glm::vec2> part, cut;
            for (int i = 0; i < 4; ++i) {
                glm::ivec2 a = ring[i], b = ring[(i + 1) % 4];
                float atA = shareAt(a), atB = shareAt(b);
                if (atA > 0) part.push_back(low + glm::vec2(a) * Step);
                if (atA > 0 == atB > 0) continue;
                // Shares 5 and -3 put the crossing at 5 / 8 of the edge, 3.75 of its 6 units.
                part.push_back(low + glm::mix(glm::vec2(a), glm::vec2(b), atA / (atA - atB)) * Step);
                cut.push_back(part.back());
                if (atA <= 0) std::rotate(cut.begin(), cut.end() - 1, cut.end()); // from the way out to the way in
            }
            if (part.size() < 3) continue;
            uint32_t first = uint32_t(vertices.size());
            for (const glm::vec2& corner : part) {
                add(vertices, {corner.x, Top, corner.y});
                normals.emplace_back(0, 1, 0);
            }
            for (uint32_t i = 2; i < part.size(); ++i) triangles.insert(triangles.end(), {first, first + i - 1, first + i});
            // No crossing means a cell wholly inside and four mean two opposite corners; both get
            // ground alone. Two equal crossings, as at a corner whose share is exactly 0, would
            // make normalize divide by 0.
            if (cut.size() != 2 || cut[0] == cut[1]) continue;
            glm::vec2 in = cut[0], out = cut[1], along = glm::normalize(in - out), outward(-along.y, along.x);
            uint32_t wall = uint32_t(vertices.size());
            for (const glm::vec3& corner : {glm::vec3(out.x, Below, out.y), glm::vec3(out.x, Top, out.y), glm::vec3(in.x, Top, in.y), glm::vec3(in.x, Below, in.y)}) {
                add(vertices, corner);
                normals.emplace_back(outward.x, 0, outward.y);
            }
            triangles.insert(triangles.end(), {wall, wall + 1, wall + 2, wall, wall + 2, wall + 3});
            uint32_t line = uint32_t(rim.size());
            glm::vec2 inside = outward * -1.5f;
            for (const glm::vec2& corner : {out, out + inside, in + inside, in}) add(rim, {corner.x, Top, corner.y});
            rimTriangles.insert(rimTriangles.end(), {line, line + 1, line + 2, line, line + 2, line + 3});
        }
    }
    lands[land].ground = std::make_unique<Mesh>();
    lands[land].ground->SetVertices(std::move(vertices));
    lands[land].ground->SetNormals(std::move(normals));
    lands[land].ground->SetTriangles(std::move(triangles));
    lands[land].outline = std::make_unique<Mesh>();
    lands[land].outline->SetVertices(std::move(rim));
    lands[land].outline->SetTriangles(std::move(rimTriangles));
}

void DemoIslands::DrawRelief()
{
    const glm::ivec2 cells(800, 450);
    float step = size.x / cells.x;
    std::vector<float> away(cells.x * cells.y); // from the coast: above 0 on water, below 0 on land
    auto at = [&](int x, int y) -> float& { return away[std::clamp(y, 0, cells.y - 1) * cells.x + std::clamp(x, 0, cells.x - 1)]; };
    for (int y = 0; y < cells.y; ++y)
        for (int x = 0; x < cells.x; ++x) at(x, y) = Height(low + glm::vec2(x, y) * step) > 0 ? -1e6f : 1e6f;
    // Distances spread from cell to cell, once down and once up, for either side.
    auto spread = [&](int x, int y, int dx, int dy) {
        // A neighbour on the other side counts as 0: along a row of land, water, water the
        // distances become -2, 2 and 4. The sign never flips, so the two sides stay apart.
        float& here = at(x, y);
        float there = at(x + dx, y + dy), way = step * glm::length(glm::vec2(dx, dy));
        if (here > 0) here = std::min(here, std::max(there, 0.0f) + way);
        else here = std::max(here, std::min(there, 0.0f) - way);
    };
    for (int pass = 0; pass < 2; ++pass) {
        for (int i = 0; i < cells.x * cells.y; ++i) {
            // The first pass runs down and looks at the neighbours to the left and above, the
            // second runs back and looks at the opposite ones; these already have their value of
            // the same pass.
            int cell = pass ? cells.x * cells.y - 1 - i : i, back = pass ? 1 : -1;
            int x = cell % cells.x, y = cell / cells.x;
            for (glm::ivec2 way : {glm::ivec2(back, 0), glm::ivec2(back, back), glm::ivec2(0, back), glm::ivec2(-back, back)}) spread(x, y, way.x, way.y);
        }
    }
    std::vector<float> heights(cells.x * cells.y);
    for (int y = 0; y < cells.y; ++y) {
        for (int x = 0; x < cells.x; ++x) {
            float inland = std::max(-at(x, y), 0.0f);
            glm::vec2 place = low + glm::vec2(x, y) * step;
            // The shore climbs steeply and levels off near 10 (6.3 at 7 inland), and the hills
            // fade in over the first 30, so the height is 0 at the coast.
            heights[y * cells.x + x] = 10 * (1 - std::exp(-inland / 7)) + 13 * Noise::Hills(place / 85.0f, 3) * std::min(inland / 30, 1.0f);
        }
    }
    relief = Picture(cells);
    for (int y = 0; y < cells.y; ++y) {
        for (int x = 0; x < cells.x; ++x) {
            auto height = [&](int dx, int dy) { return heights[std::clamp(y + dy, 0, cells.y - 1) * cells.x + std::clamp(x + dx, 0, cells.x - 1)]; };
            glm::vec2 slope = glm::vec2(height(1, 0) - height(-1, 0), height(0, 1) - height(0, -1)) / (2 * step);
            // Level ground is 0.5, and slopes of -1.2 and 1.2 are 0 and 1. The coast lies at 0.7,
            // which leaves room for 34.5 inland and 80.5 out to sea.
            glm::vec3 values(slope / 2.4f + 0.5f, 0.7f - at(x, y) / 115);
            relief.At(x, y) = glm::u8vec4(glm::vec4(glm::clamp(values, 0.0f, 1.0f), 1) * 255.0f);
        }
    }
}
