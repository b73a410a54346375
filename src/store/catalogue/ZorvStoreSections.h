#pragma once
#include "store/catalogue/ZorvStoreDailyDeal.h"
#include "store/catalogue/ZorvStoreGem.h"
#include "store/catalogue/ZorvStoreMapPack.h"
#include "store/catalogue/ZorvStoreOffer.h"
#include "store/catalogue/ZorvStoreSection.h"

// The five sections of the store; each knows what it shows, and in which order.

class ZorvStoreOffers final : public ZorvStoreSection {
    std::shared_ptr<ZorvStoreItem> Create() const override { return std::make_shared<ZorvStoreOffer>(); }
};

class ZorvStoreDailyDeals final : public ZorvStoreSection {
public:
    bool HasSale() const override { return false; }
    bool HasFree() const override; // and not claimed yet

private:
    std::shared_ptr<ZorvStoreItem> Create() const override { return std::make_shared<ZorvStoreDailyDeal>(); }
    bool ShouldDisplay(const ZorvStoreItem&) const override { return true; }
};

// Single things to wear and to send.
class ZorvStoreCustomization final : public ZorvStoreItem {};

class ZorvStoreCustomizations final : public ZorvStoreSection {
    std::shared_ptr<ZorvStoreItem> Create() const override { return std::make_shared<ZorvStoreCustomization>(); }
    bool ShouldDisplay(const ZorvStoreItem& item) const override { return IsActiveOrAnnounced(item); }
    void SortItems() override { PutComingSoonLast(); }
};

// What is on sale or brings a present comes first, the newest before the others; the rest is shuffled each time.
class ZorvStoreMapPacks final : public ZorvStoreSection {
public:
    void ReorderMapPacks() { SortItems(); }
    void RemoveItem(const ZorvStoreItem& item) override;

private:
    std::shared_ptr<ZorvStoreItem> Create() const override { return std::make_shared<ZorvStoreMapPack>(); }
    bool ShouldDisplay(const ZorvStoreItem& item) const override { return IsActiveOrAnnounced(item); }
    void GroupItems() override;
    void SortItems() override;

    Entries _onSaleOrBonusMapPack, _regularMapPack;
};

class ZorvStoreGems final : public ZorvStoreSection {
    std::shared_ptr<ZorvStoreItem> Create() const override { return std::make_shared<ZorvStoreGem>(); }
    void SortItems() override; // the smallest first
};
