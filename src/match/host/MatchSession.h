#pragma once
#include <functional>
#include <span>
#include <string>
#include <string_view>

class Player;

// The match record on the backend. Without a backend every creation succeeds at once.
class MatchSession {
public:
    virtual ~MatchSession() = default;
    std::string gameID; // empty without a record
    bool isJoined = false, isStarted = false, isEnded = false;
    virtual void Create(int gameType, const std::string& gameID, std::function<void()> onSuccess,
                        std::function<void(int)> onError, bool forceRestart)
    {
        onSuccess();
    }
    // A match that is under way has its record already: this device returns to it.
    virtual void Join(int hostType, const std::string& gameID, bool isUnderWay,
                      std::function<void(int, std::string)> onSuccess, std::function<void(int)> onError)
    {
        onSuccess(hostType, gameID);
    }
    virtual void Start(bool forceStart, std::span<Player* const> inactivePlayers = {}) {} // AI players took over these
    virtual void Update() {}
    virtual void End(std::span<Player* const> ranking, Player* winner) {}
    virtual void Leave() {}
    void Forget() { isJoined = isStarted = false; } // the match goes on without this device, which may begin another
    virtual void ChangeHost() {}                    // this device has become the room's host
    virtual void ReConnected() {}
    virtual void HandleError(int errorCode, bool isHost) {} // tells the player why a match can't be played
    // A player to the operators, with the match as it stands.
    virtual void Report(Player& player, int reason, std::string_view details, std::function<void(int error)> then = {})
    {
    }
};
