#pragma once

// Reads dice, as templates and as pictures. Comes once, at start-up.
void RegisterDieReader();
