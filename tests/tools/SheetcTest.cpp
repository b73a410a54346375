/*
 * Runs the table compiler sheetc on a small folder of sheets and texts and checks its messages,
 * the texts it calls missing and the sources it writes. SetUp lays out a game that compiles
 * without a word; a test then adds or overwrites files with Write and calls Compile, which puts
 * the sources into out. An empty answer means that nothing was wrong.
 */
#include "ToolTest.h"
#include "engine/base/SafeFile.h"

namespace {
namespace fs = std::filesystem;

// A game of two tables, compiled after one of its files got other lines.
class SheetcTest : public ToolTest {
protected:
    // Replaces the base's SetUp without calling it, as Write makes the folders itself.
    void SetUp() override
    {
        Write("sheets/texts.toml", "[hint]\n");
        Write("sheets/hat.toml", "row = \"DHat\"\n[columns]\nname = \"row of texts.hint\"\nprice = "
                                 "\"int\"\n[rows]\ncap = [\"hint_cap\", 3]\n");
        Write("texts/en/hint.toml", "hint_cap = \"Cap\\nFor <b>{0}</b> coins\"\nhint_bow = \"Bow\"\n");
        // German has no hint_bow, and the game still compiles: a missing translation is no error.
        Write("texts/de/hint.toml", "hint_cap = \"Kappe\\nFür <b>{0}</b> Münzen\"\n");
    }
    std::string Compile() const { return Run("sheetc", folder, folder / "out"); }
};
} // namespace

TEST_F(SheetcTest, TellsEveryFaultWithItsPlace)
{
    EXPECT_EQ(Compile(), "");

    // The German cases break one rule at a time: one loses {0} but keeps the tags, one keeps {0}
    // but loses the tags, one keeps both but has no line break after the title. An English text of
    // a single space counts as none.
    const struct {
        const char *file, *text, *said;
    } cases[] = {
        {"texts/en/hint.toml", "hint_cap = \"Cap\"\nhint_cap = \"Hat\"\n", "texts/en/hint.toml:2: error: "},
        {"texts/en/hint.toml", "hint_cap = \"Cap\\n<b>{0}</b>\"\nhint_bow = \" \"\n",
         "texts/en/hint.toml:2: error: hint_bow has no text\n"},
        {"texts/de/hint.toml", "hint_cap = \"Kappe\\n<b>viel</b>\"\n",
         "texts/de/hint.toml:1: error: hint_cap has other placeholders than the English text\n"},
        {"texts/de/hint.toml", "\nhint_cap = \"Kappe\\n{0}\"\n",
         "texts/de/hint.toml:2: error: hint_cap has other tags than the English text\n"},
        {"texts/de/hint.toml", "hint_cap = \"Kappe <b>{0}</b>\"\n",
         "texts/de/hint.toml:1: error: hint_cap has no line for the title\n"},
        {"texts/de/hint.toml", "hint_hat = \"Hut\"\n", "texts/de/hint.toml:1: error: hint_hat is unknown in English\n"},
        {"sheets/hat.toml", "[columns]\nname = \"row of texts.hint\"\n[rows]\ncap = \"hint_hat\"\n",
         "sheets/hat.toml:4: error: texts.hint has no row hint_hat\n"},
        {"sheets/hat.toml", "[columns]\nprice = \"int\"\n[rows]\ncap = \"3\"\n",
         "sheets/hat.toml:4: error: price is no int\n"},
        {"sheets/hat.toml", "[columns]\nprice = \"int\"\n[rows]\ncap = { prize = 3 }\n",
         "sheets/hat.toml:4: error: there is no column prize\n"},
    };
    for (const auto& [file, text, said] : cases) {
        // Puts back the file that the case before has changed, or its fault would still be told.
        SetUp();
        Write(file, text);
        EXPECT_EQ(Compile().substr(0, std::string(said).size()), said);
    }
}

TEST_F(SheetcTest, TranslationsMayLackWhatTheSheetSays)
{
    // loses.de frees the German hint_cap from the rules on title, tags and placeholders, which a
    // plain Kappe would break.
    Write("sheets/texts.toml", "[hint]\nloses.de = [\"hint_cap\"]\n");
    Write("texts/de/hint.toml", "hint_cap = \"Kappe\"\n");
    // With texts = true the texts belong to the sheet's own rows, here first, and the sheet gives
    // the same permission itself.
    Write("sheets/step.toml", "texts = true\nloses.de = [\"first\"]\n[rows]\nfirst = []\n");
    Write("texts/en/step.toml", "first = \"First\\n<b>{0}</b>\"\n");
    Write("texts/de/step.toml", "first = \"Zuerst\"\n");
    EXPECT_EQ(Compile(), "");
}

TEST_F(SheetcTest, NamesTranslationsThatAreNotThere)
{
    // German lacks one, French all but the one that stays English.
    Write("sheets/texts.toml", "[hint]\nblank.all = [\"hint_hat\"]\nblank.fr = [\"hint_cap\"]\n");
    Write("texts/en/hint.toml", "hint_cap = \"Cap\"\nhint_bow = \"Bow\"\nhint_hat = \"Hat\"\n");
    Write("texts/de/hint.toml", "hint_cap = \"Kappe\"\n");
    // hint_hat is asked of no language and hint_cap not of French, so French lacks just hint_bow
    // although it has no file at all.
    const std::string missing = Run("sheetc", "--missing", folder);
    EXPECT_TRUE(missing.starts_with("texts/fr/hint.toml: hint_bow\ntexts/de/hint.toml: hint_bow\ntexts/es")) << missing;
    EXPECT_EQ(Compile(), "");

    Write("texts/fr/hint.toml", "hint_cap = \"Casquette\"\n");
    EXPECT_EQ(Compile(), "texts/fr/hint.toml:1: error: hint_cap is to stay blank\n");
}

TEST_F(SheetcTest, TouchesOnlyWhatChanged)
{
    Compile();
    auto before = fs::last_write_time(folder / "out/TranslationDataTypes/SheetHint.h");
    fs::remove(folder / "out/GameDataTypes/SheetHat.cpp");
    // The words change but the keys don't, so the header must keep its time; a newer one would
    // make whatever includes it build again.
    Write("texts/en/hint.toml", "hint_cap = \"Hat\\nFor <b>{0}</b> coins\"\nhint_bow = \"Bow\"\n");
    EXPECT_EQ(Compile(), "");
    EXPECT_EQ(fs::last_write_time(folder / "out/TranslationDataTypes/SheetHint.h"), before);
    // An output that is gone is written anew, though its sheet hasn't changed.
    EXPECT_TRUE(fs::exists(folder / "out/GameDataTypes/SheetHat.cpp"));
}

TEST_F(SheetcTest, WritesHowScenariosStart)
{
    Write("sheets/map.toml", "[columns]\nuid = \"int\"\ncontinentNames = \"text\"\n[rows]\nsmall = { uid = 7, "
                             "continentNames = \"North\" }\n");
    Write("boards/small.toml",
          "[[continent]]\nname = \"North\"\nterritories = [\n{ id = 0, name = \"Ice\", card = 2 },\n"
          "{ id = 2, name = \"Snow\", card = 0 } ]\n[[continent]]\nname = \"South\"\n"
          "territories = [{ id = 1, name = \"Sand\", card = 1 }]\n");
    Write("sheets/scenario.toml", "[columns]\nmap = \"text\"\ngameState = \"text\"\nsetupGameState = \"text\"\n[rows]\n"
                                  "scenario_war = { map = \"small\" }\n");
    // A land may be named by its continent: North = 2 puts 2 on Ice and on Snow, then Snow = 5
    // replaces the latter.
    const std::string start =
        "turn = \"P\"\nphase = \"combat\"\nmissingCards = [\"Sand\", \"Wild\"]\n"
        "[[seat]]\nname = \"P\"\ncolor = \"blue\"\navatar = 1\ncards = [\"Ice\", \"Wild\"]\n"
        "land = { North = 2, Snow = 5 }\n"
        "[[seat]]\nname = \"Q\"\ncolor = \"red\"\nunits = 4\nai = \"stacker\"\nland = { South = 3 }\n";
    Write("scenarios/war.toml", start);
    ASSERT_EQ(Compile(), "");
    const std::string source = SafeFile::Read(folder / "out/GameDataTypes/SheetScenario.cpp").value();
    // Lands go by id, not by their order in the board: Ice 0, Sand 1, Snow 2. Hence [13] gives the
    // holders 0, 1, 0, counted by seat, and [14] the units 2, 3, 5.
    EXPECT_NE(source.find("Σ[0]ϟ7Σ[1]ϟ1Σ[2]ϟ2Σ[3]ϟPλQΣ[4]ϟ2λ0Σ[5]ϟ1λ0Σ[9]ϟ0λ4Σ[10]ϟ3,0λΣ[11]ϟ0,λΣ[12]ϟ0,,,λ1,6,3,0Σ"
                          "[13]ϟ0λ1λ0Σ[14]ϟ2λ3λ5Σ[26]ϟΣ[250]ϟ0Σ[100]ϟ0Σ[101]ϟ2Σ[102]ϟ4\""),
              source.npos);

    // The l after a line break picks the hand of P: the list of missing cards ends in Wild too and
    // comes first, but a bracket follows it. Sand is then both in that hand and missing, which
    // counts as two hands.
    const struct {
        const char *text, *by, *said;
    } faults[] = {
        {"South = 3", "Sand = 3, Sea = 1", ":15: error: there is no land Sea\n"},
        {"South = 3", "Sand = 3, Snow = 1", ":15: error: somebody else holds Snow\n"},
        {"South = 3", "", ":1: error: nobody holds Sand\n"},
        {"\"Wild\"]\nl", "\"Sand\"]\nl", ":1: error: a card is in two hands\n"},
        {"name = \"Q\"", "name = \"army_q\"", ":11: error: there is no text army_q\n"},
        {"\"stacker\"", "\"angry\"", ":14: error: this is none of random, "},
        {"turn = \"P\"", "turn = \"R\"", ":1: error: there is no seat \"R\" whose turn it could be\n"},
    };
    for (const auto& [text, by, said] : faults) {
        std::string damaged = start;
        Write("scenarios/war.toml", damaged.replace(damaged.find(text), std::string(text).size(), by));
        const std::string expected = std::string("scenarios/war.toml") + said;
        EXPECT_EQ(Compile().substr(0, expected.size()), expected);
    }
}
