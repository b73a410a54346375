#pragma once
#include "core/values/EnumUtil.h"
#include "data/DContent.h"
#include "engine/base/Ref.h"
#include <array>
#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <vector>

class AvatarAssets;
class DAvatarAnimations;

// A character that stands for a player.
class DAvatar : public DContent {
public:
    enum class AvatarAnimationType { idle = 0, victory = 1, lose = 2, popup = 3, popdown = 4, talk = 5, none = 6 };
    enum class eAvatarGroup { None = 0, Classic = 1, Pirate = 2, Fantasy = 3, Zombie = 4, SciFi = 5 };
    using Clips = std::vector<const DAvatarAnimations*>;

    std::string_view reference; // the avatar that lends this one its pictures and movements, or empty
    std::string_view spine;     // its skeleton
    bool isMale = false;        // which first names computer players get
    std::string_view headshot;
    float scale = 0;
    glm::vec2 avatarOffset{0}; // at a view scale of 55
    float alphaClip = 0;
    glm::vec4 tint{0};
    eAvatarGroup avatarGroup = eAvatarGroup::None;

    ContentItemType Category() const override { return ContentItemType::Avatar; }
    bool IsFree() const override; // the backend unlocked it, or the player wears it
    bool IsCurrentAvatar() const; // of the signed-in player
    bool IsServerUnlocked() const;
    void SetIsServerUnlocked(bool value) const;

    const DAvatar* GetReferenceAvatar() const; // whose pictures and movements it has: itself, or who lends them
    void InitAnimationClips() const;           // once, while the game loads; before, there are no clips
    const std::array<Clips, 6>& Animations() const { return _clips; } // by kind, without the one that it rests in
    const DAvatarAnimations* BaseIdleAnimation() const { return _baseIdle; }
    const DAvatarAnimations* GetRandomAnimation(AvatarAnimationType type) const; // none without one of this kind

    // Loads its pictures, and answers once: with none where there are none, at once when they are loaded already, and
    // never when the view is gone by then. They stay loaded as long as somebody holds what this returns.
    using Loaded = std::function<void(const AvatarAssets*)>;
    std::shared_ptr<void> GetAvatarAssets(const Referable& view, Loaded loaded) const;

    static const DAvatar* GetAvatar(std::string_view id, bool hasDefault); // by default the mystery avatar
    static const DAvatar* GetAvatar(int uid);                              // the row None for an unknown number

private:
    struct Waiting {
        Ref<const Referable> view;
        Loaded loaded;
    };
    std::string UnlockedKey() const;
    void OnLoadedAvatarAssets(const AvatarAssets* assets) const;

    mutable std::array<Clips, 6> _clips;
    mutable const DAvatarAnimations* _baseIdle = nullptr;
    mutable std::vector<Waiting> _waiting;
};
template <> inline constexpr auto EnumNames<DAvatar::AvatarAnimationType> =
    std::to_array<EnumName<DAvatar::AvatarAnimationType>>({
        {DAvatar::AvatarAnimationType::idle, "idle"},
        {DAvatar::AvatarAnimationType::victory, "victory"},
        {DAvatar::AvatarAnimationType::lose, "lose"},
        {DAvatar::AvatarAnimationType::popup, "popup"},
        {DAvatar::AvatarAnimationType::popdown, "popdown"},
        {DAvatar::AvatarAnimationType::talk, "talk"},
    });
