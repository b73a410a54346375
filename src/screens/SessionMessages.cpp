/*
 * Tells the player what becomes of the session, the account and a match that the server refuses,
 * and leads to the sign-in where that is needed. Listen ties the handlers to events of the server,
 * the account and the match session. Two matters may have to wait and are looked at again every
 * half second: the question which device goes on, while another popup is open, and the end of a
 * session, while a match is played. Logging out and an ended session both lead to GotoSignIn.
 */
#include "screens/SessionMessages.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/calls/Server.h"
#include "backend/inventory/ZorvCustomization.h"
#include "backend/matches/GameSession.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/TranslationData.h"
#include "engine/base/Log.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "store/StoreHost.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

namespace {
using eState = UIManager::eState;
constexpr double secondsBetweenTries = 0.5, secondsBeforeAge = 0.25;

void ShowError(const DTranslation* text, const OverlayPopup::Arguments& arguments)
{
    if (OverlayScreen* overlay = UIManager::overlay())
        overlay->Popup()->Open(OverlayPopup::Type::Error, text, arguments);
}

// Whoever is led to the sign-in needn't read over it that this or that has failed.
void CloseErrors()
{
    OverlayScreen* overlay = UIManager::overlay();
    if (overlay && overlay->Popup()->IsOpen() && overlay->Popup()->CurrentType() == OverlayPopup::Type::Error)
        overlay->Popup()->Close();
}

// During a match this does nothing and isn't tried again, unlike OnSessionEnded. Otherwise an
// outdated app leads to its own screen and every other code to the age screen.
void OnRefused(int error)
{
    if (UIManager::InGameScreen()) return;
    CloseErrors();
    UIManager::Goto(error == APP_NEEDS_UPDATING ? eState::updateRequired : eState::age, false);
}

void OnAgeMissing()
{
    Delay(secondsBeforeAge, [] { UIManager::Goto(eState::age, false); });
}

// Who plays a match finishes it first.
void OnSessionEnded()
{
    if (UIManager::current && UIManager::current->State() == eState::loading) return; // which leads there by itself
    // Each try begins from the top, so a player who is logged in again by the end of the match
    // isn't sent to the sign-in.
    if (UIManager::InGameScreen()) return void(Delay(secondsBetweenTries, OnSessionEnded));
    if (!Zorv::IsLoggedIn()) SessionMessages::GotoSignIn();
}

// It was chosen on another device. Whoever plays a match reads it in what comes next.
void OnLanguageCame()
{
    if (UIManager::current && !UIManager::InGameScreen()) UIManager::current->CheckTexts();
}

void OnScreenEntered(BaseScreen& screen)
{
    // Another screen than the current one leaves the flag as it is. The current one sets it if it
    // is the age screen and clears it if not.
    if (&screen == UIManager::current.Get()) Zorv::isAgeBeingAsked = screen.State() == eState::age;
}

void Logout()
{
    OverlayScreen& overlay = *UIManager::overlay();
    overlay.Spinner()->Open(true, true, TranslationData::copy().ui_settings_disconnectingSocialSpinner());
    // The error isn't looked at: once the answer is there, the spinner closes and the sign-in
    // follows, even if the server couldn't log out.
    Zorv::Logout([](const DServerApi&, int) {
        UIManager::overlay()->Spinner()->Close();
        SessionMessages::GotoSignIn();
    });
}

// Declared ahead, because AskSoon and AskWhoGoesOn call each other.
void AskWhoGoesOn();

void AskSoon()
{
    Delay(secondsBetweenTries, AskWhoGoesOn);
}

// Confirm keeps the player on this device, Timeout puts the question again, and any other answer
// logs out here.
void OnAnswer(OverlayPopup::Response response)
{
    using enum OverlayPopup::Response;
    if (response == Timeout) return AskSoon(); // another message came in between
    // The server hears of either choice before a log-out begins. Its answer may have brought
    // another account state, so the gems and the store are shown afresh.
    Server::AnswerTakenOver(response == Confirm, [](const DServerApi&, int) {
        StoreHost::Get().ShowGems(Zorv::User().Info().Gems());
        StoreHost::Get().RefreshStoreScreen();
    });
    if (response == Confirm) return;
    CloseErrors();
    // A match is quit first, and the log-out waits in its callback, so that the session isn't gone
    // while the match is still being left.
    if (UIManager::InGameScreen())
        GameManager::Quit(false, [](bool) { Logout(); });
    else
        Logout();
}

// The question waits until other messages have been answered, and never replaces one.
void AskWhoGoesOn()
{
    OverlayScreen* overlay = UIManager::overlay();
    // An open popup or a missing overlay only puts the question off by half a second, as often as
    // necessary.
    if (!overlay || overlay->Popup()->IsOpen()) return AskSoon();
    overlay->Spinner()->Close();
    using enum OverlayPopup::HandleType;
    overlay->Popup()->Open(OverlayPopup::Type::Attention, true, true, OnAnswer, OverlayPopup::ContentType::None, No, No,
                           TranslationData::alert().server_sessionActiveOnOtherDevice());
}

void OnAccountStep()
{
    if (OverlayScreen* overlay = UIManager::overlay())
        overlay->Spinner()->Open(false, true, TranslationData::copy().ui_settings_spinner_processing());
}

// Closes the spinner that OnAccountStep opened, after success as well as failure, so it has to
// come before the return below.
void OnAccountStepDone(int error)
{
    if (OverlayScreen* overlay = UIManager::overlay()) overlay->Spinner()->Close();
    if (error == SUCCESS || !UIManager::current) return;
    UIManager::current->HandleError(error);
    // Only a failed step closes the open tray; after a success it stays.
    if (OverlayScreen* overlay = UIManager::overlay(); overlay && overlay->CurrentTray() != BaseTray::eTray::none)
        overlay->CloseTray(overlay->CurrentTray());
}

void OnLooksNotSaved(int error)
{
    ShowError(TranslationData::error().customization_generic(), {std::to_string(error)});
}

void OnMatchWithoutRecord(int error)
{
    ShowError(UICopy::Row("popup_onlineServerErrorCreate"), {std::to_string(error)});
}

// Chooses one text for a match that couldn't start. The exact codes come first, then a ban or
// suspension, and at last it depends on whether the player is the host.
void OnMatchRefused(int error, bool isHost)
{
    struct Message {
        const char* key;
        // False for texts that are shown without the error's number.
        bool hasCode = true;
    };
    auto find = [&]() -> Message {
        switch (error) {
        case OTHER_RANK_TOO_LOW:
        case OTHER_RANK_TOO_HIGH:
            return {"popup_gameCanceled_otherRankRequirement"};
        case OTHER_UNEXPECTED_DROPOUT_1:
        case OTHER_UNEXPECTED_DROPOUT_2:
            return {"popup_gameCanceled_otherUnexpectedDropout"};
        case OTHER_DUPLICATED_USER_DETECTED_1:
        case OTHER_DUPLICATED_USED_DETECTED_2:
            return {"popup_gameCanceled_otherDuplicatedUser"};
        case HOST_REMOVED_FROM_GAME:
            // The same code reads differently on the two sides: the host is told of an invalid
            // game, the others that the host was removed.
            return {isHost ? "error_invalidGame" : "popup_gameHostRemovedFromGame"};
        case HOST_CHANGED_DURING_STARTUP:
            return {"popup_gameHostChangedDuringStartup"};
        case AUTOMATCH_PLAYER_NOT_IN_GAME:
            return {"popup_automatchPlayerNotInGame", false};
        case NOT_ENOGUH_HUMAN_PLAYERS:
            return {"popup_gameNotEnoughHumanPlayers", false};
        case FAILED_TO_READY:
            return {"popup_gamePlayerNotConfirmed", false};
        case OTHER_SUSPECTER_COLLUDER:
            return {"popup_gameCanceled_otherSuspectedColluder"};
        case OTHER_BLOCKED_USER_1:
        case OTHER_BLOCKED_USER_2:
            return {"popup_gameCanceled_otherBlockedUser"};
        case OTHER_CHEATER_SUSPECTED:
            return {"popup_gameCanceled_otherSuspectedCheater"};
        }
        // Reached only by codes without a case above, since each of those returns.
        if (ZorvErrorCodeUtil::IsBanned(error)) return {"error_userBanned"};
        if (ZorvErrorCodeUtil::IsSuspended(error)) return {"error_userSuspended"};
        // What is left tells the host of an invalid game, with the number, and the others that the
        // host left, without it.
        if (isHost) return {"error_invalidGame"};
        return {"popup_gameHostLeftBeforeStart", false};
    };
    const Message message = find();
    UIManager::overlay()->Popup()->Close(); // also a question about that match
    ShowError(UICopy::Row(message.key),
              message.hasCode ? OverlayPopup::Arguments{std::to_string(error)} : OverlayPopup::Arguments{});
}
} // namespace

void SessionMessages::Listen()
{
    // Static, so the tokens last as long as the program and a second call adds nothing. The order
    // of the entries matters where a comment says so.
    static const EventToken tokens[] = {
        Server::SessionTakenOver.Add(AskWhoGoesOn),
        Server::Refused.Add(OnRefused),
        Zorv::LanguageCame.Add(OnLanguageCame), // before the screens hear of the rest
        Zorv::AgeMissing.Add(OnAgeMissing),
        Zorv::SessionEnded.Add(OnSessionEnded),
        BaseScreen::NotifyScreenEntered.Add(OnScreenEntered),
        ZorvUserAccount::StepSent.Add(OnAccountStep),
        ZorvUserAccount::StepAnswered.Add(OnAccountStepDone),
        ZorvCustomization::NotSaved.Add(OnLooksNotSaved),
        GameSession::WithoutRecord.Add(OnMatchWithoutRecord),
        GameSession::Refused.Add(OnMatchRefused),
        GameSession::LoggedOut.Add(SessionMessages::GotoSignIn),
    };
}

void SessionMessages::GotoSignIn()
{
    CachedPrefs::Delete("name"); // who plays without an account is called as at the first start
    UIManager::Goto(eState::age);
}

void SessionMessages::TellFailure(int error, bool isForOthers)
{
    // With isForOthers false, an unreachable server is only noted in the log. With true, the error
    // becomes a timeout and goes on to the screen like any other.
    if (ZorvErrorCodeUtil::IsOffline(error)) {
        if (!isForOthers) return Log::Warning("The server can't be reached");
        error = CALL_ERROR_TIMEOUT; // whatever the call waited for
    }
    // During a match, or without a current screen, the failure isn't shown and isn't kept for
    // later.
    if (error != SUCCESS && UIManager::current && !UIManager::InGameScreen()) UIManager::current->HandleError(error);
}
