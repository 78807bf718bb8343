/*
 * Fills a row from an Expedition. A locked area shows only its name and the condition that unlocks
 * it, any other area its note, wanted elements and rewards. Bind must have run before Show, which
 * uses the bound parts unchecked. Show sets the visibility of the parts in both cases, so the same
 * row can be filled again for another expedition.
 */
#include "growth/pets/area_row.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/pets/expedition.h"
#include "store/families/player.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/ink.h"

REGISTER_COMPONENT(AreaRow)

using LocalizationText::GetText;
using enum Expedition::State;

void AreaRow::Bind(Binder& bind) {
    bind.Part("", back_);
    bind.Part("nameText", name_);
    bind.Part("note", note_);
    // "elements" and "finds" are each bound twice: as one object, to hide the whole line, and as a
    // list of places to fill.
    bind.Part("elements", elementLine_);
    bind.Parts("elements", elements_);
    bind.Part("finds", findLine_);
    bind.Parts("finds", finds_);
    bind.Part("closed", closed_);
    bind.Part("closed/label", condition_);
    bind.Part("badge", dot_);
}

void AreaRow::Show(const Expedition& expedition) {
    const bool locked = expedition.Now() == Closed;
    back_->color = locked ? Ink::Closed : Ink::Plain;
    name_->SetText(Text::Format(GetText("stage_areanum"), expedition.Area()));
    name_->color = locked ? Ink::Faint : Ink::Plain;
    dot_->SetActive(expedition.Now() == Back);
    closed_->SetActive(locked);
    for (Object* part : {note_->object, elementLine_, findLine_}) part->SetActive(!locked);
    // The lines hidden above may keep their old content, since the next Show for an open area
    // overwrites it.
    if (locked)
        return condition_->SetText(
            Text::Format(GetText("all_stage_unlock"), expedition.Area(), DataHandler::Const->stageMax));

    ShowNote(expedition);
    const auto wantedElements = expedition.Wishes({});
    // The loop runs over the places, not the wishes: with three places and two wishes the third is
    // hidden, and wishes beyond the last place are left out.
    for (size_t index = 0; index < elements_.size(); ++index) {
        elements_[index]->object->SetActive(index < wantedElements.size());
        if (index < wantedElements.size())
            elements_[index]->SetSprite(Assets::GetPetTypeIcon(int(wantedElements[index].element)));
    }
    // The earnings come first, followed by only the first of the row's own rewards. If places run
    // short, that one is the first to be dropped.
    std::vector<nGoods> rewards = expedition.Earnings();
    if (!expedition.Row().rewards.empty()) rewards.emplace_back(expedition.Row().rewards.front());
    for (size_t index = 0; index < finds_.size(); ++index) {
        finds_[index]->object->SetActive(index < rewards.size());
        if (index < rewards.size()) finds_[index]->SetData(rewards[index]);
    }
}

void AreaRow::ShowNote(const Expedition& expedition) {
    // Sets text and colour together, so that no colour remains from an earlier state.
    const auto write = [this](std::string text, Color ink) {
        note_->SetText(std::move(text));
        note_->color = ink;
    };
    switch (expedition.Now()) {
        case Away: return write(FormatString::TextTimeLeftExact(expedition.Left()), Ink::Value);
        case Back: return write(GetText("pet_search_comp"), Ink::Better);
        // Show returns early for a closed area, so this is an open one whose pets are neither away
        // nor back.
        default:
            write(GetText("pet_search_pp") + " " + FormatString::TextInt(expedition.Row().pp), Ink::Note);
    }
}
