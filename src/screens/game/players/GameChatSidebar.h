#pragma once
#include "network/talk/TalkHost.h"
#include "screens/game/GameModule.h"
#include <vector>

class DTranslation;
class GameChatSidebarPlayer;

// The players beside the board, in the order of their turns; in a tall window in rows above it. One sees whose turn it
// is, who holds how many cards and who is out, and hears what they say. A press on a face opens the panel to talk to
// everybody, or to that player.
class GameChatSidebar final : public GameModule, public TalkHost {
public:
    using GameModule::Get;                       // its parts
    static constexpr float widestForRows = 1000; // less is a tall window, whose board leaves no room beside it
    static constexpr float turnWidth = 190;      // of the entry whose turn it is

    void Open() { OpenModule(); }
    void Close() { CloseModule(); }
    void SetTurn(const Player* player);
    void SetPlayerDefeated(const Player& player);
    void OnUpdateState(); // after any change of the match
    void ReloadAvatars();
    void ShowStats();   // troops and territories of everyone
    void HideStats();   // in rows they stay
    void UpdateStats(); // a panel to talk takes their room

    // What others say appears beside them.
    void ShowEmoji(const DChatEmoji& data, const Player& sender) override;
    void ShowEmote(const DChatEmote& data, const Player& sender) override;
    void ShowMessage(const DChatMessage& data, const Player& sender) override;
    void ShowAttack(const Player& sender, const Player& target, const Player& attacked) override;
    void ShowReaction(const DChatEmoji& data, const Player& sender) override;
    void ShowAlliance(AllianceAction action, const Player& sender, bool fromAutomation) override;
    void ShowText(std::string_view message, const Player& player, bool isPrivate, float duration) override;
    void OnAlliancesChanged() override;
    void SetPartner(const Player* partner); // who is talked to just now, or none
    void Mute();                            // all other players
    void Unmute();
    void Mute(const Player& player);
    void Unmute(const Player& player);

    GameChatSidebarPlayer* FindMainPlayer(const Player* player) const; // or none
    Rectangle& Container() const { return *_container; }
    bool IsInRows() const;                 // above the board, in a tall window
    bool Covers(const Rect& pixels) const; // a part of that place in the window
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
    void SetCardSprites();
    void OnPlayerClick(GameChatSidebarPlayer& entry);
    void TalkTo(GameChatSidebarPlayer& entry);
    void ShowNotice(const DTranslation& notice, const GameChatSidebarPlayer& entry);
    void CheckFirstHelp();

    Ref<Rectangle> _container, _playersContainer, _turnIndicator;
    Ref<Object> _basePlayer; // is copied for each seat
    std::vector<Ref<GameChatSidebarPlayer>> _players;
    std::vector<Ref<GameChatSidebarPlayer>> _speaking; // the oldest words first
    Ref<GameChatSidebarPlayer> _onTurn;
    Ref<const Player> _partner;
    Tween _helpTween;
    bool _isInRows = false, _showsStats = false;
    float _rowEntryWidth = 0;
};
