/*
 * Sets the frame rate, vertical sync and the movement of the waves from the platform, the battery
 * preference, the display and the map's theme.
 */
#include "screens/QualitySettings.h"
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "map/MapDisplay.h"
#include "map/MapThemeInfo.h"

void QualitySettings::Update()
{
    constexpr int onTV = 60, saving = 30, otherwise = 60;
    const bool isSaving = Settings::BatterySavingMode();
    const int ofDisplay = Window::IsOpen() ? Window::CurrentDisplayMode().rate : 0;
    // The TV is asked first, so saving doesn't lower its 60. Elsewhere saving gives 30, a display
    // of 120 gives 120, and a rate of 0, as without a window, gives 60.
    Loop::SetFrameRate(Platform::isTvOS() ? onTV : isSaving ? saving : ofDisplay > 0 ? ofDisplay : otherwise);
    Window::SetVerticalSync(Platform::isTvOS() || (Platform::isStandalone() && !isSaving));
    const MapThemeInfo* theme = MapDisplay::MapTheme();
    // Without a theme the waves move unless the battery is saved.
    if (BoardView* board = MapDisplay::Board()) board->SetWavesMoving(!isSaving && (!theme || theme->WaveEnabled()));
}
