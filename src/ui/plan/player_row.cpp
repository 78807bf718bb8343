#include "ui/plan/player_row.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/emblems.h"
#include "ui/kit/ink.h"

REGISTER_COMPONENT(PlayerRow)

namespace {

constexpr float RoleRoom = 36, AfterLevel = 18;

}  // namespace

RowFace RowFace::Of(std::string code, std::string name, int icon, int level, eAuthentication role) {
    return {.code = std::move(code),
            .name = std::move(name),
            .face = Assets::GetPlayerIcon(icon),
            .level = level,
            .role = role};
}

void PlayerRow::Bind(Binder& bind) {
    bind.Part("face", face_);
    bind.Part("face/symbol", symbol_);
    bind.Part("role", role_);
    bind.Part("nameText", name_);
    bind.Part("levelText", level_);
    bind.Part("note", note_);
    bind.Part("state", state_);
    bind.Part("select", select_);
    if (!name_) return;
    nameStart_ = name_->object->Anchored().x;
    nameSize_ = name_->object->Rectangle().size;
}

void PlayerRow::Show(const RowFace& player, std::string note) {
    face_->SetSprite(player.face);
    symbol_->SetSprite(player.symbol);
    symbol_->object->SetActive(player.symbol != nullptr);
    const SpriteRef role = Emblems::OfRole(player.role);
    role_->object->SetActive(role != nullptr);
    role_->SetSprite(role);
    name_->SetText(player.name);
    name_->color = select_->ActiveSelf() ? Ink::Value : Ink::Plain;
    name_->object->SetAnchored({nameStart_ + (role ? RoleRoom : 0), name_->object->Anchored().y});
    level_->SetText(FormatString::TextLevel(player.level));
    note_->SetText(std::move(note));
    note_->object->SetAnchored(level_->object->Anchored() + Vec2{level_->TextSize().x + AfterLevel, 0});
}

void PlayerRow::SetState(std::string text, Color color) {
    state_->SetText(std::move(text));
    state_->color = color;
    // Beside a role's picture, a long name would reach the state.
    name_->object->SetSize(nameSize_ - Vec2{name_->object->Anchored().x - nameStart_, 0});
}
