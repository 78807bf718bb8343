// A hasty finger taps again at the same point while something new appears there. Whatever it hits, the player
// has and sees the same afterwards as after a single tap. A steady finger repeats what it is meant to repeat.

#include <gtest/gtest.h>

#include <vector>

#include "data/records/currency.h"
#include "server/player.h"
#include "store/families/conditions.h"
#include "store/families/guild.h"
#include "store/families/mail.h"
#include "store/families/player.h"
#include "tests/app/player_fixture.h"
#include "tests/app/store_snapshot.h"
#include "tests/social/friend.h"

namespace {

constexpr int ManyTaps = 14;
// A step that other players take.
constexpr const char* OthersAskToJoin = "others ask to join his guild";

struct Case {
    const char* name;
    std::vector<const char*> steps;  // Commands that lead from the main screen to the button.
    const char* button;
    int taps = ManyTaps;  // Two where a third one means something else, such as closing a popup.
    std::function<void(Player&)> edit;
};

void PrintTo(const Case& testCase, std::ostream* out) {
    *out << testCase.name;
}

const std::vector<const char*> StepsToApplicants = {"tap openMenu",
                                                    "tap openGuild",
                                                    "tap tabFound",
                                                    "type form/texts/name Quickly",
                                                    "type form/texts/notice Hello",
                                                    "tap form/texts/joining/tabApproval",
                                                    "tap form/texts/buttons/found",
                                                    "tap questionPopup/yes",
                                                    "run 2",
                                                    OthersAskToJoin,
                                                    "tap square/world/houses/hall",
                                                    "tap tabRequests"};

// Each level won in the Trial of Awakening unlocks a slot.
void UnlockAbilitySlots(Player& player) {
    player.play.playAwaken->awaken = 3;
    player.play.playDgAwaken->lv = 4;  // The level to win next.
}

const Case Cases[] = {
    {"LimitedPack",
     {"tap openShop", "tap tabLimited", "tap offers/content/cell0"},
     "contents/detail/buttons/buy"},
    {"Summoning", {"tap openSummon"}, "draws/paid/draw2"},
    {"DeletedHero",
     {"tap openMenu", "tap openSettings", "tap tabAccount", "tap deleteHero"},
     "questionPopup/yes"},
    {"FreeDonation",
     {"tap openMenu", "tap openGuild", "tap tabFound", "type form/texts/name Quickly",
      "type form/texts/notice Hello", "tap form/texts/buttons/found", "tap questionPopup/yes", "run 2",
      "tap square/world/houses/hall", "tap tabFacilities"},
     "sheet/facilities/row0/buyButton"},
    {"AcceptedApplicant", StepsToApplicants, "applicant/person/buttons/accept"},
    {"DeclinedApplicant", StepsToApplicants, "applicant/person/buttons/decline"},
    // The first four skills fill the slots. The fifth is only selected, until a tap on a slot equips it.
    {"SkillSlot",
     {"tap openSkills", "tap shelf/content/cell0", "tap shelf/content/cell1", "tap shelf/content/cell2",
      "tap shelf/content/cell3", "tap shelf/content/cell7"},
     "Skills/stage/team/slots/slot0"},
    {"EmptyPetSlot", {"tap openPets"}, "Pets/stage/team/slots/slot0"},
    {"ClaimedGift", {"tap openMenu", "tap openAttendance"}, "Attendance/window/gifts/board/day1", 2},
    {"Menu", {}, "openMenu", 2},
    {"PaidPassReward", {"tap openPass", "tap tabHunter"}, "track/levels/content/cell2/paidReward", 2},
    {"FilledAbility", {"tap openGrowth"}, "rerollButton", ManyTaps, UnlockAbilitySlots},
    {"CollectedTitle",
     {"tap openMenu", "tap openProfile", "tap tabBattle"},
     "Profile/sheet/medal/buttons/mainButton"},
    {"HalfHiddenSkill", {"tap openSkills"}, "Skills/sheet/collection/shelf/content/cell13/countText"},
    {"CloseButton", {"tap openSummon", "tap draws/paid/draw0"}, "Summon/head/closeButton", 2},
    {"UpgradedSupplies", {"tap openSupply"}, "upgradeButton"},
    {"EquippedWeapon", {"tap openBag", "tap weapons/shelf/content/cell4"}, "weapons/detail/buttons/equip"},
    {"HordeNightCard",
     {"tap openBattleMenu", "tap tabChallenges", "tap BattleMenu/sheet/challenges/night/enter",
      "tap Night/sheet/operation/overview/detail/enter", "tap BattlePresets/sheet/buttons/confirmButton",
      "wait CardTable", "run 2"},
     "CardTable/sheet/cards/card0"},
};

class QuickTapsTest : public PlayerFixture, public testing::WithParamInterface<Case> {
protected:
    static std::string AskToJoin(const char* account) {
        Friend applicant(account);
        applicant.Ask(Api::JoinGuild, {.sid = DataHandler::guild.joined->id});
        return applicant.userCode;
    }

    // Returns what a player has, and what he reads on the screen, ten seconds after he began to tap.
    StoreSnapshot SnapshotAfterTaps(double gap, int times) {
        out.str({});
        EnterAs({.rich = true, .edit = GetParam().edit});
        std::vector<std::string> codes{DataHandler::PlayData->userCode};
        for (const char* line : GetParam().steps) {
            if (line == OthersAskToJoin)
                for (const char* account : {"dora", "emil", "finn"}) codes.push_back(AskToJoin(account));
            else
                Do(line);
            Run(1);
        }
        const double end = Time::RealSeconds() + 10;
        Do(fmt::format("twice {} {} {}", GetParam().button, gap, times));
        Run(end - Time::RealSeconds());

        StoreSnapshot snapshot = TakeStoreSnapshot();
        for (const Label* label : World::SceneRoot()->GetAll<Label>())
            if (CanBeSeen(label->object)) snapshot[label->object->Path()] += label->Text() + '\n';
        // The players' codes are removed, because they are new in each game.
        for (auto& [name, text] : snapshot)
            for (const std::string& code : codes)
                for (size_t at; (at = text.find(code)) != text.npos;) text.erase(at, code.size());
        client.Close();
        std::filesystem::remove_all(folder);
        Clock::UseVirtual(DateTime(2025, 1, 6, 9, 0, 0));
        return snapshot;
    }
};

}  // namespace

TEST_P(QuickTapsTest, HaveTheEffectOfOneTap) {
    const StoreSnapshot once = SnapshotAfterTaps(0.1, 1);
    for (const double gap : {0.12, 0.25, 0.3})  // Seconds between the taps.
        EXPECT_EQ(Differences(once, SnapshotAfterTaps(gap, GetParam().taps)), "") << gap << " s apart\n"
                                                                                  << out.str();
}

INSTANTIATE_TEST_SUITE_P(Case, QuickTapsTest, testing::ValuesIn(Cases),
                         [](const auto& info) { return std::string(info.param.name); });

namespace {

// What a player repeats by tapping at the same point.
struct Repetition {
    const char* name;
    std::vector<const char*> steps;  // Commands that lead from the main screen to the button.
    const char* button;
    std::vector<double> gaps;  // Seconds between the taps.
    int minTimes;              // How often it must succeed within eight seconds.
    int (*times)();
    std::function<void(Player&)> edit;
};

void PrintTo(const Repetition& testCase, std::ostream* out) {
    *out << testCase.name;
}

void WriteNineLetters(Player& player) {
    player.mails.clear();
    for (int n = 1; n <= 9; ++n)
        player.mails.push_back({std::to_string(n),
                                "mail_from_team",
                                "mail_sorry",
                                {{GoodsType::Currency, Currency::Dice, 7}},
                                Clock::SteadyNow().AddDays(20)});
}

const Repetition Repetitions[] = {
    // The training completes three missions.
    {"ClaimedMissions",
     {"tap openEnhance", "twice Enhance/sheet/gold/content/cell0/buyButton 0.15 6", "back"},
     "missions/bar",
     {0.35, 0.4, 0.45},
     3,
     [] { return DataHandler::PlayerTotalRecord->missionLv; }},
    {"ClaimedLetters",
     {"tap openMail"},
     "cell0/claim",
     {0.12, 0.25, 0.35, 0.5, 0.8},
     3,
     [] { return 9 - int(DataHandler::GetMails()->size()); },
     WriteNineLetters},
    {"SummonAgain",
     {"tap openSummon", "tap draws/paid/draw0", "wait again/draw0 10"},
     "again/draw0",
     {0.8},
     3,
     [] { return DataHandler::PlayerTotalRecord->gachaWeaponCnt; }},
};

class SteadyTapsTest : public PlayerFixture, public testing::WithParamInterface<Repetition> {};

}  // namespace

TEST_P(SteadyTapsTest, AreHeard) {
    for (const double gap : GetParam().gaps) {
        client.Close();
        std::filesystem::remove_all(folder);
        Clock::UseVirtual(DateTime(2025, 1, 6, 9, 0, 0));
        EnterAs({.rich = true, .edit = GetParam().edit});
        for (const char* line : GetParam().steps) {
            Do(line);
            Run(1);
        }
        const int before = GetParam().times();
        Do(fmt::format("twice {} {} {}", GetParam().button, gap, int(8 / gap)));
        EXPECT_GE(GetParam().times() - before, GetParam().minTimes) << gap << " s apart";
    }
}

INSTANTIATE_TEST_SUITE_P(Repetition, SteadyTapsTest, testing::ValuesIn(Repetitions),
                         [](const auto& info) { return std::string(info.param.name); });

namespace {

struct Sequence {
    const char* name;
    std::vector<const char*> steps;  // Commands that lead from the main screen to the buttons.
    std::vector<const char*> buttons;
};

void PrintTo(const Sequence& testCase, std::ostream* out) {
    *out << testCase.name;
}

// Quick taps on tabs, rewards and switches are meant, so none is ignored.
class IntendedTapsTest : public PlayerFixture, public testing::WithParamInterface<Sequence> {};

const Sequence Sequences[] = {
    {"TabsBackAndForth",
     {"tap openQuests"},
     {"Quests/rail/tabDaily", "Quests/rail/tabRepeat", "Quests/rail/tabDaily"}},
    // The second tap reaches no tab: it closes the popup that shows the first reward.
    {"RewardAfterReward",
     {"tap openPass", "tap tabLevel"},
     {"track/levels/content/cell0/freeReward", "rail/tabMonth", "track/levels/content/cell1/freeReward"}},
    {"AutomaticSkills", {}, {"skillBar/automatic", "skillBar/automatic", "skillBar/automatic"}},
};

}  // namespace

TEST_P(IntendedTapsTest, AllHaveAnEffect) {
    EnterAs({.rich = true});
    for (const char* line : GetParam().steps) {
        Do(line);
        Run(1);
    }
    out.str({});
    // The last number is how often "twice" taps.
    for (const char* button : GetParam().buttons) Do(fmt::format("twice {} 0.25 1", button));
    // "twice" prints one of these words for a tap that has pressed nothing.
    for (const char* ignored : {"ignored it", "nothing"})
        EXPECT_EQ(out.str().find(ignored), std::string::npos) << out.str();
}

INSTANTIATE_TEST_SUITE_P(Sequence, IntendedTapsTest, testing::ValuesIn(Sequences),
                         [](const auto& info) { return std::string(info.param.name); });
