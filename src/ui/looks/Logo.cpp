/*
 * Gives the image beside it the German logo, or the English one for every other language.
 */
#include "ui/looks/Logo.h"
#include "data/DTranslation.h"
#include "engine/canvas/Image.h"

void Logo::Enabled()
{
    const bool isGerman = DTranslation::language == eLanguage::de;
    Self().Get<Image>()->SetSprite(isGerman ? "logo_zorv_home_de" : "logo_zorv_home_en");
}
