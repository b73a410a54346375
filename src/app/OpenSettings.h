#pragma once

// Start-up: from here on settings can be read, and what changes is kept.
void OpenSettings();
