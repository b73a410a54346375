/*
 * Turns result codes into popups on the overlay. HandleError sorts a code into maintenance, a
 * forced update, a connection problem or the rest, and the rest ends in ErrorNotHandled. Without
 * an overlay no popup is opened and the error passes silently.
 */
#include "ui/screens/BaseError.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/base/Device.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

static bool IsOnline()
{
    return Device::IsOnline(Config::ServerUrl());
}

void BaseError::HandleError(int errorCode)
{
    switch (errorCode) {
    case SERVER_UNDER_MAINTENANCE:
    case USER_BLOCKED:
        return ShowMaintenanceModeError(errorCode);
    case APP_NEEDS_UPDATING:
        return UIManager::Goto(UIManager::eState::updateRequired, true, true);
    // For these codes and the two below, the text depends on whether the device is online now: if
    // it is, the server gets the blame, otherwise the connection.
    case CALL_ERROR_NORESPONSE:
    case CALL_ERROR_NOTSURE:
    case FIRST_SESSION_INIT_REQUIRED:
        return ShowError(IsOnline() ? "error_serverFailedConnectDatabase" : "error_noConnection", errorCode);
    case CALL_ERROR_TIMEOUT:
    case CALL_ERROR_ABORTED:
        return ShowError(IsOnline() ? "error_serverTimedOut" : "error_noConnection", errorCode);
    case GOOGLE_PERMISSIONS_ERROR:
        return;
    default:
        return ErrorNotHandled(errorCode);
    }
}

void BaseError::ShowMaintenanceModeError(int errorCode)
{
    OverlayScreen* overlay = UIManager::overlay();
    if (!overlay) return;
    auto open = [&](std::string_view copyID, const OverlayPopup::Arguments& arguments) {
        overlay->Popup()->Open(OverlayPopup::Type::Attention, true, false, {}, UICopy::Row(copyID), arguments);
    };
    int64_t duration = Settings::maintenanceDuration();
    // A blocked user comes first, whatever the duration says. A duration of -1 means that none is
    // known, so the text shows the code instead of hours and minutes.
    if (errorCode == USER_BLOCKED)
        open("error_userBlocked", {std::to_string(errorCode)});
    else if (duration == -1)
        open("error_serverMaintenance", {std::to_string(errorCode)});
    else
        open("error_serverMaintenanceDuration", HoursAndMinutes(duration));
}

std::vector<std::string> BaseError::HoursAndMinutes(int64_t seconds)
{
    // Seconds are cut down to whole minutes: 5400 gives 90 and so "1" and "30", while 30 gives 0,
    // is raised to 1 and reads "0" and "1".
    const int64_t minutes = std::max<int64_t>(seconds / 60, 1);
    return {std::to_string(minutes / 60 % 24), std::to_string(minutes % 60)};
}

void BaseError::ErrorNotHandled(int errorCode)
{
    // HandleError shows an aborted call as a timeout, so that code is silent only for those who
    // call this directly.
    if (errorCode == REQUIRES_NEW_INIT || errorCode == CALL_ERROR_ABORTED || errorCode == CALL_ERROR_CALL_IN_PROGRESS)
        return;
    ShowError("error_unhandled", errorCode);
}

void BaseError::ShowError(std::string_view copyID, int errorCode)
{
    if (OverlayScreen* overlay = UIManager::overlay())
        overlay->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row(copyID), {std::to_string(errorCode)});
}
