/*
 * Checks asset loading against real files. Each test gets a folder of small files, which the
 * engine reads by path, by address or as a library folder. Readers registered per file suffix turn
 * a file into a closure that makes the object. Static counters on Word and Badge show how often
 * files were read and objects made, and a log sink collects messages. Answers to background loads
 * come in while the loop is stepped, which WaitFor does.
 */
#include "engine/base/Log.h"
#include "engine/canvas/ObjectTemplate.h"
#include "engine/scene/Addresses.h"
#include "engine/scene/Library.h"
#include "engine/scene/Loop.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>

namespace {
// reads is atomic but alive is a plain int: ReadWord may run on another thread, while Words have
// to be made and destroyed on one.
class Word : public Referable {
public:
    explicit Word(std::string text) : text(std::move(text)) { ++alive; }
    ~Word() { --alive; }
    std::string text;
    static inline int alive = 0;
    static inline std::atomic<int> reads = 0;
};

class Badge : public Component {
public:
    void Created() override { ++awake; }
    static inline int awake = 0;
};

// The file is read here, but the Word is made only when the returned closure runs, so the closure
// copies the text. The word "broken" throws instead, which gives the tests a load that fails.
AssetStore::Finish ReadWord(const std::string& file)
{
    ++Word::reads;
    std::ifstream stream(file);
    std::string text;
    stream >> text;
    if (text == "broken") throw std::runtime_error("broken word");
    return [text] { return std::make_shared<Word>(text); };
}

// Leaves the file unread, so gold.badge can be empty.
AssetStore::Finish ReadTemplate(const std::string&)
{
    return [] {
        return ObjectTemplate::Make([](Object& parent) -> Object& {
            Object& object = Object::New("gold", &parent);
            object.Add<Badge>();
            return object;
        });
    };
}

class AssetTest : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        AssetStore::AddReader<Word>(".word", ReadWord);
        AssetStore::AddReader<Object>(".badge", ReadTemplate);
    }
    void SetUp() override
    {
        Loop::Reset();
        // The sink captures this fixture, so TearDown has to replace it before the fixture is
        // gone.
        Log::SetSink([this](const Log::Line& line) { lines.push_back(line.text); });
        Word::reads = 0;
        root = testing::TempDir() + "assets" + std::to_string(getpid());
        Write("Maps/two words.word", "map");
        Write("Maps/broken.word", "broken");
        Write("gold.badge", "");
        // The length is given because the first byte is zero; a plain literal would end there and
        // write an empty file.
        Write("RoundCache.bytes", std::string("\0\x01", 2));
        Write("addresses/maps.json", R"({"Maps/One ":"Maps/two words.word","Dice/Gold":"gold.badge"})");
        Resources::SetRoot(root);
    }
    void TearDown() override
    {
        Loop::Reset();
        Log::SetSink({});
        std::filesystem::remove_all(root);
    }
    void Write(const std::string& name, const std::string& text)
    {
        std::filesystem::path path = root + "/" + name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << text;
    }
    // Gives up after 60000 steps with a millisecond's pause each, so a load that never answers
    // fails after a minute or so instead of hanging. The condition is called repeatedly and once
    // more at the end.
    static void WaitFor(const std::function<bool()>& holds)
    {
        for (int i = 0; i < 60000 && !holds(); ++i) {
            Loop::Step(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(holds());
    }
    std::string root;
    std::vector<std::string> lines;
};
} // namespace

TEST_F(AssetTest, ResourcesAreLoadedOnceAndCounted)
{
    Asset<Word> first = Resources::Load<Word>("Maps/two words");
    ASSERT_TRUE(first);
    EXPECT_EQ(first->text, "map");
    Asset<Word> second = Resources::Load<Word>("Maps/two words");
    EXPECT_EQ(first.Get(), second.Get());
    EXPECT_EQ(Word::reads, 1);
    // The second release finds first already empty and must not take away what second holds.
    first.Release(), first.Release();
    EXPECT_TRUE(second);
    second.Release();
    EXPECT_EQ(Word::alive, 0);

    EXPECT_EQ(Resources::Bytes("RoundCache")->size(), 2u);
    EXPECT_TRUE(lines.empty());
    EXPECT_FALSE(Resources::Load<Word>("Maps/none"));
    EXPECT_FALSE(Resources::Load<Word>("Maps/../Maps/two words"));
    EXPECT_FALSE(Resources::Load<Badge>("Maps/two words"));
    EXPECT_EQ(lines.size(), 3u);
}

TEST_F(AssetTest, BackgroundLoadsAnswerLaterAndTogether)
{
    std::vector<Asset<Word>> answers;
    auto take = [&](Asset<Word> word) { answers.push_back(word); };
    Resources::Load<Word>("Maps/two words", take);
    Resources::Load<Word>("Maps/two words", take);
    EXPECT_TRUE(answers.empty());
    WaitFor([&] { return answers.size() == 2; });
    EXPECT_EQ(Word::reads, 1);
    EXPECT_EQ(answers[0].Get(), answers[1].Get());

    // The word is still loaded, as answers holds it, yet its callback waits for the next step.
    Resources::Load<Word>("Maps/two words", take);
    EXPECT_EQ(answers.size(), 2u);
    Loop::Step(0.01);
    EXPECT_EQ(answers.size(), 3u);

    Resources::Load<Word>("Maps/broken", take);
    WaitFor([&] { return answers.size() == 4; });
    EXPECT_FALSE(answers[3]);
    EXPECT_THAT(lines, testing::Contains(testing::HasSubstr("broken word")));

    Resources::Load<Word>("Maps/broken", take);
    Loop::Reset();
    // Gives the reader time to finish, so that the step would deliver the answer if the reset
    // hadn't dropped it.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    Loop::Step(0.01);
    EXPECT_EQ(answers.size(), 4u); // what was begun before a reset never arrives
    Resources::Load<Word>("Maps/broken", take);
    WaitFor([&] { return answers.size() == 5; });
}

TEST_F(AssetTest, AddressesFollowTheManifestOnly)
{
    Asset<Word> word;
    auto take = [&](Asset<Word> loaded) { word = loaded; };
    Addresses::Load<Word>("Maps/One ", take);
    WaitFor([&] { return bool(word); });
    // Keeps the word loaded after the release, which lets the next load answer without a step.
    Asset<Word> held = word;
    word.Release();
    Addresses::Load<Word>("Maps/One ", take);
    EXPECT_TRUE(word); // answered within the call

    EXPECT_TRUE(Addresses::Is<Word>("Maps/One "));
    EXPECT_FALSE(Addresses::Is<Word>("Dice/Gold"));
    // Near misses, such as a missing trailing space, a file's path in place of its address, or an
    // address of another type. Each must answer with an empty asset and log one line.
    for (const char* address : {"Maps/One", "Maps/two words.word", "", "https://example.org/x.word", "Dice/Gold"}) {
        bool isAnswered = false;
        Addresses::Load<Word>(address, [&](Asset<Word> loaded) { isAnswered = !loaded; });
        WaitFor([&] { return isAnswered; });
    }
    EXPECT_EQ(lines.size(), 5u);
}

TEST_F(AssetTest, TemplatesAnswerWithTheirComponent)
{
    Asset<Badge> badge;
    Addresses::Load<Badge>("Dice/Gold", [&](Asset<Badge> loaded) { badge = loaded; });
    WaitFor([&] { return bool(badge); });
    // The template's own Badge is never told Created; its clone's is.
    EXPECT_EQ(Badge::awake, 0);
    badge->Self().Clone(nullptr);
    EXPECT_EQ(Badge::awake, 1);
    badge.Release();
    EXPECT_EQ(Object::FindAnywhere("templates/gold"), nullptr);

    badge = Resources::Load<Badge>("gold");
    Object::FindAnywhere("templates/gold")->Destroy(); // with its scene
    EXPECT_FALSE(badge);
    EXPECT_TRUE(Resources::Load<Badge>("gold"));
}

TEST_F(AssetTest, TheLibraryIsSilentUntilItIsOpen)
{
    EXPECT_EQ(Library::Get<Word>("two words"), nullptr);
    EXPECT_TRUE(lines.empty());
    // From here on names are relative to the folder, without suffix, and case counts.
    Library::Open<Word>("Maps");
    Word* word = Library::Get<Word>("two words");
    ASSERT_TRUE(word);
    EXPECT_EQ(Library::Get<Word>("two words"), word);
    EXPECT_EQ(Library::Get<Word>("Two words"), nullptr);
    EXPECT_EQ(lines.size(), 1u);
}
