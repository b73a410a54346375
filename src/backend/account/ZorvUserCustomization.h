#pragma once
#include "assets/AvatarData.h"

class DContent;
class Json;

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
    void Parse(const Json& reply);               // of the backend; what it lacks is the default

    void Fields(auto& field)
    {
        Ids ids = GetIds();
        field("_avatarID", ids.avatar), field("_colorID", ids.color), field("_frameID", ids.frame);
        field("_diceID", ids.dice), field("_troopID", ids.troop);
        SetIds(std::move(ids));
    }

private:
    struct Ids {
        std::string avatar, color, frame, dice, troop;
    };
    Ids GetIds() const;
    void SetIds(Ids ids); // empty ones are the defaults

    AvatarData _looks;
};
