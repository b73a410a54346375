#pragma once
#include "engine/base/Ref.h"
#include <unordered_map>
#include <unordered_set>

// One run of Object::Clone: notes every Ref copied meanwhile and turns those into the subtree to the copy.
class CloneScope {
public:
    CloneScope();
    ~CloneScope(); // turns the Refs
    void Note(const Referable& original, Referable& copy) { _copies[&original] = &copy; }

private:
    friend class RefBase;
    std::unordered_map<const Referable*, Referable*> _copies;
    std::unordered_set<RefBase*> _refs;
    CloneScope* _outer;
};
