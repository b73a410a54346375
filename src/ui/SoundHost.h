#pragma once
#include "data/DataHost.h"

// Lets the sound cues be heard. The program's own DataHost builds on it.
class SoundHost : public DataHost {
public:
    int PlaySound(std::string_view file, bool isResources, float volume, float delay) override;
    void StopSound(int sound) override;
    void PlayMusic(std::string_view file, bool isResources, float volume) override;
};
