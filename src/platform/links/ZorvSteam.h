#pragma once
#include "platform/links/ZorvSocialNetwork.h"

class ZorvSteam final : public ZorvSocialNetwork {
public:
    ZorvSteam();
    bool IsSupported() const override;

private:
    bool IsStarted() const override;
    void Start(Answer done) override;
    bool IsSignedIn() const override;
    void SignIn(Answer done) override;
    void SignOut() override;
    void GetCredential(Credential done) override;
    void OnLinked() override;
};
