/*
 * Reads one die from the shared dice.xml and draws it as SVG. Load fills in the colours of the
 * pattern and the pips, Face puts them together for one value, and Faces and Thumbnail lay several
 * faces out and render them. After loading, nothing is changed any more, so each picture depends
 * on the look alone.
 */
#include "assets/DieLook.h"
#include "engine/drawing/Drawing.h"
#include <filesystem>
#include <fmt/format.h>
#include <glm/vec2.hpp>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace {
// Leaves out the node's own tag, so that what is inside can be put into another drawing.
std::string Inside(pugi::xml_node node)
{
    std::ostringstream text;
    for (pugi::xml_node child : node.children()) child.print(text, "", pugi::format_raw);
    return text.str();
}

// Puts the die's colours in place of {a} to {d}.
std::string Colored(std::string drawing, pugi::xml_node die)
{
    for (const char* name : {"a", "b", "c", "d"}) {
        // Doubled braces are literal ones in fmt, so the name a gives the place {a}. A colour that
        // the die doesn't have becomes white.
        const std::string place = fmt::format("{{{}}}", name), color = die.attribute(name).as_string("#FFFFFF");
        for (std::size_t at; (at = drawing.find(place)) != std::string::npos;) drawing.replace(at, place.size(), color);
    }
    return drawing;
}

std::string Drawn(const std::string& size, const std::string& inside)
{
    return fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {}">{}</svg>)", size, inside);
}
} // namespace

DieLook DieLook::Load(const std::string& file)
{
    // The name is only taken apart, not opened: for "dice/ID.die" the folder leads to
    // dice/dice.xml and the stem ID is the die looked for in it.
    const std::filesystem::path path(file);
    pugi::xml_document all;
    if (!all.load_file((path.parent_path() / "dice.xml").c_str())) throw std::runtime_error("dice.xml can't be read");
    const pugi::xml_node dice = all.child("dice");
    const pugi::xml_node die = dice.find_child_by_attribute("die", "id", path.stem().c_str());
    if (!die) throw std::runtime_error("there is no die " + path.stem().string());

    const char* pattern = die.attribute("pattern").as_string();
    const char* pips = die.attribute("pips").as_string("round");
    DieLook look;
    look._body = die.attribute("a").as_string();
    look._pattern = Colored(Inside(dice.find_child_by_attribute("pattern", "name", pattern)), die);
    // The group's fill is inherited, so pips whose shapes have no fill of their own get the die's
    // colour c.
    look._pips = fmt::format(R"(<g fill="{}">{}</g>)", die.attribute("c").as_string(),
                             Colored(Inside(dice.find_child_by_attribute("pips", "name", pips)), die));
    // A die without a gloss keeps the default from the header.
    look._gloss = die.attribute("gloss").as_float(look._gloss);
    look._metal = die.attribute("metal").as_float();
    return look;
}

std::string DieLook::Face(int value) const
{
    // On the flat part of the side, not on its rounded edges.
    constexpr glm::vec2 middle{50, 50}, corners[] = {{28, 28}, {72, 72}, {72, 28}, {28, 72}},
                                        sides[] = {{28, 50}, {72, 50}};
    std::vector<glm::vec2> places;
    // Odd values have a pip in the middle, and the rest come in pairs of opposite corners. A 3
    // gives the middle and 3 / 2 * 2 = 2 corners, a 5 the middle and four; a 6 stops at four
    // corners and takes both sides as well.
    if (value % 2) places.push_back(middle);
    for (int i = 0; i < std::min(4, value / 2 * 2); ++i) places.push_back(corners[i]);
    if (value == 6) places.insert(places.end(), std::begin(sides), std::end(sides));

    std::string face = fmt::format(R"(<rect width="100" height="100" fill="{}"/>{})", _body, _pattern);
    // Each pip is drawn over its own shadow, a dark circle shifted a little to the right and down.
    // The only pip of a one is nearly twice as large as the others.
    for (const glm::vec2& place : places)
        face += fmt::format(
            R"svg(<g transform="translate({},{}) scale({})"><g transform="translate(0.8,1.6)" opacity="0.35">)svg"
            R"svg(<circle r="10.5" fill="#000"/></g>{}</g>)svg",
            place.x, place.y, value == 1 ? 1.6 : 0.88, _pips);
    return face;
}

Picture DieLook::Faces() const
{
    constexpr int values[] = {3, 4, 1, 6, 2, 5}; // right, left, top, bottom, back, front: two opposite ones make seven
    std::string faces;
    // Each side is a nested SVG of 100 units, moved by 100 times its index. The strip of 600 by
    // 100 is rendered at 1536 by 256, so a side gets 256 pixels each way.
    for (int side = 0; side < 6; ++side)
        faces += fmt::format(R"svg(<svg x="{}" width="100" height="100" viewBox="0 0 100 100">{}</svg>)svg", 100 * side,
                             Face(values[side]));
    return Drawing(Drawn("600 100", faces)).Render({1536, 256});
}

Picture DieLook::Thumbnail() const
{
    // The matrix a,b,c,d,e,f takes a point to (a*x + c*y + e, b*x + d*y + f). With that of the 5,
    // the corner (0,0) lands on (18,57) and (100,0) on (100,99), where the 3 begins, so the sides
    // meet. The shade is a dark layer over the face, which tells the sides apart.
    auto side = [this](int value, const char* matrix, float shade) {
        return fmt::format(
            R"svg(<g transform="matrix({})">{}<rect width="100" height="100" fill="#0B1722" opacity="{}"/></g>)svg",
            matrix, Face(value), shade);
    };
    // The silhouette of the cube with rounded corners. It clips the three slanted faces, whose own
    // corners are sharp.
    const std::string outline =
        "M100 18Q106 18 112 21L174 52Q182 56 182 66V140Q182 149 174 153L112 185Q100 191 88 185L26 "
        "153Q18 149 18 140V66Q18 56 26 52L88 21Q94 18 100 18z";
    return Drawing(
               Drawn("200 200",
                     fmt::format(R"svg(<clipPath id="die"><path d="{}"/></clipPath><g clip-path="url(#die)">{}{}{}
                         <path d="M18 57L100 99 182 57M100 99V190" stroke="#FFF" stroke-width="4" fill="none" opacity="0.28"/></g>)svg",
                                 outline, side(6, "0.82,0.42,-0.82,0.42,100,16", 0),
                                 side(5, "0.82,0.42,0,0.92,18,57", 0.14f), side(3, "0.82,-0.42,0,0.92,100,99", 0.34f))))
        .Render({256, 256});
}
