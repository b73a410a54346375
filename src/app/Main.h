#pragma once
#include "engine/scene/Component.h"

// The game as a whole: brings everything up in its order behind the splash, and remembers whether the last run ended
// well.
class Main final : public Component {
public:
    static void Open();        // the splash, and after it the game
    static void MarkRunning(); // notices that the last run never ended

    void Created() override;
    void Started() override;
    void Paused(bool paused) override;
    void Focused(bool focused) override;
    void Quitting() override;

private:
    static void StartClient();      // of the server that the command line names
    static void ValidateDeviceID(); // another machine with a copied profile is another device

    bool _isPaused = false; // the mark that the game runs was taken away for that
};
