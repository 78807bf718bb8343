// Prints how loud the game's sounds are compared with the battle's music, and can write one of them as a WAV
// file:
//
//     sound_sheet                     every sound and tune
//     sound_sheet sfx/Hit bgm/acpvp   these
//     sound_sheet sfx/Hit hit.wav     writes it, too
//
// The column "good" is for good speakers, and "small" for those of a phone.

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

#include "combat/fight_sounds.h"
#include "combat/skills/skill_file.h"
#include "combat/skills/skill_library.h"
#include "engine/audio/audio.h"
#include "engine/audio/tone.h"
#include "engine/audio/voice_mixer.h"
#include "engine/base/files.h"
#include "tools/sound_sheet/loudness.h"

namespace {

// Both are relative to the working folder, so the tool has to start in the project's folder.
constexpr const char *Folder = "content/sound", *SkillFolder = "content/skills";
constexpr const char* FieldMusic = "bgm/acrelic";  // The stages' music until the player chooses another.

bool IsTune(std::string_view key) {
    return key.starts_with("bgm/");
}

// Turns files into keys as Audio::Load takes them: content/sound/sfx/Hit.xml becomes sfx/Hit.
std::vector<std::string> AllKeys() {
    std::vector<std::string> keys;
    for (const std::string kind : {"sfx", "bgm"})
        for (const std::string& file : Files::List(std::string(Folder) + "/" + kind, ".xml"))
            keys.push_back(kind + "/" + file.substr(0, file.size() - std::strlen(".xml")));
    return keys;
}

// Returns the highest volume at which the game plays a sound.
float VolumeOf(const std::string& key) {
    // Static, so the skills are read once, at the first call, and not for each sound.
    static const SkillLibrary library(SkillFolder);
    float loudest = FightSounds::MaxVolumeOf(key);
    for (const std::string& file : Files::List(SkillFolder, ".xml"))
        if (const SkillFile* skill = library.Find(std::atoi(file.c_str())))
            for (const SkillSound& sound : skill->sounds)
                if (std::ranges::find(sound.files, key) != sound.files.end())
                    loudest = std::max(loudest, sound.volume);
    // A sound for which neither source gives a volume counts as played at full volume.
    return loudest > 0 ? loudest : 1;
}

// Writes the clip's samples as stored, without the volume at which the game plays them.
bool WriteWav(const std::string& path, const AudioClip& clip) {
    constexpr uint16_t channels = 2, bytes = 2, uncompressed = 1;
    const auto size = uint32_t(clip.samples.size() * bytes);
    std::ofstream file(path, std::ios::binary);
    // Writes as many bytes as the argument's type has, so each number must have the exact type of
    // its header field. The bytes go out in memory order, and WAV needs the lowest first.
    const auto put = [&file](auto number) {
        file.write(reinterpret_cast<const char*>(&number), sizeof number);
    };
    // 36 is what follows this field before the samples: 4 bytes for WAVE, 8 + 16 for the format
    // and 8 for the data's head.
    file << "RIFF", put(size + 36), file << "WAVEfmt ", put(uint32_t{16});
    put(uncompressed), put(channels), put(uint32_t{SoundRate}), put(uint32_t{SoundRate * channels * bytes});
    put(uint16_t{channels * bytes}), put(uint16_t{bytes * 8});
    file << "data", put(size);
    file.write(reinterpret_cast<const char*>(clip.samples.data()), size);
    return bool(file);
}

void PrintLoudness(const std::string& key, const AudioClip& clip, const Loudness& music) {
    const float volume = VolumeOf(key);
    // A copy, because the clip is written to the file unscaled afterwards.
    std::vector<int16_t> played = clip.samples;
    int peak = 0;
    for (int16_t& sample : played) {
        // The peak is taken before the volume is applied, so it describes the stored sound, while
        // the loudness describes the played one.
        peak = std::max(peak, std::abs(int(sample)));
        sample = int16_t(float(sample) * volume);
    }
    const Loudness loudness = IsTune(key) ? LoudnessOfTune(played) : LoudnessOfEffect(played);
    fmt::print("{:<22} {:7.2f} {:6.2f} {:7.2f} {:+8.1f} {:+8.1f}\n", key,
               float(clip.FrameCount()) / SoundRate, float(peak) / 32768, volume, loudness.good - music.good,
               loudness.small - music.small);
}

}  // namespace

int main(int argc, char** argv) {
    std::vector<std::string> keys(argv + 1, argv + argc);
    if (keys == std::vector<std::string>{"--help"}) {
        fmt::print(
            "sound_sheet [NAME …] [OUT.wav]\n"
            "A name is a path below {} without its ending. Run it in the project's folder.\n",
            Folder);
        return 0;
    }
    std::string out;
    // The output's name has to leave the list, or it would be loaded as a sound.
    if (!keys.empty() && keys.back().ends_with(".wav")) {
        out = keys.back();
        keys.pop_back();
    }
    // This must come before the list is filled with all keys. A lone hit.wav leaves no name and is
    // refused here, too.
    if (!out.empty() && keys.size() != 1) {
        fmt::print(stderr, "Name one sound to write.\n");
        return 1;
    }
    if (keys.empty()) keys = AllKeys();
    Audio::Open(Folder, false);
    const auto fieldMusic = Audio::Load(FieldMusic);
    if (!fieldMusic) return 1;
    // The reference for both decibel columns: +6 means 6 dB louder than this music on that kind of
    // speaker.
    const Loudness music = LoudnessOfTune(fieldMusic->samples);
    fmt::print("{:<22} {:>7} {:>6} {:>7} {:>17}\n", "", "seconds", "peak", "played", "dB over the music");
    fmt::print("{:<22} {:>7} {:>6} {:>7} {:>8} {:>8}\n", "", "", "", "at", "good", "small");
    for (const std::string& key : keys) {
        const auto clip = Audio::Load(key);
        if (!clip) return 1;  // The log tells why.
        PrintLoudness(key, *clip, music);
        // The sound's row is already printed when writing fails.
        if (!out.empty() && !WriteWav(out, *clip)) {
            fmt::print(stderr, "{}: can't be written\n", out);
            return 1;
        }
    }
}
