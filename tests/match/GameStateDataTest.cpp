/*
 * Pins down the text format of a match state: splitting a text into keys and values, packing
 * values into it, and converting the stored strings into typed values. Σ parts the variables, ϟ
 * parts a bracketed key from its values, and λ parts the values. The conversion tests fill the
 * data directly through Names, so they do not depend on the parser.
 */
#include "MatchFixture.h"
#include "match/turns/Card.h"

using enum eGameStateVariable;
using testing::ElementsAre;
using testing::HasSubstr;

class GameStateDataTest : public MatchFixture {
protected:
    // Any strings go under players_names whatever they mean, so one key serves to try every target
    // type.
    static GameStateData Names(std::vector<std::string> values)
    {
        GameStateData data;
        data.Set(players_names, std::move(values));
        return data;
    }
};

TEST_F(GameStateDataTest, TextsUnpackIntoKeysAndValues)
{
    struct Case {
        const char* text;
        // Without a value the key must be absent; an empty list means that the key is there but
        // holds nothing.
        std::optional<GameStateData::Values> names;
    };
    // A closing λ adds an empty last value, so "Aλ" holds two. What follows a second ϟ is lost, as
    // C is in "AλBϟC". Pieces without ϟ do not hinder the others, and "[03]" is not taken for key
    // 3.
    for (const Case& one : std::vector<Case>{
             {"", {}},
             {"Σ[3]ϟAΣΣ", {{"A"}}},
             {"[3]ϟ", {GameStateData::Values()}},
             {"[3]ϟAλ", {{"A", ""}}},
             {"[3]ϟAλBϟC", {{"A", "B"}}},
             {"strayΣ[9]ϟ1Σ[3]ϟA,Bλ|", {{"A,B", "|"}}},
             {"[03]ϟ1", {}},
             {"[3]", {}},
         }) {
        SCOPED_TRACE(one.text);
        GameStateData data = GameState::Unpack(one.text);
        EXPECT_EQ(data.Contains(players_names), one.names.has_value());
        if (one.names) EXPECT_EQ(data.Get(players_names), *one.names);
    }
    // A repeated key is an error instead of the last one winning, and so is reading a key that is
    // absent.
    EXPECT_THROW(GameState::Unpack("[3]ϟAΣ[3]ϟB"), GameStateError);
    EXPECT_THROW(GameState::Unpack("").Get(players_names), GameStateError);
    EXPECT_TRUE(GameState::Contains("[3]ϟmy [50]", setup_mapPack)) << "also inside a value";
}

TEST_F(GameStateDataTest, ValuesPackIntoTexts)
{
    EXPECT_EQ(GameState::GetVariable(sequence_gameTime), "[504]");
    EXPECT_EQ(GameState::GetVariableOld(players_stats_dice), "players.stats.dice");
    // Separators inside a value become question marks, or the value would fall apart when
    // unpacked; other Greek letters stay.
    EXPECT_EQ(GameState::Pack(players_names, std::string("a ΣλϟδΩ b")), "[3]ϟa ???δΩ b");
    EXPECT_EQ(GameState::Pack(players_units, std::vector<int>{5, -12, 1000}), "[9]ϟ5λ-12λ1000");
    EXPECT_EQ(GameState::Pack(online_players_rank, std::vector<float>{1.5f, 2, 1234.5678f}), "[202]ϟ1.5λ2λ1234.568");
    EXPECT_EQ(GameState::Pack(online_players_isAdult, true), "[203]ϟTrue");
    EXPECT_EQ(GameState::Pack(players_ids, int64_t(-5'000'000'000)), "[17]ϟ-5000000000");
    // One empty value packs like an empty list, and unpacking gives the empty list, so the two
    // cannot be told apart.
    EXPECT_EQ(GameState::Pack(players_names, std::vector<std::string>{""}), "[3]ϟ");
    const std::string name = "A";
    const std::vector<const std::string*> seats{&name, nullptr, &name};
    // A null seat leaves an empty value in its place, so later seats keep their positions. The
    // function is not called for it, as it would dereference the null.
    EXPECT_EQ(GameState::Pack(players_names, seats, [](const std::string* seat) { return *seat; }), "[3]ϟAλλA");
    EXPECT_EQ(GameState::Package({"[3]ϟ", "[9]ϟ1"}), "[3]ϟΣ[9]ϟ1");
}

TEST_F(GameStateDataTest, ValuesConvert)
{
    EXPECT_THAT(*Names({"3", "", " -2 "}).GetArray<int>(players_names), ElementsAre(3, 0, -2));
    // Words other than the known ones count as false and raise no error.
    EXPECT_THAT(*Names({"1", "0", "True", "false", "yes"}).GetArray<bool>(players_names),
                ElementsAre(true, false, true, false, false));
    // Cards are read by number or by name in either case; 9 is kept as the number it is.
    EXPECT_THAT(*Names({"3", "c", "9", "joker"}).GetArray<Card::CardType>(players_names),
                ElementsAre(Card::C, Card::C, Card::CardType(9), Card::Wild));
    // The comma groups thousands and is no decimal point: "1,500" is 1500.
    EXPECT_THAT(*Names({"1.5", "1,500", ""}).GetArray<float>(players_names), ElementsAre(1.5f, 1500, 0));
    EXPECT_THAT(*Names({"5000000000"}).GetArray<int64_t>(players_names), ElementsAre(5'000'000'000));
    // An absent key gives no array, a key without values an empty one.
    EXPECT_FALSE(Names({}).GetArray<int>(players_units));
    EXPECT_TRUE(Names({}).GetArray<int>(players_names)->empty());
    // One bad element fails the whole array; 5000000000 is a whole number but too large for a
    // 32-bit int.
    for (const char* damaged : {"x", "1.5", "5000000000"})
        EXPECT_THROW(Names({"1", damaged}).GetArray<int>(players_names), GameStateError) << damaged;
    EXPECT_THROW(Names({"one"}).GetArray<float>(players_names), GameStateError);
    EXPECT_TRUE(log.empty());

    // Unlike GetArray, Get does not throw here: it returns 0 or an empty text and logs two lines
    // for each failure, the cause and then the variable.
    EXPECT_EQ(Names({"x"}).Get<int>(players_names), 0);
    EXPECT_EQ(Names({}).Get<std::string>(players_names), "");
    EXPECT_THAT(log, ElementsAre("\"x\" in a match text is no whole number",
                                 "Failed to convert game state value | Variable: players_names | String: [3] | Values: "
                                 "x | Type: integer",
                                 HasSubstr("no value"), HasSubstr("| Values:  | Type: text")));
}
