#include "modes/stages/stages_screen.h"

#include "assets/looks/avatar.h"
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "battle/modes/stage_rewards.h"
#include "battle/spawn/stage_waves.h"
#include "combat/fighters/hero.h"
#include "combat/hit.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "data/records/currency.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail.h"
#include "ui/plan/level_row.h"
#include "ui/plan/lines.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(StagesScreen)

namespace {

using DataHandler::PlayData;
using LocalizationText::GetText;

bool Reachable(int stage) {
    return Global::TestMode || DataHandler::IsStageOpen(stage);
}

LevelRow::State StateOf(int stage) {
    using enum LevelRow::State;
    if (stage == PlayData->curStage) return Here;
    if (!Reachable(stage)) return Locked;
    return DataHandler::IsStageCleared(stage) ? Done : Open;
}

constexpr int TenthOfPercent = 1000;  // A tile has no space for more digits.

// Lists the gold and experience for a win with the hero's bonuses, and then the possible drops with their
// chances instead of counts. Unless the hero repeats a stage, a win pays the gold and experience of the next
// stage.
void ListRewards(Lines& lines, int stage) {
    const dArea& row = DataHandler::GetArea(stage);
    const dArea& payingStage =
        PlayData->stageRepeat ? row : DataHandler::GetArea(DataHandler::GetStageAfter(stage));
    const auto withBonus = [](const BigInt& value, eEffectType bonus) {
        const int64_t fromPassives = BattleManager::Field().hero.passives.Standing(bonus);
        return Damage::Part(value, StatTotals::Instance.Total(bonus) + fromPassives);
    };
    std::vector<nGoods> goods{
        {GoodsType::Currency, Currency::Gold, withBonus(payingStage.gold, eEffectType::GoldDropRate)},
        {GoodsType::Exp, 0, withBonus(payingStage.exp, eEffectType::ExpDropRate)}};
    std::vector<std::string> chances(goods.size());
    for (const auto& [type, id, rate] : StageRewards::Chances(row)) {
        goods.emplace_back(type, id, -1);
        chances.push_back(FormatString::TextPercentExact(int(rate - rate % TenthOfPercent)));
    }
    lines.Heading("reward_list").Goods(goods, chances);
}

}  // namespace

void StagesScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("stage/top", areas_);
    bind.Part("stage/plate/label", foeName_);
    bind.Part("sheet/shelf", shelf_);
    bind.Part("sheet/detail", detail_);
    bind.Part("sheet/detail/buttons/goButton", go_);
    bind.On("Go", this, &StagesScreen::Go);
    shelf_->onSelect = [this](int) { Refresh(); };
    areas_->onPick = [this](int n) {
        ShowArea(n + 1, 1);
        Refresh();
    };
}

std::string StagesScreen::LockedText(const Opening&) const {
    return BattleManager::Type() == eBattleType::Stage ? "" : GetText("donot_move");
}

void StagesScreen::Opened(const Opening& opening) {
    PlanScreen::Opened(opening);
    changes_.clear();
    for (Change change : {Change::StageMove, Change::Strength})
        changes_.push_back(Changes::Listen(change, [this](int) { Refresh(); }));
}

void StagesScreen::TabEntered() {
    ShowArea(PlayData->curStage / 100, PlayData->curStage % 100);
}

int StagesScreen::Area() const {
    return areas_->Picked() + 1;
}

int StagesScreen::Number() const {
    return shelf_->Selected() + 1;
}

void StagesScreen::ShowArea(int areaNumber, int stageNumber) {
    areas_->Show(int(DataHandler::stages.areas.size()), areaNumber - 1);
    shelf_->Show<LevelRow>(DataHandler::Const->stageMax, [areaNumber](LevelRow& row, int index) {
        const int stage = areaNumber * 100 + index + 1;
        const std::string power =
            FormatString::TextBigNumber(DataHandler::PowerForStage(DataHandler::GetArea(stage)));
        row.Show(Text::Format(GetText("stage_select_stage"), index + 1),
                 Text::Format(GetText("recommand_battlepower"), power), StateOf(stage));
    });
    shelf_->OpenOn(stageNumber - 1);
}

void StagesScreen::Draw() {
    const int stage = Area() * 100 + Number();
    const dArea& row = DataHandler::GetArea(stage);
    areas_->Show(int(DataHandler::stages.areas.size()), Area() - 1);  // The language may have changed.
    shelf_->Redraw();
    DrawFoe(stage);
    ListRewards(detail_->Show(Text::Format(GetText("stage_areatext"), Area(), Number()))
                    .Power(DataHandler::PowerForStage(row)),
                stage);
    go_->Offer();
    if (stage == PlayData->curStage) go_->Refuse(GetText("stage_select_here"));
    if (!Reachable(stage)) go_->Refuse(GetText("stage_select_unlock_condition"));
}

// Most stages end with one of two elites, by chance. Shows the first one and both names.
void StagesScreen::DrawFoe(int stage) {
    const dArea& row = DataHandler::GetArea(stage);
    const bool boss = StageWaves::EndsWithBoss(stage);
    const int enemy = MonsterIn(boss ? row.monsterBoss : row.monsterEpic, 0).id;
    const int other = boss ? enemy : MonsterIn(row.monsterEpic, 1).id;
    const auto name = [](int monster) { return GetText("book" + std::to_string(monster)); };
    avatar->ShowFigure(Figures::Monster(enemy));
    foeName_->SetText(other == enemy ? name(enemy) : name(enemy) + " /\n" + name(other));
}

// Refuses while the hero is still changing to another stage.
void StagesScreen::Go() {
    ButtonSound::Play();
    if (BattleManager::Changing()) return Toast::Say("donot_interupt");
    Shut();
    BattleManager::GoToStage(Area(), Number());
}
