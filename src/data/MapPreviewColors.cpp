/*
 * Builds the colour sets of MapPreviewColors from plain hex numbers. The sets are constexpr, so
 * they are ready before code that runs at start-up can ask for them.
 */
#include "data/MapPreviewColors.h"
#include "engine/base/Color.h"

namespace {
constexpr MapPreviewColors Set(int header, int fade, int footer, int border, int shadow)
{
    // The values follow the order of the struct's fields, Header to Shadow. Header alone gets a
    // second argument, 0.75; the others take the default of FromRgb.
    return {Color::FromRgb(header, 0.75f), Color::FromRgb(fade), Color::FromRgb(footer), Color::FromRgb(border),
            Color::FromRgb(shadow)};
}
} // namespace

constexpr MapPreviewColors MapPreviewColors::Default = Set(0x000C1D, 0x253D63, 0x131F32, 0x4B84B5, 0x305575);
constexpr MapPreviewColors MapPreviewColors::Parchment = Set(0x160801, 0x604830, 0x35261F, 0xE7C77A, 0xAD8E42);
constexpr MapPreviewColors MapPreviewColors::Icy = Set(0x001C2B, 0x004F6C, 0x003447, 0x71C0DD, 0x3884AB);
constexpr MapPreviewColors MapPreviewColors::Fantasy = Set(0x000C1D, 0x253D63, 0x131F32, 0xD1B882, 0x907C51);
constexpr MapPreviewColors MapPreviewColors::Ancient = Set(0x1D1910, 0x585045, 0x36322B, 0xB9A991, 0x988872);
constexpr MapPreviewColors MapPreviewColors::SciFi = Set(0x00161D, 0x005168, 0x042A3A, 0x5ED6DD, 0x2E8C9A);
constexpr MapPreviewColors MapPreviewColors::EnchantedRealms = Set(0x05001D, 0x312563, 0x1A1332, 0x5E61DD, 0x2F329D);
