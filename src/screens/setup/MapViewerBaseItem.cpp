/*
 * Shows one entry on a card and flips the card in or out. SetMapInfo must come before Animate: it
 * stores the map and whether the card is the current one, and Animate reads that flag to choose
 * its direction, input and tint. The picture arrives later through a load listener, independent of
 * the flip. Movement, rotation and fading run as three separate tweens, which Animate kills before
 * it starts new ones.
 */
#include "screens/setup/MapViewerBaseItem.h"
#include "assets/ZorvAddressable.h"
#include "core/values/ColorUtil.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "match/board/MapInfo.h"
#include "screens/menus/BackgroundScreen.h"
#include "ui/elements/Backdrop.h"
#include "ui/elements/PartFinder.h"
#include "ui/screens/UIManager.h"

void MapViewerBaseItem::Init()
{
    _canvasGroup = PartFinder::Get<Group>(Self(), "MapContainer");
    _flipContainer = PartFinder::Get(Self(), "MapContainer/flipContainer");
    const std::string picture = "MapContainer/flipContainer/picture/"; // of cards that show more than it
    // Cards come in two layouts. If the image lies below "picture", the name is looked up there
    // too; otherwise both have their shorter paths. The overlay and the name may be missing, the
    // image is used without a check.
    const bool hasMore = Self().Find(picture + "mapImage");
    _mapImage = PartFinder::Get<Image>(Self(), hasMore ? picture + "mapImage" : "MapContainer/flipContainer/mapImage");
    if (Object* overlay = Self().Find("MapContainer/flipContainer/mapImageOverlay")) {
        _mapImageOverlay = overlay->Get<Image>();
        overlay->SetActive(false);
    }
    if (Object* name = Self().Find(hasMore ? picture + "txtName" : "MapContainer/txtName"))
        _nameText = name->Get<Label>();
    _button = Self().Get<Button>();
    _pressed = _button->Clicked.Add([this] { MapPressed(); });
}

std::string MapViewerBaseItem::mapName() const
{
    return _nameText ? _nameText->Text() : std::string();
}

void MapViewerBaseItem::SetMapName(std::string_view name)
{
    if (_nameText) _nameText->SetText(name);
}

// Without a map only the load handle is released and the rest is skipped. With one, the old
// picture is dropped and the image made transparent until OnTextureReceived gives it a texture and
// a colour of full alpha. A map without a DCustom is loaded with an empty key.
void MapViewerBaseItem::SetMapInfo(const DMap* map, bool current)
{
    _map = map;
    _isCurrentMap = current;
    if (!map) return UnloadThumbnail();
    _mapImage->SetTexture(nullptr);
    _picture = nullptr;
    _mapImage->SetAlpha(0);
    const DCustom* game = map->Custom();
    _thumbnailHandle = ZorvAddressable::Load<Texture>(game ? std::string(game->thumbnail) : std::string());
    _thumbnailHandle.AddLoadListener([this](Texture* texture) { OnTextureReceived(texture); });
}

void MapViewerBaseItem::ShowBehind(Image& backdrop) const
{
    // Follows the fade of the card during a flip. At 0 the backdrop keeps its texture and only
    // turns transparent, so a hidden card doesn't replace what another one has put there.
    const float alpha = Self().IsActive() && _picture ? _canvasGroup->Alpha() : 0;
    if (alpha > 0) backdrop.SetTexture(_picture.Get());
    backdrop.SetAlpha(alpha);
}

void MapViewerBaseItem::OnTextureReceived(Texture* texture)
{
    _picture = texture;
    _mapImage->SetTexture(texture ? texture : &Backdrop::White());
    _mapImage->SetColor(texture ? glm::vec4(1) : glm::vec4(1, 0, 0, 1)); // nobody overlooks that one is missing
}

Graphic* MapViewerBaseItem::ImageFlipContainerHack() const
{
    return _flipContainer->Get<Graphic>();
}

glm::vec4 MapViewerBaseItem::BackgroundColor() const
{
    const MapInfo* info = MapsInfo::GetMapInfo(_map ? _map->id : "classic");
    return info ? info->backgroundColor : ColorUtil::FromHexString("#32A7EC");
}

bool MapViewerBaseItem::IsAnimating() const
{
    return _moveTween.IsPlaying() || _rotTween.IsPlaying() || _fadeTween.IsPlaying();
}

// Both cards get the same direction, so one leaves on the side opposite to where the other enters.
// Only the current card takes clicks, from the start of the flip and not from its end.
void MapViewerBaseItem::Animate(bool down, bool transition)
{
    for (Tween* tween : {&_moveTween, &_rotTween, &_fadeTween}) tween->Kill();
    _button->SetInteractable(_isCurrentMap);
    _canvasGroup->SetBlocksInput(_isCurrentMap); // clicks go through the card that leaves
    Place().FirstGraphic()->SetTakesPointer(_isCurrentMap);
    if (_isCurrentMap)
        UIManager::background()->SetBackgroundColor(BackgroundColor(),
                                                    transition ? GameData::ani().mapFlip()->duration : 0);
    if (!transition)
        StandStill();
    else if (_isCurrentMap)
        FlipIn(down);
    else
        FlipOut(down);
}

void MapViewerBaseItem::FlipIn(bool down)
{
    const DAnimationCurve& curve = *GameData::ani().mapFlip();
    const float side = down ? -1 : 1, y = Self().LocalPosition().y;
    Self().SetActive(true);
    // Moves the card only if it is on the wrong side. With a height of 1200 and down set, a card
    // that left at 300 starts again at -300, while one still at -120 goes on from there.
    if (down ? y > 0 : y < 0) Place().SetAnchoredY(side * UIManager::Height() / 4);
    _moveTween = TweenerExtentions::SetCurve(Tween::AnchoredY(Place(), 0, curve.duration), curve, "y").InWholeUnits();
    _flipContainer->SetLocalEuler({side * 90, 0, 0});
    _rotTween =
        TweenerExtentions::SetCurve(Tween::Rotation(*_flipContainer, glm::vec3(0), curve.duration), curve, "rot");
    _canvasGroup->SetAlpha(0);
    _fadeTween = TweenerExtentions::SetCurve(Tween::Alpha(*_canvasGroup, 1, curve.duration), curve, "alpha");
}

void MapViewerBaseItem::FlipOut(bool down)
{
    const DAnimationCurve& curve = *GameData::ani().mapFlip();
    const float side = down ? 1 : -1;
    _moveTween = TweenerExtentions::SetCurve(Tween::AnchoredY(Place(), side * UIManager::Height() / 4, curve.duration),
                                             curve, "y")
                     .InWholeUnits();
    _rotTween =
        TweenerExtentions::SetCurve(Tween::Rotation(*_flipContainer, {side * 90, 0, 0}, curve.duration), curve, "rot");
    _canvasGroup->SetAlpha(1);
    _fadeTween = TweenerExtentions::SetCurve(Tween::Alpha(*_canvasGroup, 0, curve.duration), curve, "alpha");
    _fadeTween.OnDone([this] {
        // The card may have become the current one again by now, and then it must stay visible.
        if (!_isCurrentMap) Self().SetActive(false);
    });
}

void MapViewerBaseItem::StandStill()
{
    // The card that isn't current is parked a quarter of the height up, where FlipOut leaves it
    // when going down.
    Place().SetAnchoredY(_isCurrentMap ? 0 : UIManager::Height() / 4);
    _flipContainer->SetLocalEuler(glm::vec3(0));
    _canvasGroup->SetAlpha(_isCurrentMap ? 1 : 0);
    Self().SetActive(_isCurrentMap);
}
