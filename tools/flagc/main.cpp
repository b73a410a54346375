/*
 * Takes the flags of countries out of an emoji font and writes each as an SVG with a PNG inside.
 * The main function reads the country codes from the table line by line; for each, EmojiFont
 * shapes and loads the glyph, Cropped cuts off its margin and Write wraps it. The first flag that
 * the font lacks ends the run, and the files written before it stay.
 */
#include "engine/base/Crypto.h"
#include "engine/base/SafeFile.h"
#include "engine/drawing/Picture.h"
#include <algorithm>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <ft2build.h>
#include <hb-ft.h>
#include <memory>
#include <regex>
#include <stdexcept>
#include FT_FREETYPE_H

namespace {
class EmojiFont {
public:
    explicit EmojiFont(const std::string& file)
    {
        // The calls depend on each other and stop at the first that fails. The last picks the
        // first fixed size, which a font without bitmaps doesn't have.
        if (FT_Init_FreeType(&_library) || FT_New_Face(_library, file.c_str(), 0, &_face) || FT_Select_Size(_face, 0))
            throw std::runtime_error(file + " is no font of emoji");
        _font = hb_ft_font_create(_face, nullptr);
    }

    // A country's two letters, written with the letters for flags, are one glyph. Empty when the font lacks it.
    Picture Flag(const std::string& country) const
    {
        std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> text(hb_buffer_create(), hb_buffer_destroy);
        // The letters for flags follow each other from 0x1F1E6 for A, so DE becomes 0x1F1E9 and
        // 0x1F1EA. The country must be in capitals.
        for (char letter : country) hb_buffer_add(text.get(), 0x1F1E6 + hb_codepoint_t(letter - 'A'), 0);
        hb_buffer_set_content_type(text.get(), HB_BUFFER_CONTENT_TYPE_UNICODE);
        hb_buffer_guess_segment_properties(text.get());
        hb_shape(_font, text.get(), nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(text.get(), &count);
        // A font without this flag leaves two glyphs, one for each letter. After shaping,
        // codepoint holds the glyph's index in the font and no longer a character.
        if (count != 1 || FT_Load_Glyph(_face, glyphs[0].codepoint, FT_LOAD_COLOR)) return {};
        const FT_Bitmap& bitmap = _face->glyph->bitmap;
        if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
        Picture picture({int(bitmap.width), int(bitmap.rows)});
        for (int y = 0; y < picture.size.y; ++y)
            for (int x = 0; x < picture.size.x; ++x) {
                // Rows are pitch bytes apart, which can be more than four times the width.
                const unsigned char* pixel = bitmap.buffer + std::ptrdiff_t(y) * bitmap.pitch + 4 * x;
                // Swaps blue and red, and turns the picture over: the bitmap's first row becomes
                // the last one here.
                picture.At(x, picture.size.y - 1 - y) = {pixel[2], pixel[1], pixel[0], pixel[3]};
            }
        return picture;
    }

private:
    FT_Library _library = nullptr;
    FT_Face _face = nullptr;
    hb_font_t* _font = nullptr;
};

// Without the clear margin.
Picture Cropped(const Picture& picture)
{
    // Starts inside out, so that the first visible pixel sets both corners. High lies one past the
    // last pixel: a single one at (3, 5) gives (3, 5) and (4, 6), a size of 1 by 1.
    glm::ivec2 low = picture.size, high(0);
    for (int y = 0; y < picture.size.y; ++y)
        for (int x = 0; x < picture.size.x; ++x)
            if (picture.At(x, y).a > 24) low = glm::min(low, {x, y}), high = glm::max(high, {x + 1, y + 1});
    Picture cropped(high - low);
    for (int y = 0; y < cropped.size.y; ++y)
        std::copy_n(&picture.At(low.x, low.y + y), cropped.size.x, &cropped.At(0, y));
    return cropped;
}

void Write(const Picture& picture, const std::string& name)
{
    // The PNG takes a detour over a file beside the SVG, which is removed once its bytes are read.
    const std::string part = name + ".png";
    picture.Save(part);
    const std::string bytes = SafeFile::Read(part).value();
    std::filesystem::remove(part);
    std::ofstream(name + ".svg") << fmt::format(
        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {0} {1}"><image width="{0}" height="{1}" href="data:image/png;base64,{2}"/></svg>)",
        picture.size.x, picture.size.y, Crypto::ToBase64(bytes));
}
} // namespace

// flagc FONT COUNTRIES FOLDER    COUNTRIES is the table of their names, whose keys end with their letters
int main(int count, char** words)
{
    try {
        if (count != 4) throw std::runtime_error("usage: flagc FONT COUNTRIES FOLDER");
        const EmojiFont font(words[1]);
        std::filesystem::create_directories(words[3]);
        std::ifstream countries(words[2]);
        // The space after the two capitals keeps out longer keys that merely begin like this.
        const std::regex key("^country_([A-Z]{2}) ");
        for (std::string line; std::getline(countries, line);) {
            std::smatch found;
            if (!std::regex_search(line, found, key) || found[1] == "XX") continue;
            const Picture flag = font.Flag(found[1]);
            if (flag.IsEmpty()) throw std::runtime_error("the font has no flag of " + found[1].str());
            Write(Cropped(flag), fmt::format("{}/flag_{}", words[3], found[1].str()));
        }
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
