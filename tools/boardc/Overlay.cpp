/*
 * Writes the links, pieces and names of a board as SVG text, lets Drawing render it at the
 * picture's size and blends the result over the picture. Points of the board pass through the
 * caller's function, while strokes, radii and fonts grow with the scale. SVG paints in the order
 * of the text, so the pieces cover the ends of the links.
 */
#include "Overlay.h"
#include "engine/drawing/Drawing.h"
#include <algorithm>
#include <fmt/format.h>

static std::string ToSvg(const Board& board, const Picture& picture, const std::function<glm::dvec2(glm::dvec2)>& place,
                         double scale)
{
    std::string svg =
        fmt::format("<svg xmlns='http://www.w3.org/2000/svg' width='{0}' height='{1}' viewBox='0 0 {0} {1}' "
                    "font-family='Lato' text-anchor='middle'>",
                    picture.size.x, picture.size.y);
    // The path needs at least one point, as its first and last get a white dot. The offset is in
    // board units and added before the point becomes a pixel.
    const auto draw = [&](const std::vector<glm::dvec2>& path, const std::string& look, glm::dvec2 away) {
        svg += "<polyline fill='none' points='";
        for (glm::dvec2 point : path)
            svg += fmt::format("{:.1f},{:.1f} ", place(point + away).x, place(point + away).y);
        svg += "' " + look + "/>";
        for (glm::dvec2 end : {path.front(), path.back()})
            svg += fmt::format(
                "<circle cx='{:.1f}' cy='{:.1f}' r='{:.1f}' fill='#fff' stroke='#10202c' stroke-width='{:.1f}'/>",
                place(end + away).x, place(end + away).y, 2.2 * scale, 0.7 * scale);
    };
    for (const Board::Bridge& bridge : board.bridges) {
        const std::string look =
            fmt::format("stroke='#ffffff' stroke-opacity='.75' stroke-linecap='round' stroke-width='{}' "
                        "stroke-dasharray='0 {}'",
                        1.8 * scale, 4.5 * scale);
        draw(bridge.path, look, glm::dvec2(0));
        // A link that wraps is drawn again, shifted by the mirror of its first territory, which
        // must be set for it.
        if (bridge.wraps) draw(bridge.path, look, *board.territories[bridge.from].mirror);
    }
    for (const Board::Territory& territory : board.territories) {
        const glm::dvec2 at = place(territory.center);
        svg += fmt::format(
            "<circle cx='{0:.1f}' cy='{1:.1f}' r='{2:.1f}' fill='#000' fill-opacity='.35'/>"
            "<circle cx='{0:.1f}' cy='{3:.1f}' r='{2:.1f}' fill='#f8edcf' stroke='#3b2204' stroke-width='{4:.1f}'/>"
            "<text x='{0:.1f}' y='{5:.1f}' font-size='{6:.1f}' font-weight='900' fill='#3b2204'>{7}</text>",
            at.x, at.y + 1.2 * scale, 11 * scale, at.y, scale, at.y + 4.2 * scale, 12 * scale, territory.source->id);
        svg += fmt::format(
            "<text x='{0:.1f}' y='{1:.1f}' font-size='{2:.1f}' font-weight='700' fill='#fff' stroke='#0a1620' "
            "stroke-width='{3:.1f}' stroke-linejoin='round' paint-order='stroke'>{4}</text>",
            at.x, at.y + 21 * scale, 8.5 * scale, 2.6 * scale, territory.source->name);
    }
    return svg + "</svg>";
}

void DrawOverlay(const Board& board, Picture& picture, const std::function<glm::dvec2(glm::dvec2)>& place, double scale)
{
    const Picture names = Drawing(ToSvg(board, picture, place, scale)).Render(picture.size);
    std::ranges::transform(picture.pixels, names.pixels, picture.pixels.begin(),
                           [](glm::u8vec4 under, glm::u8vec4 over) {
                               // The drawn colour counts as already multiplied by its alpha, so
                               // just the lower one is weighted: 128 at alpha 128 over 200 gives
                               // 128 + 200 * 127 / 255 = 227. Ints hold the products, which bytes
                               // could not.
                               return glm::u8vec4(glm::ivec3(over) + glm::ivec3(under) * (255 - over.a) / 255, 255);
                           });
}
