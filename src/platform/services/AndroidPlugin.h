#pragma once
#include "engine/base/Json.h"
#include "platform/services/OutsideService.h"
#include <functional>

// The bridge to the Java classes of the Android edition.
class AndroidPlugin : public OutsideService<AndroidPlugin> {
public:
    using PopupCallback = std::function<void(int responseID)>;
    static constexpr std::string_view popupCallbackName = "com.qel.zorvnative.PopupCallback"; // its Java interface

    // Of a static method; null where it returns nothing. What fails there is thrown. Popups get an object to answer.
    virtual Json Call(std::string_view className, std::string_view method, const Json::List& arguments,
                      const PopupCallback* answered)
    {
        return {};
    }
};
