#include "data/DPlayerRating.h"
#include "data/GameData.h"

const DPlayerRating* DPlayerRating::GetRatingFromRank(float rating)
{
    const DPlayerRating* tier =
        GameData::playerRating().FindLast([=](const DPlayerRating& row) { return rating >= float(row.rank); });
    return tier ? tier : GameData::playerRating().Item(0);
}

const DPlayerRating* DPlayerRating::GetRatingFromFilter(int rankFilter)
{
    return GameData::playerRating().Find([=](const DPlayerRating& row) { return row.rankFilter == rankFilter; });
}

const DPlayerRating* DPlayerRating::MinRating()
{
    return GameData::playerRating().Novice();
}

const DPlayerRating* DPlayerRating::MaxRating()
{
    return GameData::playerRating().GrandMaster();
}
