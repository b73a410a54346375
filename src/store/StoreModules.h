#pragma once

// Gives the hub its services for store and ads. Once, before Zorv::InitializeModules.
void HandInStoreModules();
