/*
 * Joins the account's layouts to their C++ classes. RegisterClasses gives the layout system one
 * class for each name, and Account() returns that function together with the paths of the screens
 * and of the dialogs, so that one ScreenFolder describes the whole account part. Nothing is
 * registered when Account() is called: that happens when the holder of the folder calls
 * registerClasses.
 */
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/account/AgeScreen.h"
#include "screens/account/InitialScreen.h"
#include "screens/account/LoginScreen.h"
#include "screens/account/OverlayAccountBackground.h"
#include "screens/account/OverlayAccountComplete.h"
#include "screens/account/OverlayEnterEmail.h"
#include "screens/account/OverlayEnterPassword.h"
#include "screens/account/OverlayForgotPassword.h"
#include "screens/account/OverlayResetPassword.h"
#include "screens/account/OverlaySecureAccount.h"
#include "screens/account/OverlaySecureAccountComplete.h"
#include "screens/account/OverlaySecureAccountShopPurchase.h"
#include "screens/account/OverlaySecureAccountSkip.h"
#include "screens/account/OverlayUpdateDetails.h"
#include "screens/account/OverlayVerification.h"
#include "screens/account/SocialButton.h"
#include "screens/account/UpdateRequiredScreen.h"

static void RegisterClasses()
{
    // The string is a key of its own and isn't derived from the class, so renaming a class here
    // doesn't rename the key that a layout would use.
    Layout::Register<AgeScreen>("AgeScreen");
    Layout::Register<InitialScreen>("InitialScreen");
    Layout::Register<LoginScreen>("LoginScreen");
    Layout::Register<UpdateRequiredScreen>("UpdateRequiredScreen");
    Layout::Register<SocialButton>("SocialButton");
    Layout::Register<OverlayAccountBackground>("OverlayAccountBackground");
    Layout::Register<OverlayUpdateDetails>("OverlayUpdateDetails");
    Layout::Register<OverlayEnterPassword>("OverlayEnterPassword");
    Layout::Register<OverlayEnterEmail>("OverlayEnterEmail");
    Layout::Register<OverlayVerification>("OverlayVerification");
    Layout::Register<OverlayResetPassword>("OverlayResetPassword");
    Layout::Register<OverlayForgotPassword>("OverlayForgotPassword");
    Layout::Register<OverlayAccountComplete>("OverlayAccountComplete");
    Layout::Register<OverlaySecureAccount>("OverlaySecureAccount");
    Layout::Register<OverlaySecureAccountSkip>("OverlaySecureAccountSkip");
    Layout::Register<OverlaySecureAccountComplete>("OverlaySecureAccountComplete");
    Layout::Register<OverlaySecureAccountShopPurchase>("OverlaySecureAccountShopPurchase");
}

ScreenFolder ScreenFolders::Account()
{
    // Designated initializers have to follow the order in which ScreenFolder declares its members,
    // and members left out take their defaults.
    return {
        .registerClasses = RegisterClasses,
        .screens = {"account/age", "account/initial", "account/login", "account/update"},
        .dialogs = {"account/dialogs"},
    };
}
