/*
 * Signs accounts in by name or e-mail address, and changes passwords and addresses in dialogs of
 * several steps. An answer names the error, the next phase and a nonce; the nonce stands for a row
 * in steps, written by Note and read by Find, which carries what was proven from one request to
 * the next. Mailed codes lie apart in the table codes, one for an address, so several dialogs can
 * share one. Work on passwords is handed back as Hashing, with a function that ends the request
 * once the hash is there. A finished change forgets the steps of its account.
 */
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
constexpr int64_t hour = 3600;
constexpr int codeTries = 5, codesOfAsker = 30, lettersAnHour = 3;
// Six signs out of 32 make 1073741824 codes, so 5000 tries hit one with a chance of about 1 in
// 215000.
constexpr int mostWrong = 5000; // tries at one code, by all who ask for it: one of a thousand million fits
constexpr int shortestPassword = 8;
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

// With the 32 signs of the mailed codes each sign is equally likely, because 256 divides evenly by
// 32. Those signs leave out I, O, 0 and 1, which are easily confused.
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
    // Without the cast, letters beyond ASCII could be negative where char is signed, and would be
    // refused as control characters.
    for (char letter : address) // nothing that could add a line to a letter
        if (uint8_t(letter) <= ' ' || letter == '<' || letter == '>' || letter == ',') return false;
    return true;
}

bool IsEqual(const std::string& one, const std::string& other)
{
    // sodium_memcmp takes the same time wherever the difference lies, but reads the given size
    // from both, so the sizes have to be compared first.
    return one.size() == other.size() && sodium_memcmp(one.data(), other.data(), one.size()) == 0;
}
} // namespace

SignIn::SignIn(Services& services) : _services(services)
{
    _services.books.DoScript(R"(
        CREATE TABLE IF NOT EXISTS steps (
            nonce TEXT PRIMARY KEY,
            kind INTEGER NOT NULL,
            account INTEGER NOT NULL,
            address TEXT NOT NULL,
            tries INTEGER NOT NULL DEFAULT 0,
            until INTEGER NOT NULL
        ) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS codes (
            address TEXT PRIMARY KEY COLLATE NOCASE,
            code TEXT NOT NULL,
            made INTEGER NOT NULL,
            letters INTEGER NOT NULL DEFAULT 0,
            file TEXT,
            wrong INTEGER NOT NULL DEFAULT 0
        ) WITHOUT ROWID;
    )");
    using Needs = Operations::Needs;
    _services.operations.Add("SessionLogin", [this](Request& request) { return Login(request); }, Needs::Nothing);
    _services.operations.Add("ProfileSetEmail", [this](Request& request) { return SetAddress(request); });
    _services.operations.Add("ProfileSetPassword", [this](Request& request) { return SetPassword(request); });
    _services.operations.Add(
        "ProfileResetPassword", [this](Request& request) { return Reset(request); }, Needs::Nothing);
}

// Two limits in ten minutes: 10 tries for one purpose, device and address together, and 60 for the
// address over all purposes and devices. The own limit is looked at first, so a device that has
// reached it doesn't use up what others behind the same address have left. Its own try is counted
// last, when both have let it through.
void SignIn::CheckTries(const Request& request, const std::string& what)
{
    const std::string own = what + " " + request.device + " " + request.address; // anybody can claim a device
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
    // Before the name becomes part of a key for the limits, which would otherwise grow as long as
    // the sender likes.
    if (name.size() > longestAddress) throw Refusal{loginFailed};
    CheckTries(request, "login " + name);
    Json account = _services.books.First("SELECT id, password FROM accounts WHERE name = ?1 OR email = ?1", name);
    const bool isKnown = !account["password"].IsNull();
    if (password.empty() || password.size() > longestPassword) throw Refusal{loginFailed};
    return Hashing{password, isKnown ? Text(account["password"]) : std::string(),
                   [this, isKnown, id = Whole(account["id"])](Request& request, const std::string& hash) {
                       // An empty hash means that the password didn't fit. For an unknown name
                       // there was nothing to compare with and a hash may come back, so isKnown
                       // has to be asked as well.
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
    // An account without a password has nothing to prove and goes on to phase 2 at once.
    if (account["password"].IsNull()) return Next(good, 2, Note(Proof::Password, request.account));
    // Tells the game to ask for the password. It stands before CheckTries, so the question isn't
    // counted as a try.
    if (password.empty()) return Next(oldPasswordRequired, 1);
    CheckTries(request, fmt::format("old password {}", request.account));
    return Hashing{password, Text(account["password"]), [this](Request& request, const std::string& hash) {
                       if (hash.empty()) return Next(oldPasswordInvalid, 1);
                       return Next(good, 2, Note(Proof::Password, request.account));
                   }};
}

// Phase 1 proves the old password, phase 2 names the address, and phase 3 brings the code mailed
// to it. The nonce belongs to the password proof in phase 2 and to the address step in phase 3.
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
        // The nonce goes back with the error, so a mistyped address doesn't cost the proof of the
        // password.
        if (!IsAddress(address)) return Next(addressInvalid, 2, nonce);
        CheckQuestions(request);
        Json owner = _services.books.First("SELECT id FROM accounts WHERE email = ?", address);
        if (!owner.IsNull() && Whole(owner["id"]) != request.account) return Next(addressExists, 2, nonce);
        return AskForCode(request, Proof::Address, request.account, address, 3);
    }
    auto step = Find(Proof::Address, nonce);
    if (!step || step->account != request.account) return Next(codeInvalid, 3, nonce);
    if (code.empty()) return AskForCode(request, Proof::Address, request.account, step->address, 3);
    // The address is compared first, so one that was altered in between doesn't count as a wrong
    // code.
    if (step->address != request.Words("email") || !IsCode(*step, code)) return Next(codeInvalid, 3, nonce);
    // Asked again, since another account may have taken the address while the letter was under
    // way.
    Json owner = _services.books.First("SELECT id FROM accounts WHERE email = ?", step->address);
    if (!owner.IsNull() && Whole(owner["id"]) != request.account) return Next(addressExists, 2);
    _services.books.Do("UPDATE accounts SET email = ? WHERE id = ?", step->address, request.account);
    _services.notices.Changed(request.account, Notices::List::Account); // the answer may get lost
    // This also ends resets that were begun for the former address.
    ForgetSteps(request.account);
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
    return ChangePassword(request, request.account);
}

// With no stored hash to compare, Hashing makes a new one. The account is handed in because a
// reset takes it from the proof, not from the request. The steps are forgotten in the end, so one
// proof is good for one change of the password.
Hashing SignIn::ChangePassword(Request& request, int64_t account)
{
    if (request.Words("password").size() > longestPassword) throw Refusal{loginFailed};
    CheckTries(request, fmt::format("new password {}", account));
    return {request.Words("password"), {}, [this, account](Request& request, const std::string& hash) {
                _services.books.Do("UPDATE accounts SET password = ? WHERE id = ?", hash, account);
                _services.accounts.EndOtherSessions(account, request.session);
                _services.notices.Changed(account, Notices::List::Account); // the answer may get lost
                ForgetSteps(account);
                return Next(good, 1);
            }};
}

// Phase 1 mails a code to the address of an account, phase 2 trades the code for a ResetProven
// nonce, and phase 3 sets the password with that. The account comes from the step throughout,
// since nobody needs to be signed in here.
Operations::Answer SignIn::Reset(Request& request)
{
    const std::string nonce = request.Words("nonce"), code = request.Words("code");
    const int64_t phase = request.Number("phase");
    if (phase == 1) {
        const std::string address = request.Words("email");
        if (!IsAddress(address)) return Next(addressInvalid, 1);
        CheckQuestions(request);
        Json account = _services.books.First("SELECT id, email FROM accounts WHERE email = ?", address);
        if (account.IsNull()) return Next(addressNotFound, 1);
        // To the owner's mailbox: another letter case may be somebody else's.
        return AskForCode(request, Proof::Reset, Whole(account["id"]), Text(account["email"]), 2);
    }
    if (phase == 2) {
        auto step = Find(Proof::Reset, nonce);
        if (!step) return Next(codeInvalid, 2, nonce);
        if (code.empty()) return AskForCode(request, Proof::Reset, step->account, step->address, 2);
        if (!IsCode(*step, code)) return Next(codeInvalid, 2, nonce);
        // IsCode has used up the code, so from here on this nonce is the one proof of it.
        return Next(good, 3, Note(Proof::ResetProven, step->account, step->address));
    }
    auto proof = Find(Proof::ResetProven, nonce);
    if (!proof) return Next(codeInvalid, 1);
    if (StringUtil::Length(request.Words("password")) < shortestPassword) return Next(newPasswordInvalid, 3, nonce);
    return ChangePassword(request, proof->account);
}

// An address has one code at a time, whoever asks for it. Those who ask for many can't keep its owner from one, since
// it lies in the mailbox by then, and they can't fill that either.
Json SignIn::AskForCode(const Request& request, Proof proof, int64_t account, const std::string& address, int nextPhase)
{
    if (!_services.limits.Allow("codes " + request.address, codesOfAsker, hour)) throw Refusal{tooManyTries};
    const int64_t now = Services::Now();
    // Removes codes older than two hours, those from the future if the clock was set back, and
    // this address's code once it is over an hour old. A code made at 10:00 is thus mailed again
    // at 10:59 and good until 12:00, while asking at 11:01 makes a new one. So what is mailed has
    // about an hour left at least.
    _services.books.Do("DELETE FROM codes WHERE made NOT BETWEEN ? AND ? OR (made < ? AND address = ?)", now - 2 * hour,
                       now, now - hour, address);
    // If the address still has a code, the insert is ignored and the new one dropped; the row is
    // read back to learn which of them counts.
    _services.books.Do("INSERT OR IGNORE INTO codes (address, code, made) VALUES (?, ?, ?)", address,
                       Random(6, "ABCDEFGHJKLMNPQRSTUVWXYZ23456789"), now);
    const Json mailed = _services.books.First("SELECT * FROM codes WHERE address = ?", address);
    Json file = mailed["file"];
    // Beyond three letters for one code nothing is sent, but the dialog goes on as usual, with the
    // code that was mailed before.
    if (Whole(mailed["letters"]) < lettersAnHour) {
        const Json& letter = _services.content["server"]["code"];
        std::string text = Text(letter["text"]);
        if (std::size_t place = text.find("{code}"); place != text.npos) text.replace(place, 6, Text(mailed["code"]));
        const auto sent = _services.mail.Send(address, Text(letter["subject"]), text);
        file = sent ? Json(*sent) : Json();
        _services.books.Do("UPDATE codes SET letters = letters + 1, file = ? WHERE address = ?", file, address);
    }
    Json reply = Next(good, nextPhase, Note(proof, account, address));
    // Where the letter was put is told to local requests; others get an empty text.
    if (!file.IsNull()) reply["letter"] = request.isLocal ? file : Json("");
    return reply;
}

std::string SignIn::Note(Proof proof, int64_t account, const std::string& address)
{
    // A code that is no longer good is answered with another letter, also to whoever comes back to it late.
    constexpr int64_t forProof = hour, forCode = 24 * hour;
    const bool isAboutCode = proof == Proof::Address || proof == Proof::Reset;
    const int64_t now = Services::Now(), until = now + (isAboutCode ? forCode : forProof);
    const std::string nonce = Random(32, "abcdefghijklmnopqrstuvwxyz0123456789");
    // Anybody can begin a reset, and ends nobody else's.
    _services.books.Do("DELETE FROM steps WHERE until < ? OR (account = ? AND kind = ? AND kind <> ?)", now, account,
                       int(proof), int(Proof::Reset));
    // A new step replaces the account's earlier one of the same kind, except for resets, which may
    // stand side by side. The number of tries begins at 0.
    _services.books.Do("INSERT INTO steps (nonce, kind, account, address, until) VALUES (?, ?, ?, ?, ?)", nonce,
                       int(proof), account, address, until);
    return nonce;
}

// The kind has to fit, so a nonce from one dialog proves nothing in another. The step isn't used
// up, which allows another try; whether it belongs to the asking account is for the caller to
// check.
std::optional<SignIn::Step> SignIn::Find(Proof proof, const std::string& nonce)
{
    Json row = _services.books.First("SELECT * FROM steps WHERE nonce = ? AND kind = ? AND until >= ?", nonce,
                                     int(proof), Services::Now());
    if (row.IsNull()) return {};
    return Step{nonce, Whole(row["account"]), Text(row["address"]), int(Whole(row["tries"]))};
}

void SignIn::ForgetSteps(int64_t account)
{
    _services.books.Do("DELETE FROM steps WHERE account = ?", account);
}

// Two counters limit guessing: 5 wrong tries for a step, after which even the right code fails,
// and mostWrong for the code over all steps. A new step begins again at 0, but the count at the
// code goes on. Small letters are accepted, as the codes consist of capitals and digits.
bool SignIn::IsCode(const Step& step, std::string code)
{
    if (step.tries >= codeTries) return false;
    for (char& letter : code)
        if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
    const Json mailed = _services.books.First("SELECT code FROM codes WHERE address = ? AND made >= ? AND wrong < ?",
                                              step.address, Services::Now() - 2 * hour, mostWrong);
    if (!mailed.IsNull() && IsEqual(code, Text(mailed["code"]))) {
        // A code works once; the next request for this address makes another.
        _services.books.Do("DELETE FROM codes WHERE address = ?", step.address);
        return true;
    }
    _services.books.Do("UPDATE steps SET tries = tries + 1 WHERE nonce = ?", step.nonce);
    _services.books.Do("UPDATE codes SET wrong = wrong + 1 WHERE address = ?", step.address);
    return false;
}
