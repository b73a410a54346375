/*
 * Builds all services on one database and gives them the whole, through which they reach each
 * other.
 */
#include "server/Services.h"
#include <chrono>

// Reports adds its operations while it is built, so operations must be declared before it.
Services::Services(const std::string& folder, const std::string& contentFolder)
    : folder(folder), books(folder + "/server.db"), content(contentFolder), accounts(*this), names(*this), mail(*this),
      signIn(*this), notices(*this), friends(*this), possessions(*this), statistics(*this), matches(*this), shop(*this),
      reports(*this)
{
}

int64_t Services::Now()
{
    using namespace std::chrono;
    return duration_cast<seconds>(system_clock::now().time_since_epoch()).count();
}
