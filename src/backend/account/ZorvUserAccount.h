#pragma once
#include "core/ZorvErrorCode.h"
#include "data/DServerApi.h"
#include "engine/base/Event.h"
#include <optional>
#include <string>
#include <string_view>

// The player's account, and the steps by which an e-mail address or a password is added, changed or recovered. The
// backend leads through them: each of its answers says with which phase and which word the next step begins.
class ZorvUserAccount {
public:
    enum class UserFlow {
        None = 0,
        AddEmailPassword = 1,
        AddEmail = 2,
        AddPassword = 3,
        UpdateEmail = 4,
        UpdatePassword = 5,
        ForgotPassword = 6,
        SecureAccount = 7,
    };
    using Callback = std::function<void(int error)>; // ACCOUNT_SUCCESS when the step is done

    static Event<> OnAccountUpdated;
    static Event<> StepSent;
    static Event<int> StepAnswered; // the call's error comes before the step's own result

    int ID() const { return _ID; }
    const std::string& Username() const { return _username; }
    bool HasUsername() const { return !_username.empty(); }
    const std::string& Email() const { return _email; }
    bool HasEmail() const { return !_email.empty(); }
    bool HasPassword() const { return _hasPassword; }

    void Parse(const Json& reply);
    void Fields(auto& field)
    {
        field("_ID", _ID), field("_username", _username), field("_email", _email), field("_hasPassword", _hasPassword);
    }

    UserFlow Flow() const { return _flow; }
    void SetFlow(UserFlow flow) { _flow = flow; }
    void Reset(); // the flow is over
    const std::string& InputEmail() const { return _inputEmail; }
    // Where a server without mail has put the letter with the code; empty when only whoever runs it can read that.
    const std::optional<std::string>& Letter() const { return _letter; }

    // What players type, before it is sent.
    static bool ValidateEmail(std::string_view value);
    static bool ValidateCode(std::string_view value);
    static bool ValidateStrictPassword(std::string_view value); // a new one
    static bool ValidateOldPassword(std::string_view value);

    void ForgotPassword(Callback callback, const std::string& email);
    void EnterPassword(Callback callback, const std::string& password); // the present one
    void EnterEmail(Callback callback, const std::string& email);
    void VerifyCode(Callback callback, const std::string& code);
    void ResendCode(Callback callback);
    void ResetPassword(Callback callback, const std::string& password); // to this one

    static std::string_view GetErrorMessage(int error); // below the field; empty when there is none
    static int GetSpecificError(int64_t error);

private:
    bool IsAboutEmail() const;
    // Sends a step and reads what the next one needs. What it changes in the account comes before its caller hears of
    // it.
    void Send(const DServerApi& operation, Json::Object parameters, Callback callback, bool tellsAll,
              std::function<void()> onSuccess = {});
    void AddNonce(Json::Object& parameters) const;

    int _ID = 0;
    std::string _username, _email;
    bool _hasPassword = false;

    UserFlow _flow = UserFlow::None;
    int _phase = 0;
    std::string _nonce, _inputEmail;
    std::optional<std::string> _letter;
};
