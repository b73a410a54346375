/*
 * Presents one store entry on a screen of its own, to be bought or to have its maps looked into.
 * Open keeps the entry and goes to the screen; Enter changes the glow and spinner of the shared
 * background, and Refresh fills the parts from _data. An entry that is not an offer gets no
 * subtitle, picture or disclaimer. Exit gives the background its normal look back and drops the
 * picture, so each visit loads it again.
 */
#include "screens/store/PremiumScreen.h"
#include "assets/ZorvAddressable.h"
#include "backend/Zorv.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Tween.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/menus/BackgroundScreen.h"
#include "screens/store/MapPreviewScreen.h"
#include "screens/store/StoreHeader.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/dialogs/OverlayGems.h"
#include "screens/store/dialogs/OverlayStoreInsufficientGems.h"
#include "screens/store/widgets/StorePurchaseButton.h"
#include "screens/store/widgets/StoreTimer.h"
#include "store/catalogue/ZorvStoreOffer.h"
#include "ui/elements/PremiumUserNameUtilities.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void PremiumScreen::Init()
{
    StoreBaseScreen::Init();
    _header = Get<StoreHeader>("all/header");
    _purchaseButton = Get<StorePurchaseButton>("all/buy");
    _backgroundImage = Get<Image>("all/background");
    _purchaseButton->OnClick.Add(*this, [this] { OnPurchasePressed(); });
    Get<GenericButton>("all/preview")->OnClick.Add(*this, [this] { OnPreviewMapsPressed(); });
    _header->Timer()->OnExpired.Add(*this, [this] { OnTimerExpired(); });
    // These two serve only as patterns; the subtitle is built from their clones.
    for (const char* original : {"all/subtitle/row/text", "all/subtitle/row/divider"}) Get(original)->SetActive(false);
}

void PremiumScreen::Open(ZorvStore::Item data)
{
    _data = std::move(data);
    UIManager::Goto(eState::premium);
}

void PremiumScreen::Enter()
{
    StoreBaseScreen::Enter();
    SetNextButtonVisibility(false);
    SetBackButtonVisibility(true);
    UIManager::overlay()->Module<OverlayFriendsButton>()->Show();
    BackgroundScreen& background = *UIManager::background();
    background.ToggleGlow(true);
    background.SetSpinnerAlpha(0.8f);
    background.SetSpinnerScale(BackgroundScreen::SpinnerScale::Large);
    PlaceRays();
    // The place of the rays is derived from the centre of the picture and is out of date once the
    // layout changes. The delayed call may come after the screen was left, which is why PlaceRays
    // checks IsActive itself.
    _screenChanged = UIManager::instance->OnScreenChanged.Add([this] { Delay(*this, 0, [this] { PlaceRays(); }); });
    Refresh();
    if (_data && _data->Price().Currency() == StoreCurrency::Gem)
        OverlayGems::Get().ShowAt(OverlayGems::Position::Standard);
    hoverManager->SetFocus(_purchaseButton.Get());
}

void PremiumScreen::PlaceRays() // behind the picture
{
    BackgroundScreen& background = *UIManager::background();
    if (IsActive()) background.SetSpinnerPosition(_backgroundImage->Place().CenterIn(background.Place()));
}

void PremiumScreen::Refresh()
{
    if (!_data) return;
    // Null for an entry of another kind; the helpers below take that as a sign to hide or skip
    // what only an offer has.
    const auto* offer = dynamic_cast<const ZorvStoreOffer*>(_data.get());
    _purchaseButton->SetItem(_data);
    RefreshLabels(offer);
    RefreshSubtitle(offer);
    RefreshBackground(offer);
    Get("all/preview")->SetActive(MapPreviewScreen::HasMaps(*_data));
}

void PremiumScreen::RefreshLabels(const ZorvStoreOffer* offer)
{
    _header->Initialize(_data);
    Get("all/disclaimer")->SetActive(offer);
    if (!offer) return;
    // Set after the header's Initialize so that the offer's own title is the one that stays.
    Get<Label>("all/header/title")->SetText(offer->OfferScreenTitle());
    Get<Label>("all/disclaimer")->SetText(offer->OfferScreenDisclaimer());
}

// Its phrases stand between gems, four in a row. "<GOLD>" marks the golden ones.
void PremiumScreen::RefreshSubtitle(const ZorvStoreOffer* offer)
{
    constexpr std::size_t mostInRow = 4;
    // Clones of the last refresh go first, or the rows would grow with each one.
    for (const Ref<Object>& part : std::exchange(_subtitleContentList, {}))
        if (part) part->Destroy();
    if (!offer) return;
    Object& rows = *Get("all/subtitle");
    Object* row = nullptr;
    std::size_t count = 0;
    // Five phrases a to e give the rows | a | b | c | d | and | e |. A divider goes before each
    // phrase, and one more closes a row when the next begins or the phrases end.
    for (std::string_view piece : StringUtil::SplitAt(offer->OfferScreenSubtitle(), ",")) {
        const bool isGolden = piece.find("<GOLD>") != piece.npos;
        const std::string text(StringUtil::Trim(
            StringUtil::Replace(StringUtil::Replace(std::string(piece), "<GOLD>", ""), "</GOLD>", "")));
        // An empty piece, as between two commas in a row, is not counted and so takes no place in
        // the row.
        if (text.empty()) continue;
        if (count % mostInRow == 0 && row) AddSubtitleDivider(*row);
        // The index is capped at the last row that exists: with two rows the ninth phrase would
        // ask for row 2 and goes to row 1.
        row = &rows.Child(std::min(int(count / mostInRow), rows.ChildCount() - 1));
        AddSubtitleDivider(*row);
        AddSubtitleText(*row, text, isGolden);
        ++count;
    }
    if (row) AddSubtitleDivider(*row);
}

void PremiumScreen::AddSubtitleDivider(Object& container)
{
    Object& divider = Get("all/subtitle/row/divider")->Clone(&container);
    divider.SetActive(true);
    // Remembered so that the next refresh can destroy it.
    _subtitleContentList.emplace_back(divider);
}

void PremiumScreen::AddSubtitleText(Object& container, const std::string& text, bool isGolden)
{
    auto& phrase = *Get("all/subtitle/row/text")->Clone(&container).Get<Label>();
    phrase.SetText(text);
    if (isGolden) PremiumUserNameUtilities::MakeGolden(phrase);
    phrase.Self().SetActive(true);
    _subtitleContentList.emplace_back(phrase.Self());
}

void PremiumScreen::RefreshBackground(const ZorvStoreOffer* offer)
{
    const auto& media = offer ? offer->OfferScreenBackground() : std::nullopt;
    // An unchanged picture is left alone, so a refresh by the timer or the gem dialog does not
    // make it blink.
    if (media && media->Source() == _background) return;
    Tween::KillAll(*_backgroundImage);
    _backgroundImage->SetAlpha(0);
    if (!media) return;
    _background = media->Source();
    _backgroundHandle = ZorvAddressable::Load<Sprite>(_background);
    _backgroundHandle.AddLoadListener([this](Sprite* picture) {
        // The image was made transparent above and stays so if nothing could be loaded.
        if (!picture) return;
        _backgroundImage->SetSprite(picture);
        Tween::Alpha(*_backgroundImage, 1, 0.5);
    });
}

void PremiumScreen::OnPreviewMapsPressed()
{
    UIManager::MapPreview()->Open(_data);
}

void PremiumScreen::OnPurchasePressed()
{
    // When the gems do not suffice no purchase is sent; the dialog opens instead, and its callback
    // redraws the screen if it is still active.
    if (!_data->Price().CanAfford())
        return UIManager::overlay()->Module<OverlayStoreInsufficientGems>()->Open(_data, [this] {
            if (IsActive()) Refresh();
        });
    Zorv::Store().Purchase(_data, [this](const ZorvStore::Item& data, bool isSuccess) {
        // The answer may come late, so the screen is left only if it is still the current one and
        // shows the same entry.
        if (isSuccess && IsCurrentState() && data == _data) OnBackButtonPressed();
        AskToSecureAccount(); // whoever wants to buy has something to lose, even if it failed just now
    });
}

void PremiumScreen::OnTimerExpired()
{
    if (!IsCurrentState() || !_data) return;
    // While the entry is still active only its display has changed; otherwise there is nothing
    // left to offer and the screen closes.
    _data->Time().IsActive() ? Refresh() : OnBackButtonPressed();
}

void PremiumScreen::OnBackButtonPressed()
{
    UIManager::Store()->SetItemToOpen(_data);
    UIManager::Back();
}

void PremiumScreen::Exit(eState stateNext, bool isCloseTray)
{
    StoreBaseScreen::Exit(stateNext, isCloseTray);
    // Ended first so that a change of size no longer moves the spinner, which is put back to the
    // middle below.
    _screenChanged.Clear();
    BackgroundScreen& background = *UIManager::background();
    background.ToggleGlow(false);
    background.SetSpinnerAlpha(1);
    background.SetSpinnerScale(BackgroundScreen::SpinnerScale::Normal);
    background.SetSpinnerPosition({0, 0});
    _backgroundHandle.Release();
    _backgroundImage->SetSprite(static_cast<Sprite*>(nullptr));
    // Without this the next visit to the same offer would take its picture as already shown,
    // although the sprite has just been removed.
    _background.clear();
    OverlayGems::Get().Hide();
    UIManager::overlay()->Module<OverlayFriendsButton>()->Hide();
}
