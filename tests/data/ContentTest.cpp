/*
 * Checks the rules behind the game's data tables, from sound cues, avatars and achievements to
 * curves, colours, themes and ratings. The fixture installs a TestHost as the DataHost: it keeps
 * the callbacks of avatar loads until a test calls them, and it counts requests to unlock
 * achievements. The tables, platform, preferences and rating thresholds are shared by the process,
 * so whatever a test changes is put back by the test or by TearDown.
 */
#include "core/device/Platform.h"
#include "core/settings/CachedPrefs.h"
#include "core/sound/Sfx.h"
#include "data/DataHost.h"
#include "data/GameData.h"
#include "data/MapPreviewColors.h"
#include "engine/base/Culture.h"
#include "engine/base/Json.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Resources.h"
#include <filesystem>
#include <gtest/gtest.h>
#include <sndfile.h>
#include <unistd.h>

namespace {
class TestHost : public DataHost {
public:
    // In the order of the requests; a test decides when each load ends by calling its entry.
    std::vector<std::function<void(const AvatarAssets*)>> loads;
    int unlocked = 0;

    std::shared_ptr<void> LoadAvatar(std::string_view address, std::function<void(const AvatarAssets*)> loaded) override
    {
        loads.push_back(std::move(loaded));
        return std::make_shared<int>();
    }
    void UnlockAchievement(Service service, std::string_view id, std::function<void(bool)> done) override
    {
        // The count rises before it is compared, so the first call reports false and later ones
        // true.
        done(++unlocked > 1); // the first time the service isn't reached
    }
};

class ContentTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        DataHost::Set(&host);
        DAudio::Init();
        Loop::Step(10);
    }
    void TearDown() override
    {
        // The host is a member of the fixture, so the pointer to it has to go before the fixture
        // does.
        DataHost::Set(nullptr);
        Platform::Init({.isStandalone = true});
        CachedPrefs::DeleteAll();
    }
    TestHost host;
};
} // namespace

TEST_F(ContentTest, CuesPlayTheirFilesInTurnAndKeepTheirGap)
{
    std::vector<std::string> sounds;
    EventToken listener = Sfx::Heard.Add([&](std::string_view file) { sounds.emplace_back(file); });
    const DAudio* cue = GameData::audio().sfx_GameMoveCard(); // three files, half a second
    // The plays fall at 0, 0.2, 0.6, 1.6 and 2.6 seconds. The one at 0.2 is within half a second
    // of the first and is dropped without using up a file, so the last one is back at file 1.
    for (double wait : {0.0, 0.2, 0.4, 1.0, 1.0}) {
        Loop::Step(wait);
        cue->Play();
    }
    EXPECT_EQ(sounds, (std::vector<std::string>{"game-card-in-out1", "game-card-in-out2", "game-card-in-out3",
                                                "game-card-in-out1"}));
    GameData::audio().sfx_UiClickHelp()->Play(); // its volume is 0
    EXPECT_EQ(sounds.size(), 4u);
    GameData::music().music_menu()->PlayMusic();
    // Music that is already playing isn't started again, so these three calls add two sounds to
    // the four.
    GameData::music().music_menu()->PlayMusic();
    GameData::music().music_game()->PlayMusic();
    EXPECT_EQ(sounds.size(), 6u);
    GameData::music().music_game()->StopMusic();
    GameData::music().music_game()->PlayMusic();
    EXPECT_EQ(sounds.size(), 7u) << "what was stopped begins again";
}

TEST_F(ContentTest, CuesStopTheirOwnSoundOnly)
{
    SoundMixer::Init();
    std::string root = testing::TempDir() + "cues" + std::to_string(getpid());
    std::filesystem::create_directories(root + "/sounds");
    const DAudio *card = GameData::audio().sfx_GameMoveCard(), *button = GameData::audio().sfx_UiNextButton();
    // Both cues need real files to play from, here one second of silence in stereo: two samples
    // for each of the Sound::rate frames.
    SF_INFO facts{0, Sound::rate, 2, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 0, 0};
    for (std::string_view file : {card->files[0], button->files[0]}) {
        SNDFILE* wave = sf_open((root + "/sounds/" + std::string(file) + ".wav").c_str(), SFM_WRITE, &facts);
        sf_writef_short(wave, std::vector<short>(2 * Sound::rate).data(), Sound::rate);
        sf_close(wave);
    }
    // Kept so that later tests find the real resources again.
    std::string former = Resources::Root();
    Resources::SetRoot(root);
    card->Play();
    button->Play();
    EXPECT_EQ(Sfx::pool().items().size(), 2u);
    card->Stop();
    // Stopping once more changes nothing; above all it doesn't take the sound of the other cue.
    card->Stop();
    EXPECT_EQ(Sfx::pool().items().size(), 1u);
    button->Stop();
    EXPECT_EQ(Sfx::pool().items().size(), 0u);
    Resources::SetRoot(former);
    std::filesystem::remove_all(root);
}

TEST_F(ContentTest, EmotesFindTheirCues)
{
    for (const DChatEmote* emote : GameData::chatEmote())
        EXPECT_TRUE(GameData::audio().Item(emote->audio)) << emote->id;
}

TEST_F(ContentTest, PicturesOfAnAvatarAnswerEachViewOnce)
{
    const DAvatar* avatar = GameData::avatars().AVATAR1MFR();
    Referable view;
    // Held by pointer so that the view can be destroyed while its pictures are still loading.
    auto gone = std::make_unique<Referable>();
    int answers = 0, again = 0;
    auto first = avatar->GetAvatarAssets(view, [&](const AvatarAssets*) {
        ++answers;
        // Asks again from inside the answer. This new request must not be served by the load that
        // is just ending, or one view would be answered twice in one go.
        avatar->GetAvatarAssets(view, [&](const AvatarAssets*) { ++again; });
    });
    auto second = avatar->GetAvatarAssets(*gone, [&](const AvatarAssets*) { ++answers; });
    gone.reset();
    // The view in gone no longer exists, so its callback is skipped and only the first one counts.
    host.loads[0](nullptr);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(again, 0);
    host.loads[1](nullptr);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(again, 1);

    // This avatar answers during the call itself, before any further load is ended by the test.
    GameData::avatars().None()->GetAvatarAssets(view, [&](const AvatarAssets*) { ++answers; });
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(host.loads.size(), 3u);
}

TEST_F(ContentTest, AvatarsHaveTheirMovements)
{
    using Type = DAvatar::AvatarAnimationType;
    for (const DAvatar* avatar : GameData::avatars()) {
        // The clips have to be set up before an animation is asked for. The avatar with uid 0 has
        // none, and only one avatar can talk.
        avatar->InitAnimationClips();
        EXPECT_EQ(bool(avatar->BaseIdleAnimation()), avatar->uid != 0) << avatar->id;
        EXPECT_EQ(bool(avatar->GetRandomAnimation(Type::victory)), avatar->uid != 0) << avatar->id;
        EXPECT_EQ(bool(avatar->GetRandomAnimation(Type::talk)), avatar->id == "AVATAR 3-M-GB") << avatar->id;
        EXPECT_FALSE(avatar->GetRandomAnimation(Type::none));
    }
    // The number is the uid and not the one in the name: 15 belongs to AVATAR16MZCB. One that no
    // avatar has gives None.
    EXPECT_EQ(DAvatar::GetAvatar(15), GameData::avatars().AVATAR16MZCB());
    EXPECT_EQ(DAvatar::GetAvatar(17), GameData::avatars().None());
}

TEST_F(ContentTest, AchievementsKeepTheirProgress)
{
    const DAchievements* cards = GameData::achievements().a_card10();
    for (int i = 0; i < 9; ++i) cards->IncrementAchievement();
    // A lower value is ignored unless the second argument forces it, as happens further down. The
    // increment with false adds nothing either, so 9 remains.
    cards->SetAchievementValue(3);
    cards->IncrementAchievement(5, false);
    EXPECT_EQ(CachedPrefs::Get("ach_a_card10", 0), 9);
    cards->SetAchievementValue(3, true);
    EXPECT_EQ(cards->CurrentValue(), 3);

    Platform::Init({.isStandalone = true, .isSteam = true});
    // 3 + 100 is cut to the goal of 10, and reaching it asks the host to unlock.
    cards->IncrementAchievement(100);
    EXPECT_EQ(cards->CurrentValue(), 10);
    EXPECT_EQ(host.unlocked, 1);
    cards->SetAchievementValue(10); // nothing new
    EXPECT_EQ(host.unlocked, 1);
    // The host's first answer was false, so this increment asks again although the value is
    // already full. That answer is true, and the next increment asks no more.
    cards->IncrementAchievement(); // the service hasn't confirmed it
    cards->IncrementAchievement();
    EXPECT_EQ(host.unlocked, 2);
}

TEST_F(ContentTest, DamagedCountsAreSkippedPieceByPiece)
{
    using Condition = DAchievements::UniqueItemAchievementCondition;
    const DAchievements* maps = GameData::achievements().a_sameMap10();
    // Pieces without a readable count, without a name or with a number too large are dropped,
    // while those that name the same item are added up: classic has 2 + 1, and the new one makes
    // 4.
    CachedPrefs::Set("ach_a_sameMap10_UniqueItemDictionary", "classic:2,europe:x,asia,:4,classic:1,usa:99999999999,");
    maps->AddUniqueItem("classic", Condition::UseValueOfSingleItem);
    EXPECT_EQ(maps->CurrentValue(), 4);
    maps->AddUniqueItem("asia", Condition::UseCountOfItems);
    EXPECT_EQ(CachedPrefs::Get("ach_a_sameMap10_UniqueItemDictionary", ""), "classic:4,asia:1");
}

TEST_F(ContentTest, CurvesReadAndWriteTheirText)
{
    std::size_t curves = 0, keys = 0;
    for (const DAnimationCurve* row : GameData::ani()) {
        // The comma operator counts the curve in the same statement that adds its keys.
        for (std::string_view label : row->labels) keys += row->GetCurve(label)->Keys().size(), ++curves;
        DAnimationCurve again;
        // The labels come first, since they say which curves the text is divided among.
        again.labels = row->labels;
        again.SetData(row->data());
        EXPECT_EQ(again.data(), row->data()) << row->id;
    }
    // These totals belong to the present table and have to change with it.
    EXPECT_EQ(curves, 214u);
    EXPECT_EQ(keys, 684u);

    DAnimationCurve row;
    constexpr std::string_view labels[] = {"x", "y", "x"};
    row.labels = labels;
    // The first number is the count of keys, and each key has four numbers, so the 7 is left over
    // and dropped. A # ends a curve; the two that have no text are written back as 0 keys.
    row.SetData("1, +0.5 ,1,5.960464E-08,0,7#");
    EXPECT_EQ(row.data(), "1,0.5,1,5.960464E-08,0#0#0");
    // Two curves are called x. The first is found, which has a key, while the last is empty.
    EXPECT_FALSE(row.GetCurve("x")->IsEmpty());
    EXPECT_EQ(row.GetCurve("X"), nullptr);
    // Two keys need eight numbers after the count, but only seven follow.
    EXPECT_ANY_THROW(row.SetData("2,0,0,0,0,1,1,0"));
    EXPECT_ANY_THROW(row.SetData("-1"));
}

TEST_F(ContentTest, ColoursFollowTheColourBlindSettings)
{
    const DColorPreset* red = GameData::colorPreset().main_red();
    EXPECT_EQ(red->HexString(), "#F44747");
    EXPECT_EQ(red->GetColor(ColorblindMode::Protanopia, 2), glm::vec4(1, 0, 0, 1));
    // A mode that isn't known, or one without a colour of its own as for cyan below, gives the
    // normal colour.
    EXPECT_EQ(red->GetColor(ColorblindMode(7), 1), red->normal);
    EXPECT_EQ(GameData::colorPreset().main_cyan()->GetColor(ColorblindMode::Tritanopia, 1),
              GameData::colorPreset().main_cyan()->normal);
    EXPECT_EQ(DColorPreset::GetContinentColor(14), GameData::colorPreset().continent_empty());
    EXPECT_EQ(DColorPreset::GetContinentColor(15), GameData::colorPreset().main_white());
}

TEST_F(ContentTest, ThemesTakeWhatTheyLackFromTheirFallback)
{
    using Type = DMapTheme::AssetType;
    const auto& themes = GameData::mapTheme();
    EXPECT_EQ(themes.pirate()->GetAssetString(Type::MapBackgroundTexture), "Themes/Advanced/mapBackgroundTexture");
    // The pirate theme has its own background but no arrow, which therefore comes from the classic
    // folder.
    EXPECT_EQ(themes.pirate()->GetAssetString(Type::MapArrowTexture), "Themes/Classic/mapArrowTexture");
    EXPECT_EQ(themes.riverTown()->GetAssetStringArray(Type::SpriteTroopIds)[0], "guard");
    // Where the classic theme has no entry either, the result is an empty text.
    EXPECT_EQ(themes.classic()->GetAssetString(Type::MapDecals), "");
    EXPECT_EQ(&GameData::map().london()->GetColorSet(), &MapPreviewColors::Parchment);
    EXPECT_EQ(&GameData::map().tovikTest()->GetColorSet(), &MapPreviewColors::Default);
}

TEST_F(ContentTest, TheBackendMaySendOtherTiers)
{
    const auto& tiers = GameData::playerRating();
    std::vector<int> former;
    // Inserting at the front turns the table's order round, because SetThresholds takes the
    // highest rank first.
    for (const DPlayerRating* tier : tiers) former.insert(former.begin(), tier->rank);
    DPlayerRating::SetThresholds({2000, 1500});
    // 1400 is below both thresholds and so falls to the tier after those two.
    EXPECT_EQ(DPlayerRating::GetRatingFromRank(1400), tiers.Expert());
    DPlayerRating::SetThresholds(former);

    float rating = 1;
    EXPECT_TRUE(DPlayerRating::GetRank("12.5", rating));
    EXPECT_EQ(rating, 12.5f);
    EXPECT_TRUE(DPlayerRating::GetRank("high", rating));
    // Text that is no number still counts as an answer and sets 0. A flag or an empty value is
    // refused.
    EXPECT_EQ(rating, 0);
    EXPECT_FALSE(DPlayerRating::GetRank(true, rating));
    EXPECT_FALSE(DPlayerRating::GetRank(Json(), rating));
}

TEST_F(ContentTest, ShowsInReleasesOnlyWhatIsReady)
{
    EXPECT_EQ(GameData::mapPack().mapPack_countriesContinents()->GetMapCount(), 5);
    // A development build also shows the map that isn't ready, which makes six.
    Platform::Init({.isDevelopment = true});
    EXPECT_EQ(GameData::mapPack().mapPack_countriesContinents()->GetMapCount(), 6);
    EXPECT_EQ(DGameMode::VisibleGameModes().size(), 6u);

    const DContent* dice = GameData::dice().dice_classicLogo_base_red();
    EXPECT_TRUE(dice->IsLocked());
    dice->SetHasSeen(true);
    EXPECT_TRUE(dice->HasSeen());
}

TEST_F(ContentTest, KindsAreInTheCapitalsOfTheGamesLanguage)
{
    GameData::FindReferences();
    // Turkish rules would turn the small i into İ. The label has to keep the plain I, because its
    // capitals follow the language of the game and not the culture of the device.
    Culture::Set("tr_TR");
    EXPECT_EQ(GameData::dice().dice_classicDefault_base_red()->GetCategoryLabel(false), "COMMON DICE");
    Culture::Set("");
}
