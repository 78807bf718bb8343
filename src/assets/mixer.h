#pragma once

#include "engine/base/hold.h"

enum class Channel { Music, Effects, Interface, Voices };
enum class Volume { Music, Effects, Voices };  // The player's settings. Effects also sets the interface's.

// The volume of each channel. It is the player's setting, unless the channel is muted for a while.
class Mixer {
public:
    static constexpr float MinLevel = 0.0001f;  // A volume that counts as off.

    static float Level(Volume volume);  // Returns MinLevel to 1.
    // Applies and saves a volume at once. Music that is turned down to MinLevel goes on silently until the
    // next Apply, so that it doesn't start again while the player moves the slider.
    static void SetLevel(Volume volume, float level);
    static void Apply();  // Applies the volumes of all channels.
    static float Decibels(Channel channel);

    // Channels stay silent until the last hold on them is released.
    [[nodiscard]] static Hold SilenceFight();  // Mutes effects and voices.
    [[nodiscard]] static Hold SilenceAll();
};
