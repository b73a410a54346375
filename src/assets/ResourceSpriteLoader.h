#pragma once
#include "engine/canvas/CanvasComponent.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Tween.h"

// Shows a picture that is packed with the program on its object's image, while the object is shown. It is a row of the
// resources or a file below art/resources, PNG, JPEG or SVG:
// <Image resource="Credits_TeamIcon"/> <Image resource="Pictures/world" corner="16"/>
class ResourceSpriteLoader : public CanvasComponent {
public:
    void SetResource(std::string id) { _id = std::move(id); } // shown from the next time on that the element is

    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void Disabled() override;

private:
    void OnLoaded(Asset<Texture> picture);

    static std::string_view PathOf(std::string_view id);

    std::string _id;
    float _fadeInDuration = 0.3f; // seconds
    bool _setNativeSize = false;
    Asset<Texture> _picture;
    Fresh<int> _request; // counts them: the answer to an old one is passed by
    Tween _fadeTween;
};
