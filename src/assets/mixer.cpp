/*
 * Works out how loud each channel is from the player's saved level and the holds that silence it,
 * and passes the result to Audio and Sounds. A new level, a new hold and the release of a hold all
 * end in ApplyTo, which reads the levels and holds afresh, so no second copy of them has to be
 * kept in step.
 */
#include "assets/mixer.h"

#include <algorithm>
#include <cmath>

#include "assets/sounds.h"
#include "core/global.h"
#include "engine/audio/audio.h"
#include "engine/base/save_store.h"

namespace {

constexpr float DefaultLevel = 0.75f;
constexpr const char* SaveKeys[] = {"bgmvol", "efcvol", "voicevol"};  // The keys are in the order of Volume.

struct ChannelRow {
    Channel channel;
    const char* group;
    Volume volume;
    void (*setEnabled)(bool on);
};
// The rows must stay in the order of Channel, because LevelOf uses the channel as an index.
constexpr ChannelRow Channels[] = {
    {Channel::Music, "Bgm", Volume::Music, Sounds::SetMusicOn},
    {Channel::Effects, "Efc", Volume::Effects, [](bool on) { Sounds::effectsOn = on; }},
    {Channel::Interface, "Ui", Volume::Effects, [](bool on) { Sounds::interfaceOn = on; }},
    {Channel::Voices, "Voice", Volume::Voices, [](bool on) { Sounds::voicesOn = on; }},
};

Holds silences(Mixer::Apply), fightSilences(Mixer::Apply);  // Apply is called after each release.

bool IsSilent(Channel channel) {
    const bool belongsToFight = channel == Channel::Effects || channel == Channel::Voices;
    return silences.IsHeld() || (belongsToFight && fightSilences.IsHeld());
}

float LevelOf(Channel channel) {
    return IsSilent(channel) ? Mixer::MinLevel : Mixer::Level(Channels[size_t(channel)].volume);
}

void ApplyTo(const ChannelRow& row, bool canTurnOff = true) {
    Audio::SetVolume(row.group, Mixer::Decibels(row.channel));
    const bool muted = IsSilent(row.channel);
    // For music this follows the player's level alone: a hold pauses music, but switches the other
    // channels off.
    bool on = Mixer::Level(row.volume) > Mixer::MinLevel;
    if (row.channel == Channel::Music)
        Sounds::MuteMusic(muted);  // Unmuted music goes on where it was.
    else
        on = on && !muted;
    if (on || canTurnOff) row.setEnabled(on);
}

}  // namespace

float Mixer::Level(Volume volume) {
    const float level = Saves().Load(SaveKeys[size_t(volume)], DefaultLevel, Global::DeviceFile);
    // The lower bound turns a saved 0 into MinLevel, which keeps the logarithm in Decibels finite.
    return level > MinLevel ? std::min(level, 1.f) : MinLevel;
}

void Mixer::SetLevel(Volume volume, float level) {
    Saves().Save(SaveKeys[size_t(volume)], level, Global::DeviceFile);
    const bool canTurnOff = volume != Volume::Music;  // Silent music goes on until the next Apply.
    for (const ChannelRow& row : Channels)
        if (row.volume == volume) ApplyTo(row, canTurnOff);
}

void Mixer::Apply() {
    for (const ChannelRow& row : Channels) ApplyTo(row);
}

// A level of 1 gives 0 dB, 0.75 about -2.5 dB and MinLevel -80 dB.
float Mixer::Decibels(Channel channel) {
    return 20 * std::log10(LevelOf(channel));
}

Hold Mixer::SilenceFight() {
    // Acquired before Apply, which would otherwise still find the channels audible.
    Hold silence = fightSilences.Acquire();
    Apply();
    return silence;
}

Hold Mixer::SilenceAll() {
    Hold silence = silences.Acquire();
    Apply();
    return silence;
}
