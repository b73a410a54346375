#include "core/device/ToolsWWW.h"
#include "engine/base/Worker.h"
#include "engine/scene/Loop.h"
#include <optional>

using Result = HttpRequest::Result;

bool ToolsWWW::IsError(const HttpRequest& request)
{
    return request.GetResult() != Result::Running && request.GetResult() != Result::Success;
}

std::string ToolsWWW::Error(const HttpRequest& request)
{
    switch (request.GetResult()) {
    case Result::Running:
        return "In Progress";
    case Result::Success:
        return "Success";
    case Result::ConnectionError:
    case Result::DataError:
        return request.Error();
    case Result::HttpError:
        return request.Text();
    }
    return "Unknown Error";
}

RoutineHandle ToolsWWW::LoadImageFromUrl(std::string url, PictureLoaded callback)
{
    RoutineHandle run;
    run.Start(Loop::Host(), AsyncLoadImageFromUrl(std::move(url), std::move(callback)));
    return run;
}

Routine ToolsWWW::AsyncLoadImageFromUrl(std::string url, PictureLoaded callback)
{
    auto picture = std::make_shared<std::optional<Picture>>();
    if (!url.empty()) {
        HttpRequest request(url);
        request.Send();
        while (request.GetResult() == Result::Running) co_await Wait::Frame();
        if (!IsError(request)) {
            BackgroundResult([file = request.Text()] { return Picture::Decode(file); },
                             [picture](Picture decoded) { *picture = std::move(decoded); });
            while (!*picture) co_await Wait::Frame();
        }
    }
    if (callback) callback(*picture && !(*picture)->IsEmpty() ? &**picture : nullptr);
}
