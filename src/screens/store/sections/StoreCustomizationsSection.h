#pragma once
#include "screens/store/sections/StoreBaseSection.h"

// Single things, and the way to all of them.
class StoreCustomizationsSection final : public StoreBaseSection {
public:
    void CreateItems() override;
    void Created() override;

protected:
    void OnItemClick(StoreBaseItem& item) override;
    Object& Container() const override;

private:
    EventToken _browse;
};
