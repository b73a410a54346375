#include "data/DCoreSet.h"
#include "core/values/StringUtil.h"

std::vector<SheetConfig> DCoreSet::GetSheetConfig() const
{
    auto names = StringUtil::SplitAt(className, "\n"), documents = StringUtil::SplitAt(documentID, "\n");
    std::vector<SheetConfig> configs;
    for (std::size_t i = 0; i < names.size(); ++i)
        configs.push_back({std::string(StringUtil::Trim(names[i])), std::string(StringUtil::Trim(documents[i])),
                           std::string(settingsPath[i])});
    return configs;
}
