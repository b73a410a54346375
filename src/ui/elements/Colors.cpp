/*
 * Defines the colours that the header only declares, each from a hexadecimal number with red,
 * green and blue in that order: 0xFF3600 is red 255, green 54, blue 0. Being constexpr, they are
 * ready before any code runs, so static objects elsewhere can use them while they are being set
 * up.
 */
#include "ui/elements/Colors.h"
#include "engine/base/Color.h"

constexpr glm::vec4 Colors::UI::Red = Color::FromRgb(0xFF3600);
constexpr glm::vec4 Colors::UI::RedOutline = Color::FromRgb(0x801C00);
constexpr glm::vec4 Colors::UI::Blue = Color::FromRgb(0x46ACFF);
constexpr glm::vec4 Colors::UI::BlueOutline = Color::FromRgb(0x005788);
constexpr glm::vec4 Colors::UI::Green = Color::FromRgb(0xA9E268);
constexpr glm::vec4 Colors::UI::GreenOutline = Color::FromRgb(0x466513);
constexpr glm::vec4 Colors::UI::Yellow = Color::FromRgb(0xFFC029);
constexpr glm::vec4 Colors::UI::YellowOutline = Color::FromRgb(0x935B00);
constexpr glm::vec4 Colors::UI::Gold = Color::FromRgb(0xFFD800);
constexpr glm::vec4 Colors::UI::GoldOutline = Color::FromRgb(0xBB9E00);

constexpr glm::vec4 Colors::MapPreview::SelectedBorder = Color::FromRgb(0xDDDDDD);
constexpr glm::vec4 Colors::MapPreview::SelectedShadow = Color::FromRgb(0x828282);
