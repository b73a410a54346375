/*
 * Looks up nested objects by key and returns pointers into the source, not copies; an empty key
 * finds nothing.
 */
#include "core/values/DictionaryUtil.h"

const Json* DictionaryUtil::GetObject(const Json& source, std::string_view key)
{
    const Json* value = key.empty() ? nullptr : source.Find(key);
    return value && value->IsObject() ? value : nullptr;
}

std::optional<std::vector<const Json*>> DictionaryUtil::GetObjectArray(const Json& source, std::string_view key)
{
    const Json* value = key.empty() ? nullptr : source.Find(key);
    if (!value || !(value->IsList() || value->IsObject())) return {};
    std::vector<const Json*> objects;
    // Other items are skipped, so places in the result can differ from those in the list.
    for (const Json& item : value->Items())
        if (item.IsObject()) objects.push_back(&item);
    return objects;
}
