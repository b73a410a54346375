#pragma once
#include "engine/base/HttpRequest.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Routine.h"
#include <functional>

// How web requests ended, and pictures from the web.
class ToolsWWW {
public:
    using PictureLoaded = std::function<void(const Picture*)>; // none when there is no such picture

    static bool IsError(const HttpRequest& request);      // false while it runs
    static std::string Error(const HttpRequest& request); // for a refusal the server's own words
    static RoutineHandle LoadImageFromUrl(std::string url, PictureLoaded callback); // outlives screens
    static Routine AsyncLoadImageFromUrl(std::string url, PictureLoaded callback);
};
