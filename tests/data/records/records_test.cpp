/*
 * Checks single records with exact values: their JSON keys and defaults, the refusal of damaged
 * JSON, constructors, built-in tables, the goods table, the links of the potion board and the save
 * files. The record tests mostly write or read JSON and compare fields or parts of the text, while
 * the table tests pick a few rows by index. Clock, store and current server are shared by the
 * whole program, so the save file tests set them before each test.
 */
#include <gtest/gtest.h>

#include "data/records/currency.h"
#include "data/records/goods_kinds.h"
#include "data/records/play_data.h"
#include "data/records/potion_board.h"
#include "data/records/save_files.h"
#include "data/records/system_data.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"

namespace {

// Searches for parts of the text instead of comparing all of it, so new fields in cPlayData don't
// break the test.
TEST(Records, TravelUnderTheirWireKeys) {
    cPlayData player;
    // Has 30 digits, far more than 64 bits can hold, which is why such numbers travel as quoted
    // strings.
    player.playerExp = BigInt::PowerOfTen(29) * -1;
    player.lastTime = DateTime(2024, 3, 5, 7, 8, 9);
    // The index starts at 0 and the key at 1, so skillPresets[5] becomes "skillPreset6". The slots
    // that aren't set stay at -1.
    player.skillPresets[5][0] = 12;
    const std::string text = Json::Write(player);
    for (auto part :
         {R"("_playerExp":"-100000000000000000000000000000")", R"("_lastTime":"2024-03-05 07:08:09")",
          R"("skillPreset6":[12,-1,-1,-1,-1,-1])", R"("petPreset1":[-1,-1,-1])"})
        EXPECT_NE(text.find(part), std::string::npos) << part;

    // The count is quoted although it is small, while type and id are plain numbers.
    EXPECT_EQ(Json::Write(nGoods(nReward{100, 11, 5000})),
              R"({"propertyType":100,"propertyId":11,"propertyCnt":"5000"})");

    // The counter is set to a value other than its default, yet the key must be absent, since the
    // wire form leaves out fields that are only saved.
    cTotalRecord record;
    record.missionRecord.MonsterKillCnt = 5;
    EXPECT_EQ(Json::Write(record).find("Localdatas"), std::string::npos)
        << "missionRecord, saved as Localdatas, isn't sent";
}

// Covers four cases that are easily confused: a key that is absent, an empty string, a null and an
// empty list. Unknown keys are skipped, even with nested content.
TEST(Records, KeepTheirDefaultsForWhatDoesNotArrive) {
    auto player = Json::Read<cPlayData>(R"({"server":2,"curStage":0,"_lastTime":"","unknown":{"a":[1]}})");
    ASSERT_TRUE(player);
    EXPECT_EQ(player->skillPresets, EmptyPresets<6>());
    EXPECT_EQ(player->weapon, -1);
    EXPECT_EQ(player->curStage, 101);  // There is no stage 0, so the first one is used.
    // An empty date that arrives becomes DateTime::Min(), whereas lastConnectAt below never
    // arrives and keeps its default.
    EXPECT_EQ(player->lastTime, DateTime::Min());

    // An empty string counts as 0 for a big number. The 20 digits of _hp exceed the range of
    // int64_t, so they must not pass through one.
    auto area = Json::Read<dArea>(R"({"_gold":"","_hp":"12345678901234567890"})");
    ASSERT_TRUE(area);
    EXPECT_EQ(area->gold, 0);
    EXPECT_EQ(area->atk, 0);
    EXPECT_EQ(area->hp.ToString(), "12345678901234567890");

    auto member = Json::Read<cGuildMember>(R"({"_reattendAt":"2024-03-06 01:00:00"})");
    ASSERT_TRUE(member);
    EXPECT_EQ(member->lastConnectAt, DateTime());
    EXPECT_EQ(member->reattendAt, DateTime(2024, 3, 6, 1));

    // Null and an absent key both leave the optional empty, so callers can tell "nothing sent"
    // from "sent, but empty".
    auto answer = Json::Read<nPlayData>(R"({"playBook":[],"playCurrency":null})");
    ASSERT_TRUE(answer);
    EXPECT_FALSE(answer->playCurrency);
    EXPECT_TRUE(answer->playBook);  // An empty list isn't a missing one.
    EXPECT_FALSE(answer->playBox);
}

// One bad value makes the whole read fail, so callers get no half-filled player. The texts include
// wrong outer types, cut-off JSON, a quoted number for an int, a 13th month, an object in place of
// a list, and 3000000000, which is above the int limit of 2147483647.
TEST(Records, DamagedAnswersAreRefusedWhole) {
    for (auto text :
         {"", "null", "[]", "{", R"({"playerLv":1)", R"({"playerLv":"1"})", R"({"_playerExp":"12x"})",
          R"({"_lastTime":"2024-13-05 07:08:09"})", R"({"skillPreset1":{}})", R"({"playerLv":3000000000})"}) {
        // Declared inside the loop, so a message left by an earlier text can't satisfy the check
        // for this one.
        std::string error;
        EXPECT_FALSE(Json::Read<cPlayData>(text, &error)) << text;
        EXPECT_FALSE(error.empty()) << text;
    }
}

// Channels from 0 to 255 are divided by 255, so 51 becomes 0.2, and the alpha that isn't given
// becomes 1. An empty time of day is read as zero, but a text that is no time fails the read.
TEST(Records, ColorsAndTimesOfDayAreReadFromJson) {
    auto color = Json::Read<dColor>(R"({"id":1,"color":[255,0,51]})");
    ASSERT_TRUE(color);
    EXPECT_EQ(color->RealColor(), (Color{1, 0, 0.2f, 1}));

    auto event = Json::Read<dEvent>(R"({"_startTime":"21:00:30","_endTime":""})");
    ASSERT_TRUE(event);
    EXPECT_EQ(event->startTime, TimeSpan::Seconds(21 * 3600 + 30));
    EXPECT_EQ(event->endTime, TimeSpan());
    EXPECT_NE(Json::Write(*event).find(R"("_startTime":"21:00:30")"), std::string::npos);
    EXPECT_FALSE(Json::Read<dEvent>(R"({"_startTime":"late"})"));
}

// Box 5 comes twice, with 2 and then 7. The result is 7 and not the sum 9, so a later entry
// replaces an earlier one.
TEST(Records, BoxesAreSortedAndTheLastCountOfEachIsKept) {
    cBoxData boxes({{5, 2}, {1, 3}, {5, 7}});
    auto list = boxes.GetPlayData();
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].sid, 1);
    EXPECT_EQ(list[0].cnt, 3);
    EXPECT_EQ(list[1].sid, 5);
    EXPECT_EQ(list[1].cnt, 7);
}

TEST(Records, ConstructorsFillWhatCallersLeaveOut) {
    nIdLvInfo missing(7, false, 12);  // The 12 copies are ignored: the player doesn't own the item.
    // Without the flag the item counts as owned, and its level starts at 1 instead of 0.
    nIdLvInfo held(7, 3);
    EXPECT_EQ(std::tuple(missing.have, missing.lv, missing.cnt, missing.awaken), std::tuple(false, 0, 0, 1));
    EXPECT_EQ(missing.extras, (std::vector<int>{-1, -1, -1}));
    EXPECT_EQ(std::tuple(held.have, held.lv, held.cnt), std::tuple(true, 1, 3));

    nIdEnhance enhanced(4, 10, 25);
    EXPECT_EQ(std::tuple(enhanced.aftLv, enhanced.aftCnt), std::tuple(10, 25));

    // The content type isn't part of dMission; the constructor chosen by the argument's type
    // supplies QuestMission.
    nAchievement mission(dMission{.id = 4, .condType = eCondition::MonsterCnt, .condValue = 300});
    EXPECT_EQ(std::tuple(mission.contentType, mission.condition, mission.id, mission.condValue),
              std::tuple(eContentType::QuestMission, eCondition::MonsterCnt, 4, 300));

    dGuildQuest quest{.id = 3, .condType = eCondition::GuildShop, .condValue = 1, .rewards = {{100, 3, 5}}};
    cGuildQuestTotal total(quest);
    // The count of 2 is above the required 1 and must stay 2: SetPlay doesn't cap it. Condition
    // and rewards still come from the quest.
    total.SetPlay({.sid = 9, .cond = 2, .totalCnt = 6});  // The quest keeps its own id.
    EXPECT_EQ(std::tuple(total.id, total.condType, total.cond, total.totalCnt),
              std::tuple(3, eCondition::GuildShop, 2, 6));
    EXPECT_EQ(total.rewards.size(), 1u);
}

// Samples rows from the middle and the end of the tables, where a mistake in generating them would
// have added up. An index isn't always the id minus one: boxes[4] has id 5, but boxes[55] has id
// 127.
TEST(Records, BuiltInRowsHaveTheirKnownValues) {
    auto boxes = dBox::BuiltIn();
    ASSERT_EQ(boxes.size(), 59u);
    EXPECT_EQ(std::tuple(boxes[4].id, boxes[4].rarity, boxes[4].grade, boxes[4].path),
              std::tuple(5, 2, 1, "box2"));
    EXPECT_EQ(std::tuple(boxes[55].id, boxes[55].rarity, boxes[55].grade, boxes[55].path),
              std::tuple(127, 7, 4, "boxpet7"));

    auto abilities = dExtraAbility::BuiltIn();
    ASSERT_EQ(abilities.size(), 35u);
    EXPECT_EQ(std::tuple(abilities[11].id, abilities[11].rarity, abilities[11].abilityType,
                         abilities[11].abilityValue),
              std::tuple(12, 3, eEffectType::ExpDropRate, 30000));

    // Copies the row, so it stays valid whatever happens to the list it came from.
    auto weapon = dGear::BuiltIn()[24];
    EXPECT_EQ(std::tuple(weapon.id, weapon.rarity, weapon.grade, weapon.maxAwaken, weapon.atkValue),
              std::tuple(25, 7, 1, 4, 71000));

    auto step = dPetAwaken::BuiltIn()[31];
    EXPECT_EQ(std::tuple(step.rarity, step.awakenLv, step.maxLv, step.useCnt), std::tuple(2, 2, 20, 64));

    auto preset = cPlayPreset::BuiltIn()[4];
    EXPECT_EQ(
        std::tuple(preset.useSkillPreset, preset.useArmorPreset, preset.usePetPreset, preset.useExtraPreset),
        std::tuple(4, 4, 4, 1));

    auto books = dBook::BuiltIn();
    EXPECT_EQ(books[10].spotStages, std::vector<int>{601});
    EXPECT_EQ(books[13].monId, 24);

    // The end follows from the given start: April 1 at 1:00 leads to May 1 at 1:00, which is 30
    // days later.
    auto passes = dPass::BuiltIn(DateTime(2024, 4, 1, 1));
    EXPECT_EQ(passes[1].levels.back().freeRewardType, GoodsType::WeaponSkin);
    EXPECT_EQ(passes[1].levels.back().paidReward, 1);
    EXPECT_EQ(passes[4].endAt, DateTime(2024, 5, 1, 1));
}

// Checks the table in both directions: each row finds itself and has a counter where it needs one,
// and each int field of cGoodsData belongs to a row.
TEST(GoodsKinds, EachHasOneRowAndEachCurrencyButGoldAndGemsItsOwnCount) {
    std::set<std::string_view> names;
    std::set<int*> counts;
    cGoodsData held;
    for (const GoodsKind& kind : GoodsKind::All()) {
        EXPECT_TRUE(names.insert(kind.name).second) << kind.name;
        // Compares addresses, so Find must return the very row that All() holds and not an equal
        // copy.
        EXPECT_EQ(GoodsKind::Find(kind.type, kind.id), &kind) << kind.name;
        EXPECT_EQ(GoodsKind::Find(kind.name), &kind) << kind.name;
        // Id 0, gold and gems have no int counter, nor has anything that isn't a currency.
        const bool needsCount = kind.type == GoodsType::Currency && kind.id != 0 &&
                                kind.id != Currency::Gold && kind.id != Currency::Gems;
        EXPECT_EQ(kind.count != nullptr, needsCount) << kind.name;
        if (!kind.count) continue;
        // Count returns the address of a field in held. If two currencies shared a field, the
        // second insert would fail.
        EXPECT_TRUE(counts.insert(held.Count(kind.id)).second) << kind.name;
    }
    size_t countFields = 0;
    for (const Field& field : FieldsOf<cGoodsData>().Fields()) {
        if (field.type->kind != FieldKind::Int) continue;
        countFields++;
        // Offsets are in bytes, hence the step through char*. The result is the same address that
        // Count gives for this field.
        int* count = reinterpret_cast<int*>(reinterpret_cast<char*>(&held) + field.offset);
        EXPECT_TRUE(counts.contains(count)) << field.name << " has no row";
    }
    // The loop above finds fields without a row. Equal sizes also rule out the reverse, a row
    // whose counter isn't in the field table.
    EXPECT_EQ(counts.size(), countFields) << "a count isn't among the record's FIELDS";
    EXPECT_EQ(GoodsKind::Find("gearStone")->id, Currency::GearStone);
    // The id 7 still leads to the general row for boxes, whereas an unknown currency id gives
    // null.
    EXPECT_EQ(GoodsKind::Find(GoodsType::Box, 7)->name, "Box");
    EXPECT_EQ(GoodsKind::Find(GoodsType::Currency, 12345), nullptr);
    // Callers must check for null before they write through the pointer, as gold has no counter
    // here.
    EXPECT_EQ(held.Count(Currency::Gold), nullptr);
    *held.Count(Currency::Bolt) = 7;
    EXPECT_EQ(held.bolt, 7);
}

TEST(PotionBoard, ApartFromTheEndCellsAllLinksButTwoAreMutual) {
    auto& links = LinkedNumber::LoadHordeNightDatas();
    // Demands exactly one entry, so a link that is listed twice doesn't count as linked either.
    auto linked = [&](int a, int b) { return std::ranges::count(links[a], b) == 1; };
    constexpr int firstEndCell = 37;
    int oneWay = 0;
    // Negative entries are no cells and are skipped before they could serve as an index. Links to
    // cells from 37 on are left out, as these needn't lead back.
    for (int a = 0; a < firstEndCell; a++)
        for (int b : links[a])
            if (b >= 0 && b < firstEndCell && !linked(b, a)) oneWay++;
    EXPECT_EQ(oneWay, 2);  // 12 leads to 27 and 27 to 13, but not back.
    EXPECT_TRUE(linked(12, 27) && linked(27, 13));
    EXPECT_TRUE(linked(21, 38) && linked(36, 37));
    // The result is an optional array: it holds the four cells of an effect, or nothing if no cell
    // has the effect.
    EXPECT_EQ(LinkedNumber::GetHordeNightCellNumber(eEffectType::ActiveLvInc), (std::array{5, 16, 33, 42}));
    EXPECT_FALSE(LinkedNumber::GetHordeNightCellNumber(eEffectType::GoldDropRate));
}

TEST(Counters, MissionCountersFollowTheirConditions) {
    cTotalRecord record;
    record.CountForMission(eCondition::GachaSkillNew, 10);
    record.CountForMission(eCondition::BossCnt, 1);
    EXPECT_EQ(record.missionRecord.GachaSkillCnt, 10);
    // The text ":1," would reveal a counter raised by the boss. It can't match the 10 above, which
    // is written as ":10".
    EXPECT_EQ(Json::Write(FieldsOf<MissionRecord>(), &record.missionRecord).find(":1,"), std::string::npos)
        << "missions have no counter for defeated bosses";
}

// Gives each test a new store, a fixed time and server 2. Without this, a test would inherit the
// server or the closed state that the previous one left behind.
class SaveFilesTest : public testing::Test {
protected:
    void SetUp() override {
        UseSaves(std::make_unique<SaveStore>(""));
        Clock::UseVirtual(DateTime(2024, 3, 5, 7, 8, 9));
        SaveFiles::SetServer(2);
    }
    // The virtual clock is global and would otherwise stay in force for tests outside this
    // fixture.
    void TearDown() override { Clock::UseDeviceClock(); }
};

TEST_F(SaveFilesTest, EachServerHasItsOwnPlayer) {
    // Reads SaveFiles::playData at each call, so the same lambda looks into "pd2" or "pd12"
    // depending on the current server. The 1 is returned if nothing was saved.
    const auto level = [] { return Saves().Load("level", 1, SaveFiles::playData); };
    EXPECT_EQ(SaveFiles::playData, "pd2");
    SaveFiles::Save("level", 30, SaveFiles::playData);
    SaveFiles::SetServer(12);
    EXPECT_EQ(SaveFiles::awaken, "cawa12");
    EXPECT_EQ(level(), 1);
    SaveFiles::SetServer(2);
    EXPECT_EQ(level(), 30);
}

TEST_F(SaveFilesTest, ADeletedPlayerStaysDeleted) {
    const auto save = [] {
        SaveFiles::Save(cPlayData::PrefsKey, cPlayData(), SaveFiles::playData);
        // Holds pointers to the file names and not copies, so the names are those of the server
        // that is set when save() runs.
        for (auto* file : {&SaveFiles::goods, &SaveFiles::goodsUsed})
            SaveFiles::Save(cGoodsData::PrefsKey, cGoodsData(), *file);
    };
    save();
    Saves().Save("Server", 2, "sm");
    // Delete removes what is there, and Close makes later saves go nowhere. With Delete alone, the
    // next save() would create the files again.
    SaveFiles::Delete(2);
    SaveFiles::Close();
    save();  // A battle still runs behind the popup that reports the deletion.
    EXPECT_FALSE(Saves().HasKey("PlayDatas", "pd2"));
    EXPECT_FALSE(Saves().HasKey("PlayGoods", "pg2"));
    EXPECT_FALSE(Saves().HasKey("PlayGoods", "pgu2"));
    EXPECT_TRUE(Saves().HasKey("Server", "sm"));  // This file belongs to the device.
    // Choosing a server opens the files again, so a new player can be saved after the deletion.
    SaveFiles::SetServer(2);
    save();
    EXPECT_TRUE(Saves().HasKey("PlayDatas", "pd2"));
}

}  // namespace
