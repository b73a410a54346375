#pragma once

// Reads emotes, as templates and as still pictures. Comes once, at start-up.
void RegisterEmoteReader();
