// What the hero and the arcade's boss say in a fight.

#include <set>

#include "battle/hud/talk_box.h"
#include "core/localization_text.h"
#include "engine/audio/audio.h"
#include "session/language.h"
#include "tests/battle/battle_fixture.h"
#include "tests/battle/samples.h"

namespace {

// Reads what is said from the bubbles in the scene, so the tests cover the way from a speech event
// to the visible text. Bubbles that exist but are switched off don't count.
class SpeechTest : public BattleFixture {
protected:
    std::string Scene() const override { return "game"; }

    static std::vector<Object*> Bubbles() {
        std::vector<Object*> shown;
        for (TalkBox* bubble : World::SceneRoot()->GetAll<TalkBox>())
            if (bubble->IsOn()) shown.push_back(bubble->object);
        return shown;
    }
    // Returns nothing if several bubbles are open, so a matching text also proves that there is
    // just one.
    static std::string Said() { return Bubbles().size() == 1 ? TextOf(Bubbles()[0]) : ""; }
};

TEST_F(SpeechTest, TheHeroSpeaksAloudAndInTheChosenLanguage) {
    BattleManager::GoToStage(1, 5);
    ASSERT_TRUE(Until(6, [] { return Fighting() && CurrentBattle().hero.CanFight(); }));
    ASSERT_TRUE(
        LocalizationText::CreateContent("<?xml version='1.0'?><Texts><All><TextKey name='talkbox02'><EN>Take "
                                        "this!</EN><KO>받아라!</KO></TextKey></All></Texts>"));
    // The language is chosen before the hero speaks, so the bubble must take the Korean text and
    // not the English one.
    Language::Apply(eLanguage::Korean);
    CurrentBattle().hud.speech.Say(Speech::Skill);
    Step();
    EXPECT_EQ(Said(), "받아라!");
    const auto isVoice = [](const AudioSource* source) {
        return source->IsPlaying() && source->group == "Voice";
    };
    EXPECT_EQ(std::ranges::count_if(World::SceneRoot()->GetAll<AudioSource>(), isVoice), 1);
    Language::Apply(eLanguage::English);
    Step(2);
    EXPECT_TRUE(Bubbles().empty());
}

TEST_F(SpeechTest, SmallTalkComesWhenTheFightBegins) {
    CurrentBattle().hud.speech.QueueChatter();
    BattleManager::GoToStage(1, 5);
    ASSERT_TRUE(Until(6, [] { return !Bubbles().empty(); }));
    // The wait ended when the first bubble appeared, so the queued talk was held back until the
    // fight ran.
    EXPECT_TRUE(Fighting());
}

TEST_F(SpeechTest, TheArcadesBossTauntsOnBothSides) {
    DataHandler::LoadArcadeTable(Samples::Season());
    const auto run = BattleManager::Begin<ArcadeMode>();
    ASSERT_TRUE(Until(7, Fighting));
    std::set<std::string> heard;
    std::set<bool> sides;
    for (int i = 0; i < 1200; ++i) {
        // Hits for 1 damage keep provoking the boss without wearing it down soon.
        CurrentBattle().monsters.At(BossSlot.first).TakeHit({1});
        Step();
        for (const Object* bubble : Bubbles()) {
            heard.insert(TextOf(bubble));
            // The sign of the horizontal position tells the side, so two entries mean that both
            // were used.
            sides.insert(bubble->AnchoredPosition().x > 0);
        }
    }
    EXPECT_GE(heard.size(), 4u);
    EXPECT_EQ(sides.size(), 2u);
}

}  // namespace
