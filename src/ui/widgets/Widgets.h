#pragma once

// Makes the widgets known to layouts, for RegisterUIComponents.
void RegisterWidgets();
