/*
 * Runs the country picker, whose rows are built when it opens and destroyed when it closes.
 * OnOpenModule takes the current country, creates the rows and scrolls to the right one. A click
 * changes only _currentCountry and the highlight; OnCloseModule then raises OnClosed with that
 * pointer, so closing is what hands over the choice. The rows must exist before anything scrolls
 * or takes the focus, as both fall back on the first row.
 */
#include "screens/settings/SettingsCountries.h"
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "data/TranslationData.h"
#include "engine/base/Culture.h"
#include "engine/base/Maths.h"
#include "engine/controls/ScrollView.h"
#include "screens/settings/SettingsCountriesItem.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressButton.h"
#include <algorithm>

void SettingsCountries::Init()
{
    BaseModule::Init();
    const std::string panel = "all/panel/";
    _scrollRect = Get<ScrollView>(panel + "scroller");
    _container = Get<Rectangle>(panel + "scroller/container");
    _baseItem = Get(panel + "scroller/container/country");
    // This row is the template for the clones and stays hidden itself, so each clone has to be
    // switched on.
    _baseItem->SetActive(false);
    Get<DepressButton>(panel + "close")->Clicked.Add(*this, [this] { CloseModule(); });
}

std::vector<const DCountry*> SettingsCountries::GetCountries()
{
    const DCountry* unknown = TranslationData::country().country_XX();
    std::vector<const DCountry*> countries;
    for (const DCountry* country : TranslationData::country())
        if (country != unknown) countries.push_back(country);
    // The unknown country is left out here, so that its name doesn't decide its place.
    std::ranges::stable_sort(countries,
                             [](const auto* a, const auto* b) { return Culture::Compare(a->copy(), b->copy()) < 0; });
    // This also makes sure that there is at least one row, on which the calls of front() rely.
    countries.insert(countries.begin(), unknown);
    return countries;
}

void SettingsCountries::OnOpenModule()
{
    _currentCountry = DCountry::GetCountry(Zorv::Country());
    if (_items.empty()) CreateItems();
    FocusOnItem(*_currentCountry);
    UIManager::current->SetBackButtonVisibility(false);
    if (!Platform::isTvOS()) return;
    HoverManager& focus = *UIManager::current->hoverManager;
    focus.EnableFreeze("SettingsCountries", &Self());
    focus.AddAutoScroll(*_scrollRect);
    const auto chosen = std::ranges::find(_items, _currentCountry, [](const auto& item) { return &item->Data(); });
    focus.SetFocus((chosen == _items.end() ? _items.front() : *chosen)->Button());
}

void SettingsCountries::CreateItems()
{
    constexpr float column = 272;
    const std::vector<const DCountry*> countries = GetCountries();
    for (std::size_t i = 0; i < countries.size(); ++i) {
        SettingsCountriesItem& item = *_baseItem->Clone(&_container->Self()).Get<SettingsCountriesItem>();
        item.Self().SetName(std::string(countries[i]->ISO()));
        item.Self().SetActive(true);
        item.Initialize(*countries[i]);
        if (countries[i]->ISO() == Zorv::Country()) item.Select();
        // Two columns, filled row by row: i = 5 goes to the right one at 272 and into the third
        // row, at -(2 * 106 + 8) = -220.
        item.Place().SetAnchoredPosition({i % 2 == 0 ? -column : column, -(float(i / 2) * ItemHeight + ItemGap)});
        _clicks.push_back(item.Button()->Clicked.Add([this, &item] { OnItemClicked(item); }));
        _items.emplace_back(item);
    }
    // The number of rows is rounded up: 5 countries need 3 rows, which makes 3 * 106 + 8 = 326.
    _container->SetHeight(float((countries.size() + 1) / 2) * ItemHeight + ItemGap);
}

void SettingsCountries::RemoveItems()
{
    // The click handlers hold references to the items, so they go first.
    _clicks.clear();
    for (const auto& item : _items)
        if (item) item->Self().Destroy();
    // An empty list makes the next opening build new rows, and it makes a second call, as from
    // Exit after closing, do nothing.
    _items.clear();
}

// In the middle, as far as the ends of the list allow.
void SettingsCountries::FocusOnItem(const DCountry& country)
{
    const auto found = std::ranges::find(_items, &country, [](const auto& item) { return &item->Data(); });
    const Rectangle& item = (found == _items.end() ? _items.front() : *found)->Place();
    const float view = _scrollRect->Place().Height();
    // Rows further down have a lower y, hence the minus. A row of height 106 at -1068 in a view of
    // 636 gives 1068 - 265 = 803; near the top the result is negative and the clamp makes it 0.
    const float middle = -item.AnchoredPosition().y - (view - item.Height()) / 2;
    _scrollRect->Stop();
    _container->SetAnchoredPosition({0, Maths::Clamp(middle, 0.0f, std::max(0.0f, _container->Height() - view))});
}

void SettingsCountries::OnItemClicked(SettingsCountriesItem& item)
{
    _currentCountry = &item.Data();
    for (const auto& one : _items) one.Get() == &item ? one->Select() : one->Deselect();
}

void SettingsCountries::OnCloseModule()
{
    // The pointer leads to the country's data and not to a row, so it stays usable after the rows
    // are removed below.
    OnClosed.Raise(_currentCountry);
    if (Platform::isTvOS()) {
        HoverManager& focus = *UIManager::current->hoverManager;
        focus.AddAutoScroll(nullptr, 0, 0, 0, 0);
        // The name has to be the one under which OnOpenModule froze the focus.
        focus.DisableFreeze("SettingsCountries");
    }
    UIManager::current->SetBackButtonVisibility(true);
    RemoveItems();
}

// Its screen can be left while it is open.
void SettingsCountries::Exit()
{
    BaseModule::Exit();
    RemoveItems();
}
