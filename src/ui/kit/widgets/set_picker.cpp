#include "ui/kit/widgets/set_picker.h"

#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(SetPicker)

namespace {

constexpr Color PickedDot = Color::Hex(0xffd23c), OtherDot = Color::Hex(0x7f8ce0);
constexpr float AboveDots = 10;

}  // namespace

void SetPicker::Bind(Binder& bind) {
    bind.Part("previousButton", previous_);
    bind.Part("nextButton", next_);
    bind.Part("plate/label", name_);
    bind.Parts("plate/dots", dots_);
    bind.Value("name", nameKey_);
    bind.On("Step", this, &SetPicker::Step);
}

void SetPicker::Show(int count, int picked) {
    count_ = count;
    picked_ = picked;
    if (nameOf)
        name_->SetText(nameOf(picked));
    else
        name_->SetText(
            Text::Format(nameKey_.empty() ? "{0}" : LocalizationText::GetText(nameKey_), picked + 1));
    for (int n = 0; Image * dot : dots_) {
        dot->object->SetActive(GoesRound() && n < count);
        dot->color = n++ == picked ? PickedDot : OtherDot;
    }
    const bool dotted = GoesRound() && !dots_.empty() && dots_.front()->object->Parent()->ActiveSelf();
    name_->object->SetAnchored({0, dotted ? AboveDots : 0});
    previous_->SetInteractable(GoesRound() ? count > 1 : picked > 0);
    next_->SetInteractable(GoesRound() ? count > 1 : picked < count - 1);
}

void SetPicker::Step(int by) {
    if (count_ <= 1) return;
    const int wanted = (picked_ + by + count_) % count_;
    if (mayPick && !mayPick(wanted)) return;
    ButtonSound::Play();
    Show(count_, wanted);
    if (onPick) onPick(wanted);
}
