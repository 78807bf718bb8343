// What the player sees and hears of a fight.

#include <set>

#include "assets/sounds.h"
#include "engine/audio/audio.h"
#include "engine/draw/particles.h"
#include "engine/skeleton/skeleton_view.h"
#include "tests/combat/fight_fixture.h"

namespace {

// Plays short fights in the training scene and looks at what they leave for the player: sounds,
// particle effects, the glow and the current clip of a figure. The helpers read the live scene and
// not a record of events, so a check has to come while the sound or effect is still playing. That
// is why the tests advance the loop to a certain moment and look at once. Sounds are matched by
// the address of their clip, which needs Audio::Load to return the same object for the same path.
class FightFeedbackTest : public FightFixture {
protected:
    static std::vector<const AudioClip*> PlayingClips() {
        std::vector<const AudioClip*> clips;
        for (const AudioSource* source : World::SceneRoot()->GetAll<AudioSource>())
            if (source->IsPlaying()) clips.push_back(source->Clip().get());
        return clips;
    }
    // Looks for the sound's first variant only.
    static bool IsHeard(const std::string& sound) {
        return std::ranges::count(PlayingClips(), Audio::Load("sfx/" + sound).get()) > 0;
    }
    static bool ShowsEffect(const Fighter& fighter, const char* effect) {
        return fighter.object->Find(effect)->Get<Particles>()->IsPlaying();
    }
    static std::string Clip(const Fighter& fighter) {
        return fighter.Skeleton().Data()->ClipName(fighter.Skeleton().Clip());
    }
};

TEST_F(FightFeedbackTest, AnAttackIsHeardAndShowsACutTowardsItsTarget) {
    // The monster is about 2.83 units away, just inside the attacker's range of 3, and its single
    // point of health makes the first blow deadly.
    const Monster& monster = AddMonster(0, {-2, 2}, IdleStats(0, 1));
    hero->SetStatus(AttackerStats(1000));
    ASSERT_TRUE(Until(3, [&] { return hero->GetActivity() == Activity::Attack; }));
    EXPECT_TRUE(IsHeard("Slash"));
    // The swing has a sound of its own, but the cut has to wait until the blow lands.
    EXPECT_FALSE(ShowsEffect(*hero, "aim/cut"));

    ASSERT_TRUE(Until(1, [&] { return !monster.CanFight(); }));
    EXPECT_TRUE(IsHeard("Hit"));
    EXPECT_TRUE(IsHeard("Pop"));
    EXPECT_TRUE(ShowsEffect(*hero, "aim/cut"));
    const Matrix& aim = hero->object->Find("aim")->WorldMatrix();
    // Subtracting the transformed origin removes the aim's position and leaves its direction, here
    // about (-0.71, 0.71).
    EXPECT_LT(((aim * Vec2{1, 0} - aim * Vec2{}).Normalized() - Vec2{-1, 1}.Normalized()).Length(), 0.01f);
    EXPECT_GT(monster.Skeleton().glow.a, 1) << "a killed monster flashes white";
    Step(0.1);
    EXPECT_EQ(monster.Skeleton().glow.a, 0);
}

TEST_F(FightFeedbackTest, ManyHitsAtOncePlayOneOfThreeSounds) {
    for (int i = 0; i < 20; ++i) AddMonster(i, {9, 0});
    Arrive();
    std::set<const AudioClip*> variants;
    for (int i = 0; i < 6; ++i) {
        combat->targets.Enemies().ApplyHit({1});
        ASSERT_EQ(PlayingClips().size(), 1u);
        variants.insert(PlayingClips()[0]);
        // The sound must have ended by the next round, or two clips would be counted there.
        Step(0.5);
    }
    // Six independent random picks would miss one of three variants about one time in four, so the
    // choice has to spread them.
    EXPECT_EQ(variants.size(), 3u);

    Sounds::effectsOn = false;
    combat->targets.Enemies().ApplyHit({1});
    // The switch is shared by all tests, so it is turned on again before the check.
    Sounds::effectsOn = true;
    EXPECT_TRUE(PlayingClips().empty());
}

TEST_F(FightFeedbackTest, AShieldIsSeenUntilItBreaks) {
    Arrive();
    hero->AddShield(10, 1000);
    Step();
    EXPECT_TRUE(IsHeard("ShieldUp"));
    Step(3);
    EXPECT_TRUE(ShowsEffect(*hero, "shield"));
    // The shield holds 1000 points, so 4000 are left to wound the hero.
    hero->TakeHit({5000});
    Step();
    EXPECT_TRUE(IsHeard("Wound"));
    EXPECT_FALSE(ShowsEffect(*hero, "shield"));
    EXPECT_TRUE(ShowsEffect(*hero, "shieldBreak"));
}

TEST_F(FightFeedbackTest, ACheerEndsInIdleButAClipFromPlayClipStays) {
    Monster& monster = AddMonster(0, {9, 0});
    Arrive();
    Hold pause = combat->field.pause.Acquire();
    monster.StandStill();
    monster.PlayClip("die", false);
    hero->Cheer();
    EXPECT_EQ(Clip(*hero), "ceremony");
    Step(2);
    EXPECT_EQ(Clip(*hero), "idle");
    EXPECT_EQ(Clip(monster), "die");
}

TEST_F(FightFeedbackTest, TheHeroIsOnGuardUntilAMonsterFromTheSkyWakes) {
    Arrive();
    // A monster that sleeps at first falls from the sky.
    const Monster& monster =
        field->SpawnMonster(0, {.baseStats = IdleStats(), .position = {-9, 0}, .wakeDelay = 3});
    const Object& figure = *monster.Skeleton().object;
    EXPECT_GT(figure.Position().y, 20);
    ASSERT_TRUE(Until(2, [&] { return ShowsEffect(monster, "landing"); }));
    EXPECT_EQ(figure.Position().y, 0);
    EXPECT_TRUE(IsHeard("BossLanding"));
    EXPECT_EQ(Clip(*hero), "guard");
    EXPECT_FALSE(hero->FacesRight());
    Step(2);
    EXPECT_NE(Clip(*hero), "guard");

    // The next monster is removed in mid-air, and one that doesn't fall from the sky uses its slot.
    field->SpawnMonster(0, {.baseStats = IdleStats(), .wakeDelay = 3}).Remove();
    AddMonster(0, {5, 0});
    // The figure belongs to the slot and now serves the new monster. A fall left over from the
    // removed one would show as a height or a landing.
    EXPECT_EQ(figure.Position().y, 0);
    EXPECT_FALSE(Until(2, [&] { return ShowsEffect(monster, "landing"); }));
}

}  // namespace
