/*
 * Colours and stacks a continent's border from the state of the match. OnUpdate works out the
 * owner, compares it with the one last shown and either paints the line or starts a flash, which
 * Step carries on frame by frame until it hands back to OnUpdate. SetShowContinent switches the
 * cover and calls OnUpdate too. Init must come first, as it creates the renderers that the others
 * use.
 */
#include "map/RegionView.h"
#include "engine/base/Clock.h"
#include "map/BoardModules.h"
#include "map/BoardView.h"
#include "map/GameInput.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapInfo.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchScreen.h"
#include "ui/screens/UIManager.h"

static const glm::vec4 nobody(0, 0, 0, 1);

void RegionView::Init(const MapRegionInfo& info, const BoardGeometry::Region& geometry, BoardMaterials& materials)
{
    _id = info.id;
    _color = info.color;
    _edge = Self().Add<MeshRenderer>();
    _edge->SetMesh(geometry.outline.get());
    _edge->SetMaterial(&materials.regionEdge);
    _edge->castsShadow = false;
    _cover = Object::New("continent", &Self()).Add<MeshRenderer>();
    constexpr float aboveAllHeights = 0.1f; // of the lines, so that no land shows through
    _cover->Self().SetLocalPosition({0, aboveAllHeights, 0});
    _cover->SetMesh(geometry.fill.get());
    _cover->SetMaterial(&materials.region);
    _cover->Overrides().SetColor("_Color", info.color);
    SetShowContinent(false);
}

void RegionView::Watch(Region* region)
{
    _region = region;
    // Forgotten before SetShowContinent, which runs OnUpdate, so a continent already held counts
    // as newly claimed.
    _currentOwner = nullptr;
    _flashTime = -1;
    SetShowContinent(false);
}

// Later lines lie above earlier ones, without leaving the ground; on the preview of a map continents stand apart.
void RegionView::SetHeight(int step)
{
    const bool isPreview = UIManager::current && UIManager::current->State() == BaseScreen::eState::mapPreview;
    Self().SetLocalPosition({0, 0.01f * float(step) + (isPreview ? 0.1f * float(_id) : 0), 0});
}

bool RegionView::HasBorder() const
{
    return _region && GameManager::game() && MatchHost::Screen().InGameScreen();
}

void RegionView::OnUpdate()
{
    const bool isCovered = IsShowContinent(); // whose colours aren't those of the owners
    const bool isUncovered = std::exchange(_wasCovered, isCovered) && !isCovered;
    if (isCovered) _flashTime = -1;
    if (!HasBorder()) {
        SetHeight(-_id);
        if (!isCovered) SetColorBorder(nobody);
        return;
    }
    Player* owner = _region->Owner();
    // One hidden territory is enough to show the continent as nobody's.
    for (const Territory* territory : _region->UnblockedTerritories())
        if (!territory->IsVisible()) owner = nullptr;
    // A direct change from one owner to another isn't new, and by itself recolours the line
    // without a flash.
    const bool isNew = owner && !_currentOwner && !isCovered;
    if (!isCovered || !owner) _currentOwner = owner; // else it is claimed once it is seen again
    if (isNew)
        ClaimContinent(owner->Color());
    else if (owner && isUncovered)
        Flash(owner->Color());
    if (!owner) _flashTime = -1;
    const bool isFlashing = _flashTime >= 0;
    // At 0.01 a step, continent 3 without an owner lies at -0.03, and the line of player index 2
    // at 0.03 or, flashing, at 0.09. For indices 0 to 5, flashing lines lie above the rest.
    SetHeight(!owner || isCovered ? -_id : owner->IdxPlayer() + (isFlashing ? 7 : 1));
    if (!isFlashing && !isCovered) SetColorBorder(owner ? owner->Color() : nobody);
}

void RegionView::ClaimContinent(const glm::vec4& ownerColor)
{
    if (BoardModules::input) BoardModules::input->lastClaimedContinent = _region;
    const Player* own = GameManager::game()->devicePlayer();
    if (!own) return;
    Flash(ownerColor);
    // OnUpdate has already stored the new owner by now.
    if (_currentOwner == own && MatchHost::Popups().HasSeenTutorial("tutorial_welcome"))
        MatchHost::Popups().ShowTutorial("tutorial_continentCaptured");
}

void RegionView::Flash(const glm::vec4& ownerColor)
{
    _flashColor = ownerColor;
    _flashTime = 0;
}

// To white, then to the owner's colour.
void RegionView::Step()
{
    if (_flashTime < 0) return;
    constexpr double toWhite = 0.65, toColor = 0.85;
    constexpr float speed = 6;
    // Eases equally at any frame rate: at 1/60 s, 1 - exp(-0.1) covers about 9.5% of the remaining
    // way.
    const float share = 1 - std::exp(-speed * float(Clock::Delta()));
    SetColorBorder(glm::mix(_colorBorder, _flashTime < toWhite ? glm::vec4(1) : _flashColor, share));
    _flashTime += Clock::Delta();
    if (_flashTime < toWhite + toColor) return;
    _flashTime = -1;
    // The mix only approaches the owner's colour; this sets it exactly and lowers the line again.
    OnUpdate();
}

void RegionView::SetColorBorder(const glm::vec4& color)
{
    _colorBorder = color;
    const bool isEmpty = glm::vec3(color) == glm::vec3(0);
    // The alpha passed in is ignored; black gets a fainter line.
    _edge->Overrides().SetColor("_Color", glm::vec4(glm::vec3(color), isEmpty ? 0.16f : 0.85f));
}

bool RegionView::IsShowContinent() const
{
    return _cover->Self().IsActive();
}

void RegionView::SetShowContinent(bool value)
{
    _cover->Self().SetActive(value);
    // With the cover on, OnUpdate leaves this colour alone; otherwise it repaints the line or lets
    // a flash start from black.
    SetColorBorder(value ? glm::vec4(glm::vec3(_color) * 0.5f, 1) : nobody);
    OnUpdate();
}
