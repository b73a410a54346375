#pragma once
#include "server/Request.h"
#include <optional>
#include <string>

struct Services;

// Passwords, e-mail addresses, and the codes that prove one. Each step hands out a nonce for the next one.
class SignIn {
public:
    explicit SignIn(Services& services);

private:
    enum class Proof { Password = 1, Address = 2, Reset = 3, ResetProven = 4 }; // what a nonce stands for
    struct Step {
        std::string nonce;
        int64_t account = 0;
        std::string address;
        int tries = 0; // at its code
    };
    Operations::Answer Login(Request& request);
    Operations::Answer CheckOldPassword(Request& request);
    Operations::Answer SetAddress(Request& request);
    Operations::Answer SetPassword(Request& request);
    Operations::Answer Reset(Request& request);
    Hashing ChangePassword(Request& request, int64_t account);
    // Refuses what comes too often: from one device, so that nobody else is locked out, then from one address.
    void CheckTries(const Request& request, const std::string& what);
    void CheckQuestions(const Request& request); // the answers tell who has an e-mail address

    bool HasPassword(int64_t account);
    std::string Note(Proof proof, int64_t account, const std::string& address = {});
    std::optional<Step> Find(Proof proof, const std::string& nonce);
    void ForgetSteps(int64_t account); // also those that others began: they knew the former password or address
    bool IsCode(const Step& step, std::string code); // a few tries only, and once
    // Sees to it that the mailbox has a code.
    Json AskForCode(const Request& request, Proof proof, int64_t account, const std::string& address, int nextPhase);

    Services& _services;
};
