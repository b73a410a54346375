/*
 * Holds an SVG file as text and renders it at whatever pixel size is asked for. The constructor
 * reads only the size and the border from the root element; librsvg parses the text again for each
 * rendering. Bad files are reported by exceptions, from the constructor as well as from Render.
 */
#include "engine/Drawing.h"
#include <algorithm>
#include <fstream>
#include <librsvg/rsvg.h>
#include <memory>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace {
template <class T> using Owned = std::unique_ptr<T, void (*)(T*)>;

void Free(RsvgHandle* handle) { g_object_unref(handle); }
} // namespace

Drawing Drawing::Load(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error("The drawing " + path + " can't be read");
    std::ostringstream text;
    text << file.rdbuf();
    return Drawing(std::move(text).str());
}

Drawing::Drawing(std::string file) : _file(std::move(file))
{
    pugi::xml_document document;
    // The result isn't looked at: without an svg element the next check throws.
    document.load_buffer(_file.data(), _file.size());
    pugi::xml_node root = document.child("svg");
    if (!root) throw std::runtime_error("This is no SVG drawing");
    std::istringstream view(root.attribute("viewBox").value());
    glm::vec2 corner;
    view >> corner.x >> corner.y >> _size.x >> _size.y;
    // Width and height win over the viewBox, which fills in for a missing one: "0 0 40 20" with
    // width 80 gives 80 by 20.
    _size.x = root.attribute("width").as_float(_size.x);
    _size.y = root.attribute("height").as_float(_size.y);
    // Put as a negation so that NaN is refused too.
    if (!(_size.x > 0 && _size.y > 0)) throw std::runtime_error("The drawing has no size");
    std::istringstream border(root.attribute("data-border").value());
    // Fewer than four numbers count as one for all sides: "4" and "4 2" both give 4, 4, 4, 4.
    if (border >> _border.x && !(border >> _border.y >> _border.z >> _border.w)) _border = glm::vec4(_border.x);
}

// Each call has its own handle and surface and only reads the text, so it can run on a worker
// thread.
Picture Drawing::Render(glm::ivec2 pixels) const
{
    Picture picture(glm::max(pixels, 1));
    GError* error = nullptr;
    auto data = reinterpret_cast<const guint8*>(_file.data());
    Owned<RsvgHandle> handle(rsvg_handle_new_from_data(data, _file.size(), &error), Free);
    if (!handle) {
        std::string reason = error->message;
        g_error_free(error);
        throw std::runtime_error("The drawing can't be read: " + reason);
    }
    int width = picture.size.x, height = picture.size.y;
    Owned<cairo_surface_t> surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
    Owned<cairo_t> pen(cairo_create(surface.get()), cairo_destroy);
    // Each axis has its own scale, so other proportions stretch the drawing.
    cairo_scale(pen.get(), width / _size.x, height / _size.y);
    RsvgRectangle whole{0, 0, _size.x, _size.y};
    rsvg_handle_render_document(handle.get(), pen.get(), &whole, nullptr);
    // Cairo may still hold back drawing; the pixels are complete only after the flush.
    cairo_surface_flush(surface.get());

    auto rows = cairo_image_surface_get_data(surface.get());
    int stride = cairo_image_surface_get_stride(surface.get());
    for (int y = 0; y < height; ++y) {
        // Cairo's first row is the top one, the picture's row 0 the bottom one.
        auto row = reinterpret_cast<const uint32_t*>(rows + std::ptrdiff_t(height - 1 - y) * stride);
        // A pixel is one number with alpha in the top byte: 0x80402010 becomes 0x40, 0x20, 0x10,
        // 0x80. The colours stay multiplied by alpha, as cairo keeps them.
        std::transform(row, row + width, &picture.At(0, y),
                       [](uint32_t argb) { return glm::u8vec4(argb >> 16, argb >> 8, argb, argb >> 24); });
    }
    return picture;
}
