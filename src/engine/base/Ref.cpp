/*
 * Each Referable shares a small counted block with its Refs, which outlives it while Refs remain;
 * whoever goes last deletes it. While a CloneScope lives, Refs that are copied or moved enter
 * themselves in it, and its end turns those that point into the original towards the copy.
 */
#include "engine/base/Ref.h"
#include "engine/base/CloneScope.h"

namespace {
CloneScope* cloning = nullptr;
}

bool Cloning::IsActive()
{
    return cloning;
}

CloneScope::CloneScope() : _outer(cloning)
{
    cloning = this;
}

CloneScope::~CloneScope()
{
    // The temporary Ref below must not enter or leave the set that this loop walks through.
    cloning = nullptr;
    for (RefBase* ref : _refs) {
        if (!ref->_life) continue;
        auto found = _copies.find(ref->_life->who);
        // What lies outside the copied part has no copy, so the Ref stays with the original.
        if (found == _copies.end()) continue;
        // The copy is of the very same class, so its parts lie at the same distances.
        std::ptrdiff_t part = static_cast<char*>(ref->_target) - reinterpret_cast<char*>(ref->_life->who);
        RefBase turned(found->second, reinterpret_cast<char*>(found->second) + part);
        *ref = turned;
    }
    cloning = _outer;
}

void Referable::Forget()
{
    _isGone = true;
    if (!_life) return;
    _life->who = nullptr;
    // With Refs left, the last of them deletes it in Release or on assignment.
    if (_life->count == 0) delete _life;
    _life = nullptr;
}

RefBase::RefBase(const Referable* who, void* target)
{
    // A Ref made after Forget is none from the start, so no new block is made for a dying object.
    if (!who || who->_isGone) return;
    if (!who->_life) who->_life = new Referable::Life{const_cast<Referable*>(who), 0};
    _life = who->_life;
    ++_life->count;
    _target = target;
}

RefBase::RefBase(const RefBase& other) : _life(other._life), _target(other._target)
{
    if (_life) ++_life->count;
    if (cloning) cloning->_refs.insert(this);
}

RefBase::RefBase(RefBase&& other) noexcept : _life(other._life), _target(other._target)
{
    other._life = nullptr;
    other._target = nullptr;
    if (cloning) cloning->_refs.insert(this);
}

RefBase& RefBase::operator=(const RefBase& other)
{
    // Counted up before the old one is counted down, so assigning a Ref to itself doesn't delete
    // its block.
    if (other._life) ++other._life->count;
    Referable::Life* life = other._life;
    void* target = other._target;
    if (_life && --_life->count == 0 && !_life->who) delete _life;
    _life = life;
    _target = target;
    return *this;
}

RefBase& RefBase::operator=(RefBase&& other) noexcept
{
    // The former target goes to the other Ref, which gives it up at its own end.
    std::swap(_life, other._life);
    std::swap(_target, other._target);
    return *this;
}

void RefBase::Release()
{
    // The scope keeps bare addresses of Refs, so one that ends must leave it first.
    if (cloning) cloning->_refs.erase(this);
    if (_life && --_life->count == 0 && !_life->who) delete _life;
    _life = nullptr;
}
