/*
 * Carries requests to the Android plugin by class and method name and turns its answers into C++
 * values. Plain questions go through Call, which returns the answer; popups go through Ask, which
 * hands a numbered response to a callback. Where a text or flag is expected and none comes, a
 * default takes its place. The launch intent arrives as JSON text, and GetLaunchType then tells
 * from its parts what opened the game.
 */
#include "platform/android/ZorvNativeAndroid.h"
#include "core/values/DictionaryUtil.h"
#include "platform/services/AndroidPlugin.h"

namespace {
// Class is one of the classes nested in ZorvNativeAndroid; its ClassName picks the receiver in the
// plugin.
template <class Class> Json Call(std::string_view method, const Json::List& arguments = {})
{
    return AndroidPlugin::Get().Call(Class::ClassName, method, arguments, nullptr);
}

template <class Response>
void Ask(std::string_view method, const Json::List& arguments, std::function<void(Response)> callback)
{
    const AndroidPlugin::PopupCallback answered = [callback = std::move(callback)](int responseID) {
        // The number is cast without a check, so -1 becomes DialogResponse::Negative or
        // RateUsResponse::No, and a number outside the enum arrives as it is. An empty callback is
        // allowed.
        if (callback) callback(Response(responseID));
    };
    AndroidPlugin::Get().Call(ZorvNativeAndroid::Popup::ClassName, method, arguments, &answered);
}
} // namespace

bool ZorvNativeAndroid::Notification::AreNotificationsEnabled()
{
    return Call<Notification>("AreNotificationsEnabled").To<bool>().value_or(false);
}

void ZorvNativeAndroid::Popup::ShowAlert(const std::string& title, const std::string& message, const std::string& ok,
                                         std::function<void()> callback)
{
    // Response must be named here, as it can't be deduced from a lambda. One button leaves nothing
    // to tell apart, so the number is dropped.
    Ask<int>("ShowAlert", {title, message, ok}, [callback = std::move(callback)](int) {
        if (callback) callback();
    });
}

void ZorvNativeAndroid::Popup::ShowDialog(const std::string& title, const std::string& message,
                                          const std::string& positive, const std::string& negative,
                                          std::function<void(DialogResponse)> callback)
{
    Ask("ShowDialog", {title, message, positive, negative}, std::move(callback));
}

void ZorvNativeAndroid::Popup::ShowRateUs(const std::string& title, const std::string& message, const std::string& url,
                                          const std::string& yes, const std::string& later, const std::string& no,
                                          std::function<void(RateUsResponse)> callback)
{
    Ask("ShowRateUs", {title, message, url, yes, later, no}, std::move(callback));
}

std::string ZorvNativeAndroid::Utility::GetDeviceID()
{
    return Call<Utility>("GetDeviceID").To<std::string>().value_or("");
}

void ZorvNativeAndroid::Utility::SendMail(const std::string& subject, const std::string& caption,
                                          const std::string& message, const std::string& recipient)
{
    Call<Utility>("SendMail", {subject, caption, message, recipient});
}

void ZorvNativeAndroid::Utility::ShareMessage(const std::string& message)
{
    Call<Utility>("ShareMessage", {message});
}

void ZorvNativeAndroid::Utility::OpenSettings()
{
    Call<Utility>("OpenSettings");
}

std::optional<ZorvNativeAndroid::Utility::IntentInfo> ZorvNativeAndroid::Utility::GetLaunchIntent()
{
    const std::string text = Call<Utility>("GetLaunchIntent").To<std::string>().value_or("");
    if (text.empty()) return {};
    const Json intent = Json::Read(text);
    const auto read = [&intent](std::string_view key) { return DictionaryUtil::Get<std::string>(intent, key); };
    IntentInfo info{
        read("action"), read("data"), read("scheme"), DictionaryUtil::GetArray<std::string>(intent, "categories"), {}};
    // Without an object under this key extras stays empty, and GetLaunchType then looks for no
    // notification.
    if (const Json* extras = DictionaryUtil::GetObject(intent, "extras")) info.extras = *extras;
    return info;
}

ZorvNativeAndroid::Utility::IntentInfo::LaunchType ZorvNativeAndroid::Utility::IntentInfo::GetLaunchType() const
{
    using enum LaunchType;
    // The order decides when several signs are there: a link with an address wins over the extras,
    // and notificationId over google.sent_time. VIEW with empty data goes on to the extras, so
    // with google.sent_time alone in them it counts as PushNotification.
    if (action == "android.intent.action.VIEW" && !data.empty()) return Deeplink;
    if (!extras) return Normal;
    if (extras->Find("notificationId")) return LocalNotification;
    return extras->Find("google.sent_time") ? PushNotification : Normal;
}
