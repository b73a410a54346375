#pragma once
#include "engine/base/Random.h"
#include <string_view>
#include <vector>

// What all tables share, whatever their rows are.
class AnySheet {
public:
    virtual ~AnySheet() = default;
    virtual int Count() const = 0;
    virtual void FindReferences() {} // joins the rows to their texts

    // The program's one table of a kind, built when it is first asked for and then there until the end.
    template <class Sheet> static Sheet& Get()
    {
        static Sheet& sheet = *new Sheet;
        return sheet;
    }
};

// A table: rows in their written order that live as long as the program. They never move or change, so code holds them
// as pointers and compares these. The tables themselves are compiled from sheets/ and texts/, with one accessor a row.
template <class T> class NeoSheet : public AnySheet {
public:
    class Iterator {
    public:
        explicit Iterator(const T* row) : _row(row) {}
        const T* operator*() const { return _row; }
        Iterator& operator++() { return ++_row, *this; }
        bool operator==(const Iterator&) const = default;

    private:
        const T* _row;
    };

    int Count() const final { return _count; }
    const T* Item(int place) const { return Contains(place) ? Row(place) : nullptr; }
    const T* Item(std::string_view id) const // the first row of just this id, or none
    {
        const T* found = Find([id](const T& row) { return row.id == id; });
        if constexpr (requires(T row) { row.otherID; })
            if (!found && !id.empty()) found = Find([id](const T& row) { return row.otherID == id; });
        return found;
    }
    std::string_view Text(std::string_view id) const // what the row says in the current language, or nothing
    {
        const T* row = Item(id);
        return row ? row->copy() : std::string_view();
    }
    bool Contains(int place) const { return place >= 0 && place < _count; }
    bool Contains(std::string_view id) const { return Item(id); }
    int IndexOf(const T* row) const // -1 for a row of another table
    {
        for (int i = 0; i < _count; ++i)
            if (Row(i) == row) return i;
        return -1;
    }

    const T* Random() const { return Row(::Random::Range(0, _count)); }

    template <class Test> const T* Find(Test test) const
    {
        for (const T* row : *this)
            if (test(*row)) return row;
        return nullptr;
    }
    template <class Test> const T* FindLast(Test test) const
    {
        for (int i = _count - 1; i >= 0; --i)
            if (test(*Row(i))) return Row(i);
        return nullptr;
    }
    template <class Test> std::vector<const T*> FindAll(Test test) const
    {
        std::vector<const T*> rows;
        for (const T* row : *this)
            if (test(*row)) rows.push_back(row);
        return rows;
    }
    template <class Test> bool Exists(Test test) const { return Find(test); }
    template <class Test> bool TrueForAll(Test test) const
    {
        return !Find([&](const T& row) { return !test(row); });
    }

    Iterator begin() const { return Iterator(Row(0)); }
    Iterator end() const { return Iterator(Row(_count)); }

protected:
    NeoSheet(const NeoSheet&) = delete;
    explicit NeoSheet(int count) : _count(count), _data(new T[std::size_t(count)]) {}
    const T* Row(int place) const { return _data + place; }

    int _count;
    T* const _data; // until the program ends
};
