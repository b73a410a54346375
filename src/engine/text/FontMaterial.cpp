/*
 * Holds the look of texts and has them drawn again when it changes. The setters change a copy of
 * the values and pass it to Set, so that comparing and redrawing happen in one place.
 */
#include "engine/text/FontMaterial.h"
#include "engine/base/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/StyleSheet.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Library.h"
#include <algorithm>

FontMaterial& FontMaterial::Plain()
{
    // Never freed, so labels can point to it for as long as the program runs.
    static auto& plain = *new FontMaterial("plain", {});
    return plain;
}

FontMaterial* FontMaterial::Find(std::string_view name)
{
    // Comes before the sheet, so a preset of the same name there wouldn't be found.
    if (name == Plain().Name()) return &Plain();
    auto& materials = StyleSheet::Now().materials;
    auto found = materials.find(name);
    if (found != materials.end()) return found->second.get();
    Log::Warning("There is no font material " + std::string(name));
    return nullptr;
}

void FontMaterial::Set(const Values& values)
{
    // Setting the same values again, even in each frame, costs no redraw.
    if (values == _values) return;
    _values = values;
    Canvas::Redraw();
}

void FontMaterial::SetOutline(float width, const glm::vec4& color)
{
    Values values = _values;
    // Held to the range of widths: 1.5 becomes 1.
    values.outlineWidth = std::clamp(width, 0.0f, 1.0f);
    values.outlineColor = color;
    Set(values);
}

void FontMaterial::SetUnderlay(bool on)
{
    Values values = _values;
    values.hasUnderlay = on;
    Set(values);
}

void FontMaterial::SetUnderlayColor(const glm::vec4& color)
{
    Values values = _values;
    values.underlayColor = color;
    Set(values);
}

void FontMaterial::SetUnderlaySpread(float spread)
{
    Values values = _values;
    values.underlaySpread = std::clamp(spread, 0.0f, 1.0f);
    Set(values);
}

FontMaterial::Values FontMaterial::Read(const LayoutNode& settings)
{
    Values values;
    settings.Read("outline", values.outlineWidth);
    settings.ReadColor("outline-color", values.outlineColor);
    // There is no separate switch: what ReadColor returns for the colour decides whether there is
    // an underlay.
    values.hasUnderlay = settings.ReadColor("underlay", values.underlayColor);
    settings.Read("underlay-spread", values.underlaySpread);
    settings.Read("underlay-softness", values.underlaySoftness);
    settings.Read("underlay-offset", values.underlayOffset);
    settings.ReadColor("top", values.topColor);
    settings.ReadColor("bottom", values.bottomColor);
    // The sprite is looked up only when the settings name one; otherwise the fill stays null.
    if (std::string fill; settings.Read("texture", fill)) values.fill = Library::Get<Sprite>(fill);
    return values;
}
