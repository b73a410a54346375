/*
 * Shows one direct message as a letter above the screens. SetData fills and sizes it, Show then
 * freezes the focus of the current screen on it, and Hide lifts that freeze. Closing by the button
 * or through Close ends in OnCloseClick, which marks the message as read; Hide alone doesn't.
 */
#include "screens/news/OverlayDirectMessage.h"
#include "backend/Zorv.h"
#include "data/DTranslation.h"
#include "engine/canvas/Label.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/Literal.h"
#include "ui/elements/OnPaper.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <fmt/format.h>

static constexpr std::string_view freezeKey = "directMessage";

void OverlayDirectMessage::Init()
{
    OverlayModule::Init();
    _fromLabel = Get<Label>("all/letter/from/sender");
    _dateLabel = Get<Label>("all/letter/from/date");
    _messageLabel = Get<Label>("all/letter/scroller/text");
    _closeButton = Get<HoverButton>("all/letter/ways/close");
    // The token is kept in a field, so the subscription is held by the module.
    _clicked = _closeButton->Clicked.Add([this] { OnCloseClick(); });
}

void OverlayDirectMessage::SetData(const DirectMessageData& message)
{
    // Kept because OnCloseClick needs the ID later.
    _data = message;
    const DateTime& time = message.Time;
    _fromLabel->SetText(UICopy::Row("ui_directMessage_from")->Vars(Literal(message.From)));
    // Month first and padded with zeros: 7 March, five past nine in the morning, starts with 03/07
    // and ends with 09:05.
    _dateLabel->SetText(fmt::format("{:02}/{:02}/{:04} {:02}:{:02}", time.Month(), time.Day(), time.Year(), time.Hour(),
                                    time.Minute()));
    _messageLabel->SetText(OnPaper(message.Message));
    FitText();
}

// The letter grows with its text; only a very long one scrolls.
void OverlayDirectMessage::FitText()
{
    constexpr float highest = 560;
    ScrollView* scroller = Get<ScrollView>("all/letter/scroller");
    // Back to the top, or a new letter would open where the last one was scrolled to.
    scroller->Content()->SetAnchoredPosition({0, 0});
    const float height = _messageLabel->PreferredSize(scroller->Place().Width()).y;
    // A text 300 high gets 300; one of 900 gets 560 and scrolls.
    scroller->Place().SetPreferred({-1, std::min(height, highest)});
}

void OverlayDirectMessage::Show()
{
    OverlayModule::Show();
    if (!UIManager::current) return;
    HoverManager& focus = *UIManager::current->hoverManager;
    // Freeze first, then focus, and under the same key that Hide uses to lift it.
    focus.EnableFreeze(freezeKey, &Self());
    focus.SetFocus(static_cast<Selectable*>(_closeButton.Get()));
}

void OverlayDirectMessage::Hide()
{
    OverlayModule::Hide();
    if (UIManager::current) UIManager::current->hoverManager->DisableFreeze(freezeKey);
}

void OverlayDirectMessage::OnCloseClick()
{
    Zorv::DirectMessage().ReadMessage(_data.ID);
    Hide();
    // Raised last, so that whoever listens finds the message read and the letter hidden.
    Closed.Raise();
}
