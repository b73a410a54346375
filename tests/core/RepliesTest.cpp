/*
 * Checks how replies in JSON become values of C++. DictionaryUtil reads single fields and lists
 * from a parsed reply and answers with the caller's default where a value is missing or doesn't
 * convert; the other two helpers turn whole records into text and back. Item is the record for
 * these, with defaults that show which fields were absent.
 */
#include "core/settings/GameEnums.h"
#include "core/values/DictionaryUtil.h"
#include "core/values/JsonArrayUtility.h"
#include "core/values/JsonHelper.h"
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
struct Item {
    std::string id = "none";
    // Fields names the members once, and both writing and reading go through it. A field absent
    // from the text keeps the value given here.
    int count = 1;
    void Fields(auto& field) { field("_id", id), field("_count", count); }
};
} // namespace

TEST(DictionaryUtilTest, ConvertsOrGivesTheDefault)
{
    const Json reply = Json::Read(R"({"big":2147483648,"half":2.5,"more":3.5,"12":"12","1.5":"1.5","1,000.5":"1,000.5",
        "TRUE":"TRUE","1":"1","one":1,"null":null,"flag":true,"medium":"medium","7":7,"list":[1,"2","x"],"object":{"a":1}})");
    auto number = [&](const char* key) { return DictionaryUtil::Get(reply, key, -1); };
    // 2147483648 is one more than an int holds, so the default -1 is given. Halves go to the even
    // neighbour: 2.5 becomes 2 and 3.5 becomes 4. The text "12" converts, but "1.5" is no whole
    // number.
    EXPECT_THAT((std::vector{number("big"), number("half"), number("more"), number("12"), number("1.5"), number("flag"),
                             number("null"), number("missing"), number(""), number("list")}),
                ElementsAre(-1, 2, 4, 12, -1, 1, -1, -1, -1, -1));
    EXPECT_EQ(DictionaryUtil::Get(reply, "big", int64_t(0)), 2147483648);
    EXPECT_EQ(DictionaryUtil::Get(reply, "1,000.5", 0.0f), 1000.5f);
    EXPECT_TRUE(DictionaryUtil::Get(reply, "TRUE", false));
    EXPECT_TRUE(DictionaryUtil::Get(reply, "one", false));
    // The text "1" is no truth value, unlike the number 1: it gives back whichever default was
    // passed, as this line and the next show together.
    EXPECT_TRUE(DictionaryUtil::Get(reply, "1", true));
    EXPECT_FALSE(DictionaryUtil::Get(reply, "1", false));
    EXPECT_EQ(DictionaryUtil::Get<std::string>(reply, "7", "?"), "7");
    EXPECT_EQ(DictionaryUtil::Get<std::string>(reply, "flag", "?"), "True");
    EXPECT_EQ(DictionaryUtil::Get<std::string>(reply, "null", "?"), ""); // there, and nothing
    EXPECT_EQ(DictionaryUtil::Get<std::string>(reply, "missing", "?"), "?");
    // A number is taken over as the enum value; a name such as "medium" isn't looked up.
    EXPECT_EQ(DictionaryUtil::Get(reply, "7", eAIDifficulty::hard), eAIDifficulty(7));
    EXPECT_EQ(DictionaryUtil::Get(reply, "medium", eAIDifficulty::hard), eAIDifficulty::hard);
    EXPECT_EQ(DictionaryUtil::Get(reply["list"], 1, 0), 2);
    EXPECT_EQ(DictionaryUtil::Get(reply["list"], 3, 9), 9);

    // The last argument replaces single elements that don't convert, here "x". The default list is
    // for a value that is no list, while an empty list stays empty.
    EXPECT_THAT(DictionaryUtil::GetArray(reply, "list", std::vector<int>(), -1), ElementsAre(1, 2, -1));
    EXPECT_THAT(DictionaryUtil::GetArray(reply, "object", std::vector{5}), ElementsAre(5));
    EXPECT_THAT(DictionaryUtil::GetArray(Json::Read(R"({"a":[]})"), "a", std::vector{5}), IsEmpty());
}

TEST(DictionaryUtilTest, FindsObjects)
{
    const Json reply = Json::Read(R"({"list":[{"a":1},2,{"a":3}],"object":{"a":1},"text":"x"})");
    auto objects = DictionaryUtil::GetObjectArray(reply, "list");
    // The 2 is no object and is skipped, so the last of the two found is the third element.
    ASSERT_TRUE(objects && objects->size() == 2);
    EXPECT_EQ(DictionaryUtil::Get(*objects->back(), "a", 0), 3);
    // An object in place of a list gives an empty result, a text gives none.
    EXPECT_EQ(DictionaryUtil::GetObjectArray(reply, "object")->size(), 0u);
    EXPECT_EQ(DictionaryUtil::GetObjectArray(reply, "text"), std::nullopt);
    EXPECT_TRUE(DictionaryUtil::GetObject(reply, "object"));
    EXPECT_FALSE(DictionaryUtil::GetObject(reply, "list"));
    EXPECT_FALSE(DictionaryUtil::GetObject(Json(), "list"));
}

TEST(JsonArrayUtilityTest, ListsOfRecordsComeBack)
{
    std::string text = JsonArrayUtility::ToJson(std::vector<Item>{{"a", 2}, {}});
    EXPECT_EQ(text, R"({"items":[{"_id":"a","_count":2},{"_id":"none","_count":1}]})");
    EXPECT_EQ(JsonArrayUtility::FromJsonWrapped<Item>(text)[0].count, 2);
    EXPECT_EQ(JsonArrayUtility::FromJson<Item>(R"([{"_id":"b"}])")[0].id, "b");
    EXPECT_EQ(JsonArrayUtility::ToJson(std::vector<Item>()), R"({"items":[]})");
    EXPECT_THAT(JsonArrayUtility::FromJsonWrapped<Item>("{}"), IsEmpty());
    EXPECT_THROW(JsonArrayUtility::FromJsonWrapped<Item>("{"), JsonError);
    // The fallback record is used only if the text can't be read. In readable text an absent field
    // takes the default of Item, so the count is 1 and not 3.
    EXPECT_EQ(JsonHelper::SafeFromJson<Item>("{", {"kept", 3}).id, "kept");
    EXPECT_EQ(JsonHelper::SafeFromJson<Item>(R"({"_id":"c"})", {"kept", 3}).count, 1);
}
