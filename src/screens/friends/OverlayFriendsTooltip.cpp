/*
 * Opens a small menu for one clicked row and keeps its own copy of that row's entry and player, so
 * that reused rows do not change whom it acts on. The list panel moves it with PointAt while the
 * row is in sight and closes it otherwise; Step closes it on a press or a key selection elsewhere.
 * Both buttons close it before they act.
 */
#include "screens/friends/OverlayFriendsTooltip.h"
#include "core/device/Telemetry.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "screens/friends/OverlayFriends.h"
#include "screens/friends/OverlayFriendsMainPanel.h"
#include "screens/profile/OverlayProfile.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/AvatarHeadshot.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"

static constexpr double growTime = 0.2;

void OverlayFriendsTooltip::Initialize(OverlayFriends& overlay)
{
    _overlay = overlay;
    _container = Get<Rectangle>("container");
    _profileButton = Get<GenericButton>("container/profile");
    _removeButton = Get<GenericButton>("container/remove");
    _profileButton->OnClick.Add(*this, [this] { OnProfileClick(); });
    _removeButton->OnClick.Add(*this, [this] { OnRemoveClick(); });
    Close();
}

void OverlayFriendsTooltip::Open(Type type, const OverlayFriendsItem& row)
{
    // A second click on the same row does not replay the growth.
    if (_isOpen && _entry == row.Shown()) return;
    _type = type;
    _entry = row.Shown();
    // Rows of game invites have no FriendData, so a copy from an earlier row must not remain;
    // their profile is reached through _entry.userID.
    _friend.reset();
    if (row.FriendData()) _friend = *row.FriendData();
    _isOpen = true;
    _removeButton->Self().SetActive(type == Type::Friend);

    Tween::KillAll(Self());
    Self().SetActive(true);
    Self().SetLocalScale({0, 0, 1});
    PointAt(row.Face().Place());
    Tween::Scale(Self(), 1, growTime).SetEase(Ease::BackOut);
    UIManager::current->hoverManager->SetFocus(_profileButton.Get());
}

void OverlayFriendsTooltip::Close()
{
    // _type and _friend keep their values, which OnRemoveClick reads after closing.
    _isOpen = false;
    Tween::KillAll(Self());
    Self().SetActive(false);
}

// Left of the face; in a tall window its box lies on the other side.
void OverlayFriendsTooltip::PointAt(const Rectangle& face)
{
    constexpr float gap = 5;
    // A pivot right of the middle means that the box extends to the left. For a face 80 wide, the
    // offset from its centre is 80 / 2 + 5 = 45.
    const bool isLeft = _container->Pivot().x > 0.5f;
    const float beside = face.Width() / 2 + gap;
    Place().SetAnchoredPosition(face.CenterIn(*Place().Above()) + glm::vec2(isLeft ? -beside : beside, 0));
}

// The keys leave it by choosing something else.
void OverlayFriendsTooltip::Step()
{
    const Object* selected = EventSystem::Selected();
    // Having nothing selected does not count as leaving.
    const bool isLeft = EventSystem::IsByKeys() && selected && selected != &_profileButton->Self() &&
                        selected != &_removeButton->Self();
    if (isLeft || (Input::IsPressed(PointerButton::Left) && !_container->IsPixelInside(Input::Pointer()))) Close();
}

void OverlayFriendsTooltip::OnProfileClick()
{
    const int64_t player = _entry.userID;
    Close();
    if (player == -1) return;
    UIManager::overlay()->Module<OverlayProfile>()->Open(player, true);
    Telemetry::Get().SendEvent("FriendsProfile");
}

void OverlayFriendsTooltip::OnRemoveClick()
{
    Close();
    if (_type != Type::Friend || !_friend) return;
    _overlay->FriendsPanel().PromptRemoveFriend(*_friend);
    Telemetry::Get().SendEvent("FriendsRemove");
}
