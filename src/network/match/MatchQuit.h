#pragma once
#include <functional>

// Players who stop a match on several devices: for a while, or for good.
class MatchQuit {
public:
    static void Listen();
    static void SetPause(int idxPlayer, bool isPaused);
    // Calls back as soon as all others know it, after two seconds at the latest.
    static void QuitGame(std::function<void()> onConfirmQuit);
    static void RepeatQuits(); // for whoever was away

private:
    static void Confirm();
    static void OnQuitGameResponse(int quitting, int answering);
    static std::function<void()> _OnConfirmQuit;
};
