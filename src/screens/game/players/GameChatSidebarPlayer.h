#pragma once
#include "engine/base/Event.h"
#include "match/players/SocialInfo.h"
#include "ui/elements/UIComponent.h"

class GameChatAvatar;
class GameChatSidebarPlayerBubble;
class GameChatSidebarPlayerStats;
class Label;
class Player;

// A player's place in the column beside the board: face, colour, what the player says and how strong the player is.
class GameChatSidebarPlayer final : public UIComponent {
public:
    Event<GameChatSidebarPlayer&> OnClick;

    void Initialize(Player& player);
    void OnUpdateState(); // after any change of the match
    void UpdateDefeated();
    // What this player did about one. Who talks to the player just now needs no sign of news.
    void ShowAlliance(AllianceAction action, bool fromAutomation, bool isPartner);
    void Refresh();           // the bubble fits what it says
    void MakeRoomForBubble(); // the numbers fade below one that stands beside the face

    ::Player* Player() const { return _player.Get(); }
    GameChatAvatar& Avatar() const { return *_avatar; }
    GameChatSidebarPlayerBubble& Bubble() const { return *_bubble; }
    GameChatSidebarPlayerStats& Stats() const { return *_stats; }

    void Read(const LayoutNode& settings) override;
    void Step() override;

private:
    void OnAvatarClick();
    void UpdateYouState();
    void UpdateAllianceState();

    bool _isDefeated = false;
    Ref<GameChatAvatar> _avatar;
    Ref<GameChatSidebarPlayerBubble> _bubble;
    Ref<GameChatSidebarPlayerStats> _stats;
    Ref<Graphic> _coloredBackgroundLeft, _coloredBackgroundRight;
    Ref<Object> _debugContainer; // in development builds
    Ref<Label> _debugTimeText;
    Ref<::Player> _player;
};
