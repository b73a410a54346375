/*
 * Shows the still head of an avatar over a coloured background and passes presses on through
 * OnClicked. The SetData overloads lead to SetAvatar, which loads the picture, and Show clones it
 * into the container. The colour enters the copy only when that is made, so a new colour means
 * loading afresh.
 */
#include "ui/looks/AvatarHeadshot.h"
#include "assets/ZorvAddressable.h"
#include "core/device/Platform.h"
#include "data/DAvatar.h"
#include "data/DPlayerColor.h"
#include "engine/canvas/LayoutNode.h"
#include "match/players/Player.h"
#include "ui/focus/HoverButton.h"
#include <utility>

void AvatarHeadshot::Started()
{
    if (!_button) return;
    _clicked = _button->Clicked.Add([this] { OnClicked.Raise(); });
    if (!Platform::isTvOS()) return;
    // On TVs a button that can't be pressed would otherwise take on its disabled look.
    if (!_isByRemote) _button->SetTransition(Selectable::Transition::None); // it looks as ever
    _button->SetInteractable(_isByRemote);
    _button->hover().isScaleEffect = false;
    _button->hover().scaleHover = 1;
}

void AvatarHeadshot::SetData(const Player& player)
{
    SetData(player.avatarID, player.PlayerColor().UI());
}

void AvatarHeadshot::SetData(std::string_view avatarID, std::string_view colorID)
{
    SetData(avatarID, DPlayerColor::GetColor(colorID, true)->ui);
}

void AvatarHeadshot::SetData(std::string_view avatarID, const glm::vec4& color)
{
    // Unload clears _data, so SetAvatar doesn't stop at its first test when the same avatar comes
    // in another colour.
    if (std::exchange(_color, color) != color) Unload(); // lists show others in the same place
    SetAvatar(DAvatar::GetAvatar(avatarID, true));
}

void AvatarHeadshot::SetAvatar(const DAvatar* avatar)
{
    if (_data == avatar) return;
    Unload();
    // Follows Unload, which would clear it again.
    _data = avatar;
    // Without an avatar the place stays empty, and the background keeps its last colour.
    if (!avatar) return;
    if (_background) _background->SetColor(_color);
    _assetHandle = ZorvAddressable::Load<AvatarThumbnailAsset>(std::string(avatar->headshot));
    _assetHandle.AddLoadListener([this](AvatarThumbnailAsset* loaded) {
        if (loaded) Show(*loaded);
    });
}

void AvatarHeadshot::Show(AvatarThumbnailAsset& headshot)
{
    Object& copy = headshot.Self().Clone(_container.Get());
    copy.OwnRectangle()->Fill();
    _asset = copy.Get<AvatarThumbnailAsset>();
    _asset->Initialize(_data, _color);
    _asset->Graphic().SetCorner(_corner);
}

void AvatarHeadshot::Unload()
{
    // The copy is destroyed before the handle lets go of the asset it came from.
    if (_asset) _asset->Self().Destroy();
    _assetHandle.Release();
    _data = nullptr;
}

void AvatarHeadshot::Read(const LayoutNode& settings)
{
    settings.Read("corner", _corner);
    settings.Read("by-remote", _isByRemote);
    settings.Link("background", _background);
    settings.Link("container", _container);
    settings.Link("button", _button);
}
