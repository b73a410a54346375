#pragma once
#include <optional>
#include <string>
#include <string_view>

// Asks a server one question in one packet, over IPv4, and waits for the answer: call it in the background. None when
// there is no answer in time.
std::optional<std::string> AskUdp(const std::string& host, int port, std::string_view question, double seconds = 3);
