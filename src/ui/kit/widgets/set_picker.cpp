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

void SetPicker::Show(int count, int selected) {
    count_ = count;
    picked_ = selected;
    if (nameOf)
        name_->SetText(nameOf(selected));
    else
        name_->SetText(
            Text::Format(nameKey_.empty() ? "{0}" : LocalizationText::GetText(nameKey_), selected + 1));
    for (int index = 0; Image * dot : dots_) {
        dot->object->SetActive(GoesRound() && index < count);
        dot->color = index++ == selected ? PickedDot : OtherDot;
    }
    const bool hasDots = GoesRound() && !dots_.empty() && dots_.front()->object->Parent()->ActiveSelf();
    name_->object->SetAnchored({0, hasDots ? AboveDots : 0});
    previous_->SetInteractable(GoesRound() ? count > 1 : selected > 0);
    next_->SetInteractable(GoesRound() ? count > 1 : selected < count - 1);
}

void SetPicker::Step(int change) {
    if (count_ <= 1) return;
    const int index = (picked_ + change + count_) % count_;
    if (mayPick && !mayPick(index)) return;
    ButtonSound::Play();
    Show(count_, index);
    if (onPick) onPick(index);
}
