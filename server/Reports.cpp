/*
 * Takes what players write to support and keeps each accepted text as a file in the reports
 * folder.
 */
#include "server/Reports.h"
#include "engine/base/SafeFile.h"
#include "server/Services.h"
#include <filesystem>
#include <fmt/format.h>

namespace {
constexpr int tooMany = 557, reportsAnHour = 5, mostReports = 10'000;
constexpr std::size_t longestReport = 100'000;
} // namespace

Reports::Reports(Services& services) : _services(services)
{
    using Needs = Operations::Needs;
    auto take = [this](Request& request) {
        // The first limit allows 5 reports an hour for a device at its address, the second 4 * 5 =
        // 20 for the whole address, so a new device name alone doesn't get round it. A call that
        // fails the first is never put to the second.
        if (!_services.limits.Allow("support " + request.device + " " + request.address, reportsAnHour, 3600) ||
            !_services.limits.Allow("support " + request.address, 4 * reportsAnHour, 3600))
            throw Refusal{tooMany};
        Write(request, "for support",
              request.Words("user") + " writes:\n" + request.Words("message") + "\n\n" + request.Words("data"));
        return done;
    };
    _services.operations.Add("Support", take, Needs::Nothing);
    _services.operations.Add("DeviceStacktrace", [](Request&) { return done; }, Needs::Nothing);
}

void Reports::Write(const Request& request, const std::string& subject, const std::string& text)
{
    const std::filesystem::path folder = _services.folder + "/reports";
    std::filesystem::create_directories(folder);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
    const auto count = std::distance(std::filesystem::directory_iterator(folder), {});
    // A full folder drops the report silently, and the game still gets its OK.
    if (count >= mostReports) return; // nobody reads them
    // The count tells apart two reports of one account in the same second, as long as no file is
    // removed in between.
    SafeFile::Write(folder / fmt::format("{}-{}-{}.txt", request.time, request.account, count),
                    fmt::format("From player {}, {}\n\n{}\n", request.account, subject, text.substr(0, longestReport)));
}
