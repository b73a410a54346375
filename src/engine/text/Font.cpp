/*
 * Finds the faces for a weight and slant among the files of the style sheet. Faces collects the
 * matching files at the first request, in the sheet's order, and each file is opened only when its
 * face is first asked for.
 */
#include "engine/text/Font.h"
#include "engine/canvas/StyleSheet.h"
#include <array>
#include <fmt/format.h>
#include <stdexcept>
#include <unistd.h>

namespace {
struct Member {
    const StyleSheet::FontFile* file;
    std::unique_ptr<FontFace> face; // read when it is first needed
    const FontFace& Get()
    {
        if (!face) face = std::make_unique<FontFace>(file->path, file->index);
        return *face;
    }
};

std::vector<Member>& Faces(FontWeight weight, bool italic)
{
    // Never freed, so references to faces stay good until the program ends. The members point into
    // the sheet's list of fonts, which must stay in place.
    static auto& all = *new std::array<std::array<std::vector<Member>, 2>, 3>;
    std::vector<Member>& faces = all[int(weight)][italic];
    if (!faces.empty()) return faces;
    for (const StyleSheet::FontFile& file : StyleSheet::Now().fonts)
        if (file.weight == weight && file.isItalic == italic) faces.push_back({&file, nullptr});
    if (faces.empty()) throw std::runtime_error("The style sheet names no font of this weight");
    return faces;
}
} // namespace

void Font::CheckFiles()
{
    for (const StyleSheet::FontFile& file : StyleSheet::Now().fonts)
        if (access(file.path.c_str(), R_OK) != 0)
            throw std::runtime_error(
                fmt::format("The font {} is missing; the Debian package {} brings it", file.path, file.package));
}

const FontFace& Font::Face(FontWeight weight, bool italic)
{
    return Faces(weight, italic).front().Get();
}

const FontFace& Font::FaceFor(char32_t character, FontWeight weight, bool italic)
{
    // Opens the later files only when the earlier ones lack the character.
    for (Member& member : Faces(weight, italic))
        if (member.Get().Has(character)) return member.Get();
    return Face(weight, italic);
}
