/*
 * Shows a player's face and name plate in an announcement and moves them in and out. Setup clears
 * what was there, fills in the player and pops both parts in. CloseAvatar shrinks them where they
 * are, while CloseAvatarToSidebar sends the face to that player's entry in the sidebar. Both ways
 * out end in CloseAnnouncement, which hides everything after a delay and then calls the
 * announcement's OnClose. That delay sits in _tweens with the movements, so Hide also cancels a
 * close that is still pending.
 */
#include "screens/game/announcements/GameAnnouncementCharacter.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Label.h"
#include "engine/text/FontMaterial.h"
#include "engine/text/Literal.h"
#include "match/players/Player.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/players/GameChatAvatar.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameChatSidebarPlayer.h"
#include "ui/elements/PremiumUserNameUtilities.h"
#include "ui/elements/TextLabelExtentions.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/VerifiedBadge.h"

void GameAnnouncementCharacter::Initialize()
{
    _avatarContainer = Get<Rectangle>("avatar");
    _avatar = Get<Avatar>("avatar/face");
    _aiPanel = Get<Graphic>("avatar/ai/panel");
    _panelContainer = Get<Rectangle>("panel");
    _country = Get<CountryFlag>("panel/row/flag");
    _panelNameLabel = Get<Label>("panel/row/name");
    _verifiedBadge = Get<VerifiedBadge>("panel/row/badge");
    // Comes after the lookups, since Hide already uses _avatar.
    Hide();
}

void GameAnnouncementCharacter::Hide()
{
    TweenerExtentions::KillAll(_tweens);
    _avatar->Unload();
    Self().SetActive(false);
}

void GameAnnouncementCharacter::Setup(const Player& player, AnimationType animation)
{
    Hide();
    Self().SetActive(true);
    ShowName(player);
    _avatar->Initialize(AvatarData(player), animation);
    // The parent is switched, so that for a person everything under avatar/ai goes and not just
    // the coloured panel.
    _aiPanel->Self().Parent()->SetActive(player.isAi());
    _aiPanel->SetColor(player.PlayerColor().UI());

    const DAnimationCurve& curve = *GameData::ani().homePopin();
    auto popIn = [&](Rectangle& part, float from, float to, double delay, double scaleDelay) {
        part.SetAnchoredPosition({0, from});
        part.Self().SetLocalScale({0, 0, 1});
        auto add = [&](Tween tween, const char* name, double wait) {
            _tweens.push_back(TweenerExtentions::SetCurve(tween, curve, name, wait));
        };
        add(Tween::AnchoredPosition(part, {0, to}, curve.duration), "y", delay);
        add(Tween::ScaleX(part.Self(), 1, curve.duration), "scaleX", scaleDelay);
        add(Tween::ScaleY(part.Self(), 1, curve.duration), "scaleY", scaleDelay);
    };
    // The plate leads and the face follows 0.1 seconds behind: the plate grows at once and moves
    // after 0.1, the face grows after 0.1 and moves after 0.2.
    popIn(*_avatarContainer, -20, 0, 0.2, 0.1);
    popIn(*_panelContainer, -320, -312, 0.1, 0);
    // The first condition wins: an online match over the players' rows gets 0.85 and not 0.9.
    Self().SetLocalScale(glm::vec3(Announcement().IsOverPlayers() ? 0.85f : Config::SetupIsOnline() ? 0.9f : 1));
}

void GameAnnouncementCharacter::ShowName(const Player& player)
{
    const glm::vec4 outline = player.PlayerColor().FontOutline();
    _panelNameLabel->SetText(Literal(player.DisplayName()));
    if (player.hasGoldName) {
        PremiumUserNameUtilities::MakeGolden(*_panelNameLabel, outline);
    } else {
        // The label is used again for each player, so a golden look from the one before has to be
        // undone before the usual outline is set.
        PremiumUserNameUtilities::RevertToDefault(*_panelNameLabel, *FontMaterial::Find("outline"));
        _panelNameLabel->OwnMaterial().SetOutline(0.5f, outline);
    }
    _country->Initialize(player.isAi() ? nullptr : DCountry::GetCountry(player.country));
    _country->SetBorderColor(outline);
    const std::optional<ZorvUserVip> badge = player.GetVIP();
    // The pointer leads to a local value and holds only until this method returns.
    _verifiedBadge->Initialize(badge ? &*badge : nullptr);
}

void GameAnnouncementCharacter::CloseAvatar()
{
    const DAnimationCurve& curve = *GameData::ani().homePopout();
    if (AvatarSkeleton* figure = _avatar->SkeletonView()) figure->PlayRandomAnimation(AnimationType::popdown, true);
    auto add = [&](Tween tween, const char* name, double wait) {
        _tweens.push_back(TweenerExtentions::SetCurve(tween, curve, name, wait));
    };
    // The order of the entrance is kept: ClosePanel lets the plate shrink at once, and the face
    // starts 0.1 seconds later.
    add(Tween::AnchoredPosition(*_avatarContainer, {0, -150}, curve.duration), "y", 0.2);
    add(Tween::ScaleX(_avatarContainer->Self(), 0, curve.duration), "scaleX", 0.1);
    add(Tween::ScaleY(_avatarContainer->Self(), 0, curve.duration), "scaleY", 0.1);
    ClosePanel();
    CloseAnnouncement();
}

void GameAnnouncementCharacter::CloseAvatarToSidebar(const Player& player)
{
    constexpr float small = 0.26f;
    const GameChatSidebar* sidebar = Announcement().Screen().ChatSidebar();
    const GameChatSidebarPlayer* entry = sidebar ? sidebar->FindMainPlayer(&player) : nullptr;
    // Without a sidebar or an entry in it there is nowhere to fly to, so the face shrinks where it
    // is and the announcement still gets closed.
    if (!entry) return CloseAvatar();
    Announcement().SetGlow(false);
    const Rectangle& target = entry->Avatar().Place();
    // Measured in this object's coordinates, because the face is placed within them too; the entry
    // itself lies elsewhere in the screen.
    const glm::vec2 to = target.CenterIn(Place());
    const double seconds = GameData::ani().homePopout()->duration;
    _tweens.push_back(Tween::AnchoredPosition(*_avatarContainer, to, seconds));
    _tweens.push_back(Tween::Scale(_avatarContainer->Self(), small, seconds));
    ClosePanel();
    CloseAnnouncement();
}

void GameAnnouncementCharacter::ClosePanel()
{
    const DAnimationCurve& curve = *GameData::ani().homePopout();
    // Setup leaves the plate at -312, so it sinks by 38 while it shrinks, or by 73 in an online
    // match.
    const float y = Config::SetupIsOnline() ? -385 : -350;
    auto add = [&](Tween tween, const char* name, double wait) {
        _tweens.push_back(TweenerExtentions::SetCurve(tween, curve, name, wait));
    };
    add(Tween::AnchoredPosition(*_panelContainer, {0, y}, curve.duration), "y", 0.1);
    add(Tween::ScaleX(_panelContainer->Self(), 0, curve.duration), "scaleX", 0);
    add(Tween::ScaleY(_panelContainer->Self(), 0, curve.duration), "scaleY", 0);
}

void GameAnnouncementCharacter::CloseAnnouncement()
{
    // The wait is as long as homePopin and starts now, beside the closing tweens; Hide ends any of
    // them that are still running by then.
    _tweens.push_back(Delay(*this, GameData::ani().homePopin()->duration, [this] {
        GameAnnouncement& announcement = Announcement(); // hiding ends this very tween, and with it what it knows
        Hide();
        announcement.OnClose();
    }));
}

GameAnnouncement& GameAnnouncementCharacter::Announcement() const
{
    return *Self().GetAbove<GameAnnouncement>();
}
