#pragma once

#include "engine/base/hold.h"

enum class Channel { Music, Effects, Interface, Voices };
enum class Volume { Music, Effects, Voices };  // what the player sets; that of effects is the interface's too

// How loud each channel is: the player's volumes, unless somebody keeps it silent for a while.
class Mixer {
public:
    static constexpr float Lowest = 0.0001f;  // a volume that counts as off

    static float Level(Volume volume);  // Lowest to 1
    // Heard and saved at once. Music that is turned all the way down plays on unheard until the next Apply,
    // so that it doesn't begin anew under the player's finger.
    static void SetLevel(Volume volume, float level);
    static void Apply();
    static float Decibels(Channel channel);

    // These channels stay silent until the last hold on them is released.
    [[nodiscard]] static Hold SilenceFight();  // effects and voices
    [[nodiscard]] static Hold SilenceAll();
};
