#pragma once
#include "match/players/GamePlayerColor.h"
#include <string>

class DAvatar;
class DDice;
class DFrame;
class DPlayerColor;
class DTroopPiece;
class PhotonUser;

// What a player has chosen to look like. Unknown ids are shown as the catalogue's defaults.
class AvatarData {
public:
    AvatarData();                                  // the defaults themselves
    explicit AvatarData(const PhotonUser& player); // a seat, of a match or of its setup
    AvatarData(std::string avatarID, std::string colorID, std::string frameID, std::string diceID, std::string troopID,
               int lobbyIndex = -1);

    const std::string& AvatarID() const { return _avatarID; }
    const std::string& ColorID() const { return _colorID; }
    const std::string& FrameID() const { return _frameID; }
    const std::string& DiceID() const { return _diceID; }
    const std::string& TroopID() const { return _troopID; }
    bool IsInGame() const { return _lobbyIndex >= 0; }

    const DAvatar& Avatar() const;
    const DPlayerColor& Color() const;
    const DFrame& Frame() const;
    const DDice& Dice() const;
    const DTroopPiece& Troop() const;
    GamePlayerColor GameColor() const { return GamePlayerColor(_colorID, _lobbyIndex); } // of seat 0 outside a match

private:
    std::string _avatarID, _colorID, _frameID, _diceID, _troopID;
    int _lobbyIndex = -1;
};
