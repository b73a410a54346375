/*
 * Sorts numeric error codes into groups that tell the caller how to react, such as logging out or
 * playing on. The smaller groups are lists of named codes searched by IsOneOf, the largest is a
 * table of ranges. Some questions build on others, so a code added to the bans or the required
 * log-ins also counts as a log-out.
 */
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include <algorithm>
#include <array>
#include <utility>

namespace {
template <std::size_t N> bool IsOneOf(const std::array<int, N>& codes, int code)
{
    return std::ranges::find(codes, code) != codes.end();
}
} // namespace

std::string ZorvErrorCodeUtil::AsIntString(int code)
{
    return std::to_string(code);
}

bool ZorvErrorCodeUtil::IsLogOut(int code)
{
    // A suspension is not among the reasons.
    return code == REQUIRES_NEW_INIT || IsBanned(code) || IsLogInRequired(code);
}

bool ZorvErrorCodeUtil::IsLogInRequired(int code)
{
    return IsOneOf(std::array<int, 4>{LOG_IN_REQUIRED_1, LOG_IN_REQUIRED_2, LOG_IN_REQUIRED_3, LOG_IN_REQUIRED_4},
                   code);
}

bool ZorvErrorCodeUtil::IsBanned(int code)
{
    return IsOneOf(std::array<int, 5>{USER_BANNED_1, USER_BANNED_2, USER_BANNED_3, USER_BANNED_4, USER_BANNED_5}, code);
}

bool ZorvErrorCodeUtil::IsSuspended(int code)
{
    return IsOneOf(std::array<int, 4>{USER_SUSPENDED_1, USER_SUSPENDED_2, USER_SUSPENDED_3, USER_SUSPENDED_4}, code);
}

bool ZorvErrorCodeUtil::IsOffline(int code)
{
    // Besides the failed calls, a first session that still has to be initialised counts as
    // offline.
    return IsOneOf(std::array<int, 5>{CALL_ERROR_NORESPONSE, CALL_ERROR_TIMEOUT, CALL_ERROR_ABORTED, CALL_ERROR_NOTSURE,
                                      FIRST_SESSION_INIT_REQUIRED},
                   code);
}

bool ZorvErrorCodeUtil::IsAppThrown(int code)
{
    // Whole ranges of the enumeration, without its gaps.
    static constexpr std::pair<int, int> known[] = {{900, 907},   {910, 911},   {913, 914},   {923, 931},  {944, 944},
                                                    {946, 946},   {950, 966},   {980, 991},   {993, 999},  {9100, 9101},
                                                    {9200, 9201}, {9400, 9403}, {9600, 9608}, {9700, 9703}};
    // Both ends belong to a range, so {944, 944} is a single code. 907 is found, while 908 falls
    // into the gap before 910.
    return std::ranges::any_of(known,
                               [code](const auto& range) { return range.first <= code && code <= range.second; });
}

bool ZorvErrorCodeUtil::IsGamePlayable(int code)
{
    // Set-ups that are not local cannot go on after any code.
    if (!Config::SetupIsLocal()) return false;
    // Up to 30, negative codes included, only USER_BLOCKED prevents playing. Above that the code
    // must be one of the known ranges: 905 passes, 31 does not.
    return code <= 30 ? code != USER_BLOCKED : IsAppThrown(code);
}
