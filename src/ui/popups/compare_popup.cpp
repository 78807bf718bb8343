/*
 * Shows one or two pieces of armour in a layout chosen by mode. The static Open finds the popup in
 * the popup layer, draws the pieces and then shows it with its texts. Withdraw closes it the same
 * way, and both do nothing if it isn't found.
 */
#include "ui/popups/compare_popup.h"

#include "data/records/armor.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/compare_item.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(ComparePopup)

namespace {

// What each mode shows.
struct Layout {
    Vec2 size;
    // These say whether the worn piece, the other piece, the button group and the red button in it
    // are visible.
    bool worn, other, buttons, red;
};
// Indexed by Mode, so the rows must keep the order of that enum.
constexpr Layout Layouts[] = {
    {{1028, 540}, true, true, false, false},  // BothToLook
    {{508, 640}, true, false, true, false},   // WornInASet
    {{508, 640}, true, false, true, true},    // Worn
    {{508, 640}, false, true, true, true},    // Other
    {{1028, 640}, true, true, true, true},    // Both
};
constexpr float BelowOther = 254;  // where the buttons stand when both pieces are shown

const char* Arrow(int worn, int other) {
    // Judges the other piece by level: 7 against a worn 5 gives the higher arrow.
    return other > worn ? "ui/statHigher" : other == worn ? "ui/statEqual" : "ui/statLower";
}

}  // namespace

void ComparePopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("line", line_);
    bind.Part("buttons", buttons_);
    bind.Part("buttons/no", red_);
    bind.Part("buttons/no/txt", no_);
    bind.Part("buttons/yes/txt", yes_);
    bind.Part("pieces/worn", worn_);
    bind.Part("pieces/other", other_);
    bind.Part("pieces/other/name/arrow", arrow_);
}

void ComparePopup::Open(Mode mode, const cArmor& worn, const cArmor& other, PopupText text) {
    auto* popup = PopupLayer::Find<ComparePopup>();
    if (!popup) return;
    popup->Draw(mode, worn, other);
    popup->Show(std::move(text), {});
}

void ComparePopup::Withdraw() {
    if (auto* popup = PopupLayer::Find<ComparePopup>()) popup->Close();
}

void ComparePopup::Draw(Mode mode, const cArmor& worn, const cArmor& other) {
    const Layout& layout = Layouts[mode];
    const bool both = layout.worn && layout.other;
    object->SetSize(layout.size);
    line_->SetActive(both);
    worn_->object->SetActive(layout.worn);
    other_->object->SetActive(layout.other);
    // The lock state is passed on only in modes with buttons.
    worn_->Show(worn, layout.buttons && worn.isLock);
    other_->Show(other, layout.buttons && other.isLock);
    // A single piece has nothing to compare with, so its sprite is fixed.
    arrow_->SetSprite(both ? Arrow(worn.lv, other.lv) : "ui/statHigher");

    buttons_->SetActive(layout.buttons);
    // Only x changes: 254 beside two pieces, 0 below one.
    buttons_->SetAnchored({both ? BelowOther : 0, buttons_->Anchored().y});
    red_->object->SetActive(layout.red);
    // The other piece decides whenever it is shown, so in mode Both a locked worn piece doesn't
    // disable the button.
    red_->SetInteractable(!(layout.other ? other : worn).isLock);
}
