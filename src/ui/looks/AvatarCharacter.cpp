/*
 * Lets an avatar's figure go down and another come up, or leave for good. One timer, _popdown,
 * serves both cases, and _isLeaving decides at its end which one it was. During a swap _data is
 * already the new avatar while the view still plays the old one. Callers who wait for the figure
 * to go are kept in _onGone until it has left or another has taken its place.
 */
#include "ui/looks/AvatarCharacter.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/UIExtension.h"

void AvatarCharacter::Initialize(const DAvatar* data, AnimationType animation, const glm::vec4& color, bool isSwap)
{
    // Has to be read before _data is replaced.
    const bool hadOne = _data;
    _data = data;
    _color = color;
    _isLeaving = false;
    if (hadOne && isSwap) {
        // A movement already under way goes on and ends with the newest _data: when B and then C
        // are asked for while A goes down, C comes up and B is never seen.
        Popdown();
        GameData::audio().sfx_UiAvatarDown()->Play();
    } else {
        // Otherwise the old timer would end later and show the avatar a second time, with a popup.
        _popdown->Kill();
        Show(animation);
        AnswerGone();
    }
}

void AvatarCharacter::PopdownAndUnload(Callback onComplete)
{
    if (!_data) {
        if (onComplete) onComplete();
        return;
    }
    _isLeaving = true;
    // Stored before Popdown, which answers at once when the clip has no length.
    _onGone->push_back(std::move(onComplete));
    Popdown();
}

// Who isn't loaded has no movement to wait for.
void AvatarCharacter::Popdown()
{
    if (_popdown->IsActive()) return;
    _skeletonView->PlayRandomAnimation(AnimationType::popdown, false);
    const double length = _skeletonView->CurrentLength();
    if (length <= 0) return OnPoppedDown();
    _skeletonContainer->SetActive(true);
    _popdown = Delay(*this, length, [this] { OnPoppedDown(); });
}

void AvatarCharacter::OnPoppedDown()
{
    if (_isLeaving) {
        _skeletonContainer->SetActive(false);
        Unload();
    } else {
        Show(AnimationType::popup);
        AnswerGone();
    }
}

void AvatarCharacter::AnswerGone()
{
    // The list is emptied before the calls, so an answer that asks for another popdown doesn't
    // change the list being walked.
    for (const Callback& answer : std::exchange(*_onGone, {}))
        if (answer) answer();
}

void AvatarCharacter::Show(AnimationType animation)
{
    _skeletonContainer->SetActive(false);
    _skeletonView->Initialize(_data, animation, _baseScale, [this] {
        // Reads _color when the load ends, so a colour set in the meantime counts.
        _skeletonView->SetColor(_color);
        _skeletonContainer->SetActive(true);
    });
}

void AvatarCharacter::Unload()
{
    _data = nullptr;
    _popdown->Kill();
    _skeletonView->Unload();
    AnswerGone();
}

void AvatarCharacter::SetColor(const glm::vec4& color)
{
    _color = color;
    _skeletonView->SetColor(color);
}

void AvatarCharacter::SetColor(const DPlayerColor& color)
{
    _color = color.ui;
    _skeletonView->SetColor(color);
}

void AvatarCharacter::SetFlipped(bool flipped)
{
    _skeletonContainer->SetLocalScale({flipped ? -1 : 1, 1, 1});
}

void AvatarCharacter::Read(const LayoutNode& settings)
{
    settings.Read("base-scale", _baseScale);
    settings.Link("character", _skeletonContainer);
    settings.Link("character", _skeletonView);
}
