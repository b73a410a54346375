/*
 * Runs an AI's turn as a coroutine and looks after the persona behind its decisions. StartAction
 * resets the turn's clock and records, and NextAction then starts Play, which hands the game's
 * current mode to GetPhase and waits for the phase it gets back. The turn can slip away during a
 * wait, so Play asks isStillActive again before it acts. The constructor here leaves the phases,
 * the time and the persona null, so a derived class has to fill them before a turn starts. What a
 * persona remembers outlives a swap because SwapPersona carries it over.
 */
#include "ai/AIController.h"
#include "ai/AIAttack.h"
#include "ai/AIDeploy.h"
#include "ai/AIHelper.h"
#include "ai/AIObjectives.h"
#include "ai/AIPersonas.h"
#include "ai/AITime.h"
#include "ai/CapitalAI.h"
#include "ai/ClassicAI.h"
#include "ai/ZombieAI.h"
#include "ai/devtools/AIDebugger.h"
#include "core/settings/Config.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/scene/Loop.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchRelay.h"

namespace {
constexpr double pausePoll = 0.15;

std::unique_ptr<AIPersona> CreatePersona(AI::Persona persona)
{
    switch (persona) {
    case AI::Persona::random:
        return std::make_unique<RandomAIPersona>();
    case AI::Persona::zombie:
        return std::make_unique<ZombieAIPersona>();
    case AI::Persona::stacker:
        return std::make_unique<StackerAIPersona>();
    case AI::Persona::neutral:
        return std::make_unique<NeutralAIPersona>();
    case AI::Persona::automated:
        return std::make_unique<AutomatedAIPersona>();
    case AI::Persona::defensive:
    case AI::Persona::friendly:
    case AI::Persona::aggressive:
    case AI::Persona::debug:
    case AI::Persona::olvane:
    case AI::Persona::dravik:
    case AI::Persona::quorvel:
        return std::make_unique<AIPersona>(persona);
    // Anything without a case above plays as continental, so a new persona needs its own case
    // here.
    default:
        return std::make_unique<AIPersona>(AI::Persona::continental);
    }
}

std::unique_ptr<AI> Create(AI::Type type, Player& player, AI::Difficulty difficulty, AI::Persona persona)
{
    // The zombie AI takes no persona, so the one asked for is dropped.
    if (type == AI::Type::zombie) return std::make_unique<ZombieAI>(player, difficulty);
    if (type == AI::Type::capital) return std::make_unique<CapitalAI>(player, difficulty, persona);
    return std::make_unique<ClassicAI>(type, player, difficulty, persona);
}
} // namespace

void AIController::Register()
{
    AI::SetMaker(Create);
}

AIController& AIController::Of(const Player& player)
{
    // The cast is unchecked. It holds for an AI that Create made, and the player must have one.
    return static_cast<AIController&>(*player.currentAI());
}

AIController::AIController(Type type, Player& player, Difficulty difficulty) : AI(type, player, difficulty) {}

AIController::~AIController()
{
    // Both routines work on this object, so they must end before its members go.
    StopAction();
}

bool AIController::isStillActive() const
{
    const GameControl* game = GameManager::game();
    if (!game || game->player() != &GetPlayer() || !GetPlayer().isCurrentlyAI()) return false;
    // Online, just the connected host plays the AI seats, or several devices would move for the
    // same player.
    if (Config::SetupIsOnline()) return MatchHost::Relay().IsConnected() && MatchHost::Relay().IsHost();
    if (GameManager::gameMode == eGameMode::Speedy || MatchHost::debug.isAIBattle) return true;
    // A normal local match goes on only while a person is still in it. Speedy games and AI battles
    // have returned before this.
    return std::ranges::any_of(GameManager::players,
                               [](const Player* player) { return !player->isAi() && !player->isDefeated(); });
}

bool AIController::IsMatchOver()
{
    return GameManager::hasEnded || GameManager::CheckGameOver();
}

void AIController::StartAction(bool isContinueFastForward)
{
    _time->timeStart = Clock::Game();
    if (AIDebugger::IsEnabled()) {
        AIDebugger::Display().Clear();
        AIDebugger::Display().SetPlayer(GetPlayer());
    }
    // Set all of this before NextAction, since Play and the phases work from it.
    _time->isFastForward = isContinueFastForward;
    _deploy->StartNewTurn();
    _attack->StartNewTurn();
    NextAction();
}

void AIController::NextAction()
{
    // Stopping first keeps a second Play from running beside the old one, also when the turn is no
    // longer ours.
    StopAction();
    if (isStillActive()) _actionRoutine.Start(Loop::Host(), Play());
}

void AIController::StopAction()
{
    _actionRoutine.Stop();
    // The phase runs under a handle of its own, so stopping Play alone is not enough.
    _phaseRoutine.Stop();
}

Routine AIController::Play()
{
    while (isStillActive()) {
        if (GameManager::isPaused()) {
            co_await Wait::Seconds(pausePoll);
            continue;
        }
        co_await _time->Pause(_time->GetInitialTime());
        // The turn may have passed on or the game may be gone after the wait. This check also
        // covers the dereference of game() below.
        if (!isStillActive()) break;
        GameControl& game = *GameManager::game();
        if (IsMatchOver()) break;
        if (_time->IsTimeout()) {
            // Out of time: the game is pushed on, and the loop ends instead of taking another
            // step.
            game.ForceNext();
            break;
        }
        AIPhase* phase = GetPhase(game.mode());
        // A mode without a strategy goes back to the top, where it waits and looks at the mode
        // again.
        if (!phase) continue;
        _phaseRoutine.Start(Loop::Host(), phase->ExecuteAction());
        co_await _phaseRoutine;
    }
}

AIPhase* AIController::GetPhase(GameControl::eMode mode) const
{
    switch (mode) {
    case GameControl::eMode::claim:
        return _claim.get();
    case GameControl::eMode::deploy:
        return _deploy.get();
    case GameControl::eMode::combat:
        return _attack.get();
    case GameControl::eMode::fortify:
        return _fortify.get();
    default:
        return nullptr;
    }
}

void AIController::EndTurn()
{
    if (auto persona = _currentPersona->EndTurn()) SwapPersona(*persona);
}

AI::Persona AIController::GetPersona() const
{
    return _currentPersona->Type();
}

void AIController::ChangePersona()
{
    auto options = GameManager::GetAIPersonaOptions(_difficulty);
    // A new persona starts without the old one's memories here, unlike in SwapPersona.
    SetPersona(options.empty() ? Persona::continental : Random::Element(options));
}

void AIController::SetPersona(Persona persona)
{
    _currentPersona = CreatePersona(persona);
    _currentPersona->Initialize(GetPlayer());
}

void AIController::SwapPersona(Persona persona)
{
    // Take the memories first, because SetPersona destroys the persona that holds them.
    AIPersona::Memory memory = _currentPersona->TakeMemories();
    SetPersona(persona);
    Initialize();
    _currentPersona->BringMemories(std::move(memory));
}

AI::Persona AIController::FirstPersona() const
{
    // Without a stored original, the current persona counts as the first.
    return _currentPersona->GetMemory(AIPersona::originalPersona, GetPersona());
}

void AIController::SetFirstPersona(Persona persona)
{
    _currentPersona->SetMemory(AIPersona::originalPersona, persona);
}

void AIController::ForgetMatch()
{
    // Swap back before clearing: the original is itself a memory, and the swap brings the memories
    // along.
    if (FirstPersona() != GetPersona()) SwapPersona(FirstPersona());
    _currentPersona->ClearMemories();
}

bool AIController::IsFastForward() const
{
    return _time->isFastForward;
}

void AIController::SetFastForward(bool isFastForward)
{
    _time->isFastForward = isFastForward;
}
