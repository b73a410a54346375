#include "map/TerritoryView.h"
#include "core/values/ColorUtil.h"
#include "data/DAnimationCurve.h"
#include "data/DAudio.h"
#include "data/DColorPreset.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/base/Color.h"
#include "engine/canvas/Shapes.h"
#include "map/BoardModules.h"
#include "map/BoardView.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchScreen.h"
#include <algorithm>

static const PropertyName ground("_Color"), groundBefore("_BaseColor"), patternColor("_DecalColor"), glow("_Glow");
static const PropertyName sphereCenter("_SphereCenter"), sphereSize("_SphereSize");
static const PropertyName glowColor("_GlowColor"), glowEdge("_GlowEdge");
static const glm::vec4 white(1);

void TerritoryView::Init(const MapTerritoryInfo& info, const BoardGeometry::Territory& geometry,
                         BoardMaterials& materials)
{
    _id = info.id;
    _materials = &materials;
    Self().SetLocalPosition(info.startPosition);
    _places[0] = Show(Self(), geometry, false);
    if (info.mirrorPosition) {
        Object& mirror = Object::New("#" + info.name, Self().Parent());
        mirror.SetLocalPosition(*info.mirrorPosition);
        _places[1] = Show(mirror, geometry, true);
    }
    SetHighlight(false);
}

TerritoryView::~TerritoryView()
{
    Watch(nullptr);
}

TerritoryView::Place TerritoryView::Show(Object& object, const BoardGeometry::Territory& geometry, bool isMirror)
{
    Place place;
    place.start = object.LocalPosition();
    place.object = object;
    place.tiling = object.Add<MeshRenderer>();
    place.tiling->SetMesh(geometry.fill.get());
    place.tiling->SetMaterial(&_materials->land);
    place.highlight = Object::New("highlight", &object).Add<MeshRenderer>();
    place.highlight->SetMesh(geometry.outline.get());
    place.highlight->SetMaterial(&_materials->highlight);
    TerritoryShape& shape = object.Add<TerritoryShape>();
    shape.SetMesh(geometry.shape.get());
    shape.view = *this;
    shape.isMirror = isMirror;
    return place;
}

void TerritoryView::Watch(Territory* country)
{
    if (_country && _country->watcher == this) _country->watcher = nullptr;
    _country = country;
    ShowPortal();
    if (!country) return;
    country->watcher = this;
    ResetBleed();
    disableUpdateColor = false;
    UpdateColors(false);
    UpdateHighlight();
}

glm::vec3 TerritoryView::Position(bool onMirror) const
{
    const Place& place = _places[onMirror && HasMirror()];
    return place.object ? place.object->Position() : glm::vec3(0);
}

const Bounds& TerritoryView::GetBounds() const
{
    return _places[0].object->Get<TerritoryShape>()->GetBounds();
}

// An action across the map's edge concerns this territory and its last neighbour, which also has a copy. The one where
// it begins stays; the other shows it on its copy, beside the first.
bool TerritoryView::IsShownOnMirror() const
{
    if (!_country || !HasMirror() || !GameManager::game() || !MatchHost::Screen().IsCurrent()) return false;
    const Territory* beyond = _country->LastLink();
    return beyond && beyond->MirrorCountry() && beyond->LastLink() == _country.Get() && IsInsideSelection(*beyond);
}

bool TerritoryView::IsInsideSelection(const Territory& other) const
{
    const GameControl* game = GameManager::game();
    if (!game || !game->player() || !MapManager::Map()) return false;
    const Territory* first = BoardModules::input ? BoardModules::input->selectionFirst() : nullptr;
    if (game->player()->isDevice()) {
        if (game->mode() == GameControl::eMode::deploy) return other.Selected();
        if (game->mode() == GameControl::eMode::fortify)
            return _country->Selected() && other.Selected() && first == _country.Get();
        return first == &other;
    }
    const auto highlighted = std::ranges::count_if(MapManager::Map()->Territories(), &Territory::Highlighted);
    const std::vector<Territory*>& active = Territory::activeCountries;
    if (highlighted == 0 || active.size() < std::size_t(std::min<std::ptrdiff_t>(highlighted, 2))) return false;
    return active.front() == &other;
}

// Colours

// The light of the board brings every ground to much the same brightness; alpha tells it which ones are to stay dark.
static glm::vec4 PaintOf(const glm::vec4& color)
{
    return {glm::vec3(color), std::min(0.06f + 1.2f * ::Color::ToHsv(color).z, 1.0f)};
}

// Dark paint doesn't get fuller, or brown would turn red; nothing gets so dark that its colour is lost.
glm::vec4 TerritoryView::Shifted(const glm::vec4& paint, float saturation, float brightness)
{
    constexpr float darkest = 0.45f;
    glm::vec3 hsv = ::Color::ToHsv(paint);
    if (paint.a == 1) hsv.y = glm::clamp(hsv.y + saturation / 100, 0.0f, 1.0f);
    hsv.z = glm::clamp(hsv.z + brightness / 100, darkest * hsv.z, 1.0f);
    return ::Color::FromHsv(hsv, paint.a);
}

static glm::vec4 Empty()
{
    return GameData::colorPreset().territory_empty()->GetColor();
}

glm::vec4 TerritoryView::OwnerColor(bool isHighlighted, bool isHovered) const
{
    constexpr float hoveredSaturation = 5, hoveredBrightness = 10;
    const Player* owner = Owner();
    if (!owner) return Empty();
    const glm::vec4 paint = PaintOf(owner->Color());
    const DPlayerColor* row = DPlayerColor::GetColor(owner->colorID, false);
    if (!row) return paint;
    if (!isHighlighted) return Shifted(paint, row->RegularStateSaturation(), row->RegularStateBrightness());
    return Shifted(paint, row->HighlightStateSaturation() + (isHovered ? hoveredSaturation : 0),
                   row->HighlightStateBrightness() + (isHovered ? hoveredBrightness : 0));
}

// Of the highlight, while the pattern of card bonuses is shown on a ground of this colour.
static glm::vec4 GridColor(const glm::vec4& ground)
{
    constexpr float grey = 150 / 255.0f, intensity = 0.5f;
    return glm::mix(glm::vec4(grey, grey, grey, 1), ground, intensity);
}

bool TerritoryView::IsMeant() const
{
    const bool mayGlow = !GameManager::delayedHighlights || GameManager::hasStarted;
    return _country && (_country->Highlighted() || _country->Selected()) && mayGlow;
}

void TerritoryView::UpdateColors(bool tween)
{
    UpdateGlow();
    if (!GameManager::game() || !_country) {
        ChangeTargetTilingColor(Empty(), false);
        SetHighlightColor(white);
    } else if (disableUpdateColor) {
        return;
    } else if (_isColorBleeding) {
        SetHighlightColor(glm::mix(white, _bleedColor, 0.2f));
    } else if (_country->IsBlocker() || !_country->IsVisible()) {
        const auto& colors = GameData::colorPreset();
        const glm::vec4 hidden = colors.territory_fogOfWar()->GetColor();
        ChangeTargetTilingColor(_country->IsBlocker() ? colors.territory_blocked()->GetColor() : hidden, tween);
        SetHighlightColor(!_country->Grid() ? white : GridColor(_country->IsBlocker() ? white : hidden));
    } else if (const Player* owner = Owner()) {
        ChangeTargetTilingColor(OwnerColor(IsMeant(), _country->Hovered()), tween);
        const bool isPlain =
            !_country->Grid() || (_country->Hovered() && _country->Highlighted()) || _country->Selected();
        SetHighlightColor(isPlain ? glm::mix(white, owner->Color(), 0.2f) : GridColor(owner->Color()));
    } else {
        ChangeTargetTilingColor(Empty(), tween);
        SetHighlightColor(white);
    }
    CheckTexturePattern();
}

void TerritoryView::ForcePlayerColor()
{
    ResetBleed();
    ChangeTargetTilingColor(OwnerColor(false), false);
    SetHighlightColor(Owner() ? glm::mix(white, Owner()->Color(), 0.2f) : white);
    CheckTexturePattern();
}

void TerritoryView::ForceEmptyColor()
{
    ChangeTargetTilingColor(Empty(), false);
    SetHighlightColor(white);
}

void TerritoryView::SetSpotlight(const Player* player)
{
    constexpr float darker = -34;
    disableUpdateColor = player && Owner() && _country->IsVisible() && !_isColorBleeding;
    if (!disableUpdateColor) {
        UpdateHighlight();
        return UpdateColors(true);
    }
    const bool isOwn = Owner() == player;
    UpdateGlow();
    SetHighlight(isOwn);
    ChangeTargetTilingColor(isOwn ? OwnerColor(true) : Shifted(OwnerColor(false), 0, darker), true);
}

// The usual rim, nearly white, would be lost on a white player's land: that gets a golden one with a dark seam.
void TerritoryView::UpdateGlowColor()
{
    constexpr float light = 0.75f; // in each of red, green and blue
    constexpr glm::vec4 gold(1, 0.74f, 0.22f, 1), seam(0.24f, 0.12f, 0.02f, 0.7f);
    const bool isPale = Owner() && ColorUtil::GetMinComponent(Owner()->Color()) > light;
    if (std::exchange(_isPale, isPale) == isPale) return;
    for (Place& place : _places) {
        if (!place.tiling) continue;
        MaterialValues& values = place.tiling->Overrides();
        if (isPale) {
            values.SetColor(glowColor, gold);
            values.SetColor(glowEdge, seam);
        } else {
            values.Remove(glowColor);
            values.Remove(glowEdge);
        }
    }
}

void TerritoryView::UpdateGlow()
{
    constexpr double seconds = 0.3;
    UpdateGlowColor();
    const bool isGlowing = GameManager::game() && IsMeant() && !disableUpdateColor;
    if (std::exchange(_isGlowing, isGlowing) == isGlowing) return;
    _glowTween.Kill();
    _glowTween = Tween::Value(_glow, isGlowing ? 1 : 0, seconds, [this](float value) {
        _glow = value;
        for (Place& place : _places)
            if (place.tiling) place.tiling->Overrides().SetFloat(glow, value);
    });
    _glowTween.SetOwner(*this);
}

void TerritoryView::SetGround(Place& place, const glm::vec4& color)
{
    if (place.tiling && !place.showsContinent) place.tiling->Overrides().SetColor(ground, color);
}

void TerritoryView::SetTilingColor(const glm::vec4& color)
{
    _tilingColor = color;
    for (Place& place : _places) SetGround(place, color);
}

// On the way from one colour to another that lies opposite, the ground keeps its strength instead of turning grey.
static glm::vec4 BlendGround(const glm::vec4& from, const glm::vec4& to, float share)
{
    const glm::vec4 middle = glm::mix(from, to, share);
    glm::vec3 hsv = Color::ToHsv(middle);
    hsv.y = std::max(hsv.y, glm::mix(Color::ToHsv(from).y, Color::ToHsv(to).y, share));
    return Color::FromHsv(hsv, middle.a);
}

void TerritoryView::ChangeTargetTilingColor(const glm::vec4& color, bool tween)
{
    constexpr double seconds = 0.6;
    if (tween && IsColorTweening() && color == _tweenTarget) return;
    _tilingColorTween.Kill();
    _tweenStart = _tilingColor;
    _tweenTarget = color;
    if (!tween || color == _tilingColor) {
        SetTilingColor(color);
        return;
    }
    _tilingColorTween = Tween::Value(0, 1, seconds, [this](float share) {
        SetTilingColor(share < 1 ? BlendGround(_tweenStart, _tweenTarget, share) : _tweenTarget);
    });
    _tilingColorTween.SetOwner(*this);
}

void TerritoryView::SetDisplayContinentColor(bool value, const glm::vec4& color)
{
    Place& mirror = _places[1];
    if (!mirror.tiling) return;
    mirror.showsContinent = false;
    SetGround(mirror, value ? color : _tilingColor);
    mirror.showsContinent = value;
    CheckTexturePattern();
}

void TerritoryView::CheckTexturePattern()
{
    Material* material = &_materials->land;
    glm::vec4 pattern = white;
    const bool isPlayed = GameManager::game() && _country;
    if (isPlayed && _country->IsBlocker()) {
        material = &_materials->blizzard;
    } else if (isPlayed && !_country->IsVisible()) {
        material = &_materials->fogOfWar;
    } else if (isPlayed && GameManager::gameMode == eGameMode::ZombieApocalypse && _country->IsOfHorde()) {
        material = &_materials->zombie;
    } else if (isPlayed && _country->Grid()) {
        material = &_materials->cardBonus;
        if (Owner()) pattern = GridColor(Owner()->Color());
    } else if (_isColorBleeding) {
        material = &_materials->transition;
    }
    for (Place& place : _places) {
        if (!place.tiling) continue;
        place.tiling->SetMaterial(place.showsContinent ? &_materials->land : material);
        if (material == &_materials->cardBonus)
            place.tiling->Overrides().SetColor(patternColor, pattern);
        else
            place.tiling->Overrides().Remove(patternColor);
    }
}

// Conquests

void TerritoryView::ColourBleed(const Territory& invader, const glm::vec4& oldColor)
{
    if (!Owner() || !invader.Player()) return;
    ResetBleed();
    const BoardView* board = Self().GetAbove<BoardView>();
    const TerritoryView* from = board ? board->GetTerritoryByID(invader.ID()) : nullptr;
    if (!from || GameManager::game()->isSkipUi() || !_country->IsVisible()) return UpdateColors(true);
    GameData::audio().sfx_GameCountryBleed()->Play();
    _isColorBleeding = true;
    _bleedColor = oldColor;
    UpdateColors(false);
    ChangeTargetTilingColor(OwnerColor(true), false);

    const Player* former = _country->PrevPlayer();
    const DPlayerColor* before = former ? DPlayerColor::GetColor(former->colorID, false) : nullptr;
    const DPlayerColor* now = DPlayerColor::GetColor(Owner()->colorID, false);
    const glm::vec4 outside = Shifted(PaintOf(oldColor), before ? before->HighlightStateSaturation() : 0,
                                      now ? now->HighlightStateBrightness() : 0);
    const Bounds& bounds = GetBounds();
    const float across = glm::distance(glm::vec2(bounds.low.x, bounds.low.z), glm::vec2(bounds.high.x, bounds.high.z));
    float farthest = 0;
    for (int i = 0; i < 2; ++i) {
        if (!_places[i].tiling) continue;
        const glm::vec3 here = Position(i == 1);
        const bool isBeyond =
            from->HasMirror() && glm::distance(from->Position(true), here) < glm::distance(from->Position(false), here);
        const glm::vec3 there = from->Position(isBeyond);
        MaterialValues& values = _places[i].tiling->Overrides();
        values.SetColor(groundBefore, outside);
        values.SetVector(sphereCenter, glm::vec4((here + there) * 0.5f, 0));
        values.SetVector(sphereSize, glm::vec4(0));
        farthest = i == 0 ? glm::distance(here, there) : std::min(farthest, glm::distance(here, there));
    }
    const DAnimationCurve& motion = *GameData::ani().gameAttackCountryBleed();
    _bleedTween = Tween::Value(0, across + farthest, motion.duration, [this](float size) {
        constexpr float height = 1000; // land that rises meanwhile stays inside
        for (Place& place : _places)
            if (place.tiling) place.tiling->Overrides().SetVector(sphereSize, {size, height, size, 0});
    });
    _bleedTween.SetEase(*motion.GetCurve("scale")).SetOwner(*this).OnDone([this] {
        ResetBleed();
        UpdateColors(true);
    });
}

void TerritoryView::ResetBleed()
{
    _bleedTween.Kill();
    _isColorBleeding = false;
    for (Place& place : _places)
        if (place.tiling)
            for (PropertyName name : {groundBefore, sphereCenter, sphereSize}) place.tiling->Overrides().Remove(name);
    CheckTexturePattern();
}

void TerritoryView::OnColorsChanged(bool tween)
{
    UpdateColors(tween);
    ShowPortal();
}

// Around its piece; the copy beyond the edge has none.
void TerritoryView::ShowPortal()
{
    constexpr float size = 50, aboveLand = 0.2f;
    const bool isPortal = _country && _country->IsPortal();
    if (isPortal == bool(_portal)) return;
    if (!isPortal) return _portal->Destroy();
    if (!_portalMesh) _portalMesh = Shapes::Plane({size, size});
    _portal = Object::New("portal", _places[0].object.Get());
    _portal->SetLocalPosition(_country->TerritoryInfo()->mapLabelPosition * glm::vec3(1, 0, 1) +
                              glm::vec3(0, aboveLand, 0));
    MeshRenderer& renderer = _portal->Add<MeshRenderer>();
    renderer.SetMesh(_portalMesh.get());
    renderer.SetMaterial(&_materials->portal);
    renderer.castsShadow = false;
}

// Flags

void TerritoryView::OnFlagsChanged()
{
    UpdateHighlight();
    UpdateColors(true);
    UpdateTransforms();
}

void TerritoryView::SetHighlight(bool visible)
{
    for (Place& place : _places)
        if (place.highlight) place.highlight->SetEnabled(visible);
}

void TerritoryView::SetHighlightColor(const glm::vec4& color)
{
    for (Place& place : _places)
        if (place.highlight) place.highlight->Overrides().SetColor(ground, color);
}

void TerritoryView::UpdateHighlight()
{
    const GameControl* game = GameManager::game();
    const bool isHere = game && game->isDevicePlayer();
    const bool isMeant = _country->Selected() || (_country->Hovered() && _country->Highlighted());
    SetHighlight(_country->Grid() || (isHere && isMeant));
}

void TerritoryView::UpdateTransforms()
{
    if (!MatchHost::Screen().IsCurrent()) return;
    const GameControl* game = GameManager::game();
    const bool isClaim = game && game->mode() == GameControl::eMode::claim;
    if (_isUp && !_country->Selected() && (isClaim || !_country->Highlighted()))
        AnimateTransform(false);
    else if (!_isUp && _country->Selected())
        AnimateTransform(true);
}

void TerritoryView::AnimateTransform(bool up)
{
    constexpr float highest = 20;
    const DMap* map = MapManager::MapData();
    const float from = _rise, to = up ? highest * (map ? map->landRise : 1) : 0;
    const DAnimationCurve& motion = up ? *GameData::ani().countryActiveIn() : *GameData::ani().countryActiveOut();
    _isUp = up;
    _riseTween.Kill();
    _riseTween = Tween::Value(0, 1, motion.duration, [this, from, to, &motion](float time) {
        _rise = glm::mix(from, to, motion.GetCurve("up")->At(time));
        _swell = time < 1 ? 0.25f * motion.GetCurve("scale")->At(time) : 0;
        Stand();
    });
    _riseTween.SetEase(Ease::Linear).SetOwner(*this);
}

void TerritoryView::Stand()
{
    for (Place& place : _places) {
        if (!place.object) continue;
        place.object->SetLocalPosition(place.start + glm::vec3(0, _rise, 0));
        place.object->SetLocalScale(glm::vec3(1 + _swell));
    }
    if (!_country || !GameManager::game() || !BoardModules::map) return;
    if (GameMapLabelInfo* label = BoardModules::map->Label(*_country)) label->Update(); // it rises with the land
}

Territory* TerritoryShape::Country() const
{
    Territory* country = view ? view->Country() : nullptr;
    return country && isMirror ? country->MirrorCountry() : country;
}
