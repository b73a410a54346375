#pragma once
#include <span>
#include <string_view>

class SfxInstance;

// A named sound. One with several files plays them in turn; one that was asked for too soon again stays silent.
class DAudio {
public:
    std::string_view id;
    std::string_view otherID; // finds it too
    std::span<const std::string_view> files;
    bool isResources = false;               // packed with the program, not in the library of sounds
    std::span<const float> volumes, delays; // of each file
    float volMobile = 0;                    // for all of them, whatever the device
    float timeBetweenPlays = 0;             // real seconds
    bool isImportant = false;               // music sinks while it is heard

    SfxInstance* Play() const; // what plays it; none when nothing is heard
    void Stop() const;         // the last sound of this cue, if it still plays
    void PlayMusic() const;    // unless it is the music already
    void StopMusic() const;    // at once

    static void Init(); // as if nothing had ever played

private:
    struct Choice {
        std::string_view file;
        float volume = 0, delay = 0;
    };
    Choice ChooseFile() const;

    mutable double _lastPlayedTime = 0;
    mutable std::size_t _turn = 0;
    mutable int _sound = 0; // number of the last one that was started
};
