#pragma once
#include <string_view>

// A tier of players by their rating.
class DPlayerRating {
public:
    enum class eMedal { bronze = 0, silver = 1, gold = 2 };

    std::string_view id;
    int rank = 0;                                                   // the lowest rating of the tier
    int rankFilter = 0;                                             // its number in the options of rooms
    std::string_view displayName, minimumRankName, maximumRankName; // keys of its texts
    eMedal medal = eMedal::bronze;

    static const DPlayerRating* GetRatingFromRank(float rating);
    static const DPlayerRating* GetRatingFromFilter(int rankFilter); // or none
    static const DPlayerRating* MinRating();
    static const DPlayerRating* MaxRating();
};
