/*
 * Reads a map pack and, if its "bonus" list starts with an object, makes that first entry a plain
 * item of the same category.
 */
#include "store/catalogue/ZorvStoreMapPack.h"

void ZorvStoreMapPack::Initialize(const Json& data, StoreCategoryType category)
{
    ZorvStoreItem::Initialize(data, category);
    const Json::List& bonuses = data["bonus"].Items();
    if (bonuses.empty() || !bonuses.front().IsObject()) return;
    _bonus = std::make_shared<ZorvStoreItem>();
    _bonus->Initialize(bonuses.front(), category);
}
