#pragma once
#include "Random.h"
#include <string_view>
#include <utility>
#include <vector>

// A value while a sound plays: it goes straight from point to point and is constant outside of them.
class Line {
public:
    Line(double value = 0) : _points{{0, value}} {}
    explicit Line(std::vector<std::pair<double, double>> points) : _points(std::move(points)) {}

    double At(double time) const;
    bool IsConstant() const { return _points.size() == 1; }

private:
    std::vector<std::pair<double, double>> _points; // (seconds, value)
};

// What a recipe says of a value: a number, a line, or two numbers between which each playing draws its own.
struct Value {
    Line line;
    double spread = 0; // above the line's only value

    Value(double value = 0) : line(value) {}
    Line Draw(Random& random) const { return spread != 0 ? Line(line.At(0) + spread * random.Draw()) : line; }
    double DrawStart(Random& random) const { return line.At(0) + (spread != 0 ? spread * random.Draw() : 0); }
};

// Number of the key on a piano whose lowest C is 12: "C4" is 60, "F#3" 54, "Bb3" 58. -1 for what is no note.
int KeyOf(std::string_view note);
double Hertz(double key);
