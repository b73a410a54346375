#pragma once
#include "backend/ZorvModule.h"
#include "engine/base/Json.h"
#include <string>
#include <vector>

// What a player can reach, and the words for it; a reward names its milestone by number.
class ZorvMilestones final : public ZorvModule {
public:
    struct Item {
        int id = 0;
        std::string name, title, description, banter;
    };
    using Trigger = std::vector<Item>; // milestones of one kind, one after the other

    const std::vector<Trigger>& Triggers() const { return _triggers; }
    const Item* GetMilestone(int id) const; // or none

    void Initialize() override {}
    void Parse(const Json& reply);

private:
    std::vector<Trigger> _triggers;
};
