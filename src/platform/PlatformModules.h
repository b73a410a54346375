#pragma once

// Gives the hub its services beside the game's own server, and the lower modules what reaches them. Once, before
// Zorv::InitializeModules.
void HandInPlatformModules();

// Starts the services that this build has. Once, when the first screen is on its way.
void StartPlatformServices();

// Those that want to be told of the program's end.
void EndPlatformServices();
