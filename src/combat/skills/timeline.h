#pragma once

#include <vector>

#include "combat/skills/skill_file.h"

class Cast;

// The position of a cast, fighter, shot or bomb. Pictures may follow it.
struct SkillAnchor {
    Vec2 position;
    float height = 0;  // Units above the ground.
    Vec2 direction{1, 0};
    Vec2 startPosition;  // The position where its last flight began.
    bool ended = false;  // The pictures that follow it end.
};

// The anchor at which a list of steps runs, and the repetition of a series for which it runs. A series is a
// step that repeats the steps inside it.
struct SkillRepetition {
    const SkillAnchor* anchor = nullptr;
    int index = 0, count = 1;
};

// Runs the lists of steps of a cast, and repeats the series.
class Timeline {
public:
    explicit Timeline(Cast& cast);

    // Steps at 0 seconds run at once.
    void Start(const SkillSteps& steps, const SkillRepetition& repetition);
    // The first repetition runs at once.
    void Repeat(const SkillStep& series, const SkillAnchor* anchor, int count, float interval);
    void EndSeriesOnHit();  // Ends each series that runs `untilHit`.
    void Step(float dt);
    void Clear();  // A step may call this.

private:
    struct Run {
        const SkillSteps* steps;
        SkillRepetition repetition;
        float elapsed = 0;
        size_t nextIndex = 0;  // The index of the next step, or of the next repetition of a series.
        // If set, `steps` start anew for each repetition.
        const SkillStep* series = nullptr;
        float interval = 0;
    };
    void AddRun(const Run& run);
    void RunDueSteps(size_t index);
    static bool IsFinished(const Run& run);

    Cast& cast_;
    std::vector<Run> runs_;
    // Seconds by which the current step is overdue. The steps that it starts make up for them.
    float overdue_ = 0;
};
