#pragma once
#include "server/Lines.h"
#include "server/Request.h"
#include "server/WorkThread.h"
#include <functional>
#include <string>
#include <vector>

struct Services;

// Reads what games send, has it carried out, and writes the answers in the form that games understand. Runs on the
// thread of the books.
class Calls {
public:
    explicit Calls(Services& services);

    using Answer = std::function<void(std::string)>;
    void Post(Call call, Answer answer); // each address in turn
    void Post(WorkThread::Work work) { _thread.Post(std::move(work)); }
    void Finish();

private:
    // The transaction: one for all that waits. Its answers leave when the disk has it.
    void CommitTogether(const WorkThread::Work& all);
    // A part of it, which changes nothing when it fails.
    void AllOrNothing(const WorkThread::Work& part);
    // What the game hears: what the operation replies, or why nothing has changed.
    std::string ReplyTo(const Request& request, const std::function<std::string()>& operation);

    void CarryOut(Request& request, const Answer& answer);
    void CarryOutWithHash(Request request, Hashing hashing, const Answer& answer);
    Json CarryOutPushed(const Request& push);
    Operations::Answer RunOperation(Request& request);

    Services& _services;
    Database& _books;
    struct Waiting {
        Answer answer;
        std::string text;
    };
    std::vector<Waiting> _answers; // until the books are on the disk
    WorkThread _hashes, _thread;
};
