#pragma once

// Makes the components of this module known to layouts, and how their templates are read.
void RegisterAssetComponents();
