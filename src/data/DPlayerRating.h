#pragma once
#include "core/values/EnumUtil.h"
#include <string>
#include <string_view>
#include <vector>

class Json;

// A tier of players by their rating.
class DPlayerRating {
public:
    enum class eMedal { bronze = 0, silver = 1, gold = 2 };

    std::string_view id;
    mutable int rank = 0;                                           // the lowest rating of the tier
    int rankFilter = 0;                                             // its number in the options of rooms
    std::string_view displayName, minimumRankName, maximumRankName; // keys of its texts
    eMedal medal = eMedal::bronze;

    std::string_view GetDisplayNameCopy() const; // in the current language
    std::string_view GetMinimumRankNameCopy() const;
    std::string_view GetMaximumRankNameCopy() const;
    std::string GetMedal(bool largeIcon) const; // the name of its picture

    static const DPlayerRating* GetRatingFromRank(float rating);
    static const DPlayerRating* GetRatingFromFilter(int rankFilter); // or none
    static const DPlayerRating* MinRating();
    static const DPlayerRating* MaxRating();

    // From a reply of the backend: whether it holds a rating. A text that is no number reads as 0.
    static bool GetRank(const Json& value, float& rating);
    static void SetThresholds(const std::vector<int>& highestFirst); // tiers beyond the list keep theirs
};
template <> inline constexpr auto EnumNames<DPlayerRating::eMedal> = std::to_array<EnumName<DPlayerRating::eMedal>>({
    {DPlayerRating::eMedal::bronze, "bronze"},
    {DPlayerRating::eMedal::silver, "silver"},
    {DPlayerRating::eMedal::gold, "gold"},
});
