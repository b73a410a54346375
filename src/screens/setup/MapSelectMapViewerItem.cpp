/*
 * Fills the viewer's card with a map or a scenario and decides what a press does: set up the
 * match, or go to the store if it is locked. SetScenarioInfo goes through SetMapInfo and then
 * overwrites what differs for a scenario. The lock, _map and _scenario that these calls leave
 * behind steer the press, the store and the background colour.
 */
#include "screens/setup/MapSelectMapViewerItem.h"
#include "assets/ZorvAddressable.h"
#include "backend/Zorv.h"
#include "data/DColorPreset.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "match/MatchHost.h"
#include "match/board/MapInfo.h"
#include "match/host/MatchAccount.h"
#include "screens/setup/MapSelectScreen.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/widgets/SaleCountdownTimer.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/UIManager.h"

void MapSelectMapViewerItem::Init()
{
    MapViewerBaseItem::Init();
    const std::string marks = "MapContainer/flipContainer/";
    _rim = PartFinder::Get<Graphic>(Self(), marks + "mapShadow");
    _premiumUI = PartFinder::Get(Self(), marks + "premiumUI");
    _premiumBackground = PartFinder::Get<Graphic>(Self(), marks + "premiumUI");
    _premiumText = PartFinder::Get<Label>(Self(), marks + "premiumUI/text");
    _scenarioUI = PartFinder::Get(Self(), marks + "scenarioUI");
    _newBanner = PartFinder::Get(Self(), marks + "newBanner");
    _saleBanner = PartFinder::Get(Self(), marks + "sale");
    _saleTimeBanner = PartFinder::Get(Self(), marks + "saleTime");
    _descriptionText = PartFinder::Get<Label>(Self(), "MapContainer/txtDescription");
}

void MapSelectMapViewerItem::SetMapInfo(const DMap* map, bool current)
{
    _isClicked = false;
    _scenario = nullptr;
    MapViewerBaseItem::SetMapInfo(map, current);
    // Cleared before the null check, so an empty card keeps no overlay from the last one.
    _overlayHandle.Release();
    _mapImageOverlay->Self().SetActive(false);
    if (!map) return;
    const eLanguage language = MatchHost::Account().Language();
    const MapInfo* info = MapsInfo::GetMapInfo(map->id);
    SetMapName(info && info->HasNameTranslation() ? info->GetName(language) : std::string(map->id));
    _descriptionText->SetText(info && info->HasDescriptionTranslation() ? info->GetDescription(language)
                                                                        : "No description...");
    const DCustom* game = map->Custom();
    // A map without a game of its own counts as open.
    _isLocked = game && game->IsLocked();
    _mapImage->SetGrey(0);
    _scenarioUI->SetActive(false);
    _newBanner->SetActive(game && !game->HasSeen());
    _rim->Self().Get<Shape>()->SetStyle(_isLocked ? "map-rim-locked" : "map-rim");
    _premiumUI->SetActive(_isLocked);
    // Called for open maps too: null takes down the sale banners of the card's last map.
    ShowSale(_isLocked ? map->GetStoreItem().get() : nullptr);
    if (_isLocked) ShowLocked(*map);
}

// The tag says how to get it. A map that nothing sells has none.
void MapSelectMapViewerItem::ShowLocked(const DMap& map)
{
    const bool isReward = map.IsReward();
    _premiumUI->SetActive(isReward || map.GetStoreItem());
    _premiumUI->Get<Shape>()->SetStyle(isReward ? "price-reward" : "price");
    _premiumText->SetText(UICopy::Row(isReward ? "ui_mapSelect_reward" : "ui_shop_btnBuy")->copy());
}

// What sells it, while it does so for less, and until when.
void MapSelectMapViewerItem::ShowSale(const ZorvStoreItem* item)
{
    // Without an item there is no sale, and without a sale no time. So the title is read only when
    // there is an item, and the timer gets null unless the sale can expire.
    const ZorvStoreSale* sale = item ? item->Price().GetActiveSale() : nullptr;
    const ZorvStoreTime* time = sale && sale->Time() && sale->Time()->CanExpire() ? &*sale->Time() : nullptr;
    _saleBanner->SetActive(sale);
    _saleTimeBanner->SetActive(time);
    if (sale) PartFinder::Get<Label>(*_saleBanner, "text")->SetText(item->Title());
    PartFinder::Get<SaleCountdownTimer>(*_saleTimeBanner, "text")->SetData(time);
}

void MapSelectMapViewerItem::SetScenarioInfo(const DScenario* scenario, bool current)
{
    // Has to come first, as it clears _scenario and sets lock, name, description and banner from
    // the map.
    SetMapInfo(scenario->map, current);
    // Keeps OpenStore from offering the map: without _map it finds neither item nor pack, so
    // pressing a locked scenario does nothing.
    _map = nullptr;
    _scenario = scenario;
    _isLocked = scenario->IsLocked();
    SetMapName(scenario->name->copy());
    _descriptionText->SetText(scenario->description->copy());
    _newBanner->SetActive(!scenario->HasSeen());
    _premiumUI->SetActive(false);
    _scenarioUI->SetActive(true);
    _rim->Self().Get<Shape>()->SetStyle("map-rim");
    _mapImage->SetGrey(1);
    if (scenario->thumbnailOverlay.empty()) return;
    _overlayHandle = ZorvAddressable::Load<Texture>(std::string(scenario->thumbnailOverlay));
    _overlayHandle.AddLoadListener([this](Texture* texture) { OnTextureOverlayReceived(texture); });
}

void MapSelectMapViewerItem::OnTextureOverlayReceived(Texture* texture)
{
    _mapImageOverlay->SetTexture(texture);
    // A load that brings no texture leaves the overlay hidden.
    _mapImageOverlay->Self().SetActive(texture);
}

glm::vec4 MapSelectMapViewerItem::BackgroundColor() const
{
    return _scenario ? GameData::colorPreset().ui_silver()->GetColor() : MapViewerBaseItem::BackgroundColor();
}

// At what sells the map. Who has no account has nothing to buy with.
void MapSelectMapViewerItem::OpenStore() const
{
    const auto item = _map && !_map->IsReward() ? _map->GetStoreItem() : nullptr;
    // Wins over the map's own item below: the store then opens at its offers. It also lets a
    // reward map through if the pack includes it.
    const bool isPremium = _map && _map->IncludedWithMapPack(GameData::mapPack().mapPack_premium());
    // Comes before the sound, so a press that leads nowhere is silent.
    if (!Zorv::IsLoggedIn() || (!item && !isPremium)) return;
    GameData::audio().sfx_UiMapLockedClick()->Play();
    isPremium ? UIManager::Store()->Open(StoreCategoryType::Offer) : UIManager::Store()->Open(item);
}

void MapSelectMapViewerItem::MapPressed()
{
    // Asked before _isClicked, so the store can be opened repeatedly, while a match is set up only
    // once until SetMapInfo fills the card anew.
    if (_isLocked) return OpenStore();
    if (_isClicked) return;
    _isClicked = true;
    UIManager::settingsMap()->SetupGame(nullptr);
}
