#pragma once
#include <cmath>
#include <numbers>

constexpr double rate = 48000; // samples a second, as the game's mixer has it

// Lets through what lies below, above or around a pitch; its setting may change while it runs.
class Filter {
public:
    void Set(double hertz, double narrow)
    {
        const float g = float(std::tan(std::numbers::pi * std::fmin(std::fmax(hertz, 15), rate * 0.46) / rate));
        _k = float(1 / std::fmax(narrow, 0.1));
        _a1 = 1 / (1 + g * (g + _k));
        _a2 = g * _a1;
        _a3 = g * _a2;
    }
    float Low(float in) { return Run(in), _low; }
    float Band(float in) { return Run(in), _k * _band; }
    float High(float in) { return Run(in), in - _k * _band - _low; }

private:
    void Run(float in)
    {
        const float v3 = in - _s2;
        _band = _a1 * _s1 + _a2 * v3;
        _low = _s2 + _a2 * _s1 + _a3 * v3;
        _s1 = 2 * _band - _s1;
        _s2 = 2 * _low - _s2;
    }
    float _k = 1, _a1 = 1, _a2 = 0, _a3 = 0, _s1 = 0, _s2 = 0, _band = 0, _low = 0;
};

// Rings at one pitch: a formant of a throat.
class Resonator {
public:
    void Set(double hertz, double bandwidth)
    {
        const double radius = std::exp(-std::numbers::pi * bandwidth / rate);
        _c = float(-radius * radius);
        _b = float(2 * radius * std::cos(2 * std::numbers::pi * hertz / rate));
        _a = 1 - _b - _c;
    }
    float Run(float in)
    {
        const float out = _a * in + _b * _before + _c * _beforeThat;
        _beforeThat = _before;
        return _before = out;
    }

private:
    float _a = 1, _b = 0, _c = 0, _before = 0, _beforeThat = 0;
};
