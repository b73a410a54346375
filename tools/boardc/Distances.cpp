#include "Distances.h"
#include <cmath>

// The lower envelope of the parabolas that stand on the line's squared distances.
static void Spread(float* line, int count, int step, std::vector<double>& heights, std::vector<int>& roots,
                   std::vector<double>& ends)
{
    for (int i = 0; i < count; i++) heights[i] = line[i * step];
    int last = 0;
    roots[0] = 0;
    ends[0] = -INFINITY;
    const auto meet = [&](int a, int b) {
        return (heights[b] + double(b) * b - heights[a] - double(a) * a) / (2 * (b - a));
    };
    for (int i = 1; i < count; i++) {
        double from = meet(roots[last], i);
        while (last > 0 && from <= ends[last]) from = meet(roots[--last], i);
        roots[++last] = i;
        ends[last] = from;
    }
    for (int i = count - 1; i >= 0; i--) {
        while (last > 0 && ends[last] > i) last--;
        const double away = i - roots[last];
        line[i * step] = float(away * away + heights[roots[last]]);
    }
}

Cells<float> GetDistances(const GridFrame& frame, const Cells<char>& isMarked)
{
    constexpr float far = 1e9f;
    Cells<float> cells(frame.Count());
    for (int i = 0; i < frame.Count(); i++) cells[i] = isMarked[i] ? 0 : far;
    const int longest = std::max(frame.width, frame.height);
    std::vector<double> heights(longest), ends(longest);
    std::vector<int> roots(longest);
    for (int x = 0; x < frame.width; x++) Spread(&cells[x], frame.height, frame.width, heights, roots, ends);
    for (int y = 0; y < frame.height; y++) Spread(&cells[frame.At(0, y)], frame.width, 1, heights, roots, ends);
    for (float& cell : cells) cell = std::sqrt(cell) * float(frame.cell);
    return cells;
}
