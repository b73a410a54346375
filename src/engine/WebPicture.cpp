/*
 * Chains a web request to a background decode: the body of a successful answer goes to
 * Picture::Decode through BackgroundResult, while any other result calls back at once with an
 * empty picture.
 */
#include "engine/WebPicture.h"
#include "engine/HttpRequest.h"
#include "engine/Worker.h"

void LoadWebPicture(const std::string& address, std::function<void(Picture)> then)
{
    auto request = std::make_shared<HttpRequest>(address);
    request->Send([request, then = std::move(then)](HttpRequest&) { // which lives until it has answered
        if (request->GetResult() != HttpRequest::Result::Success) return then({});
        BackgroundResult([file = request->Text()] { return Picture::Decode(file); }, then);
    });
}
