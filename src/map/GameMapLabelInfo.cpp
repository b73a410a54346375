/*
 * Keeps the sign, number, card and name of a territory in step with its state and with the camera.
 * Changes of units, player or icon end in OnUpdateState, which sets colours and texts and then
 * calls UpdatePosition; camera moves reach UpdatePosition through Update. That projects the land
 * onto the canvas and stores the places that other labels read when they look for room.
 * KeepNamesApart works on these stored places, so it belongs after the labels have been updated.
 */
#include "map/GameMapLabelInfo.h"
#include "core/values/IntUtil.h"
#include "data/GameData.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/GameMapArrow.h"
#include "map/GameMapCard.h"
#include "map/GameUnits.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "ui/elements/UIExtension.h"
#include "ui/elements/UITools.h"
#include <algorithm>

namespace {
// How the sign of a piece sits on its territory, and the number on the sign.
struct IconLook {
    const char* sprite;
    // The rise moves the sign up on the canvas, and the scale is multiplied with that of the
    // piece.
    float rise, scale;
};

const IconLook& LookOf(GameMapLabelInfo::IconType icon)
{
    // Indexed by the value of the icon type, so the rows must stay in the order of the enum.
    static constexpr IconLook looks[] = {
        {"game_map_pieces_circle", 1, 0.9f},    // None
        {"game_map_pieces_circle", 1, 0.9f},    // Default
        {"game_map_pieces_circle", 1, 0.9f},    // Circle
        {"game_map_pieces_triangle", -4, 0.9f}, // Triangle
        {"game_map_pieces_square", 0, 0.8f},    // Square
        {"game_map_pieces_hexagon", 0, 0.95f},  // Hexagon
        {"game_map_pieces_diamond", 1, 1.15f},  // Diamond
        {"game_map_pieces_cloud", 1, 0.95f},    // Cloud
        {"game_map_pieces_zombie", 2, 1.15f},   // Zombie
        {"game_map_pieces_capital", 6, 1.1f},   // Capital
        {"game_map_pieces_blocker", 1, 0.7f},   // Blocker
    };
    return looks[int(icon)];
}

constexpr float halfLine = 12; // of a name

bool IsBattleSelected()
{
    // When this is true, both the game and the input exist; callers rely on that and use them
    // unchecked.
    const GameControl* game = GameManager::game();
    return game && game->mode() == GameControl::eMode::combat && BoardModules::input &&
           BoardModules::input->selectionCount() == 2;
}
} // namespace

GameMapLabelInfo::GameMapLabelInfo(Territory& country, Label& territoryLabel, GameMapPuck& puck, GameMapCard& card)
    : _pucks{puck}, _card(card), _territoryLabel(territoryLabel), _nameSize(territoryLabel.PreferredSize()),
      _country(country)
{
    card.AnimateOut(false);
    SetIcon(IconType::None);
}

GameMapLabelInfo::~GameMapLabelInfo()
{
    // Its steps call back into this label.
    _emphasisTween.Kill();
    for (const Ref<GameMapPuck>& puck : _pucks)
        if (puck) puck->Self().Destroy();
    if (_card) _card->Self().Destroy();
    if (_territoryLabel) _territoryLabel->Self().Destroy();
}

glm::vec3 GameMapLabelInfo::PlaceOf(const Territory& territory)
{
    const BoardView* board = MapDisplay::Board();
    const TerritoryView* view = board ? board->GetTerritoryByID(territory.ID()) : nullptr;
    // Until the board has a view with a country for it, the territory counts as lying at its start
    // position.
    if (!view || !view->Country()) return territory.StartPosition();
    return territory.IsMirror() ? view->Position(true) : view->Position();
}

void GameMapLabelInfo::SetUnits(int units)
{
    // Negative counts are treated as 0, and an unchanged count costs no refresh.
    if (std::max(units, 0) == _units) return;
    _units = std::max(units, 0);
    OnUpdateState();
}

void GameMapLabelInfo::SetPlayer(Player* player)
{
    _player = player;
    SetIcon(IconType::Default);
}

void GameMapLabelInfo::SetIcon(IconType icon)
{
    // Default is a request, not a state: it is resolved here, so the stored type is never Default.
    if (icon == IconType::Default) icon = GetDefaultIconType();
    const bool isNew = _iconType != icon;
    _iconType = icon;
    if (isNew && icon != IconType::None)
        for (const Ref<GameMapPuck>& puck : _pucks) puck->Background().SetSprite(LookOf(icon).sprite);
    // Comes before the early return, because None has to hide the pieces too.
    ShowPieces();
    if (icon == IconType::None) return;
    OnUpdateState();
}

GameMapLabelInfo::IconType GameMapLabelInfo::GetDefaultIconType() const
{
    const GameControl* game = GameManager::game();
    if (!game || !_country) return IconType::None;
    // The order decides: a blocker comes before ownership, and fog before horde and capital, so
    // that a land out of sight shows a plain circle and doesn't reveal either.
    if (_country->IsBlocker()) return IconType::Blocker;
    const Player* owner = _country->Player();
    if (!owner) {
        const bool isClaimedByOthers = game->mode() == GameControl::eMode::claim && !game->isDevicePlayer();
        return isClaimedByOthers || IsUnclaimedAttack() ? IconType::Circle : IconType::None;
    }
    if (!_country->IsVisible()) return IconType::Circle;
    if (owner->IsHorde()) return IconType::Zombie;
    if (_country->IsCapital()) return IconType::Capital;
    const int seat = owner->IdxPlayer();
    // Seats 1 to 5 get a shape of their own, counted on from the triangle: seat 3 is two further,
    // the hexagon. This needs the five shapes to follow each other in the enum. Other seats keep
    // the circle.
    if (MatchHost::Account().ColorblindMode() != ColorblindMode::None && seat >= 1 && seat <= 5)
        return IconType(int(IconType::Triangle) + seat - 1);
    return IconType::Circle;
}

// Land without an owner is about to be attacked by the player of this device.
bool GameMapLabelInfo::IsUnclaimedAttack() const
{
    // The battle check has to stand first, as it vouches for the game and the input used after it.
    // Only the land selected last, the target, qualifies.
    return IsBattleSelected() && GameManager::game()->isDevicePlayer() && !_country->IsBlocker() &&
           !_country->Player() && BoardModules::input->selectionLast() == _country.Get();
}

void GameMapLabelInfo::OnUpdateState()
{
    constexpr glm::vec4 white(1), red(1, 0.58f, 0.52f, 1), fog(glm::vec3(202 / 255.0f), 1),
        blocker(0.69f, 0.69f, 0.69f, 1);
    if (!_country) return;
    const bool isVisible = _country->IsVisible();
    // What a land in the fog shows, unless it is a blocker; the real colour and number replace it
    // below when the land is visible.
    glm::vec4 color = _country->IsBlocker() ? blocker : fog;
    std::string units = _country->IsBlocker() ? "" : "?";
    if (!_country->IsBlocker() && isVisible) {
        // An unowned target takes the colour of the game's player while it is about to be
        // attacked; other land without a player is grey.
        Player* shown = _player ? _player.Get() : IsUnclaimedAttack() ? GameManager::game()->player() : nullptr;
        color = shown ? shown->PlayerColor().UI() : GameData::colorPreset().Item("ui_grey")->GetColor();
        units = _units ? IntUtil::ToString(_units) : "";
    }
    for (const Ref<GameMapPuck>& puck : _pucks) {
        puck->SetBackgroundColor(color);
        puck->SetUnits(units);
        puck->SetUnitsColor(_hasPendingUnits ? red : white);
        // Fog leaves just the question mark, a blocker just its background, and visible land
        // without units neither.
        puck->SetBackgroundOpacity(_country->IsBlocker() || (isVisible && _units) ? 1 : 0);
    }
    UpdatePosition();
}

void GameMapLabelInfo::UpdatePosition()
{
    const Canvas* canvas = Puck().Place().NearestCanvas();
    if (!canvas || !BoardModules::camera || !_country) return;
    constexpr float cardDistance = 12, pieceWidth = 52;
    const float labelScale = BoardModules::camera->labelScale, room = BoardModules::camera->PieceRoom();
    const float wanted = labelScale * (Settings::UIScale() * 0.6f + 0.55f);
    // The room limits the normal size and the emphasis comes on top, so an emphasized piece may
    // outgrow it. With a label scale and UI scale of 1 the wanted size is 1.15; a room of 40 makes
    // it 40 / 52, about 0.77, and full emphasis doubles that.
    const float scale = std::min(wanted, room / pieceWidth) * _emphasis;
    const IconLook& look = LookOf(_iconType);
    auto placeOn = [&](const Territory& land) {
        return UITools::GetWorldPosViaWorldCamToGuiCam(BoardModules::camera->Eye(), *canvas,
                                                       PlaceOf(land) + _country->TerritoryInfo()->mapLabelPosition);
    };
    const glm::vec2 place = placeOn(*_country);
    for (const Ref<GameMapPuck>& puck : _pucks) {
        // The first puck is the land itself, any further one its mirror, so a second puck requires
        // a mirror country.
        const glm::vec2 own = puck == _pucks.front() ? place : placeOn(*_country->MirrorCountry());
        UIExtension::SetPosition(*puck, own.x, own.y + look.rise);
        UIExtension::SetScale(puck->Background(), scale * look.scale);
        puck->SetUnitsFontScale(scale);
        puck->SetRing(_emphasis > 1 ? scale : 0);
        // Takes back the rise of the sign, so that the number stays on the place itself whatever
        // the shape.
        UIExtension::SetY(puck->UnitsLabel(), -look.rise);
    }
    // Whether the copy can be read depends on where it has just been put.
    if (_pucks.size() > 1) ShowPieces();
    UIExtension::SetPosition(*_card, place.x, place.y + look.rise + cardDistance);
    UIExtension::SetScale(*_card, labelScale);
    _place = place;
    // The shift from the last KeepNamesApart is kept, so the name doesn't jump back between two
    // runs.
    _namePlace = place + NameOffset();
    UIExtension::SetPosition(*_territoryLabel, _namePlace + _nameShift);
}

// Below it; where an arrow lies there, above it or beside it, if it doesn't come to another piece there. The first line
// of a name is placed by its middle.
glm::vec2 GameMapLabelInfo::NameOffset() const
{
    constexpr float distance = 50, largerPiece = 24, halfArrow = 14;
    // A name of 80 by 48 at normal size gives 50 away and 78 aside, and its middle lies 12 below
    // that of its first line. Every candidate then leaves 38 between the place and the nearest
    // edge of the name.
    const float away = distance + largerPiece * (_emphasis - 1), aside = _nameSize.x / 2 + away - halfLine;
    const float toMiddle = halfLine - _nameSize.y / 2;
    const glm::vec2 below(0, -away);
    if (!_lastTerritoryLabelVisible) return below;
    const std::vector<glm::vec2> ways = GameMapArrow::WaysFrom(*_country);
    for (glm::vec2 offset : {below, {0, away - 2 * toMiddle}, {aside, -toMiddle}, {-aside, -toMiddle}}) {
        const glm::vec2 middle = offset + glm::vec2(0, toMiddle), half = _nameSize / 2.0f + halfArrow;
        const bool isFree = std::ranges::none_of(ways, [&](glm::vec2 way) {
            // Tests whether the arrow's line crosses the name's box, widened by half an arrow; the
            // dot product leaves out the side behind the piece. For a name of 80 by 24 below, the
            // way (1, -1) gives 50 < 26 + 54 and blocks it, while (3, -1) gives 150 against 132
            // and passes. The length of the way cancels out.
            const float past = std::abs(way.x * middle.y - way.y * middle.x);
            return glm::dot(way, middle) > 0 && past < std::abs(way.x) * half.y + std::abs(way.y) * half.x;
        });
        // Below is the usual place and needs no further test. Elsewhere the name could be taken
        // for that of another piece.
        if (isFree && (offset == below || IsNearest(middle))) return offset;
    }
    return below;
}

// What lies there is nearer to this piece than to any other.
bool GameMapLabelInfo::IsNearest(glm::vec2 offset) const
{
    const auto isNearer = [&](const auto& other) {
        return other.get() != this && other->_iconType != IconType::None &&
               glm::distance(other->_place, _place + offset) < glm::length(offset);
    };
    return !BoardModules::map || std::ranges::none_of(BoardModules::map->TerritoryLabels(), isNearer);
}

void GameMapLabelInfo::KeepNamesApart(const GameMapBaseInfoExtension::Items<GameMapLabelInfo>& labels)
{
    // Old shifts are cleared for the whole list before the first comparison, since each comparison
    // reads the shifts of both names.
    for (const auto& label : labels) label->_nameShift = glm::vec2(0);
    // Takes each pair once, with the shifts made so far already counted in.
    for (auto label = labels.begin(); label != labels.end(); ++label)
        for (auto other = labels.begin(); other != label; ++other) (*label)->KeepNameApartFrom(**other);
    for (const auto& label : labels) {
        if (!label->_lastTerritoryLabelVisible) continue;
        const glm::vec2 toMiddle(0, halfLine - label->_nameSize.y / 2);
        const bool isAside = label->_nameShift != glm::vec2(0);
        // A name pushed over to another piece goes back to its own place: an overlap is preferred
        // to a name that seems to belong elsewhere.
        if (isAside && !label->IsNearest(label->_namePlace + label->_nameShift + toMiddle - label->_place))
            label->_nameShift = glm::vec2(0);
        UIExtension::SetPosition(*label->_territoryLabel, label->_namePlace + label->_nameShift);
    }
}

void GameMapLabelInfo::KeepNameApartFrom(GameMapLabelInfo& other)
{
    constexpr float gap = 8, farthest = 44; // sideways; beyond that one goes below the other
    if (!_lastTerritoryLabelVisible || !other._lastTerritoryLabelVisible) return;
    const glm::vec2 way = _namePlace + _nameShift - other._namePlace - other._nameShift;
    // Positive when the names overlap or come closer than the gap: widths of 80 and 60 with 50
    // between the centres give 70 + 8 - 50 = 28.
    const float aside = (_nameSize.x + other._nameSize.x) / 2 + gap - std::abs(way.x);
    const float below = way.y > 0 ? _nameSize.y - way.y : other._nameSize.y + way.y; // their upper edges are placed
    if (aside <= 0 || below <= 0) return;
    // A small overlap is shared, 14 each in the example. A larger one moves just the lower name
    // down, by the height they overlap.
    if (aside <= farthest) {
        const float step = way.x < 0 ? -aside / 2 : aside / 2;
        _nameShift.x += step;
        other._nameShift.x -= step;
    } else {
        (way.y > 0 ? other : *this)._nameShift.y -= below;
    }
}

void GameMapLabelInfo::SetEmphasized(bool value)
{
    if (std::exchange(_isEmphasized, value) == value) return;
    _emphasisTween.Kill();
    // Starts from the present value, so turning back halfway is smooth. Each step places
    // everything again, because the size also changes the distance of the name.
    _emphasisTween = Tween::Value(_emphasis, value ? 2 : 1, 0.3, [this](float scale) {
        _emphasis = scale;
        UpdatePosition();
    });
    _emphasisTween.SetEase(value ? Ease::BackOut : Ease::QuadOut).SetOwner(Puck());
}

void GameMapLabelInfo::SetForceTerritoryLabel(bool value)
{
    _forceTerritoryLabel = value;
    Update();
}

bool GameMapLabelInfo::IsNameWanted() const
{
    const bool isNear = BoardModules::camera && BoardModules::camera->showLabels;
    const bool isShown = isNear && !_country->IsBlocker() && GameMapBaseInfoExtension::LastTerritoryNames();
    // Forcing counts only where names would otherwise be off.
    if (!isShown) return _forceTerritoryLabel;
    // During a selected battle the names thin out to the two chosen lands, unless the camera is
    // animated or the units picker is open. The battle check also guarantees the input read below.
    if (Settings::CameraAnimations() || (BoardModules::units && BoardModules::units->isOpen()) || !IsBattleSelected())
        return true;
    return std::ranges::count(BoardModules::input->selectedCountries(), _country.Get()) > 0;
}

void GameMapLabelInfo::Update()
{
    if (!_isVisible || !_country) return;
    // Comes first, because the position of the name is worked out only when it is visible.
    TerritoryNameVisible(IsNameWanted());
    UpdatePosition();
}

void GameMapLabelInfo::TerritoryNameVisible(bool visible)
{
    // Even a forced name stays off on a blocker.
    visible = visible && _country && !_country->IsBlocker();
    if (visible == _lastTerritoryLabelVisible) return;
    _lastTerritoryLabelVisible = visible;
    UIExtension::SetVisible(*_territoryLabel, visible);
}

void GameMapLabelInfo::SetVisible(bool isVisible)
{
    GameMapBaseInfo::SetVisible(isVisible);
    // A simpler rule than IsNameWanted, which decides again on the next update.
    TerritoryNameVisible(isVisible && BoardModules::camera && BoardModules::camera->showLabels &&
                         GameMapBaseInfoExtension::LastTerritoryNames());
    ShowPieces();
}

// The copy has a number only where that can be read: the land itself has one.
void GameMapLabelInfo::ShowPieces()
{
    constexpr float rim = 0.15f; // of its width: may lie below something
    const bool isShown = _isVisible && _iconType != IconType::None;
    const auto isReadable = [](const GameMapPuck& copy) {
        const Rect piece = copy.Background().Place().Pixels();
        // The negative growth shrinks the tested area: for a piece 40 wide, by 6.
        return BoardModules::Screen().IsFree(piece.Grown(-rim * piece.Width()));
    };
    for (const Ref<GameMapPuck>& puck : _pucks)
        UIExtension::SetVisible(*puck, isShown && (puck == _pucks.front() || isReadable(*puck)));
}

void GameMapLabelInfo::ShowCard(bool isOwner, bool shouldAnimate)
{
    _card->AnimateIn(isOwner, shouldAnimate);
    // The grid on the land goes on and off together with the card.
    if (_country) _country->SetGrid(true);
}

void GameMapLabelInfo::HideCard(bool shouldAnimate)
{
    _card->AnimateOut(shouldAnimate);
    if (_country && _country->Grid()) _country->SetGrid(false);
}
