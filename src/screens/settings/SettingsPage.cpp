/*
 * Darkens the player's chosen colour to 72 percent and makes it fully opaque.
 */
#include "screens/settings/SettingsPage.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "data/DPlayerColor.h"

glm::vec4 SettingsPage::PlayerGround()
{
    return {glm::vec3(Zorv::User().Customization().Looks().Color().ui) * 0.72f, 1};
}
