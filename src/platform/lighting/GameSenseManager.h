#pragma once
#include "engine/scene/Tween.h"
#include "platform/services/GameSenseClient.h"
#include <array>

class Player;

// Lights what the player has on the desk: the keyboard is a small picture of the board, over which battles sweep, the
// mouse has the colour of whoever is on turn, the headset that of the player here. Without such a program nothing is
// looked at.
class GameSenseManager {
public:
    using Color = GameSenseClient::Color;
    static constexpr int columns = 22, rows = 6; // of keys; the first is at the upper left
    using Bitmap = std::array<Color, columns * rows>;
    enum class KeyboardAnimMode { Normal = 0, BattleStart = 1, BattleComplete = 2, BattleAttack = 3 };

    static void Init(); // once, on desktops
    static void DeregisterGame();

    static void BindGameEvents();   // the match is shown
    static void DisableEvents();    // and left
    static void UpdateStaticGame(); // after whatever has changed in it

    static void SetBattleStartAnimation(Player& leftPlayer, Player& rightPlayer);
    static void SetBattleAttackAnimation(bool isWinnerLeft);   // after a roll of the dice
    static void SetBattleCompleteAnimation(bool isWinnerLeft); // after a blitz
    static void ResetAnimation();
    static KeyboardAnimMode KeyboardMode() { return _keyboardMode; }

    // For developers: what lights up, without a match.
    static void BindTestEvents();
    static void TestKeyboardEvent(); // keys of any colours
    static void TestMouseEvent();    // the players' colours, one a second
    static void TestEarcupsEvent();  // the same
    static void RemoveEvents();      // those of matches, too

private:
    static void UpdateGameMap();
    static void UpdateActivePlayer();
    static void UpdateOwnPlayer();
    static Bitmap BoardPicture();
    static void ShowBattle(Bitmap& picture);
    static void StopKeyboardAnimation();
    static void Animate(KeyboardAnimMode mode, double seconds);
    static void SendTestColor(std::string_view event, int index);

    static inline bool _isInitialized = false, _isEnabled = false;
    static inline KeyboardAnimMode _keyboardMode = KeyboardAnimMode::Normal;
    static inline float _keyboardAnimProgress = 0;
    static inline Tween _keyboardAnimTween, _firstUpdate, _nextTestColor;
    static inline Color _keyboardLeftColor, _keyboardRightColor; // of the last battle
    static inline bool _keyboardIsWinnerLeft = false;
    static inline Bitmap _lastGameMapBitmap; // as it was sent
};
