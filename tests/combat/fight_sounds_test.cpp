#include "combat/fight_sounds.h"

#include "assets/mixer.h"
#include "engine/audio/audio.h"
#include "tests/engine/empty_game_fixture.h"

using FightSoundsTest = EmptyGameFixture;

TEST_F(FightSoundsTest, VoicesAndHitsHaveVolumesOfTheirOwn) {
    Object* owner = World::SceneRoot()->AddChild("sounds");
    FightSounds sounds(*owner);
    // Lets earlier sounds end, plays a voice and a hit, and returns the groups of the sounds that are heard.
    const auto playingGroups = [&] {
        Step(3);
        sounds.Play(FightSound::Voice);
        sounds.Play(FightSound::Hit);
        std::string groups;
        for (const AudioSource* source : owner->GetAll<AudioSource>())
            if (source->IsPlaying()) groups += source->group + ' ';
        return groups;
    };
    EXPECT_EQ(playingGroups(), "Voice Efc ");
    Mixer::SetLevel(Volume::Voices, 0);
    EXPECT_EQ(playingGroups(), "Efc ");
    Mixer::SetLevel(Volume::Effects, 0);
    Mixer::SetLevel(Volume::Voices, 1);
    EXPECT_EQ(playingGroups(), "Voice ");
    Mixer::SetLevel(Volume::Effects, 1);
}
