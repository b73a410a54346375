/*
 * Slides a line of text in from above and out again. Open starts the routine ShowFor, which waits,
 * sets width and text, slides in and, unless it is to stay, waits again and calls Close. Close
 * also works during the first wait, as _isOpen is set before the routine starts.
 */
#include "ui/screens/OverlayTitle.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Label.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

void OverlayTitle::Init()
{
    BaseModule::Init();
    _txt = Get<Label>("txt");
    Place().SetAnchoredPosition({0, Place().Height()});
    Hide();
}

void OverlayTitle::Open(const DTranslation* copy, const std::vector<std::string>& arguments)
{
    Open(false, copy, arguments);
}

void OverlayTitle::Open(bool isStayOpen, const DTranslation* copy, const std::vector<std::string>& arguments)
{
    _isOpen = true;
    _lastTween.Kill();
    // The finished text goes along by value, because the routine needs it after this call, and
    // perhaps the caller's arguments, have ended.
    _lastRoutine.Start(*UIManager::instance, ShowFor(this, isStayOpen, copy->Vars(arguments)));
}

Routine OverlayTitle::ShowFor(Ref<OverlayTitle> title, bool isStayOpen, std::string text)
{
    co_await Wait::RealSeconds(Config::aniTimeTitleDelay);
    constexpr float widest = 560, corner = 110; // where buttons are
    // A window 700 wide leaves 700 - 220 = 480; from 780 on the banner keeps its 560.
    title->Place().SetWidth(std::min(widest, UIManager::Width() - 2 * corner));
    title->Show();
    title->_txt->SetText(text);
    const DAnimationCurve& curve = *GameData::ani().titleIn();
    title->_lastTween =
        TweenerExtentions::SetCurve(Tween::AnchoredPosition(title->Place(), {0, 0}, curve.duration), curve, "y");
    if (isStayOpen) co_return;
    co_await Wait::RealSeconds(Config::aniTimeTitleWait);
    // Close stops this very routine, so nothing that still has to run may follow.
    title->Close();
}

void OverlayTitle::Close()
{
    if (!_isOpen) return;
    _isOpen = false;
    _lastRoutine.Stop();
    _lastTween.Kill();
    const DAnimationCurve& curve = *GameData::ani().titleOut();
    _lastTween = TweenerExtentions::SetCurve(Tween::AnchoredPosition(Place(), {0, Place().Height()}, curve.duration),
                                             curve, "y");
    _lastTween.OnDone([this] { Hide(); });
}
