/*
 * Answers who may use an avatar, sorts its animation clips and loads its pictures. An avatar with
 * a reference borrows both from the one at the end of the chain, so clips and waiting requests are
 * kept in that row. InitAnimationClips has to run before GetRandomAnimation can find anything.
 */
#include "data/DAvatar.h"
#include "core/settings/CachedPrefs.h"
#include "core/values/ToolsString.h"
#include "data/DataHost.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include <algorithm>
#include <utility>

// Follows the references to the end: if A names B and B names C, A gets C. Each reference must
// name an existing row, and the chain must not loop.
const DAvatar* DAvatar::GetReferenceAvatar() const
{
    return reference.empty() ? this : GameData::avatars().Item(reference)->GetReferenceAvatar();
}

// An avatar that the player owns is not reported as free.
bool DAvatar::IsFree() const
{
    return !IsOwned() && (IsServerUnlocked() || IsCurrentAvatar());
}

bool DAvatar::IsCurrentAvatar() const
{
    return DataHost::Get().CurrentAvatar() == uid;
}

bool DAvatar::IsServerUnlocked() const
{
    return CachedPrefs::Get(UnlockedKey(), false);
}

void DAvatar::SetIsServerUnlocked(bool value) const
{
    CachedPrefs::Set(UnlockedKey(), value);
}

std::string DAvatar::UnlockedKey() const
{
    return "avatar_serverUnlocked_" + std::string(id);
}

void DAvatar::InitAnimationClips() const
{
    // A base idle clip marks the work as done, since a second pass would add the clips twice.
    if (_baseIdle || !reference.empty()) return;
    for (const DAvatarAnimations* clip : GameData::avatarAnimations()) {
        if (clip->avatar != id) continue;
        // Only the exact name "idle" is the base, while "idle2" loses its digit below and joins
        // the idle list.
        if (clip->clipName == "idle") {
            _baseIdle = clip;
            continue;
        }
        std::string kind = ToolsString::GetOnlyAlphabetical(clip->clipName); // "lose3" is one of several "lose"
        auto type = std::ranges::find(EnumNames<AvatarAnimationType>, kind, &EnumName<AvatarAnimationType>::name);
        if (type != EnumNames<AvatarAnimationType>.end())
            _clips[std::size_t(type->value)].push_back(clip);
        else
            Log::Error("Cannot convert string \"" + std::string(clip->clipName) + "\" to AvatarAnimationType enum.");
    }
}

const DAvatarAnimations* DAvatar::GetRandomAnimation(AvatarAnimationType type) const
{
    // The value none lies just past the six lists and must not be used as an index.
    if (type >= AvatarAnimationType::none) return nullptr;
    return Random::Element(GetReferenceAvatar()->_clips[std::size_t(type)]);
}

std::shared_ptr<void> DAvatar::GetAvatarAssets(const Referable& view, Loaded loaded) const
{
    if (this == GameData::avatars().None()) {
        loaded(nullptr);
        return nullptr;
    }
    const DAvatar* avatar = GetReferenceAvatar();
    // Queued before the load starts, because pictures that are already loaded are answered during
    // the call.
    avatar->_waiting.push_back({view, std::move(loaded)});
    return DataHost::Get().LoadAvatar(avatar->id,
                                      [avatar](const AvatarAssets* assets) { avatar->OnLoadedAvatarAssets(assets); });
}

// One answer serves everyone waiting for this avatar. The list is emptied first, so a later answer
// finds only newer requests and nobody is told twice.
void DAvatar::OnLoadedAvatarAssets(const AvatarAssets* assets) const
{
    // An answer may ask for the pictures again.
    for (const Waiting& waiting : std::exchange(_waiting, {}))
        if (waiting.view) waiting.loaded(assets);
}

const DAvatar* DAvatar::GetAvatar(std::string_view id, bool hasDefault)
{
    const DAvatar* avatar = GameData::avatars().Item(id);
    return avatar || !hasDefault ? avatar : GameData::avatars().AVATAR22MYSTERY();
}

const DAvatar* DAvatar::GetAvatar(int uid)
{
    const DAvatar* avatar = GameData::avatars().Find([uid](const DAvatar& row) { return row.uid == uid; });
    // This is the lender, so its uid can differ from the one asked for.
    return avatar ? avatar->GetReferenceAvatar() : GameData::avatars().None();
}
