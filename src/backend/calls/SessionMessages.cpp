/*
 * Turns two events of Server into questions and screens. When the session was taken over,
 * AskWhoGoesOn and AskSoon take turns until the popup is free, and OnAnswer either lets the player
 * go on here or logs out. When a call was refused, OnRefused leads to the sign-in or the update,
 * but not during a game. Listen connects both.
 */
#include "backend/calls/SessionMessages.h"
#include "backend/Zorv.h"
#include "backend/calls/Server.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/TranslationData.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

namespace {
using eState = UIManager::eState;
constexpr double SecondsBetweenTries = 0.5;

void Logout()
{
    OverlayScreen& overlay = *UIManager::overlay();
    overlay.Spinner()->Open(true, true, TranslationData::copy().ui_settings_disconnectingSocialSpinner());
    // The error isn't looked at: the spinner closes and the sign-in follows however the log-out
    // ended.
    Zorv::Logout([](const DServerApi&, int) {
        UIManager::overlay()->Spinner()->Close();
        SessionMessages::GotoSignIn();
    });
}

// Declared early because AskSoon and AskWhoGoesOn refer to each other.
void AskWhoGoesOn();

void AskSoon()
{
    Delay(SecondsBetweenTries, AskWhoGoesOn);
}

void OnAnswer(OverlayPopup::Response response)
{
    using enum OverlayPopup::Response;
    // The server hears nothing yet, and the question comes again half a second later.
    if (response == Timeout) return AskSoon(); // another message came in between
    Server::AnswerTakenOver(response == Confirm);
    if (response == Confirm) return;
    // A game is quit first, and the log-out starts only when that has reported back.
    if (UIManager::InGameScreen())
        GameManager::Quit(false, [](bool) { Logout(); });
    else
        Logout();
}

// The question waits until other messages have been answered, and never replaces one.
void AskWhoGoesOn()
{
    OverlayScreen* overlay = UIManager::overlay();
    // There may be no overlay yet, so that is tried again as well.
    if (!overlay || overlay->Popup()->IsOpen()) return AskSoon();
    overlay->Spinner()->Close();
    using enum OverlayPopup::HandleType;
    overlay->Popup()->Open(OverlayPopup::Type::Attention, true, true, OnAnswer, OverlayPopup::ContentType::None, No, No,
                           TranslationData::alert().server_sessionActiveOnOtherDevice());
}

void TellToUpdate()
{
    static bool hasTold = false;
    OverlayScreen* overlay = UIManager::overlay();
    // The order matters: while there is no overlay the flag stays unset, so the one message of
    // this run isn't used up unseen.
    if (!overlay || std::exchange(hasTold, true)) return;
    const auto& texts = TranslationData::copy();
    using enum OverlayPopup::HandleType;
    overlay->Popup()->Open(OverlayPopup::Type::Attention, true, false, {}, OverlayPopup::ContentType::None, No, No,
                           std::string(texts.Ui_updateRequired_title()->copy()) + "\n" +
                               std::string(texts.Ui_updateRequired_info()->copy()));
}

void OnRefused(int error)
{
    // Nothing is postponed here: a refusal during a game is passed over.
    if (UIManager::InGameScreen()) return;
    if (error != APP_NEEDS_UPDATING)
        UIManager::Goto(eState::age, false);
    else if (UIManager::Get(eState::updateRequired) && !Platform::isEditor())
        UIManager::Goto(eState::updateRequired, false);
    else
        TellToUpdate();
}
} // namespace

void SessionMessages::Listen()
{
    // Static, so that a second call of Listen doesn't subscribe again.
    static const EventToken takenOver = Server::SessionTakenOver.Add(AskWhoGoesOn),
                            refused = Server::Refused.Add(OnRefused);
}

void SessionMessages::GotoSignIn()
{
    if (UIManager::Get(eState::age)) return UIManager::Goto(eState::age);
    CachedPrefs::Delete("name"); // who plays without an account is called as at the first start
    UIManager::Goto(eState::home);
}
