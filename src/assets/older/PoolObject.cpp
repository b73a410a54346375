/*
 * Records which components and direct children of a copy are on, switches them all off on its
 * return and restores the recorded ones when it leaves. PoolBehaviour parts hear of both through
 * the two events, raised once the switching is done.
 */
#include "assets/older/PoolObject.h"
#include "engine/base/Log.h"

void PoolObject::Created()
{
    // A second recording, taken in the pool, would note the parts as off; ReturnToPool calls this
    // too, so only the first call counts.
    if (std::exchange(_initialized, true)) return;
    for (Component* component : Self().GetBelow<Component>(Inactive::Include))
        if (component != this) _parts.push_back({component, component->IsEnabled()});
    for (int i = 0; i < Self().ChildCount(); ++i) _objectStates.push_back(Self().Child(i).IsActive());
    for (PoolBehaviour* behaviour : Self().GetBelow<PoolBehaviour>(Inactive::Include)) behaviour->SetPoolObject(this);
}

void PoolObject::ReturnToPool()
{
    Created();
    if (myPool)
        myPool->PoolObjectReturned(*this);
    else
        Log::Error("I DONT HAVE A POOL and it's Summer!", &Self());
    Self().SetLocalPosition({0, 0, 0});
    Self().SetLocalRotation({1, 0, 0, 0});
    for (const Part& part : _parts)
        if (part.component) part.component->SetEnabled(false);
    for (int i = 0; i < Self().ChildCount(); ++i) Self().Child(i).SetActive(false);
    _inPool = true;
    ReturnToPoolEvent.Raise();
}

void PoolObject::AwakeFromPool()
{
    for (const Part& part : _parts)
        if (part.component && part.isEnabled) part.component->SetEnabled(true);
    // Children beyond the recording, such as a third when two were noted, are switched on.
    for (int i = 0; i < Self().ChildCount(); ++i)
        if (i >= int(_objectStates.size()) || _objectStates[std::size_t(i)]) Self().Child(i).SetActive(true);
    _inPool = false;
    AwakeFromPoolEvent.Raise();
}

void PoolBehaviour::SetPoolObject(PoolObject* poolObject)
{
    // Old subscriptions go first, so a repeated call can't answer twice; null just ends them.
    _awake.Clear();
    _return.Clear();
    if (!poolObject) return;
    _awake = poolObject->AwakeFromPoolEvent.Add([this] { OnAwakeFromPool(); });
    _return = poolObject->ReturnToPoolEvent.Add([this] { OnReturnToPool(); });
}
