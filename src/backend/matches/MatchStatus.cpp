/*
 * Asks the backend how a match stands and turns the reply into a MatchStatus and one error code.
 * Ask hands the progress to GameManager and the chat messages to ZorvChat before it answers, so
 * the caller's callback runs after both have taken the reply. A failure is sent to the analytics
 * first and then still reaches the caller.
 */
#include "backend/matches/MatchStatus.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvChat.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnalytics.h"

static bool HasMatch()
{
    return !GameManager::gameStateSetup.empty() && !GameManager::gameStatePlayers.empty() &&
           !GameManager::gameStateSelection.empty();
}

void MatchStatus::Ask(const std::string& gameID, Answer answer)
{
    GameData::serverApi().GameStatus()->Call(
        [answer = std::move(answer)](const DServerApi& item, int error) {
            MatchStatus status;
            // A successful call without data becomes an error here, so the dereference below is
            // only reached when there is data.
            if (error == SUCCESS && !item.LoadedData()) error = CALL_ERROR_INVALID_PAYLOAD;
            if (error == SUCCESS) {
                const Json& reply = *item.LoadedData();
                // A flag counts as set only if it is the number 1; a missing one reads as 0.
                auto isOne = [&](const char* key) { return reply[key].To<int>().value_or(0) == 1; };
                const Json& winner = reply["winner"];
                status.isCompleted = isOne("started") && isOne("completed");
                status.longAbsence = isOne("started") && reply["longAbsence"].To<bool>().value_or(false);
                status.winnerID = winner["userID"].To<int64_t>().value_or(-1);
                status.winnerName = winner["userDisplayName"].To<std::string>().value_or("");
                // This has to precede HasMatch(), which judges the texts in GameManager as this
                // reply leaves them.
                if (isOne("started")) GameManager::ParseGameStatusProgress(reply);
                if (isOne("started") && isOne("isInProgress") && !isOne("completed")) {
                    status.isRunning = HasMatch();
                    if (reply["chatMessages"].IsList()) Zorv::Chat().ParseCommunityMessages(reply["chatMessages"]);
                }
                // A match that hasn't started, or is in progress while one of the three texts is
                // empty, ends up here unless it is completed or abandoned.
                if (!status.isRunning && !status.isCompleted && !status.longAbsence) error = ONLINE_GAME_INVALID;
            }
            if (error != SUCCESS) Report(error);
            answer(status, error);
        },
        Json::Object{{"key", gameID}});
}

void MatchStatus::Report(int error)
{
    if (MatchHost::Analytics().IsAvailable())
        MatchHost::Analytics().SendEvent("GameStatusFailed", {{"Error", std::to_string(error)}});
}
