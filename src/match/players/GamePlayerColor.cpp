/*
 * Works out the colours of a seat and caches them. The getters for colours and name call Update
 * first, which recomputes only after a change of colour, place or the account's colour-blind
 * settings, so nobody has to report a change of settings. The references they return point into
 * this object and show new values after a later update.
 */
#include "match/players/GamePlayerColor.h"
#include "core/settings/GameEnums.h"
#include "data/DPlayerColor.h"
#include "data/TranslationData.h"
#include "engine/base/Color.h"
#include "engine/base/Maths.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include <array>

namespace {
using Palette = std::array<std::string_view, 6>;
// The palettes are indexed by place, 0 to 5, so each needs six entries and their order decides who
// gets which colour.
constexpr Palette protanopia = {"#FF0000", "#BFFFFA", "#3ABEFF", "#FFCD00", "#F8C385", "#7700D4"};
constexpr Palette deuteranopia = {"#FF1E1E", "#71E3D5", "#47AADB", "#FBE37F", "#FD9720", "#A90FFF"};
constexpr Palette tritanopia = {"#FF9E9E", "#ABE3FF", "#31B4F6", "#FFF1B8", "#C38B49", "#8B40B8"};

const Palette& PaletteOf(ColorblindMode mode)
{
    // Any mode not named here gets the protanopia palette, so callers deal with None beforehand.
    if (mode == ColorblindMode::Tritanopia) return tritanopia;
    return mode == ColorblindMode::Deuteranopia ? deuteranopia : protanopia;
}

// A little stronger, where the colour has to stand out.
glm::vec4 Saturated(const glm::vec4& color)
{
    // The hue stays as it is. The clamp matters for strong colours: a saturation of 0.95 would
    // become 1.05 and is held at 1.
    glm::vec3 hsv = Color::ToHsv(color) + glm::vec3(0, 0.1f, 0.05f);
    return Color::FromHsv(glm::clamp(hsv, 0.f, 1.f), color.a);
}
} // namespace

void GamePlayerColor::SetData(std::string_view colorID, int playerIndex)
{
    if (_colorID != colorID) _colorID = colorID;
    // The place indexes the palettes, so it is kept in range: -1 becomes 0 and 7 becomes 5.
    _playerIndex = Maths::Clamp(playerIndex, 0, 5);
    Update();
}

const glm::vec4& GamePlayerColor::Game()
{
    return Update(), _game;
}

const glm::vec4& GamePlayerColor::UI()
{
    return Update(), _ui;
}

const glm::vec4& GamePlayerColor::FontOutline()
{
    return Update(), _fontOutline;
}

const glm::vec4& GamePlayerColor::Saturation()
{
    return Update(), _saturation;
}

const DTranslation* GamePlayerColor::Name()
{
    return Update(), _name;
}

int GamePlayerColor::Index() const
{
    const DPlayerColor* row = DPlayerColor::GetColor(_colorID, false);
    return row ? row->Index() : -1;
}

glm::vec4 GamePlayerColor::OfSeat(int seat, ColorblindMode mode, float intensity)
{
    const glm::vec4& usual = DPlayerColor::GetOriginalColor(seat)->game;
    if (mode == ColorblindMode::None) return usual;
    return Maths::Blend(usual, *Color::Read(PaletteOf(mode)[std::size_t(seat)]), intensity);
}

void GamePlayerColor::Update()
{
    ColorblindMode mode = MatchHost::Account().ColorblindMode();
    float intensity = MatchHost::Account().ColorblindIntensity();
    // The last place starts at -1, which SetData never stores, so the first call always computes.
    if (_colorID == _lastColorID && _playerIndex == _lastPlayerIndex && int(mode) == _lastColorblindMode &&
        intensity == _lastColorblindIntensity)
        return;
    _lastColorID = _colorID;
    _lastPlayerIndex = _playerIndex;
    _lastColorblindMode = int(mode);
    _lastColorblindIntensity = intensity;

    // Without a colour the seat is fully transparent but still has a name to show.
    if (_colorID.empty()) {
        _name = TranslationData::copy().Item("eSetting_colorblindMode_none");
        _game = _ui = _fontOutline = _saturation = glm::vec4(0);
        return;
    }
    bool isBlended = mode != ColorblindMode::None && intensity > 0;
    // The palettes belong to places, so blending starts from the colour of the place and ignores
    // the one the player chose.
    const DPlayerColor& row =
        *(isBlended ? DPlayerColor::GetOriginalColor(_playerIndex) : DPlayerColor::GetColor(_colorID, true));
    _name = row.name;
    _game = row.game;
    _ui = row.ui;
    _fontOutline = row.fontOutline;
    _saturation = row.saturation;
    if (!isBlended) return;

    glm::vec4 clear = *Color::Read(PaletteOf(mode)[std::size_t(_playerIndex)]);
    _game = Maths::Blend(_game, clear, intensity);
    _ui = Maths::Blend(_ui, clear, intensity);
    // The outline goes toward a dark form of the palette colour, four fifths of the way to black:
    // a channel of 1.0 becomes 0.2.
    _fontOutline = Maths::Blend(_fontOutline, Maths::Blend(clear, glm::vec4(0, 0, 0, 1), 0.8f), intensity);
    _saturation = Maths::Blend(_saturation, Saturated(clear), intensity);
}
