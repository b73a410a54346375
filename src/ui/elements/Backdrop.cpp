/*
 * Supplies two textures and a full-size image for darkening what lies behind something. Each
 * texture is painted on its first use and then shared; it is deliberately not freed, so references
 * to it stay valid until the program ends.
 */
#include "ui/elements/Backdrop.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Object.h"

const Texture& Backdrop::White()
{
    static const Texture& texture = *new Texture([] {
        Picture picture({2, 2});
        for (int x = 0; x < 2; ++x)
            for (int y = 0; y < 2; ++y) picture.At(x, y) = glm::u8vec4(255);
        return picture;
    }());
    return texture;
}

const Texture& Backdrop::Vignette()
{
    static const Texture& texture = *new Texture([] {
        const glm::ivec2 size(128, 72);
        Picture picture(size);
        for (int x = 0; x < size.x; ++x)
            for (int y = 0; y < size.y; ++y) {
                // Takes the middle of each pixel to a range from -1 to 1 on both axes, so the
                // shade follows the picture's shape as an ellipse.
                glm::vec2 fromMiddle = (glm::vec2(x, y) + 0.5f) / glm::vec2(size) * 2.0f - 1.0f;
                // Cover is 0.62 in the middle, about 158 of 255, and reaches full strength at a
                // distance of 1.25, shortly before the corners.
                float cover = 0.62f + 0.38f * glm::smoothstep(0.2f, 1.25f, glm::length(fromMiddle));
                picture.At(x, y) = glm::u8vec4(glm::vec4(cover * 255)); // premultiplied
            }
        return picture;
    }());
    return texture;
}

Image& Backdrop::Add(Object& parent)
{
    Object& object = Object::New("fade", &parent);
    Image& image = object.Add<Image>();
    object.SetIndex(0);
    image.Place().Fill(-5);
    image.SetTexture(&White());
    image.SetColor({0, 0, 0, 0});
    // Whoever uses the image has to enable it and give it some alpha before it shows.
    image.SetEnabled(false);
    object.Add<Group>();
    return image;
}
