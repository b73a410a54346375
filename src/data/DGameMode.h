#pragma once
#include "core/settings/GameEnums.h"
#include "data/DContent.h"
#include <glm/vec4.hpp>
#include <vector>

class DColorPreset;

// A way to win, as the options of a match and the browser of online games offer it. One more row stands for any mode.
class DGameMode : public DContent {
public:
    const DTranslation* tooltip = nullptr;
    const DColorPreset *fillColor = nullptr, *outlineColor = nullptr;
    bool isAvailable = false;

    bool IsVisible() const override { return isAvailable && DContent::IsVisible(); }
    eGameMode Mode() const { return eGameMode(uid); }
    FilterGameMode Filter() const { return FilterGameMode(uid + 1); }
    glm::vec4 GetFillColor(bool isCustom) const; // custom: domination with further rules
    glm::vec4 GetOutlineColor(bool isCustom) const;

    static const std::vector<const DGameMode*>& VisibleGameModes();
    static const DGameMode* GetGameMode(eGameMode mode); // hidden ones too
    static const DGameMode* GetGameMode(FilterGameMode filter);
};
