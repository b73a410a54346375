#pragma once

// Picks from lists through the engine's own random source, which everybody else advances too.
class ToolsRandom {
public:
    // An empty list gives the empty value.
    template <class List> static typename List::value_type Random(const List& list)
    {
        if (list.empty()) return {};
        return list[DrawIndex(int(list.size()))];
    }

private:
    static int DrawIndex(int count);
};
