/*
 * Turns the number from a sign-in into a result with a typed error code, and that result into one
 * line of text.
 */
#include "platform/services/AppleIDBridge.h"
#include <fmt/format.h>

// Codes 0 to 5 map directly. Code 7 gives errorCode Unknown, while nativeErrorCode keeps the 7.
AppleIDResultInfo::AppleIDResultInfo(int code, std::string message)
    : success(code == 0), nativeErrorCode(code), nativeErrorMessage(std::move(message)),
      errorCode(code >= 0 && code <= int(AppleIDErrorCode::MarshalError) ? AppleIDErrorCode(code)
                                                                         : AppleIDErrorCode::Unknown)
{
}

std::string AppleIDResultInfo::ToString() const
{
    return fmt::format("Success: {} | NativeErrorCode: {} | NativeErrorMessage: {} | ErrorCode: {} | ErrorInfo: {} | "
                       "ErrorMessage: {}",
                       success ? "True" : "False", nativeErrorCode, nativeErrorMessage, EnumUtil::ToString(errorCode),
                       errorInfo, errorMessage);
}
