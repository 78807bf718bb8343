#include "assets/looks/avatar.h"
#include "assets/looks/wandering_avatar.h"
#include "battle/hud/battle_switches.h"
#include "battle/hud/talk_box.h"
#include "engine/ui/graphics.h"
#include "social/guild/guild_screen.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "tests/app/player_fixture.h"

namespace {

class SquareTest : public PlayerFixture {
protected:
    static cGuildMember Member(int n, std::string message = {}) {
        cGuildMember member;
        member.userCode = "member" + std::to_string(n);
        member.playerName = "Biscuit" + std::to_string(n);
        member.costumeView = member.weaponView = n;
        member.msg = std::move(message);
        // The first two are officers, who have a medal beside their names.
        member.auth = n <= 2 ? eAuthentication::Manager : eAuthentication::Normal;
        return member;
    }
    // Founds a guild, which these others join.
    void EnterSquare(const std::vector<cGuildMember>& others) {
        EnterAs({.rich = true});
        OpenScreen("Guild");
        Tap("rail/tabFound");
        Do("type found/form/texts/name Moonpaw");
        Tap("found/form/texts/buttons/found");
        Tap("questionPopup/yes");
        ASSERT_TRUE(Until([] { return Seen("stage/square") && !Guild().IsBusy(); }, 10));
        for (const cGuildMember& other : others) DataHandler::AddGuildMember(other);
        Guild().Refresh();
        Run(0.5);
    }
    static GuildScreen& Guild() { return *World::Find("Guild")->Get<GuildScreen>(); }
    static Object* Part(const std::string& path) { return World::Find("Guild/stage/square/" + path); }
    static Vec2 HeroPosition() { return Part("world/figures/hero")->AnchoredPosition(); }
    static float ViewOffset() { return Part("world")->AnchoredPosition().x; }
    // Returns how many other members walk about. The hero is an avatar of the same kind.
    static int WanderingMembers() {
        return int(Part("world/figures")->GetAll<WanderingAvatar>(false).size()) - 1;
    }

    // Drags a finger in that direction, and holds it there. The square has to be in view.
    static void Walk(Vec2 direction, double seconds, Vec2 thumb = {200, 150}) {
        Input::PressTouch(thumb);
        Run(0.05);
        Input::MoveTouch(thumb + direction * 60);
        Run(seconds);
        Input::ReleaseTouch();
        Run(0.05);
    }
    // Returns what a member says when he is tapped, or an empty text.
    std::string SpokenText(const std::string& code) {
        Run(3.1);  // What he has said before disappears.
        Part("world/figures/" + code)->Get<WanderingAvatar>()->Talk();
        Run(0.05);
        return Says(code + "/text");
    }
};

TEST_F(SquareTest, TheHeroWalksOverTheWholeSquareAndTheViewFollowsHim) {
    EnterSquare({});
    EXPECT_EQ(HeroPosition(), (Vec2{-630, -100}));
    EXPECT_EQ(ViewOffset(), 630);
    // He stops at the square's edges. The view stops before it would show what lies beyond them.
    const struct {
        Vec2 direction, position;
        float viewOffset;
    } walks[] = {
        {{-1, 0}, {-1390, -100}, 696}, {{0, 1}, {-1390, 0}, 696}, {{0, -1}, {-1390, -230}, 696},
        {{1, 0}, {1320, -230}, -696},  {{1, 1}, {1320, 0}, -696},
    };
    for (const auto& [direction, position, viewOffset] : walks) {
        Walk(direction, 5);
        EXPECT_EQ(HeroPosition(), position);
        EXPECT_EQ(ViewOffset(), viewOffset);
    }
    // He walks 700 points a second.
    const float before = HeroPosition().x;
    Walk({-1, 0}, 0.5);
    EXPECT_NEAR(before - HeroPosition().x, 350, 25);

    EXPECT_FALSE(Part("stick")->IsActive()) << "the joystick is hidden while no finger is on it";

    // A finger that comes down on a house leads him, too, and a tap opens the house.
    const Vec2 house = ScreenPosition(Part("world/houses/stall"));
    const Vec2 start = HeroPosition();
    Walk({0, -1}, 0.2, house);
    EXPECT_LT(HeroPosition().y, start.y);
    EXPECT_TRUE(Seen("stage/square"));

    // A screen that is 200 points wider shows 100 more on each side, but nothing beyond the square's edges.
    Screen::Resize(1760, 720);
    Walk({-1, 0}, 5);
    EXPECT_EQ(ViewOffset(), 596);
}

TEST_F(SquareTest, TheHeroGoesAroundTheFountain) {
    EnterSquare({});
    Walk({0, -1}, 0.1);  // Now the fountain is in his way.
    for (int step = 0; step < 90; ++step) {
        Walk({1, 0}, 0.02);
        const Vec2 offset = HeroPosition() - Part("world/figures/fountain")->AnchoredPosition();
        EXPECT_TRUE(std::abs(offset.x) > 100 || std::abs(offset.y) > 20) << offset.x << ' ' << offset.y;
    }
    EXPECT_GT(HeroPosition().x, 200);
}

TEST_F(SquareTest, EveryoneSaysHisOwnWordsAlsoWhenOthersHaveLeft) {
    EnterSquare({Member(1, "one"), Member(2, "<color=#ff0000>two"), Member(3), Member(4, "four")});
    EXPECT_EQ(SpokenText("member1"), "one");
    EXPECT_EQ(SpokenText("member2"), "<color=#ff0000>two");
    EXPECT_EQ(SpokenText("member3"), "");
    EXPECT_EQ(SpokenText("member4"), "four");
    EXPECT_FALSE(World::Find("member2/text")->Get<Label>()->style.markup);  // It is shown as it was written.

    DataHandler::RemoveGuildMember("member1");
    DataHandler::AddGuildMember(Member(5, "five"));
    DataHandler::UpdateGuildMemberMessage("member3", "three");
    Guild().Refresh();
    Run(0.05);
    EXPECT_TRUE(World::FindAll("member1").empty());
    EXPECT_EQ(SpokenText("member2"), "<color=#ff0000>two");
    EXPECT_EQ(SpokenText("member3"), "three");
    EXPECT_EQ(SpokenText("member4"), "four");
    EXPECT_EQ(SpokenText("member5"), "five");
}

TEST_F(SquareTest, AtMostTwelveOthersWalkAboutAndTheyStayTheSame) {
    std::vector<cGuildMember> others;
    for (int n = 1; n <= 19; ++n) others.push_back(Member(n));
    EnterSquare(std::move(others));
    EXPECT_EQ(WanderingMembers(), 12);
    // The player is a member, too, but he is there only as the hero.
    EXPECT_FALSE(Part("world/figures/" + DataHandler::PlayData->userCode));
    // The same members are there after a look at another page.
    std::set<std::string> before, after;
    for (WanderingAvatar* avatar : Part("world/figures")->GetAll<WanderingAvatar>())
        before.insert(avatar->object->Name());
    Tap("houses/hall");
    Run(0.3);
    Do("back");
    Run(0.3);
    for (WanderingAvatar* avatar : Part("world/figures")->GetAll<WanderingAvatar>())
        after.insert(avatar->object->Name());
    EXPECT_EQ(before, after);
}

TEST_F(SquareTest, UnknownClothesDontKeepTheSquareFromOpening) {
    cGuildMember odd = Member(1);
    odd.costumeView = -1;
    odd.weaponView = 98765;
    EnterSquare({odd});
    EXPECT_FALSE(InputCover::IsOn());
    EXPECT_TRUE(Seen("figures/member1"));
    Tap("houses/stall");  // It opens the guild's shop in place of the square.
    Run(0.3);
    EXPECT_FALSE(Seen("houses/stall"));
}

TEST_F(SquareTest, PicturesAndOtherMembersAreFreedWhenTheScreenCloses) {
    EnterSquare({Member(1), Member(2)});
    ASSERT_TRUE(Until([] { return Part("ground/west")->Get<Image>()->GetSprite() != nullptr; }, 5));
    const std::weak_ptr<const Sprite> ground = Part("ground/west")->Get<Image>()->GetSprite();
    Guild().ForceClose();
    Run(0.5);
    EXPECT_TRUE(ground.expired());
    EXPECT_EQ(Part("world/figures")->GetAll<WanderingAvatar>().size(), 1u);  // The hero stays.
    EXPECT_TRUE(Part("world/bubbles")->GetAll<TalkBox>().empty());

    OpenScreen("Guild");
    EXPECT_EQ(WanderingMembers(), 2);
    EXPECT_TRUE(Until([] { return Part("ground/west")->Get<Image>()->GetSprite() != nullptr; }, 5));
    // Nothing changes if the screen is closed and opened again at once.
    Guild().ForceClose();
    Run(0.05);
    Screens::Open("Guild");
    Run(1);
    EXPECT_EQ(WanderingMembers(), 2);
}

TEST_F(SquareTest, TheFieldIsDrawnOnlyWhereItCanBeSeen) {
    EnterSquare({});
    EXPECT_TRUE(BattleSwitches::IsHidden());
    Screens::Open("Holdings");  // It shows the fight on its stage.
    Run(0.1);
    EXPECT_FALSE(BattleSwitches::IsHidden());
    Do("back");
    Run(1);
    EXPECT_TRUE(BattleSwitches::IsHidden());
    Tap("houses/hall");
    Run(0.1);
    EXPECT_FALSE(BattleSwitches::IsHidden());
    Do("back");
    Run(1);
    Do("back");  // The guild's screen closes.
    Run(0.02);
    EXPECT_FALSE(BattleSwitches::IsHidden());
}

TEST_F(SquareTest, FitsInEveryLanguage) {
    EnterSquare({Member(1), Member(2), Member(3)});
    ExpectViewFits("square");
}

}  // namespace
