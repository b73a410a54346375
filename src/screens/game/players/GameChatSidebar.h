#pragma once
#include "match/players/SocialInfo.h"
#include "screens/game/GameModule.h"
#include <vector>

class DChatEmoji;
class DChatEmote;
class DChatMessage;
class DTranslation;
class GameChatSidebarPlayer;
class Player;

// The players beside the board, in the order of their turns; in a tall window in rows above it. One sees whose turn it
// is, who holds how many cards and who is out, and hears what they say.
class GameChatSidebar final : public GameModule {
public:
    static constexpr float WidestForRows = 1000; // less is a tall window, whose board leaves no room beside it
    static constexpr float TurnWidth = 190;      // of the entry whose turn it is

    void Open() { OpenModule(); }
    void Close() { CloseModule(); }
    void SetTurn(const Player* player);
    void SetPlayerDefeated(const Player& player);
    void OnUpdateState(); // after any change of the match
    void UpdateAIState();
    void ReloadAvatars();
    void ShowStats(); // troops and territories of everyone
    void HideStats(); // in rows they stay

    // What others say appears beside them.
    void ShowEmoji(const DChatEmoji& data, const Player& sender);
    void ShowEmote(const DChatEmote& data, const Player& sender);
    void ShowMessage(const DChatMessage& data, const Player& sender);
    void ShowAttack(const Player& sender, const Player& target, const Player& attacked);
    void ShowReaction(const DChatEmoji& data, const Player& sender);
    void ShowAlliance(AllianceAction action, const Player& sender, bool fromAutomation);
    void ShowText(std::string_view message, const Player& player, bool isPrivate, float duration);
    void Mute(); // all other players
    void Unmute();
    void Mute(const Player& player);
    void Unmute(const Player& player);

    GameChatSidebarPlayer* FindMainPlayer(const Player* player) const; // or none
    Rectangle& Container() const { return *_container; }
    bool IsInRows() const; // above the board, in a tall window
    static int ColumnsFor(int players) { return players > 4 ? 3 : 2; }

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnOpenModule() override;
    void OnCloseModule() override;
    void RectChanged() override;

private:
    void AddPlayers();
    void RemovePlayers();
    void Arrange();
    float PlateWidth(const GameChatSidebarPlayer& entry) const;
    void ArrangeColumn();
    void ArrangeRows();
    void ArrangeBubbles();
    void PlaceTurnIndicator();
    void UpdateStats();
    void SetCardSprites();
    void OnPlayerClick(GameChatSidebarPlayer& entry);
    void ShowNotice(const DTranslation& notice, const GameChatSidebarPlayer& entry);
    void CheckFirstHelp();

    Ref<Rectangle> _container, _playersContainer, _turnIndicator;
    Ref<Object> _basePlayer; // is copied for each seat
    std::vector<Ref<GameChatSidebarPlayer>> _players;
    std::vector<Ref<GameChatSidebarPlayer>> _speaking; // the oldest words first
    Ref<GameChatSidebarPlayer> _onTurn;
    Tween _helpTween;
    bool _isInRows = false, _showsStats = false;
    float _rowEntryWidth = 0;
};
