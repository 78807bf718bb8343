// Fighters are seen beside the panels, and their bars can be read.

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

class ViewTest : public GameFixture {
protected:
    void TearDown() override {
        Screen::SetSafeMargin({});
        Screen::Resize(1560, 720);
        GameFixture::TearDown();
    }

    static Battle& Field() { return BattleManager::CurrentBattle(); }

    // Adds the fighters near the hero that stand under a panel.
    static void AddHidden(std::set<std::string>& faults) {
        const Rect free = BattleCamera::FreeView();
        const Battlefield& field = Field().combat.field;
        for (int i = field.canFight.Next(0, Battlefield::SlotCount); i >= 0; i = field.canFight.Next(i + 1)) {
            const Fighter& fighter = *field.fighters[size_t(i)];
            if (Targeting::Distance(fighter.Position(), Field().hero.Position()) > 3) continue;
            const Vec2 place = Camera::Main()->ToScreen(fighter.Position());
            if (!free.Contains(place)) faults.insert("under a panel: " + fighter.object->Path());
        }
    }
    // Adds the bars that lie on each other or under a panel, and large ones that aren't wholly in view.
    static void AddCovered(std::set<std::string>& faults) {
        const Rect free = BattleCamera::FreeView();
        const Object *hero = World::Find("heroHealth/hpbar" + std::to_string(Battlefield::HeroSlot)),
                     *monsters = World::Find("healthBars");
        std::vector<const Object*> bars;
        for (int place = Battlefield::HeroSlot; place >= 0; --place) {
            const Object* bar = place == Battlefield::HeroSlot ? hero : monsters->Child(place);
            if (!bar->IsActive()) continue;
            const Rect own = bar->WorldRect();
            for (const Object* other : bars)
                if (Meet(own, other->WorldRect())) faults.insert(bar->Path() + " lies on " + other->Path());
            for (const Rect& panel : BattleCamera::VisiblePanels())
                if (Meet(own, panel)) faults.insert("under a panel: " + bar->Path());
            bars.push_back(bar);
            if (place < CommonSlots.count) continue;
            if (!free.Contains({own.x, own.y}) || !free.Contains({own.Right(), own.Top()}))
                faults.insert("outside: " + bar->Path());
        }
    }
};

class EveryFight : public ViewTest, public testing::WithParamInterface<eBattleType> {};

TEST_P(EveryFight, IsSeenOnEveryScreen) {
    options.headStart.rich = true;
    EnterNew();
    const struct {
        int width, height;
        Screen::Margin hole;
    } shapes[] = {{1560, 720, {}}, {2400, 1080, {80, 0, 0, 20}}, {1024, 768, {}}};
    constexpr int sight = 30;  // looks, half a second apart
    for (const auto& [width, height, hole] : shapes) {
        Screen::Resize(width, height);
        Screen::SetSafeMargin(hole);
        const BattleRun<SideMode> run = Samples::Begin(GetParam());
        ASSERT_TRUE(Until([] { return Field().flow.IsFighting(); }));
        std::set<std::string> faults;
        for (int look = 0; look < sight && Field().flow.IsFighting(); ++look) {
            Run(0.5);
            AddHidden(faults);
            AddCovered(faults);
        }
        for (const std::string& fault : faults) ADD_FAILURE() << "at " << width << ": " << fault;
        run->Leave();
    }
}

INSTANTIATE_TEST_SUITE_P(, EveryFight, testing::ValuesIn(Samples::Kinds),
                         [](const auto& info) { return std::to_string(int(info.param)); });

TEST_F(ViewTest, ABossesBarStaysBetweenThePanelsWhereverHeStands) {
    EnterNew();
    ASSERT_TRUE(Until([] { return Field().flow.IsFighting(); }));
    SpawnOrder order =
        MakeSpawnOrder(DataHandler::GetMonster(15), {.attack = 1, .health = 1'000'000}, BossSlot);
    order.baseStats.moveSpeed = 0;
    const int slot = Field().monsters.Spawn(order);
    Run(1.5);
    for (int zoom = 0; zoom < 3; ++zoom)
        for (const Vec2 way : {Vec2{0, 6}, {-14, 8}, {14, 8}, {-14, -4}}) {
            BattleCamera::SelectZoom(zoom);
            Field().monsters.At(slot).SetPosition(Field().hero.Position().XY() + way);
            Field().monsters.At(slot).TakeHit({1});
            Run(0.1);
            std::set<std::string> faults;
            AddCovered(faults);
            EXPECT_TRUE(faults.empty()) << zoom << ", " << way.x << ": " << *faults.begin();
            EXPECT_TRUE(Seen("hpbar220"));
        }
}

TEST_F(ViewTest, ACommonMonsterUnderAPanelShowsNoBar) {
    EnterNew();
    ASSERT_TRUE(Until([] { return Field().flow.IsFighting() && Field().monsters.At(0).CanFight(); }));
    const Rect panel = World::Find("leftTop/missions")->WorldRect();
    int seen = 0;
    for (float below = 0; below < 300; below += 10) {
        Field().monsters.At(0).SetPosition(Camera::Main()->ToWorld({panel.Center().x, panel.Top() - below}));
        Field().monsters.At(0).TakeHit({1});
        Run(0.03);
        std::set<std::string> faults;
        AddCovered(faults);
        EXPECT_TRUE(faults.empty()) << below << ": " << *faults.begin();
        seen += Seen("hpbar0");
    }
    EXPECT_GT(seen, 5) << "below the panel";
}

TEST_F(ViewTest, NothingJumpsAsAFightBegins) {
    EnterNew();
    for (const eBattleType kind : Samples::Kinds) {
        const BattleRun<SideMode> run = Samples::Begin(kind);
        Vec3 before;
        ASSERT_TRUE(Until([&before] {
            if (!Field().flow.IsFighting()) before = BattleCamera::Current()->object->Position();
            return Field().flow.IsFighting();
        }));
        EXPECT_LT((BattleCamera::Current()->object->Position() - before).XY().Length(), 1) << int(kind);
        run->Leave();
    }
}

TEST_F(ViewTest, ATallBossIsSeenToHisBarWhichNoDamageCovers) {
    EnterNew();
    ASSERT_TRUE(Until([] { return Field().flow.IsFighting(); }));
    SpawnOrder order =
        MakeSpawnOrder(DataHandler::GetMonster(15), {.attack = 1, .health = 1'000'000}, BossSlot);
    order.baseStats.moveSpeed = 0;
    Monster& boss = Field().monsters.At(Field().monsters.Spawn(order));
    Field().hero.SetStatus({.attack = 1, .health = 1'000'000}, false);
    for (const float way : {3.f, -3.f}) {
        boss.SetPosition(Field().hero.Position().XY() + Vec2{2, way});
        Run(1);
        const Vec3 head = boss.Position() + Vec3(0, Field().hud.bars.TopOf(boss), 0);
        EXPECT_LE(Camera::Main()->ToScreen(head).y, BattleCamera::FreeView().Top() + 1) << way;
        EXPECT_GT(Camera::Main()->ToScreen(Field().hero.Position()).y, 160) << "above the buttons";
        boss.TakeHit({1});
        Run(0.4);  // the damage has risen
        const Rect bar = World::Find("healthBars/hpbar220")->WorldRect();
        for (const Label* number : World::Find("monsterNumbers")->GetAll<Label>(false))
            EXPECT_LT(number->object->WorldRect().Center().y, bar.y) << way;
    }
}

}  // namespace
