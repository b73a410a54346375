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
    void Take(Call call, Answer answer);
    // Brings all that is done in between to the disk, then sends its answers.
    void Together(const WorkThread::Work& work);
    // Runs in a transaction of its own, which a failure undoes.
    void Do(const WorkThread::Work& work);
    void Post(WorkThread::Work work) { _thread.Post(std::move(work)); }
    void Post(Call call, Answer answer); // each address in turn
    void Finish();

private:
    std::string Carry(Request& request, const Answer& answer); // empty: the answer follows
    std::string CarryPushed(Request& push);
    Operations::Answer Run(Request& request);
    std::string Hash(Request request, Hashing hashing, Answer answer);

    Services& _services;
    Database& _books;
    struct Waiting {
        Answer answer;
        std::string text;
    };
    std::vector<Waiting> _answers; // until the books are on the disk
    WorkThread _hashes, _thread;
};
