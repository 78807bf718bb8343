/*
 * Fills one row of the area list from an Expedition. Show draws either the locked look or the open
 * one, and for an open area ShowNote writes the line that depends on the state. The row keeps
 * nothing of the expedition, so it shows a change only when Show runs again.
 */
#include "growth/pets/expedition_row.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/pets/expedition.h"
#include "store/families/player.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/text_colors.h"

REGISTER_COMPONENT(ExpeditionRow)

using LocalizationText::GetText;
using enum Expedition::State;

void ExpeditionRow::Bind(Binder& bind) {
    bind.Part("", background_);
    bind.Part("nameText", name_);
    bind.Part("note", note_);
    bind.Part("elements", elementLine_);
    bind.Parts("elements", elements_);
    bind.Part("finds", rewardLine_);
    bind.Parts("finds", rewards_);
    bind.Part("closed", lockedPane_);
    bind.Part("closed/label", lockReason_);
}

void ExpeditionRow::Show(const Expedition& expedition) {
    const bool locked = expedition.CurrentState() == Locked;
    background_->color = locked ? TextColors::LockedPicture : TextColors::Plain;
    name_->SetText(Text::Format(GetText("stage_areanum"), expedition.Area()));
    name_->color = locked ? TextColors::Faint : TextColors::Plain;
    lockedPane_->SetActive(locked);
    for (Object* part : {note_->object, elementLine_, rewardLine_}) part->SetActive(!locked);
    // A locked row is finished here. Its note, elements and rewards keep their old contents, which
    // stay out of sight because their parts were just hidden.
    if (locked)
        return lockReason_->SetText(
            Text::Format(GetText("all_stage_unlock"), expedition.Area(), DataHandler::Const->stageMax));

    ShowNote(expedition);
    // No pets are passed because only the elements are read here, not whether they are met.
    const auto wantedElements = expedition.ElementWishes({});
    // The number of icons is fixed by the screen. With three icons and two wishes, the third icon
    // is hidden.
    for (size_t index = 0; index < elements_.size(); ++index) {
        elements_[index]->object->SetActive(index < wantedElements.size());
        if (index < wantedElements.size())
            elements_[index]->SetSprite(Assets::GetPetTypeIcon(int(wantedElements[index].element)));
    }
    std::vector<nGoods> rewards = expedition.Earnings();
    // The area's first reward is always given. The second one depends on the party.
    if (!expedition.Row().rewards.empty()) rewards.emplace_back(expedition.Row().rewards.front());
    for (size_t index = 0; index < rewards_.size(); ++index) {
        rewards_[index]->object->SetActive(index < rewards.size());
        if (index < rewards.size()) rewards_[index]->SetData(rewards[index]);
    }
}

void ExpeditionRow::ShowNote(const Expedition& expedition) {
    // Sets the color together with the text, because the same row can be drawn again in another
    // state.
    const auto write = [this](std::string text, Color color) {
        note_->SetText(std::move(text));
        note_->color = color;
    };
    switch (expedition.CurrentState()) {
        case Away:
            return write(FormatString::TextTimeLeftExact(expedition.RemainingTime()), TextColors::Value);
        case Returned: return write(GetText("pet_search_comp"), TextColors::Better);
        // This is for Idle. Locked doesn't get here, because Show returns before it calls
        // ShowNote.
        default:
            write(GetText("pet_search_pp") + " " + FormatString::TextInt(expedition.Row().pp),
                  TextColors::Note);
    }
}
