#pragma once
#include "Stereo.h"

// How loud it is to the ear, in LUFS: in its loudest fifth of a second, or on the whole.
double LoudestMoment(const Stereo& sound);
double WholeLoudness(const Stereo& sound);

// By how many decibels it can be amplified until it reaches the highest value.
double Headroom(const Stereo& sound, float highest);
void Amplify(Stereo& sound, double decibels);
// Turns it down for moments in which it would go beyond the highest value, unheard.
void Limit(Stereo& sound, float highest);
