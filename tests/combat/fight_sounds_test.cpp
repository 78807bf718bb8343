#include "combat/fight_sounds.h"

#include <gtest/gtest.h>

#include "assets/mixer.h"
#include "engine/audio/audio.h"
#include "engine/base/clock.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"

TEST(FightSoundsTest, VoicesAndHitsHaveVolumesOfTheirOwn) {
    GameSettings settings;
    settings.contentFolder = SOURCE_FOLDER "/content";
    settings.window = settings.pictures = settings.sound = false;
    std::string error;
    ASSERT_TRUE(GameLoop::Open(settings, error)) << error;
    Clock::UseVirtual(DateTime(2025, 1, 6));
    Object* owner = World::SceneRoot()->AddChild("sounds");
    FightSounds sounds(*owner);
    // Lets earlier sounds end, plays a voice and a hit, and returns the groups of the sounds that are heard.
    const auto playingGroups = [&] {
        GameLoop::StepVirtual(3);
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
    GameLoop::Close();
    Clock::UseDeviceClock();
}
