#include "battle/hud/speech.h"

#include <algorithm>

#include "battle/field/battle_camera.h"
#include "battle/hud/talk_box.h"
#include "battle/hud/trace_target.h"
#include "combat/fight_sounds.h"
#include "combat/fighters/fighter.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/base/random.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/screen_file.h"

namespace {

constexpr float ShowSeconds = 2;
constexpr float QueuedLineDelay = 0.6f;  // The hero first appears and grows to his full size.
constexpr float SkillLineCooldown = 10;  // The pause between the lines for two skills.
constexpr int TauntTextCount = 4;

// The positions of the bubbles' tails, in units.
constexpr Vec2 OverHealthBar{0, 3.6f}, BesideHead{0.9f, 1.5f};  // Measured from the hero's feet.
constexpr float OverHelmet = 0.9f;                              // Measured from the helmet's middle.
constexpr float BossMouth = 2.9f;                               // Measured from the boss's feet.

constexpr float TauntRows[] = {0, 94, -94};  // Points above the boss's mouth.

// Returns half the width of the boss, or of a usual one if figures aren't drawn, as in a fight without a
// window.
float HalfWidth(const Fighter& boss) {
    const SkeletonData* figure = boss.Skeleton().Data().get();
    const float width = figure && figure->IsDrawn() ? figure->Bounds().width : 6;
    return width / 2 * boss.Skeleton().object->Scale().y * FighterScale;
}

}  // namespace

Speech::Speech(Object& layer, const Fighter& hero, FightSounds& sounds) : hero_(hero), sounds_(sounds) {
    for (Bubble& taunt : taunts_) taunt = MakeBubble(layer);
    for (Bubble& line : lines_) {
        line = MakeBubble(layer);
        line.trace->SetTarget(hero.object, OverHealthBar.y);
    }
    WriteLines();
    Hide();
}

Speech::Bubble Speech::MakeBubble(Object& layer) {
    Object* bubble = ScreenFile::MakeFromTemplate("TalkBox", &layer);
    auto& trace = *bubble->Get<TraceTarget>();
    return {bubble->Get<TalkBox>(), &trace};
}

void Speech::Bubble::SetPosition(Vec2 offset, bool left) const {
    trace->SetOffset({left ? -offset.x : offset.x, offset.y});
    box->SetSide(left);
}

void Speech::WriteLines() {
    for (size_t line = 0; line < LineCount; ++line)
        lines_[line].box->SetText(
            LocalizationText::GetText("talkbox" + FormatString::TextTwoDigits(int(line))));
}

void Speech::Step(float dt) {
    skillLineCooldown_.Step(dt);
    if (queuedLineDelay_.Step(dt)) {
        const Line line = *queued_;
        queued_.reset();
        Say(line);
    }
    if (lines_[Defeat].box->IsOn()) lines_[Defeat].trace->SetOffset(OffsetOverFallenHero());
    PositionTaunts();
}

void Speech::Say(Line line) {
    Say(line, line == Defeat ? OffsetOverFallenHero() : OverHealthBar);
}

void Speech::SayWithSkill() {
    if (skillLineCooldown_.IsRunning()) return;
    skillLineCooldown_.Start(SkillLineCooldown);
    Say(Skill);
}

void Speech::SayBelowWindow(Line line) {
    Say(line, BesideHead);
}

void Speech::Say(Line line, Vec2 offset) {
    for (const Bubble& other : lines_) other.box->Hide();
    const Bubble& bubble = lines_[line];
    bubble.SetPosition(offset, hero_.FacesRight());
    bubble.box->ShowFor(ShowSeconds);
    sounds_.Play(FightSound::Voice);
    const Rect free = BattleCamera::FreeView(), area = bubble.box->object->WorldRect();
    if (area.x < free.x || area.Right() > free.Right()) bubble.SetPosition(offset, !hero_.FacesRight());
}

// The speech bubble follows the helmet of the fallen hero.
Vec2 Speech::OffsetOverFallenHero() const {
    SkeletonView& figure = hero_.Skeleton();
    const int helmet = figure.Data() ? figure.Data()->FindBone("helmet") : -1;
    return figure.BonePosition(helmet) - hero_.Position().XY() + Vec2{0, OverHelmet};
}

void Speech::Hide() {
    queuedLineDelay_.Stop();
    for (const Bubble& line : lines_) line.box->Hide();
    for (const Bubble& taunt : taunts_) taunt.box->Hide();
}

void Speech::Taunt(const Fighter& boss) {
    const auto isShown = [](const Bubble& bubble) { return bubble.box->IsOn(); };
    const auto free = std::ranges::find_if_not(taunts_, isShown);
    if (free == taunts_.end()) return;
    int taunt = GameRandom().Int(0, TauntTextCount);
    while (std::ranges::any_of(
        taunts_, [&](const Bubble& bubble) { return isShown(bubble) && bubble.tauntIndex == taunt; }))
        taunt = (taunt + 1) % TauntTextCount;
    free->tauntIndex = taunt;
    free->trace->SetTarget(boss.object, 0);
    boss_ = &boss;
    bossHalfWidth_ = HalfWidth(boss);
    free->box->Say(LocalizationText::GetText("talkenemy" + std::to_string(taunt)), ShowSeconds);
    PositionTaunts();
}

void Speech::PositionTaunts() const {
    for (size_t i = 0; i < MaxTaunts; ++i) {
        if (!taunts_[i].box->IsOn()) continue;
        const float height = TauntRows[i] / BattleCamera::ScreenPointsPerUnit();
        taunts_[i].SetPosition({bossHalfWidth_, BossMouth + height},
                               hero_.Position().x > boss_->Position().x);
    }
}

void Speech::QueueChatter() {
    queued_ = static_cast<Line>(GameRandom().Int(FirstChatter, LineCount));
}

void Speech::MaybeQueueChatter() {
    if (GameRandom().Int(0, 2) == 0) QueueChatter();
}

void Speech::SayQueued() {
    if (queued_) queuedLineDelay_.Start(QueuedLineDelay);
}
