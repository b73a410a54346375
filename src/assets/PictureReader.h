#pragma once

// Reads avatars, their still pictures and the frames around them. Comes once, at start-up.
void RegisterPictureReader();
