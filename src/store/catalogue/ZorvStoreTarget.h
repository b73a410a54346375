#pragma once
#include "engine/base/Json.h"
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What a player must have or have done to be offered something. The backend decides about it; here it is only known.
class ZorvStoreTargetCriteria {
public:
    enum class TargetCategory { None = 0, Content = 1, Game = 2, Level = 3 };

    TargetCategory Category() const { return _category; }
    const std::optional<std::string>& Subcategory() const { return _subcategory; }
    int Min() const { return _min; }
    int Max() const { return _max; }

    void Initialize(const Json& data);
    static TargetCategory GetCategory(std::string_view value);

private:
    TargetCategory _category = TargetCategory::None;
    std::optional<std::string> _subcategory;
    int _min = 0, _max = 0;
};

// The group of players that something is for.
class ZorvStoreTarget {
public:
    const std::vector<ZorvStoreTargetCriteria>& Criterias() const { return _criterias; }

    void Initialize(const Json& data);

private:
    std::vector<ZorvStoreTargetCriteria> _criterias;
};
