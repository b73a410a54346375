#pragma once
#include "ui/screens/OverlayPopup.h"
#include <string>

// Opens a page in the player's browser, after a question. Only http and https addresses are opened, and
// this game in the store of its platform.
class WebLink {
public:
    enum class LinkType { External = 0, ExternalTarvex = 1, TarvexAppStore = 2 }; // how it is announced
    using Answer = std::function<void(OverlayPopup::Response)>;

    static void OpenUrl(std::string_view url, Answer answer = {}); // or the known label of a page
    static std::string AddressOf(std::string_view url);
    static void OpenUrl(std::string_view url, LinkType type, Answer answer = {});
    static void OpenPrivacyPolicy(Answer answer = {}); // who reads it earns an achievement
    // The text, in which only what has an address still looks like a link.
    static std::string WithoutDeadLinks(std::string text);
};
