#pragma once
#include "ai/AIParam.h"
#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

class AIHelper;
class AIPersona;
class Player;
class Territory;

// Chooses the move to advise among the best ones, as the persona scores them. Asked again in the same phase, it goes on
// to the next of them.
class AIAssistantPlanner {
public:
    using Pair = std::pair<Territory*, Territory*>; // from, to; none when there is nothing to advise
    static constexpr float ChoiceScoreRatio = 0.6f; // of the best score: what is worse isn't advised
    static constexpr int MaxChoiceCount = 3;

    AIAssistantPlanner(Player& player, AIPersona& persona) : _player(player), _persona(persona) {}

    void ResetChoices(); // another phase has begun
    Territory* SuggestClaim();
    Territory* SuggestCapitalSelect();
    bool SuggestCardTrade(); // at every other request while one is possible
    Territory* SuggestDeployment();
    Pair SuggestAttack();
    Pair SuggestFortification();

    // The next one of the best.
    template <class T> T SelectChoice(std::vector<AIParam<T>> choices);

private:
    template <class Targets, class SourceScore, class TargetScore>
    Pair SuggestPair(SourceScore scoreSource, Targets targetsOf, TargetScore scoreTarget);

    Player& _player;
    AIPersona& _persona;
    bool _suggestCardFlag = false;
    int _choiceIndex = 0;
};

template <class T> T AIAssistantPlanner::SelectChoice(std::vector<AIParam<T>> choices)
{
    if (choices.empty()) return {};
    std::ranges::stable_sort(choices, std::greater(), &AIParam<T>::score);
    if (int(choices.size()) > MaxChoiceCount) choices.resize(MaxChoiceCount);
    const float least = choices.front().score * ChoiceScoreRatio;
    std::erase_if(choices, [least](const AIParam<T>& choice) { return choice.score < least; });
    return choices[std::size_t(_choiceIndex++) % choices.size()].value;
}
