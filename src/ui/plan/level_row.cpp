#include "ui/plan/level_row.h"

#include "assets/assets.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/player.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/ink.h"
#include "ui/kit/part_of.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(LevelRow)

void LevelRow::Bind(Binder& bind) {
    bind.Part("", back_);
    bind.Part("nameText", name_);
    bind.Part("gains", gains_);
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

void LevelRow::ShowGains(const std::vector<nGoods>& goods) {
    for (int i = 0; i < gains_->ChildCount(); ++i) {
        Object& reward = *gains_->Child(i);
        reward.SetActive(i < std::ssize(goods));
        if (!reward.ActiveSelf()) continue;
        const auto& [type, id, count] = goods[size_t(i)];
        PartOf<Image>(reward, "icon").SetSprite(Assets::GetIcon(type, id));
        PartOf<Label>(reward, "label").SetText(GoodsLook::AmountText(type, id, count));
    }
}
