/*
 * Builds pools of arrow ribbons, lays them between pairs of territories and makes them fade and
 * flow. A pool shares one mesh and one material, so the fade, length and pattern of a single arrow
 * go into the overrides of its renderer. SetupArrows switches an arrow on, places it with SetAB
 * and calls Update for its tiling; from then on Update has to run on every frame to move the
 * pattern and follow the territories. The static list of shown arrows is what WaysFrom searches to
 * tell which directions from a territory are taken.
 */
#include "map/GameMapArrow.h"
#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "map/GameMapLabelInfo.h"
#include "match/GameManager.h"
#include "match/board/AIPathFinding.h"
#include <algorithm>
#include <cmath>

static const PropertyName color("_Color"), startTime("_StartTime"), tiling("_MainTex_ST"), length("_Length"),
    clear("_Clear");

// Bare pointers, so an arrow must take itself out before it dies. SetActive and the destructor do
// this.
std::vector<const GameMapArrow*> GameMapArrow::_shown;

GameMapArrow::Arrows GameMapArrow::Create(Kind kind, float scaleArchUp, int count)
{
    // Held by every arrow of the pool through the shared pointer, so the mesh and material last
    // until the last arrow is gone.
    auto look = std::make_shared<Look>();
    look->height = kind == Kind::flat ? 0 : 34;
    look->mesh = Ribbon(look->height);
    if (kind == Kind::curved) look->material.SetColor("_Body", attackColor);
    if (kind == Kind::transfer) look->largerPieces = 12; // the unit picker makes them twice as large
    Arrows arrows;
    for (int i = 0; i < count; ++i) arrows.emplace_back(new GameMapArrow(look, scaleArchUp));
    return arrows;
}

GameMapArrow::GameMapArrow(std::shared_ptr<Look> look, float scaleArchUp)
    : _look(std::move(look)), _scaleArchUp(scaleArchUp), _container(Object::New("arrow"))
{
    _renderer = _container->Add<MeshRenderer>();
    _renderer->SetMesh(_look->mesh.get());
    _renderer->SetMaterial(&_look->material);
    _renderer->castsShadow = false;
    _renderer->order = 1; // over what stands on the land
    _container->SetActive(false);
    OnTween(0);
}

GameMapArrow::~GameMapArrow()
{
    // The fade calls back into this arrow, so it has to end here. The container may already be
    // gone, hence the check.
    std::erase(_shown, this);
    _fadeTween.Kill();
    if (_container) _container->Destroy();
}

// 25 units long and 20 wide, with its shadow on the ground.
std::unique_ptr<Mesh> GameMapArrow::Ribbon(float height)
{
    constexpr int steps = 32;
    std::vector<glm::vec3> vertices;
    std::vector<glm::vec2> uvs;
    std::vector<glm::vec4> colors;
    std::vector<uint32_t> corners;
    // The shadow's triangles come first in the list, so that the ribbon is drawn after it.
    for (bool isShadow : {true, false})
        for (int i = 0; i <= steps; ++i) {
            // A parabola that is 0 at both ends and reaches the full height in the middle: with a
            // height of 34, a quarter of the way along gives 34 * 4 * 0.25 * 0.75 = 25.5.
            const float along = float(i) / steps, rise = height * 4 * along * (1 - along);
            for (int side : {-1, 1}) {
                // The shadow ignores the arch. At a z scale of 1 its -4 takes back the 4 by which
                // SetAB lifts the container.
                vertices.emplace_back(25 * (along - 0.5f), 10.0f * side + (isShadow ? 1.5f : 0), isShadow ? -4 : rise);
                uvs.emplace_back(along, side * 0.5f + 0.5f);
                colors.push_back(isShadow ? glm::vec4(0, 0, 0, 0.5f) : glm::vec4(1));
            }
            // The last column has no next one to join. Going on would tie the end of the shadow to
            // the start of the ribbon.
            if (i == steps) continue;
            // Index of this column's first vertex. Corners 2 and 3 belong to the next column,
            // which the next round adds.
            const uint32_t corner = uint32_t(vertices.size()) - 2;
            for (uint32_t next : {0, 1, 2, 1, 3, 2}) corners.push_back(corner + next);
        }
    auto mesh = std::make_unique<Mesh>();
    mesh->SetVertices(std::move(vertices));
    mesh->SetUvs(std::move(uvs));
    mesh->SetColors(std::move(colors));
    mesh->SetTriangles(std::move(corners));
    return mesh;
}

void GameMapArrow::SetActive(bool active)
{
    // Asking again for the same state leaves a running fade alone.
    if (_isActive == active || !_container) return;
    _isActive = active;
    // An arrow that starts to fade out leaves the list at once, so labels may use its place before
    // it has vanished.
    std::erase(_shown, this);
    if (active) {
        _shown.push_back(this);
        _container->SetActive(true);
        _renderer->Overrides().SetFloat(startTime, float(Clock::SceneGame()));
        // Transparent until the tween takes its first step; otherwise the alpha of the last
        // showing could flash up.
        OnTween(0);
    }
    // A fade-out still under way would otherwise switch off the container of an arrow that is
    // shown again.
    _fadeTween.Kill();
    _fadeTween = Tween::Value(active ? 0 : 1, active ? 1 : 0, 0.5, [this](float alpha) { OnTween(alpha); });
    _fadeTween.SetOwner(*_container);
    if (!active) _fadeTween.OnDone([this] { _container->SetActive(false); });
}

void GameMapArrow::OnTween(float alpha)
{
    _renderer->Overrides().SetColor(color, {1, 1, 1, alpha});
}

// The ribbon's x goes along the way, its y lies across on the board, and its z is the height of the arch.
void GameMapArrow::SetAB(const glm::vec3& positionA, const glm::vec3& positionB, float capSize)
{
    constexpr glm::vec3 up(0, 1, 0);
    const float distance = glm::distance(positionA, positionB);
    // Two equal points give no direction and would divide by zero; the arrow then keeps its former
    // placement.
    if (!_container || distance == 0) return;
    // Length for the pattern and the arch, not for the mesh: 200 apart with a cap of 16 gives 200
    // - 32 + 50 = 218.
    _arrowLength = std::max(capSize, distance - 2 * capSize + 50);
    const glm::vec3 along = (positionB - positionA) / distance, side = glm::normalize(glm::cross(along, up));
    _container->SetPosition((positionA + positionB) * 0.5f + glm::vec3(0, 4, 0));
    // The mesh is 25 long, so a distance of 200 needs a scale of 8. Below 75 the scale stays at 3
    // and the ribbon sticks out evenly at both ends: at a distance of 50 it is 75 long, 12.5 too
    // long on either side.
    const float scale = std::max(distance / 25, 3.0f), ribbon = scale * 25, beyond = (ribbon - distance) / 2;
    const float flat = Maths::Clamp(distance / 160, 0.3f, 1); // a short one would be steep, and end behind the piece
    // The arch grows once the length passes 300: at 600 it is twice as high. A distance of 50
    // lowers it to 50 / 160, about 0.31 of that.
    const float height = std::max(1.0f, _arrowLength / 300) * _scaleArchUp * flat;
    _container->SetLocalScale({scale, 1.2f, height});
    _container->SetRotation(Maths::LookRotation(side, glm::cross(-along, side)) *
                            glm::angleAxis(glm::radians(-90.0f), glm::vec3(1, 0, 0)));
    _renderer->Overrides().SetFloat(length, ribbon);
    // Its arch brings the head nearer to the piece: where it leans towards it, and where that is seen farther up.
    const float lift = _look->height * height * 0.5f * (0.7f * along.z - along.y);
    // The 0.6 keeps part of a short arrow. At a distance of 50 with a cap of 16, larger pieces of
    // 12 and a lift of about 3.7, the end would be 31.7 but is held at 30.
    const float end = std::min(capSize + _look->largerPieces + lift, distance * 0.6f);
    // Both values are measured from the start of the mesh, so the part that sticks out is added to
    // each: 12.5 and 42.5 in the example above.
    _renderer->Overrides().SetVector(clear, {beyond, beyond + end, 0, 0});
}

void GameMapArrow::SetAB(Territory& from, Territory& to, float capSize)
{
    _from = from;
    _to = to;
    _capSize = capSize;
    // Kept for two uses: Update compares them to notice a move, and WaysFrom takes the direction
    // from them.
    _fromPlace = GameMapLabelInfo::PlaceOf(from);
    _toPlace = GameMapLabelInfo::PlaceOf(to);
    SetAB(_fromPlace, _toPlace, capSize);
}

void GameMapArrow::Update()
{
    // Places the arrow anew only after an end has moved. One that never got territories just has
    // its pattern moved.
    if (_from && _to &&
        (GameMapLabelInfo::PlaceOf(*_from) != _fromPlace || GameMapLabelInfo::PlaceOf(*_to) != _toPlace))
        SetAB(*_from, *_to, _capSize);
    // Runs from 0 down towards -1 in 2 units of game time, then starts over. The jump is one whole
    // repeat of the texture, so it doesn't show on a repeating one.
    const float offset = float(std::fmod(-Clock::Game(), 2)) * 0.5f;
    if (_renderer) _renderer->Overrides().SetVector(tiling, {_arrowLength / 100, 1, offset, 0});
}

std::vector<glm::vec2> GameMapArrow::WaysFrom(const Territory& territory)
{
    std::vector<glm::vec2> ways;
    for (const GameMapArrow* arrow : _shown) {
        // Height is dropped: x and z become the two directions in which a label looks for room.
        // For the territory at the target the way is turned round, so that it too points away from
        // the piece.
        const glm::vec3 way = arrow->_toPlace - arrow->_fromPlace;
        if (arrow->_from == &territory) ways.emplace_back(way.x, way.z);
        if (arrow->_to == &territory) ways.emplace_back(-way.x, -way.z);
    }
    return ways;
}

void GameMapArrow::SetMaterial(Material& material)
{
    if (_renderer) _renderer->SetMaterial(&material);
}

void GameMapArrowExtension::Update(Arrows& arrows)
{
    for (auto& arrow : arrows)
        if (arrow->isActive()) arrow->Update();
}

void GameMapArrowExtension::SetMaterial(Arrows& arrows, Material& material)
{
    for (auto& arrow : arrows) arrow->SetMaterial(material);
}

void GameMapArrowExtension::SetupArrowsHide(Arrows& arrows)
{
    for (auto& arrow : arrows) arrow->SetActive(false);
}

void GameMapArrowExtension::SetupArrows(Arrows& arrows, Territory& from, Territory& to, bool forceClosestArrows)
{
    const Pair pairs[] = {{&from, &to}};
    SetupArrows(arrows, pairs, forceClosestArrows);
}

void GameMapArrowExtension::SetupArrows(Arrows& arrows, Territory& country, bool forceClosestArrows)
{
    std::vector<Pair> pairs;
    for (Territory* enemy : country.Enemies()) pairs.emplace_back(&country, enemy);
    SetupArrows(arrows, pairs, forceClosestArrows);
}

void GameMapArrowExtension::SetupArrows(Arrows& arrows, std::span<const Pair> pairs, bool forceClosestArrows)
{
    const GameControl* game = GameManager::game();
    SetupArrows(arrows, 16, pairs, game && game->mode() == GameControl::eMode::fortify, forceClosestArrows);
}

// On maps that wrap around, the way from one edge to the other leaves the board on one side and comes in on the other.
static std::vector<GameMapArrow::Pair> AcrossTheEdge(std::span<const GameMapArrow::Pair> pairs)
{
    std::vector<GameMapArrow::Pair> shown;
    // A single pair is left as it is. A split pair becomes two, from the land to the other's
    // mirror and from its own mirror to the other, so it uses up two arrows of the pool.
    for (auto [from, to] : pairs)
        if (pairs.size() > 1 && from->MirrorCountry() && to->MirrorCountry() && from->LastLink() == to) {
            shown.emplace_back(from, to->MirrorCountry());
            shown.emplace_back(from->MirrorCountry(), to);
        } else {
            shown.emplace_back(from, to);
        }
    return shown;
}

void GameMapArrowExtension::SetupArrows(Arrows& arrows, float capSize, std::span<const Pair> pairs, bool isFortify,
                                        bool forceClosestArrows)
{
    const std::vector<Pair> shown =
        isFortify || forceClosestArrows ? AcrossTheEdge(pairs) : std::vector<Pair>(pairs.begin(), pairs.end());
    // Goes through the arrows, not the pairs: spare arrows are switched off, and pairs beyond the
    // size of the pool are not drawn.
    for (std::size_t i = 0; i < arrows.size(); ++i) {
        // Off first, so that switching on below isn't taken for a repeated call: the fade and the
        // start time begin afresh.
        arrows[i]->SetActive(false);
        if (i >= shown.size()) continue;
        const auto [from, to] = shown[i];
        // A move shows when one end is visible; other arrows need both, so they don't give away
        // what lies in the fog.
        const bool isVisible = isFortify ? from->IsVisible() || to->IsVisible() : from->IsVisible() && to->IsVisible();
        if (!isVisible) continue;
        arrows[i]->SetActive(true);
        arrows[i]->SetAB(*from, *to, capSize);
        // The tiling depends on the length that SetAB has just set; this makes it right before the
        // next frame's update.
        arrows[i]->Update();
    }
}

void GameMapArrowExtension::SetupArrowsFortify(Arrows& arrows, Territory& from, Territory& to)
{
    SetupArrowsFortify(arrows, GetFortifyPath(from, to));
}

void GameMapArrowExtension::SetupArrowsFortify(Arrows& arrows, std::span<const Pair> path)
{
    SetupArrows(arrows, 12, path, true, true);
}

std::vector<GameMapArrow::Pair> GameMapArrowExtension::GetFortifyPath(Territory& from, Territory& to)
{
    Territory* const target[] = {&to};
    const auto found = AIPathFinding::SearchBest(AIPathFinding::eMode::fortify, &from, target);
    std::vector<Pair> pairs;
    // Without a path the list is empty, and laying it out switches the whole pool off.
    if (!found) return pairs;
    // Neighbours on the path become pairs: three territories A, B, C give A to B and B to C, and a
    // single one gives none.
    for (int i = 0; i + 1 < found->steps(); ++i)
        pairs.emplace_back(found->path[std::size_t(i)], found->path[std::size_t(i) + 1]);
    return pairs;
}
