#pragma once
class Findings;

// Knows the rules that hold from one frame of a match to the next: units and cards add up, each turn brings its
// reinforcements, players and phases come in order. Also that a match which was closed goes on as it stood.
class Referee {
public:
    explicit Referee(Findings& findings);

    void Look();                             // after every frame
    int Matches() const { return _matches; } // so far
    int Ends() const { return _ends; }       // of them were played to their end

private:
    Findings& _findings;
    int _matches = 0, _ends = 0;
};
