#pragma once
#include "backend/ZorvModule.h"
#include <vector>

class DPlayerColor;

// What players can wear.
class ZorvCustomization final : public ZorvModule {
public:
    std::vector<const DPlayerColor*> AvailableColors() const; // to the player of this device
};
