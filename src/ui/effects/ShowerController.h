#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Tween.h"
#include "ui/screens/BaseModule.h"

class OverlayAnimatedCurrency;

// Lets gems or coins fly from one place to another: they burst out, gather and arrive one after the other.
class ShowerController final : public BaseModule {
public:
    using Arrived = std::function<void(float share)>; // of the whole shower, for each that arrives

    // Whoever blocks input does so until the last one is out.
    void StartShower(int objectCount, const Rectangle& start, const Rectangle& end, bool blockInput, Arrived arrived);
    void StartShower(int objectCount, glm::vec2 start, glm::vec2 end, bool blockInput, Arrived arrived);
    void InteruptShower();

    Event<> OnInterrupted;

    void Read(const LayoutNode& settings) override;
    void Created() override;

private:
    static constexpr int INITIAL_INSTANTIATED_COUNT = 20, MAX_OBJECT_COUNT = 60;
    struct Flight {
        int place, count; // from 1
        glm::vec2 start, end;
    };
    OverlayAnimatedCurrency& FreeIcon();
    OverlayAnimatedCurrency& NewIcon();
    Tween Fly(OverlayAnimatedCurrency& icon, const Flight& flight, const Arrived& arrived);

    Ref<OverlayAnimatedCurrency> _currencyPrefab;
    Ref<Graphic> _inputBlocker;
    float TIME_TO_FLY = 1.1f;
    glm::vec2 _circle{150, 200}; // how far they burst out
    Fresh<std::vector<Ref<OverlayAnimatedCurrency>>> _currencyObjects;
};
