#pragma once

// Makes the screens and their modules known to layouts. Once, at start-up.
void RegisterScreenComponents();
