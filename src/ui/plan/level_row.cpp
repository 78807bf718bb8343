#include "ui/plan/level_row.h"

#include "assets/assets.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/player.h"
#include "ui/kit/ink.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(LevelRow)

void LevelRow::Bind(Binder& bind) {
    bind.Part("", back_);
    bind.Part("nameText", name_);
    bind.Part("note", note_);
    bind.Part("done", done_);
    bind.Part("lock", lock_);
    bind.Part("face", face_);
    bind.Part("select", select_);
    bind.Part("enter", button);
}

void LevelRow::Show(std::string name, std::string note, State state) {
    const bool locked = state == State::Locked;
    back_->color = locked ? Ink::Closed : Ink::Plain;
    name_->SetText(std::move(name));
    name_->color = select_->ActiveSelf() ? Ink::Value : locked ? Ink::Faint : Ink::Plain;
    note_->SetText(std::move(note));
    note_->color = locked ? Ink::Faint : Ink::Note;
    done_->SetActive(state == State::Done);
    lock_->SetActive(locked);
    face_->object->SetActive(state == State::Here);
    if (state == State::Here) face_->SetSprite(Assets::GetPlayerIcon(DataHandler::PlayData->playerIcon));
}
