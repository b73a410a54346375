#pragma once
#include "screens/game/players/GameChatPanel.h"
#include <vector>

class CountryFlag;
class DepressButtonAlliance;
class DChatReaction;
class GameChatAvatar;
class GameChatItem;
class Group;
class HoverButton;
class Image;
class Label;
class Player;
class VerifiedBadge;

// Talks to one other player: who it is, muting and reporting them, the alliance with them, and what only allies say to
// each other.
class GameChatPrivate final : public GameChatPanel {
public:
    void Open(::Player& player);
    ::Player* Player() const { return _player.Get(); } // none while it is closed
    void UpdateAllianceState();                        // after any change of the match
    void UpdateAIState();                              // the same
    void ReloadAvatars();

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnCloseModule() override;

private:
    std::string_view Name() const override { return "chatPrivate"; }
    Selectable* FirstFocus() const override;
    void CreatePlayers();
    void RemovePlayers();
    void ShowAllianceArea(const struct SocialInfo& info);
    void UpdateMuteState();
    void OnAllianceClick();
    void OnAnswerClick(bool isAccepted);
    void OnMuteClick();
    void OnProfileClick();
    void OnReportClick();
    void OnReactionClick(const GameChatItem& item);
    void OnPlayerClick(const GameChatAvatar& avatar);
    ::Player* Own() const; // none when there is nobody to talk to

    Ref<::Player> _player;
    Ref<GameChatAvatar> _avatar;
    Ref<CountryFlag> _country;
    Ref<Label> _nameLabel, _allianceStateLabel;
    Ref<VerifiedBadge> _verifiedBadge;
    Ref<HoverButton> _muteButton, _acceptAllianceButton, _rejectAllianceButton;
    Ref<Image> _muteIcon;
    Ref<DepressButtonAlliance> _allianceButton;
    std::vector<Ref<GameChatItem>> _reactions;
    Ref<Group> _attackGroup; // whom the ally could attack
    Ref<Rectangle> _playersContainer;
    Ref<Object> _basePlayer;
    std::vector<Ref<GameChatAvatar>> _players;
    float _fullHeight = 0; // with two rows of them
};
