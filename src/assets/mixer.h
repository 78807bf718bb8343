#pragma once

#include <initializer_list>
#include <vector>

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

    // Channels stay silent until the last of their mutes is gone.
    class Mute {
    public:
        Mute() = default;
        Mute(Mute&& other) noexcept;
        Mute& operator=(Mute&& other) noexcept;
        ~Mute() { Release(); }
        void Release();

    private:
        friend class Mixer;
        std::vector<Channel> channels_;
    };
    [[nodiscard]] static Mute Silence(std::initializer_list<Channel> channels);
    [[nodiscard]] static Mute SilenceAll();
};
