#pragma once
#include "data/DServerApi.h"
#include "engine/base/Event.h"
#include "match/host/MatchSession.h"

// The backend's record of the match that is played. It gives the player their statistics and rewards; a match on this
// device goes on without it. Who isn't signed in has none.
class GameSession final : public MatchSession {
public:
    // For whoever tells the player.
    static Event<int, bool> Refused; // the match can't be played: the error, and whether this device is its host
    static Event<int> WithoutRecord; // it goes on, though the backend had an error
    static Event<> LoggedOut;        // the backend asked for it: nobody is signed in any more

    static Event<> Hosted; // the match that this device hosts has its record: others can come

    void Create(int gameType, const std::string& gameID, std::function<void()> onSuccess,
                std::function<void(int)> onError, bool forceRestart) override;
    void Join(int hostType, const std::string& gameID, bool isUnderWay, std::function<void(int, std::string)> onSuccess,
              std::function<void(int)> onError) override;
    void Start(bool forceStart, std::span<Player* const> inactivePlayers = {}) override;
    void Update() override; // every ten seconds at most
    void End(std::span<Player* const> ranking, Player* winner) override;
    void Leave() override;
    void ChangeHost() override;
    void ReConnected() override;
    void HandleError(int errorCode, bool isHost) override;
    void Report(Player& player, int reason, std::string_view details, std::function<void(int)> then) override;

private:
    void Call(const DServerApi& operation, Json::Object parameters, std::function<void(int)> onError = {});
    Json::Object Parameters() const; // how the match stands
    void OnGameCreated(const DServerApi& item) const;
    void Close(const Json::Object& result);
    void TakeControl(std::function<void()> then); // of the record, as the room's host
    void OnStartRefused(int error);
    bool MustLogOut(int error); // says so after having begun it
    static void TrackGameStart();

    double _timeNextUpdate = 0;
    int _creation = 0; // number of the last one: later answers of former ones mean nothing
};
