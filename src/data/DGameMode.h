#pragma once
#include "core/GameEnums.h"
#include "data/DContent.h"

class DColorPreset;

// A way to win, as the options of a match and the browser of online games offer it. One more row stands for any mode.
class DGameMode : public DContent {
public:
    const DTranslation* tooltip = nullptr;
    const DColorPreset *fillColor = nullptr, *outlineColor = nullptr;
    bool isAvailable = false;

    eGameMode Mode() const { return eGameMode(uid); }

    static const DGameMode* GetGameMode(eGameMode mode);
};
