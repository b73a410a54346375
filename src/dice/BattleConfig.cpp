/*
 * Hashes a battle's three counts and moves them to and from a byte buffer, where WriteBytes and
 * ReadBytes have to keep the same order.
 */
#include "dice/BattleConfig.h"
#include "dice/util/ByteBuffer.h"
#include "dice/util/HashCode.h"

namespace Qel::Dice {

int BattleConfig::GetHashCode() const
{
    return Utility::HashCode::Combine(-1258430588, _attackUnitCount, _defendUnitCount, _stopUntil);
}

// Three ints of 4 bytes each; a field added to WriteBytes has to be counted here too.
int BattleConfig::GetByteLength() const
{
    return 12;
}

void BattleConfig::WriteBytes(Utility::ByteBuffer& buffer) const
{
    buffer.WriteInt(_attackUnitCount);
    buffer.WriteInt(_defendUnitCount);
    buffer.WriteInt(_stopUntil);
}

void BattleConfig::ReadBytes(Utility::ByteBuffer& buffer)
{
    _attackUnitCount = buffer.ReadInt();
    _defendUnitCount = buffer.ReadInt();
    _stopUntil = buffer.ReadInt();
}

} // namespace Qel::Dice
