#pragma once
#include "Line.h"
#include <string>
#include <vector>

// A moment at which a layer plays.
struct Touch {
    double time = 0;   // seconds
    double softer = 0; // dB, than the first
    double tune = 0;   // semitones
    double pan = 0;    // from where the layer stands
};

// One voice of a sound. Pitches and filters are stored as powers of two, so that they move evenly to the ear.
struct Layer {
    // What swings: "sine", "triangle", "saw", "pulse", "noise", "crackle" (as many grains a second as its pitch),
    // "body" (something struck) or "throat" (something that breathes).
    std::string wave = "sine";
    struct Mode {
        double ratio, level, decay; // of the pitch; dB; share of the layer's decay
    };
    std::vector<Mode> modes; // of a body
    struct Vowel {
        double time;
        char letter;
    };
    std::vector<Vowel>
        vowels; // of a throat: a e i o u, @ as in "the", m and n through the nose, h s f t k p, - for none

    Value pitch = 8.78;                          // 440 Hz
    Value tune;                                  // semitones
    Value level;                                 // dB
    Value shape = 1;                             // a factor over time
    Value attack = 0.001, hold, decay = 0.1;     // seconds; it decays by 60 dB
    Value width = 0.5;                           // of a pulse
    Value lowpass, highpass, band, narrow = 0.7; // 0: no filter
    Value bright;                                // octaves by which the lowpass opens while it is loud
    Value vibrato, vibratoRate = 5.3;            // cents
    Value tremolo, tremoloRate = 6;              // 0 to 1
    Value modRatio = 1, modIndex;                // a second sine that bends the first
    Value ring;                                  // Hz of a sine that it is multiplied with
    Value breath, growl;                         // of a throat: 0 to 1; a saw's breath is its bow
    Value size = 1;                              // of a throat: 1 is a man's, 0.7 a child's
    Value drive;                                 // dB into a soft limit
    Value waver;                                 // cents by which it drifts, and tenths of dB
    double ringing = 0;                          // how much longer what is low rings: 1 is twice as long an octave down
    struct Peak {
        double hertz, level, narrow;
    };
    std::vector<Peak> through; // what its body adds: the wood of a violin, the bell of a horn
    Value pan;                 // -1 to 1
    Value room = 1;            // share that the room answers to

    std::vector<Touch> at = {Touch()}; // when it plays
    bool thrown = false;               // with every touch of the sound's dice instead
    Value late;                        // seconds after that
    Value force;                       // dB by which it is touched harder: louder, brighter and shorter
    Value scrape;                      // seconds in which noise drives a body; 0 is one perfect blow
    int grains = 1;                    // so often, scattered over…
    double over = 0;                   // …seconds
    int players = 1;                   // at once, each a little out of tune…
    double detune = 8;                 // …by so many cents, and from another place

    std::string notes;      // a grid: a note a step, "." holds it, "-" is silence. See Score.h
    double step = 1;        // beats
    bool sustained = false; // holds its notes for their length
    std::string low = "C3"; // the lowest key for notes taken from chords
    std::string bars;       // "1-8 17-24": where it plays; all when empty
    double phrase = 0;      // bars over which it swells and gives way again
};

struct Recipe {
    std::string name;
    std::string file;
    int line = 0;
    double loudness = -20;  // of its loudest moment, for a loop of the whole, in LUFS
    double roomLevel = -18; // dB
    double roomTime = 0.4;  // seconds in which the room falls silent
    int variants = 0;       // name_1, name_2 and so on, alike but for chance
    int dice = 0;           // that are thrown, see Throw.h…
    double thrownAt = 0;    // …and touch the table after so many seconds
    double tempo = 60;      // beats a minute
    int beats = 4;          // a bar
    double sway = 0;        // seconds by which the middle of eight bars comes early, as players do
    std::string chords;     // a bar each, or several in equal parts: "Am | F G". They make a loop of that length
    std::vector<Layer> layers;
};

// Throws what is wrong, with file and line.
std::vector<Recipe> ReadRecipes(const std::string& materials, const std::string& file);
