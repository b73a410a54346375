/*
 * Wires the help page's buttons to other screens, web pages and the bug report, and hides those
 * that have nowhere to lead or that the player is too young for. Init connects everything once;
 * Open decides at each showing what is visible. A report goes from the button, through a web page
 * if one is configured, to SendReport, and the answer ends in a popup that may also take the
 * button away.
 */
#include "screens/settings/SettingsHelp.h"
#include "backend/Zorv.h"
#include "backend/ZorvSupport.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/WebLink.h"

namespace {
using eState = BaseScreen::eState;
}

void SettingsHelp::Init()
{
    // Looks the button up by its path and ties the handler to this page as listener.
    const auto bind = [this](const char* path, std::function<void()> call) {
        Get<GenericButton>(path)->OnClick.Add(*this, std::move(call));
    };
    _reportBugButton = Get("all/outside/report");
    bind("all/doors/help", [this] { OnHelpButtonPressed(); });
    bind("all/doors/credits", [this] { OnCreditsButtonPressed(); });
    bind("all/outside/report", [this] { OnReportBugButtonPressed(); });
    bind("all/outside/facebook", [] { WebLink::OpenUrl(::Config::facebookUrl()); });
    bind("all/outside/twitter", [] { WebLink::OpenUrl(::Config::qelTwitterUrl()); });
    bind("all/outside/site", [] { WebLink::OpenUrl(::Config::qelUrl()); });
    bind("all/outside/privacy", [] { WebLink::OpenPrivacyPolicy(); });
    bind("all/outside/terms",
         [] { WebLink::OpenUrl(::Config::GetTermsOfUseURL(), WebLink::LinkType::ExternalTarvex); });
}

void SettingsHelp::Open()
{
    const bool isAdult = Zorv::IsAdult();
    Get("all/doors/help")->SetActive(UIManager::Get(eState::helpCenter));
    Get("all/doors/credits")->SetActive(UIManager::Get(eState::credits));
    // The report needs a server address, because it is sent there and not just opened as a page.
    _reportBugButton->SetActive(isAdult && !::Config::ServerUrl().empty());
    Get("all/outside/facebook")->SetActive(isAdult && !::Config::facebookUrl().empty());
    Get("all/outside/twitter")->SetActive(isAdult && !::Config::qelTwitterUrl().empty());
    Get("all/outside/site")->SetActive(!::Config::qelUrl().empty());
    Get("all/outside/terms")->SetActive(!::Config::GetTermsOfUseURL().empty());
}

void SettingsHelp::OnHelpButtonPressed()
{
    // The flag is set before leaving, so that it already holds when the other screen takes over.
    SetOpenedExternalScreen(true);
    UIManager::Goto(eState::helpCenter);
}

void SettingsHelp::OnCreditsButtonPressed()
{
    SetOpenedExternalScreen(true);
    UIManager::Goto(eState::credits);
}

// Without a page for it the report is all there is.
void SettingsHelp::OnReportBugButtonPressed()
{
    if (::Config::qelReportBug().empty()) return SendReport();
    // The report follows only when the player confirms; any other response to the popup sends
    // nothing.
    WebLink::OpenUrl(::Config::qelReportBug(), WebLink::LinkType::ExternalTarvex,
                     [this](OverlayPopup::Response response) {
                         if (response == OverlayPopup::Response::Confirm) SendReport();
                     });
}

void SettingsHelp::SendReport()
{
    // The answer comes through a callback, which passes on only the error code.
    Zorv::Support().SendSupportCall("Settings Screen",
                                    [this](const DServerApi&, int error) { OnSendSupportMessage(error); });
}

void SettingsHelp::OnSendSupportMessage(int error)
{
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    if (error == SUCCESS) {
        popup.Open(OverlayPopup::Type::Info, UICopy::Row("ui_settings_reportBugSuccess"));
    } else {
        // This code means that too many reports were sent, so it gets a text of its own.
        const bool isTooMuch = error == CALL_SUPPORT_TOO_MUCH_INFORMATION;
        popup.Open(
            OverlayPopup::Type::Error,
            UICopy::Row(isTooMuch ? "ui_settings_reportBugError_sendCountExceeded" : "ui_settings_reportBugError"),
            {std::to_string(error)});
        // After other errors the button stays, so the player can try again. After a success or too
        // many reports it goes away.
        if (!isTooMuch) return;
    }
    // Lasts until the page is shown again, when Open decides anew.
    _reportBugButton->SetActive(false);
}
