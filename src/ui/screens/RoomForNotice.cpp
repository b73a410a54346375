/*
 * Scales the page down while a friend's notice is open, and back to 1 afterwards.
 */
#include "ui/screens/RoomForNotice.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/screens/OverlayPopup.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

void RoomForNotice::Read(const LayoutNode& settings)
{
    settings.Read("top", _top);
    settings.ReadWords("stays", _stays);
}

float RoomForNotice::Scale() const
{
    const OverlayScreen* overlay = UIManager::overlay();
    if (!overlay) return 1;
    const OverlayPopup& popup = *overlay->Popup();
    const bool isNotice = popup.CurrentContentType() == OverlayPopup::ContentType::FriendMessage;
    if (!isNotice || !popup.Self().IsActive()) return 1;
    const float edge = Place().Above()->FromPixel(popup.Place().Pixels().low).y, pivot = Self().LocalPosition().y;
    // Room above the pivot divided by what the contents need there. With height 1000, pivot 0.5
    // and top 100 they need 400; an edge 300 above the pivot gives 0.75.
    return std::min(1.0f, (edge - pivot) / ((1 - Place().Pivot().y) * Place().Height() - _top));
}

void RoomForNotice::Step()
{
    const float scale = Scale();
    if (Self().LocalScale().x == scale) return;
    Self().SetLocalScale({scale, scale, 1});
    // The inverse scale cancels the page's.
    for (const std::string& part : _stays) Self().Find(part)->SetLocalScale({1 / scale, 1 / scale, 1});
}
