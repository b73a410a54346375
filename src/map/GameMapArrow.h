#pragma once
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/Tween.h"
#include "match/board/Territory.h"
#include <glm/glm.hpp>
#include <memory>
#include <span>
#include <utility>
#include <vector>

// One arrow on the board from a territory to another: it arches higher and grows with the distance, flows towards its
// target and fades in and out. Its owner keeps a fixed number of them and moves them on every frame.
class GameMapArrow {
public:
    using Pair = std::pair<Territory*, Territory*>;
    using Arrows = std::vector<std::unique_ptr<GameMapArrow>>;
    enum class Kind { flat, curved, transfer }; // moves of others, attacks, the player's own moves

    static constexpr glm::vec4 attackColor{0.96f, 0.62f, 0.14f, 1};
    static Arrows Create(Kind kind, float scaleArchUp, int count);
    ~GameMapArrow();

    bool isActive() const { return _isActive; }
    void SetActive(bool active);
    void SetAB(const glm::vec3& positionA, const glm::vec3& positionB, float capSize);
    void SetAB(Territory& from, Territory& to, float capSize); // follows both when they rise
    void Update();                                             // each frame
    void SetMaterial(Material& material);

    // From this territory to the other ends of the arrows that leave or reach it at the moment.
    static std::vector<glm::vec2> WaysFrom(const Territory& territory);

private:
    struct Look { // of a whole pool
        std::unique_ptr<Mesh> mesh;
        Material material{"arrow"};
        float height = 0;       // of its arch
        float largerPieces = 0; // how much farther its end stays away from them
    };
    GameMapArrow(std::shared_ptr<Look> look, float scaleArchUp);
    static std::unique_ptr<Mesh> Ribbon(float height);
    void OnTween(float alpha);

    static std::vector<const GameMapArrow*> _shown;
    std::shared_ptr<Look> _look;
    float _arrowLength = 10, _scaleArchUp;
    bool _isActive = false;
    Ref<Territory> _from, _to;
    glm::vec3 _fromPlace{0}, _toPlace{0};
    float _capSize = 0;
    Ref<Object> _container;
    Ref<MeshRenderer> _renderer;
    Tween _fadeTween;
};

// Lays pairs of territories onto the arrows that there are; spare arrows go out.
class GameMapArrowExtension {
public:
    using Pair = GameMapArrow::Pair;
    using Arrows = GameMapArrow::Arrows;

    static void Update(Arrows& arrows);
    static void SetMaterial(Arrows& arrows, Material& material);
    static void SetupArrowsHide(Arrows& arrows);
    static void SetupArrows(Arrows& arrows, Territory& from, Territory& to, bool forceClosestArrows = false);
    static void SetupArrows(Arrows& arrows, Territory& country, bool forceClosestArrows = false); // to all its enemies
    static void SetupArrows(Arrows& arrows, std::span<const Pair> pairs, bool forceClosestArrows = false);
    static void SetupArrows(Arrows& arrows, float capSize, std::span<const Pair> pairs, bool isFortify,
                            bool forceClosestArrows);
    static void SetupArrowsFortify(Arrows& arrows, Territory& from, Territory& to);
    static void SetupArrowsFortify(Arrows& arrows, std::span<const Pair> path);
    static std::vector<Pair> GetFortifyPath(Territory& from, Territory& to);
};
