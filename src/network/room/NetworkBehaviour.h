#pragma once
#include "engine/base/Json.h"
#include "network/RelayClient.h"
#include <functional>
#include <glm/vec3.hpp>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// One of the channels on which the devices of a room call each other. A call has a name and arguments, and runs where a
// receiver is registered for the name. NetworkCall lists them all, with their arguments and with who may make them.
//   Network::Common().Receive("RPC_UpdateRound", [](int round) { GameManager::currentRound = round; });
//   Network::Common().RPC_Others("RPC_UpdateRound", round);
class NetworkBehaviour {
public:
    enum class EventID { RefreshPlayers = 0, Setup = 1, ChangeHost = 2 };

    explicit NetworkBehaviour(int viewID) : _viewID(viewID) {}
    virtual ~NetworkBehaviour() = default;
    NetworkBehaviour(const NetworkBehaviour&) = delete;

    // Outside a room, and where this device may not make the call, nothing happens. Calls that NetworkCall marks as
    // kept also reach who comes later.
    template <class... Args> void RPC_All(std::string_view name, const Args&... args) // runs here before it returns
    {
        Send(name, RelayClient::Target::All, {ToJson(args)...});
    }
    template <class... Args> void RPC_Others(std::string_view name, const Args&... args)
    {
        Send(name, RelayClient::Target::Others, {ToJson(args)...});
    }
    template <class... Args> void RPC_Host(std::string_view name, const Args&... args) // maybe this device itself
    {
        Send(name, RelayClient::Target::Host, {ToJson(args)...});
    }

    // The receiver takes what the call carries: int or an enumeration, float, bool, std::string, glm::vec3, or a
    // std::vector of int or std::string. One receiver a name: a later one replaces it.
    template <class Receiver> void Receive(std::string_view name, Receiver receiver)
    {
        Add(name, std::function(std::move(receiver)));
    }

    // Told to the server, which keeps the newest of each kind with the match record.
    static void RaisePathEvent(EventID id, Json::List content);

private:
    friend class Network;
    using Runner = std::function<void(const Json::List& args)>;

    void Send(std::string_view name, RelayClient::Target target, Json::List args) const;
    void AddRunner(std::string_view name, std::string_view kinds, Runner runner);

    template <class... Args> void Add(std::string_view name, std::function<void(Args...)> receiver)
    {
        AddRunner(name, std::string{KindOf<std::decay_t<Args>>()...},
                  [receiver = std::move(receiver)](const Json::List& args) {
                      [&]<std::size_t... I>(std::index_sequence<I...>) {
                          receiver(FromJson<std::decay_t<Args>>(args[I])...);
                      }(std::index_sequence_for<Args...>());
                  });
    }

    // As NetworkCall::arguments writes it.
    template <class T> static constexpr char KindOf()
    {
        if constexpr (std::is_same_v<T, bool>)
            return 'b';
        else if constexpr (std::is_same_v<T, int> || std::is_enum_v<T>)
            return 'i';
        else if constexpr (std::is_same_v<T, float>)
            return 'f';
        else if constexpr (std::is_same_v<T, std::string>)
            return 't';
        else if constexpr (std::is_same_v<T, glm::vec3>)
            return 'v';
        else if constexpr (std::is_same_v<T, std::vector<int>>)
            return 'I';
        else if constexpr (std::is_same_v<T, std::vector<std::string>>)
            return 'T';
        else
            static_assert(!sizeof(T), "no call carries this type");
    }

    template <class T> static Json ToJson(const T& value)
    {
        if constexpr (std::is_enum_v<T>)
            return Json(int(value));
        else if constexpr (std::is_same_v<T, glm::vec3>)
            return Json::List{value.x, value.y, value.z};
        else if constexpr (std::is_constructible_v<Json, const T&>)
            return Json(value);
        else
            return Json(Json::List(std::begin(value), std::end(value)));
    }

    template <class T> static T FromJson(const Json& value) // its kind has been checked
    {
        if constexpr (std::is_same_v<T, glm::vec3>) {
            const Json::List& parts = value.Items();
            return {FromJson<float>(parts[0]), FromJson<float>(parts[1]), FromJson<float>(parts[2])};
        } else if constexpr (KindOf<T>() == 'I' || KindOf<T>() == 'T') {
            T list;
            for (const Json& item : value.Items()) list.push_back(FromJson<typename T::value_type>(item));
            return list;
        } else {
            return value.To<T>().value();
        }
    }

    const int _viewID;
    std::map<std::string, Runner, std::less<>> _receivers;
};
