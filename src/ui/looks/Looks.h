#pragma once

// Makes the views of avatars and other things of the catalogue known to layouts, for RegisterUIComponents.
void RegisterLooks();
