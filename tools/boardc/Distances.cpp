/*
 * Computes exact distances between cell centres in two passes, down the columns and then along the
 * rows. The first leaves squared vertical distances, to which Spread adds the horizontal part.
 */
#include "Distances.h"
#include <algorithm>
#include <cmath>

// The lower envelope of the parabolas that stand on the row's squared distances.
static void Spread(float* row, int count, std::vector<double>& heights, std::vector<int>& roots,
                   std::vector<double>& ends)
{
    std::copy_n(row, count, heights.begin());
    int last = 0;
    roots[0] = 0;
    ends[0] = -INFINITY;
    const auto meet = [&](int a, int b) {
        // Where both parabolas are equally high: with heights of 0 at 0 and at 4, that is 2.
        return (heights[b] + double(b) * b - heights[a] - double(a) * a) / (2 * (b - a));
    };
    for (int i = 1; i < count; i++) {
        // A parabola that would take over before the last one even begins hides it, so that one is
        // dropped.
        double from = meet(roots[last], i);
        while (last > 0 && from <= ends[last]) from = meet(roots[--last], i);
        roots[++last] = i;
        ends[last] = from;
    }
    for (int i = count - 1; i >= 0; i--) {
        while (last > 0 && ends[last] > i) last--;
        const double away = i - roots[last];
        row[i] = float(away * away + heights[roots[last]]);
    }
}

Cells<float> GetDistances(const GridFrame& frame, const Cells<char>& isMarked)
{
    constexpr float far = 1e9f;
    const int count = frame.Count(), width = frame.width;
    // Up and down each column first.
    Cells<float> cells(count);
    for (int i = 0; i < count; i++) cells[i] = isMarked[i] ? 0 : i < width ? far : cells[i - width] + 1;
    for (int i = count - width - 1; i >= 0; i--) cells[i] = std::min(cells[i], cells[i + width] + 1);
    // The limit also covers boards without any mark: their cells end up about 31623 cells away. A
    // mark 3 cells up and 4 aside gives 9 + 16, thus 5 cells.
    for (float& cell : cells) cell = std::min(cell * cell, far);
    std::vector<double> heights(width), ends(width);
    std::vector<int> roots(width);
    for (int y = 0; y < frame.height; y++) Spread(&cells[frame.At(0, y)], width, heights, roots, ends);
    for (float& cell : cells) cell = std::sqrt(cell) * float(frame.cell);
    return cells;
}
