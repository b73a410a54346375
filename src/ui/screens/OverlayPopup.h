#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Routine.h"
#include "ui/screens/BaseModule.h"
#include <map>

class Button;
class DTranslation;
class HoverButton;
class Label;
class PopupContent;
class PopupContentFriendsMessage;
class PopupContentSuspensionMessage;
class Shape;

// The one message box of the program. It hangs from the top edge; a more important message replaces a lesser one, which
// is answered Timeout, and a lesser one is dropped unanswered: nobody may wait for its answer alone.
class OverlayPopup final : public BaseModule {
public:
    enum class Type { Attention = 0, Error = 1, Info = 2 }; // the lower, the more important
    enum class Response { Confirm = 0, Reject = 1, Timeout = 2 };
    enum class HandleType { Automatic = 0, Yes = 1, No = 2 };
    enum class ContentType { None = 0, FriendMessage = 1, SuspensionMessage = 3 };
    using Arguments = std::vector<std::string>; // what people wrote goes through Literal first
    using Answer = std::function<void(Response)>;

    // The first line of the text is the title. No buttons: it goes by itself.
    void Open(Type type, const DTranslation* copy, const Arguments& arguments = {});
    void Open(Type type, Answer onClickOk, const DTranslation* copy, const Arguments& arguments = {});
    void Open(Type type, bool showButtonOk, bool showButtonCancel, Answer onClick, const DTranslation* copy,
              const Arguments& arguments = {});
    void Open(Type type, bool showButtonOk, bool showButtonCancel, Answer onClick, ContentType contentType,
              HandleType isSkippable, HandleType autoClose, const DTranslation* copy, const Arguments& arguments = {});
    void Open(Type type, bool showButtonOk, bool showButtonCancel, Answer onClick, ContentType contentType,
              HandleType isSkippable, HandleType autoClose, const std::string& message, float alertDuration = -1);
    void Tell(Type type, const std::string& message, float seconds = -1); // a text of no row; it goes by itself

    void Close(); // without an answer
    void OnClickOk();
    void OnClickCancel();
    void OnClickSkip();
    void UpdateCopy(const DTranslation* copy, const Arguments& arguments = {}); // the text below the title
    // What a link in the text does. Called after Open.
    void SetLinkCallback(std::function<void()> callback, int linkIndex = 0, bool autoGoto = true);

    bool IsOpen() const { return _isOpen; }
    bool isOpen() const { return _isOpen && Self().IsActive(); }
    bool NeedsDarkness() const; // a question does
    bool IsTransitioning() const { return _isTransitioning; }
    Type CurrentType() const { return _currentType; }
    ContentType CurrentContentType() const { return _currentContentType; }
    const std::string& CopyID() const { return _copyID; } // of the last text that came from a row
    PopupContentFriendsMessage* FriendsMessage() const { return _friendsMessage.Get(); }
    PopupContentSuspensionMessage* SuspensionMessage() const { return _suspensionMessage.Get(); }

    static void SetUpAnswer(HoverButton& button); // how an answer shows its focus, also one of the popup's content

    Event<bool> OnOpenChanged; // its listeners leave after each raise
    // How the message that is shown is answered, for others than who opened it. The next message has its own listeners.
    Event<Response>& OnResponse() { return *_onResponse; }

    void Init() override;
    void OnUpdate() override;

private:
    bool MakeRoom(Type type);
    void Show(Type type, bool showButtonOk, bool showButtonCancel, Answer onClick, ContentType contentType,
              HandleType isSkippable, HandleType autoClose, const std::string& message, float alertDuration);
    using BaseModule::Show;
    void InvokeCallback(Response response);
    void SetContent(ContentType type);
    void SetStyle(Type type);
    void SetLayout(Type type, bool showButtonOk, bool showButtonCancel, ContentType contentType);
    float ArrangeSequence(float start, float end, const std::vector<Rectangle*>& elements);
    void FitWindow();
    void SetNavigation();
    bool LeavesFocus() const;
    void SetFocus();
    void RenewLinks(bool hasLink);
    void TellOpenChanged(bool isOpen);
    static Routine CloseLater(Ref<OverlayPopup> popup, double seconds);

    float _width = 0; // where the window is wide enough
    Ref<Shape> _imgBkg;
    Ref<Label> _txtBody, _txtTitle, _txtTitleAttention;
    Ref<Rectangle> _buttonsGroup;
    Ref<HoverButton> _btnOk, _btnCancel;
    Ref<Button> _btnSkip;
    Ref<PopupContentFriendsMessage> _friendsMessage;
    Ref<PopupContentSuspensionMessage> _suspensionMessage;
    std::map<ContentType, Ref<PopupContent>> _content;

    std::shared_ptr<Event<Response>> _onResponse = std::make_shared<Event<Response>>(); // taken out before it is raised
    bool _isOpen = false, _isTransitioning = false;
    Type _currentType = Type::Attention;
    ContentType _currentContentType = ContentType::None;
    std::string _copyID;
    Tween _lastTween;
    RoutineHandle _timeoutRoutine;
};
