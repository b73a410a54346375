#pragma once
#include "engine/scene/Tween.h"
#include "ui/focus/HoverButton.h"
#include <array>

class Player;

// Offers an alliance to the player whose colour it has, and ends one. Where there is nothing to press it says why.
class DepressButtonAlliance final : public HoverButton {
public:
    enum class eAllianceButtonState {
        Default = 0,
        Requested = 1,
        Pending = 2,
        Accepted = 3,
        Blocked = 4,
        BlockedBy = 5,
        Inactive = 6,
        Defeated = 7,
        Disabled = 8,
    };

    void SetState(eAllianceButtonState newState);
    void ResetState();
    void SetupPlayer(Player& player);

    void Created() override;
    void Destroyed() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnClick(const PointerEvent& event) override;
    void OnSubmit() override;

private:
    void Init();
    bool CanPress() const;
    void Depress(bool isDown);

    Fresh<eAllianceButtonState> _buttonState;
    Ref<Object> _container; // that sinks
    std::array<Ref<Object>, 9> _buttonStates;
    Tween _tween;
};
