/*
 * Reads a font file twice: with HarfBuzz to shape text in the font's own units, and with FreeType
 * to render or trace glyphs at a size in pixels. Render and Trace both go through Load, which
 * leaves the glyph in the slot of the FreeType face, so each call replaces the glyph before.
 * Tracer receives the steps of an outline and turns them into straight edges.
 */
#include "engine/text/FontFace.h"
#include <algorithm>
#include <cmath>
#include <ft2build.h>
#include <hb-ft.h>
#include <hb.h>
#include <stdexcept>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

namespace {
FT_Library Library()
{
    // Made at the first call; if that throws, the next call tries again.
    static FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0) throw std::runtime_error("FreeType doesn't start");
        return made;
    }();
    return library;
}

// Follows an outline and divides its curves.
struct Tracer {
    std::vector<FontFace::Edge>& edges;
    glm::vec2 at{0};

    // FreeType counts in 64ths of a pixel: 96 is 1.5 pixels.
    static glm::vec2 Pixels(const FT_Vector& point) { return glm::vec2(point.x, point.y) / 64.0f; }
    // So many pieces that they leave a curve by a tenth of a pixel at most.
    static int Pieces(glm::vec2 bend) { return std::max(int(std::ceil(std::sqrt(glm::length(bend) * 2.5f))), 1); }
    int Go(glm::vec2 to)
    {
        // Leaves out pieces without length, such as a closing line to where the contour already
        // is. The 0 returned here and below tells FreeType to go on.
        if (to != at) edges.push_back({at, to});
        at = to;
        return 0;
    }
    int Begin(const FT_Vector& point)
    {
        at = Pixels(point);
        return 0;
    }
    int Line(const FT_Vector& to) { return Go(Pixels(to)); }
    int Bend(const FT_Vector& by, const FT_Vector& to)
    {
        const glm::vec2 a = at, b = Pixels(by), c = Pixels(to);
        // The bend is how far the curve is from evenly spaced points; n pieces stray from it by at
        // most a quarter of that over n squared. For (0, 0), (4, 8), (8, 0) it is 16 long, which
        // gives 7 pieces and an error of about 0.08.
        const int pieces = Pieces(a - 2.0f * b + c);
        for (int i = 1; i <= pieces; ++i) {
            const float share = float(i) / float(pieces);
            // The last piece ends on the given point itself, not on a rounded one, so that
            // contours close without a gap.
            Go(i == pieces ? c : glm::mix(glm::mix(a, b, share), glm::mix(b, c, share), share));
        }
        return 0;
    }
    int Bend(const FT_Vector& by, const FT_Vector& then, const FT_Vector& to)
    {
        const glm::vec2 a = at, b = Pixels(by), c = Pixels(then), d = Pixels(to);
        // A cubic curve strays by up to three times as much for the same bend; the larger of its
        // two bends counts, taken for x and y apart.
        const int pieces = Pieces(glm::max(glm::abs(a - 2.0f * b + c), glm::abs(b - 2.0f * c + d)) * 3.0f);
        for (int i = 1; i <= pieces; ++i) {
            const float share = float(i) / float(pieces);
            const glm::vec2 ab = glm::mix(a, b, share), bc = glm::mix(b, c, share), cd = glm::mix(c, d, share);
            Go(i == pieces ? d : glm::mix(glm::mix(ab, bc, share), glm::mix(bc, cd, share), share));
        }
        return 0;
    }
};
} // namespace

// Owns what the two libraries made. It also cleans up when the constructor of FontFace throws,
// hence the tests for what may not exist yet.
struct FontFace::Handles {
    FT_Face face = nullptr;
    hb_font_t* font = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();
    float unit = 1; // of the font's own, as a share of its size
    // The size last set on the face; 0 makes the first Load set one.
    mutable float pixels = 0;

    ~Handles()
    {
        hb_buffer_destroy(buffer);
        if (font) hb_font_destroy(font);
        if (face) FT_Done_Face(face);
    }
};

FontFace::FontFace(const std::string& file, int index) : _handles(std::make_unique<Handles>())
{
    static int count = 0;
    // A number is used up even when the file can't be read.
    _number = count++;
    Handles& handles = *_handles;
    if (FT_New_Face(Library(), file.c_str(), index, &handles.face) != 0)
        throw std::runtime_error("The font " + file + " can't be read");
    // With 1000 units to the em, an advance of 600 becomes 0.6 of the font size.
    handles.unit = 1.0f / handles.face->units_per_EM;
    hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
    hb_face_t* shapes = hb_face_create(blob, unsigned(index));
    handles.font = hb_font_create(shapes); // in the font's own units
    // The font holds on to its face and the face to its data, so only our own references end here.
    hb_face_destroy(shapes);
    hb_blob_destroy(blob);

    _ascent = handles.face->ascender * handles.unit;
    // FreeType gives the descender as a height, which is negative below the baseline.
    _descent = -handles.face->descender * handles.unit;
    // Stands in when the font has no OS/2 table, or one older than version 2, which lacks this
    // height.
    _capHeight = 0.7f;
    auto* table = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(handles.face, FT_SFNT_OS2));
    if (table && table->version >= 2 && table->sCapHeight > 0) _capHeight = table->sCapHeight * handles.unit;
}

// Stands here because the header doesn't know the whole type of the handles, which the unique_ptr
// needs to delete them.
FontFace::~FontFace() = default;

bool FontFace::Has(char32_t character) const
{
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(_handles->font, character, &glyph);
}

void FontFace::Shape(std::string_view run, std::vector<Glyph>& glyphs) const
{
    // One buffer serves all calls, so a face can't shape on two threads at once.
    hb_buffer_t* buffer = _handles->buffer;
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf8(buffer, run.data(), int(run.size()), 0, int(run.size()));
    hb_buffer_guess_segment_properties(buffer);
    // Must follow the guess, which would pick right to left for some scripts. Script and language
    // stay as guessed.
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_shape(_handles->font, buffer, nullptr, 0);
    unsigned count = 0;
    hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    // After shaping, the codepoint is the glyph's number in the font. The cluster is a byte
    // position, as the text was added as UTF-8.
    for (unsigned i = 0; i < count; ++i)
        glyphs.push_back({infos[i].codepoint, infos[i].cluster, places[i].x_advance * _handles->unit,
                          glm::vec2(places[i].x_offset, places[i].y_offset) * _handles->unit});
}

// False where there is no outline, as for an emoji.
bool FontFace::Load(uint32_t glyph, float pixels) const
{
    FT_Face face = _handles->face;
    // At 72 dots per inch a point is a pixel, so 12.5 pixels are passed as 800.
    if (pixels != _handles->pixels) FT_Set_Char_Size(face, 0, FT_F26Dot6(pixels * 64), 72, 72);
    _handles->pixels = pixels;
    // Light hinting puts stems on whole pixels upward only: small texts get sharp, and their width stays.
    return FT_Load_Glyph(face, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) == 0 &&
           face->glyph->format == FT_GLYPH_FORMAT_OUTLINE;
}

void FontFace::Render(uint32_t glyph, float pixels, float shift, Cover& cover) const
{
    FT_Face face = _handles->face;
    cover.size = cover.corner = glm::ivec2(0);
    cover.pixels.clear();
    if (!Load(glyph, pixels)) return;
    // Must come before rendering. Load fetches the outline afresh each time, so shifts don't add
    // up: 0.25 moves it by 16 units.
    FT_Outline_Translate(&face->glyph->outline, FT_Pos(shift * 64), 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return;
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    cover.size = {int(bitmap.width), int(bitmap.rows)};
    // FreeType tells where the top row is; a top of 10 with 12 rows puts the corner at -2, below
    // the baseline.
    cover.corner = {face->glyph->bitmap_left, face->glyph->bitmap_top - int(bitmap.rows)};
    cover.pixels.resize(std::size_t(bitmap.width) * bitmap.rows);
    // Turns the rows over, as FreeType's begin at the top: of three, row 0 goes to place 2. The
    // pitch can be more than the width, so rows are copied one by one.
    for (unsigned row = 0; row < bitmap.rows; ++row)
        std::copy_n(bitmap.buffer + std::ptrdiff_t(row) * bitmap.pitch, bitmap.width,
                    cover.pixels.begin() + std::ptrdiff_t(bitmap.rows - 1 - row) * bitmap.width);
}

void FontFace::Trace(uint32_t glyph, float pixels, std::vector<Edge>& outline) const
{
    outline.clear();
    if (!Load(glyph, pixels)) return;
    Tracer tracer{outline};
    // In FreeType's order: a new contour, a line, a curve with one control point and one with two.
    // The zeros leave the coordinates as they are.
    const FT_Outline_Funcs steps{
        [](const FT_Vector* to, void* into) { return static_cast<Tracer*>(into)->Begin(*to); },
        [](const FT_Vector* to, void* into) { return static_cast<Tracer*>(into)->Line(*to); },
        [](const FT_Vector* by, const FT_Vector* to, void* into) { return static_cast<Tracer*>(into)->Bend(*by, *to); },
        [](const FT_Vector* by, const FT_Vector* then, const FT_Vector* to, void* into) {
            return static_cast<Tracer*>(into)->Bend(*by, *then, *to);
        },
        0,
        0};
    FT_Outline_Decompose(&_handles->face->glyph->outline, &steps, &tracer);
}
