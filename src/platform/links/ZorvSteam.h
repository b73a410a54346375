#pragma once
#include "platform/links/ZorvSocialNetwork.h"

class ZorvSteam final : public ZorvSocialNetwork {
public:
    ZorvSteam();
    bool IsSupported() const override;
    void SendFriendList(); // once a run: friends there who play, too, become friends here

private:
    bool _hasSentFriends = false;
    bool IsStarted() const override;
    void Start(Answer done) override;
    bool IsSignedIn() const override;
    void SignIn(Answer done) override;
    void SignOut() override;
    void GetCredential(Credential done) override;
    void OnLinked() override;
};
