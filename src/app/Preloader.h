#pragma once
#include "engine/base/DateTime.h"
#include "engine/scene/Routine.h"
#include "ui/elements/UIComponent.h"

class DPreloaderTheme;
class Group;
class Image;
class Label;

// The splash: first the logos, then a picture with a quote while the game is built behind it. It dissolves over the
// first screen.
class Preloader final : public UIComponent {
public:
    static void Open();
    static bool IsOpen() { return _open.Get(); }
    static const DPreloaderTheme& ThemeOf(DateTime now); // some days of a year have one of their own

    void Started() override;
    void Step() override;

private:
    Routine Play();
    Routine Load();
    void ShowTheme(const DPreloaderTheme& theme);
    void ShowCharacters(const DPreloaderTheme& theme);
    void ShowPicture(const char* path, std::string_view sprite);
    void ShowQuote(const DPreloaderTheme& theme);
    void SetBar(float share);

    static inline Ref<Preloader> _open;
    Ref<Object> _logos, _splash;
    Ref<Label> _quote;
    Ref<Rectangle> _bar;
    float _share = 0;            // of the bar, as it is seen
    bool _isFirstScreen = false; // it has been entered below
    double _uncovered = 0;       // seconds since then
    RoutineHandle _playing;
    EventToken _entered;
};
