/*
 * Registers receivers and sends calls for one channel. Both look the name up in NetworkCall first,
 * so a call with an unknown name or the wrong kinds of arguments is logged here and goes no
 * further. Send then checks whether this device may make the call, and wraps kept ones in an
 * envelope.
 */
#include "network/room/NetworkBehaviour.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "network/room/Network.h"
#include "network/room/NetworkCall.h"
#include "network/room/NetworkManager.h"
#include <fmt/format.h>

void NetworkBehaviour::AddRunner(std::string_view name, std::string_view kinds, Runner runner)
{
    const NetworkCall* call = NetworkCall::Find(_viewID, name);
    // A receiver for (int, bool) has the kinds "ib", which must equal the listed ones exactly.
    // FromJson relies on that.
    if (!call || call->arguments != kinds)
        return Log::Error(fmt::format("{} carries '{}', not '{}'", name, call ? call->arguments : "nothing", kinds));
    _receivers.insert_or_assign(std::string(name), std::move(runner));
}

void NetworkBehaviour::Send(std::string_view name, RelayClient::Target target, Json::List args) const
{
    constexpr int longestStep = 999; // milliseconds by which two calls of one moment differ
    const RelayRoom* room = NetworkManager::room();
    const NetworkCall* known = NetworkCall::Find(_viewID, name);
    if (!known) return Log::Error(fmt::format("Nobody knows the call {}", name));
    if (!room) return;
    const RelayMember& me = NetworkManager::player();
    RelayCall call{_viewID,
                   std::string(name),
                   std::move(args),
                   room->me,
                   me.device,
                   me.properties["userId"].To<int64_t>().value_or(0),
                   NetworkManager::isHost()};
    // Checked before the envelope is added, as the listed form covers only the call's own
    // arguments.
    if (!known->Fits(call)) return Log::Error(fmt::format("{} doesn't carry {}", name, Json(call.args).Write()));
    if (!known->MayCome(call) || (known->IsOfTurn() && Network::IsBehind())) return;
    if (name == NetworkCall::start) NetworkManager::SetHasMatch();
    if (known->way == NetworkCall::Kept) {
        const uint32_t time = uint32_t(NetworkManager::ServerTime());
        // Unsigned subtraction wraps instead of overflowing: 5000 less 250 gives 4750, and 100
        // less 250 becomes -150 as a signed number.
        const Json id = int32_t(time - uint32_t(Random::Range(0, longestStep + 1)));
        // The exchange moves the real name into the arguments, behind the number, and leaves the
        // envelope's name on the call. TakeOutOfEnvelope undoes this.
        call.args.insert(call.args.begin(), {id, std::exchange(call.name, NetworkCall::envelope)});
        target = target == RelayClient::Target::All ? RelayClient::Target::AllKept : RelayClient::Target::OthersKept;
    }
    NetworkManager::Client()->Call(_viewID, call.name, target, std::move(call.args));
}

void NetworkBehaviour::RaisePathEvent(EventID id, Json::List content)
{
    // While this device is behind, its picture of the players must not replace the newer one on
    // the server.
    if (id == EventID::RefreshPlayers && Network::IsBehind()) return;
    if (NetworkManager::isJoined()) NetworkManager::Client()->Tell(int(id), std::move(content));
}
