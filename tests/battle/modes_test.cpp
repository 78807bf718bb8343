// The rules of the duel, the raid, the arcade, the tower and the night.

#include "battle/hero_actor.h"
#include "battle/hud/talk_box.h"
#include "combat/companions/follower.h"
#include "data/records/answers/tower.h"
#include "data/records/currency.h"
#include "data/records/goods.h"
#include "engine/draw/particles.h"
#include "engine/ui/widgets.h"
#include "store/families/goods.h"
#include "store/families/guild.h"
#include "store/families/night.h"
#include "tests/battle/battle_fixture.h"
#include "tests/battle/samples.h"
#include "ui/kit/input_cover.h"

namespace {

// Supplies what the battles of all modes need: the whole game scene, a wait for the fight, and a
// hero who can be made harmless. A test begins a battle, keeps the returned run, lets time pass
// with Step and reads the outcome from ResultIfEnded.
class ModeTest : public BattleFixture {
protected:
    std::string Scene() const override { return "game"; }
    // A failed ASSERT leaves just this helper. The test that called it goes on and usually fails
    // at its next expectation.
    static void Fight() { ASSERT_TRUE(Until(6, Fighting)); }
    static float Bar(const char* path) { return World::Find(path)->Get<Slider>()->Value(); }
    static Monster& Boss() { return CurrentBattle().monsters.At(BossSlot.first); }
    // Gives a hero this health and no other stats, so that he neither walks nor attacks.
    static void Disarm(Hero& hero, const BigInt& health = 1000) { hero.SetStatus({.health = health}); }
};

// The duel compares the remaining health in whole percents, with halves rounded to the even number. The hero
// wins a tie.
TEST_F(ModeTest, ADuelThatRunsOutGoesToTheHigherHealth) {
    // In the third case 49.8 % and 50.2 % both round to 50, which makes a tie that the hero wins.
    // In the fourth, 12.5 % becomes 12 and 13.5 % becomes 14.
    const struct {
        int heroLoses, opponentLoses;  // Rates.
        int heroPercent, opponentPercent;
        bool won;
    } cases[] = {{0, 900'000, 100, 10, true},
                 {900'000, 0, 10, 100, false},
                 {502'000, 498'000, 50, 50, true},
                 {875'000, 865'000, 12, 14, false}};
    for (const auto [heroLoses, opponentLoses, heroPercent, opponentPercent, won] : cases) {
        const auto run = BattleManager::Begin<DuelMode>(Samples::Opponent());
        EXPECT_EQ(Bar("heroBar") + Bar("opponentBar"), 2) << "both are full, whatever the last duel left";
        Fight();
        // Both get 1000 points, so that the rates below take whole points: 875'000 costs 875 and
        // leaves 125, which is exactly 12.5 %.
        Disarm(CurrentBattle().hero);
        Disarm(CurrentBattle().combat.opponent);
        CurrentBattle().hero.LoseHealth(heroLoses);
        CurrentBattle().combat.opponent.LoseHealth(opponentLoses);
        // The bar shows the unrounded share, so it can differ from the expected percentage by up
        // to a half, as 13.5 does from 14.
        EXPECT_NEAR(Bar("opponentBar") * 100, opponentPercent, 0.51);
        // Shortens the duel to one second. Half a second after its end the input is covered, but
        // the result comes later, within the next 0.9 seconds.
        CurrentBattle().flow.clock.Start(1);
        Step(1.5);
        EXPECT_TRUE(InputCover::IsOn());
        EXPECT_FALSE(Seen("InputCover/wait")) << "no answer is awaited";
        EXPECT_FALSE(run->ResultIfEnded());
        Step(0.9);
        ASSERT_TRUE(run->ResultIfEnded());
        EXPECT_FALSE(InputCover::IsOn());
        EXPECT_EQ(run->ResultIfEnded()->IsWon(), won);
        EXPECT_EQ(run->ResultIfEnded()->heroHealthPercent, heroPercent);
        EXPECT_EQ(run->ResultIfEnded()->opponentHealthPercent, opponentPercent);
    }
}

TEST_F(ModeTest, BothDuelistsGetTheExtraHealthOfTheLowerTier) {
    // The tiers multiply health by 1000 and 2000, and then add 5 and 7 points.
    DataHandler::arena.tiers = {{.addHp = 5, .productHp = 1'000'000'000},
                                {.addHp = 7, .productHp = 2'000'000'000}};
    DataHandler::arena.playerRank->tier = 2;  // The opponent is in tier 1.
    dPvpSpec opponent = Samples::Opponent();
    opponent.charHp = 100;
    const auto run = BattleManager::Begin<DuelMode>(opponent);
    Fight();
    // The points are added after the multiplication: 100 * 1000 + 5 is 100'005, while the other
    // order would give 105'000.
    EXPECT_EQ(CurrentBattle().combat.opponent.HealthPoints(), 100 * 1000 + 5);
    const FighterStats& stats = CurrentBattle().combat.opponent.Stats();
    EXPECT_EQ(std::tuple(stats.defense, stats.damageTakenRate, stats.pierce),
              std::tuple(opponent.charDef, FullRate - opponent.decDmg, opponent.pierce));
    // The hero is in the second tier, but he gets the factor 1000 and the 5 points of the first
    // one, just like his opponent.
    EXPECT_EQ(CurrentBattle().hero.HealthPoints(), CalculateHeroStats().health * 1000 + 5);
    EXPECT_TRUE(CurrentBattle().combat.skills.IsAutomatic());
    EXPECT_FALSE(Seen("joystick"));
}

// In the course of the game attack grows faster than health. Without extra health, the first hit would decide
// a duel between strong heroes.
TEST_F(ModeTest, DuelistsSurviveTheSameNumberOfHitsWhateverTheirAttack) {
    // Each call fights a new duel, because its run is dropped at the end of the lambda. Just the
    // opponent's attack changes between the calls.
    const auto hitsSurvived = [](int attackFactor) {
        dPvpSpec opponent = Samples::Opponent();
        opponent.charAtk = opponent.charAtk * attackFactor;
        const auto run = BattleManager::Begin<DuelMode>(opponent);
        Fight();
        const Hero &hero = CurrentBattle().hero, &other = CurrentBattle().combat.opponent;
        EXPECT_EQ(hero.HealthPoints(), other.HealthPoints()) << "both get the same extra health";
        // The geometric mean of the hits that the two survive.
        return std::sqrt((hero.HealthPoints().ToDouble() / other.Stats().basicAttack.ToDouble()) *
                         (other.HealthPoints().ToDouble() / hero.Stats().basicAttack.ToDouble()));
    };
    const double hits = hitsSurvived(1000);
    EXPECT_GT(hits, 120) << "the duel would be over too soon to follow it";
    // A thousand times the attack may change the number of hits by no more than one percent, so
    // the extra health has to grow along with the attack.
    EXPECT_NEAR(hitsSurvived(1'000'000) / hits, 1, 0.01);
}

TEST_F(ModeTest, TheOpponentFightsWithItsSkills) {
    const auto damageTakenFrom = [](dPvpSpec opponent) {
        // Critical hits depend on chance and would blur the comparison of the damage.
        opponent.criticalRate = 0;
        const auto run = BattleManager::Begin<DuelMode>(opponent);
        Fight();
        EXPECT_EQ(CurrentBattle().combat.skills.SlotsOf(Side::Enemy)[0].IsReady(),
                  opponent.skillPreset[0] > 0);
        // With a billion health the hero outlives the eight seconds, and without stats of his own
        // he doesn't end the duel early by winning.
        Disarm(CurrentBattle().hero, 1'000'000'000);
        Step(8);
        run->Leave();
        // The result can still be read after Leave, which ends the duel long before its time is
        // up.
        return run->ResultIfEnded()->damageTaken;
    };
    const BigInt byBasicAttacks = damageTakenFrom(Samples::Opponent());
    EXPECT_GT(byBasicAttacks, 0);
    EXPECT_GT(damageTakenFrom(Samples::SkilledOpponent()), byBasicAttacks * 3 / 2);
    // The first opponent fights again after the skilled one. If skills stayed in the slots, the
    // damage would exceed the same limit of one and a half times.
    EXPECT_LT(damageTakenFrom(Samples::Opponent()), byBasicAttacks * 3 / 2)
        << "without the previous opponent's skills";
}

TEST_F(ModeTest, TheRaidsBossStrikesEveryThreeSecondsWithTheAttackOfItsStep) {
    constexpr int halves = 15198;  // A defense that halves every hit.
    // The boss keeps the defense of the first step. All steps after the second one are like the second.
    DataHandler::guild.raidSteps = {{.atk = 10, .def = halves, .hp = 100}, {.atk = 25, .hp = 200}};
    // The second raid has to start with a full bar and the first step's attack, although the first
    // raid has broken three steps.
    for (int raid = 0; raid < 2; ++raid) {
        const auto run = BattleManager::Begin<RaidMode>();
        EXPECT_EQ(Bar("stepBar"), 1);
        Hold intro = run->HoldStart();
        Step(5 + raid);  // The length of the intro makes no difference.
        intro.Release();
        Step(2.4);
        EXPECT_FALSE(Fighting());
        Fight();
        // No defense helps against the boss.
        CurrentBattle().hero.SetStatus({.health = 1000, .defense = 1'000'000});
        Step(2.7);
        // The defense halves this to 50, which leaves 50 of the first step's 100 health. The next
        // hit begins there.
        Boss().TakeHit({100});
        // 520 damage: 50, 200 and 200 break three steps, and the fourth one loses 70 of its 200.
        Boss().TakeHit({1040});
        EXPECT_FLOAT_EQ(Bar("stepBar"), 0.65f);
        EXPECT_EQ(CurrentBattle().hero.HealthPoints(), 1000);
        // The strike comes about three seconds after the start. It costs 10, the attack of the
        // first step, although the fourth step has been reached by now.
        Step(0.25);
        EXPECT_EQ(CurrentBattle().hero.HealthPoints(), 990)
            << "the boss strikes with the attack that it had when it took aim";
        // The next strike uses the current step's attack: 990 - 25 = 965.
        Step(3);
        EXPECT_EQ(CurrentBattle().hero.HealthPoints(), 965);
        CurrentBattle().flow.clock.Start(1);
        // Lasts longer than the three seconds between two strikes, so the unchanged health below
        // shows that the boss stops when the clock has run out.
        Step(5);
        ASSERT_TRUE(run->ResultIfEnded());
        EXPECT_EQ(CurrentBattle().hero.HealthPoints(), 965);
        EXPECT_TRUE((*run->ResultIfEnded() == BattleResult{.outcome = BattleResult::Outcome::Won,
                                                           .damageDealt = 50 + 520,
                                                           .highestHit = 520,
                                                           .damageTaken = 10 + 25,
                                                           .brokenSteps = 3}));
    }
}

TEST_F(ModeTest, TheArcadeAppliesItsSeasonsEffectsAndItsBossTaunts) {
    dArcadeSys season = Samples::Season();
    // The same effect stands in two places, which shows that equal effects add up instead of
    // replacing each other: 1 + 1 + 1 = 3 times the attack. AtkBuff raises both attacks alike and
    // so doesn't change their ratio.
    season.efcType1 = season.efcType3 = eEffectType::ZNormalAtk;
    season.efcType2 = eEffectType::AtkBuff;
    season.efcValue1 = season.efcValue2 = season.efcValue3 = 1'000'000;
    DataHandler::LoadArcadeTable(season);
    const auto run = BattleManager::Begin<ArcadeMode>();
    Step(1);
    EXPECT_EQ(CurrentBattle().background.ShownId(), season.bgId1);
    Fight();
    EXPECT_EQ(CurrentBattle().background.ShownId(), season.bgId2);
    // The first and the third effect add 100 % each to basic attacks only.
    EXPECT_EQ(CurrentBattle().hero.Stats().basicAttack, CurrentBattle().hero.Stats().skillAttack * 3);
    EXPECT_EQ(Boss().Stats().defense, season.def);

    int maxBubbles = 0;
    // The callback returns false each time, so this runs for the full 20 seconds and serves as a
    // loop over the steps. The return value of Until doesn't matter here.
    Until(20, [&] {
        Boss().TakeHit({1});
        int bubbles = 0;
        for (TalkBox* bubble : World::SceneRoot()->GetAll<TalkBox>()) bubbles += bubble->IsOn();
        // Bubbles are counted across the whole scene, so the hero's own would be taken for one of
        // the boss's during the first seconds.
        if (CurrentBattle().flow.clock.RemainingSeconds() < 27)
            maxBubbles = std::max(maxBubbles, bubbles);  // The hero's first words are over.
        return false;
    });
    EXPECT_GE(maxBubbles, 2);
    EXPECT_LE(maxBubbles, 3) << "the boss has only three bubbles";
    EXPECT_EQ(CurrentBattle().hero.HealthFraction(), 1) << "the boss doesn't attack";
}

// The raid is missing here, because the test of its boss begins with an intro, too.
TEST_F(ModeTest, AScreensIntroHoldsTheFightAndItsClockBack) {
    using enum eBattleType;
    for (const eBattleType kind : {GoldDungeon, Pvp, Arcade, HordeNight, Tower}) {
        SCOPED_TRACE(int(kind));
        const auto run = Samples::Begin(kind);
        // The hold is taken before any time passes. Otherwise the fight could start before the
        // intro has asked it to wait.
        Hold intro = run->HoldStart();
        ASSERT_TRUE(Until(4, [] { return CurrentBattle().flow.IsReady(); }));
        const int remaining = CurrentBattle().flow.clock.RemainingSeconds();
        Step(9);
        EXPECT_FALSE(Fighting());
        EXPECT_FALSE(Seen("bossBanner"));
        // The hero himself is ready. What keeps the battle from starting is the hold alone.
        EXPECT_TRUE(CurrentBattle().hero.CanFight());
        intro.Release();
        ASSERT_TRUE(Until(2.6, Fighting));
        // The clock still has what it had before the nine seconds of waiting, because it starts
        // with the fight and not with the arrival.
        EXPECT_EQ(CurrentBattle().flow.clock.RemainingSeconds(), remaining);
    }
}

TEST_F(ModeTest, ATowerFloorShowsTheServersRewardInsteadOfAStages) {
    const auto run = Samples::BeginTower();
    Fight();
    ASSERT_EQ(CurrentBattle().monsters.AliveCount(), 3);
    const Vec2 middleSpot{0, -4};
    for (int slot = 0; slot < 3; ++slot)
        EXPECT_LE((CurrentBattle().monsters.At(slot).Position().XY() - middleSpot).Length(), 2);
    ASSERT_TRUE(Win());
    Step();
    ASSERT_TRUE(run->ResultIfEnded());
    EXPECT_TRUE(run->ResultIfEnded()->IsWon());
    EXPECT_EQ(run->ResultIfEnded()->kills, 3 + 2 + 2) << "the second wave's unknown monster must not appear";
    // The battle is won, but the end of the scene waits for ShowReward, however long that takes.
    Step(5);
    EXPECT_FALSE(Seen("rewardWindow") || Seen("overField/blackScreen")) << "the server hasn't answered yet";
    // The window is open after 1.9 seconds and the screen is black after 2.4, so the player sees
    // the reward before the scene goes dark.
    run->ShowReward({{GoodsType::Currency, Currency::FreeGems, 5}});
    Step(1.9);
    EXPECT_TRUE(Seen("rewardWindow"));
    EXPECT_FALSE(Seen("overField/blackScreen"));
    Step(0.5);
    EXPECT_TRUE(Seen("overField/blackScreen"));
    run->Leave();
    BattleManager::GoToStage(1, 30);
    Fight();
    EXPECT_EQ(DataHandler::Goods->gold, 0) << "no stage was won";
}

// Keeps the run as a member, because BeginWithMonster returns only the monster, and the battle
// would end if its run were dropped. A test can call it repeatedly. Each call begins a new floor,
// so a monster from an earlier call shouldn't be used any more.
class TowerEffectTest : public ModeTest {
protected:
    // Begins a floor with one monster, which has 30 health and an attack of 1, and returns it once it has
    // arrived.
    Monster& BeginWithMonster(std::vector<dTowerEfc> effects) {
        run_ = Samples::BeginTower(
            {.waves = {{.wave = 1, .monIds = {11}, .monCnts = {1}, .spawnSpots = {0}, .spawnRanges = {0}}},
             .monsters = {Samples::TowerMonster(11, std::move(effects))}});
        Fight();
        Disarm(CurrentBattle().hero);
        // Effects that depend on time are measured from about here, so the steps in the tests
        // count from the monster's arrival.
        Until(2, [] { return CurrentBattle().monsters.At(0).CanFight(); });
        return CurrentBattle().monsters.At(0);
    }
    // The battle has to end while the game still exists. As a member, the run would otherwise be
    // destroyed after the base class has torn everything down.
    void TearDown() override {
        run_ = {};
        ModeTest::TearDown();
    }
    // An effect is {its condition, the condition's threshold, what it does, its value, its seconds}. With 999
    // seconds it doesn't run out. Slow never does: its seconds are how long each blow slows the hero.
    using When = ePassiveType;
    using What = ePassiveEffect;

private:
    BattleRun<TowerMode> run_;
};

TEST_F(TowerEffectTest, EffectsBeginAndEndWithTime) {
    Monster& monster = BeginWithMonster({{When::TimeMore, 5, What::Def, 40, 3},
                                         {When::None, 0, What::DmgSec, 100'000, 2},
                                         {When::TimeMore, 6, What::Heal, 100'000, 999},
                                         {When::None, 0, What::Slow, 500'000, 1}});
    // Stops just before the fifth second, when the defense begins. It ends three seconds later, so
    // the checks at 5.1, 7.9 and 8.1 seconds enclose both borders.
    Step(4.9);
    EXPECT_EQ(monster.Stats().defense, 0);
    EXPECT_EQ(monster.HealthPoints(), 24);  // It has lost a tenth of its health in each of two seconds.
    Step(0.2);
    EXPECT_EQ(monster.Stats().defense, 40);
    Step(2.8);
    EXPECT_EQ(monster.Stats().defense, 40);
    // Healing begins at six seconds and works once a second, so by 7.9 seconds it has brought 3 of
    // the 30 points once: 24 + 3.
    EXPECT_EQ(monster.HealthPoints(), 27);  // One second has brought a tenth back.
    Step(0.2);
    EXPECT_EQ(monster.Stats().defense, 0);
    EXPECT_TRUE(Until(5, [] { return CurrentBattle().hero.GetCrowdControl().SlowFraction() > 0; }))
        << "its blows still slow the hero";
}

TEST_F(TowerEffectTest, EffectsBeginAndEndWithHealthAndOnlyOnce) {
    Monster& monster = BeginWithMonster(
        {{When::HpLess, 500'000, What::DmgOne, 0, 2}, {When::HpMore, 800'000, What::Atk, 2'000'000, 999}});
    // The monster has full health, so the effect is on from the start: 1 plus 200 % is 3.
    EXPECT_EQ(monster.Stats().basicAttack, 3);
    monster.TakeHit({6});  // Leaves 80 %.
    // Exactly 80 % no longer counts as more than 80 %, so the attack is back at 1. The other
    // condition includes its threshold: at exactly 50 % the protection already begins.
    EXPECT_EQ(monster.Stats().basicAttack, 1);
    monster.TakeHit({9});     // Leaves 50 %.
    monster.TakeHit({1000});  // Costs one point, and so do all hits in the next two seconds.
    EXPECT_EQ(monster.HealthPoints(), 14);
    Step(2.1);
    monster.TakeHit({4});
    // Two hits of 4 take 14 down to 6. The protection is over although the health is still below
    // half, so the condition doesn't start it anew.
    monster.TakeHit({4});
    EXPECT_EQ(monster.HealthPoints(), 6);
    monster.HealByRate(FullRate);
    // Leaves 29 of 30 points, so the condition of more than 80 % holds again, yet the attack stays
    // at 1.
    monster.TakeHit({1});
    EXPECT_EQ(monster.Stats().basicAttack, 1) << "an effect doesn't begin again";

    Monster& coward =
        BeginWithMonster({{When::None, 0, What::Immortal, 0, 999}, {When::None, 0, What::RunAway, 0, 999}});
    // The first effect keeps the monster alive through this, and the second keeps it from hurting
    // the hero in the five seconds that follow.
    KillEnemies();
    Step(5);
    EXPECT_EQ(coward.HealthPoints(), 30);
    EXPECT_EQ(CurrentBattle().hero.HealthFraction(), 1);
    Monster& next = BeginWithMonster({});
    next.TakeHit({10});
    EXPECT_EQ(next.HealthPoints(), 20) << "the previous monster's effects don't stay in the slot";
}

TEST_F(TowerEffectTest, EachStatIsChangedAndRestored) {
    struct Case {
        What effect;
        int value;
        // The lambdas below capture nothing, so they convert to this plain function pointer.
        float (*read)(const Monster&);
        float plain, changed;
    };
    // Range and sight change by a rate: 3 * 1.5 = 4.5 and 100 * 0.5 = 50. Walking speed differs:
    // 150'000 adds 1.5 to 3.5, where a rate would give about 4.03. Pierce starts at 0 and takes
    // the value as it is.
    const Case cases[] = {
        {What::Pierce, 250'000, [](auto& monster) { return float(monster.Stats().pierce); }, 0, 250'000},
        {What::MovSpd, 150'000, [](auto& monster) { return monster.WalkingSpeed(); }, 3.5f, 5},
        {What::AtkRange, 500'000, [](auto& monster) { return monster.Stats().range; }, 3, 4.5f},
        {What::DetRange, -500'000, [](auto& monster) { return monster.Stats().sight; }, 100, 50}};
    for (const Case& testCase : cases) {
        SCOPED_TRACE(int(testCase.effect));
        const Monster& monster = BeginWithMonster({{When::None, 0, testCase.effect, testCase.value, 2}});
        EXPECT_FLOAT_EQ(testCase.read(monster), testCase.changed);
        Step(2.1);
        EXPECT_FLOAT_EQ(testCase.read(monster), testCase.plain);
    }
}

TEST_F(TowerEffectTest, RangeAndAttackSpeedShowInTheFight) {
    const auto hurt = [] { return CurrentBattle().hero.HealthFraction() < 1; };
    BeginWithMonster(
        {{When::None, 0, What::AtkSpd, -1'000'000, 9}, {When::None, 0, What::AtkRange, 9'000'000, 999}});
    // The lost attack speed returns after nine seconds, so the first wait ends just before that
    // and the second one begins there.
    EXPECT_FALSE(Until(8.9, hurt)) << "without attack speed the monster doesn't strike";
    ASSERT_TRUE(Until(3, hurt));
    // The range grows by 900 %, from 3 to 30, so the monster can strike without walking up to the
    // hero.
    EXPECT_GT((CurrentBattle().monsters.At(0).Position() - CurrentBattle().hero.Position()).XY().Length(), 15)
        << "its usual range is 3";
}

// Builds nights from small tables of its own and records the kinds of cards that they offer. The
// rows must be loaded before the night begins, and the fight doesn't start before EnterMap.
class NightModeTest : public ModeTest {
protected:
    // Begins a night whose rows send these numbers of monsters, one row a second.
    BattleRun<NightMode> Night(const std::vector<int>& counts) {
        std::vector<dHordeNightArea> rows;
        // The size is read before the row is added, so it is the row's index: the first row comes
        // at 0 seconds, the second at 1. The monsters' ids alternate between 1 and 2.
        for (int count : counts)
            rows.push_back({.sid = 1,
                            .spawnTime = 10'000 * int(rows.size()),  // Ten-thousandths of a second.
                            .monsterCount = count,
                            .monsterKinds = 1 + int(rows.size()) % 2,  // The monster's id.
                            .respawnOffset = 1,
                            .hp = 10});
        DataHandler::LoadHordeNightAreaTable(rows);
        // Each level with the kills that it takes and the cards that it brings.
        DataHandler::LoadHordeNightTable({{1, 3, eSelectionKinds::ActiveSkill},
                                          {2, 1, eSelectionKinds::None},
                                          {3, 2, eSelectionKinds::buff}});
        // The callback holds the fixture and no local of this function, so it stays valid after
        // the run has been returned.
        auto run = BattleManager::Begin<NightMode>([this](eSelectionKinds kind) { cards.push_back(kind); });
        Step(5);
        EXPECT_FALSE(Fighting()) << "it waits for its map";
        run->EnterMap(1);
        Fight();
        Disarm(CurrentBattle().hero);
        return run;
    }
    std::vector<eSelectionKinds> cards;
};

TEST_F(NightModeTest, ItLastsUntilTheMonstersOfAllRowsAreDead) {
    const auto run = Night({3, 1, 1, 1, 1, 1, 1, 1});
    // Stops before the second row arrives, so exactly the three monsters that the first level
    // takes are killed here.
    Step(0.9);
    KillEnemies();
    Step();
    EXPECT_EQ(run->Level(), 1);
    EXPECT_EQ(cards, std::vector{eSelectionKinds::ActiveSkill});
    EXPECT_EQ(Time::Scale(), 0) << "time stands still while the player chooses a card";
    ASSERT_TRUE(Until(12, [&] {
        // Without this the night would stand still at the first cards, and the remaining rows
        // would never come.
        run->Resume();
        KillEnemies();
        return run->ResultIfEnded();
    }));
    EXPECT_TRUE(run->ResultIfEnded()->IsWon());
    EXPECT_EQ(run->ResultIfEnded()->kills, 10);
    // The three levels take 3 + 1 + 2 = 6 kills. The other four of the ten change nothing.
    EXPECT_EQ(run->Level(), 3) << "the last one in the table";
    EXPECT_EQ(cards, (std::vector{eSelectionKinds::ActiveSkill, eSelectionKinds::buff}));
}

TEST_F(NightModeTest, AStrikeReachesEverybodyAlthoughItBringsNewLevels) {
    const auto run = Night({20, 1});
    Step(0.9);
    KillEnemies();
    // The third kill already completes a level, but the strike goes on through all 20 monsters.
    EXPECT_EQ(CurrentBattle().monsters.AliveCount(), 0);
    Step();
    EXPECT_EQ(cards, std::vector{eSelectionKinds::ActiveSkill}) << "one level after the other";
    run->Resume();
    // Level 2 brings no cards and so doesn't stop time. Level 3 can follow at once with the kills
    // left over.
    Step(0.1);
    EXPECT_EQ(run->Level(), 3) << "kills that the first level didn't need count for the next ones";
    EXPECT_EQ(cards, (std::vector{eSelectionKinds::ActiveSkill, eSelectionKinds::buff}));
}

TEST_F(NightModeTest, TheLightOfANewLevelEndsWithTheCardsOrByItself) {
    const auto run = Night({3, 1, 1});
    const Particles& light = *World::Find("nightGauge/newLevel")->Get<Particles>();
    for (int level = 1; level <= 2; ++level) {  // The second one brings no cards.
        // The comma first kills whoever is there and then compares the level. The third row's
        // monster survives the second round, since the hero is harmless, and so the night goes on.
        ASSERT_TRUE(Until(4, [&] { return KillEnemies(), run->Level() == level; }));
        EXPECT_TRUE(light.IsPlaying());
        // Takes away the cards of the first level. The second level has none, so its light has to
        // go out without this call.
        run->Resume();
        Step(4);
        EXPECT_FALSE(light.IsPlaying());
    }
}

TEST_F(NightModeTest, AScreenLowersTheHeroOnARope) {
    DataHandler::PlayData->petPresets[0][0] = 1;
    Changes::Report(Change::EquippedPets);
    // Night() isn't used here, because it waits for the fight, and the rope has to be shown before
    // that.
    const auto run = BattleManager::Begin<NightMode>([](eSelectionKinds) {});
    Hold intro = run->HoldStart();
    run->EnterMap(1);
    ASSERT_TRUE(Until(4, [] { return CurrentBattle().flow.IsReady(); }));
    const Hero& hero = CurrentBattle().hero;
    const auto clip = [&] { return hero.Skeleton().Data()->ClipName(hero.Skeleton().Clip()); };
    const Follower& pet = *hero.companions.Followers().front();
    {
        // The actor controls the hero for as long as it lives. At the end of this block he returns
        // to his idle clip and his pet comes back.
        HeroActor actor;
        actor.Play("rope");
        // The way down takes 1.5 seconds, so the hero is still in the air after one second and on
        // the ground after two.
        actor.Glide({0, 20}, {0, 0}, 1.5f);
        Step(1);
        EXPECT_GT(hero.Position().y, 1);
        EXPECT_EQ(clip(), "rope");
        EXPECT_FALSE(pet.object->IsActive());
        Step(1);
        EXPECT_EQ(hero.Position().y, 0);
    }
    Step(1);
    EXPECT_EQ(clip(), "idle");
    EXPECT_TRUE(pet.object->IsActive());
    intro.Release();
    Fight();
}

TEST_F(NightModeTest, TheHeroFightsOnAfterEveryCard) {
    const auto run = Night({50, 50});
    std::vector<dHordeNightLevels> levels;
    for (int level = 1; level <= 60; ++level) levels.push_back({level, 1, eSelectionKinds::buff});
    // Replaces the table that Night has loaded. Each of the 60 levels now takes one kill, and the
    // two rows bring 100 monsters, which is enough.
    DataHandler::LoadHordeNightTable(std::move(levels));
    constexpr int whirlwind = 4, tornado = 20, timeRift = 23;
    for (const int skill : {whirlwind, tornado, timeRift})
        CurrentBattle().combat.skills.AddNightSkill(GoodsType::ActiveSkill, skill);
    // Night has disarmed the hero, and this time he has to do the killing himself, so he gets his
    // real stats back.
    CurrentBattle().hero.SetStatus(CalculateHeroStats());
    EXPECT_TRUE(Until(60, [&] {
        if (Time::Scale() == 0) run->Resume();
        return run->Level() == 60;
    })) << run->Level();
}

TEST_F(NightModeTest, AFullFieldAndATimeStopHoldTheNextRowBack) {
    const auto run = Night({50, 50, 1});  // The third row waits while 100 monsters are alive.
    Step(6);
    EXPECT_EQ(CurrentBattle().monsters.AliveCount(), 100);
    const int remaining = CurrentBattle().flow.clock.RemainingSeconds();
    // Two seconds of stopped time outlast the next two steps. A place becomes free after 0.9
    // seconds, but the third row still isn't there after 1.9 and the clock hasn't moved. It comes
    // soon after time goes on.
    run->StopTime(2);
    Step(0.9);
    CurrentBattle().monsters.At(0).Die();
    Step(1);
    EXPECT_EQ(CurrentBattle().monsters.AliveCount(), 99);
    EXPECT_EQ(CurrentBattle().flow.clock.RemainingSeconds(), remaining);
    Step(1.4);
    EXPECT_EQ(CurrentBattle().monsters.AliveCount(), 100);
}

TEST_F(NightModeTest, ANightGivenUpWhileChoosingCardsEndsOnceAndLeavesNothing) {
    const auto run = Night({3, 1});
    CurrentBattle().hero.SetNightBonus(eEffectType::DefBase, 500);
    Step(0.9);
    KillEnemies();
    Step();
    ASSERT_EQ(Time::Scale(), 0);
    run->GiveUp();
    // Neither a second call nor the Resume after it may end the night again or start the paused
    // field.
    run->GiveUp();
    run->Resume();
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(CurrentBattle().combat.field.IsPaused());
    EXPECT_EQ(run->ResultIfEnded()->kills, 3);
    run->Leave();
    Fight();
    // Had the bonus of 500 outlived the night, the hero's defense on his stage would differ from
    // the calculated one.
    EXPECT_EQ(CurrentBattle().hero.Stats().defense, CalculateHeroStats().defense);
}

TEST_F(NightModeTest, TimeGoesOnWhenTheScreenDropsTheNightWhileChoosingCards) {
    auto run = Night({3, 1});
    Step(0.9);
    KillEnemies();
    Step();
    ASSERT_EQ(Time::Scale(), 0);
    // Dropping the run without Leave has to do the same work: time runs again and the hero returns
    // to his stage.
    run = {};
    Step();
    Fight();
    EXPECT_EQ(BattleManager::Type(), eBattleType::Stage);
}

TEST_F(NightModeTest, EveryMonsterOfTheGamesMapsFindsItsSlotAndFigure) {
    for (int map = 1; map <= 3; ++map) {
        // Declared before the assignment, because the callback refers to this variable. It is
        // called during the fight, when the run has long been assigned.
        BattleRun<NightMode> run;
        run = BattleManager::Begin<NightMode>([&](eSelectionKinds) { run->Resume(); });
        run->EnterMap(map);
        Fight();
        ASSERT_TRUE(Until(160, [&] {
            // A copy of the set, so the loop goes through the monsters that could fight when the
            // check began. Next returns a negative number when there are no more.
            const SlotSet able = CurrentBattle().combat.field.canFight;
            for (int i = able.Next(0, Battlefield::MonsterSlots); i >= 0;
                 i = able.Next(i + 1, Battlefield::MonsterSlots))
                EXPECT_TRUE(HasFigure(i, CurrentBattle().monsters.SpawnOrderOf(i).row.id));
            KillEnemies();
            return run->ResultIfEnded();
        }));
        int monsters = 0;
        for (const dHordeNightArea& row : DataHandler::GetHordeNightAreas(map)) monsters += row.monsterCount;
        // The kills must match the sum over all rows of the map, so no monster may be lost for
        // lack of a slot.
        EXPECT_EQ(run->ResultIfEnded()->kills, monsters);
    }
}

}  // namespace
