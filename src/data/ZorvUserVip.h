#pragma once
#include "core/values/EnumUtil.h"
#include <string>
#include <string_view>

class Json;

// What is verified about a player: the role, and where else people know them.
class ZorvUserVip {
public:
    enum class FlagType { None = 0, Admin = 1, Developer = 2, Moderator = 3, VCC = 4, VIP = 5 }; // VCC makes videos
    enum class PlatformType {
        None = 0,
        Qel = 1, // the maker's own
        Facebook = 2,
        Instagram = 3,
        Twitter = 4,
        Youtube = 5,
        Discord = 6,
        Twitch = 7,
    };

    FlagType Flag() const { return _flag; }
    PlatformType Platform() const { return _platform; }
    bool HasPlatform() const { return _platform != PlatformType::None; }
    const std::string& ID() const { return _id; } // the name there, as people wrote it
    bool IsPublic() const { return _isPublic; }

    // From the names of the members; without a flag nothing is verified.
    void Parse(std::string_view flag, std::string_view platform, std::string_view id, bool isPublic);
    void Parse(const Json& reply);        // of the backend, which has shorter names; null clears it
    std::string GetPlatformAsset() const; // the name of its picture
    std::string GetFlagCopy() const;      // the role, coloured and in brackets

    void Fields(auto& field)
    {
        field("_flag", _flag), field("_platform", _platform), field("_id", _id), field("_isPublic", _isPublic);
    }

private:
    FlagType _flag = FlagType::None;
    PlatformType _platform = PlatformType::None;
    std::string _id;
    bool _isPublic = false;
};

template <> inline constexpr auto EnumNames<ZorvUserVip::FlagType> =
    NamesInOrder<ZorvUserVip::FlagType>({"None", "Admin", "Developer", "Moderator", "VCC", "VIP"});
template <> inline constexpr auto EnumNames<ZorvUserVip::PlatformType> = NamesInOrder<ZorvUserVip::PlatformType>(
    {"None", "Qel", "Facebook", "Instagram", "Twitter", "Youtube", "Discord", "Twitch"});
