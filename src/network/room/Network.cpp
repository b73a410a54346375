/*
 * Takes in the calls that reach this device and runs the receivers registered for them. A call
 * passes through Receive, which may put it aside until the match exists, and then Run, which
 * unwraps it, checks its form and sender, skips kept calls that have run before, and hands over
 * the arguments. The channels and what is remembered about calls live in one object, built on
 * first use and thrown away by Initialize.
 */
#include "network/room/Network.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchScreen.h"
#include "match/players/Player.h"
#include "network/room/NetworkCall.h"
#include "network/room/NetworkManager.h"
#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <memory>
#include <optional>
#include <set>

namespace {
struct Channels {
    NetworkBehaviour common{1}, announcement{4};
    NetworkChat chat;
    NetworkAlliance alliance;
    NetworkAlert alert;
    NetworkGame game;
    // Sorted by view ID, since Run takes the channel at view - 1: common has 1 and place 0,
    // announcement 4 and place 3.
    std::array<NetworkBehaviour*, 6> all{&common, &chat, &alliance, &announcement, &alert, &game};
    std::set<std::string> refused; // what the log has told of calls
    std::vector<RelayCall> early;  // kept ones, told on the way back before the match was there
    int turn = -1;
    double newsTime = 0; // when the turn last went on, or somebody came back
    bool isBehind = false;
};
std::unique_ptr<Channels> channels;
// Points to a local variable of Run, so it is set only while a receiver runs.
const RelayCall* caller = nullptr;

Channels& TheChannels()
{
    // Initialize destroys this object, so a reference to a channel from before must not be used
    // after it.
    if (!channels) channels = std::make_unique<Channels>();
    return *channels;
}

// Who sends what they shouldn't does it again, and can make up names.
bool IsToldFirst(const std::string& refusal)
{
    constexpr std::size_t most = 100;
    std::set<std::string>& refused = TheChannels().refused;
    // The size is asked first: once 100 refusals are stored, new ones are neither stored nor
    // logged.
    return refused.size() < most && refused.insert(refusal).second;
}

void LogOnce(const RelayCall& call, std::string_view why)
{
    // Only the name counts, so a second reason for refusing the same call stays out of the log.
    if (IsToldFirst(call.name)) Log::Warning(fmt::format("{} of device {} {}", call.name, call.device, why));
}

// The number of a kept call; none of the others.
std::optional<int> TakeOutOfEnvelope(RelayCall& call)
{
    if (call.name != NetworkCall::envelope || call.args.size() < 2) return std::nullopt;
    const int number = call.args[0].To<int>().value_or(0);
    call.name = call.args[1].To<std::string>().value_or("");
    // The arguments [77, "RPC_X", 3] leave a call RPC_X with [3], and 77 is returned.
    call.args.erase(call.args.begin(), call.args.begin() + 2);
    return number;
}

// There is such a call, and its sender may make it.
bool IsTheirs(const RelayCall& call, bool isKept)
{
    const NetworkCall* known = NetworkCall::Find(call.view, call.name);
    if (!known) return LogOnce(call, "is unknown"), false;
    // A kept call must have come in an envelope and any other must not, so the way it was sent
    // can't be swapped.
    if (isKept != (known->way == NetworkCall::Kept) || !known->Fits(call))
        return LogOnce(call, "has a wrong form"), false;
    if (known->MayCome(call) && (known->way != NetworkCall::ToHost || NetworkManager::isHost())) return true;
    const bool isLate = known->IsOfTurn() && Network::MayCrossNews();
    if (!call.isKept && !isLate) LogOnce(call, "isn't theirs"); // kept: from a match not known here yet
    return false;
}

// Of the last kept calls the device knows which it has run, also after a restart. A room that is joined again tells
// them all once more.
bool IsNew(int id)
{
    constexpr std::size_t most = 10;
    std::vector<std::string> known = Settings::rpcBuffer();
    const std::string text = std::to_string(id);
    if (std::ranges::find(known, text) != known.end()) return false;
    known.push_back(text);
    // An eleventh number pushes out the oldest, which would then count as new again.
    if (known.size() > most) known.erase(known.begin());
    Settings::SetRpcBuffer(known);
    return true;
}
} // namespace

void Network::Initialize()
{
    channels.reset();
}

NetworkBehaviour& Network::Common()
{
    return TheChannels().common;
}

NetworkChat& Network::Chat()
{
    return TheChannels().chat;
}

NetworkAlliance& Network::Alliance()
{
    return TheChannels().alliance;
}

NetworkBehaviour& Network::Announcement()
{
    return TheChannels().announcement;
}

NetworkAlert& Network::Alert()
{
    return TheChannels().alert;
}

NetworkGame& Network::Game()
{
    return TheChannels().game;
}

bool Network::IsGame()
{
    return MatchHost::Screen().IsCurrent() && GameManager::game();
}

bool Network::IsOnlineGame()
{
    return Config::SetupIsOnline() && NetworkManager::isJoined();
}

bool Network::HasPlayer(int index)
{
    return IsGame() && GetSeat(index);
}

Player* Network::GetPlayer(int index)
{
    return IsGame() ? GetSeat(index) : nullptr;
}

Player* Network::GetSeat(int index)
{
    // Indices come from other devices, so anything outside 0 to PlayerCount() - 1 gives nobody.
    const bool isSeat = GameManager::game() && index >= 0 && index < GameManager::PlayerCount();
    return isSeat ? GameManager::players[std::size_t(index)] : nullptr;
}

bool Network::IsDevicePlayer(int index)
{
    const Player* player = GetPlayer(index);
    return player && player->isDevice();
}

const RelayCall& Network::Caller()
{
    // Outside a receiver the caller is an empty call, so the reference is valid at any time.
    static const RelayCall nobody;
    return caller ? *caller : nobody;
}

bool Network::MayCrossNews()
{
    constexpr double longestWay = 10;
    return Clock::Unscaled() - TheChannels().newsTime < longestWay;
}

bool Network::IsBehind()
{
    return TheChannels().isBehind && NetworkManager::isJoined();
}

void Network::SetIsBehind(bool value)
{
    TheChannels().isBehind = value;
}

void Network::ExpectNews()
{
    TheChannels().newsTime = Clock::Unscaled();
}

void Network::Receive(const RelayCall& sent)
{
    // Kept calls wait only while this device is returning and has no match yet. Others run at once
    // even then.
    const bool isEarly = NetworkManager::Entry() == NetworkManager::eEntry::returning && !GameManager::game();
    if (!isEarly || !sent.isKept) return Run(sent);
    TheChannels().early.push_back(sent);
}

void Network::HearEarly()
{
    // The list is emptied before the first call runs, so a receiver that gets here again doesn't
    // repeat it.
    for (const RelayCall& call : std::exchange(TheChannels().early, {})) Run(call, true);
}

void Network::ForgetEarly()
{
    TheChannels().early.clear();
}

void Network::Run(const RelayCall& sent, bool isAgain)
{
    // This comes before IsTheirs, which asks MayCrossNews whether a call that doesn't fit may just
    // be late.
    if (std::exchange(TheChannels().turn, GameManager::GetCurrentTurn()) != GameManager::GetCurrentTurn()) ExpectNews();
    RelayCall call = sent;
    const std::optional<int> number = TakeOutOfEnvelope(call);
    if (!IsTheirs(call, number.has_value())) return;
    if (call.name == NetworkCall::reConnect) ExpectNews();
    if (call.name == NetworkCall::start) {
        const bool isReturning = NetworkManager::Entry() == NetworkManager::eEntry::returning;
        // The room has a match even if the start itself is skipped below.
        NetworkManager::SetHasMatch();
        if (call.isKept && isReturning) return; // it would put the match back to its opening
    }
    // IsTheirs has already refused a view that NetworkCall doesn't list, so it doesn't get as far
    // as this index.
    const auto& receivers = TheChannels().all[std::size_t(call.view - 1)]->_receivers;
    const auto receiver = receivers.find(call.name);
    if (receiver == receivers.end()) return LogOnce(call, "has no receiver");
    // IsNew also stores the number, so it is asked before isAgain: a call from HearEarly runs in
    // any case, but is remembered too. A call without a receiver has left above and isn't marked
    // as run.
    if (number && !IsNew(*number) && !isAgain) {
        const std::string refusal = fmt::format("RPC command already executed, Abort '{}'", call.name);
        if (IsToldFirst(refusal)) Log::Info(refusal);
        return;
    }
    const auto run = receiver->second; // it may replace itself
    // A receiver may send with RPC_All, which runs another receiver inside this one. The outer
    // call is put back afterwards.
    const RelayCall* const outer = std::exchange(caller, &call);
    Contain(call.name, nullptr, [&] { run(call.args); });
    caller = outer;
}
