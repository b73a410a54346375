#pragma once
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include "store/ads/ZorvAds.h"
#include "ui/screens/BaseScreen.h"

class Label;

// Stands between a press and where it leads while an ad is due: it counts down, shows the ad and goes on, whatever came
// of it. Nobody can leave it before.
class AdScreen final : public BaseScreen {
public:
    AdScreen() : BaseScreen(eState::ad, false) {}

    // To another screen, past an ad if one is due.
    static void Lead(ZorvAds::AdPlacement placement, eState nextScreen);
    void SetAd(ZorvAds::AdPlacement placement, eState nextScreen); // unkown: back

    void Init() override;
    void Enter() override;
    void OnBackKeyPressed() override {}
    void OnBackButtonPressed() override {}

private:
    void UpdateTitle(int seconds);
    Routine Countdown();
    void AnimateBar();
    void ShowAd();
    void OnAdWatched();

    ZorvAds::AdPlacement _placement = ZorvAds::AdPlacement::None;
    eState _nextScreen = eState::unkown;
    Ref<Label> _titleLabel;
    Ref<Rectangle> _bar;
    RoutineHandle _countdownRoutine;
};
