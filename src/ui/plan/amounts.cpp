/*
 * Shows a row of amounts, either goods the player holds or values from callbacks, and keeps them
 * current. Show gives each entry a name, SetEntry resolves it to a custom amount or a kind of
 * goods, and UpdateEntry writes the text and fits the width. LateFrame runs UpdateEntry for the
 * visible entries, except those whose type is frozen.
 */
#include "ui/plan/amounts.h"

#include <algorithm>

#include "assets/assets.h"
#include "data/records/currency.h"
#include "data/records/goods.h"
#include "data/records/goods_kinds.h"
#include "engine/base/log.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/goods.h"
#include "ui/goods/goods_look.h"
#include "ui/popups/goods_info_popup.h"

REGISTER_COMPONENT(Amounts)

namespace {

// The width grows in steps, so that an amount that changes often doesn't keep moving its neighbors.
float EntryWidth(const std::string& text) {
    // Two characters get 112, three to six get 164, and more get 212. The size counts bytes.
    return text.size() <= 2 ? 112.f : text.size() <= 6 ? 164.f : 212.f;
}

}  // namespace

void Amounts::Bind(Binder& bind) {
    // The children in the screen file set how many amounts fit; Show ignores names beyond that.
    entries_.resize(size_t(object->ChildCount()));
    for (int index = 0; Entry & entry : entries_) {
        const std::string path = "[" + std::to_string(index++) + "]";
        bind.Part(path, entry.object);
        bind.Part(path + "/icon", entry.icon);
        bind.Part(path + "/label", entry.text);
    }
    bind.On("Tell", this, &Amounts::ShowInfo);
    std::vector<std::string> names;  // The screen files of windows set them. Full screens call Show.
    bind.Value("names", names);
    // Show is put off instead of run within Bind, so custom amounts added in the meantime are
    // found.
    if (!names.empty()) Delay(0, [this, names] { Show(names); });
}

// Entries point to the value in the map, which stays in place when other names are added. Adding a
// name again replaces its value: a visible entry takes the new text at its next update, but the
// new icon only at the next Show.
void Amounts::AddCustomAmount(std::string name, SpriteRef icon, std::function<std::string()> text) {
    customAmounts_[std::move(name)] = {std::move(icon), std::move(text)};
}

void Amounts::Show(const std::vector<std::string>& names) {
    // With five entries and three names the last two are hidden. An unknown name hides its own
    // entry, and the others keep their places.
    for (size_t i = 0; i < entries_.size(); ++i)
        entries_[i].object->SetActive(i < names.size() && SetEntry(entries_[i], names[i]));
}

bool Amounts::SetEntry(Entry& entry, const std::string& name) {
    // Keeps the bound parts and resets the rest. A shownCount left from other goods with an equal
    // count would make UpdateEntry skip the new text.
    entry = {entry.object, entry.icon, entry.text};
    // A custom amount wins over goods of the same name.
    if (const auto custom = customAmounts_.find(name); custom != customAmounts_.end()) {
        entry.custom = &custom->second;
        entry.icon->SetSprite(entry.custom->icon);
    } else if (const GoodsKind* kind = GoodsKind::Find(name)) {
        entry.type = kind->type;
        entry.id = kind->id;
        entry.icon->SetSprite(Assets::GetIcon(kind->type, kind->id));
    } else {
        Log::Error("{}: no amount is named {}", object->Path(), name);
        return false;
    }
    entry.object->Rename(name);
    UpdateEntry(entry);
    return true;
}

void Amounts::UpdateEntry(Entry& entry) {
    if (entry.custom) {
        entry.text->SetText(entry.custom->getText());
    } else {
        const BigInt count = DataHandler::GetGoodsCount(entry.type, entry.id);
        // An unchanged count ends the update before any formatting. Custom amounts have no such
        // check, so their callback runs at every update.
        if (entry.shownCount == count) return;
        entry.shownCount = count;
        entry.text->SetText(GoodsLook::AmountText(entry.type, entry.id, count));
    }
    // Gold changes all the time, so its entry always has the same width.
    const bool isGold = entry.type == GoodsType::Currency && entry.id == Currency::Gold;
    // The sample has six characters, so gold is always 164 wide.
    const Vec2 size{EntryWidth(isGold ? "999.9A" : entry.text->Text()), entry.object->GetPlacement().size.y};
    if (size != entry.object->GetPlacement().size) entry.object->SetSize(size);
}

// The store doesn't report every change of tickets and coins, so each frame compares all amounts with those
// that are shown.
void Amounts::LateFrame() {
    for (Entry& entry : entries_)
        if (entry.object->IsActiveSelf() && !(freezeHolds_.IsHeld() && entry.type == frozenType_))
            UpdateEntry(entry);
}

// The amounts stand still while the returned hold is kept. All holds share one frozen type, that
// of the latest call.
Hold Amounts::Freeze(int type) {
    frozenType_ = type;
    return freezeHolds_.Acquire();
}

void Amounts::ShowInfo(int index) {
    const Entry& entry = entries_.at(size_t(index));
    if (!entry.custom) GoodsInfoPopup::Open(entry.type, entry.id);
}
