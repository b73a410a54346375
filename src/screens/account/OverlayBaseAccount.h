#pragma once
#include "backend/account/ZorvUserAccount.h"
#include "screens/account/AccountForm.h"
#include "ui/screens/OverlayModule.h"

class DTranslation;
class HoverButton;
class Label;

// A step of adding, changing or recovering what somebody signs in with: a title, a sentence, fields, a line for what is
// wrong with them. The account knows the flow that the steps belong to; each leads on to the next.
class OverlayBaseAccount : public OverlayModule {
public:
    explicit OverlayBaseAccount(eTray id) : _id(id) {}

    void Open();
    eTray OverlayTray() const override { return _id; }
    bool IsAccountDetails() const override { return true; }
    bool CoversScreens() const override { return true; }
    void Init() override;
    void OnUpdate() override { _form.Step(); }
    void OnOpenTray() override;
    void OnCloseTray() override;

protected:
    using UserFlow = ZorvUserAccount::UserFlow;
    static ZorvUserAccount& Account();
    static UserFlow Flow() { return Account().Flow(); }
    static bool IsAbout(std::initializer_list<UserFlow> flows);

    virtual void SetProperties() {} // whenever it opens: titles by flow, empty fields
    virtual void OnCloseClick();
    void SetTitle(const DTranslation* text);
    void SetDescription(std::string_view text);
    void SetError(int code); // ACCOUNT_SUCCESS: nothing is wrong
    // What becomes of an answer: nothing when the call itself failed, for that was told; an error below the fields; or
    // the next step.
    ZorvUserAccount::Callback Then(std::function<void()> onSuccess);

    AccountForm _form;

private:
    const eTray _id;
    Ref<Label> _titleLabel, _descriptionLabel, _errorLabel;
    Ref<HoverButton> _closeButton;
};
