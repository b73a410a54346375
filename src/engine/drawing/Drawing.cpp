/*
 * Takes the size and border of an SVG from its XML with pugixml, and leaves the drawing to
 * librsvg, which paints through cairo into a Canvas that is then copied into a Picture. A Drawing
 * keeps the text and opens a new handle for each Render, so calls share nothing that changes.
 * Parts instead keeps two handles open, one plain and one in mask colours, with the parsed
 * document beside them to find out what is tinted.
 */
#include "engine/drawing/Drawing.h"
#include "engine/base/SafeFile.h"
#include "engine/base/Unattended.h"
#include <algorithm>
#include <librsvg/rsvg.h>
#include <memory>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace {
template <class T> using Owned = std::unique_ptr<T, void (*)(T*)>;

// Style rules win over the fill and stroke attributes of elements, so this recolours them and
// leaves their shapes alone. The rules for tinted ones win over the plain ones because they name a
// class as well as an attribute.
constexpr std::string_view maskStyle =
    "[fill]{fill:#000}[stroke]{stroke:#000}stop{stop-color:#000}"
    ".tinted[fill],.tinted [fill]{fill:#fff}.tinted[stroke],.tinted [stroke]{stroke:#fff}"
    "[fill=none]{fill:none}[stroke=none]{stroke:none}";

Owned<RsvgHandle> Open(const std::string& file, std::string_view style = {})
{
    GError* error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(file.data()), file.size(), &error);
    if (handle && !style.empty())
        rsvg_handle_set_stylesheet(handle, reinterpret_cast<const guint8*>(style.data()), style.size(), nullptr);
    if (handle) return {handle, [](RsvgHandle* gone) { g_object_unref(gone); }};
    // Copied first, as g_error_free takes the message along.
    std::string reason = error->message;
    g_error_free(error);
    throw std::runtime_error("The drawing can't be read: " + reason);
}

struct Canvas {
    explicit Canvas(glm::ivec2 size)
        : size(size), surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, size.x, size.y), cairo_surface_destroy),
          pen(cairo_create(surface.get()), cairo_destroy)
    {
    }

    Picture Read() const
    {
        // Cairo may still hold back drawing; its pixels can be read directly only after a flush.
        cairo_surface_flush(surface.get());
        Picture picture(size);
        const unsigned char* rows = cairo_image_surface_get_data(surface.get());
        int stride = cairo_image_surface_get_stride(surface.get());
        for (int y = 0; y < size.y; ++y) {
            // Cairo's rows run from the top, the picture's from the bottom: of 4 rows, y = 0 reads
            // row 3. The stride counts bytes and can be more than the pixels of a row need.
            auto row = reinterpret_cast<const uint32_t*>(rows + std::ptrdiff_t(size.y - 1 - y) * stride);
            // Each pixel is one number with alpha in its highest byte: 0x80402010 becomes red
            // 0x40, green 0x20, blue 0x10, alpha 0x80. Colours stay multiplied by alpha, as cairo
            // keeps them.
            std::transform(row, row + size.x, &picture.At(0, y),
                           [](uint32_t argb) { return glm::u8vec4(argb >> 16, argb >> 8, argb, argb >> 24); });
        }
        return picture;
    }

    glm::ivec2 size;
    // Must stand before the pen, which is made from it and is destroyed first.
    Owned<cairo_surface_t> surface;
    Owned<cairo_t> pen;
};
} // namespace

Drawing Drawing::Load(const std::string& path)
{
    std::optional<std::string> file = SafeFile::Read(path);
    if (!file) throw std::runtime_error("The drawing " + path + " can't be read");
    return Drawing(std::move(*file));
}

Drawing::Drawing(std::string file) : _file(std::move(file))
{
    pugi::xml_document document;
    document.load_buffer(_file.data(), _file.size());
    pugi::xml_node root = document.child("svg");
    if (!root) throw std::runtime_error("This is no SVG drawing");
    std::istringstream view(root.attribute("viewBox").value());
    glm::vec2 corner;
    view >> corner.x >> corner.y >> _size.x >> _size.y;
    // Width and height go before the viewBox, which only fills in for them: "0 0 64 32" with a
    // width of 128 gives 128 by 32.
    _size.x = root.attribute("width").as_float(_size.x);
    _size.y = root.attribute("height").as_float(_size.y);
    // Written as a negation so that a NaN is refused too.
    if (!(_size.x > 0 && _size.y > 0)) throw std::runtime_error("The drawing has no size");
    std::istringstream border(root.attribute("data-border").value());
    // With fewer than four numbers the first one holds for all sides: "8" gives 8, 8, 8, 8.
    if (border >> _border.x && !(border >> _border.y >> _border.z >> _border.w)) _border = glm::vec4(_border.x);
}

Picture Drawing::Render(glm::ivec2 pixels) const
{
    return Render(pixels, "");
}

Picture Drawing::RenderMask(glm::ivec2 pixels) const
{
    return Render(pixels, maskStyle);
}

Picture Drawing::Render(glm::ivec2 pixels, std::string_view style) const
{
    // Nothing is drawn here; the picture has a sixteenth of the size each way, but at least one
    // pixel.
    if (isUnattended) return Picture(glm::max(pixels / 16, 1));
    Canvas canvas(glm::max(pixels, 1));
    auto handle = Open(_file, style);
    // Each axis has its own factor: a drawing of 64 by 32 in 128 by 128 pixels is scaled by 2 and
    // by 4.
    cairo_scale(canvas.pen.get(), canvas.size.x / _size.x, canvas.size.y / _size.y);
    RsvgRectangle whole{0, 0, _size.x, _size.y};
    rsvg_handle_render_document(handle.get(), canvas.pen.get(), &whole, nullptr);
    return canvas.Read();
}

std::size_t Drawing::OrderOf(const std::string& id) const
{
    // The place in the text serves as the order, so only comparing two results makes sense. An
    // unknown id gives npos, which is above all others.
    return _file.find("id=\"" + id + "\"");
}

struct Drawing::Parts::Opened {
    Owned<RsvgHandle> drawn, masked;
    glm::vec2 size;
    pugi::xml_document document;

    bool IsTinted(const std::string& id) const // anything in it
    {
        const std::string tinted = "[contains(@class,'tinted')]";
        // Elements inside count because they make a part of the mask white, and those around it
        // because their class reaches down to it in maskStyle.
        return document.select_node(
            ("//*[@id='" + id + "'][descendant-or-self::*" + tinted + " or ancestor::*" + tinted + "]").c_str());
    }

    Part Render(RsvgHandle* handle, const std::string& id, float scale) const
    {
        const std::string element = "#" + id;
        const RsvgRectangle whole{0, 0, size.x, size.y};
        RsvgRectangle seen;
        if (!rsvg_handle_get_geometry_for_layer(handle, element.c_str(), &whole, &seen, nullptr, nullptr))
            throw std::runtime_error("The drawing has no element " + id);
        // Rounded outwards to whole pixels, so that no edge is cut off: from 1.3 to 4.6 at scale 2
        // becomes 2 to 10, 8 pixels wide.
        const glm::vec2 low = glm::floor(glm::vec2(seen.x, seen.y) * scale),
                        high = glm::ceil(glm::vec2(seen.x + seen.width, seen.y + seen.height) * scale);
        if (low.x >= high.x || low.y >= high.y) return {};
        Canvas canvas(high - low);
        // Cairo applies the later call to the points first: they are scaled, then moved by whole
        // pixels so that the element begins at the canvas's corner.
        cairo_translate(canvas.pen.get(), -low.x, -low.y);
        cairo_scale(canvas.pen.get(), scale, scale);
        rsvg_handle_render_layer(handle, canvas.pen.get(), element.c_str(), &whole, nullptr);
        // SVG counts y downwards, the place upwards: in a drawing 32 high at scale 2, a low.y of
        // 10 pixels puts the top at 27.
        return {canvas.Read(), {{low.x / scale, size.y - high.y / scale}, {high.x / scale, size.y - low.y / scale}}};
    }
};

Drawing::Parts::Parts(const Drawing& drawing)
    : _opened(new Opened{Open(drawing._file), Open(drawing._file, maskStyle), drawing._size, {}})
{
    _opened->document.load_buffer(drawing._file.data(), drawing._file.size());
}

// Stands here because Opened is only known in full here, and unique_ptr needs that to delete it.
Drawing::Parts::~Parts() = default;

Drawing::Part Drawing::Parts::Render(const std::string& id, float scale) const
{
    return _opened->Render(_opened->drawn.get(), id, scale);
}

Drawing::Part Drawing::Parts::RenderMask(const std::string& id, float scale) const
{
    return _opened->IsTinted(id) ? _opened->Render(_opened->masked.get(), id, scale) : Part();
}
