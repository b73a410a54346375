#pragma once
#include "assets/AvatarData.h"

class DContent;

// What the player of this device has chosen to look like, in and outside matches.
class ZorvUserCustomization {
public:
    const DAvatar& Avatar() const { return _looks.Avatar(); }
    const DPlayerColor& Color() const { return _looks.Color(); }
    const DFrame& Frame() const { return _looks.Frame(); }
    const DDice& Dice() const { return _looks.Dice(); }
    const DTroopPiece& Troop() const { return _looks.Troop(); }
    const AvatarData& Looks() const { return _looks; }

    void UpdateContent(const DContent* content); // wears it, if it is something to wear

    // The stored text. What it lacks or what can't be read is the default.
    std::string Write() const;
    static ZorvUserCustomization Read(std::string_view text);

private:
    AvatarData _looks;
};
