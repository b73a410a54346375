/*
 * Checks the advice seat 0 gets on small boards laid out as a row of lands, each given as owner
 * and units. A test lays out the row, starts seat 0's turn with Begin and then requests advice
 * through Ask. The assistant is shared and remembers earlier requests, so the number and order of
 * Ask calls decide what the next one returns.
 */
#include "ai/assistant/AIAssistant.h"
#include "AIFixture.h"
#include "match/turns/GameControlCards.h"
#include <set>

// Seat 0 is a person at this device, who is advised.
class AIAssistantTest : public AIFixture {
protected:
    void Begin(GameControl::eMode mode, int units = 0)
    {
        Seat(0).SetupHuman(true);
        BeginTurn(0, mode);
        Seat(0).SetUnits(units);
    }
    // Throws when there is no advice, which fails the test. Where none is expected, GetAdvice is
    // called directly.
    static AIAdvice Ask() { return AIAssistant::Get()->GetAdvice().value(); }
};

TEST_F(AIAssistantTest, AdvisesTheMoveThatWinsAndNamesWhatItMeans)
{
    StartOnRow(2, {{0, 9}, {1, 1}, {1, 1}, {0, 1}});
    Begin(GameControl::eMode::combat);
    const AIAdvice advice = Ask();
    EXPECT_EQ(advice.GetTargetType(), AIAdvice::TargetType::SourceAndTargetTerritory);
    EXPECT_EQ(advice.sourceTerritory, &Land(0));
    EXPECT_EQ(advice.targetTerritory, &Land(1));
    EXPECT_NE(advice.header, "");
    EXPECT_EQ(advice.message.find('{'), std::string::npos) << advice.message;

    Land(0).SetUnits(1);
    const AIAdvice nothing = Ask();
    EXPECT_EQ(nothing.GetTargetType(), AIAdvice::TargetType::TargetUI);
    EXPECT_EQ(nothing.targetUI, AIAdvice::Button::nextPhase);
    BeginTurn(1, GameControl::eMode::combat);
    EXPECT_FALSE(AIAssistant::Get()->GetAdvice());
}

TEST_F(AIAssistantTest, GoesThroughTheBestMovesAndBeginsAnewWithEachPhase)
{
    StartOnRow(2, {{0, 3}, {1, 3}, {0, 3}, {1, 3}, {0, 3}});
    Begin(GameControl::eMode::deploy, 5);
    std::vector<Territory*> asked;
    for (int i = 0; i < 6; ++i) asked.push_back(Ask().sourceTerritory.Get());
    const std::size_t different = std::set(asked.begin(), asked.end()).size();
    EXPECT_GT(different, 1u);
    for (std::size_t i = different; i < asked.size(); ++i) EXPECT_EQ(asked[i], asked[i - different]);
    // Moves off the start of the cycle. After 6 requests a cycle of 2 or 3 would be back at
    // asked[0] anyway; after 7 it would go on with asked[1], so only a new start gives asked[0].
    Ask();
    ++GameManager::currentRound;
    EXPECT_EQ(Ask().sourceTerritory, asked[0]);
}

TEST_F(AIAssistantTest, TellsOfCardsAtEveryOtherRequest)
{
    StartOnRow(2, {{0, 3}, {1, 3}, {0, 3}});
    Begin(GameControl::eMode::deploy, 5);
    EXPECT_EQ(Ask().targetUI, AIAdvice::Button::none);
    Seat(0).cards = {{Card::A, &Land(0)}, {Card::A, &Land(1)}, {Card::A, &Land(2)}};
    ++GameManager::currentRound;
    for (auto button : {AIAdvice::Button::cards, AIAdvice::Button::none, AIAdvice::Button::cards})
        EXPECT_EQ(Ask().targetUI, button);
}

TEST_F(AIAssistantTest, EveryReasonHasWords)
{
    auto check = [](DAIAdvice::AdviceType type, auto reason) {
        // The argument only carries the enum type. Each value's name is the key to its text, so a
        // value added or renamed without matching words fails here.
        for (const auto& [value, name] : EnumNames<decltype(reason)>)
            EXPECT_TRUE(DAIAdvice::GetAdivce(DAIAdvice::PersonalityType::Standard, type, name)) << name;
    };
    check(DAIAdvice::AdviceType::Claim, ClaimReason{});
    check(DAIAdvice::AdviceType::CapitalSelect, CapitalSelectReason{});
    check(DAIAdvice::AdviceType::CardTrade, CardTradeReason{});
    check(DAIAdvice::AdviceType::Deploy, DeployReason{});
    check(DAIAdvice::AdviceType::Attack, AttackReason{});
    check(DAIAdvice::AdviceType::Fortify, FortifyReason{});
}
