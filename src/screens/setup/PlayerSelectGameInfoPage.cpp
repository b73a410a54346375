/*
 * Fades a page in or out and lets it take input only while it is the one faded in.
 */
#include "screens/setup/PlayerSelectGameInfoPage.h"
#include "core/objects/GameObjectUtil.h"
#include "engine/canvas/Group.h"

void PlayerSelectGameInfoPage::Init()
{
    Self().SetActive(true);
    canvasGroup = GameObjectUtil::GetOrAdd<Group>(Self());
    Animate(false, true);
}

void PlayerSelectGameInfoPage::Animate(bool fadeIn, bool instant)
{
    constexpr double seconds = 0.3, delay = 0.15; // the former page goes first
    // Init needs the instant way past this test: isFadedIn is already false, yet alpha and input
    // must still be set.
    if (fadeIn == isFadedIn && !instant) return;
    isFadedIn = fadeIn;
    fadeTween.Kill();
    canvasGroup->SetInteractable(fadeIn);
    canvasGroup->SetBlocksInput(fadeIn);
    if (instant)
        canvasGroup->SetAlpha(fadeIn ? 1 : 0);
    else
        fadeTween = Tween::Alpha(*canvasGroup, fadeIn ? 1 : 0, seconds).SetDelay(fadeIn ? delay : 0);
}
