#pragma once
#include "engine/canvas/CanvasComponent.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Tween.h"

// Shows a picture that is packed with the program on its object's image, while the object is shown:
// <Image ResourceSpriteLoader.resource="Credits_TeamIcon"/>
class ResourceSpriteLoader : public CanvasComponent {
public:
    void SetResource(std::string id) { _id = std::move(id); } // shown from the next time on that the element is

    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void Disabled() override;

private:
    void OnLoaded(Asset<Texture> picture);

    std::string _id;              // of a row of the resources
    float _fadeInDuration = 0.3f; // seconds
    bool _setNativeSize = false;
    Asset<Texture> _picture;
    Fresh<int> _request; // counts them: the answer to an old one is passed by
    Tween _fadeTween;
};
