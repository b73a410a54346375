/*
 * Turns the board's cells and border rings into the meshes of a BoardGeometry. Build drives it:
 * Fill makes surfaces and walls, Outline makes strips along borders by climbing a distance field,
 * and Shape and Bridge make the simplified territories and the lines between them. Rings with
 * positive area are land and those with negative area are holes, which JoinHoles must work into
 * their outer ring before a surface is filled. Everything is built at the usual camera distance,
 * so Enlarge has to come last.
 */
#include "Mesher.h"
#include "Distances.h"
#include "geometry/MeshExtentions.h"
#include "geometry/MeshPath2D.h"
#include "geometry/Simplify.h"
#include <algorithm>

// Heights. What lies on the land keeps a little above it, in this order.
constexpr float wallDepth = -24, waterHeight = -4, step = 0.01f;
constexpr double outlineWidth = 2.4, regionOutlineWidth = 3.6, shoreWidth = 14;

// Two segments cross when the ends of each lie on different sides of the other. A product of 0
// counts too, so merely touching a ring is enough to rule a slit out.
static bool Crosses(const Ring& ring, glm::dvec2 a, glm::dvec2 b)
{
    const auto side = [](glm::dvec2 p, glm::dvec2 q, glm::dvec2 r) {
        return (q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x);
    };
    for (size_t i = 0, j = ring.size() - 1; i < ring.size(); j = i++) {
        // A slit starts and ends on ring points, so edges that share one of its ends would
        // otherwise always count as crossed.
        if (ring[i] == a || ring[j] == a || ring[i] == b || ring[j] == b) continue;
        if (side(a, b, ring[i]) * side(a, b, ring[j]) <= 0 &&
            side(ring[i], ring[j], a) * side(ring[i], ring[j], b) <= 0)
            return true;
    }
    return false;
}

// Joins a hole to its outer ring by a slit, so that one line runs around the land.
static void Join(Ring& ring, const Ring& hole, const std::vector<Ring>& holes)
{
    constexpr double slit = 0.01;
    struct Pair {
        double distance;
        size_t outer, inner;
    };
    std::vector<Pair> pairs;
    for (size_t i = 0; i < ring.size(); i++)
        for (size_t k = 0; k < hole.size(); k++) pairs.push_back({glm::distance(ring[i], hole[k]), i, k});
    // Stable, so that pairs at equal distance keep their order and the choice of slit is the same
    // in each run.
    std::ranges::stable_sort(pairs, {}, &Pair::distance);
    const auto isFree = [&](const Pair& pair) {
        const glm::dvec2 a = ring[pair.outer], b = hole[pair.inner];
        // The ring already holds the slits of earlier holes, so a new slit can't cross those
        // either.
        return !Crosses(ring, a, b) &&
               std::ranges::none_of(holes, [&](const Ring& other) { return Crosses(other, a, b); });
    };
    const auto best = std::ranges::find_if(pairs, isFree);
    // Without a free pair the ring stays as it was, and the surface covers this hole.
    if (best == pairs.end()) return;
    // Land lies to the left of a ring, on the way into the hole as on the way back. The way back
    // is therefore moved to the right of the way in: for a way of (1, 0), aside is (0, -0.01).
    // Moved to the left, the two would overlap instead of leaving a gap.
    const glm::dvec2 way = glm::normalize(hole[best->inner] - ring[best->outer]),
                     aside = slit * glm::dvec2(way.y, -way.x);
    Ring inserted;
    // The hole is walked once around from its nearest point, then that point and the outer one are
    // repeated beside themselves. An outer ring of 4 points and a hole of 4 thus give 4 + 4 + 2 =
    // 10.
    for (size_t k = 0; k < hole.size(); k++) inserted.push_back(hole[(best->inner + k) % hole.size()]);
    inserted.push_back(hole[best->inner] + aside);
    inserted.push_back(ring[best->outer] + aside);
    ring.insert(ring.begin() + std::ptrdiff_t(best->outer) + 1, inserted.begin(), inserted.end());
}

// One ring a piece of land, without holes.
static std::vector<Ring> JoinHoles(const std::vector<Ring>& rings)
{
    std::vector<Ring> joined;
    for (const Ring& outer : rings) {
        // Holes are taken up below by the land around them, and rings without area are dropped.
        if (Simplify::Area(outer) <= 0) continue;
        std::vector<Ring> holes;
        for (const Ring& ring : rings)
            if (Simplify::Area(ring) < 0 && IsInside(outer, ring[0])) holes.push_back(ring);
        Ring whole = outer;
        for (const Ring& hole : holes) Join(whole, hole, holes);
        joined.push_back(std::move(whole));
    }
    return joined;
}

static Path2D ToPath(const Ring& ring, glm::dvec2 origin)
{
    Path2D path;
    // The origin is subtracted in double precision, before the point is narrowed to float.
    for (glm::dvec2 point : ring) path.Add(glm::vec2(point - origin));
    path.isClosed = true;
    return path;
}

std::unique_ptr<Mesh> Mesher::Fill(const std::vector<Ring>& rings, glm::dvec2 origin, float height, float tone,
                                   bool hasWalls) const
{
    auto mesh = std::make_unique<Mesh>();
    const GridFrame& frame = _board.ground.Frame();
    const auto add = [&](Mesh& part, const glm::vec4& top, const glm::vec4& bottom) {
        std::vector<glm::vec2> uvs;
        std::vector<glm::vec4> colors;
        for (const glm::vec3& vertex : part.Vertices()) {
            const glm::dvec2 point = glm::dvec2(vertex.x, vertex.z) + origin;
            // Texture coordinates come from the place on the whole board, not within the mesh, so
            // all meshes share one picture that spans the grid. Build hands out the same corner
            // and size as pictureCorner and pictureSize.
            uvs.emplace_back((point - frame.corner) / (glm::dvec2(frame.width, frame.height) * frame.cell));
            colors.push_back(vertex.y < 0 ? bottom : top);
        }
        part.SetUvs(std::move(uvs));
        part.SetColors(std::move(colors));
        MeshExtentions::AppendMesh(*mesh, part);
    };
    const auto grey = [](float light) { return glm::vec4(glm::vec3(light), 1); };
    for (const Ring& ring : JoinHoles(rings)) add(*MeshPath2D::Fill(ToPath(ring, origin), 1), grey(tone), grey(tone));
    // Walls follow the original rings, not the joined ones, or they would also stand along the
    // slits. With tone 1 they go from 0.8 at the top to 0.25 at the bottom.
    if (hasWalls)
        for (const Ring& ring : rings)
            add(*MeshPath2D::Extrude(ToPath(ring, origin), wallDepth, 1), grey(tone * 0.8f), grey(tone * 0.25f));
    // Must come after the colouring, which tells top from bottom by whether a vertex lies below 0.
    MeshExtentions::OffsetVerts(*mesh, {0, height, 0});
    return mesh;
}

// Walks from a point up the slope of a distance field, so that neighbouring points never change places.
static glm::dvec2 Climb(const GridFrame& frame, const Cells<float>& distances, glm::dvec2 point, glm::dvec2 normal,
                        double width)
{
    const auto at = [&](glm::dvec2 place) -> double { // between the middles of the four nearest cells
        // A cell's value belongs to its middle, so half a cell is taken off before the cell and
        // the fractions within it are found.
        place -= frame.cell / 2;
        const int cell = frame.At(place);
        if (cell < 0 || frame.At(place + frame.cell) < 0) return 0.0;
        const glm::dvec2 t = glm::fract((place - frame.corner) / frame.cell);
        return glm::mix(glm::mix(distances[cell], distances[cell + 1], t.x),
                        glm::mix(distances[cell + frame.width], distances[cell + frame.width + 1], t.x), t.y);
    };
    constexpr double stride = 0.25, start = 1.25; // beside the border itself it rises to both sides
    point += normal * start;
    // The limit on the way walked ends the climb where the field never reaches the width. For a
    // width of 2.4 it is 3.12, so at most 8 strides are made after the start.
    for (double walked = start; walked < width * 1.3 && at(point) < width; walked += stride) {
        const glm::dvec2 slope(at(point + glm::dvec2(1, 0)) - at(point - glm::dvec2(1, 0)),
                               at(point + glm::dvec2(0, 1)) - at(point - glm::dvec2(0, 1)));
        // The differences span 2 units, so where the distance rises by 1 per unit the slope is 2
        // long. Much less means that the two sides nearly cancel out.
        if (glm::length(slope) < 0.8) break; // on the ridge between two sides
        point += glm::normalize(slope) * stride;
    }
    return point;
}

// A strip along the inside of each ring, or the outside when the width is below 0.
static std::unique_ptr<Mesh> Outline(const GridFrame& frame, const std::vector<Ring>& rings,
                                     const Cells<float>& distances, double width, glm::dvec2 origin, float height)
{
    constexpr double longest = 2.5; // parts of a line, so that the strip bends as smoothly as the border
    auto mesh = std::make_unique<Mesh>();
    for (const Ring& coarse : rings) {
        Ring ring;
        for (size_t i = 0; i < coarse.size(); i++) {
            const glm::dvec2 from = coarse[i], to = coarse[(i + 1) % coarse.size()];
            // An edge 6 long becomes ceil(6 / 2.5) = 3 parts of 2. Its end isn't added here, since
            // the next edge starts with it.
            const int parts = std::max(1, int(std::ceil(glm::distance(from, to) / longest)));
            for (int part = 0; part < parts; part++) ring.push_back(glm::mix(from, to, double(part) / parts));
        }
        std::vector<glm::vec3> border, strip;
        for (size_t i = 0; i < ring.size(); i++) {
            const glm::dvec2 along = ring[(i + 1) % ring.size()] - ring[(i + ring.size() - 1) % ring.size()];
            // The tiny addition keeps normalize from dividing by zero when both neighbours are at
            // the same place.
            const glm::dvec2 left = glm::normalize(glm::dvec2(-along.y, along.x) + 1e-9) * (width < 0 ? -1.0 : 1.0);
            // The climb needs board coordinates to look up the distances, so the origin is
            // subtracted only afterwards.
            const glm::dvec2 end = Climb(frame, distances, ring[i], left, std::abs(width)) - origin,
                             start = ring[i] - origin;
            border.emplace_back(start.x, height, start.y);
            strip.emplace_back(end.x, height, end.y);
        }
        // Evens out kinks in the far side of the strip: each point keeps half of itself and takes
        // a quarter from either neighbour, read from a copy so that moved points don't influence
        // the next. The border side stays put and so still meets the surface.
        for (int round = 0; round < 2; round++) {
            const std::vector<glm::vec3> before = strip;
            for (size_t i = 0; i < strip.size(); i++)
                strip[i] = before[i] / 2.f +
                           (before[(i + 1) % strip.size()] + before[(i + strip.size() - 1) % strip.size()]) / 4.f;
        }
        // The line on the left goes first in both cases; with a width below 0 that is the border,
        // since the strip then lies to its right.
        const auto band = width < 0 ? MeshPath2D::Band(border, strip, 10) : MeshPath2D::Band(strip, border, 10);
        MeshExtentions::AppendMesh(*mesh, *band);
    }
    MeshExtentions::SetVertexColor(mesh.get(), glm::vec4(1));
    return mesh;
}

std::unique_ptr<Mesh> Mesher::Shape(const Board::Territory& territory) const
{
    constexpr double coarse = 1;
    constexpr float fingertip = 15;
    std::vector<Ring> rings;
    for (const Ring& ring : _board.borders.GetRings(territory.source->id)) {
        if (Simplify::Area(ring) < 0) continue; // a lake belongs to the land around it
        rings.push_back(Simplify::Ring(ring, coarse));
    }
    auto mesh = std::make_unique<Mesh>();
    for (const Ring& ring : rings)
        MeshExtentions::AppendMesh(*mesh, *MeshPath2D::Fill(ToPath(ring, territory.center), 1));
    // A territory with little room also gets a disc around its centre, which is the origin of
    // these meshes.
    if (territory.room < fingertip)
        MeshExtentions::AppendMesh(*mesh, *MeshPath2D::Fill(Path2D::CreateCircle({0, 0}, fingertip, 12), 1));
    return mesh;
}

std::unique_ptr<Mesh> Mesher::Bridge(const std::vector<glm::dvec2>& path, glm::dvec2 away) const
{
    // ToPath subtracts its origin, so the negated offset moves the line by away. It also closes
    // the path, which is undone next, or the stroke would run back from the end to the start.
    Path2D line = ToPath(path, -away);
    line.isClosed = false;
    auto mesh = MeshPath2D::Stroke(line, 2, 9);
    MeshExtentions::OffsetVerts(*mesh, {0, 5 * step, 0});
    MeshExtentions::SetVertexColor(mesh.get(), glm::vec4(1));
    return mesh;
}

BoardGeometry Mesher::Build() const
{
    const GridFrame& frame = _board.ground.Frame();
    const Cells<int>& owners = _board.ground.Owners();
    BoardGeometry geometry;
    for (const Board::Territory& territory : _board.territories) {
        // Territory meshes are relative to their centre; those of inactive land, regions and
        // shores use board coordinates.
        const auto rings = _board.borders.GetRings(territory.source->id);
        const glm::dvec2 center = territory.center;
        geometry.territories.push_back({territory.source->id, Fill(rings, center, 0, territory.tone, true),
                                        Outline(frame, rings, _board.room, outlineWidth, center, step),
                                        Shape(territory)});
    }
    // Inactive land number i is owned by firstInactive - i, so the first has -3 and the second -4.
    for (int i = 0; i < int(_board.source.inactives.size()); i++)
        geometry.inactives.push_back(Fill(_board.borders.GetRings(Ground::firstInactive - i), {0, 0}, 0, 1, true));

    Cells<int> regions(owners.size());
    Cells<char> isEdge(owners.size()), isLand(owners.size());
    for (int i = 0; i < frame.Count(); i++) {
        // Water and inactive land both become -1, so a border between them is no region's edge.
        regions[i] = owners[i] < 0 ? -1 : _board.source.territories[owners[i]].continent;
        isLand[i] = owners[i] != Ground::water && !_board.ground.IsAfloat(i);
        // Comparing with the cell before and the one a row back marks a border on one of its sides
        // only. The first row is left out because it has no row behind it.
        isEdge[i] = i > frame.width && (regions[i] != regions[i - 1] || regions[i] != regions[i - frame.width]);
    }
    const Borders regionBorders(frame, regions);
    const Cells<float> toEdge = GetDistances(frame, isEdge);
    for (int i = 0; i < int(_board.source.continents.size()); i++) {
        const auto rings = regionBorders.GetRings(i);
        // Heights in steps keep the layers apart: territory outlines at 1, region surfaces at 2,
        // region outlines at 3, bridges at 5 and their ends at 6.
        geometry.regions.push_back({i, Fill(rings, {0, 0}, 2 * step, 1, false),
                                    Outline(frame, rings, toEdge, regionOutlineWidth, {0, 0}, 3 * step)});
    }

    const Borders shores(frame, Cells<int>(isLand.begin(), isLand.end()));
    // The negative width sends the strip out over the water, where the distance from land grows.
    // Boats don't count as land here and so get no shoreline.
    geometry.shorelines.push_back(
        Outline(frame, shores.GetRings(1), GetDistances(frame, isLand), -shoreWidth, {0, 0}, waterHeight + 10 * step));
    // The corners run counter-clockwise because JoinHoles keeps only rings of positive area.
    geometry.waves =
        Fill({{{-1350, -1100}, {1350, -1100}, {1350, 1100}, {-1350, 1100}}}, {0, 0}, waterHeight, 1, false);

    for (const Board::Bridge& bridge : _board.bridges) {
        const glm::dvec2 start = bridge.path.front(), end = bridge.path.back();
        // A bridge that wraps is drawn a second time, moved by the mirror offset of the territory
        // it starts from. For the others that mesh is null, which Enlarge allows for.
        geometry.bridges.push_back(
            {int(geometry.bridges.size()),
             Bridge(bridge.path, {0, 0}),
             bridge.wraps ? Bridge(bridge.path, *_board.territories[bridge.from].mirror) : nullptr,
             {start.x, 6 * step, start.y},
             {end.x, 6 * step, end.y}});
    }
    geometry.pictureCorner = frame.corner;
    geometry.pictureSize = glm::dvec2(frame.width, frame.height) * frame.cell;
    std::ranges::copy(_board.source.sea, geometry.seaColors.begin());
    // The opening flight circles over the land.
    constexpr int points = 6;
    // The points lie on an ellipse, half a step off its axes: the first is at 30 degrees, so x is
    // about -346 and z is -85.
    for (int i = 0; i < points; i++) {
        const double turn = 2 * M_PI * (i + 0.5) / points;
        geometry.cameraPath.emplace_back(-400 * std::cos(turn), 175, -170 * std::sin(turn));
    }
    if (_zoom != 1) Enlarge(geometry);
    return geometry;
}

// Along the board only: heights stay.
void Mesher::Enlarge(BoardGeometry& geometry) const
{
    const glm::vec3 zoom(_zoom, 1, _zoom);
    const auto enlarge = [&](const std::unique_ptr<Mesh>& mesh) {
        if (!mesh) return;
        // Vertices are changed in a copy and set again; texture coordinates can stay, since the
        // picture's corner and size grow by the same factor.
        std::vector<glm::vec3> vertices = mesh->Vertices();
        for (glm::vec3& vertex : vertices) vertex *= zoom;
        mesh->SetVertices(std::move(vertices));
    };
    // These grow about their own centres, because Build made them relative to those.
    for (auto& territory : geometry.territories)
        for (const auto* mesh : {&territory.fill, &territory.outline, &territory.shape}) enlarge(*mesh);
    for (auto& region : geometry.regions) enlarge(region.fill), enlarge(region.outline);
    for (auto& bridge : geometry.bridges) {
        enlarge(bridge.path), enlarge(bridge.mirrorPath);
        bridge.startNode *= zoom, bridge.endNode *= zoom;
    }
    for (const auto& mesh : geometry.inactives) enlarge(mesh);
    for (const auto& mesh : geometry.shorelines) enlarge(mesh);
    enlarge(geometry.waves);
    for (glm::vec3& point : geometry.cameraPath) point *= zoom;
    geometry.pictureCorner *= _zoom, geometry.pictureSize *= _zoom;
}
