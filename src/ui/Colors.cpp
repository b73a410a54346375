/*
 * Defines the shared interface colours from hexadecimal RGB values, converted to opaque vectors
 * while compiling.
 */
#include "ui/Colors.h"

static constexpr glm::vec4 FromHex(int rgb)
{
    // Each byte is divided by 255: 0xFF3600 has 255, 54 and 0, which gives 1, about 0.21 and 0.
    return {float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1};
}

// Being constexpr, these are ready before any static object elsewhere is constructed at run time.
constexpr glm::vec4 Colors::UI::Red = FromHex(0xFF3600);
constexpr glm::vec4 Colors::UI::RedOutline = FromHex(0x801C00);
constexpr glm::vec4 Colors::UI::Blue = FromHex(0x46ACFF);
constexpr glm::vec4 Colors::UI::BlueOutline = FromHex(0x005788);
constexpr glm::vec4 Colors::UI::Green = FromHex(0xA9E268);
constexpr glm::vec4 Colors::UI::GreenOutline = FromHex(0x466513);
constexpr glm::vec4 Colors::UI::Yellow = FromHex(0xFFC029);
constexpr glm::vec4 Colors::UI::YellowOutline = FromHex(0x935B00);
constexpr glm::vec4 Colors::UI::Gold = FromHex(0xFFD800);
constexpr glm::vec4 Colors::UI::GoldOutline = FromHex(0xBB9E00);

constexpr glm::vec4 Colors::MapPreview::SelectedBorder = FromHex(0xDDDDDD);
constexpr glm::vec4 Colors::MapPreview::SelectedShadow = FromHex(0x828282);
