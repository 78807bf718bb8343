// What designers can write into a skill's file, even if none of the game's own skills uses it, and what is
// refused.

#include <unistd.h>

#include <filesystem>

#include "combat/skills/cast.h"
#include "engine/base/files.h"
#include "tests/combat/fight_fixture.h"

namespace {

class SkillFilesTest : public FightFixture {
protected:
    void TearDown() override {
        cast.reset();
        sounds.reset();
        FightFixture::TearDown();
        std::filesystem::remove(path);
    }
    void Load(const std::string& text) {
        Files::Write(path, text);
        file = SkillFile::Load(path, error);
    }
    // Casts a made-up skill at a fighter, with both awakenings of the row. If the row has no damage, each hit
    // deals the hero's whole attack.
    void Start(const std::string& attributes, const std::string& body, const Fighter& target,
               dSkillActive row = {}) {
        cast.reset();
        Load("<skill range='8' " + attributes + ">" + body + "</skill>");
        ASSERT_TRUE(file) << error;
        Object& parent = *World::SceneRoot()->AddChild("made up");
        soundPool.emplace(parent, 1);
        sounds.emplace(file->sounds, *soundPool);
        cast.emplace(*combat, Side::Friendly, *file, parent, *sounds);
        if (row.atkValue == 0) row.atkValue = Million;
        cast->Start(SkillPower(row, {.awakening = 9}), 0, target);
    }
    void Play(double seconds) {
        for (int frame = 0; frame < std::lround(seconds * 60); ++frame) {
            cast->Step(1 / 60.f);
            Step();
        }
    }

    const std::string path = testing::TempDir() + std::to_string(getpid()) + "_made_up_skill.xml";
    std::shared_ptr<const SkillFile> file;
    std::string error;
    std::optional<SoundPool> soundPool;
    std::optional<SkillSounds> sounds;
    std::optional<Cast> cast;
};

TEST_F(SkillFilesTest, MistakesAreReportedWithTheirLine) {
    const std::pair<const char*, const char*> mistakes[] = {
        {"<steps><explode/></steps>", "there is no verb explode"},
        {"<steps><strike area='ring'/></steps>", "there is no area ring"},
        {"<steps><strike/></steps>", "<strike> needs the attribute area"},
        {"<steps><aim area='a'/></steps>", "<aim> has no attribute area"},
        {"<steps><aim at='soon'/></steps>", "at=\"soon\" can't be read"},
        {"<steps><aim at='2'/><aim at='1'/></steps>", "it starts earlier than the step above it"},
        {"<steps><aim awakened='3'/></steps>", "awakened lists 0, 1 or 2"},
        {"<steps><shoot/></steps>", "the skill lacks what this step shoots, throws or summons"},
        {"<steps><series><aim/></series></steps>", "the skill needs an interval"},
        {"<steps><aim><aim/></aim></steps>", "it takes no steps inside"},
        {"<steps><buff/></steps>", "<buff> needs the attribute raises"},
        {"<bombs seconds='1' flight='curve'/>", "flight=\"curve\" is none of: straight arc"},
        {"<bombs seconds='1' count='0'/>", "count is 1 to 40"},
        {"<sound name='a' file='Nothing'/>", "there is no sound sfx/Nothing"},
        {"<area name='a' size='1 1'/><area name='a' size='1 1'/>", "the name is taken"},
        {"<picture name='a'><emitter sprite='skills/dot' colour='red'/></picture>",
         "unknown attribute colour"},
        {"<bullets/>", "unexpected element <bullets>"}};
    for (const auto& [body, cause] : mistakes) {
        Load("<skill range='1' lasts='1'>\n\n" + std::string(body) + "\n</skill>");
        EXPECT_FALSE(file) << body;
        EXPECT_NE(error.find("made_up_skill.xml, line 3: " + std::string(cause)), std::string::npos) << error;
    }
    Load("<skill");
    EXPECT_FALSE(file);
}

TEST_F(SkillFilesTest, EachStepHitsTheRightMonsters) {
    struct Case {
        const char* steps;
        // Hits on monsters 1, 3 and 15 units from the hero. The second one is the target.
        std::array<int, 3> hits;
    };
    const Case cases[] = {
        {"<strikeTarget/>", {0, 1, 0}},
        {"<aim/><strikeTarget/>", {1, 0, 0}},  // `aim` makes the nearest monster the target.
        {"<strikeAll/>", {1, 1, 1}},
        {"<strike area='ring'/>", {0, 1, 0}},
        {"<strikeNearest area='near'/>", {1, 0, 0}},
        // A pulse lasts 1 s. An awakening halves its interval of 0.3 s, unless it is `plain`.
        {"<pulse><strike area='near'/></pulse>", {7, 7, 0}},
        {"<pulse plain='true'><strike area='near'/></pulse>", {4, 4, 0}},
        {"<pulse at='1.6'><strike area='near'/></pulse>", {3, 3, 0}},  // The end of the cast cuts it short.
        {"<pulse><strikeOnce area='near'/></pulse>", {1, 1, 0}},
        {"<series><strikeOnce area='near'/><forget/></series>", {3, 3, 0}},
        {"<pulse untilHit='true'><strikeOnce area='near'/><forget/></pulse>", {1, 1, 0}},
        // The target is struck from the second repetition to the last. The other step doesn't run, because
        // the skill has two awakenings.
        {"<series><strikeTarget beat='2 -1'/><strikeAll awakened='0 1'/></series>", {0, 2, 0}},
        {"<series><strikeTarget/><stop beat='2'/></series>", {0, 2, 0}},
        {"<strikeTarget at='2.5'/>", {0, 1, 0}},  // A cast lasts at least until its last step.
        {"<thunder kind='plain'/>", {1, 0, 0}}};  // It strikes where the hero stands.
    for (const auto& [steps, hits] : cases) {
        const Monster* monsters[] = {&AddMonster(0, {1, 0}), &AddMonster(1, {3, 0}), &AddMonster(2, {15, 0})};
        Arrive();
        Start("lasts='2' count='3' interval='0.3' seconds='1'",
              "<area name='near' size='8 8'/><area name='ring' size='8 8' hollow='2'/><steps>" +
                  std::string(steps) + "</steps>",
              *monsters[1], {.awakenType1 = eActiveType::DecAtkInterval, .awakenValue1 = 500'000});
        Play(3);
        for (size_t i = 0; i < 3; ++i)
            EXPECT_EQ(LostHealth(*monsters[i]), 1000 * hits[i]) << steps << ' ' << i;
        EXPECT_FALSE(cast->IsPlaying());
    }
}

TEST_F(SkillFilesTest, AHitHasTheEffectsOfTheSkillsRowAndAwakenings) {
    using enum eActiveType;
    const auto after = [&](double seconds, const dSkillActive& row) -> const Monster& {
        const Monster& monster = AddMonster(0, {2, 0});
        Arrive();
        Start("lasts='1'", "<area name='a' size='8 8'/><steps><strike area='a'/></steps>", monster, row);
        Play(seconds);
        return monster;
    };
    const dSkillActive stun{.debuffType = eSkillDebuff::Stun,
                            .debuffValue = 1'500'000,
                            .awakenType1 = addDebuffValue,
                            .awakenValue1 = 500'000};
    EXPECT_TRUE(after(1.9, stun).GetCrowdControl().IsStunned());
    EXPECT_FALSE(after(2.1, stun).GetCrowdControl().IsStunned());
    EXPECT_EQ(LostHealth(after(4, {.debuffType = eSkillDebuff::DamageSec,
                                   .debuffValue = 250'000,
                                   .debuffTime = 2.7f,
                                   .awakenType1 = decDebuffInterval,
                                   .awakenValue1 = 500'000})),
              1000 + 5 * 250);  // Every half second for 2.7 seconds.
    EXPECT_EQ(LostHealth(after(0, {.debuffTime = 1, .awakenType1 = IncHitDmg, .awakenValue1 = 200'000})),
              1200);
    // The monster stands 2 units from the hero. The push moves it 2 units further, half its force of 4,
    // and the pull three quarters of the way to him.
    EXPECT_FLOAT_EQ(after(1, {.awakenType1 = Push, .awakenValue1 = 4 * Million}).Position().x, 4);
    EXPECT_FLOAT_EQ(after(1, {.awakenType1 = Pull, .awakenValue1 = 750'000}).Position().x, 0.5f);
    // A thunder and a rock strike besides the skill's own hit. The rock stuns.
    const Monster& struckByRock =
        after(0.5, {.awakenType1 = ThunderP, .awakenType2 = StunRock, .awakenValue2 = Million});
    EXPECT_EQ(LostHealth(struckByRock), 3000);
    EXPECT_TRUE(struckByRock.GetCrowdControl().IsStunned());
}

TEST_F(SkillFilesTest, ACastMayShortenItsOwnCooldown) {
    SkillSlots& slots = combat->skills.SlotsOf(Side::Friendly);
    slots.Equip(0, 30, 10);
    Start("lasts='1'", "<steps><aim/></steps>", *hero,
          {.id = 30, .coolTime = 10, .awakenType1 = eActiveType::decCooltimePer30, .awakenValue1 = Million});
    EXPECT_FLOAT_EQ(slots[0].remaining, 10 * 0.7f);  // The awakening takes 30 % off, with a chance of 100 %.
}

TEST_F(SkillFilesTest, BuffsOfTheCasterEndWithTheCast) {
    const Monster& monster = AddMonster(0, {2, 0});
    Arrive();
    hero->LoseHealth(500'000);
    for (const bool stopped : {false, true}) {
        Start(
            "lasts='1'",
            "<steps><buff raises='attack'/><buff raises='extraAttacks'/><hold/><heal rate='100000'/></steps>",
            monster, {.awakenType1 = eActiveType::incCrt, .awakenValue1 = 70});
        Play(0.5);
        const FighterStats& stats = hero->Stats();
        EXPECT_EQ(std::tuple(stats.basicAttack.ToInt(), stats.extraAttacks, stats.criticalRate),
                  std::tuple(2000, 1, 70));
        EXPECT_TRUE(hero->frozen.IsHeld());
        stopped ? cast->Stop() : Play(0.6);
        EXPECT_EQ(std::tuple(stats.basicAttack.ToInt(), stats.extraAttacks, stats.criticalRate),
                  std::tuple(1000, 0, 0));
        EXPECT_FALSE(hero->frozen.IsHeld());
    }
    EXPECT_FLOAT_EQ(hero->HealthFraction(), 0.7f) << "half, and a tenth from each of the two casts";
}

TEST_F(SkillFilesTest, ShotsFanOutAndBombsHopFromMonsterToMonster) {
    const Monster &ahead = AddMonster(0, {-5, 0}), &below = AddMonster(1, {0, -5}),
                  &above = AddMonster(2, {0, 9});
    Arrive();
    Start("lasts='2' count='2' interval='0.1'",
          "<shots count='2' flight='ahead' fan='90' size='1 1' speed='20' "
          "seconds='1'/><steps><series><shoot/></series></steps>",
          ahead);
    Play(2);
    EXPECT_EQ(std::tuple(LostHealth(ahead), LostHealth(below), LostHealth(above)), std::tuple(1000, 1000, 0))
        << "the second shot flies 90 degrees lower than the first";

    const std::string hoppingBomb = "<bombs flight='hops' hops='3' seconds='0.1'/><steps><throw/></steps>";
    // With one more hop, the bomb hits each of the two monsters twice.
    Start("lasts='2'", hoppingBomb, ahead, {.awakenType1 = eActiveType::AddTarget, .awakenValue1 = 1});
    Play(2);
    EXPECT_EQ(std::tuple(LostHealth(ahead), LostHealth(below), LostHealth(above)), std::tuple(3000, 3000, 0));
    AddMonster(0, {-13, 9});
    Arrive();
    Start("lasts='2'", hoppingBomb, above);
    Play(2);
    EXPECT_EQ(field->events.damageDealt, 7000)
        << "only one more hit, because no other monster is near enough";
}

TEST_F(SkillFilesTest, CastsThatFollowATargetGoOnToTheNextWhenItDies) {
    struct Case {
        const char *attributes, *body;
        // Hits on the target, which dies at once, on the monster nearest to it, which moves 2 units, and on a
        // distant one.
        std::array<int, 3> hits;
    };
    const Case cases[] = {{"",
                           "<bombs flight='arc' seconds='0.5'><landed><strike "
                           "area='a'/></landed></bombs><steps><throw/></steps>",
                           {0, 0, 0}},
                          {"",
                           "<bombs flight='arc' seconds='0.5' seeks='true'><landed><strike "
                           "area='a'/></landed></bombs><steps><throw/></steps>",
                           {0, 1, 0}},
                          {"place='target' follows='target'",
                           "<steps><aim at='0.3'/><strike at='0.5' area='a'/></steps>",
                           {0, 1, 0}},
                          {"place='target' follows='target' speed='4'",
                           "<steps><aim at='0.3'/><strike at='0.5' area='a'/></steps>",
                           {0, 0, 0}},  // At 4 units a second, the cast is still on its way.
                          {"follows='target' speed='4'",
                           "<steps><aim at='0.1'/><strike at='1.4' area='a'/></steps>",
                           {0, 1, 0}}};  // From the hero, it gets there in time.
    for (const auto& [attributes, body, hits] : cases) {
        Monster* monsters[] = {&AddMonster(0, {-4, 0}), &AddMonster(1, {3, 0}), &AddMonster(2, {0, 14})};
        Arrive();
        Start(std::string(attributes) + " lasts='2'", "<area name='a' size='1 1'/>" + std::string(body),
              *monsters[0]);
        monsters[0]->Die();
        Play(0.2);
        monsters[1]->SetPosition({5, 0});
        Play(1.5);
        for (size_t i = 0; i < 3; ++i)
            EXPECT_EQ(LostHealth(*monsters[i]), 1000 * hits[i]) << attributes << body << ' ' << i;
    }
}

TEST_F(SkillFilesTest, EachKindOfSummonedFighterHitsItsOwnTargets) {
    // Each kind of attack, and which of three monsters it hits. They are 15, 15.5 and 16 units from the hero.
    // The summoned fighter stays near him, where its attack "around" hits nobody.
    const std::pair<const char*, std::array<bool, 3>> kinds[] = {
        {"none", {0, 0, 0}},  {"nearest", {1, 0, 0}}, {"farthest", {0, 0, 1}}, {"several", {1, 1, 0}},
        {"crowd", {1, 1, 1}}, {"around", {0, 0, 0}},  {"shots", {1, 1, 1}}};
    for (const auto& [kind, struck] : kinds) {
        const Monster* monsters[] = {&AddMonster(0, {15, 0}), &AddMonster(1, {15.5f, 0}),
                                     &AddMonster(2, {16, 0})};
        Arrive();
        Start("lasts='0'",
              "<shots size='2 2' speed='30' seconds='1'/><steps><summon/></steps><summons attack='" +
                  std::string(kind) +
                  "' figure='summon/jelly' seconds='3' speed='0' range='30' rest='0.5' size='4 4' "
                  "targets='2'/>",
              *monsters[0]);
        Play(3.5);
        for (size_t i = 0; i < 3; ++i) EXPECT_EQ(LostHealth(*monsters[i]) > 0, struck[i]) << kind << ' ' << i;
        EXPECT_FALSE(cast->IsPlaying()) << kind;
    }
}

TEST_F(SkillFilesTest, ASummonedFighterHealsAFractionAndExtraHitsHealAgain) {
    Arrive();
    hero->LoseHealth(900'000);
    const auto healed = [this] {
        const BigInt before = hero->HealthPoints();
        Start("lasts='0'",
              "<steps><summon/></steps><summons attack='heal' figure='summon/jelly' seconds='3' speed='0' "
              "range='30' rest='2' size='4 4'/>",
              AddMonster(0, {15, 0}), {.atkValue = 100'000});
        Play(3.5);
        return ((hero->HealthPoints() - before) * 1'000'000 / hero->Stats().health).ToInt64();
    };
    EXPECT_EQ(healed(), 100'000) << "one attack, because it rests for 2 of its 3 seconds";
    hero->AddBuff(eEffectType::SummonAddSkill, 1);
    EXPECT_EQ(healed(), 200'000);
}

}  // namespace
