#pragma once
#include "engine/base/Json.h"
#include "match/MatchHost.h"

// The backend's record of the match that is played. It gives the player their statistics and rewards; a match goes on
// without it.
class GameSession final : public MatchSession {
public:
    void Create(int gameType, const std::string& gameID, std::function<void()> onSuccess,
                std::function<void(int)> onError, bool forceRestart) override;
    void Join(int hostType, const std::string& gameID, std::function<void(int, std::string)> onSuccess,
              std::function<void(int)> onError) override;
    void Start(bool forceStart) override;
    void Update() override; // every ten seconds at most
    void End(std::span<Player* const> ranking, Player* winner) override;
    void Leave() override;
    void ReConnected() override;
    void Report(Player& player, int reason, std::string_view details) override;

    bool IsJoined() const { return _isJoined; }
    bool IsStarted() const { return _isStarted; }
    bool IsEnded() const { return _isEnded; }

    static void HandleError(int errorCode, bool isHost); // tells the player why a match can't be played

private:
    Json::Object Parameters() const;   // how the match stands
    static bool MustLogOut(int error); // says so after having done it
    static void CancelStart(int error);

    bool _isJoined = false, _isStarted = false, _isEnded = false;
    double _timeNextUpdate = 0;
    int _creation = 0; // number of the last one: later answers of former ones mean nothing
};
