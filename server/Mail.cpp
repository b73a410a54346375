/*
 * Turns a subject and a text into a letter with its headers and sends it by SMTP through libcurl,
 * or, when the settings name no mail server, writes it to a file in the outbox folder. Delivery is
 * posted to _thread, so Send returns without knowing the outcome, and a failure shows only in the
 * log.
 */
#include "server/Mail.h"
#include "engine/base/Crypto.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "engine/base/SecureRandom.h"
#include "server/Services.h"
#include <algorithm>
#include <cstring>
#include <curl/curl.h>
#include <filesystem>
#include <fmt/format.h>
#include <memory>

namespace {
constexpr long patience = 30;

// libcurl calls this until it returns 0, which is the end of the letter; rest shrinks by each part
// handed over.
std::size_t Read(char* to, std::size_t size, std::size_t count, void* rest)
{
    auto& text = *static_cast<std::string_view*>(rest);
    std::size_t part = std::min(size * count, text.size());
    std::memcpy(to, text.data(), part);
    text.remove_prefix(part);
    return part;
}

// A header line holds nothing but ASCII, in words of at most 75 signs.
std::string HeaderText(std::string_view text)
{
    if (std::ranges::all_of(text, [](char sign) { return sign >= ' ' && sign <= '~'; })) return std::string(text);
    // 45 bytes become 60 signs of Base64, and with the 10 signs before and 2 after them a word has
    // 72, below the 75.
    constexpr std::size_t longest = 45;
    std::string words;
    while (!text.empty()) {
        std::size_t length = std::min(longest, text.size());
        while (length < text.size() && (text[length] & 0xC0) == 0x80) --length; // not within a letter
        // The space after the line break marks the same header going on; readers drop it between
        // two such words.
        words += (words.empty() ? "=?UTF-8?B?" : "\r\n =?UTF-8?B?") + Crypto::ToBase64(text.substr(0, length)) + "?=";
        text.remove_prefix(length);
    }
    return words;
}

void Deliver(const std::string& server, const std::string& user, const std::string& password, const std::string& from,
             const std::string& to, const std::string& letter)
{
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> line(curl_easy_init(), curl_easy_cleanup);
    // The list must live until the transfer ends, as libcurl doesn't copy it.
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> receivers(curl_slist_append(nullptr, to.c_str()),
                                                                          curl_slist_free_all);
    std::string_view rest = letter;
    curl_easy_setopt(line.get(), CURLOPT_URL, server.c_str());
    curl_easy_setopt(line.get(), CURLOPT_PROTOCOLS_STR, "smtp,smtps");
    if (!user.empty()) {
        curl_easy_setopt(line.get(), CURLOPT_USERNAME, user.c_str());
        curl_easy_setopt(line.get(), CURLOPT_PASSWORD, password.c_str());
        // With smtps: the line is encrypted from the start; with smtp: it has to switch to TLS
        // first, or the transfer fails before the password is sent.
        if (server.starts_with("smtp:")) curl_easy_setopt(line.get(), CURLOPT_USE_SSL, long(CURLUSESSL_ALL));
    }
    curl_easy_setopt(line.get(), CURLOPT_MAIL_FROM, from.c_str());
    curl_easy_setopt(line.get(), CURLOPT_MAIL_RCPT, receivers.get());
    curl_easy_setopt(line.get(), CURLOPT_READFUNCTION, Read);
    curl_easy_setopt(line.get(), CURLOPT_READDATA, &rest);
    curl_easy_setopt(line.get(), CURLOPT_UPLOAD, 1L);
    curl_easy_setopt(line.get(), CURLOPT_TIMEOUT, patience);
    if (CURLcode end = curl_easy_perform(line.get()); end != CURLE_OK)
        Log::Error(fmt::format("A letter couldn't be sent: {}", curl_easy_strerror(end)));
}
} // namespace

std::optional<std::string> Mail::Send(const std::string& to, const std::string& subject, const std::string& text)
{
    const Json& settings = _services.content["server"]["mail"];
    const std::string server = Text(settings["server"]), from = Text(settings["from"]);
    const std::string letter = fmt::format("From: {}\r\nTo: {}\r\nSubject: {}\r\nMIME-Version: 1.0\r\n"
                                           "Content-Type: text/plain; charset=utf-8\r\n"
                                           "Content-Transfer-Encoding: 8bit\r\n\r\n{}\r\n",
                                           from, to, HeaderText(subject), text);
    if (!server.empty()) {
        // Copies of all texts go along, since the parameters may be gone when this runs.
        _thread.Post([=, user = Text(settings["user"]), password = Text(settings["password"])] {
            Deliver(server, user, password, from, to, letter);
        });
        return {};
    }
    const std::string folder = _services.folder + "/outbox";
    std::filesystem::create_directories(folder);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
    uint32_t number;
    // Letters written in the same moment would share a name without the random part; 255 becomes
    // 000000ff.
    SecureRandom::Fill({reinterpret_cast<uint8_t*>(&number), sizeof number});
    const std::string file = fmt::format("{}/{}-{:08x}.txt", folder, Services::Now(), number);
    SafeFile::Write(file, letter);
    return file;
}
