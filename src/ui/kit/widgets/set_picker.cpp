/*
 * Steps through numbered sets with two buttons, a name and a row of dots. Show draws a given state
 * without calling onSelect. Step works out the neighbor, asks canSelect, and only then plays the
 * sound, draws and reports the choice.
 */
#include "ui/kit/widgets/set_picker.h"

#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(SetPicker)

namespace {

constexpr Color SelectedDot = Color::Hex(0xffd23c), OtherDot = Color::Hex(0x7f8ce0);
constexpr float NameHeightAboveDots = 10;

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
    selected_ = selected;
    // Without getName the sets are numbered from 1, so index 0 is written as 1.
    if (getName)
        name_->SetText(getName(selected));
    else
        name_->SetText(
            Text::Format(nameKey_.empty() ? "{0}" : LocalizationText::GetText(nameKey_), selected + 1));
    for (int index = 0; Image * dot : dots_) {
        dot->object->SetActive(WrapsAround() && index < count);
        dot->color = index++ == selected ? SelectedDot : OtherDot;
    }
    // The name moves up only if the row of dots is itself active.
    const bool hasDots = WrapsAround() && !dots_.empty() && dots_.front()->object->Parent()->IsActiveSelf();
    name_->object->SetAnchoredPosition({0, hasDots ? NameHeightAboveDots : 0});
    // Step always wraps, so without WrapsAround it is the disabled button that stops at either
    // end.
    previous_->SetInteractable(WrapsAround() ? count > 1 : selected > 0);
    next_->SetInteractable(WrapsAround() ? count > 1 : selected < count - 1);
}

void SetPicker::Step(int change) {
    // Also keeps a count of 0 away from the modulo.
    if (count_ <= 1) return;
    // Adding the count keeps the sum from going negative: one step back from 0 of 5 gives (0 - 1 +
    // 5) % 5 = 4.
    const int index = (selected_ + change + count_) % count_;
    if (canSelect && !canSelect(index)) return;
    ButtonSound::Play();
    Show(count_, index);
    if (onSelect) onSelect(index);
}
