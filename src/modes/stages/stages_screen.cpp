/*
 * Lets the player browse areas and their stages, and sends the hero to the selected one. A stage's
 * id is its area times 100 plus its number, both counted from 1, while the picker and the list
 * count from 0; SelectedArea and SelectedNumber convert between them. ShowArea fills the list for
 * one area, and Draw derives the enemy, the rewards and the button from the current selection.
 * Refresh follows each selection and each change of the current stage or the strength, so no copy
 * of the selected stage has to be kept.
 */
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
#include "ui/kit/widgets/selectable_list.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/level_row.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(StagesScreen)

namespace {

using DataHandler::PlayData;
using LocalizationText::GetText;

bool IsReachable(int stage) {
    // In test mode every stage can be entered, so the list, the button and the texts treat none as
    // locked.
    return Global::TestMode || DataHandler::IsStageUnlocked(stage);
}

LevelRow::State StateOf(int stage) {
    using enum LevelRow::State;
    // Checked first, so that the hero's stage is marked as current even if it was cleared before.
    if (stage == PlayData->curStage) return Current;
    if (!IsReachable(stage)) return Locked;
    return DataHandler::IsStageCleared(stage) ? Done : Available;
}

// Lists the gold and experience for a win with the hero's bonuses, and then the possible drops with their
// chances instead of counts. Unless the hero repeats a stage, a win pays the gold and experience of the next
// stage.
void ListRewards(InfoLines& lines, int stage) {
    const dArea& row = DataHandler::GetArea(stage);
    const dArea& payingStage =
        PlayData->stageRepeat ? row : DataHandler::GetArea(DataHandler::GetNextStage(stage));
    const auto withBonus = [](const BigInt& value, eEffectType bonus) {
        // The battle hero's permanent bonus is added to the total before scaling, so the two don't
        // multiply: 30 and 20 scale the value once by 50.
        const int64_t fromPassives = BattleManager::CurrentBattle().hero.passives.PermanentBonus(bonus);
        return Damage::Scaled(value, StatTotals::Instance.Total(bonus) + fromPassives);
    };
    std::vector<nGoods> goods{
        {GoodsType::Currency, Currency::Gold, withBonus(payingStage.gold, eEffectType::GoldDropRate)},
        {GoodsType::Exp, 0, withBonus(payingStage.exp, eEffectType::ExpDropRate)}};
    // Runs parallel to `goods`. Gold and experience get empty texts, so that the first drop's
    // chance lands at index 2, next to the drop.
    std::vector<std::string> chances(goods.size());
    constexpr int decimals = 0;
    for (const auto& [type, id, rate] : StageRewards::Chances(row)) {
        goods.emplace_back(type, id, -1);  // Has no count.
        chances.push_back(FormatString::TextPercent(rate, decimals));
    }
    lines.AddHeading("reward_list").AddGoods(goods, chances);
}

}  // namespace

void StagesScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("stage/top", areaPicker_);
    bind.Part("stage/place/picture", areaPicture_);
    bind.Part("stage/plate/label", enemyName_);
    bind.Part("sheet/shelf", stageList_);
    bind.Part("sheet/detail", detail_);
    bind.Part("sheet/detail/buttons/goButton", go_);
    bind.On("Go", this, &StagesScreen::GoToSelected);
    stageList_->onSelect = [this](int) { Refresh(); };
    // Another area starts at its first stage. The index counts from 0, so index 2 shows area 3.
    areaPicker_->onSelect = [this](int areaIndex) {
        ShowArea(areaIndex + 1, 1);
        Refresh();
    };
}

std::string StagesScreen::LockReason(const ScreenArguments&) const {
    return BattleManager::Type() == eBattleType::Stage ? "" : GetText("donot_move");
}

void StagesScreen::Opened(const ScreenArguments& arguments) {
    PlanScreen::Opened(arguments);
    // Without this, each opening would add two more listeners to the list.
    listeners_.clear();
    for (Change change : {Change::CurrentStage, Change::Strength})
        listeners_.push_back(Changes::Listen(change, [this](int) { Refresh(); }));
}

void StagesScreen::TabEntered() {
    // Splits the id of the hero's stage: 312 gives area 3, stage 12.
    ShowArea(PlayData->curStage / 100, PlayData->curStage % 100);
}

int StagesScreen::SelectedArea() const {
    return areaPicker_->Selected() + 1;
}

int StagesScreen::SelectedNumber() const {
    return stageList_->Selected() + 1;
}

void StagesScreen::ShowArea(int areaNumber, int stageNumber) {
    areaPicker_->Show(DataHandler::GetAreaCount(), areaNumber - 1);
    ShowPicture(areaNumber);
    stageList_->Show<LevelRow>(DataHandler::Const->stageMax, [areaNumber](LevelRow& row, int index) {
        // The inverse of the split in TabEntered: in area 3, index 11 gives 312. The numbers
        // within an area have to stay below 100, or they would run into the next area.
        const int stage = areaNumber * 100 + index + 1;
        const std::string power =
            FormatString::TextBigNumber(DataHandler::GetSuggestedStagePower(DataHandler::GetArea(stage)));
        row.marksHero = true;
        row.Show(Text::Format(GetText("stage_select_stage"), index + 1),
                 IsReachable(stage) ? Text::Format(GetText("recommand_battlepower"), power)
                                    : GetText("stage_select_unlock_condition"),
                 StateOf(stage));
    });
    stageList_->SelectNearTop(stageNumber - 1);
}

// Areas after the fourth show the picture of the first.
void StagesScreen::ShowPicture(int areaNumber) {
    constexpr int pictureCount = 4;
    const std::string key = "area/" + std::to_string(areaNumber <= pictureCount ? areaNumber : 1);
    // Areas that share a picture have the same key, so going from area 6 to area 1 loads nothing.
    if (shownPicture_ == key) return;
    // Set before loading starts, so that the callback can tell whether its picture is still the
    // wanted one.
    shownPicture_ = key;
    Pictures::LoadPictureAsync(key, [this, alive = Ref<StagesScreen>(this), key](const SpriteRef& sprite) {
        // The picture may arrive after the screen is gone or after another area was selected. A
        // late one is dropped, so that it can't replace the newer picture.
        if (!alive || shownPicture_ != key) return;
        areaPicture_->SetSprite(sprite);
        // Without a sprite the picture is hidden instead of keeping the former area's image.
        areaPicture_->object->SetActive(sprite != nullptr);
    });
}

void StagesScreen::Draw() {
    const int stage = SelectedArea() * 100 + SelectedNumber();
    const dArea& row = DataHandler::GetArea(stage);
    // Shows the names again, because the language may have changed.
    areaPicker_->Show(DataHandler::GetAreaCount(), SelectedArea() - 1);
    // Updates the rows in place, so that their states follow a change of the hero's stage without
    // losing the selection.
    stageList_->Redraw();
    DrawEnemy(stage);
    ListRewards(detail_->Show(Text::Format(GetText("stage_areatext"), SelectedArea(), SelectedNumber()))
                    .AddSuggestedPower(DataHandler::GetSuggestedStagePower(row)),
                stage);
    // The button is set up anew at each draw, and a reason to lock it is added afterwards if there
    // is one.
    go_->SetPrice();
    if (stage == PlayData->curStage) go_->SetLockReason(GetText("stage_select_here"));
    if (!IsReachable(stage)) go_->SetLockReason(GetText("stage_select_unlock_condition"));
}

// Most stages end with one of two elites, by chance. Shows the first one and both names.
void StagesScreen::DrawEnemy(int stage) {
    const dArea& row = DataHandler::GetArea(stage);
    const bool boss = StageWaves::EndsWithBoss(stage);
    const int enemy = MonsterAt(boss ? row.monsterBoss : row.monsterEpic, 0).id;
    // For a boss both ids are the same, so a single name is shown. The same happens if both elites
    // are the same monster.
    const int other = boss ? enemy : MonsterAt(row.monsterEpic, 1).id;
    const auto name = [](int monster) { return GetText("book" + std::to_string(monster)); };
    avatar->ShowFigure(Figures::Monster(enemy));
    enemyName_->SetText(other == enemy ? name(enemy) : name(enemy) + " /\n" + name(other));
}

// Refuses while the hero is still changing to another stage.
void StagesScreen::GoToSelected() {
    ButtonSound::Play();
    if (BattleManager::IsChanging()) return Toast::OpenByKey("donot_interupt");
    // The selection is read after closing, so closing must leave the picker and the list as they
    // are.
    ForceClose();
    BattleManager::GoToStage(SelectedArea(), SelectedNumber());
}
