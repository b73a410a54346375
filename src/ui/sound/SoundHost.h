#pragma once
#include "assets/AssetHost.h"

// Lets the sound cues be heard. The program's own DataHost builds on it.
class SoundHost : public AssetHost {
public:
    int PlaySound(std::string_view file, bool isResources, float volume, float delay) override;
    void StopSound(int sound) override;
    void PlayMusic(std::string_view file, bool isResources, float volume) override;
};
