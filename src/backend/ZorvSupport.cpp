#include "backend/ZorvSupport.h"
#include "backend/SupportReport.h"
#include "backend/Zorv.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "data/GameData.h"

void ZorvSupport::SendSupportCall(const std::string& message, DServerApi::delegateLoaded callback)
{
    const DServerApi& call = *GameData::serverApi().Support();
    if (!Settings::canSendSupportCall()) {
        if (callback) callback(call, CALL_SUPPORT_TOO_MUCH_INFORMATION);
        return;
    }
    call.Call(
        [callback](const DServerApi& item, int error) {
            if (error == CALL_SUPPORT_TOO_MUCH_INFORMATION)
                Settings::SetLastSupportCallExceededDate(NetworkTime::UtcNow());
            if (callback) callback(item, error);
        },
        Json::List{SupportReport::Write(), message.empty() ? "<No message provided>" : message, Zorv::DisplayName()});
}
