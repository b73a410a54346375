#pragma once
#include "core/objects/Registered.h"
#include <functional>
#include <span>
#include <string>

// What an online match shows its player besides the board: why it begins or doesn't, and the screen that it leads to.
// The screens register their own; without them nobody sees anything.
class NetworkScreens : public Registered<NetworkScreens> {
public:
    virtual bool IsBeforeMatch() const { return false; } // while players gather for one

    virtual void FadeToMatch(std::function<void()> then) { then(); }     // nothing can be pressed meanwhile
    virtual void ShowMatch() {}                                          // closes whatever lies over it
    virtual void ShowGames() {}                                          // the list of open matches: this one is over
    virtual void TellLineBroke() {}                                      // so that the match can't begin
    virtual void TellTurnedIntoAI(std::span<const std::string> names) {} // those who didn't confirm

    virtual void TellReturning() {}   // the way back into a running match begins,
    virtual void ShowMatchAgain() {}  // leads there
    virtual void ShowHomeInstead() {} // or ends, since the match can't be read
};
