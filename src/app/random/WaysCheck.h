#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>

class Findings;
class Hand;
class Selectable;

// Knows that every screen leads on and back: there is always something to press, home can be reached, keys have a
// focus, and what fades in or out gets there.
class WaysCheck {
public:
    WaysCheck(Findings& findings, Hand& hand);

    void Look(); // when nothing was pressed for some seconds

private:
    bool HasEnd();     // nobody waits for ever, and then there is something to press
    void HasFocus();   // and arrows lead from it, sooner or later, to all that the pointer can press
    void HasArrived(); // nothing is left half faded

    void GoHome(); // as players do who want to get out
    void StepBack();
    void Take(const Selectable& way);
    bool Comes(const std::function<bool()>& isSo);

    Findings& _findings;
    Hand& _hand;
    int _looks = 0;
    std::set<std::string> _missed;     // by the arrows, when it last looked
    std::map<std::string, int> _taken; // the ways back since it began to go home, and how often each was
};
