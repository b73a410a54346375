#pragma once
#include "screens/store/sections/StoreBaseSection.h"

// Single things, and the way to all of them.
class StoreCustomizationsSection final : public StoreBaseSection {
public:
    void Created() override;

protected:
    void OnItemClick(StoreBaseItem& item) override;
    void PlaceItems() override;
    Object& Container() const override;

private:
    EventToken _browse;
};
