/*
 * Shows the store's sections in one long strip and keeps strip, tabs and key focus in step. A
 * target is stored before the screen is entered; Enter sets up the sections, or fetches the
 * catalogue first if it couldn't be parsed, and PlaceStrip then scrolls to the target. From then
 * on Step looks every few frames at where the strip and the focus are, and updates the tab and the
 * seen marks. It waits while _initialized is false, which is so until the strip is placed and
 * during animated scrolls.
 */
#include "screens/store/StoreScreen.h"
#include "backend/Zorv.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScrollView.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/store/dialogs/OverlayCurrencyShowers.h"
#include "screens/store/dialogs/OverlayGems.h"
#include "screens/store/sections/StoreBaseSection.h"
#include "ui/elements/UICopy.h"
#include "ui/elements/WideOrTall.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

namespace {
constexpr double scrollSeconds = 0.4;

// Space left free in front of the target, so that it doesn't stick to the edge of the view.
float RoomBefore() // a section that one goes to
{
    return WideOrTall::IsTall(UIManager::Width()) ? 28 : 130;
}
} // namespace

void StoreScreen::Init()
{
    BaseScreen::Init();
    _scroller = Get<ScrollView>("all/scroller");
    _container = Get<Rectangle>("all/scroller/strip");
    _navigation = Get<StoreNavigation>("all/tabs");
    // The order matters: SetupStore pairs these by index with its list of categories, and
    // SectionInView takes them as running from left to right.
    for (const char* name : {"offers", "daily", "customizations", "maps", "gems"})
        _sections.emplace_back(PartFinder::Get<StoreBaseSection>(_container->Self(), name));
    Get<HoverButton>("btnBack")->Clicked.Add(*this, [this] {
        GameData::audio().sfx_UiBackButton()->Play();
        OnBackButtonPressed();
    });
    _navigation->OnItemClicked.Add(*this, [this](StoreNavigationItem& tab) {
        // A running scroll or the strip's own momentum would pull against the new target.
        Tween::KillAll(*_container);
        _scroller->Stop();
        ScrollToSection(tab.Data(), true);
    });
    hoverManager->AddAutoScroll(*_scroller);
}

void StoreScreen::Open(CategoryType category)
{
    // When the store is already shown, Enter won't run to read a stored target, so it scrolls
    // directly.
    if (IsCurrentState()) return ScrollToSection(category, true);
    SetCategoryToOpen(category);
    UIManager::Goto(eState::store);
}

void StoreScreen::Open(Item item)
{
    SetItemToOpen(std::move(item));
    UIManager::Goto(eState::store);
}

void StoreScreen::SetCategoryToOpen(CategoryType category)
{
    // Category and item exclude each other: setting one clears the other, so PlaceStrip never
    // meets an old target.
    _categoryToOpen = category;
    _itemToOpen.reset();
}

void StoreScreen::SetItemToOpen(Item item)
{
    _categoryToOpen = CategoryType::None;
    _itemToOpen = std::move(item);
}

void StoreScreen::Enter()
{
    StoreBaseScreen::Enter();
    // Holds back the checks in Step until PlaceStrip has run; otherwise things at the start of the
    // strip could count as seen.
    _initialized = false;
    _navigationFrames = 0;
    ForgetWhatWasBought();
    SetNextButtonVisibility(false);
    if (Zorv::Store().HasParsingError())
        Refresh(true, false);
    else
        SetupStore(false);
}

void StoreScreen::SetupStore(bool keepScrollPosition)
{
    // Has to be read before the tiles change, since the one with the focus may go.
    const bool hadKeys = SectionWithKeys();
    if (!keepScrollPosition) _scroller->SetNormalizedPosition({0, 0});
    constexpr CategoryType categories[] = {CategoryType::Offer, CategoryType::DailyDeal, CategoryType::Customization,
                                           CategoryType::MapPack, CategoryType::Gem};
    for (std::size_t i = 0; i < _sections.size(); ++i)
        if (keepScrollPosition && _sections[i]->Data())
            _sections[i]->UpdateItems();
        else
            _sections[i]->Initialize(*Zorv::Store().GetSection(categories[i]));
    _navigation->CreateItems();
    _navigation->SelectItem(_category);
    SetBackButtonVisibility(false);
    UIManager::overlay()->Module<OverlayFriendsButton>()->Show();
    OverlayGems::Get().ShowAt(OverlayGems::Position::Standard);
    if (!keepScrollPosition)
        Delay(*this, 0, [this] { PlaceStrip(); });
    else if (hadKeys && !SectionWithKeys())
        FocusOn(nullptr); // theirs has gone
}

void StoreScreen::PlaceStrip()
{
    if (!IsActive()) return;
    // An entry without a tile gives null. The category is None in that case, so the strip stays at
    // its start.
    StoreBaseItem* item = _itemToOpen ? GetItem(*_itemToOpen) : nullptr;
    _checkedAt = _container->AnchoredPosition().x;
    item ? ScrollToItem(*item) : ScrollToSection(_categoryToOpen, false);
    // Comes after the scroll, which sets the _category that FocusOn reads.
    FocusOn(item);
}

// Keys and controllers begin there, or at the first thing of the section shown, or at its tab when it has nothing.
void StoreScreen::FocusOn(const StoreBaseItem* item)
{
    const StoreBaseSection* section = SectionOf(_category);
    if (!section) section = _sections.front().Get();
    for (const Ref<StoreBaseItem>& one : section->Items())
        if (!item && one->State() != StoreBaseItem::StateType::Active) item = one.Get();
    if (item) return hoverManager->SetFocus(item->Self().Get<Selectable>(), HoverManager::ScrollFocus::Yes);
    const std::string tab = EnumUtil::ToString(section->Data()->Category());
    hoverManager->SetFocus(PartFinder::Get<Selectable>(_navigation->Self(), tab), HoverManager::ScrollFocus::No);
}

void StoreScreen::Refresh(bool refetchItems, bool keepScrollPosition)
{
    _keepScrollPosition = keepScrollPosition;
    if (!refetchItems && !Zorv::Store().HasParsingError()) return SetupStore(keepScrollPosition);
    UIManager::overlay()->Spinner()->Open(true, true, UICopy::Row("ui_settings_spinner_processing"));
    // Set before the request, so that even an immediate answer is compared with the right time.
    _askedAt = Clock::Real();
    Zorv::Store().Refresh([this](bool isSuccess) { OnStoreRefreshed(isSuccess); });
}

// The same answer may have begun the way to another screen, which is asked to update or for the player's age.
void StoreScreen::OnStoreRefreshed(bool isSuccess)
{
    UIManager::overlay()->Spinner()->Close();
    // The spinner is closed before this test, so it doesn't stay open when the player left while
    // waiting.
    if (!IsCurrentState()) return;
    if (isSuccess && !Zorv::Store().HasParsingError()) return SetupStore(_keepScrollPosition);
    // Going back now would undo the way to the other screen.
    if (UIManager::timeLastGoto() > _askedAt) return;
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, TranslationData::error().store_initError());
    UIManager::Back();
}

void StoreScreen::Exit(eState stateNext, bool isCloseTray)
{
    StoreBaseScreen::Exit(stateNext, isCloseTray);
    for (const Ref<StoreBaseSection>& section : _sections) section->Unload();
    _navigation->RemoveItems();
    // If it kept its value, ScrollToSection would take the same category for reached on the next
    // visit and not scroll.
    _category = CategoryType::None;
    SetCategoryToOpen(CategoryType::None);
    OverlayGems::Get().Hide();
    OverlayCurrencyShowers::Get().StopGemShower();
    UIManager::overlay()->Module<OverlayFriendsButton>()->Hide();
}

StoreBaseSection* StoreScreen::SectionOf(CategoryType category) const
{
    for (const Ref<StoreBaseSection>& section : _sections)
        if (section->Data() && section->Data()->Category() == category) return section.Get();
    return nullptr;
}

StoreBaseItem* StoreScreen::GetItem(const ZorvStoreItem& data) const
{
    // Exit unloads the sections, so there are no tiles to find when the store isn't shown.
    StoreBaseSection* section = IsCurrentState() ? SectionOf(data.Category()) : nullptr;
    return section ? section->GetItem(data.ID()) : nullptr;
}

void StoreScreen::RemoveItem(StoreBaseItem& item)
{
    StoreBaseSection* section = SectionOf(item.Data()->Category());
    if (!section) return;
    // Removing a tile further left shifts what the player looks at, and the strip is moved to make
    // up for it. If the section's left edge goes from 1500 to 1300, moved is -200 and a strip at
    // -1400 goes to -1200: the edge stays at 100 in the view. The min keeps the strip from leaving
    // a gap at its start.
    const Rectangle& inView = SectionInView().Place(); // stays where it is
    const float before = LeftOf(inView);
    section->RemoveItem(item);
    const float moved = LeftOf(inView) - before;
    _container->SetAnchoredX(std::min(0.0f, _container->AnchoredPosition().x - moved));
}

float StoreScreen::LeftOf(const Rectangle& part) const
{
    // Centre less half the width is the left edge; taking off the strip's low x measures it from
    // the strip's own left end. With centre 100, width 400 and low x -1500 this gives 1400.
    return part.CenterIn(*_container).x - part.Width() / 2 - _container->Inside().low.x;
}

float StoreScreen::FarthestScroll() const
{
    // Zero when the strip fits into the view, so the limits in ScrollTo never cross.
    return std::max(0.0f, _container->Width() - _scroller->Place().Width());
}

void StoreScreen::ScrollToSection(CategoryType category, bool animate)
{
    if (category != _category) {
        _category = category;
        if (StoreBaseSection* section = SectionOf(category)) {
            _navigation->SelectItem(category);
            return ScrollTo(LeftOf(section->Place()) - RoomBefore(), animate);
        }
    }
    // Reached when the category is already current or has no section: nothing moves, and Step may
    // start its checks.
    _initialized = true;
}

void StoreScreen::ScrollToItem(const StoreBaseItem& item)
{
    _category = item.Data()->Category();
    _navigation->SelectItem(_category);
    ScrollTo(LeftOf(item.Place()) - RoomBefore(), false);
}

void StoreScreen::ScrollTo(float x, bool animate)
{
    // The strip moves left, so positions are negative. With a strip of 3000 and a view of 1200 the
    // farthest is 1800; a section at 2500 with 130 before it asks for 2370 and gets -1800.
    const float target = -std::min(std::max(0.0f, x), FarthestScroll());
    // While it glides, the sections passed must neither take the tab nor be marked as seen.
    _initialized = !animate;
    _checkedAt = target; // who chose a tab keeps it until the strip moves on
    if (!animate) return _container->SetAnchoredX(target);
    Tween::AnchoredX(*_container, target, scrollSeconds).SetEase(Ease::CubicOut).OnDone([this] {
        _initialized = true;
    });
}

void StoreScreen::Step()
{
    StoreBaseScreen::Step();
    constexpr int framesToNavigation = 10, framesToSeen = 20;
    if (!_initialized || !IsActive()) return;
    LeaveTaken();
    // True on every eleventh step that gets here; the seen check below comes on every
    // twenty-first.
    if (++_navigationFrames > framesToNavigation) {
        _navigationFrames = 0;
        const float place = _container->AnchoredPosition().x;
        const StoreBaseSection* focused = SectionWithKeys();
        const bool hasMoved = std::exchange(_checkedAt, place) != place;
        // The exchange stands left of the "or" and so always runs. On the right it would be
        // skipped when the strip has moved, and the old focus would be kept.
        if (std::exchange(_checkedFocus, focused) != focused || hasMoved) CheckNavigation();
    }
    if (++_hasSeenFrames > framesToSeen) {
        _hasSeenFrames = 0;
        CheckHasSeen();
    }
}

// Keys go on to the next thing as soon as theirs was taken.
void StoreScreen::LeaveTaken()
{
    const Object* selected = EventSystem::IsByKeys() ? EventSystem::Selected() : nullptr;
    const auto* control = selected ? selected->Get<Selectable>() : nullptr;
    // A control that can still be used keeps the focus. Otherwise the first neighbour found gets
    // it, and with none it stays.
    if (!control || control->IsInteractable()) return;
    for (const Direction way : {Direction::Right, Direction::Left, Direction::Down})
        if (Selectable* next = control->Neighbour(way)) return hoverManager->SetFocus(next);
}

const StoreBaseSection* StoreScreen::SectionWithKeys() const
{
    const Object* focus = EventSystem::IsByKeys() ? EventSystem::Selected() : nullptr;
    // The focus is on something inside a tile, so this climbs through the parents. Focus on a tab
    // finds no section, and the strip decides.
    for (; focus; focus = focus->Parent())
        if (const auto* section = focus->Get<StoreBaseSection>()) return section;
    return nullptr;
}

const StoreBaseSection& StoreScreen::SectionInView() const
{
    constexpr float atEnd = 10, restOfSection = 300;
    const float scrolled = -_container->AnchoredPosition().x;
    // A section counts as in view until less than 300 of it is left: one from 0 to 1000 gives way
    // at 700. The last may be too short to get that far, so it is taken within 10 of the end.
    if (scrolled <= FarthestScroll() - atEnd)
        for (const Ref<StoreBaseSection>& section : _sections)
            if (scrolled < LeftOf(section->Place()) + section->Place().Width() - restOfSection) return *section;
    return *_sections.back();
}

// The tab follows the keys, or else the strip.
void StoreScreen::CheckNavigation()
{
    const StoreBaseSection* now = SectionWithKeys();
    if (!now) now = &SectionInView();
    if (!now->Data()) return;
    _category = now->Data()->Category();
    _navigation->SelectItem(_category);
}

// What has been on screen isn't new any more.
void StoreScreen::CheckHasSeen()
{
    bool hasChanged = false;
    for (const Ref<StoreBaseSection>& section : _sections)
        for (const Ref<StoreBaseItem>& item : section->Items()) {
            ZorvStoreItem& data = *item->Data();
            // What is only coming soon stays new until it can be had.
            if (data.HasSeen() || data.Time().IsComingSoon()) continue;
            const float x = UIManager::WorldToViewportPosition(item->Self().Position()).x;
            // The middle of the view counts, without the outer tenth at either side, so a tile
            // just peeping in isn't seen yet.
            if (x <= 0.1f || x >= 0.9f) continue;
            data.SetHasSeen(true);
            hasChanged = true;
        }
    if (hasChanged) _navigation->RefreshFlag();
}
