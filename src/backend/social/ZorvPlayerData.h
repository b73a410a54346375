/*
 * Describes players as plain values in three layers: the common data, a leaderboard row with
 * points and position, and a profile with statistics. Each layer reads its own part from the same
 * backend record and passes that record down to its base. After construction, the setter for the
 * display name and the visitor in Fields are the ways to change the common data.
 */
#pragma once
#include "backend/Zorv.h"
#include "backend/account/ZorvUserCustomization.h"
#include "backend/matches/ZorvGameStatsData.h"
#include "data/ZorvUserVip.h"
#include <algorithm>

// Declarations are enough for these two, because the classes below only return pointers to them.
class DCountry;
class DPlayerRating;

// What the backend tells of a player to others.
class ZorvPlayerData {
public:
    using Platform = Zorv::SocialNetworkID;

    ZorvPlayerData() = default;
    explicit ZorvPlayerData(const Json& reply);
    static ZorvPlayerData Unknown();
    // From a player record that came as a text inside another record; none when it can't be read.
    static std::optional<ZorvPlayerData> FromText(const std::string& text);

    int64_t UserID() const { return _userID; } // -1 for the unknown player
    const std::string& UserRef() const { return _userRef; }
    const std::string& DisplayName() const { return _displayName; }
    void SetDisplayName(std::string name) { _displayName = std::move(name); }
    const ZorvUserCustomization& Customization() const { return _customization; }
    eLanguage Language() const { return _language; }
    float Rank() const { return _rank; }
    bool Online() const { return _online; }
    int64_t LastOnline() const { return _lastOnline; } // Unix seconds
    DateTime GetLastOnlineTime() const;                // UTC
    bool HasPremium() const { return _hasPremium; }
    const std::vector<Platform>& Platforms() const { return _platforms; } // where else they sign in
    bool HasPlatform(Platform platform) const { return std::ranges::count(_platforms, platform) > 0; }
    const DCountry* Country() const; // "Unspecified" when it is unknown
    const ZorvUserVip& VIP() const { return _vip; }
    bool IsDevicePlayer() const { return _userID == Zorv::UserID(); }
    bool IsFriend() const;

    // Hands every member with its name to a visitor, by reference, so the visitor can read or
    // write it. A new member needs an entry here to be included. The names differ from the keys of
    // a backend record, "_userID" against "userID", so the two forms can't be exchanged. Points,
    // position and statistics of the derived classes aren't visited.
    void Fields(auto& field)
    {
        field("_userID", _userID), field("_userRef", _userRef), field("_displayName", _displayName);
        field("_customization", _customization), field("_language", _language), field("_rank", _rank);
        field("_online", _online), field("_lastOnline", _lastOnline), field("_hasPremium", _hasPremium);
        field("_platforms", _platforms), field("_country", _country), field("_vip", _vip);
    }

private:
    // 0 stands for no number, and queries treat it that way.
    int64_t _userID = 0;
    std::string _userRef, _displayName;
    ZorvUserCustomization _customization;
    eLanguage _language = eLanguage::en;
    float _rank = 0;
    bool _online = false;
    int64_t _lastOnline = 0;
    bool _hasPremium = false;
    std::vector<Platform> _platforms;
    std::string _country;
    ZorvUserVip _vip;
};

// A row of the leaderboard.
class ZorvLeaderboardPlayerData : public ZorvPlayerData {
public:
    explicit ZorvLeaderboardPlayerData(const Json& reply);
    float Points() const { return _points; }
    int Position() const { return _position; }
    const DPlayerRating* Rating() const;

private:
    // Neither has a default value; the only constructor that takes a record sets both.
    float _points;
    int _position;
};

// With all statistics, for a profile.
class ZorvDetailedPlayerData : public ZorvLeaderboardPlayerData {
public:
    explicit ZorvDetailedPlayerData(const Json& reply) : ZorvLeaderboardPlayerData(reply), _gameStats(reply) {}
    const ZorvGameStatsData& GameStats() const { return _gameStats; }

private:
    ZorvGameStatsData _gameStats;
};
