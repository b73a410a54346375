/*
 * Keeps fitted lines in two maps, one for win chances and one for ideal units, each entry together
 * with the question it answers. The estimator tries to get a line first and adds one after a miss.
 * The maps are separate because the value in a question means a ratio in one and a win chance in
 * the other.
 */
#include "dice/EstimatorCache.h"
#include <unordered_map>
#include <utility>

namespace Qel::Dice {

namespace {
using Lines = std::unordered_map<int, std::pair<EstimatorCache::Question, EstimatorCache::Line>>;

Lines& WinChanceCache()
{
    static Lines lines;
    return lines;
}

Lines& IdealUnitCache()
{
    static Lines lines;
    return lines;
}

bool TryGet(const Lines& lines, int key, const EstimatorCache::Question& question, EstimatorCache::Line& line)
{
    auto known = lines.find(key);
    // An equal key with another question counts as a miss, and line stays untouched. The caller
    // then fits its own line, and adding that replaces this entry.
    if (known == lines.end() || known->second.first != question) return false;
    line = known->second.second;
    return true;
}
} // namespace

bool EstimatorCache::TryGetWinChance(int key, const Question& question, Line& line)
{
    return TryGet(WinChanceCache(), key, question, line);
}

void EstimatorCache::AddWinChance(int key, const Question& question, const Line& line)
{
    WinChanceCache().insert_or_assign(key, std::pair(question, line));
}

bool EstimatorCache::TryGetIdealUnit(int key, const Question& question, Line& line)
{
    return TryGet(IdealUnitCache(), key, question, line);
}

void EstimatorCache::AddIdealUnit(int key, const Question& question, const Line& line)
{
    IdealUnitCache().insert_or_assign(key, std::pair(question, line));
}

void EstimatorCache::Clear()
{
    WinChanceCache().clear();
    IdealUnitCache().clear();
}

} // namespace Qel::Dice
