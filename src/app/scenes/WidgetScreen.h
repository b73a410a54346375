/*
 * The screen takes the home state, so it opens in place of the usual home screen once Open has
 * built the interface around it.
 */
#pragma once
#include "assets/ZorvAddressable.h"
#include "ui/screens/BaseScreen.h"

// Shows every widget of the interface in every state.
class WidgetScreen final : public BaseScreen {
public:
    static void Open();
    WidgetScreen() : BaseScreen(eState::home, false) {}

    void Init() override;
    void Enter() override;
    void Step() override;

private:
    void ShowStates();
    void ShowNumbers();
    void ShowNotices();

    Ref<Object> _content;
    ZorvAddressableHandle<EmoteAsset> _emote;
    // From 1 to 12, in step with the ticker.
    int _page = 3;
    double _secondsLeft = 449;
};
