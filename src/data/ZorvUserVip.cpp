/*
 * Reads what is verified about a player, either from enum names or from a backend reply, and turns
 * it into a picture name and a coloured label. Both Parse methods first reset the object, so
 * nothing of an earlier player remains when the input is empty or partly unknown.
 */
#include "data/ZorvUserVip.h"
#include "core/values/DictionaryUtil.h"
#include "data/TranslationData.h"
#include <algorithm>

template <class E> static E Named(std::string_view name) // letter for letter
{
    // A name that matches no member ends as None, so E must have such a member.
    for (const auto& member : EnumNames<E>)
        if (member.name == name) return member.value;
    return E::None;
}

void ZorvUserVip::Parse(std::string_view flag, std::string_view platform, std::string_view id, bool isPublic)
{
    *this = {};
    if (flag.empty()) return;
    _flag = Named<FlagType>(flag);
    _platform = Named<PlatformType>(platform);
    _id = id;
    _isPublic = isPublic;
}

void ZorvUserVip::Parse(const Json& reply)
{
    *this = {};
    if (!reply.IsObject()) return;
    static constexpr std::pair<std::string_view, FlagType> flags[] = {
        {"adm", FlagType::Admin}, {"dev", FlagType::Developer}, {"mod", FlagType::Moderator},
        {"vcc", FlagType::VCC},   {"vip", FlagType::VIP},
    };
    const std::string flag = DictionaryUtil::Get<std::string>(reply, "flagID");
    for (const auto& [name, value] : flags)
        if (name == flag) _flag = value;
    const std::string platform = DictionaryUtil::Get<std::string>(reply, "platformID");
    for (const auto& member : EnumNames<PlatformType>) {
        std::string name(member.name);
        // Setting bit 0x20 makes an ASCII capital small: 'T' is 0x54 and becomes 0x74, 't'.
        // "Twitch" thus matches the reply's "twitch".
        name[0] = char(name[0] | 0x20);
        if (name == platform && member.value != PlatformType::None) _platform = member.value;
    }
    // For Qel the name is fixed and vipID is not read.
    _id = _platform == PlatformType::Qel ? "Qel Studio" : DictionaryUtil::Get<std::string>(reply, "vipID");
    _isPublic = DictionaryUtil::Get<int>(reply, "isPublic") == 1;
}

std::string ZorvUserVip::GetPlatformAsset() const
{
    std::string name = EnumUtil::ToString(_platform);
    // Works for letters only, which the names of the platforms are: Youtube gives
    // "verified_youtube".
    std::transform(name.begin(), name.end(), name.begin(), [](char letter) { return char(letter | 0x20); });
    return "verified_" + name;
}

std::string ZorvUserVip::GetFlagCopy() const
{
    // Indexed by the value of FlagType, so the order must follow the enum: Moderator is 3 and
    // finds "ui_verified_moderator".
    static constexpr std::string_view rows[] = {"",
                                                "ui_verified_admin",
                                                "ui_verified_developer",
                                                "ui_verified_moderator",
                                                "ui_verified_vcc",
                                                "ui_verified_vip"};
    if (_flag <= FlagType::None || std::size_t(_flag) >= std::size(rows)) return ""; // a later version may know more
    std::string_view color = _flag == FlagType::Admin || _flag == FlagType::Developer ? "BF3F30" : "158ADC";
    std::string text(TranslationData::copy().Text(rows[int(_flag)]));
    return "<color=#" + std::string(color) + ">(" + text + ")</color>";
}
