#include "backend/ZorvModule.h"
#include "backend/Zorv.h"
#include "engine/base/Log.h"
#include <set>

void ZorvModule::Initialize()
{
    if (Zorv::IsLoggedIn()) LoadPrefs();
}

void ZorvModule::Each(std::span<ZorvModule* const> modules, void (ZorvModule::*step)())
{
    static std::set<std::string> told; // each frame would tell it again
    for (ZorvModule* module : modules) {
        try {
            (module->*step)();
        } catch (const std::exception& failure) {
            if (told.insert(failure.what()).second) Log::Error(failure.what());
        }
    }
}
