#pragma once
#include "app/random/Findings.h"
#include "app/random/LeavingCheck.h"
#include "app/random/MatchScreenCheck.h"
#include "app/random/NumbersCheck.h"
#include "app/random/Referee.h"
#include "app/random/WaysCheck.h"
#include "engine/controls/KeyCode.h"
#include <glm/glm.hpp>
#include <map>
#include <random>
#include <string>
#include <vector>

class Hand;
class Selectable;
class Territory;

// Presses at random on whatever can be pressed, by mouse, keys or remote: once, twice, or while something still opens.
// Lets the time run out and the machine sleep, and breaks the line to the server where there is one. What must always
// hold meanwhile know the checks. The same seed plays the same again, but for what a server answers in its own time.
class RandomPlayer {
public:
    enum class Wish { any, win }; // who wants to win begins at the beginning of a match and plays to its end
    RandomPlayer(Hand& hand, const std::string& seed, Wish wish); // any word
    ~RandomPlayer();

    void Play(int presses); // throws at the end when something broke

private:
    void Press();
    void Rest(); // until nothing moves, and look whether all is well

    // Each is one thing that players do; false where it can't be done now.
    bool AnswerQuestion();
    bool ChooseMatch(); // where the command line describes one, or leaves the choice
    bool PlayOn();
    bool PressNamed(std::string_view name); // or the end of its path
    bool PressLand();
    bool PressControl();
    bool PressKey(); // as a remote does, too
    bool PressAnywhere();
    bool Drag();
    bool TurnWheel();
    bool Sleep();
    bool LetTimeRunOut();
    bool BreakLine(); // the player goes on meanwhile

    void MendLine();
    void ComeBack();    // into the match, once the line is mended
    void WaitForTurn(); // not always to its end
    bool IsOut() const; // of the one match that there is with others

    void PressOn(const Selectable& control, const std::string& what); // a remote steers there
    bool PressOn(const Territory& land);
    bool StopTalking(); // to others in the match
    void Arrow(KeyCode key);
    void ClickAt(glm::vec2 pixel, const std::string& what);          // now and then twice
    int Roll(int sides) { return int(_random() % unsigned(sides)); } // from 0
    bool OneIn(int sides) { return Roll(sides) == 0; }
    double Pause(); // most are short: players press while something still opens
    glm::vec2 AnyPixel();

    Hand& _hand;
    const bool _isWithOthers, _wantsToWin;
    std::mt19937 _random;
    const int _zeal;                     // to win: so many presses of a hundred go on with the turn
    const int _haste;                    // after so many presses of a hundred the time is up, or the machine sleeps
    const bool _hasWeakLine;             // to the server
    std::map<std::string, int> _pressed; // how often each control was, by its path
    std::string _broken;                 // "line" or "server"
    double _brokenUntil = 0;
    Findings _findings;
    Referee _referee;
    MatchScreenCheck _matchScreen;
    NumbersCheck _numbers;
    WaysCheck _ways;
    LeavingCheck _leaving;
};
