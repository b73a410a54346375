/*
 * Answers a request for advice in three steps: the planner picks a move, the reasoner draws a
 * reason that holds for it, and the advisor words both. The assistant is one shared object,
 * rebuilt by Get when the match or the player changes. GetAdvice picks the path by the phase of
 * the match and starts the planner's choices over when phase or round has changed. Where the
 * planner has no move, the reason None goes to the advisor instead.
 */
#include "ai/assistant/AIAssistant.h"
#include "match/GameManager.h"
#include <memory>

// The pointer is good only until a later call finds another match or player, or no player, so
// callers should ask again rather than keep it.
AIAssistant* AIAssistant::Get()
{
    static std::unique_ptr<AIAssistant> assistant;
    static Ref<GameControl> match; // that it belongs to
    static Ref<Player> player;
    GameControl* game = GameManager::game();
    Player* own = game ? game->devicePlayer() : nullptr;
    if (!own) {
        assistant.reset();
    } else if (!assistant || match != game || player != own) {
        assistant = std::make_unique<AIAssistant>(*own);
        match = game;
        player = own;
    }
    return assistant.get();
}

// The planner gets a reference to _persona, which works because _persona is declared, and so
// built, before it.
AIAssistant::AIAssistant(Player& player, DAIAdvice::PersonalityType personality)
    : _helper(player), _planner(player, _persona), _reasoner(player), _advisor(player, personality)
{
    _persona.Initialize(player);
    _helper.Override(_persona, AI::Difficulty::expert);
    _persona.ServeAssistant(_helper, _objectives, _deployed);
}

std::optional<AIAdvice> AIAssistant::GetAdvice()
{
    const GameControl* game = GameManager::game();
    if (!game || !game->isDevicePlayer()) return {};
    // Within one phase and round the planner keeps its place, so a second request gets its next
    // choice.
    if (_lastAdvicePhase != game->mode() || _lastAdviceRound != GameManager::currentRound) _planner.ResetChoices();
    _lastAdvicePhase = game->mode();
    _lastAdviceRound = GameManager::currentRound;
    using enum GameControl::eMode;
    switch (game->mode()) {
    case claim:
        return GetClaimAdvice();
    case deploy:
        return GetDeployAdvice();
    case combat:
        return GetCombatAdvice();
    case fortify:
        return GetFortifyAdvice();
    case capitalSelect:
        return GetCapitalSelectAdvice();
    }
    return {};
}

std::optional<AIAdvice> AIAssistant::GetClaimAdvice()
{
    Territory* territory = _planner.SuggestClaim();
    // A null territory must leave here, since the reasoner takes a reference.
    if (!territory) return _advisor.GetClaimAdvice(ClaimReason::None, nullptr);
    if (AIHelper::IsClaimableTerritories())
        return _advisor.GetClaimAdvice(_reasoner.GetClaimReason(*territory), territory);
    return _advisor.GetDeployAdvice(_reasoner.GetDeployReason(*territory), territory); // all is taken: more units
}

std::optional<AIAdvice> AIAssistant::GetCapitalSelectAdvice()
{
    Territory* territory = _planner.SuggestCapitalSelect();
    return _advisor.GetCapitalSelectAdvice(
        territory ? _reasoner.GetCapitalSelectReason(*territory) : CapitalSelectReason::None, territory);
}

std::optional<AIAdvice> AIAssistant::GetDeployAdvice()
{
    // The card flag flips at each such question, so while a set can be traded, requests alternate
    // between cards and a territory.
    if (_planner.SuggestCardTrade()) return _advisor.GetCardTradeAdvice(_reasoner.GetCardTradeReason());
    Territory* territory = _planner.SuggestDeployment();
    return _advisor.GetDeployAdvice(territory ? _reasoner.GetDeployReason(*territory) : DeployReason::None, territory);
}

std::optional<AIAdvice> AIAssistant::GetCombatAdvice()
{
    // Only source is tested: the planner fills both halves of a pair or neither, so target can be
    // dereferenced with it.
    const auto [source, target] = _planner.SuggestAttack();
    return _advisor.GetAttackAdvice(source ? _reasoner.GetAttackReason(*source, *target) : AttackReason::None, source,
                                    target);
}

std::optional<AIAdvice> AIAssistant::GetFortifyAdvice()
{
    const auto [source, target] = _planner.SuggestFortification();
    return _advisor.GetFortifyAdvice(source ? _reasoner.GetFortifyReason(*source, *target) : FortifyReason::None,
                                     source, target);
}
