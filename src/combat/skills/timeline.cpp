#include "combat/skills/timeline.h"

#include "combat/skills/cast.h"
#include "combat/skills/skill_verbs.h"

namespace {

constexpr float Tolerance = 1e-4f;  // Seconds by which rounding may make a sum of frame times too small.

}  // namespace

Timeline::Timeline(Cast& cast) : cast_(cast) {
    runs_.reserve(128);  // Avoids allocations during a fight.
}

void Timeline::Start(const SkillSteps& steps, const SkillRepetition& repetition) {
    if (!steps.empty()) AddRun({&steps, repetition, overdue_});
}

void Timeline::Repeat(const SkillStep& series, const SkillAnchor* anchor, int count, float interval) {
    AddRun({.steps = &series.steps,
            .repetition = {.anchor = anchor, .count = count},
            .elapsed = overdue_,
            .series = &series,
            .interval = interval});
}

void Timeline::AddRun(const Run& run) {
    if (!cast_.IsPlaying()) return;
    runs_.push_back(run);
    RunDueSteps(runs_.size() - 1);
}

void Timeline::EndSeriesOnHit() {
    for (Run& run : runs_)
        if (run.series && run.series->untilHit) run.nextIndex = size_t(run.repetition.count);
}

bool Timeline::IsFinished(const Run& run) {
    return run.nextIndex >= (run.series ? size_t(run.repetition.count) : run.steps->size());
}

// A step may add runs or end them all, so a run is addressed by its index.
void Timeline::RunDueSteps(size_t index) {
    const float previousOverdue = overdue_;
    while (index < runs_.size() && !IsFinished(runs_[index])) {
        const Run run = runs_[index];
        const float dueTime =
            run.series ? run.interval * float(run.nextIndex) : (*run.steps)[run.nextIndex].startSeconds;
        if (dueTime > run.elapsed + Tolerance) break;
        ++runs_[index].nextIndex;
        overdue_ = std::max(run.elapsed - dueTime, 0.f);
        if (run.series) {
            Start(*run.steps, {run.repetition.anchor, int(run.nextIndex), run.repetition.count});
        } else if (const SkillStep& step = (*run.steps)[run.nextIndex];
                   step.AppliesTo(cast_.Power().awakenings, run.repetition.index, run.repetition.count)) {
            step.verb->run(cast_, step, run.repetition);
        }
    }
    overdue_ = previousOverdue;
}

void Timeline::Step(float dt) {
    const size_t count = runs_.size();  // Runs that start in this loop are up to date already.
    for (size_t i = 0; i < count && i < runs_.size(); ++i) {
        runs_[i].elapsed += dt;
        RunDueSteps(i);
    }
    std::erase_if(runs_, IsFinished);
}

void Timeline::Clear() {
    runs_.clear();
}
