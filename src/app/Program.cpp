/*
 * The program's entry: main reads the command line, then prints the help, plays AI battles or
 * plays the game. Play first checks words and files, then brings up profile, settings, window,
 * graphics, sound and components, and builds the scene last, before a script or the loop takes
 * over. The order matters, since later steps use what earlier ones set. A wrong option throws
 * where it is read, and main turns that into a logged line and exit code 1.
 */
#include "ai/AIController.h"
#include "app/AIBattles.h"
#include "app/Main.h"
#include "app/NewMatch.h"
#include "app/OptionNames.h"
#include "app/SettingsFiles.h"
#include "app/devtools/DeveloperTools.h"
#include "app/devtools/lab/LabScenes.h"
#include "app/scenes/BoardScene.h"
#include "app/scenes/LooksScene.h"
#include "app/scenes/TestScene.h"
#include "app/scenes/TestWords.h"
#include "app/scenes/WidgetScreen.h"
#include "app/script/Script.h"
#include "assets/AssetComponents.h"
#include "backend/Zorv.h"
#include "backend/account/OwnAccount.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/CurrentLanguage.h"
#include "data/DAvatar.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/CommandLine.h"
#include "engine/base/Crypto.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Device.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "engine/base/Seeds.h"
#include "engine/base/Unattended.h"
#include "engine/canvas/Canvas.h"
#include "engine/controls/Controls.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Object.h"
#include "engine/sound/SoundMixer.h"
#include "engine/text/Font.h"
#include "map/MapComponents.h"
#include "match/MatchHost.h"
#include "platform/PlatformModules.h"
#include "screens/QualitySettings.h"
#include "screens/ScreenFolders.h"
#include "store/StoreModules.h"
#include "ui/screens/UIComponents.h"
#include <algorithm>
#include <cstdio>
#include <fmt/format.h>

namespace {
// Two whole numbers with a sign between them: "1280x720", "0,0".
glm::ivec2 ReadPair(const std::string& option)
{
    glm::ivec2 pair;
    char between, more;
    std::string text = CommandLine::After(option);
    // The fourth field only catches leftovers: "1280x720" fills three and passes, "1280x720p"
    // fills four and "1280" just one, so both throw.
    if (std::sscanf(text.c_str(), "%d%c%d%c", &pair.x, &between, &pair.y, &more) != 3)
        throw std::invalid_argument(fmt::format("{} can't be {}", option, text));
    return pair;
}

Window::Mode ReadMode()
{
    std::string name = CommandLine::After("--mode");
    if (name == "window") return Window::Mode::Windowed;
    if (name == "maximized") return Window::Mode::Maximized;
    if (name == "borderless") return Window::Mode::Borderless;
    if (name == "fullscreen") return Window::Mode::FullScreen;
    throw std::invalid_argument(fmt::format("--mode can't be {}", name));
}

void OpenWindow()
{
    // The former settings are the base, and options replace parts of them.
    Window::Settings settings = Window::Former();
    if (CommandLine::Has("--size")) {
        settings.size = ReadPair("--size");
        settings.isFitted = false;
        // --mode is read after this, so it wins over the window that --size asks for.
        settings.mode = Window::Mode::Windowed;
    }
    if (CommandLine::Has("--place")) settings.place = ReadPair("--place");
    if (CommandLine::Has("--mode")) {
        settings.mode = ReadMode();
        settings.display = {};
    }
    // Covers the former size as well as one from --size, before either is used.
    if (settings.size.x < 1 || settings.size.y < 1) throw std::invalid_argument("The window needs a size above 0");
    // Such a run has a size but no window, which is why Play asks Window::IsOpen before it opens
    // the sound.
    isUnattended = CommandLine::Has("--windowless");
    if (isUnattended)
        Window::SetSize(settings.size);
    else
        Window::Open(settings);
}

void BuildScene()
{
    std::string name = CommandLine::After("--scene");
    if (CommandLine::Has("--language")) {
        std::string language = CommandLine::After("--language");
        // CheckNames has already refused unknown languages, so the result isn't looked at. This
        // comes before the scene is made.
        EnumUtil::TryParse(language, currentLanguage);
        TestWords::SetLanguage(language);
    }
    // No name means the whole game. The last branch takes whatever is left as a kind of looks,
    // relying on CheckNames to have let only listed names through.
    if (name.empty())
        Main::Open();
    else if (name == "test")
        Object::New("scene").Add<TestScene>();
    else if (name == "widgets")
        WidgetScreen::Open();
    else if (name == "board")
        Object::New("scene").Add<BoardScene>().ShowNames();
    else if (std::ranges::count(LabScenes::Names(), name))
        LabScenes::Open(name);
    else
        Object::New("scene").Add<LooksScene>().Show(name);
}

void FixSeed()
{
    std::string text = CommandLine::After("--seed");
    std::optional<int64_t> seed = NumberText::ReadInteger(text);
    if (!seed) throw std::invalid_argument(fmt::format("--seed can't be {}", text));
    // Negative seeds are allowed and wrap around: -1 becomes 18446744073709551615.
    Seeds::Fix(uint64_t(*seed));
}

void ChooseProfile()
{
    // Runs without --profile too, so what After gives for a missing option must name a profile as
    // well.
    std::string name = CommandLine::After("--profile");
    std::optional<Platform::Flags> flags = Platform::Profile(name);
    if (!flags) throw std::invalid_argument(fmt::format("There is no profile {}", name));
    Platform::Init(*flags, Device::Model());
}

// Before a window opens, which would hide what is wrong.
void CheckNames()
{
    OptionNames::Check("--scene", OptionNames::Scenes());
    OptionNames::Check("--language", OptionNames::Languages());
    // Check would pass without the option anyway; asking first saves gathering the maps.
    if (CommandLine::Has("--map")) OptionNames::Check("--map", OptionNames::Maps());
    NewMatch::CheckOptions();
}

void Play()
{
    CheckNames();
    Font::CheckFiles();
    ChooseProfile();
    // The folder and the seed are set before the settings open, so that everything brought up
    // later goes by them.
    if (CommandLine::Has("--data")) DataFolder::Set(CommandLine::After("--data"));
    if (CommandLine::Has("--seed")) FixSeed();
    Crypto::Check();
    SettingsFiles::Open();
    OpenWindow();
    Graphics::Init();
    SoundMixer::Init();
    if (Window::IsOpen()) SoundMixer::Open();
    Controls::Init();
    // All that is registered from here on has to be in place before BuildScene makes the first
    // objects.
    RegisterAssetComponents();
    RegisterUIComponents();
    RegisterMapComponents();
    ScreenFolders::Register();
    GameData::FindReferences();
    for (const DAvatar* avatar : GameData::avatars()) avatar->InitAnimationClips();
    AIController::Register();
    // Static, because MatchHost is handed its address and the account must not end with this
    // function.
    static OwnAccount account;
    MatchHost::Set(&account);
    // Modules are handed in first, then initialised, and only after that updated with the steps of
    // the loop.
    HandInStoreModules();
    HandInPlatformModules();
    Zorv::InitializeModules();
    if (Platform::isDevelopment()) DeveloperTools::Init();
    Loop::Join(Phase::Steps, Zorv::UpdateModules);
    bool isScripted = CommandLine::Has("--script");
    if (isScripted) {
        // Taken before the step below, after which the clock no longer follows real time.
        const DateTime today = Clock::UtcNow();
        Loop::Step(0);                                           // all clocks go by steps, before anything reads them
        if (!Config::ServerUrl().empty()) Clock::SetDate(today); // as the server has it
    }
    BuildScene();
    if (isScripted) {
        Script(CommandLine::After("--script")).Play();
        Loop::End();
    } else {
        // Only a run without a script updates the quality and hands control to the loop; a script
        // plays to its end and then ends the loop itself.
        QualitySettings::Update();
        Loop::Run();
    }
    SoundMixer::Close();
    Window::Close();
}
} // namespace

int main(int count, char** words)
{
    try {
        // Inside the try, so that a failure to read the words is logged like any other. When
        // several are given, --help goes before --ai-battles.
        CommandLine::Read(count, words);
        if (CommandLine::Has("--help"))
            std::fputs(CommandLine::Help().c_str(), stdout);
        else if (CommandLine::Has("--ai-battles"))
            AIBattles::Play();
        else
            Play();
        return 0;
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
        return 1;
    }
}
