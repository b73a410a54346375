#pragma once
#include "server/Request.h"
#include <string>

struct Services;

// What players write to whoever runs the server: a file each in reports/.
class Reports {
public:
    explicit Reports(Services& services);
    void Write(const Request& request, const std::string& subject, const std::string& text);

private:
    Services& _services;
};
