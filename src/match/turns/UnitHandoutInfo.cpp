/*
 * Carries a handout record to JSON text and back.
 */
#include "match/turns/UnitHandoutInfo.h"
#include "engine/base/JsonRecord.h"

std::string UnitHandoutInfo::Serialize(const UnitHandoutInfo& info)
{
    return JsonRecord::ToJson(info).Write();
}

UnitHandoutInfo UnitHandoutInfo::Deserialize(std::string_view text)
{
    // Parsing and conversion can each fail; either gives a default record, whose maxCount is -1.
    auto json = Json::TryRead(text);
    return json ? JsonRecord::From<UnitHandoutInfo>(*json).value_or(UnitHandoutInfo()) : UnitHandoutInfo();
}
