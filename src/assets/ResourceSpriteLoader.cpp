/*
 * Loads the picture each time the element is enabled and lets go of it when it is disabled. The
 * image stays transparent until the picture arrives, then fades in or appears at once. Each
 * request carries a number, so a late answer can't show an outdated picture.
 */
#include "assets/ResourceSpriteLoader.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"

void ResourceSpriteLoader::Read(const LayoutNode& settings)
{
    settings.Read("resource", _id);
    settings.Read("fade-in", _fadeInDuration);
    settings.Read("native-size", _setNativeSize);
    if (!_id.empty() && AssetStore::FindFile(typeid(Texture), PathOf(_id)).empty())
        settings.Fail("there is no resource " + _id);
}

std::string_view ResourceSpriteLoader::PathOf(std::string_view id)
{
    const DResource* row = GameData::resource().Item(id);
    // An id without a row is itself taken as the path.
    return row ? row->path : id;
}

void ResourceSpriteLoader::Enabled()
{
    Self().Get<Image>()->SetAlpha(0);
    if (_id.empty()) return;
    Resources::Load<Texture>(PathOf(_id),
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
    // The image drops the texture before the asset is released.
    Self().Get<Image>()->SetTexture(nullptr);
    _picture.Release();
}
