/*
 * Emits small pictures, moves them and draws them. Emit adds pieces with random values to the list
 * in flight; Step first ages and moves those there, then emits what the rate has made due, so new
 * pieces start moving in the next step. Draw only reads the list and derives size and opacity from
 * the share of life that has passed.
 */
#include "engine/canvas/Particles.h"
#include "engine/base/Clock.h"
#include "engine/base/SeededRandom.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/scene/Library.h"
#include <cmath>

namespace {
constexpr float appearing = 0.1f, fading = 0.35f; // shares of a life

// Their own, so that a spark never changes a battle.
float Any(const Particles::Range& range)
{
    static SeededRandom random;
    return glm::mix(range.low, range.high, float(random.Share()));
}

void ReadRange(const LayoutNode& settings, std::string_view name, Particles::Range& range)
{
    glm::vec2 both;
    if (settings.Read(name, both)) range = {both.x, both.y};
}
} // namespace

void Particles::SetEmitting(bool emits)
{
    _isEmitting = emits;
    // Drops the fraction of a piece left over, so each start counts from zero.
    _due = 0;
}

void Particles::Read(const LayoutNode& settings)
{
    Graphic::Read(settings);
    std::string name;
    if (settings.Read("picture", name)) _sprite = Library::Get<Sprite>(name);
    // Checked after reading, so a picture from an earlier Read still serves if this one names
    // none.
    if (!_sprite) settings.Fail("particles need a picture");
    settings.ReadColor("start-color", _startColor);
    settings.Read("rate", _rate);
    settings.Read("emits", _isEmitting);
    settings.Read("burst", _burst);
    ReadRange(settings, "life", _life);
    ReadRange(settings, "speed", _speed);
    ReadRange(settings, "piece-size", _size);
    ReadRange(settings, "spin", _spin);
    settings.Read("direction", _direction);
    settings.Read("spread", _spread);
    settings.Read("end-size", _endSize);
    settings.Read("pull", _pull);
    settings.Read("drag", _drag);
}

void Particles::Emit(int count)
{
    Rect room = Place().Inside();
    for (int i = 0; i < count; ++i) {
        // The spread is centered on the direction: 90 with a spread of 40 gives angles from 70 to
        // 110.
        float way = glm::radians(_direction + Any({-_spread / 2, _spread / 2}));
        glm::vec2 place(Any({room.low.x, room.high.x}), Any({room.low.y, room.high.y}));
        // The starting turn is random only if the spin has a range; with a fixed spin all pieces
        // start upright at 0.
        _flying->push_back({place, glm::vec2(std::cos(way), std::sin(way)) * Any(_speed) * _sizeFactor, _startColor,
                            Any(_size) * _sizeFactor, Any({0, 360}) * (_spin.low != _spin.high), Any(_spin), 0,
                            Any(_life)});
    }
    LookChanged();
}

void Particles::Step()
{
    float delta = float(Clock::Delta());
    // Asked before the removal, so that the picture is also renewed when the last piece goes.
    if (!_flying->empty()) LookChanged();
    // The test itself does the aging, once for each piece.
    std::erase_if(*_flying, [delta](One& one) { return (one.age += delta) >= one.life; });
    for (One& one : *_flying) {
        // The exponential makes drag independent of the step length: two half steps slow a piece
        // as much as a whole one.
        one.speed = (one.speed + _pull * delta) * std::exp(-_drag * delta);
        one.place += one.speed * delta;
        one.turn += one.spin * delta;
    }
    if (!_isEmitting || _rate <= 0) return;
    // A long frame counts as 0.1 at most, which prevents a flood of pieces after a halt. A rate of
    // 30 and a delta of 0.05 make 1.5: one piece is emitted and 0.5 stays for the next step.
    _due = _due + _rate * std::min(delta, 0.1f);
    int count = int(*_due);
    _due = *_due - float(count);
    if (count > 0) Emit(count);
}

void Particles::Draw(Brush& brush)
{
    if (_flying->empty() || !_sprite) return;
    Sprite::Cut cut = _sprite->At(_sprite->Size() * brush.PixelsPerUnit());
    if (!cut.isFinal) brush.AskAgain();
    for (const One& one : *_flying) {
        float share = one.age / one.life;
        // The smallest of rise, fall and 1 counts: a share of 0.05 gives 0.5 while appearing,
        // 0.825 gives 0.5 while fading.
        float seen = std::min({share / appearing, (1 - share) / fading, 1.0f});
        float half = one.size * glm::mix(1.0f, _endSize, share) / 2, turn = glm::radians(one.turn);
        // The second vector is the first turned by 90 degrees, so the four corners form a turned
        // square around the place.
        glm::vec2 across = glm::vec2(std::cos(turn), std::sin(turn)) * half, up(-across.y, across.x);
        Brush::Shown shown{cut.texture, cut.uvLow, cut.uvHigh, one.color * _color * _tint * glm::vec4(1, 1, 1, seen)};
        brush.PictureOn(
            {one.place - across - up, one.place - across + up, one.place + across + up, one.place + across - up},
            shown);
    }
}
