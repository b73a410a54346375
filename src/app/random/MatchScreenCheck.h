#pragma once
class Findings;

// Knows what fits together on the match screen once nothing moves any more: a tray or what stands for it, titles and
// hints where they belong, no arrows without a battle.
class MatchScreenCheck {
public:
    explicit MatchScreenCheck(Findings& findings);

    void Look(); // when nothing was pressed for some seconds

private:
    Findings& _findings;
};
