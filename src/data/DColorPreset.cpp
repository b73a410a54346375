/*
 * Resolves a preset to the color for the player's color vision settings. HexString and SetColor go
 * through GetColor, so they use the settings at the moment of the call, and a color already set on
 * a graphic doesn't follow later changes.
 */
#include "data/DColorPreset.h"
#include "core/settings/Settings.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Color.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Graphic.h"

glm::vec4 DColorPreset::GetColor() const
{
    return GetColor(Settings::colorblindMode(), CachedPrefs::Get("colorblindIntensity", 1.0f));
}

glm::vec4 DColorPreset::GetColor(ColorblindMode mode, float intensity) const
{
    glm::vec4 variant(0);
    if (mode == ColorblindMode::Protanopia) variant = protanopia;
    if (mode == ColorblindMode::Deuteranopia) variant = deuteranopia;
    if (mode == ColorblindMode::Tritanopia) variant = tritanopia;
    // Without a variant, be it for the mode or in the preset, the normal color is used unblended.
    return Color::IsSame(variant, glm::vec4(0)) ? normal : Maths::Blend(normal, variant, intensity);
}

std::string DColorPreset::HexString() const
{
    return Color::Write(GetColor());
}

std::string_view DColorPreset::Name() const
{
    const DTranslation* text = TranslationData::copy().Item(name);
    if (text) return text->copy();
    Log::Warning("Unable to find translation for color | ID: " + std::string(id) + " | Copy: " + std::string(name));
    return {};
}

void DColorPreset::SetColor(Graphic* graphic) const
{
    if (graphic) graphic->SetColor(GetColor());
}

const DColorPreset* DColorPreset::GetContinentColor(int index)
{
    // Collected at the first call and kept, so the presets must be loaded by then.
    static const auto colors =
        GameData::colorPreset().FindAll([](const DColorPreset& preset) { return preset.id.starts_with("continent_"); });
    // With six colors, 0 to 5 are valid, and -1 or 6 gives white.
    return index >= 0 && index < int(colors.size()) ? colors[index] : GameData::colorPreset().main_white();
}
