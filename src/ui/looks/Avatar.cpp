/*
 * Builds a portrait from a coloured background, a moving figure and a frame that is cloned twice,
 * once into each frame container. Figure and frame load separately, and each appears when it is
 * ready, in either order. The latest colour stays in _color, so a frame that arrives late still
 * gets it. Parts of the layout may be missing, so the methods test for them.
 */
#include "ui/looks/Avatar.h"
#include "assets/ZorvAddressable.h"
#include "data/DFrame.h"
#include "data/DPlayerColor.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/UIExtension.h"

void Avatar::Initialize(const AvatarData& data, AnimationType animation)
{
    _data = data;
    _initialized = true;
    if (_skeletonView) {
        // Hidden until the load answers, so that the former figure isn't seen meanwhile.
        _skeletonContainer->SetActive(false);
        _skeletonView->Initialize(&_data.Avatar(), animation, _baseScale,
                                  [this] { UIExtension::Show(*_skeletonView); });
    }
    SetColor(_data.IsInGame() ? _data.GameColor().UI() : _data.Color().ui);
    // Comes after SetColor: should the load answer at once, AddFrame already needs the new _color.
    LoadFrame(&_data.Frame());
}

void Avatar::Unload()
{
    if (_skeletonView) _skeletonView->Unload();
    UnloadFrame();
    _initialized = false;
}

void Avatar::SetColor(const glm::vec4& color)
{
    _color = color;
    if (_background) _background->SetColor(color);
    if (_skeletonView) _skeletonView->SetColor(color);
    // The copies come as a pair. Until ShowFrame has made them, the colour waits in _color.
    if (!_frameAsset || !_frameFrontAsset) return;
    _frameAsset->SetColor(color);
    _frameFrontAsset->SetColor(color);
}

void Avatar::SetColor(const DPlayerColor& color)
{
    SetColor(color.ui);
}

void Avatar::SetColor(GamePlayerColor color)
{
    SetColor(color.UI());
}

void Avatar::LoadFrame(const DFrame* frame)
{
    // A portrait that is set up again with the same frame keeps its copies and loads nothing.
    if (_frameData == frame) return;
    UnloadFrame();
    // Set after UnloadFrame, which clears it. AddFrame reads it when the asset has come.
    _frameData = frame;
    if (!frame || !_frameContainer || !_frameFrontContainer) return;
    _frameHandle = ZorvAddressable::Load(*frame);
    _frameHandle.AddLoadListener([this](FrameAsset* loaded) {
        if (loaded) ShowFrame(*loaded);
    });
}

void Avatar::ShowFrame(FrameAsset& frame)
{
    if (_frameDefault) UIExtension::Hide(*_frameDefault);
    if (_frameFrontDefault) UIExtension::Hide(*_frameFrontDefault);
    _frameAsset = AddFrame(frame, *_frameContainer).Get<FrameAsset>();
    _frameFrontAsset = AddFrame(frame, *_frameFrontContainer).Get<FrameAsset>();
}

Object& Avatar::AddFrame(FrameAsset& frame, Object& container)
{
    Object& copy = frame.Self().Clone(&container);
    copy.Get<FrameAsset>()->Initialize(_frameData);
    copy.Get<FrameAsset>()->SetColor(_color);
    copy.OwnRectangle()->Fill();
    return copy;
}

void Avatar::UnloadFrame()
{
    // The copies go first, while the handle still holds the asset they were cloned from.
    if (_frameAsset) _frameAsset->Self().Destroy();
    if (_frameFrontAsset) _frameFrontAsset->Self().Destroy();
    _frameHandle.Release();
    // Without this, asking for the same frame again would end at the first test of LoadFrame.
    _frameData = nullptr;
}

void Avatar::SetAlphaClip(float value)
{
    if (_skeletonView) _skeletonView->SetAlphaClip(value);
}

void Avatar::SetAvatarTint(const glm::vec4& color)
{
    if (_skeletonView) _skeletonView->Tint(color);
}

void Avatar::SetAlpha(float alpha)
{
    if (_skeletonView) _skeletonView->SetAlpha(alpha);
}

void Avatar::SetFlipped(bool flipped)
{
    if (!_skeletonContainer) return;
    // Mirrors what is inside. The view then mirrors its label once more, and -1 * -1 = 1 leaves
    // the text readable.
    _skeletonContainer->SetLocalScale({flipped ? -1 : 1, 1, 1});
    if (_skeletonView) _skeletonView->SetFlipped(flipped);
}

void Avatar::Read(const LayoutNode& settings)
{
    settings.Read("base-scale", _baseScale);
    settings.Link("background", _background);
    settings.Link("character", _skeletonContainer);
    settings.Link("character", _skeletonView);
    settings.Link("frame", _frameContainer);
    settings.Link("front-frame", _frameFrontContainer);
    settings.Link("default-frame", _frameDefault);
    settings.Link("default-front-frame", _frameFrontDefault);
}
