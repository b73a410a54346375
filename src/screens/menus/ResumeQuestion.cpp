#include "screens/menus/ResumeQuestion.h"
#include "engine/canvas/Layout.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void ResumeQuestion::Ask(OverlayPopup::Answer answer)
{
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    popup.Open(OverlayPopup::Type::Attention, true, true, std::move(answer), UICopy::Row("popup_gameLocalContinue"));
    PostGuards(popup);
}

// In a narrow window the text needs their room.
void ResumeQuestion::PostGuards(OverlayPopup& popup)
{
    constexpr float narrow = 1100;
    if (UIManager::Width() < narrow) return;
    Object& guards = Layout::Build("menus/guards", &popup.Self());
    popup.OnOpenChanged.Add(guards, [&guards](bool) { guards.Destroy(); });
}
