#pragma once
#include "ai/AIScore.h"
#include "ai/devtools/AIDebuggerStats.h"
#include "match/turns/GameControl.h"
#include <memory>

// Where a developer sees what the debugger knows. Does nothing by default.
class AIDebuggerDisplay {
public:
    virtual ~AIDebuggerDisplay() = default;
    virtual void SetVisible(bool isVisible) {}
    virtual void Clear() {} // the numbers on the land
    virtual void SetPlayer(const Player& player) {}
    virtual void SetPhase(std::string_view step) {} // in which an AI player waits
    virtual void SetStats(Territory& country, const AIDebuggerStats& stats) {}
};

// Lets a developer watch AI players decide. After a choice in a phase that is stepped they wait until Run; every
// candidate then has its score and what it is made of. Only in development builds, while a match lasts.
class AIDebugger {
public:
    static void Initialize(); // runs, and steps the fortify phase alone
    static void Enable();
    static void Disable(); // whoever waits goes on
    static bool IsEnabled() { return _isEnabled && IsPossible(); }
    static bool IsRunning() { return _isRunning; }
    static void Run() { _isRunning = true; }
    static void Break(GameControl::eMode mode, std::string_view step); // if that phase is stepped

    static void ToggleClaimPhase(bool value) { _claimPhase = value; }
    static void ToggleDeployPhase(bool value) { _deployPhase = value; }
    static void ToggleAttackPhase(bool value) { _attackPhase = value; }
    static void ToggleFortifyPhase(bool value) { _fortifyPhase = value; }
    static void ToggleCapitalPhase(bool value) { _capitalPhase = value; }

    static AIDebuggerDisplay& Display();
    static void SetDisplay(AIDebuggerDisplay* display); // none: nobody sees it

private:
    static bool IsPossible();
    static bool ShouldBreak(GameControl::eMode mode);
    static inline bool _isEnabled = false, _isRunning = false;
    static inline bool _claimPhase = false, _deployPhase = false, _attackPhase = false, _fortifyPhase = false,
                       _capitalPhase = false;
    static inline AIDebuggerDisplay* _display = nullptr;
};

// As long as it stands, everything that is added to a score is written down for the debugger, if that is on. The score
// begins with what the goals of the mode gave.
class AIDecisionRecord {
public:
    AIDecisionRecord(std::string_view step, Territory& country, const AIScore& score)
    {
        if (AIDebugger::IsEnabled()) Begin(step, country, score);
    }
    ~AIDecisionRecord()
    {
        if (_stats) End();
    }
    AIDecisionRecord(const AIDecisionRecord&) = delete;

private:
    void Begin(std::string_view step, Territory& country, const AIScore& score);
    void End();

    std::unique_ptr<AIDebuggerStats> _stats;
    Territory* _country = nullptr;
    const AIScore* _score = nullptr;
};
