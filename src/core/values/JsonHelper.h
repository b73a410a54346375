#pragma once
#include "engine/base/JsonRecord.h"

class JsonHelper {
public:
    // The record, or the default when the text is broken.
    template <class T> static T SafeFromJson(std::string_view json, const T& otherwise = {})
    {
        auto read = Json::TryRead(json);
        return read ? JsonRecord::From<T>(*read).value_or(otherwise) : otherwise;
    }
};
