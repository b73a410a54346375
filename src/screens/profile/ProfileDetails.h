#pragma once
#include "assets/AvatarData.h"
#include "ui/elements/UIComponent.h"

class Avatar;
class CountryFlag;
class DCountry;
class DTranslation;
class HoverButton;
class Image;
class Label;
class Tooltip;
class VerifiedBadge;
class ZorvDetailedPlayerData;
class ZorvUserCustomization;
class ZorvUserVip;

// Who somebody is: portrait, name and country, and how they stand among all players.
class ProfileDetails final : public UIComponent {
public:
    static const DTranslation* RankHelp(); // how one gets a better place, in words for the player's age

    void Initialize(); // once
    // Without the rank of players whom one meets in a match.
    void Enter(const ZorvDetailedPlayerData& data, bool shouldDisplayRank);
    // The player of this device.
    void Enter(const ZorvUserCustomization& customization, const std::string& name, int leaderboardPosition, float rank,
               bool shouldDisplayRank);
    void UnloadAvatar();

    void Read(const LayoutNode& settings) override;

private:
    struct Person {
        std::string name;
        const DCountry* country;
        const ZorvUserVip* vip;
        int leaderboardPosition;
        float rank;
    };
    void Show(const AvatarData& looks, const Person& person, bool shouldDisplayRank);
    void OnSettingsClick();

    Ref<Avatar> _avatar;
    Ref<Label> _name, _className, _position;
    Ref<CountryFlag> _country;
    Ref<VerifiedBadge> _verifiedBadge;
    Ref<Image> _classIcon;
    Ref<Object> _standing; // class and place among all players
    Ref<Tooltip> _rankHelp;
    Ref<HoverButton> _settingsButton;
    EventToken _settings;
};
