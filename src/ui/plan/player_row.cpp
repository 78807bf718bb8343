/*
 * Fills one row of a list from a PlayerSummary. Bind stores the name's original x and size, Show
 * shifts the name to make room for a role picture, and SetState shortens it by that shift.
 * SetState therefore has to follow Show whenever the role may have changed.
 */
#include "ui/plan/player_row.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/emblems.h"
#include "ui/kit/text_colors.h"

REGISTER_COMPONENT(PlayerRow)

namespace {

constexpr float RoleIconWidth = 36, LevelNoteGap = 18;

}  // namespace

PlayerSummary PlayerSummary::Of(std::string code, std::string name, int icon, int level,
                                eAuthentication role) {
    return {.code = std::move(code),
            .name = std::move(name),
            .icon = Assets::GetPlayerIcon(icon),
            .level = level,
            .role = role};
}

void PlayerRow::Bind(Binder& bind) {
    bind.Part("face", icon_);
    bind.Part("face/symbol", symbol_);
    bind.Part("role", role_);
    bind.Part("nameText", name_);
    bind.Part("levelText", level_);
    bind.Part("note", note_);
    bind.Part("state", state_);
    bind.Part("select", selectionFrame_);
    if (!name_) return;
    nameXWithoutRole_ = name_->object->AnchoredPosition().x;
    nameSize_ = name_->object->GetPlacement().size;
}

void PlayerRow::Show(const PlayerSummary& player, std::string note) {
    icon_->SetSprite(player.icon);
    symbol_->SetSprite(player.symbol);
    symbol_->object->SetActive(player.symbol != nullptr);
    const SpriteRef role = Emblems::OfRole(player.role);
    role_->object->SetActive(role != nullptr);
    role_->SetSprite(role);
    name_->SetText(player.name);
    // The colour depends on the selection frame at this moment; a later change of selection shows
    // in the name only after another Show.
    name_->color = selectionFrame_->IsActiveSelf() ? TextColors::Value : TextColors::Plain;
    // Computed from the stored x, so that a reused row doesn't drift. A role moves the name 36 to
    // the right, and none puts it back.
    name_->object->SetAnchoredPosition(
        {nameXWithoutRole_ + (role ? RoleIconWidth : 0), name_->object->AnchoredPosition().y});
    level_->SetText(FormatString::TextLevel(player.level));
    note_->SetText(std::move(note));
    // Needs the level's text to be set already, since its width is measured here. A level 50 wide
    // puts the note 68 to the right of the level's position.
    note_->object->SetAnchoredPosition(level_->object->AnchoredPosition() +
                                       Vec2{level_->TextSize().x + LevelNoteGap, 0});
}

void PlayerRow::SetState(std::string text, Color color) {
    state_->SetText(std::move(text));
    state_->color = color;
    // Beside a role's picture, a long name would reach the state.
    name_->object->SetSize(nameSize_ - Vec2{name_->object->AnchoredPosition().x - nameXWithoutRole_, 0});
}
