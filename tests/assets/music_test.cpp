/*
 * Checks that background music keeps its place when it is silenced, paused or replaced by another
 * track. The fixture opens the game without a window and adds the sound object; the test then
 * selects tracks and compares playback positions. Frames are stepped together with real sleeping,
 * because the device plays in real time while the world advances only when stepped.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "assets/mixer.h"
#include "assets/sounds.h"
#include "data/records/stages.h"
#include "engine/audio/audio.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "store/upkeep/loading.h"

namespace {

// Plays real music on a silent device, in real time.
class MusicTest : public testing::Test {
protected:
    void SetUp() override {
        // Must be set before the game loop opens, since SDL reads the variable when it chooses its
        // audio driver.
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        GameSettings settings;
        settings.contentFolder = SOURCE_FOLDER "/content";
        settings.window = settings.pictures = false;
        std::string error;
        ASSERT_TRUE(GameLoop::Open(settings, error)) << error;
        DataHandler::FillMissingFromBuiltIn();
        World::SceneRoot()->AddChild("sound")->Add<Sounds>();
        World::Step(0.02);
        if (!Audio::HasDevice()) GTEST_SKIP() << "there is no sound device, not even a silent one";
    }
    void TearDown() override {
        GameLoop::Close();
        DataHandler::ResetAll();
    }

    static AudioSource& Source() {
        for (AudioSource* source : Sounds::current->object->GetAll<AudioSource>())
            if (source->group == "Bgm") return *source;
        std::abort();
    }
    // Selects the track, waits until it is heard, and returns its playback position in seconds.
    static float Play(BGM track) {
        // The old clip tells when the new track has taken over. A track that is already selected
        // would use up all 1000 tries, at least 20 seconds.
        const auto before = Source().Clip();
        Sounds::PlayMusic(track);
        for (int tries = 0; tries < 1000 && (Source().Clip() == before || !Source().IsPlaying()); tries++)
            Wait();
        EXPECT_TRUE(Source().IsPlaying());
        return Source().PlaybackSeconds();
    }
    // Waits for this number of frames, 0.02 seconds each.
    static void Wait(int frames = 1) {
        for (; frames > 0; frames--) {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            World::Step(0.02);
        }
    }
};

TEST_F(MusicTest, ContinuesWhereItWasAfterAnAdAPauseAndAnotherTrack) {
    EXPECT_LT(Play(BGM::relic), 0.3f);
    // 30 frames sleep for at least 0.6 seconds, which leaves a margin over the 0.3 expected below.
    Wait(30);
    float seconds = Source().PlaybackSeconds();
    EXPECT_GT(seconds, 0.3f);

    Hold ad = Mixer::SilenceAll();
    EXPECT_FALSE(Source().IsPlaying());
    ad.Release();
    EXPECT_TRUE(Source().IsPlaying());
    EXPECT_GE(Source().PlaybackSeconds(), seconds);

    // Two reasons for silence overlap here: the end of the ad may not lift the game's own pause.
    Sounds::PauseMusic();
    ad = Mixer::SilenceAll();
    ad.Release();
    EXPECT_FALSE(Source().IsPlaying()) << "the game itself still pauses the music";
    Sounds::ResumeMusic();
    EXPECT_TRUE(Source().IsPlaying());

    // Taken before the switch: the other track starts near 0, but the first one must go on from
    // here.
    seconds = Source().PlaybackSeconds();
    EXPECT_LT(Play(BGM::goldDg), 0.3f);
    EXPECT_GE(Play(BGM::relic), seconds);
}

}  // namespace
