#pragma once
#include "assets/AvatarThumbnailAsset.h"
#include "assets/ZorvAddressableHandle.h"
#include "engine/base/Event.h"
#include "map/BoardLabels.h"
#include "match/GameManager.h"
#include "ui/elements/PartFinder.h"
#include <array>

class BoardCamera;
class BoardView;

// Lets AI players fight one match after the other on the board, at a pace that can be followed, and shows them on the
// sample match screen. The match ends with this object.
class WatchedMatch final : public Referable, MatchScreen, MatchMapFeedback, MatchSound {
public:
    WatchedMatch(const PartFinder& screen, BoardView& board, BoardCamera& camera);
    ~WatchedMatch() override;

    void Step(); // each frame

private:
    static constexpr int SeatCount = 4;

    bool IsCurrent() const override { return false; } // nobody's saved match is replaced by this one
    void SetTurn(Player& player) override;
    void SetPlayerDefeated(Player& player) override { Play("sfx_GameSomeoneElseIsDefeated"); }
    void SetupWinner(Player& player) override;
    void ClearInput() override { Select({}); }
    void ClearSelection() override { Select({}); }
    void Select(std::span<Territory* const> territories) override;
    void ShowLabel(Territory& territory, std::string_view text, const glm::vec4& color, double delay) override;
    void ShowExplosion(Territory& territory, const glm::vec4& color, bool isBig) override;
    void Play(std::string_view cue) override;

    void Begin();
    static GameManager::Seats NewSeats();
    void ShowMatch(const GameControl& game);
    void ShowLand(const Territory& territory, const Player* onTurn);
    void ShowSeat(int place, bool isOnTurn);
    void ShowTurn(const Player& player, GameControl::eMode mode);
    void ShowHand(const Player& player);
    // The last place is that of the player on turn.
    void ShowAvatar(int place, Object& face, const Player& player);

    const PartFinder& _screen; // which owns this
    Ref<BoardView> _board;
    Ref<BoardCamera> _camera;
    Ref<BoardLabels> _labels;
    Ref<Rectangle> _timeLeft;
    std::vector<glm::vec4> _ground; // the colours of the territories, by their ids
    const Player* _onTurn = nullptr;
    std::array<ZorvAddressableHandle<AvatarThumbnailAsset>, SeatCount + 1> _avatars;
    bool _isChanged = false; // since the last frame
    std::vector<EventToken> _tokens;
};
