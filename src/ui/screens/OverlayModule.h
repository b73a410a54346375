#pragma once
#include "ui/screens/BaseModule.h"

class Selectable;

// A dialog that lies on the overlay, above every screen. Its room names its layout, and the overlay adds it;
// OverlayScreen::Module finds it.
class OverlayModule : public BaseModule {
public:
    virtual eTray OverlayTray() const { return eTray::none; } // the tray that it is, if it is one
    virtual bool StartsHidden() const { return true; }
    // The back key closes the first open dialog in this order; 0: it never closes this one.
    virtual int BackKeyOrder() const { return 0; }
    virtual void Close() { CloseModule(); }
    // Its button beside the screens: what freezes their controls freezes it too.
    virtual Selectable* ScreenButton() const { return nullptr; }
    virtual bool IsAccountDetails() const { return false; }
    // Keys and controllers stay on it while it is open.
    virtual bool CoversScreens() const { return false; }
};
