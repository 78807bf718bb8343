/*
 * Fills a row for buying levels and plays the effects of a purchase. Show sets texts, colors and
 * picture from the state and always brings the button back. ShowStatus swaps the button for a
 * text, so it has to come after Show and lasts until the next one. PlaySuccess and PlayFailure
 * leave the contents as they are, so new values need another Show.
 */
#include "ui/plan/buy_row.h"

#include <algorithm>

#include "assets/assets.h"
#include "engine/draw/particles.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/value_preview.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(BuyRow)

namespace {

// Notes beside a level all begin at the same indent, unless the level is too long for it.
constexpr float MinNoteIndent = 94, LevelNoteGap = 16;

}  // namespace

void BuyRow::Bind(Binder& bind) {
    bind.Part("body", body_);
    bind.Part("body", background_);
    bind.Part("body/icon", icon_);
    bind.Part("body/spark", spark_);
    bind.Part("body/nameText", name_);
    // Read here because PositionTexts moves the name later, and its place in the screen file would
    // be lost.
    if (name_) nameYAboveNote_ = name_->object->AnchoredPosition().y;
    bind.Part("body/levelText", level_);
    bind.Part("body/note", note_);
    bind.Part("body/chance", chance_);
    bind.Part("body/state", status_);
    bind.Part("body/values", values);
    bind.Part("buyButton", button);
}

void BuyRow::Show(Content content) {
    const bool available = content.state == Content::Available, locked = content.state == Content::Locked;
    background_->color = available ? TextColors::Plain : TextColors::LockedPicture;
    // A locked row shows a smaller lock in place of its picture, so the shadow color below is left
    // to goods that aren't owned.
    icon_->SetSprite(locked ? Assets::GetLockIcon(true) : std::move(content.icon));
    icon_->object->SetScale(locked ? 0.7f : 1);
    icon_->color = content.state == Content::NotOwned ? TextColors::HalfShadow : TextColors::Plain;
    name_->color = available ? TextColors::Plain : TextColors::Faint;
    name_->SetText(std::move(content.name));
    level_->SetText(std::move(content.level));
    note_->SetText(std::move(content.note));
    // Must follow the level and note texts, which it tests and measures.
    PositionTexts();
    chance_->SetText(std::move(content.chance));
    values->object->SetActive(!locked);
    status_->color = available ? TextColors::Value : locked ? TextColors::Plain : TextColors::Faint;
    // Clears the status of an earlier ShowStatus. The color set above is the one a following
    // ShowStatus will use.
    status_->SetText({});
    button->object->SetActive(true);
}

void BuyRow::PositionTexts() {
    // Without level and note the name moves to y = 0.
    const bool leveled = !level_->Text().empty(), nameOnly = !leveled && note_->Text().empty();
    name_->object->SetAnchoredPosition({name_->object->AnchoredPosition().x, nameOnly ? 0 : nameYAboveNote_});
    // A level 60 wide needs 76, so the note starts at 94; one 90 wide pushes it to 106. Without a
    // level the note takes the level's place.
    const float indent = leveled ? std::max(MinNoteIndent, level_->TextSize().x + LevelNoteGap) : 0;
    note_->object->SetAnchoredPosition(level_->object->AnchoredPosition() + Vec2{indent, 0});
}

void BuyRow::ShowStatus(std::string text) {
    status_->SetText(std::move(text));
    button->object->SetActive(false);
}

void BuyRow::PlaySuccess() {
    values->PlayLevelUp();
    if (auto* spark = spark_->Get<Particles>()) spark->Play();
}

void BuyRow::PlayFailure() {
    // A failure during the last shake ends that shake first, so the two don't add up.
    Tween::KillAll(body_);
    Tween::Shake(body_, 0.25f, 6).UseRealTime();
}
