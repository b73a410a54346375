/*
 * Shows the splash, plays its timeline and loads the game behind it. Once started, it finds its
 * parts, listens for screens being entered and runs Play, which shows logos, then the picture,
 * then a quote, and ends in Load. Load moves the bar and allows the switch of scenes when it is
 * full. After that Step waits until the first real screen is ready, fades the splash out and
 * destroys its canvas.
 */
#include "app/Preloader.h"
#include "core/device/NetworkTime.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/base/Seeds.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/Library.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Tween.h"
#include "ui/elements/PartFinder.h"
#include "ui/screens/BaseScreen.h"
#include <algorithm>

namespace {
constexpr double logoTime = 2, loadingTime = 1;
constexpr float shortestLoading = 0.8f;               // seconds; a quote wants to be read
constexpr double longestCover = 0.45, dissolve = 0.3; // over the first screen, until its pictures are there

// Looks must not change what the game draws by chance later on.
template <class List> auto AnyOf(const List& list)
{
    // The list must not be empty, as a remainder by 0 is undefined; the callers see to that.
    return list[Seeds::NextOfClock() % list.size()];
}
} // namespace

void Preloader::Open()
{
    Object& canvas = Object::New("splash");
    // Load replaces the scene while the splash is still up, so the canvas has to outlive that.
    canvas.KeepAcrossLoads();
    canvas.Add<Canvas>().SetOrder(20);
    Layout::Build("menus/splash", &canvas);
}

const DPreloaderTheme& Preloader::ThemeOf(DateTime now)
{
    // Both ends are exclusive and the first theme that fits wins. Otherwise Classic is
    // dereferenced, so the data must have it.
    for (const DPreloaderTheme* theme : GameData::preloaderTheme())
        if (theme->HasDate() && now > theme->StartDate() && now < theme->EndDate()) return *theme;
    return *GameData::preloaderTheme().Classic();
}

void Preloader::Started()
{
    _open = this;
    _logos = PartFinder::Get(Self(), "logos");
    _splash = PartFinder::Get(Self(), "splash");
    _quote = PartFinder::Get<Label>(*_splash, "loading/quote");
    _bar = PartFinder::Get<Rectangle>(*_splash, "loading/track/bar");
    _entered = BaseScreen::NotifyScreenEntered.Add([this](const BaseScreen& screen) {
        using enum BaseScreen::eState;
        const BaseScreen::eState state = screen.State();
        // Stays true once set, until Step clears it. The loading, background and overlay states
        // don't count as a first screen.
        _isFirstScreen |= state != loading && state != background && state != overlay;
    });
    _playing.Start(*this, Play());
}

Routine Preloader::Play()
{
    const DPreloaderTheme& theme = ThemeOf(NetworkTime::LocalNow());
    // Filled while the logos are still up, so the splash is complete when it is turned on.
    ShowTheme(theme);
    co_await Wait::Seconds(logoTime);
    _logos->SetActive(false);
    _splash->SetActive(true);
    co_await Wait::Seconds(loadingTime);
    ShowQuote(theme);
    co_await Load();
}

// The bar runs evenly, though some pieces take longer than others.
Routine Preloader::Load()
{
    Scene::Load("game", Scene::Switch::WhenAllowed);
    while (_share < 1) {
        co_await Wait::Frame();
        // From 0.9 on the progress counts as whole: the bar must reach 1 to end the loop, and only
        // after it is the switch allowed.
        const float done = Scene::Progress() < 0.9 ? float(Scene::Progress()) : 1;
        // The bar never passes the real progress, and a frame adds at most 0.05 / 0.8 = 0.0625, so
        // a long frame can't make it jump. At 0.02 seconds a frame it needs 40 frames.
        SetBar(std::min(done, _share + float(std::min(Clock::Delta(), 0.05)) / shortestLoading));
    }
    Scene::AllowSwitch();
}

void Preloader::SetBar(float share)
{
    _share = share;
    _bar->SetUpperAnchor({share, 1});
    _bar->Self().SetActive(share * _bar->Above()->Width() > _bar->Height()); // less would be no round bar
}

void Preloader::ShowTheme(const DPreloaderTheme& theme)
{
    ShowPicture("background", theme.background);
    ShowPicture("globe", theme.globe);
    ShowPicture("dice", theme.dice);
    ShowCharacters(theme);
    const auto& copy = TranslationData::copy();
    _quote->SetText(copy.ui_preloader_loading()->GetCopy(DTranslation::GetSystemLanguage()));
    auto& legal = *PartFinder::Get<Label>(*_splash, "legal");
    legal.SetColor(theme.legalColor);
    // A device whose clock is set before 2015 still shows 2015.
    legal.SetText(copy.ui_preloader_copyright()->Vars(std::max(2015, NetworkTime::LocalNow().Year())));
    _bar->Self().Get<Graphic>()->SetColor(theme.barColor);
    SetBar(0);
}

void Preloader::ShowCharacters(const DPreloaderTheme& theme)
{
    std::vector<std::string_view> names;
    for (std::string_view name : theme.characters)
        if (Library::Get<Sprite>(name)) names.push_back(name);
    const std::string_view left = names.empty() ? std::string_view() : AnyOf(names);
    // The left one is taken out only if there are others, so a single character stands on both
    // sides. Erasing removes all copies of the name, which can empty the list, so that is asked
    // again below.
    if (names.size() > 1) std::erase(names, left);
    ShowPicture("characters/left", left);
    ShowPicture("characters/right", names.empty() ? std::string_view() : AnyOf(names));
}

void Preloader::ShowPicture(const char* path, std::string_view sprite)
{
    // An empty name, or one without a sprite in the library, turns the picture off instead of
    // showing a blank one.
    Sprite* picture = sprite.empty() ? nullptr : Library::Get<Sprite>(sprite);
    auto& image = *PartFinder::Get<Image>(*_splash, path);
    image.SetSprite(picture);
    image.Self().SetActive(picture);
}

void Preloader::ShowQuote(const DPreloaderTheme& theme)
{
    std::vector<const DTranslation*> quotes;
    for (const DPreloaderQuote* quote : GameData::preloaderQuote())
        if (const DTranslation* text = TranslationData::preloader().Item(quote->copy);
            text && quote->HasTheme(theme.id))
            quotes.push_back(text);
    // The loading text that ShowTheme set stays in place then.
    if (quotes.empty()) return; // it goes on loading
    _quote->SetText(std::string(AnyOf(quotes)->GetCopy(DTranslation::GetSystemLanguage())) + "...");
}

void Preloader::Step()
{
    if (!_isFirstScreen) return;
    _uncovered += Clock::Delta();
    const bool isReady = Canvas::IsFinal() && Texture::AreWhole();
    // The splash stays for at least 0.1 seconds, even if all is ready at 0.05, and for about 0.45
    // if the pictures never get ready.
    if (_uncovered < 0.1 || (!isReady && _uncovered < longestCover)) return;
    // Together these make the fade start once: Step returns early from now on, and no later screen
    // can set the flag again.
    _isFirstScreen = false;
    _entered = {};
    auto& group = *Self().Get<Group>();
    group.SetBlocksInput(false);
    // The screen below takes input during the fade. The parent is the canvas from Open, so
    // destroying it takes the splash along.
    Tween::Alpha(group, 0, dissolve).OnDone([canvas = Ref<Object>(Self().Parent())] { canvas->Destroy(); });
}
