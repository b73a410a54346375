#pragma once
#include "core/values/EnumUtil.h"

enum class AllianceAction { Requested = 1, Accepted = 2, Rejected = 3, Broken = 4 }; // of one player to another
enum class AllianceState { None = 0, Sent = 1, Pending = 2, Active = 3 };
template <> inline constexpr auto EnumNames<AllianceState> = std::to_array<EnumName<AllianceState>>({
    {AllianceState::None, "None"},
    {AllianceState::Sent, "Sent"},
    {AllianceState::Pending, "Pending"},
    {AllianceState::Active, "Active"},
});

// What one seat remembers about another.
struct SocialInfo {
    bool isIgnoring = false, isIgnoredBy = false;
    bool hasReported = false, hasBeenReportedBy = false;
    AllianceState allianceState = AllianceState::None;
    int allianceRejectCount = 0; // how often this seat rejected the other's proposals
    // Unscaled time; the next request has to wait for 30 seconds.
    float lastAttackRequestTime = -30, lastAllianceRequestTime = -30;
};
