#pragma once
#include "engine/base/Ref.h"
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// A sound that can be played: an effect or a piece of music. Short ones are in memory from the start; a long one is
// fetched in the background when it is first played.
class Sound : public Referable {
public:
    // Left and right in turn, at the mixer's rate.
    using Samples = std::vector<int16_t>;
    static constexpr int rate = 48000;

    explicit Sound(std::string file); // Ogg Vorbis, WAV or FLAC; throws when it is none
    explicit Sound(Samples samples);  // made by the program

    double Length() const { return _length; } // seconds
    void DropData();                          // frees the memory; it is fetched again when needed
    std::shared_ptr<const Samples> Data();    // none while it is being fetched

private:
    std::string _file;
    double _length = 0;
    std::shared_ptr<const Samples> _data;
    bool _isFetching = false;
};
