#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

class Button;
class DMap;
class Graphic;
class Group;
class Image;
class Label;

// One of the two large cards that take turns in showing what can be chosen.
class MapViewerBaseItem : public UIComponent {
public:
    virtual void Init();                                    // once, before anything else
    virtual void SetMapInfo(const DMap* map, bool current); // none empties the card
    void Animate(bool down, bool transition);               // in if it is the current one, else out
    bool IsAnimating() const;
    virtual void MapPressed() {}

    bool IsCurrentMap() const { return _isCurrentMap; }
    const DMap* Map() const { return _map; }
    virtual glm::vec4 BackgroundColor() const; // what the menus behind it are tinted with
    std::string mapName() const;
    void SetMapName(std::string_view name);
    void ShowBehind(Image& backdrop) const;  // its picture, as far as the card is seen
    Graphic* ImageFlipContainerHack() const; // what the focus moves and lights up

protected:
    bool _isCurrentMap = false;
    const DMap* _map = nullptr;
    Ref<Image> _mapImage, _mapImageOverlay;
    Ref<const Texture> _picture;

private:
    void OnTextureReceived(Texture* texture);
    void UnloadThumbnail() { _thumbnailHandle.Release(); }
    void FlipIn(bool down);
    void FlipOut(bool down);
    void StandStill();

    Ref<Group> _canvasGroup;
    Ref<Object> _flipContainer;
    Ref<Label> _nameText;
    Ref<Button> _button;
    Tween _moveTween, _rotTween, _fadeTween;
    ZorvAddressableHandle<Texture> _thumbnailHandle;
    EventToken _pressed;
};
