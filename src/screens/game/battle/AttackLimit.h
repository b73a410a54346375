#pragma once

// How much of an army a blitz may use up. One unit always stays at home; the slider chooses a share of the others.
class AttackLimit {
public:
    AttackLimit(int units, float share) : _movable(units - 1), _share(share) {}

    int Movable() const { return _movable; }
    int Committed() const;                                   // a half goes to the even neighbour
    int StopUntil() const { return _movable - Committed(); } // the blitz ends with so many left to fight
    bool IsChoice() const { return _movable >= 2; }
    float Least() const { return 1.0f / float(_movable); } // the share that is one unit
    bool ShowsLeast() const { return _movable <= 10; }     // beyond, its mark would be too small

private:
    int _movable;
    float _share;
};
