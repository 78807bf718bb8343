/*
 * Refills a list in one pass: Begin, an Add for each row, then End.
 */
#include "ui/goods/effect_rows.h"

#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/part_of.h"

void EffectRows::Begin(Object* list) {
    list_ = list;
    shownCount_ = 0;
}

void EffectRows::Add(std::string title, std::string value) {
    // Makes a row only when the existing ones are used up: after a pass of 3, a pass of 5 makes 2.
    if (shownCount_ == rows_.size()) rows_.push_back(ScreenFile::MakeFromTemplate(template_, list_.Get()));
    Object* row = rows_[shownCount_++].Get();
    PartOf<Label>(*row, "name").SetText(std::move(title));
    PartOf<Label>(*row, "value").SetText(std::move(value));
    row->SetActive(true);
}

void EffectRows::End() {
    for (size_t i = shownCount_; i < rows_.size(); ++i) rows_[i]->SetActive(false);
}
