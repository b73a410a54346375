/*
 * Adds the overlay's cover to what IsOpen asks; with no overlay, IsOpen alone decides.
 */
#include "ui/elements/SubmitGate.h"
#include "ui/screens/OverlayScreen.h"

bool SubmitGate::IsOpenTo(const Object& control)
{
    return IsOpen() && !(UIManager::overlay() && UIManager::overlay()->IsCovered(control));
}
