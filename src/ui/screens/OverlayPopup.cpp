/*
 * Runs one message panel that slides down from the top edge and passes its answer to whoever
 * asked. The Open overloads and Tell go through MakeRoom, which turns less important messages
 * away, and then Show, which fills, lays out and slides in the panel and may start the routine
 * that closes it. Clicks and that routine call Close first and InvokeCallback after it. _isOpen
 * changes at once while _isTransitioning lasts until the slide is done, so a panel on its way out
 * already counts as closed.
 */
#include "ui/screens/OverlayPopup.h"
#include "core/device/Platform.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/Shape.h"
#include "engine/canvas/Style.h"
#include "engine/controls/Button.h"
#include "ui/elements/OnPaper.h"
#include "ui/elements/TitledText.h"
#include "ui/elements/WideOrTall.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/PopupContentFriendsMessage.h"
#include "ui/screens/PopupContentSuspensionMessage.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/LinkSelector.h"
#include "ui/widgets/WebLink.h"

namespace {
constexpr float start = 50; // of the column, so much of it stays above the screen's edge
constexpr float gap = 25, endMargin = 40, sideMargin = 20;
constexpr float friendsWidth = 960;
const LayoutGroup::Sides focusRoom({0, 26, 0, 22}); // around the answers, which grow there

// Questions where something is lost for good by a yes: that is red, and gold leads back.
struct Loss {
    std::string_view question, yes, no; // the signs on the buttons
};
constexpr Loss losses[] = {
    {"popup_gameExitGame", "icon_surrender", "icon_arrow_play"},
    {"popup_gameStartAgain", "replay", "icon_arrow_play"},
    {"popup_disconnectWillDestroyAccount", "check", "cross"},
};

// By the key of the question; none: as for any other. Whether gold leads back.
bool ShowAnswers(HoverButton& ok, HoverButton& cancel, std::string_view question)
{
    // A key outside the table ends at std::end: ok is then gold with a check, cancel plain with a
    // cross. Both cases set style, size, sign and color, since the same two buttons serve one
    // message after another and would keep the last look.
    const Loss* loss = std::ranges::find(losses, question, &Loss::question);
    const bool isLoss = loss != std::end(losses);
    auto show = [](HoverButton& button, bool isGold, const char* otherwise, std::string_view sign) {
        button.Self().Get<Shape>()->SetStyle(isGold ? "gold" : otherwise);
        button.Place().SetSize(isGold ? glm::vec2(290, 106) : glm::vec2(200, 96));
        Image& icon = *button.Self().Find("icon")->Get<Image>();
        icon.SetSprite(sign);
        icon.SetColor(*Style::Color(isGold ? "ink" : "cream"));
        icon.Place().SetSize(glm::vec2(isGold ? 56 : 42));
    };
    show(ok, !isLoss, "red", isLoss ? loss->yes : "check");
    show(cancel, isLoss, "button", isLoss ? loss->no : "cross");
    return isLoss;
}
} // namespace

void OverlayPopup::Init()
{
    BaseModule::Init();
    // Read before SetLayout first changes the width. Later layouts start from this value, so a
    // panel that was narrowed once can widen again.
    _width = Place().Width();
    _imgBkg = Get<Shape>("bkg");
    _txtTitle = Get<Label>("txtTitle");
    _txtTitleAttention = Get<Label>("txtTitleAttention");
    _txtBody = Get<Label>("txtBody");
    _buttonsGroup = Get<Rectangle>("buttons");
    _btnOk = Get<HoverButton>("buttons/btnOk");
    _btnCancel = Get<HoverButton>("buttons/btnCancel");
    _btnSkip = Get<Button>("btnSkip");
    _friendsMessage = Get<PopupContentFriendsMessage>("friendsMessage");
    _suspensionMessage = Get<PopupContentSuspensionMessage>("suspensionMessage");
    for (HoverButton* button : {_btnOk.Get(), _btnCancel.Get()}) SetUpAnswer(*button);
    if (Platform::isTvOS()) _buttonsGroup->Self().Get<LayoutGroup>()->SetPadding(focusRoom);
    _btnOk->Clicked.Add(*this, [this] { OnClickOk(); });
    _btnCancel->Clicked.Add(*this, [this] { OnClickCancel(); });
    _btnSkip->Clicked.Add(*this, [this] { OnClickSkip(); });
    UIManager::instance->OnScreenChanged.Add(*this, [this] { FitWindow(); });
    Hide();
    // None has no entry. Looking it up with operator[] would add an empty Ref, so SetContent and
    // SetLayout test for None first.
    _content = {{ContentType::FriendMessage, _friendsMessage}, {ContentType::SuspensionMessage, _suspensionMessage}};
    for (auto& [type, content] : _content) {
        content->Init(*this);
        content->Self().SetActive(false);
        content->OnExit();
    }
    SetContent(ContentType::None);
}

void OverlayPopup::SetUpAnswer(HoverButton& button)
{
    button.hover().canTriggerAutoscroll = false;
    button.hover().scaleHover = 1.4f;
    button.hover().scalePulse = 3;
}

void OverlayPopup::Open(Type type, const DTranslation* copy, const Arguments& arguments)
{
    Open(type, false, false, {}, copy, arguments);
}

void OverlayPopup::Open(Type type, Answer onClickOk, const DTranslation* copy, const Arguments& arguments)
{
    // The callback hears more than Confirm. An Info closes itself after 2 seconds even with its
    // button and answers Timeout, and so does a message that is replaced by one at least as
    // important.
    Open(type, true, false, std::move(onClickOk), copy, arguments);
}

void OverlayPopup::Open(Type type, bool showButtonOk, bool showButtonCancel, Answer onClick, const DTranslation* copy,
                        const Arguments& arguments)
{
    Open(type, showButtonOk, showButtonCancel, std::move(onClick), ContentType::None, HandleType::Automatic,
         HandleType::Automatic, copy, arguments);
}

void OverlayPopup::Open(Type type, bool showButtonOk, bool showButtonCancel, Answer onClick, ContentType contentType,
                        HandleType isSkippable, HandleType autoClose, const DTranslation* copy,
                        const Arguments& arguments)
{
    if (!MakeRoom(type)) return; // the one that is shown keeps its key
    // Stored after MakeRoom, so listeners that are told Timeout there still read the old key, and
    // before Show, so listeners of OnOpenChanged read the new one.
    _copyID = copy->id;
    Show(type, showButtonOk, showButtonCancel, std::move(onClick), contentType, isSkippable, autoClose,
         copy->Vars(arguments), -1);
    // Return goes where gold leads.
    if (ShowAnswers(*_btnOk, *_btnCancel, copy->id) && !LeavesFocus())
        UIManager::current->hoverManager->SetFocus(_btnCancel.Get(), HoverManager::ScrollFocus::No);
}

void OverlayPopup::Open(Type type, bool showButtonOk, bool showButtonCancel, Answer onClick, ContentType contentType,
                        HandleType isSkippable, HandleType autoClose, const std::string& message, float alertDuration)
{
    if (MakeRoom(type))
        Show(type, showButtonOk, showButtonCancel, std::move(onClick), contentType, isSkippable, autoClose, message,
             alertDuration);
}

void OverlayPopup::Tell(Type type, const std::string& message, float seconds)
{
    Open(type, false, false, {}, ContentType::None, HandleType::Automatic, HandleType::Automatic, message, seconds);
}

// Answers the message that is shown, unless it is more important.
bool OverlayPopup::MakeRoom(Type type)
{
    if (!_isOpen) return true;
    // An open Error (1) turns an Info (2) away, but gives way to an Attention (0) or to another
    // Error.
    if (_currentType < type) return false;
    // Answered without Close: the panel stays where it is and Show refills it, with no slide out
    // between the two messages.
    InvokeCallback(Response::Timeout);
    return true;
}

void OverlayPopup::Show(Type type, bool showButtonOk, bool showButtonCancel, Answer onClick, ContentType contentType,
                        HandleType isSkippable, HandleType autoClose, const std::string& message, float alertDuration)
{
    _timeoutRoutine.Stop();
    // Settled before the new state is set. The OnDone of a slide out hides the panel and lifts the
    // freeze, which would undo this message if it came after the lines below.
    _lastTween.Complete();
    if (UIManager::current) UIManager::current->hoverManager->EnableFreeze("popup");
    _currentType = type;
    SetContent(contentType);
    _isOpen = _isTransitioning = true;
    Show();
    _onResponse = std::make_shared<Event<Response>>(); // what the last one's answer opened is replaced unanswered
    if (onClick) _onResponse->Add(*this, std::move(onClick));

    bool isFriends = contentType == ContentType::FriendMessage;
    auto [title, body] = TitledText(WebLink::WithoutDeadLinks(message));
    _txtTitle->Self().SetActive(!isFriends && type != Type::Attention);
    _txtTitleAttention->Self().SetActive(!isFriends && type == Type::Attention);
    _txtBody->SetEnabled(!isFriends);
    if (!isFriends) {
        _txtTitle->SetText(title);
        _txtTitleAttention->SetText(title);
        _txtBody->SetText(OnPaper(body));
        // An inactive body takes no room: ArrangeSequence skips it together with its gap.
        _txtBody->Self().SetActive(!body.empty());
    }
    SetStyle(type);
    ShowAnswers(*_btnOk, *_btnCancel, {});
    // Comes after the texts and styles, because the panel's height is the sum of the heights that
    // these give the labels.
    SetLayout(type, showButtonOk, showButtonCancel, contentType);

    bool hasButtons = showButtonOk || showButtonCancel;
    bool hasLink = !isFriends && body.find("<style=Link>") != body.npos;
    // Automatic offers skipping only for a plain notice. An Error with nothing but text can be
    // skipped; with a link in it, it can't, but it still goes by itself because it has no buttons.
    // Yes and No decide alone.
    bool canSkip =
        isSkippable == HandleType::Automatic ? !isFriends && !hasButtons && !hasLink : isSkippable == HandleType::Yes;
    _btnSkip->Self().SetActive(canSkip);
    // The next three calls depend on their order and on SetLayout: navigation joins the link
    // selector made here to the buttons that are active, and the focus goes to a control that is
    // already shown.
    RenewLinks(hasLink);
    SetNavigation();
    SetFocus();
    if (NeedsDarkness()) UIManager::overlay()->FadeScreen(true);

    const DAnimationCurve& curve = *GameData::ani().popupIn();
    // Closed, the panel rests at y 0, wholly above the edge. A height of 400 brings it down to
    // -350, which leaves the first 50 out of sight.
    _lastTween = TweenerExtentions::SetCurve(
        Tween::AnchoredPosition(Place(), {0, start - Place().Height()}, curve.duration), curve, "y");
    _lastTween.OnDone([this] { _isTransitioning = false; });

    bool closes = autoClose == HandleType::Automatic ? (type == Type::Info || !hasButtons) && !isFriends
                                                     : autoClose == HandleType::Yes;
    if (closes) {
        // An Error stays longer the longer its body is: 40 characters or fewer give 2 seconds, 100
        // give 3.5. A friend message with both buttons gets four times as long, and a positive
        // alertDuration overrides all of this.
        double seconds = type == Type::Error ? std::max(2.0, 1 + 0.025 * StringUtil::Length(body)) : 2;
        if (isFriends && showButtonOk && showButtonCancel) seconds *= 4;
        if (alertDuration > 0) seconds = alertDuration;
        _timeoutRoutine.Start(*UIManager::instance, CloseLater(this, seconds));
    }
    TellOpenChanged(true);
}

bool OverlayPopup::NeedsDarkness() const
{
    // Reads the button group that SetLayout switches, so while a message is being set up the
    // result holds only after that call.
    return _isOpen && _currentType == Type::Attention && _buttonsGroup->Self().IsActive();
}

Routine OverlayPopup::CloseLater(Ref<OverlayPopup> popup, double seconds)
{
    co_await Wait::RealSeconds(seconds);
    // During the wait the popup may have been destroyed or closed, so both are checked before it
    // is touched.
    if (!popup || !popup->_isOpen) co_return;
    popup->Close();
    popup->InvokeCallback(Response::Timeout);
}

// Keys go from button to button and to the text's links, never to what lies below.
void OverlayPopup::SetNavigation()
{
    // Hidden controls become null, so no key leads to one. The skip button gets Explicit without
    // neighbours: keys can't leave it.
    auto shown = [](Selectable* control) { return control && control->Self().IsActive() ? control : nullptr; };
    Selectable* ok = shown(_btnOk.Get());
    Selectable* cancel = shown(_btnCancel.Get());
    Selectable* links = _txtBody->Self().Get<LinkSelector>();
    using enum Navigation::Mode;
    _btnOk->SetNavigation({.mode = Explicit, .left = cancel, .up = links});
    _btnCancel->SetNavigation({.mode = Explicit, .up = links, .right = ok});
    _btnSkip->SetNavigation({.mode = Explicit});
    if (links) links->SetNavigation({.mode = Explicit, .down = ok ? ok : cancel});
}

// Nobody loses the word being written to a notice, nor answers it by the Return that ends the line.
bool OverlayPopup::LeavesFocus() const
{
    // Callers use UIManager::current right after a false result, so the null test here protects
    // them too.
    return !UIManager::current || (_currentType == Type::Info && UIManager::IsWriting());
}

void OverlayPopup::SetFocus()
{
    if (LeavesFocus()) return;
    Selectable* first = nullptr;
    if (_currentContentType == ContentType::FriendMessage)
        first = _friendsMessage->BtnOk();
    else if (_currentContentType == ContentType::SuspensionMessage)
        first = _suspensionMessage->OKButton();
    // Cancel isn't among these. When it is the only button, OnUpdate finds it unfocused and gives
    // it the focus.
    for (Selectable* control :
         {first, static_cast<Selectable*>(_btnSkip.Get()), static_cast<Selectable*>(_btnOk.Get())})
        if (control && control->Self().IsActiveInTree())
            return UIManager::current->hoverManager->SetFocus(control, HoverManager::ScrollFocus::No);
}

void OverlayPopup::SetContent(ContentType type)
{
    // Works on _currentContentType, hence one call before the change and one after. The same type
    // twice in a row is left and entered again, so the content starts afresh.
    auto show = [this](bool visible) {
        PopupContent& content = *_content[_currentContentType];
        content.Self().SetActive(visible);
        visible ? content.OnEnter() : content.OnExit();
    };
    if (_currentContentType != ContentType::None) show(false);
    _currentContentType = type;
    if (type != ContentType::None) show(true);
}

void OverlayPopup::SetStyle(Type type)
{
    // In the order of Type: Attention takes alert, Error error, Info notification. The clamp keeps
    // the index inside the array.
    const char* names[] = {"alert", "error", "notification"};
    std::string name = names[std::clamp(int(type), 0, 2)];
    _imgBkg->SetStyle("toaster-" + name);
    _txtTitle->SetStyle("toaster-" + name + "-title");
    _txtTitleAttention->SetStyle("toaster-" + name + "-title");
    _txtBody->SetStyle("toaster-" + name);
}

void OverlayPopup::SetLayout(Type type, bool showButtonOk, bool showButtonCancel, ContentType contentType)
{
    bool hasButtons = showButtonOk || showButtonCancel, isFriends = contentType == ContentType::FriendMessage;
    Place().SetWidth(std::min(isFriends ? friendsWidth : _width, UIManager::Width() - 2 * sideMargin));
    if (contentType != ContentType::None) _content[contentType]->FitWindow(WideOrTall::IsTall(UIManager::Width()));
    _btnOk->Self().SetActive(showButtonOk);
    _btnCancel->Self().SetActive(showButtonCancel);
    _buttonsGroup->Self().SetActive(hasButtons);
    Rectangle* title = &(type == Type::Attention ? _txtTitleAttention : _txtTitle)->Place();
    Rectangle* body = &_txtBody->Place();
    // ArrangeSequence leaves a gap of 25 below the last element too. Buttons need no more than
    // that, while a text that ends the panel gets 40 on top, 65 in all. A friend message without
    // buttons takes the gap back with -25.
    float margin = hasButtons ? 0 : endMargin;
    std::vector<Rectangle*> column;
    if (contentType == ContentType::SuspensionMessage) {
        column = {title, body, &_suspensionMessage->Place()};
        margin -= endMargin;
    } else if (isFriends) {
        column = {&_friendsMessage->Place(), _buttonsGroup.Get()};
        if (!hasButtons) margin = -gap;
    } else {
        column = {title, body, _buttonsGroup.Get()};
    }
    Place().SetHeight(ArrangeSequence(start, margin, column));
}

// In a narrower window the text needs more lines.
void OverlayPopup::FitWindow()
{
    if (!_isOpen) return;
    // The slide is ended first, or it would go on moving the panel towards the place that fitted
    // its old height.
    _lastTween.Complete();
    SetLayout(_currentType, _btnOk->Self().IsActive(), _btnCancel->Self().IsActive(), _currentContentType);
    Place().SetAnchoredPosition({0, start - Place().Height()});
}

// Stacks the active elements downwards and returns the panel's height, at most that of the window.
// From 50 with end 0, heights of 60, 100 and 118 are placed at 50, 135 and 260 and give 403.
float OverlayPopup::ArrangeSequence(float start, float end, const std::vector<Rectangle*>& elements)
{
    float position = start;
    for (Rectangle* element : elements) {
        if (!element || !element->Self().IsActive()) continue;
        element->SetAnchoredPosition({0, -position});
        position += element->Height() + gap;
    }
    return std::min(UIManager::Height(), position + end);
}

void OverlayPopup::Close()
{
    if (!_isOpen) return;
    _isOpen = false;
    _isTransitioning = true;
    _timeoutRoutine.Stop();
    UIManager::overlay()->FadeScreen(false);
    const DAnimationCurve& curve = *GameData::ani().popupOut();
    // Killed, not completed, so that a panel closed on its way in turns back from where it is.
    _lastTween.Kill();
    _lastTween = TweenerExtentions::SetCurve(Tween::AnchoredPosition(Place(), {0, 0}, curve.duration), curve, "y");
    // The panel stays active and the freeze stays on until it is out of sight, so the screen below
    // doesn't get the keys back during the slide.
    _lastTween.OnDone([this] {
        Hide();
        _isTransitioning = false;
        TellOpenChanged(false);
        HoverManager::ResetForObject(Self());
        if (UIManager::current) UIManager::current->hoverManager->DisableFreeze("popup");
    });
    if (_currentType == Type::Info) GameData::audio().sfx_UiWhitePanelDisappear()->Play();
    if (_currentType == Type::Attention) GameData::audio().sfx_UiYellowPanelDisappear()->Play();
}

void OverlayPopup::TellOpenChanged(bool isOpen)
{
    // Listeners hear one raise only: one added before Open hears the opening, one added while the
    // message is shown hears what comes next. A message that replaces an open one raises true
    // again with no false between them.
    OnOpenChanged.Raise(isOpen);
    OnOpenChanged.Clear();
}

void OverlayPopup::OnClickOk()
{
    // Clicks during either slide are ignored, so a second click on a panel that is leaving can't
    // answer again.
    if (_isTransitioning) return;
    GameData::audio().sfx_UiYellowYes()->Play();
    // Closed before the callback runs, since that may open the next message. With _isOpen still
    // true, an Info opened by the answer to an Attention would be turned away in MakeRoom.
    Close();
    InvokeCallback(Response::Confirm);
}

void OverlayPopup::OnClickCancel()
{
    if (_isTransitioning) return;
    GameData::audio().sfx_UiYellowNo()->Play();
    Close();
    InvokeCallback(Response::Reject);
}

void OverlayPopup::OnClickSkip()
{
    if (_isTransitioning) return;
    Close();
    // Skipping counts as Timeout, so a caller can't tell it from a message that went by itself.
    InvokeCallback(Response::Timeout);
}

void OverlayPopup::InvokeCallback(Response response)
{
    // The event is swapped out before it is raised. A callback that opens a message adds its
    // listener to a new event, not to the one being raised, and a second answer to the same
    // message reaches nobody.
    std::exchange(_onResponse, std::make_shared<Event<Response>>())->Raise(response);
}

void OverlayPopup::UpdateCopy(const DTranslation* copy, const Arguments& arguments)
{
    _txtBody->SetText(OnPaper(TitledText(WebLink::WithoutDeadLinks(copy->Vars(arguments))).body));
    // FitWindow would end a slide at once, so during one the layout is left alone.
    if (!_isTransitioning) FitWindow();
}

void OverlayPopup::SetLinkCallback(std::function<void()> callback, int linkIndex, bool autoGoto)
{
    // This is the selector that RenewLinks made for the message now shown. A callback set before
    // Open would be thrown away with the previous one.
    LinkSelector* links = _txtBody->Self().Get<LinkSelector>();
    if (!links) return; // its page is nowhere, so the text has none
    links->autoGoto = autoGoto;
    links->SetLinkPressedAction(std::move(callback), linkIndex);
}

// Without a word from the caller, links lead to their pages. What the last popup's links did is forgotten.
void OverlayPopup::RenewLinks(bool hasLink)
{
    Object& text = _txtBody->Self();
    if (LinkSelector* links = text.Get<LinkSelector>()) text.Remove(*links);
    if (hasLink) text.Add<LinkSelector>().autoGoto = true;
}

void OverlayPopup::OnUpdate()
{
    // Brings the focus back when it has left the popup. If one of the candidates has it, nothing
    // changes, so a focus on cancel stays there; otherwise the first active one in this order
    // takes it. While the spinner takes input, the focus is left alone.
    if (!isOpen() || LeavesFocus() || UIManager::overlay()->Spinner()->TakesInput()) return;
    Selectable* candidates[] = {_btnOk.Get(),
                                _btnSkip.Get(),
                                _btnCancel.Get(),
                                _friendsMessage->BtnOk(),
                                _friendsMessage->BtnNo(),
                                _friendsMessage->BtnSkip(),
                                _suspensionMessage->OKButton(),
                                _suspensionMessage->MoreInfoButton(),
                                _txtBody->Self().Get<LinkSelector>()};
    Selectable* first = nullptr;
    for (Selectable* control : candidates) {
        if (!control || !control->Self().IsActiveInTree()) continue;
        if (HoverManager::IsFocused(control)) return;
        if (!first) first = control;
    }
    if (first) UIManager::current->hoverManager->SetFocus(first, HoverManager::ScrollFocus::Auto);
}
