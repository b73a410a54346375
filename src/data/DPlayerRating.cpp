/*
 * Maps a player's rating to its tier and gives the tier's texts and medal. The table must run from
 * the lowest tier to the highest, as both GetRatingFromRank and SetThresholds rely on it.
 */
#include "data/DPlayerRating.h"
#include "core/values/EnumUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Json.h"
#include "engine/base/NumberText.h"

std::string_view DPlayerRating::GetDisplayNameCopy() const
{
    return TranslationData::copy().Text(displayName);
}

std::string_view DPlayerRating::GetMinimumRankNameCopy() const
{
    return TranslationData::copy().Text(minimumRankName);
}

std::string_view DPlayerRating::GetMaximumRankNameCopy() const
{
    return TranslationData::copy().Text(maximumRankName);
}

std::string DPlayerRating::GetMedal(bool largeIcon) const
{
    return "medal_" + EnumUtil::ToString(medal) + (largeIcon ? "" : "_lobby");
}

const DPlayerRating* DPlayerRating::GetRatingFromRank(float rating)
{
    // The last row reached wins: with ranks 0, 100 and 200, a rating of 150 gives the second row.
    // A rating below them all gets the first.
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

bool DPlayerRating::GetRank(const Json& value, float& rating)
{
    rating = 0;
    // Any text counts as a rank, unreadable text as 0. Other values that aren't numbers return
    // false, with rating set to 0.
    if (const auto* text = value.As<std::string>()) {
        rating = NumberText::ReadFloat(*text, NumberText::Groups::Accepted).value_or(0);
        return true;
    }
    if (!value.As<int64_t>() && !value.As<double>()) return false;
    rating = value.To<float>().value_or(0);
    return true;
}

void DPlayerRating::SetThresholds(const std::vector<int>& highestFirst)
{
    // Fills from the last row backwards: with four rows, {300, 200, 100} sets the fourth, third
    // and second and leaves the first as it was. Surplus thresholds are ignored.
    int tier = GameData::playerRating().Count();
    for (int threshold : highestFirst)
        if (--tier >= 0) GameData::playerRating().Item(tier)->rank = threshold;
}
