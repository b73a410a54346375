/*
 * Reports to stderr what happens while a player presses, with the player's name before each line.
 * As long as a Findings lives, it receives the log: errors go through Tell, which counts them by
 * kind, and other lines are written as they come. Note and Tell add the Place, so a line shows
 * where it happened.
 */
#include "app/random/Findings.h"
#include "engine/base/Clock.h"
#include "match/GameManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <cstdio>
#include <fmt/format.h>

static constexpr int mostOfAKind = 3;

Findings::Findings(std::string player) : _player(std::move(player))
{
    // The sink holds this object's address, so the object must not move, and the destructor puts
    // the former sink back.
    _formerSink = Log::SetSink([this](const Log::Line& line) {
        if (line.level == Log::Level::Error)
            Tell("error in the log", line.text + (line.about.empty() ? "" : " (" + line.about + ")"));
        else
            Write(line.text);
    });
}

Findings::~Findings()
{
    Log::SetSink(_formerSink);
}

void Findings::Write(const std::string& line) const
{
    std::fprintf(stderr, "%s: %s\n", _player.c_str(), line.c_str());
}

void Findings::Note(const std::string& press)
{
    Write(fmt::format("{:8.2f} {}   <{}>", Clock::Unscaled(), press, Place()));
}

void Findings::Tell(const std::string& kind, const std::string& details)
{
    ++_count;
    // A new kind starts at 0, so its first three are written. The fourth is silent, but _count has
    // already included it.
    if (++_told[kind] > mostOfAKind) return;
    Write(fmt::format("BROKEN {}{}{}   <{}>", kind, details.empty() ? "" : ": ", details, Place()));
}

std::string Findings::Place()
{
    // Screen, overlay and game may each be missing, so each is tested before its part of the text
    // is added.
    const BaseScreen* screen = UIManager::current.Get();
    std::string text =
        screen ? fmt::format("{}/{}", EnumUtil::ToString(screen->State()), EnumUtil::ToString(screen->CurrentTray()))
               : std::string("no screen");
    if (UIManager::IsTransitioning()) text += " changing";
    if (const OverlayScreen* overlay = UIManager::overlay()) {
        if (overlay->Popup()->isOpen()) text += " asked " + overlay->Popup()->CopyID();
        if (overlay->Spinner()->IsOpen()) text += " waiting";
    }
    const GameControl* game = GameManager::game();
    if (game && game->player())
        text += fmt::format(", round {} seat {}{} {}: {} units {} cards, {:.0f} s left", GameManager::currentRound,
                            game->player()->IdxPlayer(), game->player()->isCurrentlyAI() ? " (AI)" : "",
                            EnumUtil::ToString(game->mode()), game->player()->Units(), game->player()->cards.size(),
                            game->timeLeft());
    return text;
}
