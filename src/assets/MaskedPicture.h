#pragma once
#include "engine/canvas/Image.h"
#include "engine/drawing/Material.h"
#include <memory>

// A picture that takes a player's colour where its mask is white, as light or dark as it was drawn.
class MaskedPicture : public CanvasComponent {
public:
    MaskedPicture();
    MaskedPicture(const MaskedPicture& original); // in its own colour again
    ~MaskedPicture();

    void SetPicture(std::shared_ptr<Texture> picture, std::shared_ptr<Texture> mask); // what a template sets once

    void SetColor(const glm::vec4& color); // nothing without a mask
    void SetGreyscale(bool grey) { Graphic().SetGrey(grey ? 1 : 0); }
    // For any material with the characters' shader.
    static void SetPlayerColor(MaterialValues& material, const glm::vec4& color);
    Image& Graphic() const { return *Self().Get<Image>(); }

private:
    std::shared_ptr<Texture> _picture, _mask;
    std::unique_ptr<Material> _material; // this picture's own
};
