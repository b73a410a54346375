#pragma once
#include <string_view>

// The sounds of a match, by their cues.
class MatchSound {
public:
    virtual ~MatchSound() = default;
    virtual void Play(std::string_view cue) {}
    virtual void Stop(std::string_view cue) {}
};
