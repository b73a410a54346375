/*
 * Makes the classes of the friends overlay known to the layout system and names the two dialogs
 * that belong to it. The registration is handed over as a function pointer and isn't run here.
 */
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/friends/OverlayFriends.h"
#include "screens/friends/OverlayFriendsAddPanel.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/friends/OverlayFriendsInvites.h"
#include "screens/friends/OverlayFriendsInvitesPanel.h"
#include "screens/friends/OverlayFriendsMainPanel.h"
#include "screens/friends/OverlayFriendsStatus.h"

static void RegisterClasses()
{
    // Each string is the name a class is registered under; renaming the class alone leaves it as
    // it was.
    Layout::Register<OverlayFriends>("OverlayFriends");
    Layout::Register<OverlayFriendsButton>("OverlayFriendsButton");
    Layout::Register<OverlayFriendsStatus>("OverlayFriendsStatus");
    Layout::Register<OverlayFriendsInvites>("OverlayFriendsInvites");
    Layout::Register<OverlayFriendsMainPanel>("OverlayFriendsMainPanel");
    Layout::Register<OverlayFriendsInvitesPanel>("OverlayFriendsInvitesPanel");
    Layout::Register<OverlayFriendsAddPanel>("OverlayFriendsAddPanel");
    Layout::Register<OverlayFriendsItem>("OverlayFriendsItem");
    Layout::Register<OverlayFriendsTooltip>("OverlayFriendsTooltip");
}

ScreenFolder ScreenFolders::Friends()
{
    return {.registerClasses = RegisterClasses, .dialogs = {"friends/button", "friends/friends"}};
}
