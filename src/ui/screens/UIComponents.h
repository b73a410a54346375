#pragma once

// Makes the interface's components known to layouts. Start-up calls it once the canvases are there.
void RegisterUIComponents();
