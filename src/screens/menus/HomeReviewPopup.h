#pragma once
#include "backend/Zorv.h"
#include "ui/screens/BaseModule.h"

class Button;
class Group;
class Label;

// Asks who has just won to rate the game in the store of the device. Desktops are never asked.
class HomeReviewPopup final : public BaseModule {
public:
    static bool IsDue(int gamesCompleted); // after a victory

    void Open(std::function<void()> closeCallback);
    void Close(bool animate);
    bool isOpen() const { return _isOpen; }

    void Init() override;

private:
    void OnReviewClick();
    static void AskAndroid(const std::string& store); // which has a question of its own
    static void Answer(Zorv::ReviewStateType state);
    void OnCloseComplete();

    std::function<void()> OnClose;
    bool _isOpen = false;
    Ref<Graphic> _overlay;
    Ref<Object> _container;
    Ref<Button> _reviewButton;
    Ref<Label> _title, _message;
};
