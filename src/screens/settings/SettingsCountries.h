#pragma once
#include "engine/base/Event.h"
#include "ui/screens/BaseModule.h"
#include <vector>

class DCountry;
class ScrollView;
class Selectable;
class SettingsCountriesItem;

// The list of all countries, in which the player picks one. It only tells which: whoever opened it keeps it.
class SettingsCountries final : public BaseModule {
public:
    static constexpr float ItemHeight = 106, ItemGap = 8;

    Event<const DCountry*> OnClosed; // with the country that is highlighted

    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;
    void Exit() override;

private:
    static std::vector<const DCountry*> GetCountries(); // by name; the unknown one leads
    void CreateItems();
    void RemoveItems();
    void FocusOnItem(const DCountry& country);
    void OnItemClicked(SettingsCountriesItem& item);

    Ref<Object> _baseItem;
    Ref<Rectangle> _container;
    Ref<ScrollView> _scrollRect;
    std::vector<Ref<SettingsCountriesItem>> _items; // none while it is closed
    const DCountry* _currentCountry = nullptr;
    std::vector<EventToken> _clicks;
};
