#pragma once
#include "backend/ZorvModule.h"
#include "data/DServerApi.h"

// Reports a problem to the makers, with what they need to know of the program, the machine and the settings.
class ZorvSupport final : public ZorvModule {
public:
    // An hour has to pass after a report that was one too many: until then it fails at once.
    void SendSupportCall(const std::string& message, DServerApi::delegateLoaded callback);
};
