#pragma once
#include <vector>

class Territory;

// The answer to a question about the board. It takes over the memory of an earlier answer, so the millions of
// questions that AI players ask allocate nothing. Main thread only.
class TerritoryList : public std::vector<Territory*> {
public:
    TerritoryList();
    TerritoryList(const TerritoryList&) = default;
    TerritoryList(TerritoryList&&) = default;
    TerritoryList& operator=(const TerritoryList&) = default;
    TerritoryList& operator=(TerritoryList&&) = default;
    ~TerritoryList();

    static TerritoryList Of(auto&& countries) // a part of the board, in its order
    {
        TerritoryList list;
        for (Territory* country : countries) list.push_back(country);
        return list;
    }
};
