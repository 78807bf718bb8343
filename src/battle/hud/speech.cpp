/*
 * Makes one bubble that follows the hero and a fixed set of bubbles for taunts, and reuses them
 * for the whole battle. Lines of the hero are said at once or queued by QueueChatter until
 * SayQueued is called. The queue holds a single line, so a newer one replaces it.
 */
#include "battle/hud/speech.h"

#include <algorithm>

#include "battle/hud/talk_box.h"
#include "battle/hud/trace_target.h"
#include "combat/fight_sounds.h"
#include "combat/fighters/fighter.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/base/random.h"
#include "engine/ui/screen_file.h"

namespace {

constexpr float ShowSeconds = 2;
constexpr float BubbleHeight = 2;  // Units above the hero's feet.
constexpr int TauntTextCount = 4;

TalkBox* MakeBubble(Object& layer) {
    return ScreenFile::MakeFromTemplate("TalkBox", &layer)->Get<TalkBox>();
}

}  // namespace

Speech::Speech(Object& layer, const Fighter& hero, FightSounds& sounds)
    : sounds_(sounds), line_(MakeBubble(layer)) {
    for (TalkBox*& taunt : taunts_) taunt = MakeBubble(layer);
    line_->object->Get<TraceTarget>()->SetTarget(hero.object, BubbleHeight);
}

void Speech::Say(Line line) {
    // The number of the line selects its text, so the order of the enum must match the text keys.
    // Defeat is 1 and uses "talkbox01".
    line_->Say(LocalizationText::GetText("talkbox" + FormatString::TextTwoDigits(int(line))), ShowSeconds);
    sounds_.Play(FightSound::Voice);
}

void Speech::Hide() {
    line_->Hide();
    for (TalkBox* taunt : taunts_) taunt->Hide();
}

// Each taunt appears at a random place beside the boss.
void Speech::Taunt() {
    // Takes the first bubble that isn't showing, so that a taunt never replaces one that is still
    // being read.
    const auto free = std::ranges::find_if_not(taunts_, &TalkBox::IsOn);
    if (free == taunts_.end()) return;
    // The distance to the side is drawn first and its sign afterwards: 300 becomes -300 half of
    // the time, which keeps the middle free.
    const float x = GameRandom().Float(180, 420), y = GameRandom().Float(50, 200);
    (*free)->object->SetAnchoredPosition({GameRandom().Int(0, 2) == 0 ? -x : x, y});
    // The upper bound is excluded, so the keys run from "talkenemy0" to "talkenemy3".
    const int text = GameRandom().Int(0, TauntTextCount);
    (*free)->Say(LocalizationText::GetText("talkenemy" + std::to_string(text)), ShowSeconds);
}

void Speech::QueueChatter() {
    // Draws from 3 to 7, which leaves out the lines for victory, defeat and skills.
    queued_ = static_cast<Line>(GameRandom().Int(FirstChatter, LineCount));
}

void Speech::MaybeQueueChatter() {
    if (GameRandom().Int(0, 2) == 0) QueueChatter();
}

void Speech::SayQueued() {
    // The exchange empties the queue, so a queued line is said once.
    if (queued_) Say(*std::exchange(queued_, std::nullopt));
}
