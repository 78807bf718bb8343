// Skills in the real game: taps cast them, a restart keeps them, a change of stage ends them, and rarer ones
// take the hero further.

#include <cmath>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "battle/hero_stats.h"
#include "combat/fighters/hero.h"
#include "engine/draw/particles.h"
#include "engine/draw/renderer.h"
#include "engine/skeleton/skeleton_view.h"
#include "store/derived/strength.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "tests/app/player_fixture.h"
#include "tests/battle/battle_fixture.h"

using DataHandler::PlayData;

namespace {

// Looks the battle up on each call, so callers get the current one after BeginWith has closed one
// battle and opened another. Don't keep the reference across such a change.
Combat& Fight() {
    return BattleManager::CurrentBattle().combat;
}

const SkillSlots::Slot& Slot(size_t slot) {
    return Fight().skills.SlotsOf(Side::Friendly)[slot];
}

// Fills four slots of a set in order, counting sets from 0, and -1 stands for no skill. Passive
// skills have later slots, which stay as they are.
void Equip(int set, const std::array<int, 4>& ids) {
    for (size_t slot = 0; slot < ids.size(); ++slot) DataHandler::FillSkillSlot(set, int(slot), ids[slot]);
}

using SkillBarTest = PlayerFixture;

TEST_F(SkillBarTest, TapsCastSkillsAndSwitchSetsAndARestartKeepsTheSettings) {
    EnterAs({.rich = true, .stage = 350});
    Equip(0, {1, -1, -1, -1});
    Equip(1, {6, 2, -1, -1});
    Tap("\"sets/skillSet (1)\"");
    Run(0.1);
    EXPECT_EQ(std::tuple(Slot(0).id, Slot(1).id), std::tuple(6, 2));
    // A tenth of a second has passed since the tap, and the label still shows the full 8.
    EXPECT_EQ(Says("skillBar/skill/seconds"), "8") << "skill 6 of the new set begins with its whole cooldown";
    // Waits for both a ready skill and a running fight. Without them, the idle second that follows
    // wouldn't prove that skills wait for a tap while automatic casting is off.
    ASSERT_TRUE(Until([] { return Slot(0).IsReady() && BattleManager::CurrentBattle().flow.IsFighting(); }));
    Run(1);
    EXPECT_EQ(Slot(0).uses, 0);
    EXPECT_FALSE(Seen("skillBar/skill/cooldownShade"));
    // The condition acts as well as checks: each poll taps again while the skill is ready, until
    // one use is counted.
    ASSERT_TRUE(Until([this] {
        if (Slot(0).IsReady()) Do("tap skillBar/skill");  // A change of stage forgets a tap.
        return Slot(0).uses == 1;
    }));
    EXPECT_EQ(Slot(1).uses, 0);

    Tap("skillBar/automatic");
    // Slot 1 hasn't been tapped, so its first use must come from automatic casting.
    EXPECT_TRUE(Until([] { return Slot(1).uses > 0; }));
    ComeBack();
    EXPECT_TRUE(Seen("automatic/on"));
    EXPECT_EQ(Slot(0).id, 6);
    // A cast after the restart shows that automatic casting really runs, not just that its button
    // is lit.
    EXPECT_TRUE(Until([] { return Slot(0).uses > 0; }));
}

class SkillsInBattleTest : public BattleFixture {
protected:
    // Looks for two kinds of traces below the "skills" object: particles that play, and skeletons.
    // The object must exist, because the result of Find is used unchecked.
    static bool AnythingShown() {
        Object* skills = World::Find("skills");
        return std::ranges::any_of(skills->GetAll<Particles>(), &Particles::IsPlaying) ||
               !skills->GetAll<SkeletonView>(false).empty();
    }
    // Begins the first stage with a new hero who has these skills.
    static void BeginWith(const std::array<int, 4>& skills, uint64_t seed = 7) {
        // The order matters: the old battle closes before the new one opens, and skills are set
        // before the first stage begins. ToggleAutomatic flips the setting, so this counts on a
        // new battle starting with it off.
        CloseBattle();
        OpenBattle(SOURCE_FOLDER "/content", "field", seed);
        Equip(0, skills);
        Fight().skills.ToggleAutomatic();
        BattleManager::BeginStages();
    }
    // Returns the stage of the first defeat, as the mean of several games.
    static float FirstDefeatWith(const std::array<int, 4>& skills) {
        // Each set of skills plays the same seeds, 1 to 6, so results can be repeated and
        // compared.
        constexpr int games = 6;
        float sum = 0;
        for (uint64_t seed = 1; seed <= games; ++seed) {
            BeginWith(skills, seed);
            EXPECT_TRUE(Until(900, [] { return PlayData->stageRepeat; }));  // A defeat sets it.
            // The hero fell one stage after the last he cleared: with 104 cleared, the game counts
            // as 105.
            sum += float(PlayData->clearStage + 1);
        }
        return sum / games;
    }
};

TEST_F(SkillsInBattleTest, NothingOutlivesAChangeOfStageOrADefeat) {
    Equip(0, {10, 23, 24, 20});  // Skill 10 summons a fighter.
    Fight().skills.ToggleAutomatic();
    BattleManager::BeginStages();
    // The second round goes on in the same battle, so the skills must also work again after the
    // change of stage.
    for (const bool defeated : {false, true}) {
        // Waits for a summoned fighter, since otherwise there would be nothing that could outlive
        // the stage.
        ASSERT_TRUE(Until(30, [] { return Fighting() && Fight().skills.SummonCount(Side::Friendly) > 0; }));
        EXPECT_TRUE(AnythingShown());
        if (defeated)
            Fight().hero.Die();
        else
            BattleManager::GoToStage(1, 2);
        Step(2.6);
        EXPECT_FALSE(AnythingShown()) << (defeated ? "after a defeat" : "after a change of stage");
    }
}

TEST_F(SkillsInBattleTest, FourSkillsOfLowRarityHelpAndAreAsGoodAsOneOfTheRarest) {
    const float withFour = FirstDefeatWith({1, 2, 4, 5});
    EXPECT_GE(withFour, FirstDefeatWith({-1, -1, -1, -1}) + 2);
    constexpr float luck = 0.5f;  // Stages by which the mean of a few games varies.
    // If four common skills reach 108 on average, one of these may reach 108.5 at most.
    for (int rare : {23, 24}) EXPECT_LE(FirstDefeatWith({rare, -1, -1, -1}), withFour + luck) << rare;
}

// The hero's skills do most of the damage, as in a player's second week. He gets less power after a win and
// more after a defeat, so that it stays near what he needs.
TEST_F(SkillsInBattleTest, ARarePassiveSkillLowersThePowerThatAHeroNeeds) {
    constexpr int rare = 5, stage = 710, games = 200, ignoredGames = 20;
    // A win divides the power by 1.08 and a defeat multiplies it by 1.08, so one of each cancel
    // out. The power settles where the hero wins about half of his games.
    constexpr double step = 1.08;
    for (auto& [id, skill] : DataHandler::skills.actives) skill.level = 80;
    for (auto& [id, skill] : DataHandler::skills.passives) skill.level = 15;
    Fight().skills.ToggleAutomatic();
    // Returns the power around which wins and defeats balance with this passive skill, where -1
    // means none.
    const auto needed = [&](int passive) {
        PlayData->skillPresets[0] = {11, 13, 16, 18, passive, -1};
        // Starts at twice the suggested power. Nine wins in a row halve it, as 1.08 to the ninth
        // is about 2, so the 20 ignored games leave room to come down.
        double power = DataHandler::GetSuggestedStagePower(DataHandler::GetArea(stage)).ToDouble() * 2,
               sum = 0;
        for (int game = 0; game < games; ++game) {
            // Puts the progress back before each game, because the last one moved the stage
            // forward or back.
            PlayData->curStage = stage;
            PlayData->clearStage = stage - 1;
            PlayData->stageRepeat = false;
            // The preset was written straight into the store, so the battle has to load it.
            Fight().skills.LoadPreset();
            BattleManager::BeginStages();
            EXPECT_TRUE(Until(6, Fighting));
            Fight().skills.Step(20);  // The skills are ready, as after many stages.
            BaseStats stats = CalculateHeroStats();
            // Battle power is five times the attack, plus the health.
            stats.attack = BigInt(power / 11);
            // With a power of 1100, attack is 100 and health 600, and 5 * 100 + 600 gives 1100
            // again.
            stats.health = BigInt(power * 6 / 11);
            stats.criticalRate = 600'000;
            stats.criticalDamage = 3'000'000;
            stats.basicAttackBonus = 700'000;
            CurrentBattle().hero.SetStatus(stats);
            EXPECT_TRUE(Until(100, [=] { return PlayData->curStage != stage; }));
            // A win leads past stage 710 and a defeat back before it. A game that runs out of time
            // fails the check above and counts as a defeat here.
            power *= PlayData->curStage > stage ? 1 / step : step;
            // Power changes by factors, so the mean is taken of its logarithms. A plain mean would
            // lean towards the high values.
            if (game >= ignoredGames) sum += std::log(power);
        }
        return std::exp(sum / (games - ignoredGames));
    };
    const double without = needed(-1);
    for (const auto& [id, passive] : DataHandler::GetSkillPassives())
        if (passive.rarity >= rare) {
            EXPECT_LT(needed(id), without) << id;
        }
}

TEST_F(SkillsInBattleTest, ARareSkillTakesAHeroClearlyFurtherThanACommonOne) {
    constexpr int Common = 1, Rare = 5;
    constexpr float clearlyFurther = 0.4f;  // Stages.
    float furthestCommon = 0;
    std::map<int, float> rare;
    // Relies on the ids running from 1 to the size without a gap. Rarities between the two limits
    // aren't played.
    for (int id = 1; id <= DataHandler::GetSkillActives().Size(); ++id) {
        const int rarity = DataHandler::GetSkillActive(id)->rarity;
        if (rarity >= Rare) rare[id] = FirstDefeatWith({id, -1, -1, -1});
        if (rarity == Common) furthestCommon = std::max(furthestCommon, FirstDefeatWith({id, -1, -1, -1}));
    }
    // Each result is a sum of six stages divided by 6, so a lead above 0.4 means at least 0.5, or
    // three stages more over the six games.
    for (const auto& [id, defeat] : rare) EXPECT_GT(defeat, furthestCommon + clearlyFurther) << id;
}

TEST_F(SkillsInBattleTest, DrawingDoesntChangeTheFight) {
    // Plays the same seed with or without drawing and returns all that the two runs must share.
    const auto play = [](bool drawn) {
        BeginWith({10, 16, 19, 24});  // Skills 10 and 24 choose random positions.
        Fight().showsSkillEffects = Fight().numbers.enabled = drawn;
        std::vector<float> path;
        for (int frame = 0; frame < 30 * 60; ++frame) {
            Step();
            if (drawn && frame % 10 == 0) Renderer::BuildFrame();
            path.insert(path.end(), {Fight().hero.Position().x, Fight().hero.HealthFraction()});
        }
        // Skill 24 must have been cast, or its random positions wouldn't be covered.
        EXPECT_GT(Slot(3).uses, 0);
        // One more random number shows whether both runs drew equally many. Drawing that used up
        // the game's random numbers would shift it, even if the hero's path stayed the same.
        return std::pair(path, GameRandom().Int(0, 1'000'000));
    };
    EXPECT_TRUE(play(true) == play(false));
}

}  // namespace
