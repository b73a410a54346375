#pragma once
#include "assets/Image3D.h"
#include "assets/ZorvAddressableHandle.h"
#include "engine/scene/Tween.h"
#include "screens/game/battle/DiceGroup.h"
#include "ui/elements/UIComponent.h"
#include <array>
#include <vector>

class DDice;
class DieAsset;

// The dice of the player on turn in the status panel: one that sways, or as many as the attacker is about to throw.
class GameStatusDice final : public UIComponent {
public:
    void Initialize();
    void SetData(const DDice* dice);
    void SetDiceCount(int count, bool isBlitz, Image3D::Camera3DSetting cameraSetting);
    void UpdateDice(); // each frame
    void Unload();

    void Destroyed() override { Unload(); }

private:
    void OnDiceLoaded(DieAsset& loaded);
    void RefreshDice(bool skipTween);
    void ShowDie(int place, bool skipTween);
    void Sway(DieAsset& die);

    int _diceCount = 0;
    bool _isBlitz = false;
    bool _animateDice = false;                                // they are loaded
    bool _isStandardAnim = false;                             // one die sways slowly
    glm::vec2 _swayAngle{0}, _swaySpeed{0}, _swayDistance{0}; // around y and z, in degrees
    Ref<Image3D> _image3D;
    const DDice* _dice = nullptr;
    std::vector<Ref<DieAsset>> _dieAssets;
    std::array<bool, DiceGroup::Most> _isWanted{};            // even while it still grows or shrinks
    std::array<glm::quat, DiceGroup::Most> _diceBaseRotation; // at rest
    ZorvAddressableHandle<DieAsset> _dieAssetHandle;
};
