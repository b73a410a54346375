/*
 * Reads a list of commands and carries them out in turn through a Hand, which lets frames pass
 * while it presses. The constructor splits the file into lines; Play sits through the start,
 * passes each line on to Do, and jumps back where an until isn't met yet. Failures travel as
 * exceptions: Try passes over what is absent, Await tries again, and what gets as far as
 * Play(const Line&) ends the run with the file and the line's number. Sounds come in through a
 * callback while frames pass, so a missing one is only noted there and fails the line afterwards.
 */
#include "app/script/Script.h"
#include "app/Preloader.h"
#include "app/random/RandomPlayer.h"
#include "app/script/Arrows.h"
#include "app/script/ScriptPath.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/sound/Sfx.h"
#include "core/values/StringUtil.h"
#include "engine/base/CommandLine.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "engine/base/Rect.h"
#include "engine/base/Worker.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/Toggle.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Resources.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchRelay.h"
#include "match/state/GameState.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <poll.h>
#include <sstream>
#include <stdexcept>
#include <thread>
#include <unistd.h>

namespace {
constexpr double frameTime = 1.0 / 60;
constexpr double longestWait = 120; // true seconds

constexpr std::pair<std::string_view, KeyCode> namedKeys[] = {
    {"Escape", KeyCode::Escape}, {"Return", KeyCode::Return},       {"Tab", KeyCode::Tab},
    {"Space", KeyCode::Space},   {"Backspace", KeyCode::Backspace}, {"Delete", KeyCode::Delete},
    {"Left", KeyCode::Left},     {"Right", KeyCode::Right},         {"Up", KeyCode::Up},
    {"Down", KeyCode::Down},     {"Home", KeyCode::Home},           {"End", KeyCode::End},
    {"PageUp", KeyCode::PageUp}, {"PageDown", KeyCode::PageDown},   {"Menu", KeyCode::Menu},
    {"F12", KeyCode::F12},
};

// Letters and digits are reckoned from A and Digit0, so their key codes have to stand in a row:
// "C" is A + 2. Small letters aren't taken, and longer names must match the table exactly.
KeyCode KeyNamed(std::string_view name)
{
    if (name.size() == 1 && name[0] >= 'A' && name[0] <= 'Z') return KeyCode(int(KeyCode::A) + name[0] - 'A');
    if (name.size() == 1 && name[0] >= '0' && name[0] <= '9') return KeyCode(int(KeyCode::Digit0) + name[0] - '0');
    for (const auto& [known, key] : namedKeys)
        if (known == name) return key;
    throw std::invalid_argument("there is no key " + std::string(name));
}

// Throws rather than give 0, so that "wait x" ends the script instead of not waiting at all. Try
// doesn't pass over this error, as it isn't an Absent.
double Number(const std::string& text)
{
    std::optional<double> number = NumberText::ReadDouble(text);
    if (!number) throw std::invalid_argument("\"" + text + "\" is no number");
    return *number;
}
} // namespace

Script::Script(const std::string& file) : _file(file)
{
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error("The script " + file + " can't be read");
    std::string text;
    // Blank lines and comments count as well, so that the number in a failure is the one an editor
    // shows. Read gives them an empty command, and they are dropped here.
    for (int number = 1; std::getline(stream, text); ++number)
        if (Line line = Read(number, text); !line.command.empty()) _lines.push_back(std::move(line));
}

Script::Line Script::Read(int number, const std::string& text)
{
    std::istringstream words(text);
    Line line{number, {}, {}, {}};
    if (!(words >> line.command) || line.command[0] == '#') return {};
    // Only the first two words are split off; the rest keeps its blanks, those at the line's end
    // too. "expect menu/title New game" has the path "menu/title" and the rest "New game". A
    // command alone leaves both empty.
    words >> line.path >> std::ws;
    std::getline(words, line.rest);
    return line;
}

void Script::Play()
{
    // Listens before the splash, so that a first "hear" can ask for a sound of the start, and a
    // sound missing there fails the first line.
    const EventToken sounds = Sfx::Heard.Add([this](std::string_view file) { OnHeard(file); });
    // Drawing stays off until Show or Measure turns it on.
    Graphics::SetDrawing(false);
    SitThroughSplash();
    for (std::size_t i = 0; i < _lines.size(); ++i) {
        Play(_lines[i]);
        if (_lines[i].command == "until" && !ScriptPath::IsThere(_lines[i].path)) i = BeginOfRepeated(i);
    }
}

void Script::Play(const Line& line)
{
    FinishBackground(); // what was loaded arrives with the next step
    try {
        Do(line);
        // Looked at after the line, since OnHeard is called from within its frames. This also
        // catches a sound missing during a try, which would otherwise pass unnoticed. The note is
        // never taken back, as it ends the script.
        if (!_missing.empty()) throw std::runtime_error("there is no sound " + _missing);
    } catch (const std::exception& failure) {
        const std::string reason = _file + ":" + std::to_string(line.number) + ": " + failure.what();
        // Logs the state before the exception leaves, while the screen and the match still stand
        // as they did at the failure.
        Tell();
        throw std::runtime_error(reason);
    }
}

// Goes back from the until to the nearest repeat, so loops may follow each other but not lie
// within one another: an outer until would stop at the inner repeat. Without any repeat it ends at
// 0.
std::size_t Script::BeginOfRepeated(std::size_t end) const
{
    while (end > 0 && _lines[end].command != "repeat") --end;
    return end;
}

void Script::Await(const Line& line)
{
    // Tries before the first step, so what is already there costs no frame. Whatever Expect throws
    // counts as not yet, even a number that can't be read; once the time is over the latest
    // failure goes on unchanged and says what was still wrong.
    for (const Stopwatch watch;; _hand.Step()) {
        try {
            return Expect(line);
        } catch (const std::exception&) {
            if (watch.Seconds() > longestWait) throw;
        }
    }
}

// The match as all its devices should know it: without the times, the count of its messages and what only whoever is on
// turn has to do. Once it has ended its phase is of no account. None for who has left, or was beaten before the line
// broke.
static std::string DescribeMatch()
{
    using enum eGameStateVariable;
    const bool isOut = !MatchHost::Relay().IsJoined() && !Settings::IsLastOnlineGameValid();
    if (!GameManager::game() || isOut) return {};
    std::string match = GameManager::hasEnded ? " ended" : "";
    for (const std::string& section : {GameState::players(), GameManager::hasEnded ? "" : GameState::selection()})
        for (std::string_view package : StringUtil::SplitAt(section, GameState::splitKeyPackage)) {
            const auto isOf = [package](eGameStateVariable key) {
                return package.starts_with(GameState::GetVariable(key));
            };
            // Packages are told apart by how they begin. Whatever else differs between devices by
            // its nature has to be left out here as well, or their descriptions never become equal
            // and agree doesn't end.
            const bool isOwn = isOf(players_stats_timePlayed) || isOf(players_stats_turnTimeElapsed) ||
                               isOf(players_isForcedTradeCards) || package.starts_with("[50");
            if (!isOwn) match += fmt::format(" {}", package);
        }
    return match;
}

void Script::Agree(const Line& line)
{
    constexpr double pause = 0.2, usual = 60;
    pollfd answer{STDIN_FILENO, POLLIN, 0};
    bool isTold = false;
    // Says the place and the match anew about every 0.2 s, since the match may change while the
    // others catch up, and lets frames pass in between so that their news can arrive. There is no
    // limit to this wait; after a minute the state is logged, once.
    for (const Stopwatch waiting; poll(&answer, 1, 0) == 0;) {
        if (waiting.Seconds() > usual && !std::exchange(isTold, true)) Tell(); // why it sees another match
        std::printf("agree %s%s\n", line.path.c_str(), DescribeMatch().c_str());
        // Output to a pipe is held back in a buffer; without the flush the other end might wait
        // for a line that was already printed.
        std::fflush(stdout);
        for (const Stopwatch watch; watch.Seconds() < pause && poll(&answer, 1, 0) == 0;) _hand.Step();
    }
    char end = 0;
    // Takes a single byte, so the answer has to be just that, such as a bare newline: more would
    // be read as the beginning of the next answer. A closed input also ends the loop above, but
    // then read gives 0 and the script fails.
    if (read(STDIN_FILENO, &end, 1) != 1) throw std::runtime_error("nobody answers");
}

void Script::SitThroughSplash() const
{
    // Such a script plays the start with its own lines, so no frame may pass before them.
    if (!_lines.empty() && _lines.front().command == "splash") return;
    constexpr double longest = 90;
    const double start = Clock::Real(); // a layout with a mistake keeps it there
    do {
        FinishBackground();
        // Steps the loop directly, not through _hand, so neither true time nor a meter plays a
        // part, and the start goes as fast as the machine can.
        Loop::Step(frameTime);
        if (Clock::Real() - start > longest) throw std::runtime_error("the game doesn't get past its splash");
    } while (Preloader::IsOpen());
}

void Script::OnHeard(std::string_view file)
{
    const auto isIn = [&](const char* folder) {
        return std::filesystem::exists(fmt::format("{}/{}/{}.flac", Resources::Root(), folder, file));
    };
    // Doesn't throw here, in the midst of a frame, but leaves that to Play(const Line&). If
    // several are missing during one line, the last is named.
    if (!isIn("sounds") && !isIn("Audio")) _missing = file;
    _heard.emplace_back(file);
}

// The units of all land stand in the board's order, a list a seat.
void Script::Tell()
{
    // Screen, overlay, match and focus may each be absent, as a failure in any line leads here,
    // even in the first.
    const BaseScreen* screen = UIManager::current.Get();
    std::string text = screen ? EnumUtil::ToString(screen->State()) + "/" + EnumUtil::ToString(screen->CurrentTray())
                              : std::string("no screen");
    if (UIManager::overlay() && UIManager::overlay()->Popup()->isOpen()) text += ", asked";
    if (const GameControl* game = GameManager::game(); game && game->player()) {
        text += fmt::format(", round {}, {} {} in {}:", GameManager::currentRound,
                            game->player()->isCurrentlyAI() ? "AI" : "seat", game->player()->IdxPlayer(),
                            EnumUtil::ToString(game->mode()));
        for (const Player* player : GameManager::players) {
            // A player whose Units() are 12, with 3 cards and two lands of 5 and 7, gives " 12+3:
            // 5 7".
            text += fmt::format(" {}+{}:", player->Units(), player->cards.size());
            for (const Territory* land : MapManager::Map()->Territories())
                if (land->Player() == player) text += fmt::format(" {}", land->Units());
        }
    }
    if (const Object* selected = EventSystem::Selected()) text += "\nkeys on " + selected->Path();
    text += "\nseen:";
    const Rect window{{0, 0}, glm::vec2(Window::Size())};
    for (const auto& top : Object::Tops())
        for (const Label* label : top->GetBelow<Label>())
            if (Group::AlphaAt(label->Self()) > 0 && window.Contains(label->Place().CenterPixel()))
                text += " [" + label->VisibleText() + "]";
    Log::Info(text);
}

void Script::Reach()
{
    std::string missed;
    // Gathers all of them before it throws, so that one run names every control to mend. The
    // message also names the focus, because what arrows reach depends on where they start.
    for (const Selectable* control : Arrows::Missed()) missed += "\n" + control->Self().Path();
    if (missed.empty()) return;
    const Object* selected = EventSystem::Selected();
    throw std::runtime_error("from " + (selected ? selected->Path() : "nothing") + " no arrows lead to" + missed);
}

void Script::Try(const Line& line)
{
    // Tells PointAt not to wait for what may never come. Other exceptions leave the flag set,
    // which does no harm, as they end the script.
    _isTrying = true;
    try {
        // Read takes the path as the command this time: "try click tray/attack" came with the path
        // "click" and the rest "tray/attack". Only Absent is passed over; a text that reads
        // otherwise than expected still fails.
        Do(Read(line.number, line.path + " " + line.rest));
    } catch (const ScriptPath::Absent&) {
        // then not
    }
    _isTrying = false;
}

// In true time, a player waits until it's there and the dark between two screens is gone.
glm::vec2 Script::PointAt(const std::string& path)
{
    const auto isThere = [&] {
        try {
            ScriptPath::PixelOf(path);
        } catch (const ScriptPath::Absent&) {
            return false;
        }
        return true;
    };
    // Without a server the loop is passed over, and the path has to be there at once. With one, a
    // try waits only for the screens to change, any other line for the path, too.
    for (const Stopwatch watch; _hand.isLive && watch.Seconds() < longestWait; _hand.Step())
        if (!UIManager::IsTransitioning() && (_isTrying || isThere())) break;
    // Looked up again outside the lambda, which swallows the reason: if the wait was in vain, this
    // throws what still stands in the way.
    const glm::vec2 pixel = ScriptPath::PixelOf(path);
    _hand.Point(pixel);
    return pixel;
}

// Sprites are rendered in the background, in true time.
void Script::Show() const
{
    Graphics::SetDrawing(true);
    Loop::Step(frameTime);
    // Steps of length 0 let texts and sprites arrive while the game's time stands still. After 100
    // of them the picture is taken as it is, so that a sprite which never comes can't hold up the
    // script.
    for (int tries = 0; tries < 100 && !(Canvas::IsFinal() && Texture::AreWhole()); ++tries) {
        FinishBackground();
        Loop::Step(0);
    }
    // Back to the rule that Measure keeps: all is drawn exactly while there is a meter.
    Graphics::SetDrawing(_hand.meter.has_value());
}

void Script::Watch(double seconds, const std::string& until)
{
    // Within a "measure" of the script the frames go into that measurement, which has to outlast
    // this line; otherwise the line has one of its own and ends it.
    const bool isOnItsOwn = !_hand.meter;
    if (isOnItsOwn) Measure("Watched");
    // Goes by frames, not by a clock: 2 seconds are 120 of them, as fast as the machine can, even
    // with a server. The path is looked for before frames 0 and 60 only, as the search goes
    // through all objects; so it may end without any frame, or up to a second late.
    for (int frame = 0;
         frame < int(seconds / frameTime) && !(frame % 60 == 0 && !until.empty() && ScriptPath::IsThere(until));
         ++frame)
        _hand.Frame(frameTime);
    if (isOnItsOwn) Measure({});
}

// Ends what was measured so far.
void Script::Measure(const std::string& title)
{
    // Has to come before _measured is replaced, since the report belongs to the old title. An
    // empty title, from a bare "measure" or from Watch, only ends the measurement and turns
    // drawing off.
    if (_hand.meter) Log::Info(_measured + ": " + _hand.meter->Report());
    _hand.meter.reset();
    _measured = title;
    if (!title.empty()) _hand.meter.emplace();
    Graphics::SetDrawing(_hand.meter.has_value());
}

// Unknown commands and bad numbers are found only when their line is played, not on reading. Try
// comes here with a line of its own, so a command can't count on finding its line in _lines.
void Script::Do(const Line& line)
{
    if (line.command == "splash") {
        // Compares addresses, not words: only the stored first line passes, neither a "splash"
        // further down nor one that Try has read anew.
        if (&line != &_lines.front()) throw std::invalid_argument("the splash is over");
    } else if (line.command == "point") {
        PointAt(line.path);
    } else if (line.command == "click") {
        PointAt(line.path);
        _hand.Click();
    } else if (line.command == "drag") {
        glm::vec2 from = PointAt(line.path), by;
        std::istringstream(line.rest) >> by.x >> by.y;
        _hand.Drag(from, by);
    } else if (line.command == "wheel") {
        PointAt(line.path);
        _hand.Send({Input::Report::Kind::Wheel, {0, float(Number(line.rest))}});
    } else if (line.command == "scroll") {
        const Rectangle* place = ScriptPath::Find(line.path).OwnRectangle();
        auto* list = place ? place->Self().GetAbove<ScrollView>() : nullptr;
        // Absent rather than another error, so that try passes over it.
        if (!list) throw ScriptPath::Absent(line.path + " is in no list");
        list->ShowElement(*place, 50);
        _hand.Step();
    } else if (line.command == "key") {
        _hand.Press(KeyNamed(line.path));
    } else if (line.command == "write") {
        // Read has split the text, so it is joined again here; several blanks after the first word
        // become one.
        const std::string text =
            line.path == "{noted}" ? _hand.Ask("noted") : line.path + (line.rest.empty() ? "" : " " + line.rest);
        _hand.Write(text);
    } else if (line.command == "note") {
        _hand.Ask("note " + ScriptPath::Find(line.path).Get<Label>()->VisibleText());
    } else if (line.command == "size") {
        Window::SetSize({int(Number(line.path)), int(Number(line.rest))});
        Loop::Step(frameTime);
    } else if (line.command == "wait") {
        _hand.Wait(Number(line.path));
    } else if (line.command == "watch") {
        Watch(Number(line.path), line.rest);
    } else if (line.command == "measure") {
        Measure(line.rest.empty() ? line.path : line.path + " " + line.rest);
    } else if (line.command == "hear") {
        if (std::ranges::find(_heard, line.path) == _heard.end())
            throw std::runtime_error(line.path + " isn't to be heard");
        // Forgets all sounds, not just the one asked for, so two sounds of the same moment can't
        // be asked for by two lines in a row.
        _heard.clear();
    } else if (line.command == "shot") {
        Show();
        Window::Shot().Save(line.path);
    } else if (line.command == "show") {
        const bool isAbove = line.rest == "above";
        Layout::Build(line.path, &(isAbove ? UIManager::OverlayCanvas() : UIManager::MainCanvas())->Self());
    } else if (line.command == "hide") {
        ScriptPath::Find(line.path).SetActive(false);
    } else if (line.command == "random" || line.command == "win") {
        using Wish = RandomPlayer::Wish;
        RandomPlayer(_hand, line.path, line.command == "win" ? Wish::win : Wish::any).Play(int(Number(line.rest)));
    } else if (line.command == "tell") {
        Tell();
    } else if (line.command == "reach") {
        Reach();
    } else if (line.command == "steer") {
        if (!Arrows::Steer(_hand, ScriptPath::Find(line.path)))
            throw std::runtime_error("no arrows lead to " + line.path);
    } else if (line.command == "try") {
        Try(line);
    } else if (line.command == "repeat" || line.command == "until") {
        // One frame passes at either end, so that even an empty loop moves the game on. The jump
        // back is made in Play().
        _hand.Step();
    } else if (line.command == "expect") {
        Expect(line);
    } else if (line.command == "await") {
        Await(line);
    } else if (line.command == "agree") {
        Agree(line);
    } else if (line.command == "speed") {
        _hand.SetSpeed(Number(line.path));
    } else if (line.command == "meet" || line.command == "line" || line.command == "server" || line.command == "kill") {
        // Whoever started the games does these; the next line waits for the answer, while frames
        // go on.
        _hand.Ask(fmt::format("{} {} {}", line.command, line.path, line.rest));
    } else {
        throw std::invalid_argument("there is no command " + line.command);
    }
}

void Script::Expect(const Line& line) const
{
    // For land as for objects, a missing path throws Absent from the search itself; so without a
    // text to compare there is nothing left to do.
    if (line.path.starts_with('@')) {
        const int units = ScriptPath::FindLand(line.path).Units();
        if (!line.rest.empty() && units != int(Number(line.rest)))
            throw std::runtime_error(line.path + " holds " + std::to_string(units) + " units instead of " + line.rest);
        return;
    }
    Object& object = ScriptPath::Find(line.path);
    if (line.rest.empty()) return;
    const Label* label = object.Get<Label>();
    const Toggle* toggle = object.Get<Toggle>();
    // A label goes before a switch on the same object. With neither, the text is empty, and
    // whatever the line expects fails.
    const std::string seen = label ? label->VisibleText() : toggle ? (toggle->IsOn() ? "on" : "off") : "";
    if (seen != line.rest)
        throw std::runtime_error(line.path + " reads \"" + seen + "\" instead of \"" + line.rest + "\"");
}
