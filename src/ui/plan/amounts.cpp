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

// An amount grows in steps, so that running numbers don't push their neighbors about.
float WidthFor(const std::string& text) {
    return text.size() <= 2 ? 112.f : text.size() <= 6 ? 164.f : 212.f;
}

}  // namespace

void Amounts::Bind(Binder& bind) {
    entries_.resize(size_t(object->ChildCount()));
    for (int n = 0; Entry & entry : entries_) {
        const std::string path = "[" + std::to_string(n++) + "]";
        bind.Part(path, entry.object);
        bind.Part(path + "/icon", entry.icon);
        bind.Part(path + "/label", entry.text);
    }
    bind.On("Tell", this, &Amounts::Tell);
    std::vector<std::string> names;  // outside the plan, whose tabs name their own
    bind.Value("names", names);
    if (!names.empty()) Delay(0, [this, names] { Show(names); });
}

void Amounts::Define(std::string name, SpriteRef icon, std::function<std::string()> text) {
    own_[std::move(name)] = {std::move(icon), std::move(text)};
}

void Amounts::Show(const std::vector<std::string>& names) {
    for (size_t n = 0; n < entries_.size(); ++n)
        entries_[n].object->SetActive(n < names.size() && Assign(entries_[n], names[n]));
}

bool Amounts::Assign(Entry& entry, const std::string& name) {
    entry = {entry.object, entry.icon, entry.text};
    if (const auto own = own_.find(name); own != own_.end()) {
        entry.own = &own->second;
        entry.icon->SetSprite(entry.own->icon);
    } else if (const GoodsKind* kind = GoodsKind::Find(name)) {
        entry.type = kind->type;
        entry.id = kind->id;
        entry.icon->SetSprite(Assets::GetIcon(kind->type, kind->id));
    } else {
        Log::Error("{}: no amount {}", object->Path(), name);
        return false;
    }
    entry.object->Rename(name);
    Follow(entry);
    return true;
}

void Amounts::Follow(Entry& entry) {
    if (entry.own) {
        entry.text->SetText(entry.own->text());
    } else {
        const BigInt held = DataHandler::GetGoodsCount(entry.type, entry.id);
        if (entry.shown == held) return;
        entry.shown = held;
        entry.text->SetText(GoodsLook::AmountText(entry.type, entry.id, held));
    }
    const bool runs = entry.type == GoodsType::Currency && entry.id == Currency::Gold;
    const Vec2 size{WidthFor(runs ? "999.9A" : entry.text->Text()), entry.object->Rectangle().size.y};
    if (size != entry.object->Rectangle().size) entry.object->SetSize(size);
}

// Tickets and coins change without a report of the store, so the amounts look for themselves.
void Amounts::LateFrame() {
    for (Entry& entry : entries_)
        if (entry.object->ActiveSelf() && (!frozen_.Any() || entry.type == unfrozenType_)) Follow(entry);
}

Hold Amounts::FreezeAllBut(int type) {
    unfrozenType_ = type;
    return frozen_.Take();
}

void Amounts::Tell(int n) {
    const Entry& entry = entries_.at(size_t(n));
    const bool gems = entry.type == GoodsType::Currency && entry.id == Currency::Gems;
    if (!entry.own) GoodsInfoPopup::Open(entry.type, gems ? Currency::FreeGems : entry.id);
}
