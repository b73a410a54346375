#pragma once

class GameControl;

// Plays the seat of a person in AI battles and does only what the assistant says, which shows how good its advice is.
class AdvisedPlayer {
public:
    static void Play(GameControl& game); // one move of the player on turn

private:
    static void Attack(GameControl& game, class Territory& source, Territory& target);
};
