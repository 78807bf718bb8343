#include "devtools/test_overlay.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "core/format_string.h"
#include "data/records/goods.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "store/derived/texts.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(TestOverlay)

using namespace FormatString;

void TestOverlay::Bind(Binder& bind) {
    bind.Part("figures/frames", frames_);
    bind.Part("figures/time", time_);
    bind.Part("figures/blows", blows_);
    bind.Part("table", table_);
    bind.Part("table/clock", clock_);
    bind.Part("table/rows", rows_);
    bind.On("ToggleTable", [this](const HandlerValue&) { table_->SetActive(!table_->ActiveSelf()); });
}

void TestOverlay::EverySecond() {
    const Combat& combat = BattleManager::Field().combat;
    if (combat.field.Paused()) return;
    BattleManager::Field().combat.meter.SecondPassed();
    ++seconds_;
}

void TestOverlay::Frame() {
    object->Get<Canvas>()->SetEnabled(!Screens::FullOneIsOpen());
    const float seconds = Time::Unscaled();
    if (seconds > 0) frames_->SetText(Text::Format("{0:N1} FPS ({1:N1}ms)", 1 / seconds, seconds * 1000));
    time_->SetText(TextTime(seconds_));
    blows_->SetText(TextBigNumber(BattleManager::Field().combat.meter.BlowsPerSecond()));
    if (table_->ActiveSelf()) DrawTable();
}

// Each skill is shown in the row of its slot. The values appear after its first hit.
void TestOverlay::DrawTable() {
    const DamageMeter& meter = BattleManager::Field().combat.meter;
    clock_->SetText("DPS\n" + TextTime(meter.Seconds()));
    for (int slot = 0; slot < rows_->ChildCount(); ++slot) {
        Object& row = *rows_->Child(slot);
        const SkillRecord* record = nullptr;
        for (const SkillRecord& candidate : meter.Records())
            if (candidate.row == slot) record = &candidate;
        row.SetActive(record != nullptr);
        if (!record) continue;
        PartOf<Button>(row, "tile").SetEnabled(false);  // It only shows a picture.
        PartOf<GoodsItem>(row, "tile").SetGoods(GoodsType::ActiveSkill, record->skill, -1);
        PartOf<Label>(row, "nameText").SetText(GetGoodsName(GoodsType::ActiveSkill, record->skill));
        const std::string values[] = {TextBigNumber(record->total),  TextBigNumber(record->PerSecond()),
                                      std::to_string(record->uses),  TextBigNumber(record->PerUse()),
                                      TextBigNumber(record->Best()), std::to_string(record->hits)};
        Object& cells = PartOf(row, "values");
        for (int i = 0; i < cells.ChildCount(); ++i)
            cells.Child(i)->Get<Label>()->SetText(record->hits > 0 ? values[i] : "");
    }
}
