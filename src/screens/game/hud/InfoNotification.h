#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Tween.h"
#include "match/turns/GameControl.h"
#include "ui/elements/UIComponent.h"

class Ticker;

// The line at the top edge that tells what can be done in the present phase. It comes in when it is the player's turn;
// several hints take turns, by themselves or by a tap.
class InfoNotification final : public UIComponent {
public:
    using Infos = std::vector<std::string>;

    void Initialize();
    void ShowInfoNotification();
    void HideInfoNotification();
    void OnUpdateState();
    void SetInfos(const Infos& infos);
    void IncrementIndex();

    void Step() override;

private:
    static constexpr float displayInterval = 8;
    using eMode = GameControl::eMode;
    void Slide(float y);

    bool _infoEnabled = false;
    Infos _displayInfo;
    double _displayTimer = 0;
    Tween _slide;
    std::optional<eMode> _currentInfoMode;
    std::size_t _index = 0;
    Ref<Ticker> _infoTicker;
    EventToken _clicked;
};
