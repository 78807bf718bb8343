/*
 * Shows the frame rate, battle time and basic attack damage per second over the game, along with a
 * table of damage by skill that can be toggled. EverySecond advances the battle's damage meter and
 * the overlay's own clock, and Frame turns both into text. The battle is fetched anew on each
 * call, so no reference to an old one is kept.
 */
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
    bind.Part("statistics/frames", frameRate_);
    bind.Part("statistics/time", time_);
    bind.Part("statistics/blows", attackDamage_);
    bind.Part("table", table_);
    bind.Part("table/clock", meterTime_);
    bind.Part("table/rows", rows_);
    bind.On("ToggleTable", [this](const HandlerValue&) { table_->SetActive(!table_->IsActiveSelf()); });
}

void TestOverlay::EverySecond() {
    Combat& combat = BattleManager::CurrentBattle().combat;
    // A pause stops both counts, so paused time doesn't lower the damage per second.
    if (combat.field.IsPaused()) return;
    combat.meter.AddSecond();
    ++battleSeconds_;
}

void TestOverlay::Frame() {
    // Only the canvas is switched, not the object, so the overlay can show itself again once the
    // full screen closes.
    object->Get<Canvas>()->SetEnabled(!Screens::IsFullScreenOpen());
    const float seconds = Time::RealDelta();
    // A delta of 0 would divide by zero, so the old text stays. 0.02 seconds gives "50.0 FPS
    // (20.0ms)".
    if (seconds > 0) frameRate_->SetText(Text::Format("{0:N1} FPS ({1:N1}ms)", 1 / seconds, seconds * 1000));
    time_->SetText(TextTime(battleSeconds_));
    attackDamage_->SetText(
        TextBigNumber(BattleManager::CurrentBattle().combat.meter.BasicAttackDamagePerSecond()));
    if (table_->IsActiveSelf()) DrawTable();
}

// Each skill is shown in the row of its slot. The values appear after its first hit.
void TestOverlay::DrawTable() {
    const DamageMeter& meter = BattleManager::CurrentBattle().combat.meter;
    meterTime_->SetText("DPS\n" + TextTime(meter.Seconds()));
    // The layout sets the number of rows: a skill whose slot has no row isn't shown, and a row
    // without a skill is hidden.
    for (int slot = 0; slot < rows_->ChildCount(); ++slot) {
        Object& row = *rows_->Child(slot);
        const SkillTotals* skill = nullptr;
        for (const SkillTotals& candidate : meter.Skills())
            if (candidate.slot == slot) skill = &candidate;
        row.SetActive(skill != nullptr);
        if (!skill) continue;
        PartOf<Button>(row, "tile").SetEnabled(false);  // It only shows a picture.
        PartOf<GoodsItem>(row, "tile").SetGoods(GoodsType::ActiveSkill, skill->skillId, -1);
        PartOf<Label>(row, "nameText").SetText(GetGoodsName(GoodsType::ActiveSkill, skill->skillId));
        // The order must match the cells of a row in the layout, which are filled by index. A row
        // may have at most six cells, one for each text.
        const std::string values[] = {
            TextBigNumber(skill->totalDamage),     TextBigNumber(skill->DamagePerSecond()),
            std::to_string(skill->uses),           TextBigNumber(skill->DamagePerUse()),
            TextBigNumber(skill->BestUseDamage()), std::to_string(skill->hits)};
        Object& cells = PartOf(row, "values");
        for (int i = 0; i < cells.ChildCount(); ++i)
            cells.Child(i)->Get<Label>()->SetText(skill->hits > 0 ? values[i] : "");
    }
}
