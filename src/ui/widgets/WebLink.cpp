/*
 * Turns the text of a link into an address, asks the player in the overlay's popup and opens the
 * browser after a yes. AddressOf is the one place that resolves texts; opening and
 * WithoutDeadLinks both use it, so they agree on what leads somewhere. The short OpenUrl picks the
 * question by the host and hands over to the long one, which turns down unsuitable addresses.
 */
#include "ui/widgets/WebLink.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Device.h"
#include "engine/base/Log.h"
#include "engine/base/WebAddress.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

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

// Whether a link has the words of that row, which may itself be written as a link.
bool IsNamed(std::string_view link, const DTranslation& row)
{
    for (std::string_view name : {row.copy(), row.en}) {
        // Cuts "<style=Link>Terms</style>" down to "Terms": first the leading tag goes, then the
        // comparison stops at the next "<". A name without tags stays whole.
        if (name.starts_with('<')) name.remove_prefix(name.find('>') + 1);
        if (StringUtil::IsEqualIgnoreCase(link, name.substr(0, name.find('<')))) return true;
    }
    return false;
}
} // namespace

// Texts name some pages by words. Most mean the support, whose name each language writes differently.
std::string WebLink::AddressOf(std::string_view text)
{
    std::string url(StringUtil::Trim(text));
    // With the scheme in front, such a text passes the next test as a full address.
    if (url.starts_with("www.")) url = "https://" + url;
    if (url.find("://") != url.npos) return url;
    if (IsNamed(url, *TranslationData::copy().ui_createprofile_privacy())) return Config::GetPrivacyPolicyURL();
    if (IsNamed(url, *TranslationData::copy().ui_createprofile_terms())) return Config::GetTermsOfUseURL();
    // Takes every text that is neither an address nor one of the two labels. The result is
    // therefore empty only if the configured page is.
    return Config::qelSupportUrl();
}

void WebLink::OpenUrl(std::string_view url, Answer answer)
{
    std::string address = AddressOf(url), host = WebAddress(address).host;
    const std::string* ours[] = {&Config::ZorvUrl(), &Config::qelUrl(), &Config::qelSupportUrl()};
    // Only the hosts are compared, so every page of these sites counts, whatever its path.
    bool isOurs = std::ranges::any_of(ours, [&](const std::string* page) { return host == WebAddress(*page).host; });
    OpenUrl(address, isOurs ? LinkType::ExternalTarvex : LinkType::External, std::move(answer));
}

void WebLink::OpenUrl(std::string_view url, LinkType type, Answer answer)
{
    const DTranslation* question = TranslationData::copy().Item(RowOf(type));
    auto* overlay = UIManager::overlay();
    std::string address = AddressOf(url);
    if (address.empty()) return;
    const WebAddress page(address);
    // A store address passes only when the caller announces it as one; under the other types it is
    // refused like any non-web address.
    if (!page.isWeb && !(page.isStore && type == LinkType::TarvexAppStore))
        return Log::Warning("This is no web address: " + address);
    if (!question || !overlay) return;
    // Holds its own address and answer, since the popup may respond after this function has
    // returned. The event is sent only if the browser really opened, but the answer hears of every
    // response.
    auto open = [address, answer = std::move(answer)](OverlayPopup::Response response) {
        if (response == OverlayPopup::Response::Confirm && Device::OpenInBrowser(address))
            Telemetry::Get().SendEvent("ExternalURLOpened", "URL", address);
        if (answer) answer(response);
    };
    overlay->Popup()->Open(OverlayPopup::Type::Attention, true, true, open, question);
}

// Without a page of its own the game tells it itself.
void WebLink::OpenPrivacyPolicy(Answer answer)
{
    // Wraps the caller's answer, so that the achievement counts in both ways of showing the policy
    // below.
    const auto read = [answer = std::move(answer)](OverlayPopup::Response response) {
        if (response == OverlayPopup::Response::Confirm)
            GameData::achievements().a_clickPrivacyPolicy()->IncrementAchievement();
        if (answer) answer(response);
    };
    const std::string page = Config::GetPrivacyPolicyURL();
    if (!page.empty()) return OpenUrl(page, LinkType::ExternalTarvex, read);
    if (auto* overlay = UIManager::overlay())
        overlay->Popup()->Open(OverlayPopup::Type::Attention, read, TranslationData::extra().account_privacy());
}

std::string WebLink::WithoutDeadLinks(std::string text)
{
    constexpr std::string_view begin = "<style=Link>", end = "</style>";
    for (std::size_t at = text.find(begin); at != text.npos; at = text.find(begin, at + 1)) {
        const std::size_t label = at + begin.size(), last = text.find(end, label);
        // A tag that is never closed stays as it is, and so does a link whose label resolves to an
        // address.
        if (last == text.npos || !AddressOf(text.substr(label, last - label)).empty()) continue;
        // The closing tag goes first; erasing the opening one before it would shift the position
        // in last.
        text.erase(last, end.size()).erase(at, begin.size());
    }
    return text;
}
