#include "combat/skills/timeline.h"

#include "combat/skills/cast.h"
#include "combat/skills/verbs.h"

namespace {

constexpr float Rounding = 1e-4f;  // Seconds by which a sum of frames may fall short of a time.

}  // namespace

Timeline::Timeline(Cast& cast) : cast_(cast) {
    runs_.reserve(128);  // Avoids allocations during a fight.
}

void Timeline::Start(const SkillSteps& steps, const SkillBeat& repetition) {
    if (!steps.empty()) Launch({&steps, repetition, late_});
}

void Timeline::Repeat(const SkillStep& series, const SkillAnchor* anchor, int count, float interval) {
    Launch({&series.steps, {anchor, 0, count}, late_, 0, &series, interval});
}

void Timeline::Launch(const Run& run) {
    if (!cast_.Playing()) return;
    runs_.push_back(run);
    Advance(runs_.size() - 1);
}

void Timeline::EndThoseUntilHit() {
    for (Run& run : runs_)
        if (run.series && run.series->untilHit) run.next = size_t(run.beat.count);
}

bool Timeline::Over(const Run& run) {
    return run.next >= (run.series ? size_t(run.beat.count) : run.steps->size());
}

// A step may add runs or end them all, so a run is addressed by its index.
void Timeline::Advance(size_t index) {
    const float previousOverdue = late_;
    while (index < runs_.size() && !Over(runs_[index])) {
        const Run run = runs_[index];
        const float dueTime = run.series ? run.interval * float(run.next) : (*run.steps)[run.next].at;
        if (dueTime > run.clock + Rounding) break;
        ++runs_[index].next;
        late_ = std::max(run.clock - dueTime, 0.f);
        if (run.series) {
            Start(*run.steps, {run.beat.here, int(run.next), run.beat.count});
        } else if (const SkillStep& step = (*run.steps)[run.next];
                   step.Counts(cast_.Power().stage, run.beat.number, run.beat.count)) {
            step.verb->run(cast_, step, run.beat);
        }
    }
    late_ = previousOverdue;
}

void Timeline::Step(float dt) {
    const size_t count = runs_.size();  // Runs that start in this frame are up to date already.
    for (size_t i = 0; i < count && i < runs_.size(); ++i) {
        runs_[i].clock += dt;
        Advance(i);
    }
    std::erase_if(runs_, Over);
}

void Timeline::Clear() {
    runs_.clear();
}
