#pragma once
#include "core/values/EnumUtil.h"
#include "engine/base/DateTime.h"
#include "engine/base/Json.h"

// Whether the player may play with strangers, and for how long not.
class ZorvUserBan {
public:
    enum class BanType { None = 0, Suspension = 1, Ban = 2 };

    BanType Type() const; // a suspension ends by itself
    int64_t Timestamp() const { return _timestamp; }
    DateTime SuspensionTime() const { return _suspensionTime; } // its end, in local time
    // Of a suspension, for messages; else empty.
    std::string GetFormattedSuspensionDate() const;
    std::string GetFormattedSuspensionTime() const;
    std::string GetFormattedSuspensionRemaining() const;

    void Parse(const Json& reply);
    void Clear();
    void Fields(auto& field)
    {
        field("_type", _type), field("_canPlayStrangers", _canPlayStrangers), field("_timestamp", _timestamp);
    }

private:
    mutable BanType _type = BanType::None;
    bool _canPlayStrangers = false;
    int64_t _timestamp = 0; // Unix seconds
    DateTime _suspensionTime;
};

template <> inline constexpr auto EnumNames<ZorvUserBan::BanType> =
    NamesInOrder<ZorvUserBan::BanType>({"None", "Suspension", "Ban"});
