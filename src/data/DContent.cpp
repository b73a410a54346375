/*
 * Answers what can differ by build and player for a catalogue row, asking the inventory and
 * preferences by its id at each call. Owned things count as seen even if SetHasSeen was never
 * called.
 */
#include "data/DContent.h"
#include "core/device/Platform.h"
#include "core/settings/CachedPrefs.h"
#include "data/DataHost.h"
#include "data/TranslationData.h"
#include "engine/base/Culture.h"

bool DContent::IsVisible() const
{
    return !debugOnly || Platform::isDevelopment();
}

bool DContent::IsOwned() const
{
    return DataHost::Get().HasItem(id);
}

bool DContent::HasSeen() const
{
    return IsOwned() || CachedPrefs::Get(SeenKey(), false);
}

void DContent::SetHasSeen(bool value) const
{
    CachedPrefs::Set(SeenKey(), value);
}

std::string DContent::SeenKey() const
{
    // Prefix and id form the stored key: changing either makes things seen before look new.
    return "Content_HasSeen_" + std::string(id);
}

std::string DContent::GetCategoryLabel(bool colorized) const
{
    std::string category = Culture::ToUpper(GetName(Category()), std::string(EnumUtil::ToString(currentLanguage)));
    if (Category() < ContentItemType::Avatar || Category() > ContentItemType::Frame) return category;
    // In the order of eRarity, whose value is the index: Rare without colour looks up
    // "rarity_rare_no_tag".
    constexpr std::string_view names[] = {"rarity_common", "rarity_rare", "rarity_legendary"};
    const DTranslation* label =
        TranslationData::copy().Item(std::string(names[int(rarity)]) + (colorized ? "" : "_no_tag"));
    return label ? label->Vars(category) : category;
}
