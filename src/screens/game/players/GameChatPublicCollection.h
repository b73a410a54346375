#pragma once
#include "ui/elements/UIComponent.h"
#include <vector>

class DChatEmoji;
class GameChatItem;
class GameChatPublic;
class HoverButton;
class Label;
class ScrollView;

// The second page of the panel for everybody: all pictures that the player has, and below them, grey, those to be had.
class GameChatPublicCollection final : public UIComponent {
public:
    void Initialize(GameChatPublic& panel); // once
    void Enter();
    void Exit();
    void ShiftEmojis(const DChatEmoji& addedEmoji); // it was used just now
    void ResetScroller();                           // to the top
    const std::vector<Ref<GameChatItem>>& Available() const { return _available; }
    const std::vector<Ref<GameChatItem>>& Locked() const { return _locked; }
    GameChatItem* GetAvailableEmoji(const DChatEmoji& data) const; // or none

private:
    void CreateAvailable();
    void CreateLocked();
    void OnItemClick(const GameChatItem& item) const;

    GameChatPublic* _panel = nullptr;
    Ref<HoverButton> _backButton;
    Ref<ScrollView> _scroller;
    Ref<Rectangle> _container, _itemsContainer, _lockedItemsContainer;
    Ref<Label> _collectedLabel;
    std::vector<Ref<GameChatItem>> _available, _locked;
};
