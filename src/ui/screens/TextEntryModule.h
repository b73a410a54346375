#pragma once
#include "ui/screens/TextEntryErrorModule.h"

// A tray with one field and a close button. Whoever builds on it judges what was typed.
class TextEntryModule : public TextEntryErrorModule {
public:
    void Init() override;
    void OnOpenTray() override;
    virtual void ProcessInput(const std::string& text); // overrides call this first: the former error is over
    virtual void OnCloseClick();

protected:
    Ref<TextField> _inputField;
    bool _wasCancelled = false; // the last edit, by Escape: the text is what it was before
};
