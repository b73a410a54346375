#include "dice/RoundConfig.h"
#include "dice/util/ByteBuffer.h"
#include "dice/util/HashCode.h"

namespace Qel::Dice {

void RoundConfig::SetMaxAttackDice(int maxAttackDice)
{
    if (maxAttackDice > 0) _attackDiceCount = std::min(_attackDiceCount, maxAttackDice);
}

void RoundConfig::ApplyAugments(DiceAugment attackAugment, DiceAugment defendAugment)
{
    if (Has(attackAugment, DiceAugment::IsZombie)) _attackDiceCount = std::max(_attackDiceCount - 1, 1);
    if (Has(defendAugment, DiceAugment::OnCapital)) ++_defendDiceCount;
    if (Has(defendAugment, DiceAugment::IsBehindWall)) ++_defendDiceCount;
    if (Has(defendAugment, DiceAugment::IsZombie)) _favourDefenderOnDraw = false;
}

RoundConfig RoundConfig::WithAugments(DiceAugment attackAugment, DiceAugment defendAugment) const
{
    RoundConfig changed = *this;
    changed.ApplyAugments(attackAugment, defendAugment);
    return changed;
}

int RoundConfig::GetHashCode() const
{
    return Utility::HashCode::Combine(825439162, _diceFaceCount, _attackDiceCount, _defendDiceCount,
                                      _favourDefenderOnDraw);
}

int RoundConfig::GetByteLength() const
{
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
