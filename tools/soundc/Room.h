#pragma once
#include "Stereo.h"

// What the walls answer to a sound: a small room or a wide hall, by the seconds until it is silent again.
Stereo RoomAnswer(const Stereo& sound, double seconds);
