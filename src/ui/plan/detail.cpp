/*
 * Binds the parts of a pane and writes its name and level; Show needs Bind to have run, and
 * returns the emptied lines so that the caller can chain new ones.
 */
#include "ui/plan/detail.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/lines.h"

REGISTER_COMPONENT(Detail)

void Detail::Bind(Binder& bind) {
    bind.Part("picture", picture);
    bind.Part("gauge", gauge);
    bind.Part("lines", lines);
    bind.Part("nameText", name_);
    bind.Part("levelText", level_);
}

Lines& Detail::Show(std::string name, std::string level) {
    name_->SetText(std::move(name));
    // An omitted level is empty and so erases that of the item shown before.
    level_->SetText(std::move(level));
    return lines->Clear();
}
