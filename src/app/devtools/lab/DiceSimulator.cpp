/*
 * Fills a form with starting values, sets up a small match between two players and reads the form
 * back on a click. Simulate ends in an exception on each path, so what remains of a click is the
 * values read and the heading in the log.
 */
#include "app/devtools/lab/DiceSimulator.h"
#include "core/values/IntUtil.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/TextField.h"
#include "engine/controls/Toggle.h"
#include "engine/text/Literal.h"
#include "match/GameManager.h"
#include "match/board/Map.h"
#include "match/board/MapManager.h"
#include <fmt/format.h>
#include <stdexcept>

using namespace Lab;

Ref<DiceSimulator> DiceSimulator::instance;

void DiceSimulator::Started()
{
    SetProperties();
    SetupGame();
}

void DiceSimulator::SetProperties()
{
    instance = this;
    const auto write = [this](std::string_view field, int value) {
        Get<TextField>(field)->SetValueSilently(IntUtil::ToString(value));
    };
    write("form/attacker/value", _attackerTroops);
    write("form/defender/value", _defenderTroops);
    write("form/battles/value", _battles);
    write("form/attackerLimit/value", _attackerLimit);
    write("form/defenderLimit/value", _defenderLimit);
    Toggle& logResults = *Get<Toggle>("form/logResults");
    logResults.ValueChanged.Add(*this, [this](bool isOn) { OnLogResultsClick(isOn); });
    // Set after the listener has been added, so that a change can reach OnLogResultsClick.
    logResults.SetOn(true);
    Get<Button>("form/simulate")->Clicked.Add(*this, [this] { OnSimulateClick(); });
}

// The first two territories of the classic map, each with an owner.
void DiceSimulator::SetupGame()
{
    // Without a map there are no territories to give out, and the match is left as it was.
    if (!MapManager::Load()) return;
    // The span looks at the map's own list and copies nothing, so the map must hold at least two
    // territories and stay loaded while the span is used.
    const std::span<Territory* const> countries(MapManager::Map()->Territories().data(), 2);
    GameManager::gameMode = eGameMode::WorldDomination;
    GameManager::InitializeMode();
    GameManager::InitializeControl(countries);
    GameManager::Seats seats;
    for (const char* name : {"Player 1", "Player 2"}) seats.push_back(std::make_unique<Player>(name));
    GameManager::SetSeats(std::move(seats));
    // Players are taken from GameManager after SetSeats, because seats has been moved from by
    // then.
    for (std::size_t i = 0; i < countries.size(); ++i) countries[i]->SetPlayer(GameManager::players[i]);
}

void DiceSimulator::Simulate()
{
    const auto text = [this](const char* row) { return Get<TextField>(fmt::format("form/{}/value", row))->Value(); };
    const auto read = [&](const char* row) {
        int value = 0;
        if (!IntUtil::TryParseInt(text(row), value)) throw std::invalid_argument("Not a number: " + text(row));
        return value;
    };
    if (!text("attacker").empty() && !text("defender").empty() && !text("battles").empty()) {
        // A value is stored as soon as it is read: if the third is not a number, the first two
        // already have their new values and the log is not cleared.
        _attackerTroops = read("attacker");
        _defenderTroops = read("defender");
        _battles = read("battles");
        _attackerLimit = read("attackerLimit");
        _defenderLimit = read("defenderLimit");
        _wonButLossOutcome = 0;
        ClearLog();
        Log(fmt::format("[Initializing Battle] {}v{}", _attackerTroops, _defenderTroops));
    }
    throw std::runtime_error("Dice simulator no longer supported");
}

void DiceSimulator::ClearLog()
{
    _log.clear();
    Get<Label>("log")->SetText("");
}

void DiceSimulator::Log(std::string_view line)
{
    // _log holds the whole text, and the label gets all of it again with each line.
    _log += std::string(line) + "\n";
    Get<Label>("log")->SetText(Literal(_log));
}
