// Passive skills: the game's eighteen against what their descriptions promise, and the rules by which the
// rows of their table work.

#include <map>

#include "core/localization_text.h"
#include "data/records/goods.h"
#include "data/records/pvp.h"
#include "engine/base/files.h"
#include "store/derived/texts.h"
#include "tests/combat/fight_fixture.h"

namespace {

using enum eEffectType;
using Effect = ePassiveEffect;
using Trigger = ePassiveType;
using Event = PassiveEvent;
using Stats = std::map<eEffectType, int64_t>;

// Tests passive skills from two sides. The table of promises compares the game's own skills with
// their texts, their bonuses and the events they react to, and later tests drive single rules,
// some with rows made up through AddPassive. Begin equips one skill and starts a new battle, so
// that counters and health start afresh. A test then sends events through Fire, or lets real hits
// and attacks happen, and reads the bonuses, the gauge or the lost health. Rates are in
// millionths, so one percent is 10'000.
constexpr int Percent = 10'000;
constexpr int First = 4, Second = 9;  // The awakening levels that add an effect.
// Level 11 is ten steps above the first. Skill 17, for example, starts with 100 % and gains 4 % a
// level, which makes the 140 % in its text.
constexpr int Level = 11;

class PassivesTest : public FightFixture {
protected:
    // Begins a battle with this skill alone and full health.
    void Begin(int id, int awakening = 1) {
        // The skill has to be in place before SetStatus, so that the hero's stats are built with
        // its bonuses. Enter then starts the battle, and Arrive lets 1.2 seconds of it pass, which
        // tests with a clock have to add.
        hero->passives.Equip({PassiveSkill{id, Level, awakening}});
        hero->SetStatus(IdleStats(1000));
        hero->Enter({});
        Arrive();
    }
    Stats Bonuses() const {
        Stats stats;
        // Walks through the effect types by their numbers, up to and including SkillCrt. Sums of
        // zero are left out, so the result can be compared with a table that lists just the
        // bonuses a skill gives.
        for (int type = 0; type <= int(SkillCrt); ++type)
            if (const int64_t sum = hero->passives.TotalBonus(eEffectType(type)))
                stats[eEffectType(type)] = sum;
        return stats;
    }
    // Tells the passives of an event without letting it happen. Counters can be filled this way
    // without damage, attacks or time getting in between.
    void Fire(Event event, int times = 1) {
        for (int i = 0; i < times; ++i) hero->passives.Notify(event);
    }
    // At returns null for an empty slot, so the slot asked for must hold a skill.
    const PassiveGauge& Gauge(size_t slot = 0) const { return hero->passives.At(slot)->Gauge(); }

    static void LoadTexts() {
        std::string texts;
        Files::Read(SOURCE_FOLDER "/content/text/skills.xml", texts);
        // Cuts off what stands before the first Texts element and wraps the rest in a new File
        // element. If there is no such element, substr throws and the test fails.
        LocalizationText::CreateContent("<?xml version=\"1.0\"?><File>" + texts.substr(texts.find("<Texts")) +
                                        "</File>");
    }
    static std::string Description(int id) {
        LoadTexts();
        // The text is asked for by id alone, so the level it should describe has to be put into
        // the store's record first.
        DataHandler::skills.passives[id].have = true;
        DataHandler::skills.passives[id].level = Level;
        return FormatString::TextPassiveEffect(id);
    }
};

// What each skill's description promises at level 11.
const struct Promise {
    int id;
    const char* printed;        // A part of its description.
    Stats plain, awakened;      // Bonuses at the start of a battle, without and with both awakenings.
    std::vector<Event> events;  // The events to which it reacts.
} promises[] = {
    {1, "Every 5 normal attacks, strike once more with 70%", {}, {}, {Event::BasicAttack}},
    {2,
     "Every 8 normal attacks, lightning hits your target for 150%",
     {{NormalAtk, 5 * Percent}},
     {{NormalAtk, 5 * Percent}},
     {Event::BasicAttack}},
    {3, "25% faster for 4s every 8s", {{Spd, 25 * Percent}}, {{Spd, 25 * Percent}, {NormalAtkTarget, 3}}},
    {4,
     "Experience +15%, gold +15%, move speed +12%",
     {{ExpDropRate, 15 * Percent}, {GoldDropRate, 15 * Percent}, {Mov, 12 * Percent}},
     {{ExpDropRate, 15 * Percent},
      {GoldDropRate, 15 * Percent},
      {Mov, 12 * Percent},
      {DgBonus, 30 * Percent},
      {DgGoldBonus, 30 * Percent},
      {DgReinStoneBonus, 30 * Percent},
      {DgPetBonus, 30 * Percent},
      {DgAwakenStoneBonus, 30 * Percent}}},
    {5,
     "below 40% health, a shield worth 40% of your health holds for 8s",
     {},
     {{DmgDec, 5 * Percent}},
     {Event::HealthChange}},
    {6,
     "Skill damage +15%",
     {{SkillDamage, 15 * Percent}},
     {{SkillDamage, 30 * Percent}, {CrtRate, 4 * Percent}}},
    {7,
     "4 enemies instead of 3",
     {{NormalAtkTarget, 1}, {NormalAtk, 5 * Percent}},
     {{NormalAtkTarget, 1}, {NormalAtk, 25 * Percent}, {AtkRange, 20 * Percent}}},
    {8, "Attack speed +14%", {{Spd, 14 * Percent}}, {{Spd, 14 * Percent}, {AtkLimit, 1}, {NormalAtkAdd, 1}}},
    {9,
     "Summons +1. Summon damage +25%",
     {{summonAdd, 1}, {SummonDmg, 25 * Percent}},
     {{summonAdd, 1}, {SummonDmg, 25 * Percent}, {SummonCrtRate, 10 * Percent}},
     {Event::SummonChange}},
    {10,
     "Attack +15%. Below 50% health",
     {{AtkBase, 15 * Percent}},
     {{AtkBase, 15 * Percent}},
     {Event::HealthChange}},
    {11,
     "below 40% health, heal 5% instantly and each second for 5s",
     {{DmgDec, Percent}},
     {{DmgDec, Percent}},
     {Event::HealthChange}},
    {12,
     "Attack +35%, but you take 20% more",
     {{AtkBase, 35 * Percent}, {DmgDec, -20 * Percent}},
     {{AtkBase, 50 * Percent}}},
    {13,
     "chance +8%, critical damage +140%, but you take 20% more",
     {{CrtRate, 8 * Percent}, {CrtDam, 140 * Percent}, {DmgDec, -20 * Percent}},
     {{CrtRate, 13 * Percent}, {CrtDam, 140 * Percent}}},
    {14,
     "After taking 30 hits, your next blow strikes again with 600%",
     {},
     {},
     {Event::Hit, Event::BasicAttack}},
    {15,
     "Normal attack damage +210%",
     {{NormalAtk, 210 * Percent}},
     {{NormalAtk, 210 * Percent}, {AtkLimit, 1}},
     {Event::BasicAttack}},
    {16,
     "Every 5 skills, lightning strikes around you for 2,000%",
     {{SkillDamage, 30 * Percent}},
     {{SkillDamage, 45 * Percent}},
     {Event::SkillCast}},
    {17,
     "Critical damage +140%",
     {{CrtDam, 140 * Percent}},
     {{CrtDam, 140 * Percent}, {CrtRate, 8 * Percent}}},
    {18,
     "Attack speed +30% and normal attack damage +530%, but skill damage −20%, and you take 20% more damage",
     {{DmgDec, -20 * Percent}, {SkillDamage, -20 * Percent}, {Spd, 30 * Percent}, {NormalAtk, 530 * Percent}},
     {{DmgDec, -20 * Percent},
      {SkillDamage, -20 * Percent},
      {Spd, 30 * Percent},
      {NormalAtk, 530 * Percent},
      {NormalAtkTarget, 2}},
     {Event::BasicAttack}},
};

TEST_F(PassivesTest, EachGivesWhatItsTextPromisesAndIgnoresOtherEvents) {
    // A skill that is added to the game without a row in the table fails here instead of going
    // untested.
    ASSERT_EQ(std::ssize(promises), DataHandler::GetSkillPassives().Size());
    const Monster& monster = AddMonster(0, {2, 0});
    for (const Promise& promise : promises) {
        SCOPED_TRACE(promise.id);
        const std::string description = Description(promise.id);
        EXPECT_NE(description.find(promise.printed), std::string::npos) << description;
        Begin(promise.id);
        EXPECT_EQ(Bonuses(), promise.plain);
        // Level 9 lies beyond both awakening levels, so the effects of the first one are included
        // too.
        Begin(promise.id, Second);
        EXPECT_EQ(Bonuses(), promise.awakened);

        // The start of a battle may already have activated the skill, so the check below compares
        // with this count and not with zero.
        const int activations = Gauge().activations;
        const auto reactsTo = [&](Event event) { return std::ranges::count(promise.events, event) > 0; };
        // Skills that react to low health do so at 50 % at the earliest.
        hero->LoseHealth(reactsTo(Event::HealthChange) ? 490'000 : 900'000);
        // Read after the loss, so that a later heal, or damage to the hero, would show as a
        // difference.
        const BigInt health = hero->HealthPoints();
        // Forty events are more than the 30 hits that skill 14 needs, so a skill that wrongly
        // counted one of them would have gone off.
        for (int event = int(Event::BasicAttack); event < int(Event::Count); ++event)
            if (!reactsTo(Event(event))) Fire(Event(event), 40);
        // Delayed strikes get time to land. The battle is 2.7 seconds old after this, so skill 3's
        // four seconds of haste still last and its bonuses match the table.
        Step(1.5);
        EXPECT_EQ(Bonuses(), promise.awakened);
        EXPECT_EQ(Gauge().activations, activations);
        EXPECT_EQ(hero->HealthPoints(), health);
        EXPECT_EQ(hero->ShieldCount(), 0);
        EXPECT_EQ(LostHealth(monster), 0);
    }
}

// The hero really fights. What the monster loses beyond his basic attacks is the passive's damage. Each
// awakening lets skill 1 strike one attack earlier. After its first awakening, skill 2 also strikes with
// every twelfth attack, and after the second one every eighth also brings lightning around the hero, which
// deals 80 %. Skills 14 and 18 count attacks only after an awakening, and then strike with every twentieth
// and every tenth.
TEST_F(PassivesTest, ThoseThatCountAttacksStrikeWithEveryNth) {
    const struct {
        int id, awakening, attacks;
        std::map<int, int> extra;  // Damage by the number of the attack that deals it.
    } cases[] = {{1, 1, 10, {{5, 700}, {10, 700}}},       {1, First, 8, {{4, 700}, {8, 700}}},
                 {1, Second, 6, {{3, 700}, {6, 700}}},    {2, 1, 16, {{8, 1500}, {16, 1500}}},
                 {2, First, 12, {{8, 1500}, {12, 1500}}}, {2, Second, 8, {{8, 1500 + 800}}},
                 {14, First, 20, {{20, 1500}}},           {18, Second, 10, {{10, 1500}}}};
    // The monster is just inside the attacker's range of 3 and doesn't come closer.
    const Monster& monster = AddMonster(0, {2.9f, 0});
    for (const auto& c : cases) {
        Begin(c.id, c.awakening);
        for (int attack = 1; attack <= c.attacks; ++attack) {
            const BigInt before = LostHealth(monster);
            // The hero gets an attacker's stats for one blow and idle ones right after it, so the
            // loop knows the number of the attack it measures. KeepHealth leaves his health as it
            // is.
            hero->SetStatus(AttackerStats(1000), Hero::KeepHealth);
            ASSERT_TRUE(Until(3, [&] { return LostHealth(monster) != before; }));
            hero->SetStatus(IdleStats(1000), Hero::KeepHealth);
            // Keeps the hero from another attack while delayed strikes of the passive land. The
            // hold ends with this round of the loop, so the next attack can begin.
            Hold still = hero->frozen.Acquire();
            Step(1.3);
            // The attack is 1000, and the rate is in millionths.
            const int plain = hero->Stats().basicAttackDamageRate / 1000;
            // Skill 2 raises basic attacks by 5 %, so a plain one costs 1050. The eighth adds
            // lightning for 1500, which makes 2550.
            EXPECT_EQ(LostHealth(monster) - before,
                      plain + (c.extra.contains(attack) ? c.extra.at(attack) : 0))
                << "skill " << c.id << ", awakening level " << c.awakening << ", attack " << attack;
        }
    }
}

TEST_F(PassivesTest, SweetRevengeStrikesBackAfterEnoughHits) {
    const Monster& monster = AddMonster(0, {2, 0});
    for (const auto& [awakening, hits] : {std::pair{1, 30}, {Second, 15}}) {
        Begin(14, awakening);
        // Stops one hit short, so that the gauge can be seen at its highest before the last hit
        // empties it.
        for (int i = 1; i < hits; ++i) hero->TakeHit({1});
        EXPECT_EQ(Gauge().stack, hits - 1);
        hero->TakeHit({1});
        // The full count returns to zero and readies the next blow at the same time.
        EXPECT_EQ(Gauge().stack, 0);
        hero->SetStatus(AttackerStats(1000), Hero::KeepHealth);
        for (const int damage : {7000, 1000}) {  // Only the next attack strikes again, with 600 %.
            const BigInt before = LostHealth(monster);
            // Until stops in the frame of the first loss. The 7000 therefore also shows that the
            // extra 6000 land together with the attack's own 1000.
            ASSERT_TRUE(Until(3, [&] { return LostHealth(monster) != before; }));
            EXPECT_EQ(LostHealth(monster) - before, damage);
        }
    }
}

TEST_F(PassivesTest, SpellEchoStrikesEnemiesNearTheHero) {
    const Monster &left = AddMonster(0, {-3, 0}), &below = AddMonster(1, {0, -3}),
                  &far = AddMonster(2, {9, 0});
    Begin(16);
    // Four skills are one too few, so the first check proves that nothing strikes early.
    Fire(Event::SkillCast, 4);
    Step(0.2);
    EXPECT_EQ(LostHealth(left), 0);
    Fire(Event::SkillCast);
    Step(0.2);
    // 2,000 % of the hero's attack of 1000.
    EXPECT_EQ(LostHealth(left), 20'000);
    EXPECT_EQ(LostHealth(below), 20'000);
    EXPECT_EQ(LostHealth(far), 0);

    // With the second awakening, lightning also hits the hero's target after every third skill.
    const Monster& target = AddMonster(3, {0.5f, 0});
    Begin(16, Second);
    // Three casts are short of the five that the plain skill needs. The target was added after the
    // first lightning, so its loss comes from here alone.
    Fire(Event::SkillCast, 3);
    Step(0.2);
    EXPECT_EQ(LostHealth(target), 20'000);
    LoadTexts();
    EXPECT_NE(FormatString::TextPassiveSkillAwaken(16, 2).find("2,000%"), std::string::npos);
}

TEST_F(PassivesTest, ALaserStrikesEverybodyOnItsLineOnce) {
    // The first two stand on the same diagonal from the hero. The nearer one is about 2.83 units
    // away and so closer than the third at 4, which makes it the target, while the third is off
    // the line.
    const Monster &near = AddMonster(0, {-2, 2}), &behind = AddMonster(1, {-8, 8}),
                  &outside = AddMonster(2, {4, 0});
    Arrive();
    // Two lasers, the second 0.04 seconds later, each with the hero's whole attack of 1000.
    hero->LaunchStrike(Effect::LaserTarget, Million);
    hero->LaunchStrike(Effect::LaserTarget, Million, 1, 0.04f);
    Step(1);
    // Two lasers of 1000 each. More would mean that a laser hit the same monster again while it
    // was crossing it.
    EXPECT_EQ(LostHealth(near), 2000);
    EXPECT_EQ(LostHealth(behind), 2000);
    EXPECT_EQ(LostHealth(outside), 0);
}

TEST_F(PassivesTest, HeavyHitterGrowsUntilTheBattleEnds) {
    Begin(15, First);
    // 29 attacks hold two full tens, so the bonus is 210 + 2 x 2 = 214 %. The other nine remain in
    // the count.
    Fire(Event::BasicAttack, 29);
    EXPECT_EQ(hero->passives.TotalBonus(NormalAtk), 214 * Percent);  // 2 % more for each ten attacks.
    hero->Enter({});
    Arrive();
    // Nine attacks are too few for a new ten. If the old nine had survived the new battle, they
    // would fill one and give 212 %, and if the growth had survived, it would still be 214 %.
    Fire(Event::BasicAttack, 9);
    EXPECT_EQ(hero->passives.TotalBonus(NormalAtk), 210 * Percent);
}

TEST_F(PassivesTest, SecondWindWorksForAMinute) {
    Begin(3);  // The battle has lasted 1.2 seconds after this.
    // The passive begins to work every 8 seconds, for the last time after 56.
    for (int second = 1; second < 75; ++second) {
        // At this check the battle is 0.2 seconds older than the number, which keeps clear of the
        // moments of change. The haste covers the first four seconds of each eight, so it last
        // shows at 59, and at 64 it would return if it had no end.
        EXPECT_EQ(hero->passives.TotalBonus(Spd) > 0, second < 64 && second % 8 < 4) << second;
        Step(1);
    }
}

TEST_F(PassivesTest, LowHealthBringsAShieldOrAHealOnceABattle) {
    for (const auto& [awakening, seconds] : {std::pair{1, 8}, {Second, 12}}) {
        Begin(5, awakening);
        // Leaves 41 % of the health, just above the threshold. The next 10'000 bring it to exactly
        // 40 %, which is enough for the shield.
        hero->LoseHealth(590'000);
        EXPECT_EQ(hero->ShieldCount(), 0);
        hero->LoseHealth(10'000);
        // Stops 0.2 seconds before the shield ends, so a duration that is too short would be
        // noticed.
        Step(seconds - 0.2);
        EXPECT_EQ(hero->ShieldCount(), 1);
        Step(30);
        // The health is below the threshold again, but the skill has already been used in this
        // battle.
        hero->LoseHealth(10'000);
        EXPECT_EQ(hero->ShieldCount(), 0);
    }
    Begin(5);
    hero->LoseHealth(600'000);
    hero->TakeHit({450'000});
    // The hit of 450'000 exceeds the shield by 50'000, which come off the remaining 400'000.
    EXPECT_EQ(hero->HealthPoints(), 350'000);  // The shield has absorbed 400'000.

    for (const auto& [awakening, seconds] : {std::pair{1, 5}, {First, 7}, {Second, 10}}) {
        Begin(11, awakening);
        hero->LoseHealth(800'000);
        // 200'000 were left, and the instant heal adds 5 % of a million.
        EXPECT_EQ(hero->HealthPoints(), 250'000);
        Step(25);
        // Each second adds another 50'000, so five seconds end at 500'000 and ten at 750'000. The
        // 25 seconds of waiting would reveal a heal that goes on too long.
        EXPECT_EQ(hero->HealthPoints(), 250'000 + seconds * 50'000);
        // Takes away exactly what the seconds have healed. The health is low again, and must stay
        // there because the heal comes once a battle.
        hero->LoseHealth(seconds * 50'000);
        Step(2);
        EXPECT_EQ(hero->HealthPoints(), 250'000);
    }
}

TEST_F(PassivesTest, CorneredFollowsHealthBothWays) {
    for (const auto& [awakening, multiplier] : {std::pair{1, 2}, {First, 3}}) {
        Begin(10, awakening);
        hero->LoseHealth(500'000);
        // The stats are read after a frame, in which the hero takes over the changed bonus.
        Step();
        // Exactly half of the health is enough. The plain 15 % count twice, which gives 1300, or
        // three times after the first awakening, which gives 1450.
        EXPECT_EQ(hero->Stats().basicAttack, 1000 + 150 * multiplier);
        EXPECT_TRUE(hero->passives.Visuals().cornered);
        // One percent more health lifts him above the threshold, and the attack has to fall back
        // to 1150.
        hero->HealByRate(10'000);
        Step();
        EXPECT_EQ(hero->Stats().basicAttack, 1150);
        EXPECT_FALSE(hero->passives.Visuals().cornered);
    }
}

TEST_F(PassivesTest, GoodCompanyHastensWhileASummonIsOut) {
    constexpr int summoningSkill = 10;
    // This much health keeps the monster alive under the attacks of the summons, so they have a
    // target throughout.
    AddMonster(0, {3, 0}, IdleStats(0, BigInt::PowerOfTen(12)));
    DataHandler::AddSkillCount(GoodsType::ActiveSkill, summoningSkill, 1);
    DataHandler::FillSkillSlot(DataHandler::PlayData->usePreset, 0, summoningSkill);
    Begin(9, Second);
    // The skill's other bonuses hold from the start, but the haste has to wait for a summon.
    EXPECT_EQ(hero->passives.TotalBonus(Spd), 0);
    combat->skills.Tap(0);
    ASSERT_TRUE(Until(3, [&] { return hero->passives.TotalBonus(Spd) == 20 * Percent; }));
    // The gauge shows how many summons are out, and not how often the skill has worked.
    EXPECT_EQ(Gauge().stack, combat->skills.SummonCount(Side::Friendly));
    combat->skills.DismissSummons();
    Step(2);
    EXPECT_EQ(hero->passives.TotalBonus(Spd), 0);
}

// Some conditions compare their threshold differently for effects with a duration. An opponent's low health
// starts only such effects.
TEST_F(PassivesTest, ConditionsAreReadAtTheirThresholds) {
    const struct {
        Trigger trigger;
        int threshold;
        PassiveFacts facts;
        bool untimed, timed;  // Whether it is met for an effect without and with a duration.
    } cases[] = {{Trigger::UseSkillCntMore, 3, {.skillsCast = 3}, false, true},
                 {Trigger::UseSkillCntMore, 3, {.skillsCast = 4}, true, true},
                 {Trigger::UseSkillCntLess, 3, {.skillsCast = 3}, false, true},
                 {Trigger::enableShield, 1, {.shields = 1}, true, false},
                 {Trigger::TimeMore, 5, {.seconds = 4}, false, false},
                 {Trigger::TimeMore, 5, {.seconds = 5}, true, true},
                 {Trigger::enableSummon, 1, {.summons = 0}, false, false},
                 {Trigger::enableSummon, 1, {.summons = 1}, true, true},
                 {Trigger::HpLess, 500'000, {.isPlayersHero = false, .healthFraction = 0.1f}, false, true}};
    // Tries each case in both forms. The flag itself is used as the duration, so false gives 0, an
    // effect without one, and true gives 1.
    for (const auto& c : cases)
        for (const bool timed : {false, true})
            EXPECT_EQ(PassiveRules::IsConditionMet(
                          {.passiveType = c.trigger, .typeValue = c.threshold, .duration = timed}, c.facts),
                      timed ? c.timed : c.untimed)
                << int(c.trigger) << " timed " << timed;
}

TEST_F(PassivesTest, MultipliersRaiseOnlyEffectsThatGrowWithTheLevel) {
    Arrive();
    const PassiveEffect attack{.awakenGrade = 1,
                               .passiveEffect = Effect::Atk,
                               .effectValue = 100,
                               .effectValueInc = 10,
                               .duration = -1};
    // This row has no growth per level, so the multiplier must leave its 7 alone.
    const PassiveEffect speed{
        .awakenGrade = 1, .passiveEffect = Effect::AtkSpd, .effectValue = 7, .duration = -1};
    // A permanent multiplier ignores its growth per level and doesn't multiply itself.
    PassiveEffect twice{.awakenGrade = 1,
                        .passiveEffect = Effect::EffectMulti,
                        .effectValue = 2,
                        .effectValueInc = 1,
                        .duration = -1};
    AddPassive(*hero, {twice, attack, speed}, 3);
    EXPECT_EQ(Bonuses(), (Stats{{AtkBase, 240}, {Spd, 7}}));  // 240 is 2 x (100 + 2 x 10).

    // Now the multiplier has a condition. It stands behind the row that it raises and becomes
    // active in the middle of the battle, so a bonus that is already in force has to change.
    twice.passiveType = Trigger::TimeMore;
    twice.typeValue = 3;
    AddPassive(*hero, {attack, twice});
    EXPECT_EQ(hero->passives.SlotBonus(1, AtkBase), 100);
    Step(5);
    EXPECT_EQ(hero->passives.SlotBonus(1, AtkBase), 200);
    // The condition stays met for the rest of the five seconds, but that counts as a single
    // activation.
    EXPECT_EQ(Gauge(1).activations, 1);
}

TEST_F(PassivesTest, ABonusGrowsBeyondTheLimitOfTheStackThatIsShown) {
    Arrive();
    AddPassive(*hero, {{.passiveType = Trigger::HitCount,
                        .typeValue = 1,
                        .passiveEffect = Effect::Def,
                        .effectValue = 5,
                        .stackLimit = 3}});
    for (int i = 0; i < 5; ++i) hero->TakeHit({1});
    EXPECT_EQ(Gauge().stack, 3);
    // Five hits with 5 points each. A bonus tied to the gauge would stop at 15.
    EXPECT_EQ(hero->passives.TotalBonus(DefBase), 25);
}

TEST_F(PassivesTest, TheyFollowTheStoreAndWaitAfterAChange) {
    Arrive();
    DataHandler::AddSkillCount(GoodsType::PassiveSkill, 17, 1);
    // The passive slots come after the active ones in a preset, so this index is the second
    // passive slot and matches slot 1 of the hero's passives.
    constexpr int secondPassiveSlot = int(Skills::ActiveSlotsPerSet) + 1;
    DataHandler::FillSkillSlot(DataHandler::PlayData->usePreset, secondPassiveSlot, 17);
    Step(14.8);  // A new passive skill starts after 15 seconds.
    EXPECT_EQ(hero->passives.TotalBonus(CrtDam), 0);
    Step(0.4);
    // Level 1 gives 100 %, and 0.2 seconds have passed since the wait ended.
    EXPECT_EQ(hero->passives.SlotBonus(1, CrtDam), 100 * Percent);

    DataHandler::AddSkillCount(GoodsType::PassiveSkill, 2, 1);
    // A change to a skill that isn't equipped must not send the equipped one back into its wait.
    DataHandler::SetSkillLevel(GoodsType::PassiveSkill, 2, 3);
    EXPECT_EQ(hero->passives.TotalBonus(CrtDam), 100 * Percent)
        << "another skill's growth doesn't disturb it";
    DataHandler::SetSkillLevel(GoodsType::PassiveSkill, 17, 3);  // To level 3.
    hero->Enter({});                                             // A new battle starts them at once.
    Step(0.1);
    // Two levels above the first add 2 x 4 % to the 100 %.
    EXPECT_EQ(hero->passives.TotalBonus(CrtDam), 108 * Percent);  // 4 % more at each level.
}

TEST_F(PassivesTest, EachSlotAndEachSideCountsForItself) {
    combat->SetRules({.skillsFromCards = true});
    Arrive();
    combat->skills.AddNightSkill(GoodsType::PassiveSkill, 14);
    Fire(Event::Hit, 3);
    // The second copy arrives after three hits and counts from zero, so the two gauges differ by
    // those three. Both stay far below the count that would empty them.
    combat->skills.AddNightSkill(GoodsType::PassiveSkill, 14);
    Fire(Event::Hit, 2);
    EXPECT_EQ(Gauge(0).stack, 5);
    EXPECT_EQ(Gauge(1).stack, 2);

    Hero& opponent = StartDuel({10, 0});
    EXPECT_EQ(hero->passives.At(0), nullptr) << "the night's passive skills are gone";
    // In the preset, -1 leaves a slot empty, and the last two places hold the passive skills 17
    // and 11 with levels 4 and 1.
    combat->skills.LoadOpponent(
        {.passiveLvInc = 2, .skillPreset = {-1, -1, -1, -1, 17, 11}, .skillLv = {0, 0, 0, 0, 4, 1}});
    Arrive();
    // Level 6 is five steps above the first, so 5 x 4 % are added to 100 %.
    EXPECT_EQ(opponent.passives.TotalBonus(CrtDam), 120 * Percent);  // Level 4, and 2 from passiveLvInc.
    hero->LoseHealth(100'000);
    opponent.LoseHealth(700'000);
    // 300'000 are left after the loss, and the instant heal adds 50'000. The hero's health below
    // shows that he gets nothing from it.
    EXPECT_EQ(opponent.HealthPoints(), 350'000) << "his other passive skill heals him";
    EXPECT_EQ(hero->HealthPoints(), 900'000);
}

}  // namespace
