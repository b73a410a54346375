#pragma once
#include "ui/screens/BaseCore.h"
#include <cstdint>
#include <string>
#include <vector>

// Tells the player what went wrong with the services.
class BaseError : public BaseCore {
public:
    // The answer to the result code of a call that failed. Screens answer codes of their own and leave the rest to
    // this.
    virtual void HandleError(int errorCode);
    void ShowMaintenanceModeError(int errorCode);
    void ErrorNotHandled(int errorCode);
    // For the texts about maintenance. Less than a minute counts as one.
    static std::vector<std::string> HoursAndMinutes(int64_t seconds);

private:
    void ShowError(std::string_view copyID, int errorCode);
};
