#pragma once
#include "app/script/Hand.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include <string>
#include <vector>

// Plays the program like a player who follows a list, one line each:
//
//   splash            first line only: the program's start is played, too; else everything begins at home
//   click PATH        an active object's middle; "tray/attack" is an attack somewhere below a tray
//                     and "Player_2" a Player 2
//   drag PATH X Y     from its middle, by so many pixels
//   wheel PATH N      by so many notches over it, up is positive
//   scroll PATH       its list to where it is seen
//   key NAME          Escape, Return, Up, A…
//   steer PATH        by arrows, until it has the focus
//   reach             fails when arrows can't get to something that the pointer could press
//   write TEXT        into the field that has the focus; {friend 12} is the friend ID of Able Acorn 12
//   point PATH        only moves the pointer there
//   size WIDTH HEIGHT of the window
//   wait SECONDS
//   watch SECONDS PATH as wait, but all is drawn, and the log tells how long frames took; ends when PATH is there
//   measure TITLE     all is drawn from here to the next such line, which tells in the log how long frames took
//   hear FILE         a sound that has begun since the last such line
//   shot FILE.png
//   show LAYOUT       puts a layout before what is seen, to look at it; with "above" before title and buttons, too
//   hide PATH
//   expect PATH TEXT  the text that is seen there, of a switch "on" or "off"; without TEXT, that it is there at all
//   tell              writes into the log what is open and has the focus, all texts, and how the match stands
//   random SEED N     N presses on whatever can be pressed; fails when something broke meanwhile (tests/random)
//   win SEED N        the same, but by somebody who plays matches from their beginning to their end
//   try LINE          any of these; it is passed over when what it needs isn't there
//   repeat            what follows is played again and again,
//   until PATH        until this is seen
//
// Land is a PATH too: its name after an @, with _ for blanks, as in "click @North_Africa" or "drag @Brazil 200 0".
// "@own" is the strongest land that glows and belongs to the player on turn, "@other" the weakest one that doesn't, so
// that a script can play any match; neither is selected yet. "expect @Brazil 3" counts the units there.
//
// What a popup lies on can't be clicked, nor anything while a spinner takes all clicks.
//
// "?7" is the seventh control that can be clicked just now, counted round and round, and "@?7" the seventh land, so
// that a script can click about without a plan.
//
// Nobody means what took the place of a button pressed less than 0.35 s ago, so wait before it is pressed, too.
//
// The clocks go in even steps, so each run sees the same. What isn't as expected ends it.
//
// With a server the clocks go in true time, but a frame counts a tenth of a second at most, so that "wait 1" sees ten
// of them on the slowest machine: fast clocks go only as fast as it can. Whoever clicks waits until the PATH is there
// and no screen is just coming. There are lines for several games at once (tests/together):
//
//   await PATH TEXT   until it is seen there, two minutes at most; in PATH and TEXT as for expect
//   meet PLACE        until all scripts have come there that go on
//   agree PLACE       the same, and until all see the same match: players, land, whose turn it is
//   note PATH         what is seen there; "write {noted}" writes it in any of the games
//   line off|on       cuts this game's connection, or mends it
//   line deaf         what it says still arrives, but no answer, until the line is off or on
//   server off|on     ends the server that all of them play on, or starts it again
//   kill              ends this game at once; "start" as a later line brings it back
//   speed NUMBER      its clocks go so many times as fast from here on, or slower, down to 0.1; not the server's, so
//                     news of friends come late
//
// Comments can say what has to be there before all begins:
//
//   # account: 12     this game is signed in as Able Acorn 12, whose age is known; others get an account by themselves
//   # gems: 500       that account has so many more
//   # things: 73      the store has so many single ones, whatever the week, and none is cheaper
//   # community: Hey! a sentence that the community gives to all players
//   # sample          the server is full of invented players, some of them friends of each new account
//   # options: --seats person,easy   of the program
//   # longest: 3600   seconds that the games may take together; 600 unless a script says so
class Script {
public:
    explicit Script(const std::string& file); // throws when it can't be read
    void Play();                              // to its end; throws when something isn't as expected

private:
    struct Line {
        int number;
        std::string command, path, rest;
    };
    void SitThroughSplash() const;
    void Play(const Line& line);
    std::size_t BeginOfRepeated(std::size_t end) const;
    void Try(const Line& line);
    void Do(const Line& line);
    static Line Read(int number, const std::string& text); // without a command, where nothing is to be done
    void Await(const Line& line);
    void Agree(const Line& line);
    void Expect(const Line& line) const;
    glm::vec2 PointAt(const std::string& path);
    void OnHeard(std::string_view file); // a sound that nobody made ends the script
    static void Tell();
    static void Reach();
    void Watch(double seconds, const std::string& until);
    void Measure(const std::string& title);
    void Show() const; // draws, until sprites and texts are final

    std::string _file;
    Hand _hand;
    std::vector<Line> _lines;
    std::vector<std::string> _heard;
    std::string _missing;   // the file of a sound that isn't there
    std::string _measured;  // what they show
    bool _isTrying = false; // what may be absent
};
