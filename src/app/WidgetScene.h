#pragma once
#include "engine/Event.h"
#include "engine/Object.h"
#include <vector>

// Shows every widget of the interface in every state.
class WidgetScene : public Component {
public:
    void Created() override;
    void Step() override;

private:
    void ShowStates();
    void ShowNumbers();
    void ShowNotices();

    Ref<Object> _content;
    int _page = 3;
    double _secondsLeft = 449;
    std::vector<EventToken> _tokens;
};
