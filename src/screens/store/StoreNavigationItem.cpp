/*
 * Runs one tab: its label, its highlight, its flag and its click. The tab doesn't select itself;
 * it raises OnClicked, and StoreNavigation answers by calling Select or Deselect. The flag is
 * worked out from the store's section each time RefreshFlag is called, so it has to be called
 * again when the section's entries change.
 */
#include "screens/store/StoreNavigationItem.h"
#include "backend/Zorv.h"
#include "data/GameData.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Style.h"
#include "engine/scene/Tween.h"
#include "screens/store/widgets/StoreFlag.h"
#include "store/ZorvStore.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/focus/HoverButton.h"

namespace {
constexpr double fadeSeconds = 0.25;

std::string_view NameOf(StoreCategoryType category)
{
    switch (category) {
    case StoreCategoryType::Offer:
        return "store_navigation_offers";
    case StoreCategoryType::DailyDeal:
        return "store_navigation_daily";
    case StoreCategoryType::Customization:
        return "store_navigation_customization";
    case StoreCategoryType::MapPack:
        return "store_navigation_maps";
    case StoreCategoryType::Gem:
        return "store_navigation_gems";
    // Other categories give an empty ID.
    default:
        return {};
    }
}
} // namespace

void StoreNavigationItem::Initialize(CategoryType category)
{
    _data = category;
    Get("highlight")->SetActive(false);
    Get<TranslationComponent>("label")->SetID(NameOf(category));
    // The token is kept in a member, so the subscription is tied to this tab.
    _clicked = Self().Get<HoverButton>()->Clicked.Add([this] {
        // The chosen tab still plays the sound, but doesn't start another scroll.
        if (!_isSelected) OnClicked.Raise(*this);
        GameData::audio().sfx_UiHomeBlueButtons()->Play();
    });
    RefreshFlag();
}

void StoreNavigationItem::Select()
{
    _isSelected = true;
    Get<Label>("label")->SetColor(*Style::Color("gold"));
    Graphic& highlight = *Get<Graphic>("highlight");
    // A fade begun by Deselect has to be stopped first, or its end would switch off the highlight
    // of a tab that was selected again within the quarter second.
    Tween::KillAll(highlight);
    highlight.Self().SetActive(true);
    highlight.SetAlpha(0);
    Tween::Alpha(highlight, 1, fadeSeconds);
}

void StoreNavigationItem::Deselect()
{
    _isSelected = false;
    Get<Label>("label")->SetColor(*Style::Color("cream"));
    Graphic& highlight = *Get<Graphic>("highlight");
    Tween::KillAll(highlight);
    // The highlight stays active until it has faded out; switched off at once, it would vanish
    // without a fade.
    Tween::Alpha(highlight, 0, fadeSeconds).OnDone([&highlight] { highlight.Self().SetActive(false); });
}

void StoreNavigationItem::RefreshFlag()
{
    using enum StoreFlag::CategoryType;
    const ZorvStoreSection* section = Zorv::Store().GetSection(_data);
    StoreFlag::CategoryType flag = None;
    // One flag at most: sale goes before free, and free before new. A section that the store
    // doesn't have shows none.
    if (section && section->HasSale())
        flag = Sale;
    else if (section && section->HasFree())
        flag = Free;
    else if (section && section->HasNew())
        flag = New;
    Get<StoreFlag>("flag")->Initialize(flag);
}
