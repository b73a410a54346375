#include "assets/ResourceSpriteLoader.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"

void ResourceSpriteLoader::Read(const LayoutNode& settings)
{
    settings.Read("resource", _id);
    settings.Read("fade-in", _fadeInDuration);
    settings.Read("native-size", _setNativeSize);
    if (!GameData::resource().Item(_id)) settings.Fail("there is no resource " + _id);
}

void ResourceSpriteLoader::Enabled()
{
    Self().Get<Image>()->SetAlpha(0);
    const DResource* row = GameData::resource().Item(_id);
    if (!row) return;
    Resources::Load<Texture>(row->path,
                             [self = Ref<ResourceSpriteLoader>(this), request = ++*_request](Asset<Texture> picture) {
                                 if (self && self->_request == request && picture) self->OnLoaded(std::move(picture));
                             });
}

void ResourceSpriteLoader::OnLoaded(Asset<Texture> picture)
{
    Image& image = *Self().Get<Image>();
    _picture = std::move(picture);
    image.SetTexture(_picture.Get());
    if (_setNativeSize) Place().SetSize(glm::vec2(_picture->Size()));
    if (_fadeInDuration > 0)
        _fadeTween = Tween::Alpha(image, 1, _fadeInDuration);
    else
        image.SetAlpha(1);
}

void ResourceSpriteLoader::Disabled()
{
    ++*_request;
    _fadeTween.Kill();
    Self().Get<Image>()->SetTexture(nullptr);
    _picture.Release();
}
