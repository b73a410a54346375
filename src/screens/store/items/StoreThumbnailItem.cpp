/*
 * Puts the picture of a piece of store content on a tile, or switches on the gems part instead.
 * Initialize() takes the content from the tile's entry and hands it to SetContent(), which goes on
 * to LoadThumbnail() unless automatic loading is off. In that case the picture stays hidden until
 * someone calls LoadThumbnail().
 */
#include "screens/store/items/StoreThumbnailItem.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvStoreContentItem.h"
#include "core/device/Platform.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "screens/store/StoreTexts.h"
#include "store/ZorvStore.h"
#include "ui/looks/AssetThumbnail.h"

namespace {
// Things fill their pictures more or less.
float ScaleOf(ContentItemType type)
{
    switch (type) {
    case ContentItemType::Avatar:
        return 1.05f;
    case ContentItemType::Frame:
        return 0.94f;
    case ContentItemType::Emote:
        return 1.2f;
    case ContentItemType::Troop:
        return 1.36f;
    default:
        return 0.98f;
    }
}
} // namespace

void StoreThumbnailItem::Read(const LayoutNode& settings)
{
    StoreBaseItem::Read(settings);
    settings.Read("plays-emotes", _isEmoteAutoPlay);
    settings.Read("still-dice", _useDiceThumbnail);
    settings.Read("picture-scale", _scale);
}

AssetThumbnail* StoreThumbnailItem::Thumbnail() const
{
    return Get<AssetThumbnail>("inside/picture/thumbnail");
}

void StoreThumbnailItem::Initialize(Item data)
{
    StoreBaseItem::Initialize(std::move(data));
    SetContent((*_data)->Content());
}

void StoreThumbnailItem::Replace(Item data)
{
    // Has to be read before the move on the next line, which gives the entry away.
    _content = data->Content();
    StoreBaseItem::Replace(std::move(data));
}

void StoreThumbnailItem::SetContent(const ZorvStoreContentItem* content)
{
    _content = content;
    // Hidden first, because LoadThumbnail() returns early for gems and for no content, and an
    // earlier picture would stay in view.
    Thumbnail()->Self().SetActive(false);
    if (Object* gems = Self().Find("inside/picture/gems"))
        gems->SetActive(content && content->Type() == ContentItemType::Gem);
    if (_autoLoadThumbnail) LoadThumbnail();
}

void StoreThumbnailItem::LoadThumbnail()
{
    const ZorvStoreContentItem* content = _content;
    if (!content || content->Type() == ContentItemType::Gem) return;
    AssetThumbnail& thumbnail = *Thumbnail();
    thumbnail.Self().SetActive(true);
    // The layout's scale and the type's are multiplied: an emote at a picture-scale of 0.5 is
    // drawn at 0.5 * 1.2 = 0.6.
    const float scale = _scale * ScaleOf(content->Type());
    thumbnail.Self().SetLocalScale({scale, scale, 1});
    thumbnail.Initialize(content->GetShown(), &Zorv::User().Customization().Color(), _isEmoteAutoPlay,
                         _useDiceThumbnail, !Platform::isStandalone());
}

void StoreThumbnailItem::ShowCategory(bool isColorized)
{
    if (!(*_data)->Content()) return;
    // Content given through SetContent() goes before the entry's own, but an entry without content
    // has already returned above.
    const ZorvStoreContentItem& content = *_content ? **_content : *(*_data)->Content();
    Label& category = *Get<Label>("inside/names/category");
    if (const DContent* thing = content.GetData())
        StoreTexts::ShowCategory(category, *thing, isColorized);
    else
        category.SetText(ZorvStore::GetTypeName(content.Type()));
}

void StoreThumbnailItem::Unload()
{
    if (Object* thumbnail = Self().Find("inside/picture/thumbnail")) thumbnail->Get<AssetThumbnail>()->Unload();
}
