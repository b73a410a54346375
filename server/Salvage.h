#pragma once
#include <string>

// A server whose books a disk has damaged would never start again, and nobody could reach an account. So what can still
// be read of them goes into new ones, and the damaged file stays beside these.
class Salvage {
public:
    static void Check(const std::string& books); // before they are opened; throws a std::runtime_error
};
