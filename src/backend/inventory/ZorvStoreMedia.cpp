/*
 * Reads a picture's kind and source from JSON; "url" makes it a link, while any other word counts
 * as a reference and is logged unless it is "reference".
 */
#include "backend/inventory/ZorvStoreMedia.h"
#include "core/values/DictionaryUtil.h"
#include "engine/base/Log.h"

void ZorvStoreMedia::Initialize(const Json& data)
{
    if (!data.IsObject()) return;
    _type = GetMedia(DictionaryUtil::Get<std::string>(data, "type"));
    _source = DictionaryUtil::Get<std::string>(data, "source");
}

ZorvStoreMedia::MediaType ZorvStoreMedia::GetMedia(std::string_view value)
{
    if (value == "url") return MediaType::URL;
    if (value != "reference") Log::Error("[GetMedia] Invalid media type: " + std::string(value));
    return MediaType::Reference;
}
