/*
 * Fills a dialog with a card for each gem entry of the store and lets the player buy from it. Open
 * keeps the callback and opens the module, OnOpenModule builds the cards, and a click leads
 * through OnItemClick to the store and back into OnPurchase, which refreshes the card in place.
 * Closing destroys the cards and then runs the callback.
 */
#include "screens/store/dialogs/OverlayStoreInsufficientGems.h"
#include "backend/Zorv.h"
#include "core/ZorvErrorCode.h"
#include "engine/canvas/Group.h"
#include "engine/controls/EventSystem.h"
#include "screens/store/StoreBaseScreen.h"
#include "screens/store/dialogs/OverlayCurrencyShowers.h"
#include "screens/store/items/StoreGemItem.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"

void OverlayStoreInsufficientGems::Init()
{
    OverlayStoreDialog::Init();
    _close = Get<HoverButton>("all/panel/close")->Clicked.Add([this] { CloseWithSound(); });
}

// Takes the first card in the Normal state; with no such card, or no cards, the close button gets
// the focus.
Selectable* OverlayStoreInsufficientGems::FirstFocus() const
{
    for (const Ref<StoreGemItem>& item : _itemList)
        if (item->State() == StoreBaseItem::StateType::Normal) return item->Self().Get<HoverButton>();
    return Get<HoverButton>("all/panel/close");
}

void OverlayStoreInsufficientGems::Open(ZorvStore::Item attemptedPurchase, std::function<void()> onClosed)
{
    // While the dialog is open a further call is ignored, its callback too.
    if (IsModuleOpen()) return;
    _attemptedPurchase = std::move(attemptedPurchase);
    _onClosed = std::move(onClosed);
    OpenModule();
}

void OverlayStoreInsufficientGems::OnOpenModule()
{
    // The cards come first, because the base sets the focus through FirstFocus, which walks
    // _itemList.
    CreateItems();
    OverlayStoreDialog::OnOpenModule();
}

void OverlayStoreInsufficientGems::CreateItems()
{
    RemoveItems();
    Object& original = *Get("all/panel/items/item");
    for (const ZorvStore::Item& entry : Zorv::Store().Gems().Items()) {
        auto& card = *original.Clone(original.Parent()).Get<StoreGemItem>();
        card.Self().SetActive(true);
        // Has to precede Initialize, which loads the picture and picks the small or the large one
        // by this flag.
        card.SetPanelType(true);
        card.OnClicked.Add(*this, [this](StoreBaseItem& item) { OnItemClick(static_cast<StoreGemItem&>(item)); });
        card.Initialize(entry);
        _itemList.emplace_back(card);
    }
    Get("all/panel/empty")->SetActive(_itemList.empty());
}

void OverlayStoreInsufficientGems::RemoveItems()
{
    // The list is emptied before the cards are destroyed, so nobody can walk over dying ones
    // through it.
    for (const Ref<StoreGemItem>& item : std::exchange(_itemList, {}))
        if (item) item->Self().Destroy();
}

void OverlayStoreInsufficientGems::OnItemClick(StoreGemItem& item)
{
    if (!item.Data()->Price().CanAfford()) return UIManager::current->HandleError(STORE_NOT_ENOUGH_CURRENCY_1);
    Zorv::Store().Purchase(item.Data(),
                           [this](const ZorvStore::Item& entry, bool isSuccess) { OnPurchase(entry, isSuccess); });
}

// It stays, so that one sees the new number.
void OverlayStoreInsufficientGems::OnPurchase(const ZorvStore::Item& entry, bool isSuccess)
{
    if (!isSuccess) return;
    for (const Ref<StoreGemItem>& item : _itemList) {
        // Cards are matched by ID, not held by the callback: if the dialog was closed meanwhile,
        // the list is empty and no shower starts.
        if (!item || item->Data()->ID() != entry->ID()) continue;
        item->Refresh();
        return OverlayCurrencyShowers::Get().StartGemShower(entry->GetGemContentAmount(), item->Place(), true,
                                                            [] { StoreBaseScreen::AskToSecureAccount(); });
    }
}

// Keys go on to the next gems as soon as theirs were taken.
void OverlayStoreInsufficientGems::OnUpdate()
{
    // Null when the mouse or touch is in use; no card has that address, so the focus then stays
    // where it is.
    const Object* selected = EventSystem::IsByKeys() ? EventSystem::Selected() : nullptr;
    for (const Ref<StoreGemItem>& item : _itemList)
        if (item && selected == &item->Self() && item->State() == StoreBaseItem::StateType::Active)
            return UIManager::current->hoverManager->SetFocus(FirstFocus());
}

// What lies below can be pressed at once.
void OverlayStoreInsufficientGems::AnimateOut(std::function<void()> onClosed)
{
    // The base does this too, but not before the panel has shrunk.
    CanvasGroup()->SetBlocksInput(false);
    OverlayStoreDialog::AnimateOut(std::move(onClosed));
}

void OverlayStoreInsufficientGems::OnCloseModule()
{
    OverlayStoreDialog::OnCloseModule();
    RemoveItems();
    // Taken out of the field before the call, so it runs once and a callback stored during the
    // call isn't wiped.
    if (auto onClosed = std::exchange(_onClosed, {})) onClosed();
}
