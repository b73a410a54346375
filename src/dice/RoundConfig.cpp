/*
 * Limits the attack dice, hashes the rules of a round and moves them to and from a byte buffer in
 * one fixed order.
 */
#include "dice/RoundConfig.h"
#include "dice/util/ByteBuffer.h"
#include "dice/util/HashCode.h"

namespace Qel::Dice {

void RoundConfig::SetMaxAttackDice(int maxAttackDice)
{
    // The limit can lower the count but not raise it: 3 dice become 2 with a limit of 2 and stay 3
    // with a limit of 5.
    if (maxAttackDice > 0) _attackDiceCount = std::min(_attackDiceCount, maxAttackDice);
}

int RoundConfig::GetHashCode() const
{
    return Utility::HashCode::Combine(825439162, _diceFaceCount, _attackDiceCount, _defendDiceCount,
                                      _favourDefenderOnDraw);
}

int RoundConfig::GetByteLength() const
{
    // Three ints of 4 bytes and one byte for the bool.
    return 13;
}

void RoundConfig::WriteBytes(Utility::ByteBuffer& buffer) const
{
    buffer.WriteInt(_diceFaceCount);
    buffer.WriteInt(_attackDiceCount);
    buffer.WriteInt(_defendDiceCount);
    buffer.WriteBool(_favourDefenderOnDraw);
}

void RoundConfig::ReadBytes(Utility::ByteBuffer& buffer)
{
    _diceFaceCount = buffer.ReadInt();
    _attackDiceCount = buffer.ReadInt();
    _defendDiceCount = buffer.ReadInt();
    _favourDefenderOnDraw = buffer.ReadBool();
}

} // namespace Qel::Dice
