/*
 * Gives modules their default setup and runs one step on many, catching what each throws.
 */
#include "backend/ZorvModule.h"
#include "backend/Zorv.h"
#include "engine/base/Contain.h"
#include "engine/base/TypeName.h"

void ZorvModule::Initialize()
{
    if (Zorv::IsLoggedIn()) LoadPrefs();
}

void ZorvModule::Each(std::span<ZorvModule* const> modules, void (ZorvModule::*step)())
{
    for (ZorvModule* module : modules) {
        try {
            (module->*step)();
        } catch (...) {
            // Dereferenced, so typeid names the derived class.
            ReportFailure(TypeName(typeid(*module)));
        }
    }
}
