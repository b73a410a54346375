#pragma once
#include "engine/base/Json.h"
#include <string>

// A picture that the backend names.
class ZorvStoreMedia {
public:
    enum class MediaType { Reference = 0, URL = 1 };

    MediaType Type() const { return _type; }
    const std::string& Source() const { return _source; } // the address of an asset, or a link

    void Initialize(const Json& data); // unchanged when it is no object
    static MediaType GetMedia(std::string_view value);

private:
    MediaType _type = MediaType::Reference;
    std::string _source;
};
