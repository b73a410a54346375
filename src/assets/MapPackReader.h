#pragma once

// Reads the boxes of the map packs as templates. Comes once, at start-up.
void RegisterMapPackReader();
