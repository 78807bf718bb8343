// Panels hide no fighter, and health bars can be read.

#include <set>

#include "battle/field/battle_camera.h"
#include "combat/fighters/hero.h"
#include "combat/fighters/monster.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/ui/graphics.h"
#include "store/families/stages.h"
#include "tests/app/game_fixture.h"
#include "tests/battle/rects.h"
#include "tests/battle/samples.h"

namespace {

constexpr int CrabEmperor = 15;  // The id of a boss.
const std::string BossBar = "healthBars/hpbar" + std::to_string(BossSlot.first);

// Collects faults as texts in a set, so a fault that lasts for many frames is reported once.
class BattleViewTest : public GameFixture {
protected:
    void TearDown() override {
        // The screen belongs to the whole program, and the tests change its shape; the usual one
        // is restored before the game closes.
        Screen::SetSafeMargin({});
        Screen::Resize(1560, 720);
        GameFixture::TearDown();
    }

    static Battle& CurrentBattle() { return BattleManager::CurrentBattle(); }

    // Reports the fighters near the hero that are outside the view between the panels.
    static void ReportHiddenFighters(std::set<std::string>& faults) {
        const Rect free = BattleCamera::FreeView();
        const Battlefield& field = CurrentBattle().combat.field;
        // The search goes on behind the slot just found and gives a negative number when there is
        // no further fighter.
        for (int i = field.canFight.Next(0, Battlefield::SlotCount); i >= 0; i = field.canFight.Next(i + 1)) {
            const Fighter& fighter = *field.fighters[size_t(i)];
            // Fighters far from the hero may be out of view; only those within a distance of 3
            // count.
            if (Targeting::Distance(fighter.Position(), CurrentBattle().hero.Position()) > 3) continue;
            const Vec2 position = Camera::Main()->ToScreen(fighter.Position());
            if (!free.Contains(position)) faults.insert("outside: " + fighter.object->Path());
        }
    }
    // Reports health bars that lie on each other or under a panel, and those of the hero, elites and bosses
    // that are partly out of view.
    static void ReportCoveredBars(std::set<std::string>& faults) {
        const Rect free = BattleCamera::FreeView();
        const Object *hero = World::Find("heroHealth/hpbar" + std::to_string(Battlefield::HeroSlot)),
                     *monsters = World::Find("healthBars");
        std::vector<const Object*> bars;
        // Starts with the hero, whose bar has a parent of its own, and goes down to slot 0. Each
        // bar is compared with those collected before it, so every pair is checked once: slot 1
        // against the hero, slot 0 against both.
        for (int slot = Battlefield::HeroSlot; slot >= 0; --slot) {
            const Object* bar = slot == Battlefield::HeroSlot ? hero : monsters->Child(slot);
            // A hidden bar covers nothing and isn't compared with the others.
            if (!bar->IsActive()) continue;
            const Rect area = bar->WorldRect();
            for (const Object* other : bars)
                if (Overlap(area, other->WorldRect()))
                    faults.insert(bar->Path() + " lies on " + other->Path());
            for (const Rect& panel : BattleCamera::VisiblePanels())
                if (Overlap(area, panel)) faults.insert("under a panel: " + bar->Path());
            bars.push_back(bar);
            // Bars of common monsters may be cut off at the edge of the view, but they have passed
            // the checks for overlaps and panels above.
            if (slot < CommonSlots.count) continue;
            // Two opposite corners are enough, because both areas are rectangles.
            if (!free.Contains({area.x, area.y}) || !free.Contains({area.Right(), area.Top()}))
                faults.insert("outside: " + bar->Path());
        }
    }
};

// Runs the same test for each kind of battle, as a separate case that is named by the kind's
// number.
class EveryFightTest : public BattleViewTest, public testing::WithParamInterface<eBattleType> {};

TEST_P(EveryFightTest, HidesNoFighterOrHealthBarOnAnyScreen) {
    options.headStart.rich = true;
    EnterNew();
    // A usual screen, a larger one with a margin on its left and bottom, and a nearly square one
    // where the panels take more of the width.
    const struct {
        int width, height;
        Screen::Margin safeMargin;
    } shapes[] = {{1560, 720, {}}, {2400, 1080, {.left = 80, .bottom = 20}}, {1024, 768, {}}};
    constexpr int checks = 30;  // Half a second apart.
    for (const auto& [width, height, safeMargin] : shapes) {
        Screen::Resize(width, height);
        Screen::SetSafeMargin(safeMargin);
        const BattleRun<SideMode> run = Samples::Begin(GetParam());
        ASSERT_TRUE(Until([] { return CurrentBattle().flow.IsFighting(); }));
        std::set<std::string> faults;
        // Watches for up to 15 seconds, and stops sooner if the fight is decided.
        for (int check = 0; check < checks && CurrentBattle().flow.IsFighting(); ++check) {
            Run(0.5);
            ReportHiddenFighters(faults);
            ReportCoveredBars(faults);
        }
        for (const std::string& fault : faults) ADD_FAILURE() << "at " << width << ": " << fault;
        run->Leave();
    }
}

INSTANTIATE_TEST_SUITE_P(, EveryFightTest, testing::ValuesIn(Samples::Kinds),
                         [](const auto& info) { return std::to_string(int(info.param)); });

// The boss is put above the hero and far to both sides, at each zoom, where his bar would leave
// the view if it simply followed him.
TEST_F(BattleViewTest, ABossBarStaysBetweenThePanelsWhereverTheBossStands) {
    EnterNew();
    ASSERT_TRUE(Until([] { return CurrentBattle().flow.IsFighting(); }));
    // With 1,000,000 health he survives the hits below, and with an attack of 1 he hardly hurts
    // the hero.
    SpawnOrder order =
        MakeSpawnOrder(DataHandler::GetMonster(CrabEmperor), {.attack = 1, .health = 1'000'000}, BossSlot);
    // He must stay where the test puts him.
    order.baseStats.moveSpeed = 0;
    const int slot = CurrentBattle().monsters.Spawn(order);
    Run(1.5);
    for (int zoom = 0; zoom < 3; ++zoom)
        for (const Vec2 offset : {Vec2{0, 6}, {-14, 8}, {14, 8}, {-14, -4}}) {
            BattleCamera::SelectZoom(zoom);
            CurrentBattle().monsters.At(slot).SetPosition(CurrentBattle().hero.Position().XY() + offset);
            // A hit for a single point makes his bar appear.
            CurrentBattle().monsters.At(slot).TakeHit({1});
            Run(0.1);
            std::set<std::string> faults;
            ReportCoveredBars(faults);
            // The message is built only when the check fails, so the first fault is read only when
            // there is one.
            EXPECT_TRUE(faults.empty()) << "zoom " << zoom << ", boss at " << offset.x << ", " << offset.y
                                        << " from the hero: " << *faults.begin();
            EXPECT_TRUE(Seen(BossBar));
        }
}

TEST_F(BattleViewTest, ACommonMonsterUnderAPanelShowsNoBar) {
    EnterNew();
    ASSERT_TRUE(
        Until([] { return CurrentBattle().flow.IsFighting() && CurrentBattle().monsters.At(0).CanFight(); }));
    // The panel hangs at the left edge of the screen. The monster is moved down from its upper
    // edge in 30 steps of 10 pixels, first behind it and then out below.
    const Rect panel = World::Find("leftTop/missions")->WorldRect();
    int seen = 0;
    for (float below = 0; below < 300; below += 10) {
        CurrentBattle().monsters.At(0).SetPosition(
            Camera::Main()->ToWorld({panel.Center().x, panel.Top() - below}));
        // Hit again at each step, so that the bar is missing only because of the panel and not
        // because time has passed.
        CurrentBattle().monsters.At(0).TakeHit({1});
        Run(0.03);
        std::set<std::string> faults;
        ReportCoveredBars(faults);
        EXPECT_TRUE(faults.empty()) << below << ": " << *faults.begin();
        // Counts the steps with a visible bar. Without this count the test would also pass if the
        // bar never came back.
        seen += Seen("hpbar0");
    }
    EXPECT_GT(seen, 5) << "the bar must be shown again when the monster is below the panel";
}

TEST_F(BattleViewTest, TheCameraDoesntJumpAsAFightBegins) {
    EnterNew();
    for (const eBattleType kind : Samples::Kinds) {
        const BattleRun<SideMode> run = Samples::Begin(kind);
        Vec3 before;
        // The condition is asked before every frame, so this keeps the camera's place from the
        // last frame before the fight, and the check below compares it with the first frame of the
        // fight.
        ASSERT_TRUE(Until([&before] {
            if (!CurrentBattle().flow.IsFighting()) before = BattleCamera::Current()->object->Position();
            return CurrentBattle().flow.IsFighting();
        }));
        EXPECT_LT((BattleCamera::Current()->object->Position() - before).XY().Length(), 1) << int(kind);
        run->Leave();
    }
}

TEST_F(BattleViewTest, ATallBossIsSeenUpToHisHealthBarWhichNoDamageNumberCovers) {
    EnterNew();
    ASSERT_TRUE(Until([] { return CurrentBattle().flow.IsFighting(); }));
    SpawnOrder order =
        MakeSpawnOrder(DataHandler::GetMonster(CrabEmperor), {.attack = 1, .health = 1'000'000}, BossSlot);
    order.baseStats.moveSpeed = 0;
    Monster& boss = CurrentBattle().monsters.At(CurrentBattle().monsters.Spawn(order));
    // The hero has to survive as well, since the view is measured from his place.
    CurrentBattle().hero.SetStatus({.attack = 1, .health = 1'000'000});
    // The boss stands once above the hero and once below him, because the view has to make room in
    // both directions.
    for (const float height : {3.f, -3.f}) {
        boss.SetPosition(CurrentBattle().hero.Position().XY() + Vec2{2, height});
        Run(1);
        // His position is at his feet, so the height of his figure is added to find the point
        // under his bar.
        const Vec3 head = boss.Position() + Vec3(0, CurrentBattle().hud.bars.TopOf(boss), 0);
        // One pixel more is allowed for rounding.
        EXPECT_LE(Camera::Main()->ToScreen(head).y, BattleCamera::FreeView().Top() + 1) << height;
        EXPECT_GT(Camera::Main()->ToScreen(CurrentBattle().hero.Position()).y, 160)
            << "the hero must stay above the buttons";
        boss.TakeHit({1});
        Run(0.4);  // The damage number has risen.
        // The middle of each number has to stay below the bar's lower edge.
        const Rect bar = World::Find(BossBar)->WorldRect();
        for (const Label* number : World::Find("monsterNumbers")->GetAll<Label>(false))
            EXPECT_LT(number->object->WorldRect().Center().y, bar.y) << height;
    }
}

}  // namespace
