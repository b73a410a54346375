/*
 * Works out how a whole battle ends by following each possible result of its first round into the
 * smaller battle that is left. Those battles come from BattleCache and the rounds from RoundCache,
 * so odds already calculated there are used again. Both loss arrays are stored in _odds in one
 * step, so a reader finds either nothing or a complete pair. The win chances are the last entries
 * of these arrays, so Calculate, ReadBytes or Extrapolate has to supply the odds before they are
 * asked for.
 */
#include "dice/BattleInfo.h"
#include "dice/BattleCache.h"
#include "dice/RoundCache.h"
#include "dice/WaitForThread.h"
#include "dice/util/MathUtil.h"
#include <stdexcept>

namespace Qel::Dice {

using Utility::MathUtil;

namespace {
double Last(std::span<const double> chances)
{
    if (chances.empty()) throw std::logic_error("these odds are not calculated yet");
    return chances.back();
}

// Adds the chances of what follows, after that many losses.
void Add(std::vector<double>& sums, int losses, double chance, std::span<const double> following)
{
    // With 5 units and 2 of them lost, the following battle has 4 entries and fills sums 2 to 5,
    // so its last entry lands on the last one here.
    for (std::size_t i = 0; i < following.size(); ++i) sums[losses + i] += chance * following[i];
}

// The losses of a small battle, spread over a larger army; the last entry is for the caller.
std::vector<double> Stretch(std::span<const double> chances, int units)
{
    // The entry for losing everything is no part of the curve, so reading stops just before it.
    // ExtrapolateOdds refuses armies below 1, which leaves at least one entry to read.
    int last = int(chances.size()) - 2;
    std::vector<double> stretched(units + 1);
    for (int i = 0; i < units; ++i) {
        // From 4 entries to 7 units, last is 2: i = 1 gives place 0.5, halfway between entries 0
        // and 1, and i = 5 gives 2.5, where both ends clamp to entry 2. A single unit would divide
        // by 0.
        double place = units > 1 ? double(i) / (units - 1) * (last + 1) : 0;
        int low = MathUtil::Clamp(MathUtil::FloorToInt(place), 0, last);
        int high = MathUtil::Clamp(MathUtil::CeilToInt(place), 0, last);
        stretched[i] = low == high ? chances[low] : MathUtil::Lerp(chances[low], chances[high], place - low);
    }
    return stretched;
}
} // namespace

std::span<const double> BattleInfo::AttackLossChances() const
{
    return Utility::Values(_odds.Get().attackLossChances);
}

std::span<const double> BattleInfo::DefendLossChances() const
{
    return Utility::Values(_odds.Get().defendLossChances);
}

double BattleInfo::AttackWinChance() const
{
    return Last(DefendLossChances());
}

double BattleInfo::DefendWinChance() const
{
    return Last(AttackLossChances());
}

double BattleInfo::UnresolvedChance() const
{
    if (!_battleConfig.IsEarlyStop()) return 0;
    // DefendWinChance is 0 with a stop value, so this is what the attacker's win leaves over.
    // Rounding can push it just below 0.
    double chance = 1 - AttackWinChance() - DefendWinChance();
    return chance < 0 ? 0 : chance;
}

bool BattleInfo::IsReady() const
{
    return !AttackLossChances().empty() && !DefendLossChances().empty();
}

// Two threads may both find nothing and calculate; their results are equal, and the earlier one
// stays valid for whoever is reading it.
void BattleInfo::Calculate()
{
    if (!IsReady()) _odds.Set(CalculateOdds());
}

Routine BattleInfo::CalculateCoroutine()
{
    if (IsReady()) co_return;
    // The lambda owns a share of this battle, so it outlives the work; the battle must already be
    // held by a shared_ptr.
    co_await WaitForThread([self = shared_from_this()] { self->Calculate(); });
}

BattleInfo::Odds BattleInfo::CalculateOdds() const
{
    int attackers = _battleConfig.AttackUnitCount(), defenders = _battleConfig.DefendUnitCount();
    if (_battleConfig.StopUntil() < 0 || attackers < _battleConfig.StopUntil() || defenders < 0)
        throw std::invalid_argument("no battle has so few units");
    // A round that compares no dice costs no units, so the recursion below would ask for the same
    // battle without end.
    if (_roundConfig.ChallengeCount() < 1) throw std::invalid_argument("without dice no battle ends");
    std::vector<double> attack(attackers + 1), defend(defenders + 1);

    if (_battleConfig.IsEarlyStop()) {
        auto toTheEnd = BattleCache::Get(_roundConfig, _battleConfig.WithoutStopUntil());
        toTheEnd->Calculate();
        // With 10 attackers that stop at 4, the battle to the end has 6. Its entries 0 to 5 are
        // copied; its entry 6, a defeat there, means a stop here and is left out, so entries 6 to
        // 10 stay 0.
        std::ranges::copy(toTheEnd->AttackLossChances().first(attackers - _battleConfig.StopUntil()), attack.begin());
        std::ranges::copy(toTheEnd->DefendLossChances(), defend.begin());
        return {std::move(attack), std::move(defend)};
    }

    auto round = RoundCache::Get(_roundConfig.WithBattle(_battleConfig));
    round->Calculate();
    // Each compared pair costs one side a unit. For 3 against 2 units with 3 and 2 dice this is 2:
    // losses of 0 and 2 end the battle, 1 and 1 leave 2 against 1, and 2 and 0 leave 1 against 2.
    int lostTogether = int(round->AttackLossChances().size()) - 1;
    for (int attackLoss = 0; attackLoss <= lostTogether; ++attackLoss) {
        double chance = round->AttackLossChances()[attackLoss];
        if (chance <= 0) continue;
        int defendLoss = lostTogether - attackLoss;
        if (attackers <= attackLoss || defenders <= defendLoss) {
            attack[attackLoss] += chance;
            defend[defendLoss] += chance;
            continue;
        }
        auto rest = BattleCache::Get(_roundConfig, {attackers - attackLoss, defenders - defendLoss, 0});
        rest->Calculate();
        Add(attack, attackLoss, chance, rest->AttackLossChances());
        Add(defend, defendLoss, chance, rest->DefendLossChances());
    }
    return {std::move(attack), std::move(defend)};
}

std::shared_ptr<BattleInfo> BattleInfo::Extrapolate(const Dice::BattleConfig& battleConfig,
                                                    double attackWinChance) const
{
    if (!IsReady()) return nullptr;
    auto stretched = std::make_shared<BattleInfo>(battleConfig, _roundConfig);
    // Storing the odds at once makes the new battle ready, so a later Calculate does not replace
    // them.
    stretched->_odds.Set(ExtrapolateOdds(battleConfig, attackWinChance));
    return stretched;
}

BattleInfo::Odds BattleInfo::ExtrapolateOdds(const Dice::BattleConfig& battleConfig, double attackWinChance) const
{
    int attackers = battleConfig.AttackUnitCount(), defenders = battleConfig.DefendUnitCount();
    if (std::min({attackers, defenders, _battleConfig.AttackUnitCount(), _battleConfig.DefendUnitCount()}) < 1)
        throw std::invalid_argument("no battle has so few units");
    if (attackWinChance < 0) attackWinChance = AttackWinChance();

    std::vector<double> attack = Stretch(AttackLossChances(), attackers);
    std::vector<double> defend = Stretch(DefendLossChances(), defenders);
    // For a win chance of 0.3, attack ends in 0.7 and its earlier entries are normalized to 0.3;
    // defend has it the other way round.
    attack.back() = 1 - attackWinChance;
    defend.back() = attackWinChance;
    MathUtil::NormalizeSum(attack, attackWinChance, 0, attackers);
    MathUtil::NormalizeSum(defend, 1 - attackWinChance, 0, defenders);
    return {std::move(attack), std::move(defend)};
}

int BattleInfo::GetByteLength() const
{
    const Odds& odds = _odds.Get();
    return _battleConfig.GetByteLength() + Utility::ByteBuffer::GetByteLength(odds.attackLossChances) +
           Utility::ByteBuffer::GetByteLength(odds.defendLossChances);
}

void BattleInfo::WriteBytes(Utility::ByteBuffer& buffer) const
{
    _battleConfig.WriteBytes(buffer);
    buffer.WriteDoubleArray(_odds.Get().attackLossChances);
    buffer.WriteDoubleArray(_odds.Get().defendLossChances);
}

void BattleInfo::ReadBytes(Utility::ByteBuffer& buffer)
{
    // The config comes first because its counts give the array lengths, widened so that adding 1
    // cannot overflow. The round config is not in the bytes and stays as constructed.
    _battleConfig.ReadBytes(buffer);
    auto attackLossChances = buffer.ReadDoubleArray(int64_t(_battleConfig.AttackUnitCount()) + 1);
    auto defendLossChances = buffer.ReadDoubleArray(int64_t(_battleConfig.DefendUnitCount()) + 1);
    _odds.Set({std::move(attackLossChances), std::move(defendLossChances)});
}

} // namespace Qel::Dice
