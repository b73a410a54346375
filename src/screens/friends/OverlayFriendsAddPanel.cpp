/*
 * Sends friend requests by player ID and shares an invitation that holds the player's own ID.
 * Typed text reaches OnInputProcessed when editing ends or Send is pressed; it is checked here
 * first, and only then goes to the server. The answer comes back in OnFriendAdded, which empties
 * the field or refuses the text with a popup. Two members hold back repeats: _isAddingFriend while
 * a request is running, and _judged for text that was already handled.
 */
#include "screens/friends/OverlayFriendsAddPanel.h"
#include "backend/social/ZorvFriends.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Clipboard.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/TranslationData.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "engine/controls/TextField.h"
#include "platform/android/ZorvNativeAndroid.h"
#include "screens/friends/OverlayFriends.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/FloatingTextManager.h"
#include "ui/widgets/GenericButton.h"
#include <algorithm>

namespace {
constexpr glm::vec2 noticeSize(460, 40);
constexpr float aloneY = 123; // of the field, in the middle of the room

// 8 or 9 letters and digits, in any letter case.
bool IsUserRef(const std::string& text)
{
    // Only plain ASCII counts, whatever the locale: a letter with an accent fails, and size()
    // counts its bytes, not letters.
    const auto isSign = [](char sign) {
        return (sign >= '0' && sign <= '9') || (sign >= 'A' && sign <= 'Z') || (sign >= 'a' && sign <= 'z');
    };
    return (text.size() == 8 || text.size() == 9) && std::ranges::all_of(text, isSign);
}
} // namespace

void OverlayFriendsAddPanel::Initialize(OverlayFriends& overlay)
{
    OverlayFriendsBasePanel::Initialize(overlay);
    _inputContainer = Get<Rectangle>("ways");
    _inputField = Get<TextField>("ways/field");
    _inputFieldBackground = Get<Shape>("ways/field");
    _divider = Get("ways/or");
    _shareButton = Get<GenericButton>("ways/share/share");
    _inputField->EditEnded.Add(*this, [this](const std::string& text, bool isCancelled) {
        // Submitting by key is a deliberate new try, so the same text may be sent again. Merely
        // leaving the field doesn't clear this.
        if (Input::IsPressed("Submit")) _judged.clear();
        if (!isCancelled) OnInputProcessed(text);
    });
    _shareButton->OnClick.Add(*this, [this] { OnShareClick(); });
    Get<GenericButton>("ways/field/send")->OnClick.Add(*this, [this] { OnSendClick(); });
}

void OverlayFriendsAddPanel::Open()
{
    OverlayFriendsBasePanel::Open();
    // Where sharing isn't offered, its button and the divider go, and the field moves to the
    // middle of the free room.
    const bool canShare = Zorv::IsAdult() && !Platform::isTvOS();
    _divider->SetActive(canShare);
    _shareButton->Self().Parent()->SetActive(canShare);
    _inputContainer->SetAnchoredY(canShare ? 0 : aloneY);
    _overlay->SetTitle(TranslationData::copy().ui_friends_addFriendsTitle());
    _overlay->SetTabsVisible(false);
    _overlay->SetAddFriendsVisible(false);
    _isAddingFriend = false;
    _judged.clear();
    _inputField->SetPlaceholder(TranslationData::copy().ui_friends_addFriends_enterPlayerID()->copy());
    _inputField->SetValue("");
    _inputFieldBackground->SetStyle("field");
}

// Leaving the field has sent what stands in it. It is sent again once the player has read why it was refused.
void OverlayFriendsAddPanel::OnSendClick()
{
    // Taking the focus away ends the editing, and that already runs OnInputProcessed through
    // EditEnded.
    if (_inputField->HasFocus()) EventSystem::Select(nullptr);
    // An open popup means the text has just been refused; going on would refuse it a second time.
    if (UIManager::overlay()->Popup()->IsOpen()) return;
    _judged.clear();
    // If the lost focus has already started a request, _isAddingFriend makes this call do nothing.
    OnInputProcessed(_inputField->Value());
}

void OverlayFriendsAddPanel::OnInputProcessed(const std::string& text)
{
    if (_isAddingFriend || text.empty() || text == _judged) return;
    // Noted before the check, so a text refused here is held back just like one the server
    // refuses.
    _judged = text;
    // "abc" has 3 signs and is refused without a call, while "Ab12Cd34" has 8 and goes to the
    // server.
    if (!IsUserRef(text))
        return Refuse(TranslationData::alert().friends_addInvalidPlayerID()->Vars(
            ZorvErrorCodeUtil::AsIntString(USER_REF_INVALID)));
    _isAddingFriend = true;
    // The answer can come when the panel is gone, so self is tested first. The text is copied,
    // because the field may hold something else by then.
    Zorv::Friends().AddFriend(
        [self = Ref<OverlayFriendsAddPanel>(this), text](const DServerApi& item, int error) {
            if (self) self->OnFriendAdded(item, error, text);
        },
        ZorvFriends::UserQueryInfo::ByUserRef(text));
}

void OverlayFriendsAddPanel::OnFriendAdded(const DServerApi& item, int error, const std::string& userRef)
{
    // Comes before any return, or one failed request would block all later ones.
    _isAddingFriend = false;
    if (ZorvErrorCodeUtil::IsOffline(error)) _judged.clear(); // nobody has seen it: it can be sent again
    std::string message;
    const auto query = ZorvFriends::UserQueryInfo::ByUserRef(userRef);
    // Relies on the order of FriendAddStatus: values up to and including Existing count as
    // success, those above it are refusals with their reason in message.
    if (ZorvFriends::GetAddFriendStatus(item, error, query, message) > ZorvFriends::FriendAddStatus::Existing)
        return Refuse(message);
    _judged.clear();
    _inputField->SetValue("");
    _inputFieldBackground->SetStyle("field");
    // The player may have left the page while the request ran, and then there is no place for the
    // floating text. A refusal is still told, since its popup belongs to the overlay.
    if (!Self().IsActiveInTree()) return;
    FloatingTextManager::Create("Friend Requested", TranslationData::floating().friends_addFriendRequested()->copy(),
                                _inputField->Self().Position(), Place(), noticeSize, {0, 45});
}

void OverlayFriendsAddPanel::Refuse(const std::string& message)
{
    _inputFieldBackground->SetStyle("field-error");
    UIManager::overlay()->Popup()->Tell(OverlayPopup::Type::Error, message);
}

void OverlayFriendsAddPanel::OnShareClick()
{
    const std::string own = Zorv::UserRef();
    // Without a configured address the invitation names the bare ID instead of a link.
    const std::string contact = Config::ZorvUrl().empty() ? own : Config::GetFriendInviteURL(own);
    const std::string message =
        Zorv::DisplayName().append(" ").append(TranslationData::copy().ui_friends_shareMessage()->copy()) + " " +
        contact;
    // Standalone builds copy the message to the clipboard and say so; the others hand it to the
    // platform's share function.
    if (!Platform::isStandalone()) return ZorvNativeAndroid::Utility::ShareMessage(message);
    Clipboard::SetText(message);
    FloatingTextManager::Create("Share Invite", TranslationData::floating().friends_shareMessageCopied()->copy(),
                                _shareButton->Self().Position(), Place(), noticeSize, {30, 72});
}
