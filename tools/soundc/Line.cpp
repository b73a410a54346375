/*
 * Interpolates values over time and converts note names to key numbers and these to frequencies.
 */
#include "Line.h"
#include <charconv>
#include <cmath>

// Needs at least one point, sorted by time. Two points at one time make a jump to the later value.
double Line::At(double time) const
{
    if (time <= _points.front().first) return _points.front().second;
    for (std::size_t next = 1; next < _points.size(); next++) {
        const auto& [start, from] = _points[next - 1];
        const auto& [end, to] = _points[next];
        if (time < end) return from + (to - from) * (time - start) / (end - start);
    }
    return _points.back().second;
}

// A4 gives 9 + 12 + 48 = 69, which Hertz turns into 440. What isn't a note gives -1.
int KeyOf(std::string_view note)
{
    constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7}; // of A to G above C
    if (note.size() < 2 || note[0] < 'A' || note[0] > 'G') return -1;
    int key = steps[note[0] - 'A'] + 12;
    note.remove_prefix(1);
    if (note[0] == '#')
        key++, note.remove_prefix(1);
    else if (note[0] == 'b')
        key--, note.remove_prefix(1);
    int octave = 0;
    auto [end, problem] = std::from_chars(note.data(), note.data() + note.size(), octave);
    if (problem != std::errc() || end != note.data() + note.size()) return -1;
    return key + 12 * octave;
}

double Hertz(double key)
{
    return 440 * std::exp2((key - 69) / 12);
}
