#pragma once
#include "ui/screens/OverlayPopup.h"
#include "ui/screens/PopupContent.h"

class AutoSelectOther;
class AvatarHeadshot;
class Image;
class Shape;

// A friend's face with a name and a line of text: requests and notices. Tick and cross answer; without them it goes by
// itself.
class PopupContentFriendsMessage final : public PopupContent {
public:
    // Avatars and colours by the ids of the catalogue; names as people wrote them, texts with their tags.
    void OpenNotificationInfo(std::string_view avatarID, const std::string& name, std::string_view colorID,
                              const std::string& text, bool showTick, bool showCross, OverlayPopup::Answer callback);
    void OpenNotificationInfo(std::string_view avatarID1, const std::string& name1, std::string_view colorID1,
                              std::string_view avatarID2, const std::string& name2, std::string_view colorID2,
                              const std::string& text, bool showTick, bool showCross, OverlayPopup::Answer callback);
    void OpenNotificationInfo(std::string_view avatarID1, const std::string& name1, const glm::vec4& color,
                              const std::string& text, bool showTick, bool showCross, OverlayPopup::Answer callback);

    // What it is about, in a small round sign beside the face, once it is open. Every message begins without.
    void ShowSign(std::string_view sprite);

    AvatarHeadshot* Avatar1() const { return _avatar1.Get(); }
    AvatarHeadshot* Avatar2() const { return _avatar2.Get(); } // of a second player, if there is one
    HoverButton* BtnOk() const { return _btnOk.Get(); }
    HoverButton* BtnNo() const { return _btnNo.Get(); }
    Button* BtnSkip() const { return _btnSkip.Get(); }

    void Init(OverlayPopup& overlayPopup) override;
    void FitWindow(bool isTall) override;

private:
    void MakeRoomForFocus();
    Ref<OverlayPopup> _popup;
    Ref<AvatarHeadshot> _avatar1, _avatar2;
    Ref<Shape> _color; // the first face's, from the left
    Ref<Image> _sign;
    float _height = 0; // where nobody has to answer, or the answers stand beside the text
    Ref<Label> _txtName, _txtInfo;
    Ref<HoverButton> _btnOk, _btnNo;
    Ref<Button> _btnSkip;
    Ref<AutoSelectOther> _btnIgnore; // on TVs: the focus that leaves tick and cross dismisses the message
};
