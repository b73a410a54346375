#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/PartFinder.h"
#include "ui/looks/Avatar.h"

class GameAnnouncement;
class Label;
class CountryFlag;
class VerifiedBadge;
class Player;

// The player whom an announcement is about: a large face, and a plate with flag, name and badge below it.
class GameAnnouncementCharacter final : public PartFinder {
public:
    using AnimationType = Avatar::AnimationType;

    void Initialize();
    void Setup(const Player& player, AnimationType animation); // pops in
    void CloseAvatar();                                        // pops out; then the announcement is over
    void CloseAvatarToSidebar(const Player& player);           // flies to the player's place beside the board instead
    void Hide();

private:
    void ShowName(const Player& player);
    void ClosePanel();
    void CloseAnnouncement();
    GameAnnouncement& Announcement() const;

    Ref<Avatar> _avatar;
    Ref<Graphic> _aiPanel;
    Ref<Rectangle> _avatarContainer, _panelContainer;
    Ref<CountryFlag> _country;
    Ref<Label> _panelNameLabel;
    Ref<VerifiedBadge> _verifiedBadge;
    std::vector<Tween> _tweens;
};
