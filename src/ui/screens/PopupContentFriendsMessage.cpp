/*
 * Fills the popup's message from a friend and opens it. Init binds the parts and leads every click
 * to the popup's handlers. The two openers that take colour ids look the colours up and go through
 * the one that takes a colour; it hides the second face and the sign before it opens the popup. So
 * whatever is added to a message, by ShowSign for instance, has to come after that call.
 */
#include "ui/screens/PopupContentFriendsMessage.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/Button.h"
#include "engine/text/Literal.h"
#include "ui/elements/TallPlace.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/AutoSelectOther.h"
#include "ui/focus/HoverButton.h"
#include "ui/looks/AvatarHeadshot.h"

namespace {
// An id that isn't found gives white, so callers needn't check it.
glm::vec4 ColorOf(std::string_view colorID)
{
    const DPlayerColor* color = DPlayerColor::GetColor(colorID, false);
    return color ? color->ui : glm::vec4(1);
}
} // namespace

void PopupContentFriendsMessage::Init(OverlayPopup& overlayPopup)
{
    _popup = overlayPopup;
    // The height from the layout, read before anything resizes the place; FitWindow goes back to
    // it.
    _height = Place().Height();
    _avatar1 = Get<AvatarHeadshot>("avatar1");
    _avatar2 = Get<AvatarHeadshot>("avatar2");
    _color = Get<Shape>("color");
    _sign = Get<Image>("kind/icon");
    _txtName = Get<Label>("txtName");
    _txtInfo = Get<Label>("txtInfo");
    _btnOk = Get<HoverButton>("btnOk");
    _btnNo = Get<HoverButton>("btnNo");
    _btnSkip = Get<Button>("btnSkip");
    for (HoverButton* button : {_btnOk.Get(), _btnNo.Get()}) OverlayPopup::SetUpAnswer(*button);
    // Shifts from where the parts stand now, so a second run would shift them again; Init has to
    // run once.
    if (Platform::isTvOS()) MakeRoomForFocus();
    for (const auto& face : {_avatar1, _avatar2}) face->Button()->SetInteractable(false);
    _btnIgnore = Get<AutoSelectOther>("btnIgnore");
    _btnIgnore->Self().SetActive(false);
    // Returning null gives the focus no new element; the move itself counts as a click on skip.
    // The popup is captured by reference here and below, so it has to outlive these callbacks.
    _btnIgnore->ProcessDirectionCallback = [&overlayPopup](AutoSelectOther&, Direction) -> Selectable* {
        overlayPopup.OnClickSkip();
        return nullptr;
    };
    _btnOk->Clicked.Add(*this, [&overlayPopup] { overlayPopup.OnClickOk(); });
    _btnNo->Clicked.Add(*this, [&overlayPopup] { overlayPopup.OnClickCancel(); });
    _btnSkip->Clicked.Add(*this, [&overlayPopup] { overlayPopup.OnClickSkip(); });
}

// The answer with the focus grows there, and would lie on the other one.
void PopupContentFriendsMessage::MakeRoomForFocus()
{
    constexpr float room = 48;
    _btnNo->Place().SetAnchoredX(_btnNo->Place().AnchoredPosition().x - room);
    // The texts lose 48 in width and move left by half of that. With the pivot in the middle the
    // left edge stays: from 100 to 500 becomes 100 to 452.
    for (const auto& text : {_txtName, _txtInfo}) {
        text->Place().SetSizeDifference(text->Place().SizeDifference() - glm::vec2(room, 0));
        text->Place().SetAnchoredX(text->Place().AnchoredPosition().x - room / 2);
    }
}

void PopupContentFriendsMessage::OpenNotificationInfo(std::string_view avatarID, const std::string& name,
                                                      std::string_view colorID, const std::string& text, bool showTick,
                                                      bool showCross, OverlayPopup::Answer callback)
{
    OpenNotificationInfo(avatarID, name, ColorOf(colorID), text, showTick, showCross, std::move(callback));
}

void PopupContentFriendsMessage::OpenNotificationInfo(std::string_view avatarID1, const std::string& name1,
                                                      std::string_view colorID1, std::string_view avatarID2,
                                                      const std::string& name2, std::string_view colorID2,
                                                      const std::string& text, bool showTick, bool showCross,
                                                      OverlayPopup::Answer callback)
{
    OpenNotificationInfo(avatarID1, name1, ColorOf(colorID1), text, showTick, showCross, std::move(callback));
    // After the call above, which switches this face off. The second name isn't shown; it only
    // decides whether there is a second face.
    _avatar2->Self().SetActive(!name2.empty());
    _avatar2->SetData(avatarID2, ColorOf(colorID2));
}

void PopupContentFriendsMessage::OpenNotificationInfo(std::string_view avatarID, const std::string& name,
                                                      const glm::vec4& color, const std::string& text, bool showTick,
                                                      bool showCross, OverlayPopup::Answer callback)
{
    _avatar1->SetData(avatarID, color);
    _avatar2->Self().SetActive(false);
    _color->SetColor(color);
    _sign->Self().Parent()->SetActive(false);
    // The name is a player's own writing, so it goes in as a literal, while the text below may
    // carry tags.
    _txtName->SetText(Literal(name));
    _txtInfo->SetText(text);
    _btnOk->Self().SetActive(showTick);
    _btnNo->Self().SetActive(showCross);
    _btnIgnore->Self().SetActive(Platform::isTvOS() && (showTick || showCross));
    // Without tick and cross nobody could answer, so the popup is told to handle the message by
    // itself; one of the two is enough to make it wait.
    auto byItself = showTick || showCross ? OverlayPopup::HandleType::No : OverlayPopup::HandleType::Yes;
    _popup->Open(OverlayPopup::Type::Info, false, false, std::move(callback), OverlayPopup::ContentType::FriendMessage,
                 byItself, byItself, UICopy::Row("pop-up_friendRequest"));
}

void PopupContentFriendsMessage::ShowSign(std::string_view sprite)
{
    _sign->SetSprite(sprite);
    _sign->Self().Parent()->SetActive(true);
}

void PopupContentFriendsMessage::FitWindow(bool isTall)
{
    for (TallPlace* place : Self().GetBelow<TallPlace>(Inactive::Include)) {
        place->Show(false); // the last message may have been lower
        place->Show(isTall);
    }
    // Comes after the tall places, which may have changed the height. It relies on the buttons
    // being switched before the popup opens. A message with only a cross keeps the height it has
    // here.
    if (!_btnOk->Self().IsActive() && !_btnNo->Self().IsActive()) Place().SetHeight(_height);
}
