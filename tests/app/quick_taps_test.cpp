// A hasty finger taps again at the same point, while something new comes to lie there. Whatever it hits, the
// player has and sees afterwards what a single tap brings.

#include <gtest/gtest.h>

#include <vector>

#include "server/player.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "tests/app/screen_fixture.h"
#include "tests/app/store_picture.h"
#include "tests/social/friend.h"

namespace {

constexpr int HammeringOn = 14;  // taps
// A step on the way that the player doesn't take himself.
constexpr const char* OthersAskToJoin = "others ask to join his guild";

struct Case {
    const char* name;
    std::vector<const char*> way;  // from the main screen
    const char* button;            // where the finger taps
    int taps = HammeringOn;        // two where going on has a meaning: it closes a picture that has been seen
    std::function<void(Player&)> edit;
    std::vector<double> gaps = {0.12, 0.25, 0.4};
};

void PrintTo(const Case& one, std::ostream* out) {
    *out << one.name;
}

const std::vector<const char*> ToTheRequests = {"tap openMenu",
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

void OpenAbilities(Player& player) {
    player.play.playAwaken->awaken = 3;
    player.play.playDgAwaken->lv = 4;
}

const Case Cases[] = {
    {"HowManyPacks",
     {"tap openShop", "tap tabLimited", "tap offers/content/cell0"},
     "contents/detail/buttons/buy"},
    {"SkippedSummoning",
     {"tap openSummon"},
     "draws/paid/draw2",
     HammeringOn,
     {},
     {0.12, 0.25, 0.4, 0.5, 0.6}},
    {"DeletedHero",
     {"tap openMenu", "tap openSettings", "tap tabAccount", "tap deleteHero"},
     "questionPopup/yes"},
    {"FreeDonation",
     {"tap openMenu", "tap openGuild", "tap tabFound", "type form/texts/name Quickly",
      "type form/texts/notice Hello", "tap form/texts/buttons/found", "tap questionPopup/yes", "run 2",
      "tap square/world/houses/hall", "tap tabFacilities"},
     "sheet/facilities/row0/buyButton"},
    {"AcceptedApplicant", ToTheRequests, "applicant/person/buttons/accept"},
    {"DeclinedApplicant", ToTheRequests, "applicant/person/buttons/decline"},
    {"PlaceOfTheSkillBar",
     {"tap openSkills", "tap shelf/content/cell0", "tap shelf/content/cell1", "tap shelf/content/cell2",
      "tap shelf/content/cell3", "tap shelf/content/cell7"},
     "Skills/stage/team/places/place0"},
    {"FreePlaceForAPet", {"tap openPets"}, "Pets/stage/team/places/place0"},
    {"ClaimedGift", {"tap openMenu", "tap openAttendance"}, "Attendance/window/gifts/claim", 2},
    {"Menu", {}, "openMenu", 2},
    {"WhereToGetIt", {"tap openPass", "tap tabHunter"}, "track/levels/content/cell2/paidReward", 2},
    {"FilledAbility", {"tap openGrowth"}, "rerollButton", HammeringOn, OpenAbilities},
    {"CollectedTitle",
     {"tap openMenu", "tap openProfile", "tap tabBattle"},
     "Profile/sheet/medal/buttons/mainButton"},
    {"HalfHiddenSkill", {"tap openSkills"}, "Skills/sheet/collection/shelf/content/cell13/countText"},
    {"Cross", {"tap openSummon", "tap draws/paid/draw0", "run 6"}, "Summon/head/closeButton", 2},
    {"UpgradedSupplies", {"tap openSupply"}, "upgradeButton"},
    {"EquippedWeapon", {"tap openBag", "tap weapons/shelf/content/cell4"}, "weapons/detail/buttons/equip"},
    {"CardsOfTheNight",
     {"tap openBattleMenu", "tap tabChallenges", "tap BattleMenu/sheet/challenges/night/enter",
      "tap Night/sheet/operation/overview/detail/enter", "tap BattlePresets/sheet/buttons/confirmButton",
      "wait CardTable", "run 2"},
     "CardTable/sheet/cards/card0"},
};

class QuickTaps : public ScreenFixture, public testing::WithParamInterface<Case> {
protected:
    static std::string AskToJoin(const char* account) {
        Friend applicant(account);
        applicant.Ask(Api::JoinGuild, {.sid = DataHandler::guild.joined->id});
        return applicant.code;
    }

    // What a player has, and what he reads on the screen, ten seconds after he began to tap.
    StorePicture Tapped(double gap, int times) {
        out.str({});
        EnterAs({.rich = true, .edit = GetParam().edit});
        std::vector<std::string> codes{DataHandler::PlayData->userCode};  // each new player has another one
        for (const char* line : GetParam().way) {
            if (line == OthersAskToJoin)
                for (const char* account : {"dora", "emil", "finn"}) codes.push_back(AskToJoin(account));
            else
                Do(line);
            Run(1);
        }
        const double end = Time::RealSeconds() + 10;
        Do(fmt::format("twice {} {} {}", GetParam().button, gap, times));
        Run(end - Time::RealSeconds());

        StorePicture picture = PictureOfStore();
        for (const Label* label : World::SceneRoot()->GetAll<Label>())
            if (CanBeSeen(label->object)) picture[label->object->Path()] += label->Text() + '\n';
        for (auto& [place, text] : picture)
            for (const std::string& code : codes)
                for (size_t at; (at = text.find(code)) != text.npos;) text.erase(at, code.size());
        client.Close();
        std::filesystem::remove_all(folder);
        Clock::UseVirtual(DateTime(2025, 1, 6, 9, 0, 0));
        return picture;
    }
};

}  // namespace

TEST_P(QuickTaps, BringWhatOneTapBrings) {
    const StorePicture once = Tapped(0.1, 1);
    for (const double gap : GetParam().gaps)
        EXPECT_EQ(Differences(once, Tapped(gap, GetParam().taps)), "") << gap << " s apart\n" << out.str();
}

INSTANTIATE_TEST_SUITE_P(Case, QuickTaps, testing::ValuesIn(Cases),
                         [](const auto& info) { return std::string(info.param.name); });

namespace {

struct Way {
    const char* name;
    std::vector<const char*> way;  // from the main screen
    std::vector<const char*> buttons;
};

void PrintTo(const Way& one, std::ostream* out) {
    *out << one.name;
}

// Who taps on purpose, where he has seen what lies there, is answered each time.
class FastPlayer : public ScreenFixture, public testing::WithParamInterface<Way> {};

const Way Ways[] = {
    {"TabsToAndFro",
     {"tap openQuests"},
     {"Quests/rail/tabDaily", "Quests/rail/tabRepeat", "Quests/rail/tabDaily"}},
    // The finger closes the first reward's picture beside it.
    {"RewardAfterReward",
     {"tap openPass"},
     {"track/levels/content/cell0/freeReward", "rail/tabMonth", "track/levels/content/cell1/freeReward"}},
    {"SkillsOnTheirOwn", {}, {"skillBar/automatic", "skillBar/automatic", "skillBar/automatic"}},
};

}  // namespace

TEST_P(FastPlayer, IsAnsweredEachTime) {
    EnterAs({.rich = true});
    for (const char* line : GetParam().way) {
        Do(line);
        Run(1);
    }
    out.str({});
    for (const char* button : GetParam().buttons) Do(fmt::format("twice {} 0.25 1", button));
    for (const char* unanswered : {"rests", "nothing"})
        EXPECT_EQ(out.str().find(unanswered), std::string::npos) << out.str();
}

INSTANTIATE_TEST_SUITE_P(Way, FastPlayer, testing::ValuesIn(Ways),
                         [](const auto& info) { return std::string(info.param.name); });
