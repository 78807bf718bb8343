/*
 * Checks the synthesizer on the sound files in the content folder and on damaged ones, and the
 * mixer on small clips made in memory. The mixer tests let voices point to a clip, ask for blocks
 * with Mix and look at the samples. Left and right alternate, so a block of n frames fills 2n
 * samples. A change such as Stop or SetPaused is heard in the blocks mixed after it, so the order
 * of changes and Mix calls decides what a test sees. One test mixes on a second thread while the
 * first makes the changes.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <thread>

#include "engine/audio/synth.h"
#include "engine/audio/tone.h"
#include "engine/audio/voice_mixer.h"
#include "engine/base/files.h"

namespace {

const std::string Folder = "content/sound/";

// Each call uses the same path, so a file has to be read before the next one is written.
std::string WriteDamagedFile(const std::string& text) {
    const std::string path = testing::TempDir() + "damaged_sound.xml";
    Files::Write(path, text);
    return path;
}

}  // namespace

TEST(Sound, EveryFileIsAudibleAndNoneIsClipped) {
    for (const std::string kind : {"sfx", "bgm"}) {
        const auto names = Files::List(Folder + kind, ".xml");
        // Without a least number, an empty folder would pass, because the loop below would check
        // nothing.
        EXPECT_GE(names.size(), kind == "sfx" ? 20u : 10u);
        for (const std::string& name : names) {
            const std::string path = Folder + kind + "/" + name;
            std::string error;
            const auto samples = kind == "sfx" ? Synth::RenderEffect(path, error)
                                               : Synth::RenderTune(path, Folder + "instruments.xml", error);
            ASSERT_EQ(error, "") << name;
            double power = 0;
            int peak = 0;
            for (int16_t sample : samples) {
                power += double(sample) * sample;
                peak = std::max(peak, std::abs(int(sample)));
            }
            // The root of the mean square measures loudness. A file without samples fails as well:
            // 0 / 0.0 is NaN, which is never greater than 1000.
            EXPECT_GT(std::sqrt(power / double(samples.size())), 1000) << name;
            // The limit lies a little below 32767, the highest 16-bit value, so a wave cut off at
            // the top fails.
            EXPECT_LT(peak, 32700) << name;
        }
    }
}

TEST(Sound, DamagedFilesNameLineAndCause) {
    const struct {
        const char *text, *expected;
    } cases[] = {
        {"<sound>\n<tone wave='sine' pich='3'/></sound>", "line 2: unknown attribute pich"},
        {"<sound><tone wave='organ'/></sound>", "there is no wave \"organ\""},
        {"<sound><tone notes='H5'/></sound>", "\"H5\" is no note"},
        {"<sound>", "line 1"},
        {"<sound/>", "there is no <tone>"},
    };
    for (const auto& [text, expected] : cases) {
        std::string error;
        EXPECT_TRUE(Synth::RenderEffect(WriteDamagedFile(text), error).empty());
        EXPECT_NE(error.find(expected), std::string::npos) << error;
    }
    std::string error;
    const std::string tune =
        WriteDamagedFile("<tune order='A'>\n<section name='A'>\n<lead>C5 X5</lead></section></tune>");
    EXPECT_TRUE(Synth::RenderTune(tune, Folder + "instruments.xml", error).empty());
    EXPECT_NE(error.find("line 3: \"X5\" is neither"), std::string::npos) << error;
}

TEST(VoiceMixer, VoicesLoopPauseAndEnd) {
    AudioClip clip{std::vector<int16_t>(200, 1000)};  // 100 frames, each a left and a right sample.
    VoiceMixer mixer;
    Voice single, looping;
    mixer.Play(looping, {.clip = &clip, .groupIndex = 1, .volume = 0.5f, .loop = true});
    mixer.SetVolume(1, 0.5f);
    // This block is as long as the short fade, so the loop has reached its full volume when the
    // next block begins.
    std::vector<int16_t> out(2 * VoiceMixer::ShortFadeFrames);
    mixer.Mix(out.data(), VoiceMixer::ShortFadeFrames);
    EXPECT_EQ(out[0], 0) << "a loop fades in, because it may begin loud";
    // A voice that doesn't loop starts without a fade: its first sample below already counts in
    // full. Its 100 frames end exactly with the next block.
    mixer.Play(single, {&clip});
    mixer.Mix(out.data(), 100);
    EXPECT_EQ(out[0], 1250);  // 1000, and another 1000 at half the voice's and half the group's volume.
    mixer.SetPaused(looping, true);
    mixer.Mix(out.data(), 100);
    // Sample 102 is the left one of frame 51. The loop alone gives 1000 * 0.5 * 0.5 = 250, and the
    // fade has taken 51 frames' share of that. A single voice still playing would add 1000.
    EXPECT_EQ(out[102], int16_t(250 * (1 - 51.f / VoiceMixer::ShortFadeFrames)))
        << "the single voice has ended, and the paused one fades out";
    EXPECT_FALSE(mixer.IsPlaying(single));
    mixer.SetPaused(looping, false);
    mixer.Skip(1000);
    EXPECT_TRUE(mixer.IsPlaying(looping));
    mixer.Stop(looping);
    // IsPlaying turns false at once, with no Mix in between, even though a stopped sound has to
    // fade out in the blocks that follow.
    EXPECT_FALSE(mixer.IsPlaying(looping));
}

TEST(VoiceMixer, SoundsThatStopOrContinueDontClick) {
    AudioClip clip;  // It is loud, and silent only at its beginning.
    // The clip rises by 100 a frame and stays at 20000 from frame 200 on.
    for (int i = 0; i < SoundRate; ++i)
        clip.samples.insert(clip.samples.end(), 2, int16_t(std::min(i * 100, 20000)));
    const struct {
        const char* what;
        void (*change)(VoiceMixer& mixer, Voice& voice, const AudioClip& clip);
    } cases[] = {
        {"stopped", [](VoiceMixer& mixer, Voice& voice, const AudioClip&) { mixer.Stop(voice); }},
        {"restarted",
         [](VoiceMixer& mixer, Voice& voice, const AudioClip& clip) { mixer.Play(voice, {&clip}); }},
        {"restarted in the middle",
         [](VoiceMixer& mixer, Voice& voice, const AudioClip& clip) {
             // Frame 900 lies beyond the rise, so the clip enters here at 20000 and not in silence
             // as in the case before.
             mixer.Play(voice, {.clip = &clip, .frameIndex = 900});
         }},
        {"paused", [](VoiceMixer& mixer, Voice& voice, const AudioClip&) { mixer.SetPaused(voice, true); }},
        {"turned off", [](VoiceMixer& mixer, Voice&, const AudioClip&) { mixer.SetVolume(0, 0); }},
    };
    for (const auto& [what, change] : cases) {
        VoiceMixer mixer;
        Voice voice;
        mixer.SetVolume(0, 1);
        mixer.Play(voice, {&clip});
        // Two blocks of 1024 frames go into out, one before and one after the change. The third is
        // appended later, so the steps between blocks are measured too.
        std::vector<int16_t> out(4096), next(2048);
        mixer.Mix(out.data(), 1024);
        change(mixer, voice, clip);
        mixer.Mix(out.data() + 2048, 1024);
        mixer.SetPaused(voice, false);  // A paused sound goes on where it was.
        mixer.SetVolume(0, 1);
        mixer.Mix(next.data(), 1024);
        out.insert(out.end(), next.begin(), next.end());
        int largestStep = 0;
        // Two samples back is the same channel one frame earlier. The clip's own rise of 100 a
        // frame stays well below the limit of 655.
        for (size_t i = 2; i < out.size(); ++i)
            largestStep = std::max(largestStep, std::abs(out[i] - out[i - 2]));
        // Sample 2046 is the left one of frame 1023, the last before the change. Were it quiet, a
        // sudden end would make no large step and the test would prove nothing.
        EXPECT_GT(out[2046], 19000) << "the sound isn't loud yet when it is " << what;
        EXPECT_LT(largestStep, 32768 / 50) << "there is a click when the sound is " << what;
    }
}

// The device asks for blocks after each change, so that tools/find_races reports every change that lacks a
// lock.
TEST(VoiceMixer, SoundsChangeWhileTheDeviceAsksForThem) {
    VoiceMixer mixer;
    std::atomic<bool> open = true;
    std::atomic<int> blocks = 0;
    std::vector<int16_t> out(512);
    // Use only EXPECT while this thread runs. A failed ASSERT would leave the test before join,
    // and destroying a thread that can still be joined ends the whole program.
    std::thread device([&] {
        // The count goes up after Mix has returned, so it counts finished blocks.
        for (; open; ++blocks) {
            mixer.Mix(out.data(), out.size() / 2);
            std::this_thread::sleep_for(std::chrono::microseconds(50));
        }
    });
    // The first block may have begun before the change, and the second may fade the sound out.
    const auto waitForBlocks = [&blocks] {
        for (const int enough = blocks + 3; blocks < enough;) std::this_thread::yield();
    };
    for (size_t group = 0; group < 5; ++group) {
        const AudioClip clip{std::vector<int16_t>(200, 1000)};
        // The voice is declared after the clip and so is destroyed before it at the end of each
        // pass.
        Voice voice;
        mixer.Play(voice, {.clip = &clip, .groupIndex = group, .loop = true});
        waitForBlocks();
        mixer.SetVolume(group, 0.5f);
        waitForBlocks();
        for (const bool paused : {true, false}) {
            mixer.SetPaused(voice, paused);
            waitForBlocks();
            EXPECT_NE(mixer.IsPlaying(voice), paused);
        }
        // The threads' timing decides where the loop is, so only the range can be checked.
        EXPECT_LE(mixer.FrameIndex(voice), clip.FrameCount());
        mixer.Stop(voice);
        waitForBlocks();
        EXPECT_FALSE(mixer.IsPlaying(voice));
    }
    open = false;
    // The device writes to out without a lock, so out may be read only after the join.
    device.join();
    EXPECT_EQ(std::ranges::count(out, 0), std::ssize(out)) << "a stopped sound can still be heard";
}

// Eight voices at 30000 add up to 240000, far more than 16 bits can hold.
TEST(VoiceMixer, ManyLoudVoicesAreTurnedDownNotClipped) {
    AudioClip clip;
    for (int i = 0; i < 4410; ++i)
        clip.samples.insert(clip.samples.end(), 2, int16_t(30000 * std::sin(i * 0.05)));
    VoiceMixer mixer;
    std::array<Voice, 8> voices;
    for (Voice& voice : voices) mixer.Play(voice, {.clip = &clip, .loop = true});
    std::vector<int16_t> out(2048);
    mixer.Mix(out.data(), 1024);
    // A clipped wave would stay at its highest value.
    const int16_t top = *std::max_element(out.begin(), out.end());
    EXPECT_GT(top, 30000);
    // The block holds about eight waves of 126 frames. Clipped, each would stay at the top for
    // some 57 frames, about 900 samples in both channels together; a wave that is turned down
    // touches it only briefly.
    EXPECT_LT(std::count(out.begin(), out.end(), top), 60);
}
