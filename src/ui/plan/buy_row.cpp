#include "ui/plan/buy_row.h"

#include <algorithm>

#include "assets/assets.h"
#include "engine/draw/particles.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/ink.h"
#include "ui/kit/widgets/now_next.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(BuyRow)

namespace {

constexpr float LevelColumn = 94, AfterLevel = 16;  // Notes line up, unless a level is long.

}  // namespace

void BuyRow::Bind(Binder& bind) {
    bind.Part("body", body_);
    bind.Part("body", back_);
    bind.Part("body/icon", icon_);
    bind.Part("body/spark", spark_);
    bind.Part("body/nameText", name_);
    if (name_) nameAboveNote_ = name_->object->Anchored().y;
    bind.Part("body/levelText", level_);
    bind.Part("body/note", note_);
    bind.Part("body/chance", chance_);
    bind.Part("body/state", conclusion_);
    bind.Part("body/values", values);
    bind.Part("buyButton", button);
}

void BuyRow::Show(Head head) {
    const bool available = head.look == Head::Open, locked = head.look == Head::Locked;
    back_->color = available ? Ink::Plain : Ink::Closed;
    icon_->SetSprite(locked ? Assets::GetLockIcon(true) : std::move(head.icon));
    icon_->object->SetScale(locked ? 0.7f : 1);
    icon_->color = head.look == Head::NotOwned ? Ink::Shadow : Ink::Plain;
    name_->color = available ? Ink::Plain : Ink::Faint;
    name_->SetText(std::move(head.name));
    level_->SetText(std::move(head.level));
    note_->SetText(std::move(head.note));
    Arrange();
    chance_->SetText(std::move(head.chance));
    values->object->SetActive(!locked);
    conclusion_->color = available ? Ink::Value : locked ? Ink::Plain : Ink::Faint;
    conclusion_->SetText({});
    button->object->SetActive(true);
}

void BuyRow::Arrange() {
    const bool leveled = !level_->Text().empty(), nameOnly = !leveled && note_->Text().empty();
    name_->object->SetAnchored({name_->object->Anchored().x, nameOnly ? 0 : nameAboveNote_});
    const float indent = leveled ? std::max(LevelColumn, level_->TextSize().x + AfterLevel) : 0;
    note_->object->SetAnchored(level_->object->Anchored() + Vec2{indent, 0});
}

void BuyRow::Conclude(std::string text) {
    conclusion_->SetText(std::move(text));
    button->object->SetActive(false);
}

void BuyRow::Succeed() {
    values->Jump();
    if (auto* spark = spark_->Get<Particles>()) spark->Play();
}

void BuyRow::Fail() {
    Tween::KillAll(body_);
    Tween::Shake(body_, 0.25f, 6).OnRealTime();
}
