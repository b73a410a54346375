#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Tween.h"
#include "match/turns/GameControl.h"
#include "screens/game/GameModule.h"
#include "screens/game/announcements/GameAnnouncementBase.h"
#include "screens/game/announcements/GameAnnouncementQueue.h"

class Graphic;
class Label;
class GameAnnouncementCharacter;

// Tells the players in the middle of the screen what just happened, one thing after the other. The match stands still
// meanwhile.
class GameAnnouncement final : public GameModule {
public:
    using eType = GameAnnouncementCall::eType;

    // Shows it, or lets it wait. While a popup, the settings or the cards are open it is dropped; but a match always
    // begins with its greeting, who takes the device over is always asked to, and that a player is out is told after
    // the popup.
    void Open(GameAnnouncementCall call);
    void OpenPhase(Player& player, GameControl::eMode phase);
    void AddQueue(GameAnnouncementCall call); // waits for CheckQueue
    bool CheckQueue();                        // shows the next one if it may; true when it did
    void Freeze() { _queue.isFrozen = true; }
    void Unfreeze();
    void Reset(); // the match is over

    bool IsCall(eType type) const { return _activeCall && _activeCall->type == type; } // it is being shown
    bool HasCall(eType type) const { return IsCall(type) || _queue.Has(type); }
    bool HasAny() const { return _activeCall || _queue.Count(); }
    int QueueCount() const { return _queue.Count(); }
    const GameAnnouncementCall* CurrentCall() const { return _queue.First(); } // that waits longest, or none
    const GameAnnouncementCall* ActiveCall() const { return _activeCall ? &*_activeCall : nullptr; } // shown, or none
    static bool IsBoardSecret(); // on a shared device in the fog, nobody may see the land of another
    GameControl::eMode LastPhase() const { return _lastPhase; }

    void OnNextPressed(); // the overlay's button

    // For its views.
    void SetupTitle(std::string_view text);
    void SetupDescription(std::string_view text);
    void SetupTooltip(std::string_view text);
    void SetBackdrop(float alpha);
    void SetGlow(bool isShown);
    bool IsOverPlayers() const; // its texts, in a tall window
    void HideBoard();           // it isn't for whoever sees the screen next
    void OnClose();             // what is shown is over
    GameAnnouncementCharacter& Character() const { return *_character; }

    void Init() override;
    void Exit() override;
    void OnUpdate() override;
    void OnOpenTray() override;
    void OnCloseTray() override;

private:
    void Process(GameAnnouncementCall call);
    void KeepBoardSecret();
    GameAnnouncementBase& View() const; // of what is shown
    void OnTap();
    void SetTakesClicks(bool takes); // from the board
    void HoldFocus();                // on the Next button

    GameAnnouncementQueue _queue;
    std::optional<GameAnnouncementCall> _activeCall; // that is being shown
    GameControl::eMode _lastPhase = GameControl::eMode::deploy;
    Tween _autoClose, _nextCheck, _titleMove, _titleFade;
    std::vector<Ref<GameAnnouncementBase>> _views; // one for each type
    Ref<GameAnnouncementBase> _playerTurn;         // comes with reinforcements
    Ref<GameAnnouncementCharacter> _character;
    Ref<Graphic> _background;
    Ref<Object> _glow;
    Ref<Label> _title, _description, _tooltip;
    EventToken _tapped, _popupClosed;
};
