/*
 * Passes signs of life, warnings and the turn's clock between the devices of an online match by
 * remote calls, whose receivers Listen registers. A touch closes the warning on this device and
 * goes to everybody, where the player is found by device ID. Warnings start at the host and open
 * only on the device of the player concerned. A device can also ask the host for its counts; the
 * host answers to all at once, and the answer overwrites what they hold.
 */
#include "network/match/MatchActivity.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/BoolUtil.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchScreen.h"
#include "network/room/Network.h"
#include "network/room/NetworkManager.h"
#include "network/room/PhotonPlayerExtentions.h"
#include <fmt/format.h>

bool MatchActivity::inactivityWarningState = false, MatchActivity::inactivityWarningOpen = false;
double MatchActivity::timeLastTouch = 0;

static bool IsOnlineMatch()
{
    return Network::IsGame() && Network::IsOnlineGame();
}

// One "index:time:flag|" entry for each player. The receiver in Listen splits at the same signs,
// so both must change together.
static std::string WriteTimes()
{
    std::string times;
    for (const Player* player : GameManager::players)
        times += fmt::format("{}:{}:{}|", player->IdxPlayer(), NumberText::Write(player->timeInactive),
                             BoolUtil::ToIntString(player->hasSentInactiveWarning));
    return times;
}

void MatchActivity::PingActivityTouch()
{
    if (!IsOnlineMatch() || !GameManager::game()->player()) return;
    // Drops touches that follow too soon: with an interval of 5 and the last one at 20, a touch at
    // 25 is still dropped, since it takes more than the interval.
    if (Clock::Unscaled() - timeLastTouch <= Config::timeSendOutTouchActivity) return;
    timeLastTouch = Clock::Unscaled();
    if (inactivityWarningOpen) MatchHost::Screen().CloseInactivityWarning();
    inactivityWarningOpen = inactivityWarningState = false;
    if (Player* own = GameManager::game()->devicePlayer()) own->hasSentInactiveWarning = false;
    Network::Common().RPC_All("RPC_PingActivityTouch", PhotonPlayerExtentions::GetDeviceId(NetworkManager::player()));
}

void MatchActivity::SendInactivityMessage(Player& player, float timeWarning)
{
    if (!IsOnlineMatch() || !NetworkManager::isHost()) return;
    // What goes to the others doesn't come back to the host, so its own player is warned directly.
    if (player.isDevice()) return OpenWarning(timeWarning);
    Network::Common().RPC_Others("RPC_SendInactivityMessage", player.IdxPlayer(), timeWarning);
}

void MatchActivity::OpenWarning(float timeWarning)
{
    inactivityWarningOpen = inactivityWarningState = true;
    Settings::Vibrate();
    MatchHost::Screen().OpenInactivityWarning(timeWarning);
}

void MatchActivity::GetActivityTimes()
{
    const GameControl* game = GameManager::game();
    if (Network::IsOnlineGame() && game && game->devicePlayer()) Network::Common().RPC_Host("RPC_GetActivityTimes");
}

void MatchActivity::SendActivityTimes()
{
    if (IsOnlineMatch() && NetworkManager::isHost()) Network::Common().RPC_All("RPC_SendActivityTimes", WriteTimes());
}

void MatchActivity::SyncTime()
{
    // Added because the clock runs on while the message travels: 10 seconds passed here are sent
    // as 10.6.
    constexpr double onTheWay = 0.6; // seconds
    if (!IsOnlineMatch() || GameManager::turnTime == eTurnTime::Unlimited) return;
    const GameControl& game = *GameManager::game();
    Network::Common().RPC_Others("RPC_SyncTime", float(game.timePassed() + onTheWay), GameManager::GetCurrentTurn());
}

void MatchActivity::Listen()
{
    NetworkBehaviour& common = Network::Common();
    common.Receive("RPC_PingActivityTouch", [](const std::string& deviceId) {
        if (!IsOnlineMatch()) return;
        for (Player* player : GameManager::players)
            if (player->deviceId == deviceId) NetworkGame::ShowUp(*player);
    });
    common.Receive("RPC_SendInactivityMessage", [](int index, float timeWarning) {
        Player* player = Network::GetPlayer(index);
        if (!IsOnlineMatch() || !player) return;
        player->hasSentInactiveWarning = true;
        if (player->isDevice()) OpenWarning(timeWarning);
    });
    common.Receive("RPC_GetActivityTimes", SendActivityTimes);
    common.Receive("RPC_SendActivityTimes", [](const std::string& times) {
        if (!IsOnlineMatch()) return;
        for (std::string_view one : StringUtil::SplitAt(times, "|")) {
            const auto parts = StringUtil::SplitAt(one, ":");
            int index = -1;
            const auto time = parts.size() > 1 ? NumberText::ReadDouble(parts[1]) : 0;
            // An entry whose index can't be read, such as an empty one, is skipped. A time of 0
            // passes, as !time only asks whether there is a reading.
            if (!IntUtil::TryParseInt(parts[0], index) || !time) continue;
            Player* player = Network::GetPlayer(index);
            if (!player) continue;
            player->timeInactive = float(*time);
            player->hasSentInactiveWarning = parts.size() > 2 && BoolUtil::Parse(parts[2]);
            // The host counts this player as not warned, so a warning still open here is out of
            // date. It is handled like a touch, under the same interval limit.
            if (player->isDevice() && inactivityWarningOpen && !player->hasSentInactiveWarning) PingActivityTouch();
        }
    });
    common.Receive("RPC_SyncTime", [](float timePassed, int index) {
        if (!IsOnlineMatch() || GameManager::turnTime == eTurnTime::Unlimited) return;
        // The clock counts only for the turn it was read in. If the sender is at player 2 and this
        // device still at player 1, the time is logged and dropped, else it would land on the
        // wrong turn.
        if (index == GameManager::GetCurrentTurn()) return GameManager::game()->SetTimePassed(timePassed);
        (Network::MayCrossNews() ? Log::Info : Log::Warning)(
            fmt::format(
                "SyncTime called for wrong player. Potential Turn Skip bug prevented | Expected: {} | Current: {}",
                index, GameManager::GetCurrentTurn()),
            nullptr);
    });
}
