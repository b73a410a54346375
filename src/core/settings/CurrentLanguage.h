#pragma once
#include "core/settings/GameEnums.h"

// The language in which all texts are shown. DTranslation::language is this one.
inline constinit eLanguage currentLanguage = eLanguage::en;
