#pragma once

// What screens ask of the online match that the player has come back to. Without one nobody answers.
class UIHost {
public:
    virtual ~UIHost() = default;
    virtual void AskForMatchState() {} // its host sends how it stands

    static UIHost& Get();
    static void Set(UIHost* host); // none gives back the one without a match
};
