/*
 * Holds a player's look as ids and turns them into catalogue rows only when asked. All
 * constructors end in the one that takes every id, and the lobby index that comes with them tells
 * whether the look belongs to a seat.
 */
#include "assets/AvatarData.h"
#include "data/GameData.h"
#include "match/players/PhotonUser.h"

// Passes no lobby index, so it stays -1 and IsInGame() is false.
AvatarData::AvatarData()
    : AvatarData(std::string(GameData::avatars().AVATAR1MFR()->id),
                 std::string(GameData::playerColor().color_red()->id),
                 std::string(GameData::frame().frame_classic()->id),
                 std::string(GameData::dice().dice_classicDefault_base_red()->id),
                 std::string(GameData::troopPiece().troop_classic_stance_idle()->id))
{
}

AvatarData::AvatarData(const PhotonUser& player)
    : AvatarData(player.avatarID, player.colorID, player.frameID, player.diceID, player.troopID, player.LobbyIndex())
{
}

AvatarData::AvatarData(std::string avatarID, std::string colorID, std::string frameID, std::string diceID,
                       std::string troopID, int lobbyIndex)
    : _avatarID(std::move(avatarID)), _colorID(std::move(colorID)), _frameID(std::move(frameID)),
      _diceID(std::move(diceID)), _troopID(std::move(troopID)), _lobbyIndex(lobbyIndex)
{
}

// Looks the row up anew on each call, as the object keeps no pointer to it. The result is
// dereferenced at once, so the lookup must give a row for an unknown id too.
const DAvatar& AvatarData::Avatar() const
{
    return *DAvatar::GetAvatar(_avatarID, true);
}

const DPlayerColor& AvatarData::Color() const
{
    return *DPlayerColor::GetColor(_colorID, true);
}

const DFrame& AvatarData::Frame() const
{
    return *DFrame::GetFrame(_frameID, true);
}

const DDice& AvatarData::Dice() const
{
    return *DDice::GetDice(_diceID, true);
}

const DTroopPiece& AvatarData::Troop() const
{
    return *DTroopPiece::GetTroop(_troopID, true);
}
