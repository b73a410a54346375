/*
 * Builds and refreshes what is drawn over the board: labels, continent signs, card marks, arrows
 * and highlights. Init finds the templates, Enter clones them for the current map and Exit drops
 * the clones. Refreshing is split in two: OnUpdateState and MarkLabelsForUpdate only leave a mark,
 * and CheckUpdateState and CheckLabelsForUpdate do the work when they are called. A state refresh
 * first chooses between continent and territory view, then updates cards, highlights, visibility
 * and the values of each label. Labels and the map's territories are matched by index, so both
 * must keep the same order.
 */
#include "map/GameMap.h"
#include "core/device/Platform.h"
#include "core/settings/CurrentLanguage.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/text/Literal.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/GameMapCard.h"
#include "map/GameMapContinentInfo.h"
#include "map/GameUnits.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/elements/UIExtension.h"
#include <algorithm>
#include <cmath>

using Labels = GameMapBaseInfoExtension;

glm::vec2 GameMap::fogWarPatternOffset{0};

static bool IsAmong(std::span<Territory* const> countries, const Territory* country)
{
    return std::ranges::find(countries, country) != countries.end();
}

// Both are defined here because the header only declares GameMapContinentInfo, and destroying the
// unique pointers to it needs the full class.
GameMap::GameMap() = default;
GameMap::~GameMap() = default;

void GameMap::Init()
{
    BaseModule::Init();
    BoardModules::map = this;
    fogWarPatternOffset = glm::vec2(0);
    _canvasGroup = Get<Group>("territories");
    _txtTerritoryCanvasGroup = Get<Group>("territories/names");
    _txtTerritory = Get<::Label>("territories/names/name");
    _basePuck = Get<GameMapPuck>("territories/pucks/puck");
    _baseCard = Get<GameMapCard>("territories/cards/card");
    _imgContinentBonus = Get<Graphic>("continents/bonusIcon");
    _txtContinentBonus = Get<::Label>("continents/bonus");
    _imgContinentName = Get<Graphic>("continents/nameIcon");
    _txtContinentName = Get<::Label>("continents/name");
    _arrowsSyncedCurved = GameMapArrow::Create(GameMapArrow::Kind::curved, 0.7f, 20);
    _arrowsSyncedFlat = GameMapArrow::Create(GameMapArrow::Kind::flat, 0.7f, 20);
    // Both curves start and end at 0, so the repeated pattern has no jump where it begins again.
    _fogWarPatternCurveX = Curve::Through({{0, 0}, {0.3f, 0.8f}, {0.6f, 0.3f}, {1, 0}}).Repeating();
    _fogWarPatternCurveY = Curve::Through({{0, 0}, {0.25f, -0.4f}, {0.7f, 0.6f}, {1, 0}}).Repeating();
    SetTemplatesVisible(false);
}

static void Dress(Material& material, const MapThemeInfo::Look* look)
{
    // Without a look the material keeps what it had before.
    if (!look) return;
    for (const auto& [name, value] : look->Members())
        material.SetVector(std::string_view(name), MapThemeInfo::ReadValue(value));
}

void GameMap::TakeArrowLooks(const MapThemeInfo& theme)
{
    // Cleared first, or values of an earlier theme would remain where the new one doesn't set
    // them.
    _arrowFlat.Clear();
    _arrowCurved.Clear();
    // Set before the theme's look is applied, so a theme that has its own "_Body" replaces this
    // colour.
    _arrowCurved.SetColor("_Body", GameMapArrow::attackColor);
    Dress(_arrowFlat, theme.ArrowFlatMaterial());
    Dress(_arrowCurved, theme.ArrowCurvedMaterial());
    GameMapArrowExtension::SetMaterial(_arrowsSyncedFlat, _arrowFlat);
    GameMapArrowExtension::SetMaterial(_arrowsSyncedCurved, _arrowCurved);
    // The unit picker may not exist yet; its arrows then get no material from this call.
    if (BoardModules::units) GameMapArrowExtension::SetMaterial(BoardModules::units->transferArrows(), _arrowFlat);
    BoardModules::Screen().SetArrowMaterial(_arrowCurved);
}

void GameMap::Enter()
{
    BaseModule::Enter();
    // The theme may be there already or arrive later, so the looks are taken now and again
    // whenever MapReady reports success. Exit resets the token that holds this subscription.
    if (const MapThemeInfo* theme = MapDisplay::MapTheme()) TakeArrowLooks(*theme);
    _mapReady = MapDisplay::MapReady.Add([this](bool success) {
        if (success) TakeArrowLooks(*MapDisplay::MapTheme());
    });
    _labelsApp.clear();
    _labelsAppContinents.clear();
    // The templates are shown only while they are being cloned, so that the copies are taken from
    // visible elements.
    SetTemplatesVisible(true);
    if (const Map* map = MapManager::Map()) {
        // Keeps the order of Territories(), on which CheckUpdateState relies when it pairs labels
        // and countries by index.
        for (Territory* country : map->Territories()) _labelsApp.push_back(CreateLabel(*country));
        for (const Region* continent : map->Regions()) _labelsAppContinents.push_back(CreateContinent(*continent));
    }
    SetTemplatesVisible(false);
    Self().SetIndex(0);
    // Everything optional starts hidden; the next CheckUpdateState brings up the view that fits.
    // HideCards also resets _cardsEnabled, so marks from an earlier match don't return by
    // themselves.
    Labels::SetVisible(_labelsAppContinents, false);
    for (const auto& label : _labelsApp) label->TerritoryNameVisible(false);
    HideCards(false);
}

void GameMap::Exit()
{
    BaseModule::Exit();
    _mapReady = {};
    _labelsApp.clear();
    _labelsAppContinents.clear();
    SetTemplatesVisible(false);
    // The arrows are only hidden and not dropped, because Init creates them and Enter doesn't.
    for (GameMapArrow::Arrows* arrows : {&_arrowsSyncedFlat, &_arrowsSyncedCurved})
        GameMapArrowExtension::SetupArrowsHide(*arrows);
}

void GameMap::SetTemplatesVisible(bool isVisible)
{
    const std::initializer_list<const Component*> templates = {
        _imgContinentBonus.Get(), _txtContinentBonus.Get(), _imgContinentName.Get(), _txtContinentName.Get(),
        _txtTerritory.Get(),      _basePuck.Get(),          _baseCard.Get()};
    for (const Component* element : templates) UIExtension::SetVisible(*element, isVisible);
}

template <class T> static T& CopyOf(const Ref<T>& original)
{
    // The copy goes under the parent of its template, so hiding that parent hides all copies
    // together.
    return *original->Self().Clone(original->Self().Parent()).template Get<T>();
}

// Developers see in the object tree whose it is.
static void SetNameInTree(const Component& element, const std::string& kind, const std::string& owner)
{
    if (Platform::isDevelopment()) element.Self().SetName(kind + " - " + owner);
}

std::unique_ptr<GameMapLabelInfo> GameMap::CreateLabel(Territory& country)
{
    constexpr float longName = 120;
    ::Label& name = CopyOf(_txtTerritory);
    const std::string text = country.GetName(currentLanguage);
    name.SetText(Literal(text));
    // The width can be measured only after the text is set. A name 150 wide is split into two
    // lines, while one of exactly 120 stays on one.
    if (name.PreferredSize().x > longName) name.SetText(Literal(StringUtil::InTwoLines(text)));
    auto label = std::make_unique<GameMapLabelInfo>(country, name, CopyOf(_basePuck), CopyOf(_baseCard));
    SetNameInTree(label->Puck(), "Puck", text);
    SetNameInTree(label->Card(), "Card", text);
    SetNameInTree(name, "Territory Name Text", text);
    // A country with a mirror gets a second puck.
    if (country.MirrorCountry()) label->AddMirror(CopyOf(_basePuck));
    return label;
}

std::unique_ptr<GameMapContinentInfo> GameMap::CreateContinent(const Region& continent)
{
    constexpr float nameMargin = 36;
    // The texts lie on the signs, so these come first.
    Graphic &bonusIcon = CopyOf(_imgContinentBonus), &nameIcon = CopyOf(_imgContinentName);
    ::Label &bonus = CopyOf(_txtContinentBonus), &name = CopyOf(_txtContinentName);
    const std::string text = continent.GetName(currentLanguage);
    name.SetText(Literal(text));
    bonus.SetText("+" + IntUtil::ToString(continent.CaptureBonus()));
    // The sign follows the measured text, so the name has to be set before: a name 100 wide gives
    // a sign of 136.
    UIExtension::SetWidth(nameIcon, name.PreferredSize().x + nameMargin);
    SetNameInTree(bonusIcon, "Continent Bonus Icon", text);
    SetNameInTree(bonus, "Continent Bonus Text", text);
    SetNameInTree(nameIcon, "Continent Name Icon", text);
    SetNameInTree(name, "Continent Name Text", text);
    return std::make_unique<GameMapContinentInfo>(continent, bonusIcon, bonus, nameIcon, name);
}

void GameMap::OnUpdate()
{
    // Marks the labels on every tenth frame, even if nobody else has asked for it.
    if (Clock::Frame() % 10 == 0) MarkLabelsForUpdate();
    GameMapArrowExtension::Update(_arrowsSyncedCurved);
    GameMapArrowExtension::Update(_arrowsSyncedFlat);
    if (!GameManager::isFogOfWar) return;
    const float time = float(Clock::Game());
    // The curves repeat after 1, so x starts again every 120 units of game time and y every 100.
    // The different lengths make the combined path repeat only after 600.
    fogWarPatternOffset = {_fogWarPatternCurveX.At(time / 120), _fogWarPatternCurveY.At(time / 100)};
}

void GameMap::MarkLabelsForUpdate()
{
    const Map* map = MapManager::Map();
    if (!map || !GameManager::game()) return;
    // Only the kind that is on show gets marked; the hidden one costs nothing.
    if (map->IsShowRegionOverlay())
        Labels::MarkForUpdate(_labelsAppContinents);
    else
        Labels::MarkForUpdate(_labelsApp);
}

void GameMap::CheckLabelsForUpdate()
{
    const Map* map = MapManager::Map();
    if (!map || !GameManager::game()) return;
    if (map->IsShowRegionOverlay()) return Labels::CheckForUpdate(_labelsAppContinents);
    // Read before CheckForUpdate works through the marks. MarkForUpdate is given the whole list,
    // so the first label can speak for all. Names are moved apart last, once the labels have been
    // updated, and only when an update was due.
    const bool isMarked = !_labelsApp.empty() && _labelsApp.front()->MarkedForUpdate();
    Labels::CheckForUpdate(_labelsApp);
    if (isMarked) GameMapLabelInfo::KeepNamesApart(_labelsApp);
}

void GameMap::CheckUpdateState()
{
    GameControl* game = GameManager::game();
    Map* map = MapManager::Map();
    // The flag is cleared before anything else, so several requests lead to one refresh, and a
    // request made during the refresh is kept for the next call. A request that comes without a
    // map, game or player is dropped.
    const bool isDue = std::exchange(_updateStateFlag, false);
    if (!isDue || !map || !game || !game->player()) return;
    const bool isContinentView = map->IsShowRegionOverlay();
    Labels::SetVisible(_labelsAppContinents, isContinentView);
    Labels::SetVisible(_labelsApp, !isContinentView);
    // The template shares its parent with all card copies, so this switches every card mark at
    // once.
    UIExtension::SetParentVisible(*_baseCard, !isContinentView);
    if (isContinentView) return;

    // Run again on each refresh, since cards and owners may have changed. During the turn of an AI
    // the marks stay as they are.
    if (_cardsEnabled && !game->player()->isAi()) ShowCards(game->devicePlayer(), false);
    UpdateHighlights(*game);
    const bool isBattle = game->mode() == GameControl::eMode::combat && BoardModules::input &&
                          BoardModules::input->selectionCount() == 2 &&
                          !(BoardModules::units && BoardModules::units->isOpen());
    // Labels vanish in a battle only if camera animations are on or dice are rolled in sequence;
    // otherwise they stay readable.
    const bool isStaged = Settings::CameraAnimations() || BoardModules::Screen().IsDiceInSequence();
    SetLabelVisibility(isBattle && isStaged ? 0 : 1);
    const auto& countries = map->Territories();
    // The smaller size is the limit, so neither list is read past its end if their lengths differ.
    for (std::size_t i = 0; i < std::min(_labelsApp.size(), countries.size()); ++i)
        UpdateLabel(*_labelsApp[i], *countries[i]);
}

void GameMap::UpdateLabel(GameMapLabelInfo& label, const Territory& country)
{
    const bool hasPending = GameManager::gameMode == eGameMode::Speedy && country.PendingUnits() > 0;
    label.SetPlayer(country.Player());
    label.SetHasPendingUnits(hasPending);
    // In Speedy mode a country with 5 units and 3 pending ones shows 8; in other modes pending
    // units are left out.
    label.SetUnits(country.Units() + (hasPending ? country.PendingUnits() : 0));
    label.OnUpdateState();
}

void GameMap::UpdateHighlights(GameControl& game)
{
    using eMode = GameControl::eMode;
    // The order matters: an open unit picker comes before whose turn it is, and both come before
    // the phase.
    if (BoardModules::units && BoardModules::units->isOpen())
        return SetHighlight(true, BoardModules::units->countries());
    // On another player's turn the land chosen on the screen glows, and the false removes the
    // selected state from all unblocked land.
    if (!game.isDevicePlayer()) return SetHighlight(false, BoardModules::Screen().CountrySelection());

    const GameInput* input = BoardModules::input.Get();
    // Stays 0 without an input module, which also guards the uses of input below.
    const int count = input ? input->selectionCount() : 0;
    switch (game.mode()) {
    case eMode::claim:
        return SetHighlight(eHighLight::claimable);
    case eMode::capitalSelect:
        return SetHighlight(eHighLight::capitalSelect);
    case eMode::deploy:
        return SetHighlight(eHighLight::deployable);
    case eMode::combat:
        // Combat goes by the number of selected countries: none shows possible attackers, one
        // shows its targets, and two show no highlight, as both sides are settled.
        if (count == 1) return SetHighlight(eHighLight::attackTarget, *input->selectionLast());
        return SetHighlight(count == 0 ? eHighLight::attackOrigin : eHighLight::none);
    case eMode::fortify:
        if (count > 0) return SetHighlight(eHighLight::fortifyTarget, *input->selectionLast());
        return SetHighlight(eHighLight::fortifyOrigin);
    }
}

bool GameMap::IsHighlighted(const Territory& country, eHighLight type, const Player& player)
{
    const bool isOwn = country.Player() == &player;
    switch (type) {
    case eHighLight::claimable:
        // While unclaimed land remains, only that can be claimed. After that the player's own land
        // qualifies, as long as it has room for troops.
        if (MapManager::Map()->UnclaimedCountryCount() > 0) return !country.Player();
        return isOwn && !country.IsMaxTroops();
    case eHighLight::deployable:
        return isOwn && player.Units() >= 1 && !country.IsMaxTroops();
    case eHighLight::attackOrigin:
        // One unit has to stay behind, so land with a single unit can't attack, nor can land
        // without enemies next to it.
        return isOwn && country.Units() >= 2 && country.CountEnemies() > 0;
    case eHighLight::fortifyOrigin:
        return isOwn && country.Units() >= 2 && std::ranges::any_of(country.Links(), [&player](const Territory* link) {
                   return link->Player() == &player;
               });
    case eHighLight::capitalSelect:
        return isOwn;
    // The two target kinds depend on a chosen country and are handled by the overload that takes
    // one.
    default:
        return false;
    }
}

void GameMap::SetHighlight(eHighLight type)
{
    const GameControl* game = GameManager::game();
    if (!MapManager::Map() || !game || !game->player()) return;
    // Returns without touching any land, because these kinds need the overload with a target.
    if (type == eHighLight::attackTarget || type == eHighLight::fortifyTarget) return;
    for (Territory* country : MapManager::Map()->UnblockedCountries()) {
        const bool isHighlighted = IsHighlighted(*country, type, *game->player());
        country->SetHighlighted(isHighlighted);
        // Claiming and choosing a capital drop every selection. When choosing an attacker, only
        // land that can't attack loses it; the other kinds leave selections alone.
        const bool clearsSelection = type == eHighLight::claimable || type == eHighLight::capitalSelect ||
                                     (type == eHighLight::attackOrigin && !isHighlighted);
        if (clearsSelection) country->SetSelected(false);
    }
}

void GameMap::SetHighlight(eHighLight type, Territory& target)
{
    const GameControl* game = GameManager::game();
    if (!MapManager::Map() || !game || !game->player()) return;
    std::span<Territory* const> selection;
    if (BoardModules::input) selection = BoardModules::input->selectedCountries();
    TerritoryList connected;
    // Collected only for fortifying; for attacks the list stays empty and isn't used.
    if (type == eHighLight::fortifyTarget) connected = MapManager::GetConnectedCountries(&target);
    for (Territory* country : MapManager::Map()->UnblockedCountries()) {
        const bool isSameOwner = country->Player() == target.Player();
        bool isHighlighted = false;
        // Three groups glow for an attack: land of the same owner that could attack instead, land
        // already selected, and neighbours of the target that don't belong to the current player.
        // For fortifying, the target itself always glows, while other land must be connected, have
        // the same owner and have room for troops.
        if (type == eHighLight::attackTarget)
            isHighlighted = (isSameOwner && country->Units() > 1 && country->CountEnemies() > 0) ||
                            IsAmong(selection, country) ||
                            (target.IsLinked(*country) && country->Player() != game->player());
        else if (type == eHighLight::fortifyTarget)
            isHighlighted =
                country == &target || (isSameOwner && IsAmong(connected, country) && !country->IsMaxTroops());
        country->SetHighlighted(isHighlighted);
    }
}

void GameMap::SetHighlight(bool isSelected, std::span<Territory* const> countries)
{
    if (!MapManager::Map()) return;
    // Visits all unblocked land and not just the given countries, so that earlier highlights go
    // out; an empty list clears everything.
    for (Territory* country : MapManager::Map()->UnblockedCountries()) {
        const bool isOneOfThem = IsAmong(countries, country);
        country->SetHighlighted(isOneOfThem);
        country->SetSelected(isSelected && isOneOfThem);
    }
}

void GameMap::SetLabelVisibility(float alpha)
{
    // Differences up to 0.01 are ignored, so repeated refreshes don't set the same alpha again.
    if (std::abs(_canvasGroup->Alpha() - alpha) > 0.01f) _canvasGroup->SetAlpha(alpha);
}

void GameMap::ShowCards(const Player* player, bool shouldAnimate)
{
    // Keeps the marks alive: from now on CheckUpdateState calls this again until HideCards is
    // called.
    _cardsEnabled = true;
    const GameControl* game = GameManager::game();
    for (const auto& label : _labelsApp) {
        Territory* country = label->Country();
        if (!country) continue;
        // Without a player no country has a card, so all marks are hidden.
        const bool hasCard =
            player && std::ranges::find(player->cards, country, &Card::territory) != player->cards.end();
        if (hasCard)
            label->ShowCard(game && country->Player() == game->devicePlayer(), shouldAnimate);
        else
            label->HideCard(false);
    }
}

void GameMap::HideCards(bool shouldAnimate)
{
    // Stops CheckUpdateState from showing the marks again on its next refresh.
    _cardsEnabled = false;
    for (const auto& label : _labelsApp) label->HideCard(shouldAnimate);
}

GameMapLabelInfo* GameMap::Label(const Territory& territory) const
{
    // Compares IDs and not addresses, so another object for the same territory also finds its
    // label.
    for (const auto& label : _labelsApp)
        if (label->Country() && label->Country()->ID() == territory.ID()) return label.get();
    return nullptr;
}
