/*
 * Recycles list memory: a dying list is emptied and its buffer joins a shared pool, from which the
 * next default-built list takes one by swapping.
 */
#include "match/board/TerritoryList.h"

namespace {
constexpr std::size_t mostSpares = 50;

std::vector<std::vector<Territory*>>& Spares()
{
    static auto& spares = *new std::vector<std::vector<Territory*>>; // lists of the last moment still come back here
    return spares;
}
} // namespace

TerritoryList::TerritoryList()
{
    auto& spares = Spares();
    if (spares.empty()) return;
    swap(spares.back());
    spares.pop_back();
}

TerritoryList::~TerritoryList()
{
    auto& spares = Spares();
    // Lists without a buffer, such as moved-from ones, bring nothing worth keeping.
    if (!capacity() || spares.size() >= mostSpares) return;
    clear();
    spares.push_back(std::move(static_cast<std::vector<Territory*>&>(*this)));
}
