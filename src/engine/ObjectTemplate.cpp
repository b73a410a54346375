/*
 * Builds templates under one shared inactive parent that stays across loads, and hands them out
 * with shared ownership.
 */
#include "engine/ObjectTemplate.h"

namespace {
Object& Shelf()
{
    static Ref<Object> shelf;
    if (!shelf) {
        shelf = Object::New("templates");
        shelf->SetActive(false);
        shelf->KeepAcrossLoads();
    }
    return *shelf;
}
} // namespace

std::shared_ptr<Referable> ObjectTemplate::Make(const std::function<Object&(Object& parent)>& build)
{
    Object& object = build(Shelf());
    // The last owner destroys the object through the engine, unless it is already gone.
    return {&object, [there = Ref<Object>(object)](Referable*) {
                if (there) there->Destroy();
            }};
}
