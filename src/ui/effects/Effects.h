#pragma once

// Makes the small effects known to layouts, for RegisterUIComponents.
void RegisterEffects();
