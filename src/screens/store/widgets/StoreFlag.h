#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/PartFinder.h"

class ZorvStoreItem;

// Says in the corner of something that it is free, new or on sale. Light runs over it every few seconds.
class StoreFlag final : public PartFinder {
public:
    enum class CategoryType { None = 0, Free = 1, New = 2, Sale = 3 };

    void Initialize(CategoryType category);
    static CategoryType NewsOf(const ZorvStoreItem& item); // on sale, else new to the player, else none

private:
    void RunSheen();

    Fresh<CategoryType> _category;
    Fresh<Tween> _next;
};
