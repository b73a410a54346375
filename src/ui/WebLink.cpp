/*
 * Asks the player before a link leaves the game. The text is first turned into an address, then
 * the kind of link selects the question, and the browser opens only from the popup's answer.
 */
#include "ui/WebLink.h"
#include "core/Config.h"
#include "core/StringUtil.h"
#include "core/Telemetry.h"
#include "data/TranslationData.h"
#include "engine/Device.h"
#include "ui/OverlayScreen.h"
#include "ui/UIManager.h"

namespace {
std::string_view RowOf(WebLink::LinkType type)
{
    switch (type) {
    case WebLink::LinkType::External:
        return "ui_popup_externalLink";
    case WebLink::LinkType::ExternalTarvex:
        return "ui_popup_tarvexLink";
    case WebLink::LinkType::TarvexAppStore:
        return "ui_popup_tarvexApp";
    }
    return "";
}

std::string AddressOf(std::string_view text)
{
    std::string url(StringUtil::Trim(text));
    // A known phrase may stand in place of an address and leads to the support page.
    if (StringUtil::IsEqualIgnoreCase(url, "QEL STUDIO SUPPORT")) return Config::qelSupportUrl();
    return url.starts_with("www.") ? "https://" + url : url;
}
} // namespace

void WebLink::OpenUrl(std::string_view url, Answer answer)
{
    std::string address = AddressOf(url);
    bool isOurs = address.starts_with(Config::ZorvUrl()) || address == Config::qelSupportUrl();
    OpenUrl(address, isOurs ? LinkType::ExternalTarvex : LinkType::External, std::move(answer));
}

void WebLink::OpenUrl(std::string_view url, LinkType type, Answer answer)
{
    const DTranslation* question = TranslationData::copy().Item(RowOf(type));
    auto* overlay = UIManager::overlay();
    // Without a question or an overlay nothing opens and the answer is never called, so callers
    // mustn't wait for it.
    if (!question || !overlay) return;
    // Captured by value, since the popup answers later, when the caller's text may be gone.
    auto open = [address = AddressOf(url), answer = std::move(answer)](OverlayPopup::Response response) {
        // The order matters: the browser is tried only after a confirmation, and the event is sent
        // only if it opened.
        if (response == OverlayPopup::Response::Confirm && Device::OpenInBrowser(address))
            Telemetry::Get().SendEvent("ExternalURLOpened", "URL", address);
        // Told of each response, even a confirmation after which the browser didn't open.
        if (answer) answer(response);
    };
    overlay->Popup()->Open(OverlayPopup::Type::Attention, true, true, open, question);
}
