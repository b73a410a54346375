#pragma once
#include "screens/profile/ProfilePanel.h"

class AvatarData;

// The troops that somebody defeated and lost, and the player's own piece, in colour as far as it has earned it.
class ProfileTroops final : public ProfilePanel {
public:
    void Enter(int defeated, int lost, const AvatarData& looks);
    static float FillShare(int defeated, int lost);
};
