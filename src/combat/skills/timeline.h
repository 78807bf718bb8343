#pragma once

#include <vector>

#include "combat/skills/skill_file.h"

class Cast;

// The position of a cast, fighter, shot or bomb. Pictures may follow it.
struct SkillAnchor {
    Vec2 ground;
    float lift = 0;  // Units above the ground.
    Vec2 heading{1, 0};
    Vec2 from;          // The position where its last flight began.
    bool gone = false;  // The pictures that follow it end.
};

// Where a list of steps runs, and for which repetition of a series.
struct SkillBeat {
    const SkillAnchor* here = nullptr;
    int number = 0, count = 1;
};

// Runs the lists of steps of a cast, and repeats the series.
class Timeline {
public:
    explicit Timeline(Cast& cast);

    // Steps at 0 seconds run at once.
    void Start(const SkillSteps& steps, const SkillBeat& repetition);
    // The first repetition runs at once.
    void Repeat(const SkillStep& series, const SkillAnchor* anchor, int count, float interval);
    void EndThoseUntilHit();
    void Step(float dt);
    void Clear();  // A step may call this.

private:
    struct Run {
        const SkillSteps* steps;
        SkillBeat beat;
        float clock = 0;
        size_t next = 0;
        // If set, `steps` start anew for each repetition.
        const SkillStep* series = nullptr;
        float interval = 0;
    };
    void Launch(const Run& run);
    void Advance(size_t index);
    static bool Over(const Run& run);

    Cast& cast_;
    std::vector<Run> runs_;
    // Seconds by which the current step is overdue. The steps that it starts make up for them.
    float late_ = 0;
};
