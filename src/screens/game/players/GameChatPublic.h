#pragma once
#include "engine/base/Event.h"
#include "screens/game/players/GameChatPanel.h"
#include <vector>

class DChatEmoji;
class GameChatAvatar;
class GameChatItem;
class GameChatPublicCollection;
class HoverButton;
class Image;

// What one can say to everybody: the eight pictures used last, the door to all others, and seven sentences. One press
// says it and closes the panel. Who mutes all others can't say anything either.
class GameChatPublic final : public GameChatPanel {
public:
    void Open() { GameChatPanel::Open(); }

    // For the collection, the panel's second page.
    static glm::vec2 GetEmojiPosition(int index); // three in a row
    GameChatItem& InstantiateEmoji(const DChatEmoji* data, int index, Rectangle& parent) const;
    void MovePanels(bool gotoCollection, bool isInstant);
    void ProcessEmojiClick(const GameChatItem& item);
    static void ShowEmojiFloating(std::string_view id, std::string_view message, const GameChatItem& item);

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnOpenModule() override;

private:
    std::string_view Name() const override { return "chatPublic"; }
    Selectable* FirstFocus() const override;
    void CreateEmojis();
    void CreateMessages();
    void RemoveItems();
    GameChatItem& CreateEmojiAt(const DChatEmoji* data, int index);
    void UpdateMuteState();
    void OnMuteClick();
    void OnAvatarClick();
    void OnEmojiClick(const GameChatItem& item);
    void OnMessageClick(const GameChatItem& item);
    void OnShiftEmojis(const DChatEmoji& addedEmoji);

    Ref<Rectangle> _panels, _itemsContainer;
    Ref<class Group> _panelCanvasGroup;
    Ref<GameChatAvatar> _avatar;
    Ref<HoverButton> _muteButton;
    Ref<Image> _muteIcon;
    Ref<GameChatPublicCollection> _collection;
    Ref<Rectangle> _communityHelp; // explains where sentences of the community come from
    bool _showCommunityHelp = false;
    Ref<Object> _baseEmoji, _baseEmote, _baseEmojiSlot, _baseEmojiSelect, _baseMessage; // are copied
    std::vector<Ref<GameChatItem>> _emojis, _messages;
    Ref<GameChatItem> _collectionButton;
    EventToken _shifted;
};
