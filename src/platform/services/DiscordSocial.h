/*
 * Describes a player's activity and the client that shows it. A caller takes an activity from
 * GetActivity, fills in the rest and hands it to UpdateRichPresence. Without a derived class
 * IsInitialized stays false and the calls do nothing.
 */
#pragma once
#include "platform/services/OutsideService.h"
#include <cstdint>
#include <string>

class DMap;

// What friends on Discord see of a player.
struct DiscordActivity {
    // The numbers are Discord's own, so they mustn't be renumbered.
    enum class ActivityType { Playing = 0, Streaming = 1, Listening = 2, Watching = 3 };
    ActivityType Type = ActivityType::Playing;
    int64_t ApplicationId = 0;
    std::string Name, State, Details;
    struct {
        int64_t Start = 0, End = 0; // Unix seconds; 0 without
    } Timestamps;
    struct {
        std::string LargeImage, LargeText, SmallImage, SmallText;
    } Assets;
    struct {
        std::string Id;
        int CurrentSize = 0, MaxSize = 0;
    } Party;
    struct {
        std::string Match, Join, Spectate;
    } Secrets;
    bool Instance = false;
};

// The Discord client on the player's computer.
class DiscordSocial : public OutsideService<DiscordSocial> {
public:
    virtual bool IsInitialized() const { return false; }
    // Answers false before it returns.
    virtual void Init(Answer done) { Refuse(done); }
    virtual int64_t UserID() const { return 0; }
    virtual std::string Username() const { return {}; }
    virtual void OnUpdate() {} // in every frame
    // Here it gives a default activity: type Playing, no times, an empty party.
    virtual DiscordActivity GetActivity(bool setStartTime, const DMap* map) const { return {}; }
    virtual void UpdateRichPresence(const DiscordActivity& activity) {}
    virtual void ClearRichPresence() {}
};
