#pragma once
#include <string>

// Plays every sound cue over the music, as loud as the game does, and tells by how many decibels each stands out in the
// octave in which one hears it best. Throws what the ear would miss: less than 10, or a sound that its limiter holds
// down.
void Measure(const std::string& assets, const std::string& cues, const std::string& musicCues);
