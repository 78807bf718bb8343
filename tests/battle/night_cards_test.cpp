// The effects of a night's cards, and how they are dealt.

#include "battle/modes/night_cards.h"

#include <functional>
#include <set>

#include "battle/modes/night_mode.h"
#include "data/records/goods.h"
#include "store/families/night.h"
#include "store/families/potions.h"
#include "store/families/stages.h"
#include "tests/battle/battle_fixture.h"

namespace {

using enum eSelection;

// The fixture keeps a night running in which one monster faces a weak hero. Each test builds its
// own NightCards over that night, usually after loading a small table of cards. It then deals and
// takes cards, and reads the effects back from the current battle's hero, monster, skill slots or
// field.
class NightCardsTest : public BattleFixture {
protected:
    std::string Scene() const override { return "game"; }

    // Begins a night with one monster, which the hero is too weak to kill.
    void SetUp() override {
        BattleFixture::SetUp();
        // The table is replaced before the night enters area 1, so that the area holds this one
        // monster.
        DataHandler::LoadHordeNightAreaTable({{.sid = 1,
                                               .monsterCount = 1,
                                               .monsterKinds = 1,  // The monster's id.
                                               .hp = 100'000,
                                               .atk = 100,
                                               .mov = 400'000,
                                               .spd = 1'000'000}});
        // The callback ignores the offer, so no card is taken unless a test takes it.
        run = BattleManager::Begin<NightMode>([](eSelectionKinds) {});
        run->EnterMap(1);
        ASSERT_TRUE(Until(6, Fighting));
        Weaken();
        // Enemy() hands the slot that Next finds straight to At, so a fighting monster must be
        // there before a test body runs.
        ASSERT_TRUE(Until(
            3, [] { return CurrentBattle().combat.field.canFight.Next(0, Battlefield::MonsterSlots) >= 0; }));
    }
    // Round numbers keep the expected changes easy to work out: 30 % of the health is 300, and
    // five times the attack is 500.
    static void Weaken() { CurrentBattle().hero.SetStatus({.attack = 100, .health = 1000}); }
    static NightMode& Night() { return static_cast<NightMode&>(CurrentBattle().Mode()); }
    // Looks the monster up anew at each call, as the first one that can fight. There must be one,
    // since the slot isn't checked here.
    static Monster& Enemy() {
        return CurrentBattle().monsters.At(
            CurrentBattle().combat.field.canFight.Next(0, Battlefield::MonsterSlots));
    }
    static SkillSlots& Slots() { return CurrentBattle().combat.skills.GetNightSlots(); }
    // Takes the first card offered, so a test that needs a certain card loads a table with one
    // card of that kind. A failed assertion leaves this function but not the test that called it.
    static void DealAndTake(NightCards& cards, eSelectionKinds kind) {
        cards.Deal(kind);
        ASSERT_FALSE(cards.Offered().empty());
        cards.TakeCard(0);
    }

    BattleRun<NightMode> run;
};

// Rates are in millionths, so 50'000 stands for 5 %. Each case loads a table with just its own
// card, takes that card twice, and compares the reading with the one from before the first card.
TEST_F(NightCardsTest, EachCardHasItsEffectWhenTakenOnceAndTwice) {
    struct Case {
        eSelection effect;
        int value;
        // The cards are passed in because the number of redraws is read from them; the other
        // readings come from the battle.
        std::function<double(const NightCards&)> read;
        // Both changes count from the same start, so `twice` already contains `once`.
        double once, twice;  // How much the result of `read` changes after one and two such cards.
        double delay = 0;    // Seconds until the card has its effect.
    };
    // The auto in the parameter lets one helper read fields of different types. The inner lambda
    // copies the pointer to the field, because it is called long after this one has returned.
    const auto hero = [](auto FighterStats::* stat) {
        return [stat](const NightCards&) { return double(CurrentBattle().hero.Stats().*stat); };
    };
    const auto monster = [](auto FighterStats::* stat) {
        return [stat](const NightCards&) { return double(Enemy().Stats().*stat); };
    };
    const auto heroHealth = [](const NightCards&) {
        return double(CurrentBattle().hero.HealthPoints().ToInt64());
    };
    // Heal shows a limit: the hero starts at 500 of 1000, the first card adds 300, and the second
    // can add only the missing 200, which makes 500 in all. DmgPer takes 200 of the 1000 each
    // time, so the hero goes from 500 to 300 to 100 and survives both cards.
    std::vector<Case> cases{
        {CrtInc, 50'000, hero(&FighterStats::criticalRate), 50'000, 100'000},
        {CrtDmgInc, 300'000, hero(&FighterStats::criticalDamage), 300'000, 600'000},
        {MovInc, 100'000, hero(&FighterStats::moveSpeed), 100'000, 200'000},
        {PierceInc, 50'000, hero(&FighterStats::pierce), 50'000, 100'000},
        {NormalAtkInc, 200'000, hero(&FighterStats::basicAttackDamageRate), 200'000, 400'000},
        {SkillDmgInc, 200'000, hero(&FighterStats::skillDamage), 200'000, 400'000},
        {NormalAtkTarget, 1, hero(&FighterStats::basicAttackTargets), 1, 2},
        {Heal, 300'000, heroHealth, 300, 500},  // The hero had lost only 500.
        {DmgPer, 200'000, heroHealth, -200, -400},
        {Shield, 300'000, [](const NightCards&) { return CurrentBattle().hero.ShieldCount(); }, 1, 2},
        {ResetCool, 0, [](const NightCards&) { return Slots()[5].IsReady(); }, 1, 1},
        // The second card slows no further.
        {SlowEnemy, 250'000, [](const NightCards&) { return Enemy().GetCrowdControl().SlowFraction(); }, 0.25,
         0.25, 0.1},
        // A missile deals 500 % of the hero's attack, which is 100.
        {Missile, 5'000'000,
         [](const NightCards&) { return 100'000 - double(Enemy().HealthPoints().ToInt64()); }, 500, 1000, 2},
        // The monster's own attack is 100.
        {MonAtkInc, 200'000, [](const NightCards&) { return double(Enemy().Stats().basicAttack.ToInt64()); },
         20, 40},
        {MonDefInc, 300, [](const NightCards&) { return double(Enemy().Stats().defense.ToInt64()); }, 300,
         600},
        {MonMovInc, 100'000, monster(&FighterStats::moveSpeed), 100'000, 200'000},
        {MonSpdInc, 100'000, monster(&FighterStats::attackSpeed), 100'000, 200'000},
        {MonPierceInc, 50'000, monster(&FighterStats::pierce), 50'000, 100'000},
        {addSelectChance, 1, [](const NightCards& cards) { return cards.RemainingRedraws(); }, 1, 2},
        {NormalDoubleTab, 500'000,
         [](const NightCards&) { return CurrentBattle().combat.field.night.thunderRate; }, 500'000,
         1'000'000},
        {TimeStop, 5, [](const NightCards&) { return CurrentBattle().combat.field.night.timeStopped; }, 1, 1,
         0.1},
        {MonDecDmgInc, 100'000, monster(&FighterStats::damageTakenRate), -100'000, -200'000},
        {SpdInc, 100'000, hero(&FighterStats::attackSpeed), 100'000, 200'000},
    };
    // The effects for the slots are computed from that of slot 1, so their enumerators must follow
    // one another in the order of the slots. The lambdas copy `slot`, since they run after the
    // loop is over.
    for (int slot = 0; slot < int(Skills::NightSlotCount); ++slot) {
        cases.push_back({eSelection(int(Slot1CoolDec) + slot), 150'000,
                         [slot](const NightCards&) { return Slots()[size_t(slot)].haste; }, 150'000,
                         300'000});
        cases.push_back({eSelection(int(Slot1DmgInc) + slot), 250'000,
                         [slot](const NightCards&) { return Slots()[size_t(slot)].damageBonusRate; }, 250'000,
                         500'000});
    }

    // This has to read the game's own cards before the loop below replaces the table. As sets,
    // both sides ignore duplicates, and a difference either way fails: an effect without a case,
    // or a case that the game doesn't deal.
    std::set<eSelection> dealt, tested;
    for (const HordeNightSelection& card : DataHandler::night.cards)
        if (card.effect != None) dealt.insert(card.effect);
    for (const Case& testCase : cases) tested.insert(testCase.effect);
    EXPECT_EQ(dealt, tested) << "the cases are exactly the effects that the game deals";

    // A card for a slot shows its effect only once a skill is there, so the slots are filled
    // first. ResetCool reads index 5, which needs the sixth skill.
    for (int skill = 1; skill <= 6; ++skill)
        CurrentBattle().combat.skills.AddNightSkill(GoodsType::ActiveSkill, skill);
    for (const Case& testCase : cases) {
        SCOPED_TRACE(int(testCase.effect));
        // Puts the skills on cooldown; if slot 5 were ready beforehand, ResetCool would change
        // nothing.
        for (size_t slot = 0; slot < Skills::NightSlotCount; ++slot) Slots().Use(slot);
        // Brings the hero back to 1000 health, so that losses from earlier cases don't add up. The
        // next line then takes half of it, which must come second.
        Weaken();
        CurrentBattle().hero.LoseHealth(500'000);
        // With a single card in the table, the deal can't offer another one, and index 0 is the
        // card under test.
        DataHandler::LoadHordeNightSelectionTable(
            {{eSelectionKinds::buff, testCase.effect, testCase.value, 1}});
        // New cards for each case, so that the total at the end counts just the two taken here.
        NightCards cards(Night());
        const double before = testCase.read(cards);
        for (const double change : {testCase.once, testCase.twice}) {
            DealAndTake(cards, eSelectionKinds::buff);
            if (testCase.delay > 0) Step(testCase.delay);
            EXPECT_NEAR(testCase.read(cards) - before, change, 0.001);
        }
        // The total adds up the values of the cards even where the effect itself doesn't grow: two
        // SlowEnemy cards total 500'000, though the monster stays slowed by 0.25.
        EXPECT_EQ(cards.TotalEffect(testCase.effect), 2 * testCase.value);
    }
}

// The first monster gets both effects: its rate falls from 1'000'000 to 900'000, and it is slowed
// by 0.3. A monster that spawns after the cards were taken must have neither.
TEST_F(NightCardsTest, ACardAffectsOnlyTheMonstersOnTheField) {
    DataHandler::LoadHordeNightSelectionTable({{eSelectionKinds::debuff, MonDecDmgInc, 100'000, 1},
                                               {eSelectionKinds::buff, SlowEnemy, 300'000, 1}});
    NightCards cards(Night());
    DealAndTake(cards, eSelectionKinds::debuff);
    DealAndTake(cards, eSelectionKinds::buff);
    const auto values = [](const Monster& monster) {
        return std::pair(monster.Stats().damageTakenRate, monster.GetCrowdControl().SlowFraction());
    };
    EXPECT_EQ(values(Enemy()), std::pair(900'000, 0.3f));
    constexpr SlotRange unusedSlot{150, 1};
    const int slot = CurrentBattle().monsters.Spawn(
        MakeSpawnOrder(DataHandler::GetMonster(1), {.attack = 1, .health = 1}, unusedSlot));
    // A second passes first, so that an effect which is wrongly applied again during the battle
    // would show.
    Step(1);
    EXPECT_EQ(values(CurrentBattle().monsters.At(slot)), std::pair(1'000'000, 0.f));
}

// The haste card comes while slot 0 is still empty. Its value has to be kept and must be there
// when the second card fills the slot with skill 1.
TEST_F(NightCardsTest, ACardForASlotWaitsForItsSkill) {
    DataHandler::LoadHordeNightSelectionTable(
        {{eSelectionKinds::buff, Slot1CoolDec, 150'000, 1}, {eSelectionKinds::ActiveSkill, None, 1, 1}});
    NightCards cards(Night());
    DealAndTake(cards, eSelectionKinds::buff);
    DealAndTake(cards, eSelectionKinds::ActiveSkill);
    EXPECT_EQ(Slots()[0].id, 1);
    EXPECT_EQ(Slots()[0].haste, 150'000);
}

// Only the complete potion counts: 7 levels of 5 % raise the rate from 1'000'000 to 1'350'000.
TEST_F(NightCardsTest, PotionsStrengthenEveryHitOfTheNight) {
    EXPECT_EQ(CurrentBattle().combat.field.night.damageToMonstersRate, 1'000'000);
    cHordeNightEnhance potions(DataHandler::Const->EquipType);
    potions.potion[0] = {0, 1, 8, 21, 38, -1, -1};  // A complete potion of level 7.
    potions.potion[1] = {0, 1, 8, -1, -1, -1, -1};  // This one isn't complete.
    DataHandler::SetPotionState(potions);
    // The potions are set before this night begins, and it replaces the one from SetUp.
    run = BattleManager::Begin<NightMode>([](eSelectionKinds) {});
    run->EnterMap(2);
    ASSERT_TRUE(Until(6, Fighting));
    EXPECT_EQ(CurrentBattle().combat.field.night.damageToMonstersRate, 1'350'000) << "5 % a level";
    // Leaving leads back to the stages, where the bonus must no longer apply.
    run->Leave();
    ASSERT_TRUE(Until(6, Fighting));
    EXPECT_EQ(CurrentBattle().combat.field.night.damageToMonstersRate, 1'000'000);
}

// The card takes 1'000'000 millionths, the hero's whole health, while time stands still for the
// choice.
TEST_F(NightCardsTest, ADeadlyCardEndsTheNightAndTimeGoesOn) {
    DataHandler::LoadHordeNightSelectionTable({{eSelectionKinds::debuff, DmgPer, 1'000'000, 1}});
    DataHandler::LoadHordeNightTable({{1, 1, eSelectionKinds::debuff}});
    NightCards cards(Night());
    Night().OnEnemyDied(Enemy());  // The first kill brings level 1.
    Step();
    ASSERT_EQ(Time::Scale(), 0);
    DealAndTake(cards, eSelectionKinds::debuff);
    // Time must run again although the card killed the hero, because the night still needs some
    // time to end.
    EXPECT_EQ(Time::Scale(), 1);
    ASSERT_TRUE(Until(5, [&] { return run->ResultIfEnded() != nullptr; }));
    EXPECT_FALSE(run->ResultIfEnded()->IsWon());
    // The kill was reported by hand, and the result must include it.
    EXPECT_EQ(run->ResultIfEnded()->kills, 1);
}

// Loads no table of its own, so it deals the game's cards.
TEST_F(NightCardsTest, RedrawsRunOutSkillsAreTakenOnceAndMapsKeepTheirOrder) {
    NightCards cards(Night());
    std::set<int> taken;
    for (int pick = 0; pick < 6; ++pick) {
        cards.Deal(eSelectionKinds::ActiveSkill);
        // A set drops duplicates, so a size of three also proves that the three cards differ.
        const std::set<int> offered(cards.Offered().begin(), cards.Offered().end());
        EXPECT_EQ(offered.size(), 3u);
        for (const int card : offered) EXPECT_FALSE(taken.contains(card));
        // Copied before the card is taken, as it is needed afterwards to look up its skill.
        const int card = cards.Offered()[1];
        taken.insert(card);
        cards.TakeCard(1);
        // Skills fill the slots in the order in which they are taken, and the card's value is the
        // skill's id.
        EXPECT_EQ(Slots()[size_t(pick)].id, DataHandler::GetHordeNightSelection(card).effectValue);
    }
    cards.Deal(eSelectionKinds::Maps);
    // Maps can't be redrawn even though a redraw is left, as the count below shows.
    EXPECT_FALSE(cards.CanRedraw());
    // Index 2 gives map 3, since maps are numbered from 1.
    cards.TakeCard(2);
    EXPECT_EQ(cards.MapNumber(), 3) << "maps lie in their order";

    cards.Deal(eSelectionKinds::Utility);
    ASSERT_EQ(cards.RemainingRedraws(), 1);
    cards.Redraw();
    EXPECT_EQ(cards.Offered().size(), 3u);
    EXPECT_FALSE(cards.CanRedraw());
    // A copy, so that the comparison below isn't between the offer and itself. With no redraws
    // left, Redraw must leave the offer alone.
    const std::vector<int> last = cards.Offered();
    cards.Redraw();
    EXPECT_EQ(cards.Offered(), last);
}

TEST_F(NightCardsTest, AUniqueCardIsTakenOnceAndFewerThanThreeAreDealtIfNoMoreAreLeft) {
    // Cards are known by their place in the table, counted from 1, so the unique card is 1 and the
    // other is 2.
    DataHandler::LoadHordeNightSelectionTable({{.kind = eSelectionKinds::dmgObject,
                                                .effect = NormalDoubleTab,
                                                .effectValue = 1,
                                                .weight = 1'000'000,
                                                .isUnique = true},
                                               {.kind = eSelectionKinds::Utility, .effect = ResetCool}});
    NightCards cards(Night());
    cards.Deal(eSelectionKinds::buff);  // Buffs, utilities and cards that cause damage share one pool.
    EXPECT_EQ(cards.Offered(), (std::vector{1, 2})) << "the card without a weight comes last";
    cards.Redraw();
    EXPECT_EQ(cards.Offered(), (std::vector{1, 2})) << "a redraw may deal the same cards again";
    cards.TakeCard(0);
    // Card 2 isn't unique and comes back after it was taken, while card 1 stays away. The deal
    // asks for dmgObject and still gets a utility card, because they share a pool.
    for (int again = 0; again < 2; ++again) {
        cards.Deal(eSelectionKinds::dmgObject);
        EXPECT_EQ(cards.Offered(), std::vector{2});
        cards.TakeCard(0);
    }
    // The table has no debuffs, and the offer stays empty instead of borrowing from the other
    // pool.
    cards.Deal(eSelectionKinds::debuff);
    EXPECT_TRUE(cards.Offered().empty());
    cards.TakeCard(0);  // Does nothing.
}

}  // namespace
