/*
 * Fills one leaderboard row, or the card beside the list, from a player's figures and looks.
 * SetStats writes the texts and keeps the user's id, the place and the gold flag; SetLooks sets
 * the headshot. SetPlayer comes after SetStats, because the colours it has Dress choose depend on
 * the kept place and gold flag. A press reads the kept id and opens that profile over the screen.
 */
#include "screens/profile/LeaderboardItem.h"
#include "assets/AvatarData.h"
#include "data/DCountry.h"
#include "data/DPlayerRating.h"
#include "data/ZorvUserVip.h"
#include "engine/base/Culture.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Shape.h"
#include "engine/canvas/Style.h"
#include "engine/text/FontMaterial.h"
#include "engine/text/Literal.h"
#include "screens/profile/OverlayProfile.h"
#include "ui/elements/PremiumUserNameUtilities.h"
#include "ui/focus/HoverButton.h"
#include "ui/looks/AvatarHeadshot.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/VerifiedBadge.h"

// The headshot and the button on the item itself, where it has one, lead to the same handler.
void LeaderboardItem::Init()
{
    _avatarHeadshot->OnClicked.Add(*this, [this] { OnProfileButtonPressed(); });
    if (HoverButton* button = Self().Get<HoverButton>())
        button->Clicked.Add(*this, [this] { OnProfileButtonPressed(); });
}

void LeaderboardItem::SetStats(const Stats& stats)
{
    // Places up to 999 are written out; from 1000 on the label stays "+999".
    constexpr int64_t most = 999;
    _userID = stats.userID;
    _index = stats.index;
    _hasGoldName = stats.hasGoldName;
    _txtRank->SetText(_index <= most ? Culture::Number(double(_index)) : "+999");
    _txtName->SetText(Literal(stats.name));
    const DPlayerRating& tier = *DPlayerRating::GetRatingFromRank(stats.rank);
    _txtClass->SetText(tier.GetDisplayNameCopy());
    _medal->SetSprite(tier.GetMedal(false));
    _country->Initialize(stats.country);
    _verifiedBadge->Initialize(stats.vip);
}

void LeaderboardItem::SetLooks(const AvatarData& looks)
{
    _avatarHeadshot->SetData(looks.AvatarID(), looks.ColorID());
}

void LeaderboardItem::SetPlayer(bool isPlayersCard)
{
    _isPlayer = isPlayersCard;
    // Without a linked ground there is nothing to dress, and the texts keep the style of the
    // layout.
    if (_ground) Dress();
}

// The own row is parchment with ink on it, and so are the medals of the first three.
void LeaderboardItem::Dress()
{
    static constexpr const char* medals[] = {"rank-gold", "rank-silver", "rank-bronze"};
    // Places count from 1, so place 3 takes medals[2], while 0 and 4 take "nothing". The test must
    // hold before medals is indexed.
    const bool isWinner = _index >= 1 && _index <= int64_t(std::size(medals));
    _ground->SetStyle(_isPlayer ? "rank-row-own" : "rank-row");
    _disc->SetStyle(isWinner ? medals[_index - 1] : "nothing");
    // Material and colour are both set each time, since a reused row may still have those of the
    // player before.
    const auto write = [](Label& label, bool isInk, const char* material, std::string_view color = "cream") {
        label.SetMaterial(isInk ? FontMaterial::Plain() : *FontMaterial::Find(material));
        label.SetColor(*Style::Color(isInk ? "ink" : color));
    };
    write(*_txtRank, _isPlayer || isWinner, "shadow");
    write(*_txtName, _isPlayer, "shadow");
    // This follows the plain dressing of the name, which would otherwise be put over the gold. The
    // own name stays ink, even with the gold flag set.
    if (_hasGoldName && !_isPlayer) PremiumUserNameUtilities::MakeGolden(*_txtName);
    write(*_txtClass, _isPlayer, "shadow", "cream-soft");
}

void LeaderboardItem::OnProfileButtonPressed() const
{
    // An id of 0 or below opens nothing. The second argument makes the profile show the standing
    // too.
    if (_userID > 0) UIManager::overlay()->Module<OverlayProfile>()->Open(*_userID, true);
}

void LeaderboardItem::Unload()
{
    _avatarHeadshot->Unload();
}

void LeaderboardItem::Read(const LayoutNode& settings)
{
    settings.Link("headshot", _avatarHeadshot);
    settings.Link("place", _txtRank);
    settings.Link("country", _country);
    settings.Link("name-text", _txtName);
    settings.Link("badge", _verifiedBadge);
    settings.Link("class-name", _txtClass);
    settings.Link("medal", _medal);
    settings.Link("ground", _ground);
    settings.Link("disc", _disc);
}
