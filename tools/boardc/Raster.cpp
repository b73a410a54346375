/*
 * Works on grids of cells: filling outlines, softening values and spreading rows over threads.
 * FillRings collects where the outlines cross the scan lines and adds the covered spans to what
 * the cells hold, so they must start at 0 for a plain share. Blur works in place, along rows and
 * then columns.
 */
#include "Raster.h"
#include <algorithm>
#include <array>
#include <atomic>
#include <thread>

void FillRings(const GridFrame& frame, const std::vector<Ring>& rings, Cells<float>& cells)
{
    if (rings.empty()) return;
    constexpr int lines = 4; // scan lines in a cell
    double low = 1e9, high = -1e9;
    for (const Ring& ring : rings)
        for (glm::dvec2 point : ring) low = std::min(low, point.y), high = std::max(high, point.y);
    const int first = std::max(0, int((low - frame.corner.y) / frame.cell));
    const int last = std::min(frame.height - 1, int((high - frame.corner.y) / frame.cell));
    // Rings wholly above or below the grid would make the count negative.
    std::vector<std::vector<double>> crossings(std::max(0, (last + 1 - first) * lines));
    for (const Ring& ring : rings) {
        for (size_t i = 0, j = ring.size() - 1; i < ring.size(); j = i++) {
            const glm::dvec2 a = (ring[i] - frame.corner) / frame.cell, b = (ring[j] - frame.corner) / frame.cell;
            const auto line = [&](double y) { return int(std::ceil(y * lines - 0.5)) - first * lines; };
            const int from = std::max(0, line(std::min(a.y, b.y))),
                      to = std::min(int(crossings.size()), line(std::max(a.y, b.y)));
            for (int k = from; k < to; k++) {
                const double y = (k + first * lines + 0.5) / lines;
                crossings[k].push_back(b.x + (y - b.y) * (a.x - b.x) / (a.y - b.y));
            }
        }
    }
    for (size_t k = 0; k < crossings.size(); k++) {
        std::vector<double>& ends = crossings[k];
        std::ranges::sort(ends);
        for (size_t i = 0; i + 1 < ends.size(); i += 2) {
            // Clipped only now, since crossings outside the grid are still needed for the pairing.
            // A span from 2.25 to 3.5 adds 0.75 / 4 to cell 2 and 0.5 / 4 to cell 3.
            const double from = std::max(0.0, ends[i]), to = std::min(double(frame.width), ends[i + 1]);
            for (int x = int(from); x < to; x++) {
                float& cell = cells[frame.At(x, first + int(k) / lines)];
                cell += float((std::min(to, x + 1.0) - std::max(from, double(x))) / lines);
            }
        }
    }
}

void Blur(const GridFrame& frame, Cells<float>& cells, int radius)
{
    if (radius < 1) return;
    // Many lines at once, side by side: the processor adds several numbers in one go.
    constexpr int lines = 16;
    using Row = std::array<float, lines>;
    std::vector<Row> before;
    // Step leads along a line, aside to the line next to it. Only the first some lanes are read
    // and written; the rest are carried along unused.
    const auto blurLines = [&](int start, int aside, int some, int step, int count) {
        before.resize(count);
        for (int i = 0; i < count; i++)
            for (int k = 0; k < some; k++) before[i][k] = cells[start + i * step + k * aside];
        const auto at = [&](int i) -> const Row& { return before[std::clamp(i, 0, count - 1)]; };
        Row sums;
        // The window starts as if the first value went on before the edge. With the values added
        // below it spans 2 * radius + 1 cells, and each step adds one and drops one, so the cost
        // doesn't grow with the radius.
        for (int k = 0; k < lines; k++) sums[k] = before[0][k] * float(radius);
        const auto add = [&](const Row& row) {
            for (int k = 0; k < lines; k++) sums[k] += row[k];
        };
        for (int i = 0; i < radius; i++) add(at(i));
        for (int i = 0; i < count; i++) {
            add(at(i + radius));
            Row means;
            for (int k = 0; k < lines; k++) means[k] = sums[k] / float(2 * radius + 1);
            for (int k = 0; k < some; k++) cells[start + i * step + k * aside] = means[k];
            const Row& gone = at(i - radius);
            for (int k = 0; k < lines; k++) sums[k] -= gone[k];
        }
    };
    // Three rounds with a box come close to a bell curve.
    for (int round = 0; round < 3; round++) {
        for (int y = 0; y < frame.height; y += lines)
            blurLines(frame.At(0, y), frame.width, std::min(lines, frame.height - y), 1, frame.width);
        for (int x = 0; x < frame.width; x += lines)
            blurLines(x, 1, std::min(lines, frame.width - x), frame.width, frame.height);
    }
}

void EachRow(const GridFrame& frame, const std::function<void(int y)>& call)
{
    // Declared before the threads, which join when their vector is destroyed, so it outlives them
    // and the function returns after the last row. Rows are handed out one by one in no fixed
    // thread, so call must not write what another row uses.
    std::atomic<int> next = 0;
    std::vector<std::jthread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++)
        threads.emplace_back([&] {
            for (int y; (y = next++) < frame.height;) call(y);
        });
}
