#pragma once
#include "ui/screens/OverlayTooltip.h"

class GameScreen;

// Answers the help button of a match: explains the part of the screen that the player is busy with.
class GameHelp {
public:
    explicit GameHelp(GameScreen& screen) : _screen(screen) {}

    void ProcessHelpClick();
    void ShowUnitsHelp();
    void ShowChatPublicHelp();
    void ShowChatPrivateHelp();
    void ShowCardsHelp();
    void ShowAttackHelp();
    void ShowStatusHelp();
    void ShowLogHelp();
    void ShowChatSidebarHelp();

private:
    using eEdge = OverlayTooltip::eEdge;
    void Open(std::string_view text, Rectangle* target, eEdge edge, const OverlayTooltip::Arguments& arguments = {});

    GameScreen& _screen; // which owns this
};
