#include "Raster.h"
#include <algorithm>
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
    // Three rounds with a box come close to a bell curve.
    std::vector<float> line;
    const auto blurLine = [&](int start, int step, int count) {
        line.resize(count);
        float sum = cells[start] * float(radius);
        const auto at = [&](int i) { return cells[start + std::clamp(i, 0, count - 1) * step]; };
        for (int i = 0; i < radius; i++) sum += at(i);
        for (int i = 0; i < count; i++) {
            sum += at(i + radius);
            line[i] = sum / float(2 * radius + 1);
            sum -= at(i - radius);
        }
        for (int i = 0; i < count; i++) cells[start + i * step] = line[i];
    };
    for (int round = 0; round < 3; round++) {
        for (int y = 0; y < frame.height; y++) blurLine(frame.At(0, y), 1, frame.width);
        for (int x = 0; x < frame.width; x++) blurLine(x, frame.width, frame.height);
    }
}

void EachRow(const GridFrame& frame, const std::function<void(int y)>& call)
{
    std::atomic<int> next = 0;
    std::vector<std::jthread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++)
        threads.emplace_back([&] {
            for (int y; (y = next++) < frame.height;) call(y);
        });
}
