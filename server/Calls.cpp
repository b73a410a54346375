/*
 * Runs the calls of games on one thread and answers them once their changes are committed. Post
 * deciphers a call there, CarryOut checks and runs it, and the reply waits in _answers until
 * CommitTogether has closed the transaction. Each operation has a savepoint of its own, so a
 * failure undoes only that operation. Password hashing moves to a second thread and comes back to
 * the first for the rest, so the database work and _answers stay on one thread.
 */
#include "server/Calls.h"
#include "core/settings/Des56Bit.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "server/Passwords.h"
#include "server/Services.h"
#include <algorithm>
#include <fmt/format.h>
#include <optional>

namespace {
constexpr int unknownError = 0, newSessionNeeded = 32;
constexpr std::size_t mostPushed = 10; // games send no more at once

// Gives null for whatever can't be deciphered with this session or isn't an object. CarryOut then
// asks for a new session, and CarryOutPushed skips the item.
Json Decipher(std::string_view text, const std::string& session)
{
    try {
        Json data = Json::Read(Des56Bit::Decrypt(text, session));
        if (data.IsObject()) return data;
    } catch (const std::exception&) { // whoever sent that is no game of ours
    }
    return {};
}

// Not encrypted, unlike Carried: the game may have no session that the server knows.
std::string Refused(const Refusal& refusal)
{
    Json reply;
    reply["error"] = refusal.code;
    reply["message"] = fmt::format("The server refused this with {}", refusal.code);
    if (!refusal.extra.empty()) reply["extra"] = refusal.extra;
    return reply.Write();
}

std::string Carried(const Request& request, const Json& payload)
{
    Json reply;
    // A new session already encrypts this reply, so its text is sent beside the payload for the
    // game to read it with.
    const std::string& session = request.newSession.empty() ? request.session : request.newSession;
    if (!request.newSession.empty()) reply["s"]["s"] = session;
    reply["p"] = Des56Bit::Encrypt(payload.Write(), session);
    return reply.Write();
}
} // namespace

Calls::Calls(Services& services)
    : _services(services), _books(services.books), _thread([this](const WorkThread::Work& all) { CommitTogether(all); })
{
}

void Calls::Finish()
{
    // Hashing goes first because its work posts back to _thread, which must still be there to take
    // it.
    _hashes.Finish();
    _thread.Finish();
}

void Calls::CommitTogether(const WorkThread::Work& all)
{
    // One transaction spans all the work handed over, so the calls in it share a single commit.
    _books.Do("BEGIN");
    all();
    try {
        _books.Do("COMMIT");
    } catch (const std::exception& failure) { // a full disk
        Log::Error(failure.what());
        // The changes are lost, so no reply may claim them. Each caller is still answered, with an
        // empty text.
        for (Waiting& one : _answers) one.text.clear();
        _books.Undo("ROLLBACK");
    }
    for (Waiting& one : _answers) one.answer(std::move(one.text));
    _answers.clear();
}

void Calls::AllOrNothing(const WorkThread::Work& part)
{
    _books.Do("SAVEPOINT part");
    try {
        part();
        _books.Do("RELEASE part");
    } catch (...) {
        // ROLLBACK TO leaves the savepoint open, hence the RELEASE. Savepoints of one name may
        // nest, as in pushed calls: SQLite takes the innermost.
        _books.Undo("ROLLBACK TO part; RELEASE part");
        throw;
    }
}

std::string Calls::ReplyTo(const Request& request, const std::function<std::string()>& operation)
{
    std::string reply;
    try {
        AllOrNothing([&] { reply = operation(); });
    } catch (const Refusal& refusal) {
        return Refused(refusal);
    } catch (const std::exception& failure) {
        // The details go to the log; the game learns only the code.
        Log::Error(fmt::format("{}: {}", request.operation, failure.what()));
        return Refused({unknownError});
    }
    return reply;
}

void Calls::Post(Call call, Answer answer)
{
    // Copied first, because the call is moved into the work below and arguments are evaluated in
    // no fixed order.
    const std::string address = call.address;
    _thread.Post(
        [this, call = std::move(call), answer = std::move(answer)] {
            Request request;
            request.operation = call.operation;
            request.session = call.session;
            request.address = call.address;
            request.isLocal = call.isLocal;
            request.data = Decipher(call.body, call.session);
            request.time = Services::Now();
            CarryOut(request, answer);
        },
        address);
}

void Calls::CarryOut(Request& request, const Answer& answer)
{
    std::optional<Hashing> hashing;
    std::string reply = ReplyTo(request, [&] {
        if (request.data.IsNull()) throw Refusal{newSessionNeeded};
        _services.accounts.CheckMaintenance();
        _services.accounts.Recognise(request);
        if (request.operation == "pushCache") return Carried(request, CarryOutPushed(request));
        Operations::Answer result = RunOperation(request);
        if (const Json* payload = std::get_if<Json>(&result)) return Carried(request, *payload);
        // The operation needs a hash before it can answer. No reply is queued yet; the variable
        // outside carries the rest past the savepoint.
        hashing = std::get<Hashing>(std::move(result));
        return std::string();
    });
    if (hashing)
        CarryOutWithHash(request, std::move(*hashing), answer);
    else
        _answers.push_back({answer, std::move(reply)});
}

// The other thread hashes, then this one does the rest.
void Calls::CarryOutWithHash(Request request, Hashing hashing, const Answer& answer)
{
    _hashes.Post([this, request = std::move(request), hashing = std::move(hashing), answer] {
        // Without a stored hash a new one is made. Otherwise the password is tested, and the
        // handler gets the stored hash if it fits or an empty text if it doesn't.
        std::string hash = hashing.hash.empty()                              ? Passwords::Hash(hashing.password)
                           : Passwords::Fits(hashing.password, hashing.hash) ? hashing.hash
                                                                             : std::string();
        _thread.Post([this, request, then = hashing.then, answer, hash]() mutable {
            // Set again, as other calls may have run on this thread in the meantime.
            currentLanguage = request.language;
            _answers.push_back({answer, ReplyTo(request, [&] { return Carried(request, then(request, hash)); })});
        });
    });
}

Operations::Answer Calls::RunOperation(Request& request)
{
    const Operations::Operation* operation = _services.operations.Find(request.operation);
    if (!operation) throw Refusal{unknownError};
    _services.accounts.CheckMay(request, operation->needs);
    currentLanguage = request.language;
    return operation->handler(request);
}

// What a game did without a network, or while nobody could answer. Each call counts for itself: the game forgets them
// all, whatever the answer is.
Json Calls::CarryOutPushed(const Request& push)
{
    const Json::List& items = push.data["data"].Items();
    if (items.size() > mostPushed) throw Refusal{unknownError};
    for (const Json& item : items) {
        // Each item starts from a copy of the push, so what one handler changes in its request
        // doesn't reach the next.
        Request request = push;
        request.operation = Text(item["name"]);
        const DServerApi* kind = GameData::serverApi().Item(request.operation);
        // The replacement is no registered operation, so RunOperation refuses it, and the name the
        // game sent stays out of the log.
        if (!kind || kind->cacheOffline == DServerApi::eCacheOffline::Never)
            request.operation = "call that isn't kept"; // for the log
        request.isPushed = true;
        // With the push at 1000, a timestamp of 1200 from a fast clock becomes 1000 and one of -5
        // becomes 1.
        request.time = std::clamp<int64_t>(Whole(item["timestamp"]), 1, push.time);
        request.data = Decipher(Text(item["data"]), push.session);
        auto isNews = [&](int code) { // once a day from each address: it may come without end
            return _services.limits.Allow(fmt::format("late {} {} {}", request.operation, code, push.address), 1,
                                          86400);
        };
        try {
            // A savepoint for each item: one that is refused leaves the earlier ones in place.
            AllOrNothing([&] {
                if (!request.data.IsNull()) RunOperation(request);
            });
        } catch (const Refusal& refusal) {
            if (isNews(refusal.code))
                Log::Info(fmt::format("A late {} was refused with {}", request.operation, refusal.code));
        } catch (const std::exception& failure) {
            if (isNews(unknownError)) Log::Error(fmt::format("A late {}: {}", request.operation, failure.what()));
        }
    }
    return Json::Object{};
}
