/*
 * Lists effects with their values in a scrolling list, or a note if there are none. Open rebuilds
 * the rows on each call and fits the popup's height to their number.
 */
#include "ui/popups/owned_effects_popup.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll_view.h"
#include "store/derived/texts.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(OwnedEffectsPopup)

namespace {

constexpr float RowHeight = 70, VerticalPadding = 92;  // RowHeight includes the gap to the next row.

}  // namespace

void OwnedEffectsPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("list", list_);
    bind.Part("none", emptyNote_);
}

void OwnedEffectsPopup::Open(std::string title, const OrderedMap<eEffectType, int64_t>& effects) {
    auto* popup = PopupLayer::Find<OwnedEffectsPopup>();
    if (!popup) return;
    EffectRows& rows = popup->rows_;
    rows.Begin(popup->list_->Content());
    int count = 0;
    for (const auto& [type, value] : effects) {
        // Effects without a positive value get no row. They don't count for the note or the height
        // either.
        if (value <= 0) continue;
        rows.Add(FormatString::TextEffectTitle(type), "+" + FormatString::TextEffectValue(type, value));
        ++count;
    }
    rows.End();
    popup->emptyNote_->SetActive(count == 0);
    popup->Show({.title = std::move(title)}, {});
    // Three rows give 92 + 3 * 70 = 302. Up to two rows stay at the minimum of 240, and from seven
    // rows on the height is 560.
    popup->SetHeight(std::clamp(VerticalPadding + RowHeight * float(count), 240.f, 560.f));
}
