#include "backend/ZorvModule.h"
#include "backend/Zorv.h"
#include "engine/base/Contain.h"
#include <typeinfo>

void ZorvModule::Initialize()
{
    if (Zorv::IsLoggedIn()) LoadPrefs();
}

void ZorvModule::Each(std::span<ZorvModule* const> modules, void (ZorvModule::*step)())
{
    for (ZorvModule* module : modules) Contain(typeid(*module).name(), nullptr, [&] { (module->*step)(); });
}
