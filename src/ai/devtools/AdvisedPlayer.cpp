/*
 * Carries out one piece of the assistant's advice for the player on turn. Cards come before
 * everything else; after that the phase and the given territories decide which move is made.
 * Without advice, or when a move fails, the game is pushed on so that the battle doesn't wait for
 * a person.
 */
#include "ai/devtools/AdvisedPlayer.h"
#include "ai/assistant/AIAssistant.h"
#include "engine/base/Worker.h"
#include "engine/scene/Loop.h"
#include "match/GameManager.h"
#include "match/modes/CapitalGameControl.h"
#include "match/turns/GameControlCards.h"

void AdvisedPlayer::Play(GameControl& game)
{
    AIAssistant* assistant = AIAssistant::Get();
    const std::optional<AIAdvice> advice = assistant ? assistant->GetAdvice() : std::nullopt;
    if (!advice) return game.ForceNext();
    Player& player = *game.player();
    Territory *source = advice->sourceTerritory.Get(), *target = advice->targetTerritory.Get();
    if (advice->targetUI == AIAdvice::Button::cards) {
        game.cards().TradeCards(game.cards().GetBestCardMatch(player));
        return;
    }
    using enum GameControl::eMode;
    const GameControl::eMode phase = game.mode();
    if (source && target && phase == combat) return Attack(game, *source, *target);
    if (phase == capitalSelect) {
        GameManager::GetGame<CapitalGameControl>()->SelectCapital(source);
        return game.ForceNext(); // which picks one if that wasn't possible
    }
    // Deploying needs a source alone. Both territories mean fortifying here, as combat and the
    // choice of a capital have returned above; all units but one move, so 6 of 7. A source alone
    // in the claim phase is claimed.
    const bool isDone = source && phase == deploy ? game.Deploy(source, source->Fitting(player.Units()))
                        : source && target        ? game.Fortify(source, target, source->Units() - 1)
                                                  : source && phase == claim && game.Claim(source);
    // A successful deploy or fortify stays in its phase until the next call, while a claim moves
    // on either way. Combat advice that lacks a territory also ends here, having made no move.
    if ((!isDone || phase == claim) && !game.Next(false)) game.ForceNext();
}

void AdvisedPlayer::Attack(GameControl& game, Territory& source, Territory& target)
{
    bool isOver = false;
    game.Blitz(
        &source, &target, 0, [&](bool) { isOver = true; },
        [&game](int units, std::span<Territory* const> countries, bool) {
            game.ProcessUnitsAfterAttack(*countries[0], *countries[1], units);
        });
    // Blitz reports its end through the callback, so time is stepped on in sixtieths of a second
    // until that comes. Returning earlier would leave the callback with a reference to a local
    // that is gone.
    while (!isOver) {
        Worker::FinishAll();
        Loop::Step(1 / 60.0);
    }
    GameManager::CheckGameOver();
}
