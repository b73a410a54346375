#pragma once
#include "core/settings/Config.h"
#include "core/values/EnumUtil.h"
#include "engine/base/Clock.h"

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
    float lastAttackRequestTime = -30, lastAllianceRequestTime = -30; // unscaled

    bool CanSendAttackRequest() const
    {
        return Clock::Unscaled() > lastAttackRequestTime + Config::attackRequestCooldown;
    }
    bool CanSendAllianceRequest() const
    {
        return Clock::Unscaled() > lastAllianceRequestTime + Config::allianceRequestCooldown;
    }
};
