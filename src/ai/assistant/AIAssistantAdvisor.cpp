/*
 * Turns a move and its reason into an AIAdvice. Each public method gathers its arguments as text,
 * then Word looks up the row for personality, advice type and reason name and fills the arguments
 * in. AdviseMove adds the territories to point at, or the button that ends the phase when the
 * reason is None. The position of an argument is its number in the texts, so reordering a list
 * changes what the sentences say.
 */
#include "ai/assistant/AIAssistantAdvisor.h"
#include "core/values/IntUtil.h"
#include "engine/text/Literal.h"
#include "match/board/Region.h"
#include "match/players/Player.h"

using AdviceType = DAIAdvice::AdviceType;

// Keeps the sign on the line of the name.
static constexpr std::string_view blank = "\u00a0";

// The player's sign goes before the name only if somebody holds the territory; a null territory
// gives an empty text.
std::string AIAssistantAdvisor::GetTerritoryText(const Territory* territory)
{
    if (!territory) return {};
    const std::string name = "<u><b>" + territory->GetName(DTranslation::language) + "</b></u>";
    return territory->Player() ? territory->Player()->GetPlayerShapeText().append(blank) + name : name;
}

std::string AIAssistantAdvisor::GetPlayerText(const Player* player)
{
    // The display name passes through Literal because it lands inside rich text, where the tags
    // around it are markup.
    return player ? player->GetPlayerShapeText().append(blank) + "<b>" + Literal(player->DisplayName()) + "</b>" : "";
}

std::string AIAssistantAdvisor::GetRegionText(const Region* region)
{
    return region ? region->GetName(DTranslation::language) : "";
}

// Without a row for this personality, type and reason there is no advice at all, and the callers
// pass that emptiness on.
std::optional<AIAdvice> AIAssistantAdvisor::Word(AdviceType type, const std::string& reason,
                                                 const Arguments& arguments) const
{
    const DAIAdvice* row = DAIAdvice::GetAdivce(_personality, type, reason);
    if (!row) return {};
    AIAdvice advice;
    // The header is optional in a row; without one it stays empty and the message stands alone.
    if (row->header) advice.header = row->header->copy();
    advice.message = row->Vars(arguments);
    return advice;
}

// The name of the reason is the key to the row, so Reason needs its EnumNames and an enumerator
// None.
template <class Reason>
std::optional<AIAdvice> AIAssistantAdvisor::AdviseMove(AdviceType type, Reason reason, const Arguments& arguments,
                                                       Territory* source, Territory* target) const
{
    std::optional<AIAdvice> advice = Word(type, EnumUtil::ToString(reason), arguments);
    if (!advice) return {};
    advice->sourceTerritory = source;
    advice->targetTerritory = target;
    // The button counts only because source is null along with None: GetTargetType looks at the
    // source territory first.
    if (reason == Reason::None) advice->targetUI = AIAdvice::Button::nextPhase;
    return advice;
}

// {0} the territory, {1} the player, {2} its continent, {3} what that gives.
AIAssistantAdvisor::Arguments AIAssistantAdvisor::AboutTerritory(const Territory* territory) const
{
    // No arguments for no territory; the row for None therefore can't use any.
    if (!territory) return {};
    const Region* region = territory->Region();
    return {GetTerritoryText(territory), GetPlayerText(&_player), GetRegionText(region),
            IntUtil::ToString(region->CaptureBonus())};
}

std::optional<AIAdvice> AIAssistantAdvisor::GetClaimAdvice(ClaimReason reason, Territory* territory) const
{
    Arguments arguments = AboutTerritory(territory);
    // GetLeadingPlayer wants a variable for its count, which isn't used here; only the player is
    // named, as {4} after the four common arguments.
    int count = 0;
    if (territory) arguments.push_back(GetPlayerText(territory->Region()->GetLeadingPlayer(count)));
    return AdviseMove(AdviceType::Claim, reason, arguments, territory, nullptr);
}

std::optional<AIAdvice> AIAssistantAdvisor::GetCapitalSelectAdvice(CapitalSelectReason reason,
                                                                   Territory* territory) const
{
    return AdviseMove(AdviceType::CapitalSelect, reason, AboutTerritory(territory), territory, nullptr);
}

std::optional<AIAdvice> AIAssistantAdvisor::GetCardTradeAdvice(CardTradeReason reason) const
{
    std::optional<AIAdvice> advice = Word(AdviceType::CardTrade, EnumUtil::ToString(reason),
                                          {GetPlayerText(&_player), IntUtil::ToString(int(_player.cards.size()))});
    // Unlike a move, a trade points at the cards when there is a reason, and at nothing when it is
    // None.
    if (advice && reason != CardTradeReason::None) advice->targetUI = AIAdvice::Button::cards;
    return advice;
}

std::optional<AIAdvice> AIAssistantAdvisor::GetDeployAdvice(DeployReason reason, Territory* territory) const
{
    return AdviseMove(AdviceType::Deploy, reason, AboutTerritory(territory), territory, nullptr);
}

std::optional<AIAdvice> AIAssistantAdvisor::GetAttackAdvice(AttackReason reason, Territory* source,
                                                            Territory* target) const
{
    Arguments arguments;
    // {0} source, {1} target, {2} the player, {3} the holder of the target, {4} and {5} their
    // regions, {6} and {7} the bonuses of those regions. If nobody holds the target, {3} is empty
    // but keeps its place, so the later numbers don't shift.
    if (source && target)
        arguments = {GetTerritoryText(source),
                     GetTerritoryText(target),
                     GetPlayerText(&_player),
                     GetPlayerText(target->Player()),
                     GetRegionText(source->Region()),
                     GetRegionText(target->Region()),
                     IntUtil::ToString(source->Region()->CaptureBonus()),
                     IntUtil::ToString(target->Region()->CaptureBonus())};
    return AdviseMove(AdviceType::Attack, reason, arguments, source, target);
}

std::optional<AIAdvice> AIAssistantAdvisor::GetFortifyAdvice(FortifyReason reason, Territory* source,
                                                             Territory* target) const
{
    Arguments arguments;
    // The numbers differ from those of an attack: there is no opponent, so {3} and {4} are the
    // regions of source and target.
    if (source && target)
        arguments = {GetTerritoryText(source), GetTerritoryText(target), GetPlayerText(&_player),
                     GetRegionText(source->Region()), GetRegionText(target->Region())};
    return AdviseMove(AdviceType::Fortify, reason, arguments, source, target);
}
