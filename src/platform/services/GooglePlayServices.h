/*
 * Interface to Google's sign-in, profile, friends and achievements. The base class acts as a
 * device without the service: the check says ServiceMissing, nobody is signed in and texts are
 * empty. Requests with a callback are answered with failure or an empty code before they return.
 */
#pragma once
#include "platform/services/OutsideService.h"
#include <string>
#include <vector>

// Google's library for players, their friends and their achievements.
class GooglePlayServices : public OutsideService<GooglePlayServices> {
public:
    // The codes of Google's own check.
    enum class GoogleAPIAvailabilityState {
        // Not one of Google's results; it marks that there is none yet.
        Undetermined = -1,
        Success = 0,
        ServiceMissing = 1,
        UpdateServiceRequired = 2,
        ServiceDisabled = 3,
        ServiceInvalid = 9,
        // Google's numbers have gaps, as from 3 to 9 and on to 18, so each value has to stay
        // written out.
        ServiceUpdating = 18,
    };
    struct Achievement {
        std::string id;
        bool isUnlocked = false;
        double percentComplete = 0;
    };
    struct AchievementDescription {
        std::string id, title, achievedDescription, unachievedDescription;
        bool isHidden = false;
        int points = 0;
    };
    struct Friend {
        std::string id, userName;
    };
    // An empty list comes with a failure too, so success decides.
    template <class Item> using Loaded = std::function<void(bool success, std::vector<Item>)>;

    virtual GoogleAPIAvailabilityState CheckAvailability() const { return GoogleAPIAvailabilityState::ServiceMissing; }
    virtual bool IsPlayGamesInstalled() const { return false; }
    virtual void Activate(bool isLogging) {} // with codes for the backend and the player's profile
    virtual bool IsAuthenticated() const { return false; }
    // Since the answer can come on another thread, what it touches has to allow for that.
    virtual void Authenticate(bool isSilent, Answer done) { Refuse(done); } // from any thread
    virtual std::string ServerAuthCode() const { return {}; }               // of the last sign-in; good for one use
    // There is no success flag; an empty code means that none was to be had.
    virtual void RequestServerAuthCode(std::function<void(const std::string& code)> done) { done({}); }
    virtual std::string UserName() const { return {}; }
    virtual std::string UserId() const { return {}; }
    virtual std::string UserAvatarURL() const { return {}; }
    virtual void LoadFriends(Loaded<Friend> done) { done(false, {}); }
    virtual void LoadAchievements(Loaded<Achievement> done) { done(false, {}); }
    virtual void LoadAchievementDescriptions(Loaded<AchievementDescription> done) { done(false, {}); }
    virtual void UnlockAchievement(std::string_view id, Answer done) { Refuse(done); }
    virtual void ShowAchievementsUI() {}
    virtual void SignOut() {}
};
