#pragma once

// How often the game draws: as the settings say, and seldom while nobody looks.
class FrameRate {
public:
    static void Apply();  // at the start, and after a change of the settings

    // The lowest rate, for as long as one lives.
    class Drowsy {
    public:
        Drowsy();
        ~Drowsy();
        Drowsy(const Drowsy&) = delete;
        Drowsy& operator=(const Drowsy&) = delete;
    };
};
