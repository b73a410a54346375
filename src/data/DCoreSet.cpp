/*
 * Splits the line lists of registries and documents into one config a registry, on first request,
 * and keeps the result.
 */
#include "data/DCoreSet.h"
#include "core/values/StringUtil.h"

const std::vector<SheetConfig>& DCoreSet::GetSheetConfig() const
{
    if (_sheetConfig) return *_sheetConfig;
    _sheetConfig.emplace();
    auto names = StringUtil::SplitAt(className, "\n"), documents = StringUtil::SplitAt(documentID, "\n");
    // Names set the count, so documents and settingsPath need at least as many entries.
    for (std::size_t i = 0; i < names.size(); ++i)
        _sheetConfig->push_back({std::string(StringUtil::Trim(names[i])), std::string(StringUtil::Trim(documents[i])),
                                 std::string(settingsPath[i])});
    return *_sheetConfig;
}
