#pragma once

// Reads troop pieces as templates. Comes once, at start-up.
void RegisterPieceReader();
