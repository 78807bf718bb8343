#pragma once

// The input cover: one full-screen sheet over everything that swallows every touch while a request, a
// start-up or a transition is under way. Holds are counted; the cover goes when the last one is given back.
class InputCover {
public:
    static void Init();  // finds or makes the one cover, which survives changes of scene
    static void Hold();
    static void Release();
    static void Reset();  // drops every hold; later releases of dropped holds change nothing
    static bool IsOn();

    // Puts the cover aside as long as it exists, so that a message can always be answered.
    class Aside {
    public:
        Aside();
        ~Aside();
        Aside(const Aside&) = delete;
        Aside& operator=(const Aside&) = delete;
    };

    // One hold, given back exactly once: by Release or with this object. The way to hold the cover.
    class Held {
    public:
        Held() = default;
        Held(Held&& other) noexcept;
        Held& operator=(Held&& other) noexcept;
        ~Held() { Release(); }
        void Release();

    private:
        friend class InputCover;
        int round_ = 0;  // holds from before a Reset are void; 0 holds nothing
    };
    static Held Take();
    static Held Pause(float seconds);  // held that long on purpose: it doesn't look like waiting until then
};
