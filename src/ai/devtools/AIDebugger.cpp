/*
 * Holds the switches that make AI players wait after a decision, and gathers what each candidate's
 * score is made of. Break halts the run if the given phase is stepped and tells the display who
 * waits and where. A decision record collects factors between Begin and End through the shared
 * pointer AIScore::record, then passes them to the display.
 */
#include "ai/devtools/AIDebugger.h"
#include "core/device/Platform.h"
#include "match/GameManager.h"

void AIDebugger::Initialize()
{
    _isRunning = _fortifyPhase = true;
    _claimPhase = _deployPhase = _attackPhase = _capitalPhase = false;
}

void AIDebugger::Enable()
{
    _isEnabled = true;
    Display().SetVisible(true);
}

void AIDebugger::Disable()
{
    _isEnabled = false;
    _isRunning = true;
    Display().SetVisible(false);
}

bool AIDebugger::IsPossible()
{
    return Platform::isDevelopment() && GameManager::game();
}

bool AIDebugger::ShouldBreak(GameControl::eMode mode)
{
    switch (mode) {
    case GameControl::eMode::claim:
        return _claimPhase;
    case GameControl::eMode::deploy:
        return _deployPhase;
    case GameControl::eMode::combat:
        return _attackPhase;
    case GameControl::eMode::fortify:
        return _fortifyPhase;
    case GameControl::eMode::capitalSelect:
        return _capitalPhase;
    }
    return false;
}

void AIDebugger::Break(GameControl::eMode mode, std::string_view step)
{
    if (!ShouldBreak(mode)) return;
    _isRunning = false;
    const GameControl* game = GameManager::game();
    if (!game || !game->player()) return;
    Display().SetPlayer(*game->player());
    Display().SetPhase(step);
}

AIDebuggerDisplay& AIDebugger::Display()
{
    // Stands in when no display is set, so callers can use the result without a check.
    static AIDebuggerDisplay none;
    return _display ? *_display : none;
}

void AIDebugger::SetDisplay(AIDebuggerDisplay* display)
{
    _display = display;
}

void AIDecisionRecord::Begin(std::string_view step, Territory& country, const AIScore& score)
{
    _country = &country;
    // Only the address is kept, because End reads the final value; the score has to outlive the
    // record.
    _score = &score;
    _stats = std::make_unique<AIDebuggerStats>(0.0f, 0.0f, score.value);
    _stats->AddHeader(step);
    _stats->AddProperty("objectives", score.value, 1);
    // There is one such pointer for all, so records can't be nested: the end of an inner one would
    // also stop the outer one.
    AIScore::record = _stats.get();
}

void AIDecisionRecord::End()
{
    // The stats die with this record, and scores added later must not write into them.
    AIScore::record = nullptr;
    _stats->SetScore(_score->value, _score->maximum);
    AIDebugger::Display().SetStats(*_country, *_stats);
}
