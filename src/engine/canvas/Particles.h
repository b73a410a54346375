#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/drawing/Sprite.h"

// Many small pictures that fly out of an element and fade: sparks, dust, confetti. They start anywhere in its
// rectangle, and go by unscaled time.
class Particles final : public Graphic {
public:
    struct Range {
        float low = 0, high = 0;
    };

    void SetStartColor(const glm::vec4& color) { _startColor = color; } // of those that come; multiplies the colour
    void SetSizeFactor(float factor) { _sizeFactor = factor; }
    float Rate() const { return _rate; }
    void SetRate(float perSecond) { _rate = perSecond; }
    void SetEmitting(bool emits); // those that are out fly on

    void Emit(int count);          // now
    void Burst() { Emit(_burst); } // as many as its layout says
    int Count() const { return int(_flying->size()); }

    void Read(const LayoutNode& settings) override;
    void Step() override;
    void Draw(Brush& brush) override;

private:
    struct One {
        glm::vec2 place, speed;
        glm::vec4 color;
        float size, turn, spin, age, life;
    };

    Ref<Sprite> _sprite;
    glm::vec4 _startColor{1};
    Range _life{1, 1}, _speed{100, 200}, _size{20, 40}, _spin;
    float _direction = 90, _spread = 360; // degrees, from the right to the left over the top
    float _endSize = 1;                   // as a share of the start
    glm::vec2 _pull{0};                   // changes the speed by so much a second
    float _drag = 0;                      // share of the speed that a second takes
    float _sizeFactor = 1, _rate = 0;
    int _burst = 0;
    bool _isEmitting = true;
    Fresh<float> _due; // share of the next one
    Fresh<std::vector<One>> _flying;
};
