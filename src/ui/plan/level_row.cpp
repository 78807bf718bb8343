/*
 * Draws a row according to its state. Show sets every part that depends on the state, so the same
 * row can be shown again with another one. It doesn't change the button or the selection frame,
 * but it does read the frame.
 */
#include "ui/plan/level_row.h"

#include "assets/assets.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/player.h"
#include "ui/kit/text_colors.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(LevelRow)

void LevelRow::Bind(Binder& bind) {
    bind.Part("", background_);
    bind.Part("nameText", name_);
    bind.Part("note", note_);
    bind.Part("done", doneMark_);
    bind.Part("lock", lockIcon_);
    bind.Part("face", playerIcon_);
    bind.Part("select", selectionFrame_);
    bind.Part("enter", button);
}

void LevelRow::Show(std::string name, std::string note, State state) {
    const bool locked = state == State::Locked;
    background_->color = locked ? TextColors::LockedPicture : TextColors::Plain;
    name_->SetText(std::move(name));
    // Without marksHero, the name follows the frame as it is now, so the frame must be set before
    // Show, and a later selection needs another Show.
    const bool marked = marksHero ? state == State::Current : selectionFrame_->IsActiveSelf();
    // The mark goes before the lock: a selected row that is locked has a bright name on a dark
    // background.
    name_->color = marked ? TextColors::Value : locked ? TextColors::Faint : TextColors::Plain;
    note_->SetText(std::move(note));
    note_->color = locked ? TextColors::Faint : TextColors::Note;
    doneMark_->SetActive(state == State::Done);
    lockIcon_->SetActive(locked);
    // Only the current row shows the player's icon, so the others don't request a sprite.
    playerIcon_->object->SetActive(state == State::Current);
    if (state == State::Current)
        playerIcon_->SetSprite(Assets::GetPlayerIcon(DataHandler::PlayData->playerIcon));
}
