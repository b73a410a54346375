#include "data/DTroopPiece.h"
#include "data/GameData.h"

// Finds a figure by its id; an unknown id gives the classic idle one or null, as hasDefault asks.
const DTroopPiece* DTroopPiece::GetTroop(std::string_view id, bool hasDefault)
{
    const DTroopPiece* piece = GameData::troopPiece().Item(id);
    return piece || !hasDefault ? piece : GameData::troopPiece().troop_classic_stance_idle();
}
