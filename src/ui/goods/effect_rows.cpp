#include "ui/goods/effect_rows.h"

#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/part_of.h"

void EffectRows::Begin(Object* list) {
    list_ = list;
    used_ = 0;
}

void EffectRows::Add(std::string title, std::string value) {
    if (used_ == rows_.size()) rows_.push_back(ScreenFile::Make(template_, list_.Get()));
    Object* row = rows_[used_++].Get();
    PartOf<Label>(*row, "name").SetText(std::move(title));
    PartOf<Label>(*row, "value").SetText(std::move(value));
    row->SetActive(true);
}

void EffectRows::End() {
    for (size_t i = used_; i < rows_.size(); ++i) rows_[i]->SetActive(false);
}
