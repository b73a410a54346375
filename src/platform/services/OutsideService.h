#pragma once
#include "core/objects/Registered.h"
#include <functional>

// What a program or company beside the game offers. The class itself is the one for builds without it: it does nothing
// and answers at once that it isn't there. A build that has the service sets a derived one.
template <class Service> class OutsideService : public Registered<Service> {
public:
    using Answer = std::function<void(bool success)>; // comes once; who doesn't wait for it gives none

protected:
    static void Refuse(const Answer& answer)
    {
        if (answer) answer(false);
    }
};
