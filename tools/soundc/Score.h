#pragma once
#include "Recipe.h"

// A note of a layer's grid, in beats from the beginning.
struct Note {
    double beat, length;
    double key;       // of a piano, see KeyOf
    double force = 0; // dB
};

// A grid has a word a step: notes ("A4", several as "C4+E4"), "." to hold the one before, "-" for silence. Digits are
// tones of the present chord, counted upwards from the layer's lowest key ("1", several as "135"); "b" is its bass. "!"
// after a word touches it harder. "|"
// only helps the eye. The grid is repeated as long as the layer plays.
std::vector<Note> ReadNotes(const Recipe& recipe, const Layer& layer);

// Beats of a loop; 0 for what isn't one.
double LoopBeats(const Recipe& recipe);
