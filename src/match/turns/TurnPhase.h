/*
 * Lists the steps of a turn and ties each to the text that stands for it.
 */
#pragma once
#include "core/values/EnumUtil.h"

// What the player on turn does now.
enum class eTurnPhase { claim = 0, deploy = 1, combat = 2, fortify = 3, capitalSelect = 4 };

// A new phase needs its row here to have a name.
template <> inline constexpr auto EnumNames<eTurnPhase> = std::to_array<EnumName<eTurnPhase>>({
    {eTurnPhase::claim, "claim"},
    {eTurnPhase::deploy, "deploy"},
    {eTurnPhase::combat, "combat"},
    {eTurnPhase::fortify, "fortify"},
    {eTurnPhase::capitalSelect, "capitalSelect"},
});
