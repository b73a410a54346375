/*
 * Watches for an online match that ends on the home screen with no sign of a reason. Look arms
 * while the match is shown, starts a clock at home, and disarms when leaving was asked for, a
 * popup is open, or the finding is told.
 */
#include "app/random/LeavingCheck.h"
#include "app/random/Findings.h"
#include "core/settings/Config.h"
#include "engine/base/Clock.h"
#include "match/GameManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void LeavingCheck::Look()
{
    constexpr double longest = 15; // seconds until the reason is there
    if (!UIManager::current) return;
    const bool isHome = UIManager::current->State() == BaseScreen::eState::home;
    if (!isHome) {
        _isPlaying = Config::SetupIsOnline() && GameManager::game() && GameManager::hasStarted &&
                     !GameManager::hasEnded && UIManager::current->State() == BaseScreen::eState::game;
        _outSince = -1;
        return;
    }
    if (!_isPlaying) return;
    // Set at the first look at home, so a popup that opens 10 seconds later is still in time.
    if (_outSince < 0) _outSince = Clock::Unscaled();
    if (_hasAsked || UIManager::overlay()->Popup()->isOpen())
        _isPlaying = _hasAsked = false;
    else if (Clock::Unscaled() - _outSince > longest)
        _findings.Tell("out of the match without a word"), _isPlaying = false;
}
