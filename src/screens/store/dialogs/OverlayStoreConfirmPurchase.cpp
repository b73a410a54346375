/*
 * Fills the confirm dialog with a card for each content of an entry and fits the panel around
 * them. Cards are cloned before the base class opens, because its Refresh leads to PlacePanel,
 * which counts them. For offers with a banter text a presenter then appears in timed steps, all
 * held in _dialogTween so that leaving can stop them.
 */
#include "screens/store/dialogs/OverlayStoreConfirmPurchase.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/canvas/Label.h"
#include "engine/controls/ScrollView.h"
#include "screens/store/items/StorePurchaseItem.h"
#include "screens/store/widgets/StoreTimer.h"
#include "store/catalogue/ZorvStoreOffer.h"
#include "ui/elements/UICopy.h"
#include "ui/looks/AvatarCharacter.h"

void OverlayStoreConfirmPurchase::Init()
{
    OverlayStoreConfirmDialog::Init();
    _avatarCharacter = Get<AvatarCharacter>("all/presenter");
    _dialog = Get("all/banter");
}

StoreTimer* OverlayStoreConfirmPurchase::Timer() const
{
    return Get<StoreTimer>("all/panel/timer");
}

void OverlayStoreConfirmPurchase::OnOpenModule()
{
    CreateItems();
    OverlayStoreConfirmDialog::OnOpenModule();
    ShowPresenter();
    // Only cards whose automatic loading was switched off in CreateItems are loaded here. If the
    // cards have been removed by then, the list is empty and nothing happens.
    Delay(*this, _seconds, [this] { // emotes move, and come once the panel stands
        for (const Ref<StorePurchaseItem>& card : _purchaseItems)
            if (!card->AutoLoadThumbnail()) card->LoadThumbnail();
    });
}

void OverlayStoreConfirmPurchase::CreateItems()
{
    // Cards of an earlier opening must not stand among the new ones.
    RemoveItems();
    // An ordinary entry gives one card, even if its content is null. An offer replaces this with
    // its own list, which may have any length.
    std::vector<const ZorvStoreContentItem*> contents = {_data->Content()};
    if (const auto* offer = dynamic_cast<const ZorvStoreOffer*>(_data.get())) {
        contents.clear();
        for (const ZorvStoreContentItem& content : offer->Contents()) contents.push_back(&content);
    }
    Object& original = *Get("all/panel/scroller/items/item");
    for (const ZorvStoreContentItem* content : contents) {
        auto& card = *original.Clone(original.Parent()).Get<StorePurchaseItem>();
        card.Self().SetActive(true);
        // Set before the card gets its entry and content, so that an emote's picture isn't already
        // asked for by these.
        card.SetAutoLoadThumbnail(!content || content->Type() != ContentItemType::Emote);
        card.Initialize(_data);
        card.SetContent(content);
        _purchaseItems.emplace_back(card);
    }
}

void OverlayStoreConfirmPurchase::RemoveItems()
{
    for (const Ref<StorePurchaseItem>& card : std::exchange(_purchaseItems, {}))
        if (card) card->Self().Destroy();
}

void OverlayStoreConfirmPurchase::Refresh()
{
    OverlayStoreConfirmDialog::Refresh();
    const bool isOffer = _data->Category() == StoreCategoryType::Offer;
    if (isOffer)
        Get<Label>("all/panel/title")->SetText(_data->Title());
    else
        Get<Label>("all/panel/title")->SetText(UICopy::Row("store_confirmPurchase_title")->copy());
    Get("all/panel/disclaimer")->SetActive(isOffer);
    // Comes last, since the base class has just set the timer, and the panel's height depends on
    // whether that is visible. When a sale runs out, this lets the panel shrink from 744 to 684.
    PlacePanel();
}

// True only for an offer with a text, which is what allows ShowDialog to cast without a check.
bool OverlayStoreConfirmPurchase::Speaks() const
{
    const auto* offer = dynamic_cast<const ZorvStoreOffer*>(_data.get());
    return offer && !offer->BanterText().empty();
}

// As wide as its cards, and as high as all that stands in it. Who speaks stands above it, else it is in the middle.
void OverlayStoreConfirmPurchase::PlacePanel()
{
    constexpr float widths[] = {800, 800, 800, 1050, 1350, 1400};
    constexpr float heightWithTime = 744, heightWithout = 684, edgeBelowPresenter = 254;
    constexpr std::size_t mostSeen = 4;
    const float height = Timer()->Self().IsActive() ? heightWithTime : heightWithout;
    auto& panel = *Get<Rectangle>("all/panel");
    // The number of cards is the index, and from five on the last width holds: three cards give
    // 1050, four 1350, seven 1400.
    panel.SetSize({widths[std::min(_purchaseItems.size(), std::size(widths) - 1)], height});
    // Keeps the upper edge at 254 for either height: 254 - 744 / 2 = -118 with the time, 254 - 684
    // / 2 = -88 without.
    panel.SetAnchoredY(Speaks() ? edgeBelowPresenter - height / 2 : 0);
    auto& scroller = *Get<ScrollView>("all/panel/scroller");
    scroller.SetDirections(_purchaseItems.size() > mostSeen, false);
    scroller.Content()->SetAnchoredX(0); // in the middle
    // Five cards or more don't fit, so the row scrolls and begins at its start instead of its
    // middle.
    if (_purchaseItems.size() > mostSeen) scroller.SetNormalizedPosition({0, 0});
}

// He comes half a second after the panel, and his words after him. Who has nothing to say stays away.
void OverlayStoreConfirmPurchase::ShowPresenter()
{
    _avatarCharacter->Unload();
    _avatarCharacter->Self().SetActive(false);
    _dialog->SetActive(false);
    if (!Speaks()) return;
    _dialogTween.Kill();
    _dialogTween = Delay(*this, 0.5, [this] {
        _avatarCharacter->Self().SetActive(true);
        _avatarCharacter->Initialize(GameData::avatars().Item("AVATAR 3-M-GB"), AvatarCharacter::AnimationType::popup,
                                     GameData::playerColor().color_royale()->ui);
        // Takes the place of the delay that has just run out, so one Kill stops whichever step is
        // pending. The words come 0.5 + 0.6 = 1.1 seconds after the start.
        _dialogTween = Delay(*this, 0.6, [this] { ShowDialog(); });
    });
}

void OverlayStoreConfirmPurchase::ShowDialog()
{
    if (!Speaks()) return;
    _dialog->SetActive(true);
    Get<Label>("all/banter/text")->SetText(static_cast<const ZorvStoreOffer&>(*_data).BanterText());
    _dialog->SetLocalScale({0, 0, 1});
    Tween::Scale(*_dialog, 1, 0.25).SetEase(Ease::BackOut);
}

void OverlayStoreConfirmPurchase::AnimateOut(std::function<void()> onClosed)
{
    // Otherwise the presenter or his words could still turn up while the panel is leaving.
    _dialogTween.Kill();
    _dialog->SetActive(false);
    if (_avatarCharacter->Self().IsActive()) _avatarCharacter->PopdownAndUnload();
    OverlayStoreConfirmDialog::AnimateOut(std::move(onClosed));
}

void OverlayStoreConfirmPurchase::OnCloseModule()
{
    OverlayStoreConfirmDialog::OnCloseModule();
    RemoveItems();
}
