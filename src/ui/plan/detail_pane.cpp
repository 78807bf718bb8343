/*
 * Connects a pane to the parts in its screen file and fills in the heading; Show empties the lines
 * and hands them to the caller, who writes the rest.
 */
#include "ui/plan/detail_pane.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/info_lines.h"

REGISTER_COMPONENT(DetailPane)

void DetailPane::Bind(Binder& bind) {
    bind.Part("picture", picture);
    bind.Part("gauge", gauge);
    bind.Part("lines", lines);
    bind.Part("nameText", name_);
    bind.Part("levelText", level_);
}

InfoLines& DetailPane::Show(std::string name, std::string level) {
    name_->SetText(std::move(name));
    // Written even if empty, so that the level of the previous item doesn't stay.
    level_->SetText(std::move(level));
    return lines->Clear();
}
