/*
 * Checks how assets are loaded by address, shared and unloaded again, and that what the catalogue
 * names really exists. Each Load returns a handle and answers through a callback, later if the
 * asset must first be fetched and at once if the result is already known. Holders of one address
 * share one asset, which goes some time after the last of them lets go. The remaining tests walk
 * through the data tables and look up every address, picture and sound they name.
 */
#include "AssetsFixture.h"
#include "assets/AvatarAssets.h"
#include "assets/DieAsset.h"
#include "assets/TroopPieceAsset.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Library.h"
#include "engine/sound/Sound.h"

namespace {
const std::string red = "Dice/Dice Classic Default Base Red";

class AddressableTest : public AssetsFixture {
protected:
    // What each answer brought, in order.
    std::function<void(DieAsset*)> Note()
    {
        return [this](DieAsset* die) { answers.push_back(die); };
    }
    std::vector<DieAsset*> answers;
};
} // namespace

TEST_F(AddressableTest, HoldersShareOneLoad)
{
    auto one = ZorvAddressable::Load<DieAsset>(red, Note());
    auto two = ZorvAddressable::Load<DieAsset>(red, Note());
    // Even the first answer never comes from within Load, so callers can finish their own setup
    // before it.
    EXPECT_TRUE(answers.empty());
    WaitFor([&] { return answers.size() == 2; });
    EXPECT_NE(answers[0], nullptr);
    EXPECT_EQ(answers[0], answers[1]);

    // This overload takes a row of the catalogue, but it leads to the same address and so to the
    // same asset.
    auto three = ZorvAddressable::Load(*GameData::dice().dice_classicDefault_base_red(), Note());
    EXPECT_EQ(answers.size(), 3u) << "at once, for it is loaded";
    EXPECT_EQ(answers[2], answers[0]);
}

TEST_F(AddressableTest, UnloadsAfterAWhileWithoutHolders)
{
    auto handle = ZorvAddressable::Load<DieAsset>(red, Note());
    WaitFor([&] { return !answers.empty(); });
    // Neither this Ref nor the reference below counts as a holder: the die is unloaded while both
    // are still there, and the Ref then turns false.
    Ref<DieAsset> die(answers[0]);
    const auto reference = handle.Reference();
    int unloads = 0;
    const EventToken unloaded = reference->Unloaded.Add([&] { ++unloads; });
    Loop::RunFor(20);
    EXPECT_TRUE(die) << "somebody holds it";
    handle.Release();
    // Releasing twice is allowed and counts once.
    handle.Release();
    // Stops game time, to show that the countdown runs on real time.
    Clock::SetScale(0);
    // Just short of the 15 seconds after which an asset without holders goes. Loading it again
    // ends the countdown, so the next 14.9 seconds don't add up with these.
    Loop::RunFor(14.9);
    handle = ZorvAddressable::Load<DieAsset>(red);
    Loop::RunFor(14.9);
    EXPECT_TRUE(die);
    handle.Release();
    Loop::RunFor(14.9);
    EXPECT_TRUE(die) << "the time begins anew";
    // 14.9 + 0.2 = 15.1 seconds since the last release, just past the limit.
    Loop::RunFor(0.2);
    EXPECT_FALSE(die) << "also while the game is paused";
    EXPECT_EQ(unloads, 1);
}

TEST_F(AddressableTest, EveryLoadAnswersOnceOrNeverAfterItsRelease)
{
    auto released = ZorvAddressable::Load<DieAsset>(red, Note());
    released.Release();
    EXPECT_FALSE(released.IsValid());
    released.AddLoadListener(Note());
    // The one answer is from AddLoadListener, which gets null at once on a released handle. The
    // listener given to Load is never called.
    EXPECT_EQ(answers, std::vector<DieAsset*>{nullptr});

    auto nowhere = ZorvAddressable::Load<DieAsset>("Dice/None", Note());
    auto empty = ZorvAddressable::Load<DieAsset>("", Note());
    EXPECT_EQ(answers.size(), 2u) << "an empty address is answered at once";
    // Asking for another type at an address in use gives null at once, not a wrongly cast asset.
    auto wrong = ZorvAddressable::Load<TroopPieceAsset>(red, [&](TroopPieceAsset* piece) {
        EXPECT_EQ(piece, nullptr) << "the address is in use as a die";
        answers.push_back(nullptr);
    });
    EXPECT_EQ(answers.size(), 3u);
    // The fourth answer is that of the missing asset, which is known only after the search.
    WaitFor([&] { return answers.size() == 4; });
    // Neither the early release nor the request for the wrong type has spoilt the address: the die
    // still loads.
    auto again = ZorvAddressable::Load<DieAsset>(red, Note());
    WaitFor([&] { return answers.size() == 5; });
    EXPECT_NE(answers.back(), nullptr);
    // Only the missing asset is reported; the empty address and the wrong type stay silent.
    expectedLines = {"There is no such asset at the address \"Dice/None\""};
}

// A row without a picture or model would show nothing.
TEST_F(AddressableTest, CatalogueHasItsAssets)
{
    for (const DDice* dice : GameData::dice()) {
        // The type is part of the question: an address that leads to a picture would not do for a
        // model.
        EXPECT_TRUE(Addresses::Is<Object>(std::string(dice->addressable))) << dice->id;
        EXPECT_TRUE(Addresses::Is<Texture>(std::string(dice->thumbnail))) << dice->id;
    }
    for (const DTroopPiece* piece : GameData::troopPiece())
        EXPECT_TRUE(Addresses::Is<Object>(std::string(piece->addressable))) << piece->id;
    for (const DCountry* country : TranslationData::country())
        EXPECT_NE(Library::Get<Sprite>(country->GetFlag()), nullptr) << country->id;
    for (const DMapPack* pack : GameData::mapPack()) {
        // Some packs have nothing to load, so there is no address to check.
        if (pack->addressable.empty()) continue;
        EXPECT_TRUE(Addresses::Is<Object>(std::string(pack->addressable))) << pack->id;
        EXPECT_TRUE(Addresses::Is<Sprite>(std::string(pack->saleThumbnail))) << pack->id;
    }
    for (const DResource* resource : GameData::resource())
        EXPECT_FALSE(AssetStore::FindFile(typeid(Texture), resource->path).empty()) << resource->id;
    for (const DPreloaderTheme* theme : GameData::preloaderTheme()) {
        std::vector<std::string_view> names{theme->background, theme->globe, theme->dice};
        names.insert(names.end(), theme->characters.begin(), theme->characters.end());
        for (std::string_view name : names) EXPECT_NE(Library::Get<Sprite>(name), nullptr) << name;
    }
    for (const DFrame* frame : GameData::frame())
        EXPECT_TRUE(Addresses::Is<Object>(std::string(frame->addressable))) << frame->id;
    for (const DAvatar* avatar : GameData::avatars()) {
        // The entry for no avatar has no assets of its own.
        if (avatar == GameData::avatars().None()) continue;
        EXPECT_TRUE(Addresses::Is<AvatarAssets>(std::string(avatar->id))) << avatar->id;
        EXPECT_TRUE(Addresses::Is<Object>(std::string(avatar->headshot))) << avatar->id;
        EXPECT_TRUE(Addresses::Is<Object>(std::string(avatar->thumbnail))) << avatar->id;
    }
    for (const DChatEmote* emote : GameData::chatEmote()) {
        EXPECT_TRUE(Addresses::Is<Object>(std::string(emote->addressable))) << emote->id;
        EXPECT_TRUE(Addresses::Is<Texture>(std::string(emote->thumbnail))) << emote->id;
        EXPECT_NE(Library::Get<Sprite>(emote->icon), nullptr) << emote->id;
    }
}

TEST_F(AddressableTest, AvatarsCanMakeTheirMovements)
{
    const AvatarAssets* avatar = nullptr;
    // The handle has to live until the end of the test, since the avatar is read through a plain
    // pointer that doesn't hold it.
    auto handle = ZorvAddressable::Load<AvatarAssets>(std::string(GameData::avatars().AVATAR1MFR()->id),
                                                      [&](AvatarAssets* loaded) { avatar = loaded; });
    WaitFor([&] { return avatar; });
    // Each clip is looked up by name in the skeleton of this one avatar, so a renamed clip shows
    // up here.
    for (const DAvatarAnimations* animation : GameData::avatarAnimations())
        EXPECT_TRUE(avatar->GetSkeletonData().Find(animation->clipName)) << animation->clipName;
}

TEST_F(AddressableTest, SoundCuesHaveTheirSounds)
{
    for (const DAudio* cue : GameData::audio())
        for (std::string_view file : cue->files)
            EXPECT_FALSE(AssetStore::FindFile(typeid(Sound), "sounds/" + std::string(file)).empty()) << file;
    for (const DAudio* cue : GameData::music())
        for (std::string_view file : cue->files)
            EXPECT_FALSE(AssetStore::FindFile(typeid(Sound), "Audio/" + std::string(file)).empty()) << file;
}
