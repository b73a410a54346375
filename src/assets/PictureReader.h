#pragma once

// Reads avatars, their still pictures and the frames around them, and the large pictures of boards. Comes once, at
// start-up.
void RegisterPictureReader();
