/*
 * Looks a sound up by its file name, in the library or among the packed resources, and hands the
 * clip to Sfx. The caller gets a number for a started sound and stops it by that number.
 */
#include "ui/sound/SoundHost.h"
#include "engine/scene/Library.h"
#include "ui/sound/Sfx.h"
#include <map>

namespace {
// What comes with the program stays loaded once it was heard.
Sound* FindClip(std::string_view file, bool isResources)
{
    if (!isResources) return Library::Get<Sound>(file);
    // A failed load is kept as well, so the same name isn't loaded again.
    static auto& packed = *new std::map<std::string, Asset<Sound>, std::less<>>;
    auto found = packed.find(file);
    if (found == packed.end()) found = packed.emplace(file, Resources::Load<Sound>("Audio/" + std::string(file))).first;
    return found->second ? &*found->second : nullptr;
}
} // namespace

int SoundHost::PlaySound(std::string_view file, bool isResources, float volume, float delay)
{
    Sound* clip = FindClip(file, isResources);
    SfxInstance* instance = clip ? Sfx::Play(*clip, volume, delay) : nullptr;
    // 0 means that no clip was found or that Sfx gave no instance.
    return instance ? instance->Number() : 0;
}

void SoundHost::StopSound(int sound)
{
    for (const auto& instance : Sfx::pool().items())
        if (instance->Number() == sound) return instance->Stop();
}

void SoundHost::PlayMusic(std::string_view file, bool isResources, float volume)
{
    if (Sound* clip = FindClip(file, isResources)) Sfx::PlayMusic(*clip, true, volume);
}
