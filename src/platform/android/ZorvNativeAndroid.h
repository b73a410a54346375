/*
 * Groups the calls by the plugin class that answers them, and each group's ClassName tells where
 * its calls go. Popups answer through callbacks with numbered responses, the others by return
 * value or not at all. Class names and numbers are shared with the plugin, so they must change on
 * both sides together.
 */
#pragma once
#include "engine/base/Json.h"
#include <functional>
#include <optional>
#include <string>

// What the game's own plugin does on Android: native questions, sharing, and with what the game was opened.
class ZorvNativeAndroid {
public:
    static constexpr std::string_view PackageName = "com.qel.zorvnative";

    class Notification {
    public:
        static constexpr std::string_view ClassName = "com.qel.zorvnative.NotificationManager";
        static bool AreNotificationsEnabled();
    };

    class Popup {
    public:
        static constexpr std::string_view ClassName = "com.qel.zorvnative.PopupManager";
        // The plugin's number is cast straight to this enum, as it is to the next one, so the
        // values must match what the plugin sends.
        enum class DialogResponse { Negative = -1, Neutral = 0, Positive = 1 };
        enum class RateUsResponse { No = -1, Later = 0, Yes = 1, Unknown = 2 };

        // The callback can be left out; when given, it learns only that the alert was answered.
        static void ShowAlert(const std::string& title, const std::string& message, const std::string& ok,
                              std::function<void()> callback = {});
        static void ShowDialog(const std::string& title, const std::string& message, const std::string& positive,
                               const std::string& negative, std::function<void(DialogResponse)> callback);
        static void ShowRateUs(const std::string& title, const std::string& message, const std::string& url,
                               const std::string& yes, const std::string& later, const std::string& no,
                               std::function<void(RateUsResponse)> callback);
    };

    class Utility {
    public:
        static constexpr std::string_view ClassName = "com.qel.zorvnative.UtilityManager";

        // With what the game was opened.
        struct IntentInfo {
            enum class LaunchType { Normal = 0, LocalNotification = 1, PushNotification = 2, Deeplink = 3 };
            std::string action, data, scheme; // the data of a link are its address
            std::vector<std::string> categories;
            // Empty when the intent had no extras object; then only a link makes the launch
            // anything but Normal.
            std::optional<Json> extras;
            LaunchType GetLaunchType() const;
        };

        // Empty when the plugin gives no text.
        static std::string GetDeviceID();
        static void SendMail(const std::string& subject, const std::string& caption, const std::string& message,
                             const std::string& recipient);
        static void ShareMessage(const std::string& message);
        // None when the plugin gives no text or an empty one.
        static std::optional<IntentInfo> GetLaunchIntent();
        static void OpenSettings();
    };
};
