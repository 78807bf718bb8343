#pragma once

#include <vector>

#include "combat/skills/skill_file.h"

class Cast;

// Where something of a skill is: a cast, a fighter, a shot, a bomb. Pictures may follow it.
struct SkillAnchor {
    Vec2 ground;
    float lift = 0;  // above it
    Vec2 heading{1, 0};
    Vec2 from;          // where its last stretch began
    bool gone = false;  // the pictures that follow it end
};

// The place for which a list of steps runs, and its number in a series.
struct SkillBeat {
    const SkillAnchor* here = nullptr;
    int number = 0, count = 1;  // within its series
};

// The lists of steps that run in one cast, and the series that start them again and again.
class Timeline {
public:
    explicit Timeline(Cast& cast);

    void Start(const SkillSteps& steps, const SkillBeat& beat);  // what is due at 0 happens at once
    // The first beat comes at once.
    void Repeat(const SkillStep& series, const SkillAnchor* here, int count, float interval);
    void EndThoseUntilHit();
    void Step(float dt);
    void Clear();  // also from inside a step

private:
    struct Run {
        const SkillSteps* steps;
        SkillBeat beat;
        float clock = 0;
        size_t next = 0;
        // A series starts its steps anew for each beat.
        const SkillStep* series = nullptr;
        float interval = 0;
    };
    void Launch(const Run& run);
    void Advance(size_t index);
    static bool Over(const Run& run);

    Cast& cast_;
    std::vector<Run> runs_;
    float late_ = 0;  // seconds by which the running step is overdue; what it starts makes up for them
};
