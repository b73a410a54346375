#pragma once
#include "ui/elements/UIComponent.h"

class AvatarData;
class AvatarHeadshot;
class CountryFlag;
class DCountry;
class Image;
class Label;
class Shape;
class VerifiedBadge;
class ZorvUserVip;

// One player of the leaderboard, in the list or beside it. A press shows the profile.
class LeaderboardItem final : public UIComponent {
public:
    struct Stats {
        int64_t index; // the place, from 1
        int64_t userID;
        std::string name;
        float rank; // the rating
        const DCountry* country;
        const ZorvUserVip* vip;
        bool hasGoldName;
    };
    void Init(); // once for each copy
    void SetStats(const Stats& stats);
    void SetLooks(const AvatarData& looks);
    void SetPlayer(bool isPlayersCard); // it stands out in the list
    void OnProfileButtonPressed() const;
    void Unload();

    void Read(const LayoutNode& settings) override;

private:
    void Dress();

    Ref<AvatarHeadshot> _avatarHeadshot;
    Ref<Label> _txtRank, _txtName, _txtClass;
    Ref<CountryFlag> _country;
    Ref<VerifiedBadge> _verifiedBadge;
    Ref<Image> _medal;
    Ref<Shape> _ground, _disc; // only in the list
    Fresh<int64_t> _userID;
    int64_t _index = 0;
    bool _isPlayer = false, _hasGoldName = false;
};
