/*
 * Checks that records survive the way from text to fields and back, and that bad input is refused
 * with its place. Item and Document name their fields through macros, and FromJson and ToJson do
 * the rest. Document extends Item and so covers inherited fields, lists, maps and an optional
 * value.
 */
#include "base/Json.h"

#include <gtest/gtest.h>

namespace {

struct Item {
    int id = 7;
    std::string default_ = "none";
    // The key in the text is "default", without the underscore that C++ needs because the word is
    // reserved.
    FIELDS(id, default_)
};
struct Document : Item {
    std::vector<Item> items;
    OrderedMap<std::string, float> weights;
    std::map<int, bool> flags;
    uint64_t big = 0;
    double exact = 0;
    std::optional<int> maybe;
    FIELDS_AFTER(Item, items, weights, flags, big, exact, maybe)
};

TEST(Json, RecordsKeepValuesAndOrder) {
    const std::string text =
        R"({"id":1,"default":"a\"\n","items":[{"id":2,"default":""}],"weights":{"z":0.1,"a":3},"flags":{"-5":true},)"
        R"("big":18446744073709551615,"exact":0.30000000000000004,"maybe":null})";
    auto document = FromJson<Document>(text);
    EXPECT_EQ(document.items[0].id, 2);
    EXPECT_EQ(document.weights.at("z"), 0.1f);
    // The text must come back unchanged: inherited fields first, "z" still before "a", 0.1 without
    // extra digits and the largest 64-bit number whole.
    EXPECT_EQ(ToJson(document), text);
    EXPECT_EQ(FromJson<Document>(ToJson(document, true)).exact, 0.30000000000000004);
}

TEST(Json, MissingNullAndUnknownKeysKeepTheDefault) {
    auto item = FromJson<Item>(R"({"id":null,"more":[1,{}]})");
    EXPECT_EQ(item.id, 7);
    EXPECT_EQ(item.default_, "none");
}

TEST(Json, BadTextsSayWhereAndWhy) {
    auto complaint = [](const std::string& text) -> std::string {
        try {
            FromJson<Document>(text);
        } catch (const JsonError& error) {
            return error.what();
        }
        return "accepted";
    };
    // A value that does not fit is reported by its path, broken syntax by line and column. In the
    // fourth case column 8 is the brace after the comma.
    EXPECT_EQ(complaint(R"({"items":[{},{"id":"x"}]})"), ".items[1].id: expected a whole number that fits");
    EXPECT_EQ(complaint(R"({"id":3000000000})"), ".id: expected a whole number that fits");
    EXPECT_EQ(complaint(R"({"id":1.5})"), ".id: expected a whole number that fits");
    EXPECT_EQ(complaint("{\n\"id\":1,}"), "line 2, column 8: expected a key");
    // Nesting is refused at the 202nd bracket, long before two million levels could exhaust the
    // stack.
    EXPECT_EQ(complaint(std::string(2'000'000, '[')), "line 1, column 202: nested too deeply");
    for (const char* text :
         {"", "{", "{\"id", "{\"id\":", "{\"id\":1", "[1", "\"\\u12\"", "tru", "1 2", "-", "1e999", "+1"})
        EXPECT_NE(complaint(text).find("line 1"), std::string::npos) << text;
}

TEST(Json, SurrogatePairsAndHalves) {
    EXPECT_EQ(FromJson<std::string>(R"("\ud83d\ude00")"), "😀");
    // The "b" parts the two halves, so each becomes a replacement character of its own.
    EXPECT_EQ(FromJson<std::string>(R"("a\ud83db\ude00")"), "a\uFFFDb\uFFFD");
}

}  // namespace
