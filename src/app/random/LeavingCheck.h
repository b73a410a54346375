#pragma once
#include <string>

class Findings;

// Knows that nobody who plays with others is out of the match without a reason: they asked for it, or read why.
class LeavingCheck {
public:
    explicit LeavingCheck(Findings& findings) : _findings(findings) {}

    void Look();                      // after every frame
    void Asks() { _hasAsked = true; } // to leave

private:
    Findings& _findings;
    bool _isPlaying = false, _hasAsked = false;
    double _outSince = -1; // none
};
