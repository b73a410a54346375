#include "server/SignIn.h"
#include "core/values/StringUtil.h"
#include "engine/base/SecureRandom.h"
#include "server/Services.h"
#include <array>
#include <fmt/format.h>
#include <sodium.h>

namespace {
constexpr int loginFailed = 113, tooManyTries = 105;
constexpr int good = 1000, oldPasswordRequired = 1001, oldPasswordInvalid = 1002, newPasswordInvalid = 1012;
constexpr int addressExists = 1021, addressInvalid = 1023, addressNotFound = 1031, codeInvalid = 1041;
constexpr int64_t codeSeconds = 900;
constexpr int codeTries = 5, shortestPassword = 8;
constexpr int triesOfDevice = 10, triesOfAddress = 60, triesSeconds = 600;
constexpr int questionsAnHour = 60; // from one address, whether somebody has an e-mail address
constexpr std::size_t longestPassword = 1000, longestAddress = 254;

// The answer of one step of a dialog.
Json Next(int error, int phase, const std::string& nonce = {})
{
    Json reply;
    reply["error"] = error;
    reply["nextPhase"] = phase;
    reply["nextNonce"] = nonce;
    return reply;
}

std::string Random(std::size_t length, std::string_view signs)
{
    std::string text;
    std::array<uint8_t, 1> byte;
    while (text.size() < length) {
        SecureRandom::Fill(byte);
        text += signs[byte[0] % signs.size()];
    }
    return text;
}

bool IsAddress(const std::string& address)
{
    const std::size_t at = address.find('@');
    if (at == address.npos || at == 0 || at + 1 == address.size() || address.size() > longestAddress) return false;
    for (char letter : address) // nothing that could add a line to a letter
        if (uint8_t(letter) <= ' ' || letter == '<' || letter == '>' || letter == ',') return false;
    return true;
}

bool IsEqual(const std::string& one, const std::string& other)
{
    return one.size() == other.size() && sodium_memcmp(one.data(), other.data(), one.size()) == 0;
}
} // namespace

SignIn::SignIn(Services& services) : _services(services)
{
    _services.books.DoScript(R"(
        CREATE TABLE IF NOT EXISTS proofs (
            nonce TEXT PRIMARY KEY,
            kind INTEGER NOT NULL,
            account INTEGER NOT NULL,
            address TEXT NOT NULL,
            code TEXT NOT NULL,
            tries INTEGER NOT NULL DEFAULT 0,
            until INTEGER NOT NULL
        ) WITHOUT ROWID;
    )");
    using Needs = Operations::Needs;
    _services.operations.Add("SessionLogin", [this](Request& request) { return Login(request); }, Needs::Nothing);
    _services.operations.Add("ProfileSetEmail", [this](Request& request) { return SetAddress(request); });
    _services.operations.Add("ProfileSetPassword", [this](Request& request) { return SetPassword(request); });
    _services.operations.Add(
        "ProfileResetPassword", [this](Request& request) { return Reset(request); }, Needs::Nothing);
}

void SignIn::CheckTries(const Request& request, const std::string& what)
{
    const std::string own = what + " " + request.device;
    if (_services.limits.IsReached(own, triesOfDevice) ||
        !_services.limits.Allow("password " + request.address, triesOfAddress, triesSeconds))
        throw Refusal{tooManyTries};
    _services.limits.Allow(own, triesOfDevice, triesSeconds);
}

void SignIn::CheckQuestions(const Request& request)
{
    if (!_services.limits.Allow("questions " + request.address, questionsAnHour, 3600)) throw Refusal{tooManyTries};
}

// Takes as long for a name that nobody has.
Operations::Answer SignIn::Login(Request& request)
{
    const std::string name = request.Words("name"), password = request.Words("password");
    if (name.size() > longestAddress) throw Refusal{loginFailed};
    CheckTries(request, "login " + name);
    Json account = _services.books.First("SELECT id, password FROM accounts WHERE name = ?1 OR email = ?1", name);
    const bool isKnown = !account["password"].IsNull();
    if (password.empty() || password.size() > longestPassword) throw Refusal{loginFailed};
    return Hashing{password, isKnown ? Text(account["password"]) : std::string(),
                   [this, isKnown, id = Whole(account["id"])](Request& request, const std::string& hash) {
                       if (!isKnown || hash.empty()) throw Refusal{loginFailed};
                       _services.accounts.SignIn(request, id);
                       return _services.accounts.UserData(request);
                   }};
}

bool SignIn::HasPassword(int64_t account)
{
    return !_services.books.First("SELECT password FROM accounts WHERE id = ?", account)["password"].IsNull();
}

Operations::Answer SignIn::CheckOldPassword(Request& request)
{
    const std::string password = request.Words("oldPassword");
    Json account = _services.books.First("SELECT password FROM accounts WHERE id = ?", request.account);
    if (account["password"].IsNull()) return Next(good, 2, Note(Proof::Password, request.account));
    if (password.empty()) return Next(oldPasswordRequired, 1);
    CheckTries(request, fmt::format("old password {}", request.account));
    return Hashing{password, Text(account["password"]), [this](Request& request, const std::string& hash) {
                       if (hash.empty()) return Next(oldPasswordInvalid, 1);
                       return Next(good, 2, Note(Proof::Password, request.account));
                   }};
}

Operations::Answer SignIn::SetAddress(Request& request)
{
    const std::string nonce = request.Words("nonce"), code = request.Words("code");
    const int64_t phase = request.Number("phase");
    if (phase == 1) return CheckOldPassword(request);
    if (phase == 2) {
        auto proof = Find(Proof::Password, nonce);
        if (HasPassword(request.account) && (!proof || proof->account != request.account))
            return Next(oldPasswordRequired, 1);
        const std::string address = request.Words("email");
        if (!IsAddress(address)) return Next(addressInvalid, 2, nonce);
        CheckQuestions(request);
        Json owner = _services.books.First("SELECT id FROM accounts WHERE email = ?", address);
        if (!owner.IsNull() && Whole(owner["id"]) != request.account) return Next(addressExists, 2, nonce);
        return AskForCode(request, Proof::Address, request.account, address, 3);
    }
    auto step = Find(Proof::Address, nonce);
    if (!step || step->account != request.account) return Next(codeInvalid, 3, nonce);
    if (code.empty()) return AskForCode(request, Proof::Address, request.account, step->address, 3);
    if (step->address != request.Words("email") || !IsCode(*step, code)) return Next(codeInvalid, 3, nonce);
    Json owner = _services.books.First("SELECT id FROM accounts WHERE email = ?", step->address);
    if (!owner.IsNull() && Whole(owner["id"]) != request.account) return Next(addressExists, 2);
    _services.books.Do("UPDATE accounts SET email = ? WHERE id = ?", step->address, request.account);
    Forget(nonce);
    return Next(good, 2);
}

Operations::Answer SignIn::SetPassword(Request& request)
{
    if (request.Number("phase") == 1) return CheckOldPassword(request);
    const std::string nonce = request.Words("nonce");
    auto proof = Find(Proof::Password, nonce);
    if (HasPassword(request.account) && (!proof || proof->account != request.account))
        return Next(oldPasswordRequired, 1);
    if (StringUtil::Length(request.Words("password")) < shortestPassword) return Next(newPasswordInvalid, 2, nonce);
    return ChangePassword(request, request.account, nonce);
}

Hashing SignIn::ChangePassword(Request& request, int64_t account, const std::string& nonce)
{
    if (request.Words("password").size() > longestPassword) throw Refusal{loginFailed};
    CheckTries(request, fmt::format("new password {}", account));
    return {request.Words("password"), {}, [this, account, nonce](Request& request, const std::string& hash) {
                _services.books.Do("UPDATE accounts SET password = ? WHERE id = ?", hash, account);
                _services.accounts.EndOtherSessions(account, request.session);
                Forget(nonce);
                return Next(good, 1);
            }};
}

Operations::Answer SignIn::Reset(Request& request)
{
    const std::string nonce = request.Words("nonce"), code = request.Words("code");
    const int64_t phase = request.Number("phase");
    if (phase == 1) {
        const std::string address = request.Words("email");
        if (!IsAddress(address)) return Next(addressInvalid, 1);
        CheckQuestions(request);
        Json account = _services.books.First("SELECT id FROM accounts WHERE email = ?", address);
        if (account.IsNull()) return Next(addressNotFound, 1);
        return AskForCode(request, Proof::Reset, Whole(account["id"]), address, 2);
    }
    if (phase == 2) {
        auto step = Find(Proof::Reset, nonce);
        if (!step) return Next(codeInvalid, 2, nonce);
        if (code.empty()) return AskForCode(request, Proof::Reset, step->account, step->address, 2);
        if (!IsCode(*step, code)) return Next(codeInvalid, 2, nonce);
        Forget(nonce);
        return Next(good, 3, Note(Proof::ResetProven, step->account, step->address));
    }
    auto proof = Find(Proof::ResetProven, nonce);
    if (!proof) return Next(codeInvalid, 1);
    if (StringUtil::Length(request.Words("password")) < shortestPassword) return Next(newPasswordInvalid, 3, nonce);
    return ChangePassword(request, proof->account, nonce);
}

Json SignIn::AskForCode(const Request& request, Proof proof, int64_t account, const std::string& address, int nextPhase)
{
    if (!_services.limits.Allow("code " + address, 5, 3600) ||
        !_services.limits.Allow("codes " + request.address, 30, 3600))
        throw Refusal{tooManyTries};
    const std::string code = Random(6, "ABCDEFGHJKLMNPQRSTUVWXYZ23456789");
    const Json& letter = _services.content["server"]["code"];
    std::string text = Text(letter["text"]);
    if (std::size_t place = text.find("{code}"); place != text.npos) text.replace(place, 6, code);
    auto file = _services.mail.Send(address, Text(letter["subject"]), text);
    Json reply = Next(good, nextPhase, Note(proof, account, address, code));
    if (file) reply["letter"] = request.isLocal ? *file : std::string();
    return reply;
}

std::string SignIn::Note(Proof proof, int64_t account, const std::string& address, const std::string& code)
{
    const int64_t now = Services::Now();
    const std::string nonce = Random(32, "abcdefghijklmnopqrstuvwxyz0123456789");
    _services.books.Do("DELETE FROM proofs WHERE until < ? OR (account = ? AND kind = ?)", now, account, int(proof));
    _services.books.Do("INSERT INTO proofs (nonce, kind, account, address, code, until) VALUES (?, ?, ?, ?, ?, ?)",
                       nonce, int(proof), account, address, code, now + codeSeconds);
    return nonce;
}

std::optional<SignIn::Step> SignIn::Find(Proof proof, const std::string& nonce)
{
    Json row = _services.books.First("SELECT * FROM proofs WHERE nonce = ? AND kind = ? AND until >= ? AND tries < ?",
                                     nonce, int(proof), Services::Now(), codeTries);
    if (row.IsNull()) return {};
    return Step{nonce, Whole(row["account"]), Text(row["address"]), Text(row["code"])};
}

void SignIn::Forget(const std::string& nonce)
{
    _services.books.Do("DELETE FROM proofs WHERE nonce = ?", nonce);
}

bool SignIn::IsCode(const Step& step, std::string code)
{
    for (char& letter : code)
        if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
    if (IsEqual(code, step.code)) return true;
    _services.books.Do("UPDATE proofs SET tries = tries + 1 WHERE nonce = ?", step.nonce);
    return false;
}
