#include "core/device/Telemetry.h"

namespace {
Telemetry silent;
Telemetry* current = &silent;
} // namespace

Telemetry& Telemetry::Get()
{
    return *current;
}

void Telemetry::Set(Telemetry* telemetry)
{
    current = telemetry ? telemetry : &silent;
}
