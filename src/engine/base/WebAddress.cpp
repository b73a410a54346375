/*
 * Lets curl take the address apart and keeps the parts in lower case, so that callers compare them
 * directly. An address that curl refuses keeps the defaults, apart from isStore.
 */
#include "engine/base/WebAddress.h"
#include <algorithm>
#include <arpa/inet.h>
#include <cstdlib>
#include <curl/curl.h>
#include <memory>
#include <string_view>

namespace {
std::string Part(CURLU* address, CURLUPart which)
{
    char* text = nullptr;
    // Asks for the scheme's usual port when none is given: 443 for https.
    if (curl_url_get(address, which, &text, CURLU_DEFAULT_PORT) != CURLUE_OK) return {};
    std::string part(text);
    curl_free(text);
    // Only A to Z change, whatever the locale: 0x41 becomes 0x61.
    for (char& letter : part)
        if (letter >= 'A' && letter <= 'Z') letter |= 0x20;
    return part;
}
} // namespace

WebAddress::WebAddress(const std::string& text)
{
    constexpr std::string_view stores[] = {"market://", "amzn://", "itms-apps://"};
    // Decided before parsing, as curl may refuse these schemes and end the constructor early.
    isStore = std::ranges::any_of(stores, [&](std::string_view store) { return text.starts_with(store); });
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> address(curl_url(), curl_url_cleanup);
    if (curl_url_set(address.get(), CURLUPART_URL, text.c_str(), CURLU_DISALLOW_USER) != CURLUE_OK) return;
    std::string scheme = Part(address.get(), CURLUPART_SCHEME);
    isWeb = scheme == "http" || scheme == "https";
    isEncrypted = scheme == "https";
    host = Part(address.get(), CURLUPART_HOST);
    port = std::atoi(Part(address.get(), CURLUPART_PORT).c_str());
}

bool WebAddress::IsOnThisMachine() const
{
    in_addr number;
    bool isLoopback = inet_pton(AF_INET, host.c_str(), &number) == 1 && ntohl(number.s_addr) >> 24 == 127;
    return isLoopback || host == "[::1]" || host == "localhost" || host.ends_with(".localhost");
}
