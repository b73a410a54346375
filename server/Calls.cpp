#include "server/Calls.h"
#include "core/settings/Des56Bit.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "server/Passwords.h"
#include "server/Services.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
constexpr int unknownError = 0, newSessionNeeded = 32;
constexpr std::size_t mostPushed = 10; // games send no more at once

Json Decipher(std::string_view text, const std::string& session)
{
    try {
        Json data = Json::Read(Des56Bit::Decrypt(text, session));
        if (data.IsObject()) return data;
    } catch (const std::exception&) { // whoever sent that is no game of ours
    }
    return {};
}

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
    const std::string& session = request.newSession.empty() ? request.session : request.newSession;
    if (!request.newSession.empty()) reply["s"]["s"] = session;
    reply["p"] = Des56Bit::Encrypt(payload.Write(), session);
    return reply.Write();
}
} // namespace

Calls::Calls(Services& services)
    : _services(services), _books(services.books), _thread([this](const WorkThread::Work& work) { Together(work); })
{
}

void Calls::Finish()
{
    _hashes.Finish();
    _thread.Finish();
}

void Calls::Together(const WorkThread::Work& work)
{
    _books.Do("BEGIN");
    work();
    try {
        _books.Do("COMMIT");
    } catch (const std::exception& failure) { // a full disk
        Log::Error(failure.what());
        for (Waiting& one : _answers) one.text.clear();
        _books.Undo("ROLLBACK");
    }
    for (Waiting& one : _answers) one.answer(std::move(one.text));
    _answers.clear();
}

void Calls::Do(const WorkThread::Work& work)
{
    _books.Do("SAVEPOINT one");
    try {
        work();
        _books.Do("RELEASE one");
    } catch (...) {
        _books.Undo("ROLLBACK TO one; RELEASE one");
        throw;
    }
}

void Calls::Post(Call call, Answer answer)
{
    const std::string address = call.address;
    _thread.Post([this, call = std::move(call),
                  answer = std::move(answer)]() mutable { Take(std::move(call), std::move(answer)); },
                 address);
}

void Calls::Take(Call call, Answer answer)
{
    Request request;
    request.operation = std::move(call.operation);
    request.session = std::move(call.session);
    request.address = std::move(call.address);
    request.isLocal = call.isLocal;
    request.data = Decipher(call.body, request.session);
    request.time = Services::Now();
    std::string reply = Carry(request, answer);
    if (!reply.empty()) _answers.push_back({std::move(answer), std::move(reply)});
}

std::string Calls::Carry(Request& request, const Answer& answer)
{
    std::string reply;
    try {
        if (request.data.IsNull()) throw Refusal{newSessionNeeded};
        _services.accounts.CheckMaintenance();
        Do([&] {
            _services.accounts.Recognise(request);
            if (request.operation == "pushCache") {
                reply = CarryPushed(request);
                return;
            }
            Operations::Answer result = Run(request);
            if (auto* hashing = std::get_if<Hashing>(&result))
                reply = Hash(request, std::move(*hashing), answer);
            else
                reply = Carried(request, std::get<Json>(result));
        });
    } catch (const Refusal& refusal) {
        return Refused(refusal);
    } catch (const std::exception& failure) {
        Log::Error(fmt::format("{}: {}", request.operation, failure.what()));
        return Refused({unknownError});
    }
    return reply;
}

Operations::Answer Calls::Run(Request& request)
{
    const Operations::Operation* operation = _services.operations.Find(request.operation);
    if (!operation) throw Refusal{unknownError};
    _services.accounts.CheckMay(request, operation->needs);
    currentLanguage = request.language;
    return operation->handler(request);
}

// What a game did without a network, or while nobody could answer. Each call counts for itself: the game forgets them
// all, whatever the answer is.
std::string Calls::CarryPushed(Request& push)
{
    const Json::List& items = push.data["data"].Items();
    if (items.size() > mostPushed) throw Refusal{unknownError};
    for (const Json& item : items) {
        Request request = push;
        request.operation = Text(item["name"]);
        const DServerApi* kind = GameData::serverApi().Item(request.operation);
        if (!kind || kind->cacheOffline == DServerApi::eCacheOffline::Never)
            request.operation = "call that isn't kept"; // for the log
        request.isPushed = true;
        request.time = std::clamp<int64_t>(Whole(item["timestamp"]), 1, push.time);
        request.data = Decipher(Text(item["data"]), push.session);
        try {
            Do([&] {
                if (!request.data.IsNull()) Run(request);
            });
        } catch (const Refusal& refusal) {
            Log::Info(fmt::format("A late {} was refused with {}", request.operation, refusal.code));
        } catch (const std::exception& failure) {
            Log::Error(fmt::format("A late {}: {}", request.operation, failure.what()));
        }
    }
    return Carried(push, Json::Object{});
}

std::string Calls::Hash(Request request, Hashing hashing, Answer answer)
{
    _hashes.Post([this, request = std::move(request), hashing = std::move(hashing), answer]() mutable {
        std::string hash = hashing.hash.empty()                              ? Passwords::Hash(hashing.password)
                           : Passwords::Fits(hashing.password, hashing.hash) ? hashing.hash
                                                                             : std::string();
        _thread.Post([this, request = std::move(request), hashing = std::move(hashing), answer, hash]() mutable {
            std::string reply;
            currentLanguage = request.language;
            try {
                Do([&] { reply = Carried(request, hashing.then(request, hash)); });
            } catch (const Refusal& refusal) {
                reply = Refused(refusal);
            } catch (const std::exception& failure) {
                Log::Error(fmt::format("{}: {}", request.operation, failure.what()));
                reply = Refused({unknownError});
            }
            _answers.push_back({answer, std::move(reply)});
        });
    });
    return {};
}
