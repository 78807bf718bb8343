// Speech bubbles in a fight can be read, and point at their speakers.

#include <cmath>
#include <set>

#include "battle/field/battle_camera.h"
#include "battle/hud/talk_box.h"
#include "core/localization_text.h"
#include "engine/audio/audio.h"
#include "engine/draw/camera.h"
#include "session/language.h"
#include "tests/battle/battle_fixture.h"
#include "tests/battle/rects.h"
#include "tests/battle/samples.h"

namespace {

class SpeechTest : public BattleFixture {
protected:
    std::string Scene() const override { return "game"; }

    static void EnterStage() {
        BattleManager::GoToStage(1, 5);
        ASSERT_TRUE(Until(6, [] { return Fighting() && CurrentBattle().hero.CanFight(); }));
    }
    static std::vector<Object*> Bubbles() {
        std::vector<Object*> shown;
        for (TalkBox* bubble : World::SceneRoot()->GetAll<TalkBox>())
            if (bubble->IsOn()) shown.push_back(bubble->object);
        return shown;
    }
    static std::string TextOfLine(Speech::Line line) {
        return LocalizationText::GetText("talkbox0" + std::to_string(line));
    }
    static std::string Said() { return Bubbles().size() == 1 ? TextOf(Bubbles()[0]) : ""; }
    // Returns the offset from a position on the field to the tail of the first bubble, in units.
    static Vec2 TailFrom(Vec2 position) {
        const Camera& camera = *Camera::Main();
        const float unit = camera.ToScreen({1, 0}).x - camera.ToScreen({0, 0}).x;
        return (Bubbles().at(0)->WorldPosition().XY() - camera.ToScreen(position)) * (1 / unit);
    }
    static Vec2 Bone(const char* name) {
        SkeletonView& figure = CurrentBattle().hero.Skeleton();
        return figure.BonePosition(figure.Data()->FindBone(name));
    }
};

TEST_F(SpeechTest, AFallenHeroLiesOnHisShadowUnderHisLastWords) {
    for (const bool facesRight : {true, false}) {
        EnterStage();
        Hero& hero = CurrentBattle().hero;
        hero.SetStatus({.health = 100});
        hero.Steer({facesRight ? 1.f : -1.f, 0});
        hero.LoseHealth(FullRate);
        for (int frame = 0; frame < 55; ++frame) {  // After a second, the black screen hides him.
            Step();
            ASSERT_EQ(Said(), TextOfLine(Speech::Defeat));
            const Vec2 tail = TailFrom(Bone("helmet"));
            EXPECT_LT(std::abs(tail.x), 0.2f) << "frame " << frame;
            EXPECT_TRUE(tail.y > 0.6f && tail.y < 1.2f) << "frame " << frame;
        }
        const float shadow = hero.Position().x;
        EXPECT_LT((Bone("helmet").x - shadow) * (Bone("legFront").x - shadow), 0)
            << "his head and his feet are on the same side of the shadow's middle";
    }
}

TEST_F(SpeechTest, TheHerosBubbleCoversNeitherHisHealthBarNorHisTarget) {
    EnterStage();
    Hero& hero = CurrentBattle().hero;
    for (const bool facesRight : {true, false}) {
        hero.Steer({facesRight ? 1.f : -1.f, 0});
        hero.TakeHit({1});
        CurrentBattle().hud.speech.Say(Speech::Skill);
        Step();
        const Rect bubble = Bubbles().at(0)->WorldRect();
        EXPECT_FALSE(
            Overlap(bubble, World::Find("hpbar" + std::to_string(Battlefield::HeroSlot))->WorldRect()));
        EXPECT_EQ(bubble.Center().x < Camera::Main()->ToScreen(hero.Position()).x, facesRight);
    }
    CurrentBattle().flow.Win();
    EXPECT_TRUE(Bubbles().empty()) << "a bubble is still where the reward window appears";
}

TEST_F(SpeechTest, TheHeroSpeaksAloudAndInTheChosenLanguage) {
    EnterStage();
    ASSERT_TRUE(
        LocalizationText::CreateContent("<?xml version='1.0'?><Texts><All><TextKey name='talkbox02'><EN>Take "
                                        "this!</EN><KO>받아라!</KO></TextKey></All></Texts>"));
    Language::Apply(eLanguage::Korean);
    CurrentBattle().hud.speech.Say(Speech::Skill);
    Step();
    EXPECT_EQ(Said(), "받아라!");
    const auto isVoice = [](const AudioSource* source) {
        return source->IsPlaying() && source->group == "Voice";
    };
    EXPECT_EQ(std::ranges::count_if(World::SceneRoot()->GetAll<AudioSource>(), isVoice), 1);
    Language::Apply(eLanguage::English);
}

TEST_F(SpeechTest, AHeroWhoWinsADuelHasHisBubbleOverHisHead) {
    const auto run = BattleManager::Begin<DuelMode>(Samples::Opponent());
    ASSERT_TRUE(Until(6, Fighting));
    CurrentBattle().combat.opponent.LoseHealth(FullRate);
    Step();
    EXPECT_EQ(Said(), TextOfLine(Speech::Victory));
    EXPECT_LT(std::abs(TailFrom(CurrentBattle().hero.Position().XY()).x), 0.1f);
}

TEST_F(SpeechTest, TheHeroSaysNothingBeforeHeIsNearlyFullSize) {
    CurrentBattle().hud.speech.QueueChatter();
    BattleManager::GoToStage(1, 5);
    ASSERT_TRUE(Until(6, [] { return !Bubbles().empty(); }));
    EXPECT_GT(CurrentBattle().hero.object->Scale().y, FighterScale * 0.75f);
}

TEST_F(SpeechTest, BubblesInTheArcadeNeitherOverlapNorRepeatEachOther) {
    for (const char* language : {"JA", "EN"}) {
        for (int zoom = 0; zoom < 3; ++zoom) {
            SCOPED_TRACE(std::string(language) + ", zoom " + std::to_string(zoom));
            LocalizationText::SetLanguage(language);
            DataHandler::LoadArcade(Samples::Season());
            const auto run = BattleManager::Begin<ArcadeMode>();
            ASSERT_TRUE(Until(7, Fighting));
            ASSERT_EQ(BattleCamera::SelectZoom(zoom), zoom);
            Monster& boss = CurrentBattle().monsters.At(BossSlot.first);
            std::set<std::string> heard;
            size_t maxBubbles = 0;
            for (int i = 0; i < 1200; ++i) {
                boss.TakeHit({1});
                if (i % 100 == 0) CurrentBattle().hud.speech.Say(Speech::Skill);
                // The hero moves from the boss's left side to its right.
                if (i == 600) CurrentBattle().hero.SetPosition({4, 2.1f});
                Step();
                std::set<std::string> said;
                const std::vector<Object*> bubbles = Bubbles();
                for (Object* bubble : bubbles) {
                    EXPECT_TRUE(said.insert(TextOf(bubble)).second) << "two bubbles with the same text";
                    for (Object* other : bubbles)
                        ASSERT_TRUE(bubble == other || !Overlap(bubble->WorldRect(), other->WorldRect()));
                    EXPECT_LT(bubble->WorldRect().Top(), BattleCamera::FreeView().Top());
                }
                heard.merge(said);
                maxBubbles = std::max(maxBubbles, bubbles.size());
            }
            EXPECT_EQ(heard.size(), 5u);  // The boss's four taunts, and what the hero says with a skill.
            EXPECT_GE(maxBubbles, 3u);
            run->Leave();
        }
    }
}

}  // namespace
