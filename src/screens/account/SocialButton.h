#pragma once
#include "backend/Zorv.h"
#include "ui/widgets/GenericButton.h"

class ZorvSocialNetwork;

// A link to the player's account at another service: whether it is there, and at a press the other way round. Only
// where the build supports that service.
class SocialButton final : public GenericButton {
public:
    static void ShowAll(Object& row); // or none of them, where none is offered
    void UpdateColorAndCopy();

    void Read(const LayoutNode& settings) override;
    void Created() override;

private:
    static bool AreOffered(); // to this player, in this build
    ZorvSocialNetwork* SocialNetwork() const;
    void OnPressed();

    Zorv::SocialNetworkID socialNetworkID = Zorv::SocialNetworkID::None;
    EventToken _stateChanged;
};
