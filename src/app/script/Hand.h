#pragma once
#include "app/script/FrameMeter.h"
#include "engine/base/Clock.h"
#include "engine/controls/Input.h"
#include <functional>
#include <glm/glm.hpp>
#include <optional>
#include <string>

// The hand of a player whom the program plays itself: it presses, and frames pass meanwhile. Without a server the
// clocks go in even steps, so each run sees the same; with one they go in true time.
class Hand {
public:
    Hand();

    void Step();               // a frame, when it is due
    void Frame(double length); // one at once, in seconds
    void Wait(double seconds);
    void SetSpeed(double speed); // the clocks go so many times as fast, or slower, down to 0.1

    void Send(Input::Report report); // and wait until the game has read it
    void Point(glm::vec2 pixel) { Send({Input::Report::Kind::PointerMoved, pixel}); }
    void Click(); // where the pointer is
    void Drag(glm::vec2 from, glm::vec2 by);
    void Press(KeyCode key);
    void Write(const std::string& text) { Send({Input::Report::Kind::Text, {}, 0, false, false, text}); }

    // Whoever started several games hears the line, and answers one when it is done. The game goes on meanwhile.
    std::string Ask(const std::string& line);

    const bool isLive;                // in true time
    std::optional<FrameMeter> meter;  // while frames are measured
    std::function<void()> afterFrame; // for whoever watches

private:
    double _speed = 1;
    Stopwatch _sinceStep;
};
