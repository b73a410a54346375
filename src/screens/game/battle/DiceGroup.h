#pragma once
#include "assets/ZorvAddressableHandle.h"
#include <array>
#include <functional>
#include <glm/gtc/quaternion.hpp>
#include <vector>

class DDice;
class DieAsset;
class Object;

// Up to three dice that float beside each other, each in a rhythm of its own: those that would be thrown.
class DiceGroup {
public:
    static constexpr int most = 3;

    // Below the container, instead of the former ones. They are there as soon as their model is.
    void Load(const DDice* dice, Object& container, std::function<void()> whenLoaded = {});
    void Unload();
    const DDice* Dice() const { return _dice; }                   // asked for; none when they are unloaded
    void Show(int count, bool isBlitz, bool hidesAtOnce = false); // the others shrink. For a blitz they glow
    void Swing();                                                 // each frame
    void TurnFirst(const glm::quat& turn);                        // out of the way in which it rests
    static void SwingDie(DieAsset& die, int index, const glm::quat& atRest, double time); // the first, second or third

private:
    void OnLoaded(DieAsset& loaded, Object& container);
    void Refresh(bool hidesAtOnce);
    void ShowDie(int place, bool hidesAtOnce);

    int _count = 0;
    bool _isBlitz = false;
    const DDice* _dice = nullptr;
    std::vector<Ref<DieAsset>> _dieAssets;
    std::array<bool, most> _isWanted{};    // even while it still grows or shrinks
    std::array<glm::quat, most> _atRest{}; // how each is turned
    ZorvAddressableHandle<DieAsset> _handle;
};
