/*
 * Walks the player through adding, changing or recovering an e-mail address or password, one
 * backend call per step. The steps share _phase, _nonce and _inputEmail: each sends what it needs
 * of them through Send, which stores the phase and nonce of the answer before the callback runs.
 * The flow has to be set before VerifyCode, ResendCode and ResetPassword, since it picks their
 * operation and decides whether they send at all.
 */
#include "backend/account/ZorvUserAccount.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "core/values/DictionaryUtil.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"

Event<> ZorvUserAccount::OnAccountUpdated;
Event<> ZorvUserAccount::StepSent;
Event<int> ZorvUserAccount::StepAnswered;

void ZorvUserAccount::Parse(const Json& reply)
{
    _email = DictionaryUtil::Get<std::string>(reply, "email");
    _hasPassword = DictionaryUtil::Get<int>(reply, "hasUserPass") == 1;
    const Json& name = reply["external"]["username"];
    // The external name counts only when it has both parts. If one is missing, ID and name both
    // come from the reply itself, so they are never mixed from two sources.
    const bool isExternal = name.Find("ID") && name.Find("display");
    _ID = DictionaryUtil::Get<int>(isExternal ? name : reply, isExternal ? "ID" : "userID");
    _username = DictionaryUtil::Get<std::string>(isExternal ? name : reply, isExternal ? "display" : "displayName");
}

void ZorvUserAccount::Reset()
{
    _phase = 1;
    _nonce.clear();
    _flow = UserFlow::None;
}

bool ZorvUserAccount::ValidateEmail(std::string_view value)
{
    const std::size_t at = value.find('@');
    // For "a@b" at is 1 and 2 < 3 holds; "@b" fails the second test and "a@" the third. The test
    // for npos is needed because npos + 1 wraps to 0, which would let a text without any @
    // through.
    return at != value.npos && at > 0 && at + 1 < value.size();
}

bool ZorvUserAccount::ValidateCode(std::string_view value)
{
    return StringUtil::Length(value) == 6;
}

bool ZorvUserAccount::ValidateStrictPassword(std::string_view value)
{
    return StringUtil::Length(value) > 7;
}

bool ZorvUserAccount::ValidateOldPassword(std::string_view value)
{
    return !value.empty();
}

bool ZorvUserAccount::IsAboutEmail() const
{
    return _flow == UserFlow::AddEmailPassword || _flow == UserFlow::AddEmail || _flow == UserFlow::UpdateEmail;
}

void ZorvUserAccount::AddNonce(Json::Object& parameters) const
{
    // A first step has no nonce yet; the key is then left out instead of being sent empty.
    if (!_nonce.empty()) parameters.emplace_back("nonce", _nonce);
}

// The account may have been replaced by the time the answer comes, as after a log-out: then nobody waits any more.
void ZorvUserAccount::Send(const DServerApi& operation, Json::Object parameters, Callback callback, bool tellsAll,
                           std::function<void()> onSuccess)
{
    StepSent.Raise();
    operation.Call(
        [=](const DServerApi& item, int error) {
            ZorvUserAccount& account = Zorv::User().Account();
            int result = ACCOUNT_SERVER_ERROR;
            // SUCCESS means only that the call got through; the verdict on the step is the item's
            // own "error". So a rejected step still brings a new phase and nonce, while a failed
            // call leaves both as they were and reports ACCOUNT_SERVER_ERROR.
            if (error == SUCCESS) {
                account._phase = int(item.GetItem<int64_t>("nextPhase"));
                account._nonce = item.GetItem<std::string>("nextNonce");
                // Cleared first, so that the letter of an earlier step doesn't outlive an answer
                // that brings none.
                account._letter.reset();
                if (item.HasItem<std::string>("letter")) account._letter = item.GetItem<std::string>("letter");
                result = GetSpecificError(item.GetItem<int64_t>("error"));
            }
            StepAnswered.Raise(error);
            if (result == ACCOUNT_SUCCESS && onSuccess) onSuccess();
            if (callback) callback(result);
            // Raised after failures too, so a listener has to read the account and can't take this
            // for a success.
            if (tellsAll) OnAccountUpdated.Raise();
        },
        std::move(parameters));
}

// Starts a recovery from phase 1 and drops a nonce left by another flow. The address is kept
// because VerifyCode and ResetPassword send it again. The flow isn't set here, though those later
// steps depend on it.
void ZorvUserAccount::ForgotPassword(Callback callback, const std::string& email)
{
    _inputEmail = email;
    _phase = 1;
    _nonce.clear();
    Send(*GameData::serverApi().ProfileResetPassword(), {{"phase", _phase}, {"email", email}}, std::move(callback),
         false);
}

// Opens a flow with the present password: AddEmail and UpdateEmail send it to ProfileSetEmail, the
// other flows to ProfileSetPassword. If it is accepted the account evidently has a password, so
// _hasPassword is set.
void ZorvUserAccount::EnterPassword(Callback callback, const std::string& password)
{
    _phase = 1;
    _nonce.clear();
    const bool isForEmail = _flow == UserFlow::AddEmail || _flow == UserFlow::UpdateEmail;
    const auto& calls = GameData::serverApi();
    Send(isForEmail ? *calls.ProfileSetEmail() : *calls.ProfileSetPassword(),
         {{"phase", _phase}, {"oldPassword", password}}, std::move(callback), true,
         [] { Zorv::User().Account()._hasPassword = true; });
}

void ZorvUserAccount::EnterEmail(Callback callback, const std::string& email)
{
    _inputEmail = email;
    // Fixed, whatever phase the last answer named; only the nonce is carried over from it.
    _phase = 2;
    Json::Object parameters{{"phase", _phase}, {"email", email}};
    AddNonce(parameters);
    Send(*GameData::serverApi().ProfileSetEmail(), std::move(parameters), std::move(callback), true);
}

// Sends the phase that the last answer set: if EnterEmail was answered with nextPhase 3, the code
// goes out with 3. In a flow without a code it returns at once, and the callback is not called.
void ZorvUserAccount::VerifyCode(Callback callback, const std::string& code)
{
    if (!IsAboutEmail() && _flow != UserFlow::ForgotPassword) return;
    const auto& calls = GameData::serverApi();
    const bool isEmail = IsAboutEmail();
    Send(isEmail ? *calls.ProfileSetEmail() : *calls.ProfileResetPassword(),
         {{"phase", _phase}, {"email", _inputEmail}, {"code", code}, {"nonce", _nonce}}, std::move(callback), true,
         [isEmail] {
             // The typed address becomes the account's own only now that its code is accepted.
             // isEmail was fixed at sending, because the flow may have been reset before the
             // answer comes.
             ZorvUserAccount& account = Zorv::User().Account();
             if (isEmail)
                 account._email = account._inputEmail;
             else
                 account._hasPassword = true;
         });
}

void ZorvUserAccount::ResendCode(Callback callback)
{
    if (!IsAboutEmail() && _flow != UserFlow::ForgotPassword) return;
    // Set outright, since an answer may have moved _phase on. It is one more than the step that
    // sent the address: 3 after EnterEmail's 2, and 2 after ForgotPassword's 1.
    _phase = IsAboutEmail() ? 3 : 2;
    const auto& calls = GameData::serverApi();
    Send(IsAboutEmail() ? *calls.ProfileSetEmail() : *calls.ProfileResetPassword(),
         {{"phase", _phase}, {"nonce", _nonce}}, std::move(callback), false);
}

void ZorvUserAccount::ResetPassword(Callback callback, const std::string& password)
{
    const bool isForgotten = _flow == UserFlow::ForgotPassword, isUpdate = _flow == UserFlow::UpdatePassword;
    const bool isFirst =
        _flow == UserFlow::AddEmailPassword || _flow == UserFlow::AddPassword || _flow == UserFlow::SecureAccount;
    if (isForgotten || isUpdate || isFirst) {
        // The three flows that set a first password use phase 2; ForgotPassword and UpdatePassword
        // go on with the phase of the last answer.
        if (isFirst) _phase = 2;
        Json::Object parameters{{"phase", _phase}, {"password", password}};
        AddNonce(parameters);
        if (isForgotten) parameters.emplace_back("email", _inputEmail);
        const auto& calls = GameData::serverApi();
        Send(isForgotten ? *calls.ProfileResetPassword() : *calls.ProfileSetPassword(), std::move(parameters),
             std::move(callback), true, [] { Zorv::User().Account()._hasPassword = true; });
    }
    // Raised without waiting for the answer, and also when the flow fits none of the groups above
    // and nothing was sent. Send raises it again with the answer.
    OnAccountUpdated.Raise();
}

// Codes without a case, ACCOUNT_SERVER_ERROR among them, give an empty text, so the caller has to
// handle those itself.
std::string_view ZorvUserAccount::GetErrorMessage(int error)
{
    const auto& texts = TranslationData::error();
    switch (error) {
    case ACCOUNT_OLD_PASSWORD_REQUIRED:
    case ACCOUNT_NEW_PASSWORD_REQUIRED:
        return texts.account_passwordRequired()->copy();
    case ACCOUNT_OLD_PASSWORD_INVALID:
        return texts.account_oldPasswordInvalid()->copy();
    case ACCOUNT_NEW_PASSWORD_INVALID:
        return texts.account_newPasswordInvalid()->copy();
    case ACCOUNT_EMAIL_EXISTS:
        return texts.account_emailExists()->copy();
    case ACCOUNT_EMAIL_NOT_GOING_TO_ARRIVE:
        return texts.account_emailNotGoingToArrive()->copy();
    case ACCOUNT_EMAIL_INVALID:
        return texts.account_emailInvalid()->copy();
    case ACCOUNT_EMAIL_NOT_FOUND:
        return texts.account_emailNotFound()->copy();
    case ACCOUNT_INVALID_CODE:
        return texts.account_invalidCode()->copy();
    case ACCOUNT_PASSWORD_DONT_MATCH:
        return texts.account_passwordNoMatch()->copy();
    }
    return {};
}

// An answer that this version doesn't know is still a failure.
int ZorvUserAccount::GetSpecificError(int64_t error)
{
    // The range is tested before narrowing: 300 passes unchanged, 40000 is above 32767 and becomes
    // ACCOUNT_SERVER_ERROR. Without the test a large value such as 4294967296 would be cut down to
    // 0.
    return error >= INT16_MIN && error <= INT16_MAX ? int(error) : ACCOUNT_SERVER_ERROR;
}
