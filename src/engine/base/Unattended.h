#pragma once

// Nobody sees or hears the program. Then pictures have few pixels and sounds no samples, which saves most of the time
// in which things are loaded.
inline bool isUnattended = false;
