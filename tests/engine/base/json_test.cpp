/*
 * Converts records to JSON and back, led by the field lists that the FIELDS macros attach to each
 * struct. Player gathers the kinds of fields to be covered, with defaults that mostly differ from
 * zero, so that an untouched field can be told from one that was read. The tests compare exact
 * texts and error messages, then turn to hostile input such as deep nesting, long lists and
 * damaged texts. They also cover how the forms Wire, Request and Saved differ in limits and in the
 * fields and keys they use.
 */
#include "engine/base/json.h"

#include <limits>

#include <gtest/gtest.h>

namespace {

enum class Rarity : int { Common, Rare, Epic };

struct Goods {
    int type = 0;
    BigInt count;
    // The key is given here, so it is used as it stands: "cnt", without an underscore, although
    // the count is written as text.
    FIELDS(type, (count, "cnt"))
};

struct Base {
    int id = 7;
    FIELDS(id)
};

// Big numbers and dates are written as text, under "_" + name unless FIELDS gives them another key.
struct Player : Base {
    std::string name = "nobody";
    BigInt gold = 5;
    DateTime lastTime = DateTime(2020, 1, 1);
    int64_t distance = 0;
    float rate = 0.5f;
    double exact = 0;
    bool open = true;
    Rarity rarity = Rarity::Rare;
    std::vector<Goods> bag = {Goods{1, 1}};
    // The "#" in its key stands for the element's number, counted from 1, so the lists are stored
    // under "preset1" and "preset2" rather than as one nested array.
    std::array<std::vector<int>, 2> presets = {{{1}, {2}}};
    std::array<int, 3> slots = {-1, -1, -1};
    OrderedMap<int, BigInt> boxes;
    std::optional<Goods> gift;
    std::optional<BigInt> debt;
    std::vector<std::vector<int>> grid;
    // Being SaveOnly, it is neither written nor read in the default form; only a save holds it.
    int secret = 9;
    // Counts the calls of AfterRead. It isn't listed in FIELDS_AFTER and so never appears in a
    // text.
    int reads = 0;
    void AfterRead() { reads++; }
    FIELDS_AFTER(Base, name, gold, lastTime, distance, rate, exact, open, rarity, bag, (presets, "preset#"),
                 slots, boxes, gift, debt, grid, (secret, SaveOnly))
};

// On failure the test is marked as failed but goes on with a default record.
Player Read(std::string_view text) {
    std::string error;
    const auto player = Json::Read<Player>(text, &error);
    EXPECT_TRUE(player) << text << ": " << error;
    return player.value_or(Player());
}

TEST(Json, WritesTheSentFieldsInTheOrderOfDeclaration) {
    Player player;
    ASSERT_TRUE(BigInt::Parse("-123456789012345678901234567890", player.gold));
    player.name = "a\"\\\n가";
    player.lastTime = DateTime(2024, 3, 5, 7, 8, 9);
    player.rate = 0.1f;
    player.exact = 0.1;
    // The keys are added as 30, then 10, and must be written in that order, not sorted.
    player.boxes[30] = 3;
    player.boxes[10] = 1;
    player.debt = BigInt(4);
    player.grid = {{1, 2}, {}};
    EXPECT_EQ(
        Json::Write(player),
        R"({"id":7,"name":"a\"\\\n가","_gold":"-123456789012345678901234567890",)"
        R"("_lastTime":"2024-03-05 07:08:09","distance":0,"rate":0.1,"exact":0.1,"open":true,"rarity":1,)"
        R"("bag":[{"type":1,"cnt":"1"}],"preset1":[1],"preset2":[2],"slots":[-1,-1,-1],)"
        R"("boxes":{"keys":[30,10],"values":["3","1"]},"_debt":"4","grid":[[1,2],[]]})");
    // Compares texts, since a second writing must give the same one. The empty gift is left out of
    // it and stays empty when read.
    EXPECT_EQ(Json::Write(Read(Json::Write(player))), Json::Write(player));

    // JSON has no infinity. It is written as null, which leaves the default value.
    player.rate = std::numeric_limits<float>::infinity();
    EXPECT_EQ(Read(Json::Write(player)).rate, 0.5f);
}

TEST(Json, MissingAndUnknownKeysAndNullsLeaveTheRecordAsItWas) {
    // Here "gold" is an unknown key, because the field is sent as "_gold". An empty date counts as
    // missing, and a SaveOnly field is skipped.
    for (const char* text :
         {"{}", " { } ", R"({"gold":"1","unknown":{"gold":[{"_gold":"3"},[]]},"more":[1,[2],{}],"x":null})",
          R"({"_gold":null,"bag":null,"gift":null,"name":null,"secret":1,"_lastTime":""})"}) {
        const Player player = Read(text);
        EXPECT_EQ(Json::Write(player), Json::Write(Player())) << text;
        EXPECT_EQ(player.secret, 9);
        // AfterRead runs once for each record, even if no field was in the text.
        EXPECT_EQ(player.reads, 1);
    }
}

TEST(Json, ReadsFieldsInAnyOrderAndAcceptsUnusualValues) {
    // An empty text sets a big number to 0, while a missing key would keep the default of 5. A
    // list in the text replaces the default list, and a null in it becomes a default element.
    const Player player = Read(R"({"slots":[5,6,7,8],"bag":[{"cnt":"3"},null,{"type":2}],"_gold":"","id":1e2,
        "open":false,"rarity":2,"exact":3,"distance":-9223372036854775808,"preset2":[],
        "gift":{"cnt":"12"},"boxes":{"values":["10","20","30"],"keys":[1,2,1]},"rate":1})");
    EXPECT_EQ(player.slots, (std::array<int, 3>{5, 6, 7}));  // There is no fourth slot.
    ASSERT_EQ(player.bag.size(), 3u);
    EXPECT_EQ(player.bag[0].count, 3);
    EXPECT_EQ(player.bag[1].count, 0);
    EXPECT_EQ(player.bag[2].type, 2);
    EXPECT_EQ(player.gold, 0);
    EXPECT_EQ(player.id, 100);
    EXPECT_FALSE(player.open);
    EXPECT_EQ(player.rarity, Rarity::Epic);
    EXPECT_EQ(player.distance, std::numeric_limits<int64_t>::min());
    // Only "preset2" was in the text, so the first list keeps its default.
    EXPECT_EQ(player.presets[0], std::vector<int>{1});
    EXPECT_TRUE(player.presets[1].empty());
    ASSERT_TRUE(player.gift);
    EXPECT_EQ(player.gift->count, 12);
    ASSERT_EQ(player.boxes.Size(), 2);
    EXPECT_EQ(*player.boxes.Find(1), 10);  // The key comes twice, and its first value counts.
    EXPECT_EQ(*player.boxes.Find(2), 20);
}

TEST(Json, ReportsWhereAnUnreadableTextBreaks) {
    // Each message names the path of keys, without list indexes, and a byte offset. For a wrong
    // number this is its start, for a text the place behind its closing quote: in {"id":"1"} the
    // text takes up 6 to 8, hence 9.
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {"", "The document is empty. (at offset 0)"},
        {"[]", "the text holds no object (at offset 1)"},
        {"7", "the text holds no object (at offset 0)"},
        {"null", "the text holds no object (at offset 4)"},
        {"{} {}", "The document root must not be followed by other values. (at offset 3)"},
        {R"({"id":12)", "id: Missing a comma or '}' after an object member. (at offset 8)"},
        {R"({"id":3000000000})", "id: the number is too large (at offset 6)"},
        {R"({"id":1.5})", "id: the number is no whole one or too large (at offset 6)"},
        {R"({"id":"1"})", "id: a text, where something else belongs (at offset 9)"},
        {R"({"open":1})", "open: a number, where something else belongs (at offset 8)"},
        {R"({"name":{}})", "name: an object, where something else belongs (at offset 9)"},
        {R"({"bag":[{"cnt":"1x"}]})", "bag.cnt: the text is no whole number (at offset 19)"},
        {R"({"_lastTime":"2024-02-30 00:00:00"})", "_lastTime: the text is no date (at offset 34)"},
        {R"({"boxes":{"values":["1"],"keys":["x"]}})",
         "boxes.keys: a text, where something else belongs (at offset 36)"},
    };
    for (const auto& c : cases) {
        std::string error;
        EXPECT_FALSE(Json::Read<Player>(c.text, &error)) << c.text;
        EXPECT_EQ(error, c.error);
    }
    // With its length given, the zero byte is part of the text and must not end it early.
    EXPECT_FALSE(Json::Read<Player>(std::string_view("{}\0{}", 5)));
}

TEST(Json, DeepNestingDoesNoHarm) {
    // Tries a key that is skipped and one that is read, as both ways have to cope with depth.
    // Recursion without a limit would exhaust the stack at a million levels.
    for (const char* start : {"{\"x\":", "{\"grid\":"})
        for (const char* level : {"[", "{\"x\":"}) {
            std::string text = start;
            for (int i = 0; i < 1'000'000; i++) text += level;
            EXPECT_FALSE(Json::Read<Player>(text));
        }
    // Moderate depth under an unknown key is no error: it is skipped, and the field behind it is
    // still read.
    std::string text = R"({"x":)" + std::string(100, '[') + std::string(100, ']') + R"(,"id":3})";
    EXPECT_EQ(Read(text).id, 3);
}

TEST(Json, RequestsWithLongListsOrInvalidUtf8AreRefused) {
    const auto accepts = [](const std::string& text, Json::Form form) {
        return Json::Read<Player>(text, nullptr, form).has_value();
    };
    // Builds a list of count empty objects. The first one is always there, so count must be at
    // least 1.
    const auto bag = [](int count) {
        std::string text = R"({"bag":[{})";
        for (int i = 1; i < count; i++) text += ",{}";
        return text + "]}";
    };
    // Each limit is tested at its last allowed length and one above: 500 for requests, 200000 for
    // the wire. A save may exceed both.
    EXPECT_TRUE(accepts(bag(500), Json::Form::Request));
    EXPECT_FALSE(accepts(bag(501), Json::Form::Request));
    EXPECT_TRUE(accepts(bag(200'000), Json::Form::Wire));
    EXPECT_FALSE(accepts(bag(200'001), Json::Form::Wire));
    EXPECT_TRUE(accepts(bag(200'001), Json::Form::Saved));
    EXPECT_TRUE(accepts(R"({"name":"\ud83d\ude00 \u200b é"})", Json::Form::Request));
    // A byte that UTF-8 never uses, a sequence cut short, half a surrogate pair as an escape, and
    // a surrogate encoded as bytes.
    for (const char* name : {"\xff", "\xe2\x80", "\\udc00", "\xed\xa0\x80"})
        EXPECT_FALSE(accepts(std::string(R"({"name":")") + name + "\"}", Json::Form::Request)) << name;
}

TEST(Json, DamagedTextsNeverCrash) {
    Player player;
    player.boxes[1] = 2;
    player.gift = Goods{};
    const std::string whole = Json::Write(player);
    for (size_t i = 0; i < whole.size(); i++) {
        // A text that is cut off anywhere lacks at least its last brace, so it can't be valid.
        EXPECT_FALSE(Json::Read<Player>(whole.substr(0, i)));
        for (const char c : {'"', '{', ']', '\0', '9', '\\'}) {
            std::string damaged = whole;
            damaged[i] = c;
            // The result is ignored, because some changes leave the text valid, such as a 9 in
            // place of the id's 7.
            Json::Read<Player>(damaged);
        }
    }
}

TEST(Json, TheSavedFormKeepsEveryField) {
    Player player;
    player.secret = 1;
    // The text form of a date ends at the seconds and would lose this tick, so a save has to store
    // dates more exactly.
    player.lastTime = DateTime(638'000'000'000'000'001);  // A full second and one tick of 100 ns.
    player.presets[1] = {4, 5};
    player.rate = 0.1f;
    const std::string text = Json::Write(FieldsOf<Player>(), &player, Json::Form::Saved);
    Player loaded;
    std::string error;
    ASSERT_TRUE(Json::Read(text, FieldsOf<Player>(), &loaded, &error, Json::Form::Saved)) << error;
    EXPECT_EQ(loaded.secret, 1);
    EXPECT_EQ(loaded.lastTime, player.lastTime);
    EXPECT_EQ(loaded.presets, player.presets);
    EXPECT_EQ(loaded.rate, player.rate);
}

// Its fields were once called gold and paper, and are still sent under the keys that they had then.
struct Purse {
    BigInt coins;
    int notes = 0;
    FIELDS((coins, "_gold"), (notes, "paper"))
};

TEST(Json, ASaveMayHoldARenamedFieldUnderItsOldOrItsNewName) {
    // The given key "_gold" also matches "gold" in a save, without its underscore. The member's
    // present name is accepted as well.
    for (const char* text : {R"({"gold": "9", "paper": 2})", R"({"coins": "9", "notes": 2})"}) {
        const auto purse = Json::Read<Purse>(text, nullptr, Json::Form::Saved);
        EXPECT_EQ(std::pair(purse->coins, purse->notes), std::pair(BigInt(9), 2)) << text;
    }
}

}  // namespace
