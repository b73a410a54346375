#pragma once

// Makes the engine's components known to layouts.
void RegisterEngineComponents();
