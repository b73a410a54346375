/*
 * Ties an object to a shared pointer whose deleter destroys it, unless it is gone already.
 */
#include "engine/canvas/ObjectTemplate.h"
#include "engine/canvas/Layout.h"

std::shared_ptr<Referable> ObjectTemplate::Make(const std::function<Object&(Object& parent)>& build)
{
    Object& object = build(Layout::Originals());
    return {&object, [there = Ref<Object>(object)](Referable*) {
                if (there) there->Destroy();
            }};
}
