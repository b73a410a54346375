#pragma once
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/PickShape.h"
#include "engine/scene/Tween.h"
#include "geometry/BoardGeometry.h"
#include "match/board/Territory.h"
#include <array>

struct BoardMaterials;
class DAnimationCurve;

// A territory as the board shows it: its ground in the owner's colour, the bright line along its border, patterns where
// something special is going on. It watches the match's territory and shows every change of it. On maps that wrap
// around, the copy beyond the edge follows it.
class TerritoryView final : public Component, public TerritoryWatcher {
public:
    void Init(const MapTerritoryInfo& info, const BoardGeometry::Territory& geometry, BoardMaterials& materials);
    ~TerritoryView() override;
    int ID() const { return _id; }

    void Watch(Territory* country); // the main one of the two on maps that wrap around; none: nobody's any more
    Territory* Country() const { return _country.Get(); }

    // Where it stands at the moment, for what lies over it: labels, arrows and camera. An action across the map's edge
    // is shown on the copy there.
    glm::vec3 Position() const { return Position(IsShownOnMirror()); }
    glm::vec3 Position(bool onMirror) const;
    bool HasMirror() const { return bool(_places[1].tiling); }
    bool IsShownOnMirror() const;
    const Bounds& GetBounds() const; // of its own shape, without the copy

    void UpdateColors(bool tween);
    void ForcePlayerColor(); // at once, with everybody's land alike: the end of the match
    void ForceEmptyColor();
    // Bright with a line around it if it is the player's, else dark. None: as it always is.
    void SetSpotlight(const Player* player);
    bool disableUpdateColor = false; // somebody else colours it

    // Of the ground. The second one gets there within a moment.
    void SetTilingColor(const glm::vec4& color);
    void ChangeTargetTilingColor(const glm::vec4& color, bool tween);
    const glm::vec4& TilingColor() const { return _tilingColor; }
    const glm::vec4& TilingColorTweenStart() const { return _tweenStart; }
    const glm::vec4& TargetTilingColor() const { return _tweenTarget; }
    bool IsColorTweening() const { return _tilingColorTween.IsActive(); }

    // The copy beyond the edge wears the continent's colour, as the cover does that lies over the land itself.
    void SetDisplayContinentColor(bool value, const glm::vec4& color);

    // After a conquest: the new owner's colour spreads from the invader's side over the former one.
    void ColourBleed(const Territory& invader, const glm::vec4& oldColor);
    void ResetBleed();

    // More or less saturation and brightness, in points of 100: how the tables tell land that rests from land that can
    // be chosen.
    static glm::vec4 Shifted(const glm::vec4& paint, float saturation, float brightness);

    bool IsGlowing() const { return _isGlowing; }
    void SetHighlight(bool visible);
    void SetHighlightColor(const glm::vec4& color);

    void OnColorsChanged(bool tween) override;
    void OnFlagsChanged() override;

private:
    struct Place { // the territory itself, and its copy
        glm::vec3 start{0};
        Ref<Object> object;
        Ref<MeshRenderer> tiling, highlight;
        bool showsContinent = false;
    };
    Place Show(Object& object, const BoardGeometry::Territory& geometry, bool isMirror);
    Player* Owner() const { return _country ? _country->Player() : nullptr; }
    bool IsInsideSelection(const Territory& other) const;
    bool IsMeant() const; // can be chosen, or has been
    glm::vec4 OwnerColor(bool isHighlighted, bool isHovered = false) const;
    void SetGround(Place& place, const glm::vec4& color);
    void CheckTexturePattern();
    void UpdateHighlight();
    void UpdateGlow();
    void UpdateGlowColor();
    void ShowPortal();
    void UpdateTransforms();
    void AnimateTransform(bool up);
    void Stand(); // as high and large as it is now

    int _id = -1;
    Ref<Territory> _country;
    BoardMaterials* _materials = nullptr; // the board's, which owns this
    std::array<Place, 2> _places;
    std::unique_ptr<Mesh> _portalMesh;
    Ref<Object> _portal; // its mark, while it is one
    glm::vec4 _tilingColor{1}, _tweenStart{1}, _tweenTarget{1}, _bleedColor{1};
    Tween _tilingColorTween, _glowTween, _bleedTween, _riseTween;
    float _glow = 0;
    bool _isGlowing = false, _isPale = false; // as its owner's colour is
    bool _isColorBleeding = false, _isUp = false;
    float _rise = 0, _swell = 0;
};

// Where the pointer finds a territory, or its copy beyond the edge.
class TerritoryShape final : public PickShape {
public:
    Ref<TerritoryView> view;
    bool isMirror = false;

    Territory* Country() const; // none while no match map is watched
};
