#pragma once
#include "engine/controls/Selectable.h"
#include "screens/game/GameModule.h"

// A panel to talk, beside the players or in a tall window below them. It comes out from under them and goes back there;
// meanwhile the buttons at the top make room.
class GameChatPanel : public GameModule {
public:
    static constexpr float left = 212, right = 632; // where it stands beside the players

    bool IsOpen() const { return _isOpen; } // not any more while it goes
    void Close(std::function<void()> onClosed = {});
    Rectangle& Container() const { return *_container; } // what slides

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

protected:
    void Open();
    virtual std::string_view Name() const = 0;  // for analytics
    virtual Selectable* FirstFocus() const = 0; // on TVs

private:
    void Arrange();
    void MakeRoom(bool isOpen);
    void Raise(bool isOpen);
    void TakeFocus(); // on TVs
    void GiveFocusBack();

    Ref<Rectangle> _place;
    Ref<Selectable> _focusBefore;
    glm::vec2 _arrangedFor{0};                        // the window's size
    std::vector<std::pair<Ref<Object>, int>> _raised; // with their usual places among the screen's parts
    Ref<Rectangle> _container;
    std::function<void()> _onClosed;
    bool _isOpen = false;
};
