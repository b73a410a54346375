#pragma once
#include <cstdint>

struct Services;

// Invented players, for tests and pictures.
class Sample {
public:
    static void Fill(Services& services);                     // an empty server
    static void Welcome(Services& services, int64_t account); // friends, requests and messages for a new one
};
