#include "battle/hud/speech.h"

#include <algorithm>
#include <cmath>

#include "battle/hud/talk_box.h"
#include "battle/hud/trace_target.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/base/random.h"
#include "engine/scene/object.h"
#include "engine/ui/screen_file.h"

namespace {

constexpr float ShowSeconds = 2;
// Above the hero's feet. The reward's window has the room over his head after a victory.
constexpr float Height = 3, VictoryHeight = 1.7f;
constexpr int Stands = 4, Taunts = 4;

}  // namespace

Speech::Speech(Object& layer, Object& hero) {
    for (int i = 0; i < Stands; ++i)
        stands_.push_back(ScreenFile::Make("TalkBoxStand", &layer)->Get<TalkBox>());
    for (size_t line = 0; line < Lines; ++line) {
        Object* bubble = ScreenFile::Make(line == Victory ? "TalkBoxAside" : "TalkBox", &layer);
        bubble->Get<TraceTarget>()->SetTarget(&hero, line == Victory ? VictoryHeight : Height);
        lines_[line] = bubble->Get<TalkBox>();
    }
    for (int i = 0; i < layer.ChildCount(); ++i) layer.Child(i)->SetActive(false);
}

void Speech::Prepare() {
    for (size_t line = 0; line < Lines; ++line)
        lines_[line]->Write(LocalizationText::GetText("talkbox" + FormatString::TextTwoDigits(int(line))));
}

void Speech::Say(Line line) {
    for (TalkBox* other : lines_) other->Hide();
    lines_[line]->ShowFor(ShowSeconds);
}

void Speech::Hide() {
    for (TalkBox* line : lines_) line->Hide();
    for (TalkBox* stand : stands_) stand->Hide();
}

void Speech::Taunt() {
    const std::string key = "talkenemy" + std::to_string(Dice().Int(0, Taunts));
    const auto free = std::ranges::find_if(stands_, [](TalkBox* stand) { return !stand->IsOn(); });
    if (free != stands_.end()) (*free)->Say(PlaceToTaunt(), LocalizationText::GetText(key), ShowSeconds);
}

// Returns one that no other bubble covers, if it finds any in a few tries.
Vec2 Speech::PlaceToTaunt() const {
    constexpr int Tries = 20;
    constexpr Vec2 Room{250, 80};  // of a bubble
    Vec2 place;
    const auto covers = [&](const TalkBox* stand) {
        const Vec2 apart = stand->object->Anchored() - place;
        return stand->IsOn() && std::abs(apart.x) < Room.x && std::abs(apart.y) < Room.y;
    };
    for (int i = 0; i < Tries; ++i) {
        const float side = Dice().Int(0, 2) == 0 ? -1.f : 1.f;
        place = {side * Dice().Float(180, 420), Dice().Float(50, 180)};
        if (std::ranges::none_of(stands_, covers)) break;
    }
    return place;
}

void Speech::QueueChatter() {
    queued_ = static_cast<Line>(Dice().Int(FirstChatter, Lines));
}

void Speech::MaybeQueueChatter() {
    if (Dice().Int(0, 2) == 0) QueueChatter();
}

void Speech::SayQueued() {
    if (queued_) Say(*std::exchange(queued_, {}));
}
