#include "backend/ZorvModule.h"
#include "backend/Zorv.h"

void ZorvModule::Initialize()
{
    if (Zorv::IsLoggedIn()) LoadPrefs();
}
