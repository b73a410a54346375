/*
 * Scales every territory's rings to a square of equal size, centers them there and copies the
 * covered shares to a common sheet. The id picks the square, so ids must run from 0 to below the
 * count.
 */
#include "Silhouettes.h"
#include "Raster.h"
#include <algorithm>
#include <cmath>

static int GetColumns(int count)
{
    return int(std::ceil(std::sqrt(count)));
}

glm::ivec2 Silhouettes::GetPlace(int id, int count)
{
    // With 10 territories there are 4 columns, so id 6 lies in column 2, row 1, at (256, 128).
    const int columns = GetColumns(count);
    return glm::ivec2(id % columns, id / columns) * size;
}

Picture Silhouettes::Draw(const Board& board)
{
    constexpr double margin = 6;
    const int count = int(board.territories.size()), columns = GetColumns(count),
              rows = (count + columns - 1) / columns;
    Picture sheet({columns * size, rows * size});
    for (const Board::Territory& territory : board.territories) {
        const auto rings = board.borders.GetRings(territory.source->id);
        glm::dvec2 low(1e9), high(-1e9);
        for (const Ring& ring : rings)
            for (glm::dvec2 point : ring) low = glm::min(low, point), high = glm::max(high, point);
        const double extent = std::max(high.x - low.x, high.y - low.y);
        // The longer side fills 116 of the 128 pixels: an extent of 232 makes cells of 2 units.
        GridFrame frame{size, size, {}, extent / (size - 2 * margin)};
        frame.corner = (low + high) / 2.0 - frame.cell * size / 2;
        Cells<float> share(frame.Count());
        FillRings(frame, rings, share);
        const glm::ivec2 place = GetPlace(territory.source->id, count);
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
                sheet.At(place.x + x, place.y + y) =
                    glm::u8vec4(uint8_t(std::min(1.f, share[frame.At(x, y)]) * 255.f + 0.5f));
    }
    return sheet;
}
