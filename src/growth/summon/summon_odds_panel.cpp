/*
 * Draws one of two views for the summon kind it was last given. A kind with levels gets a title, a
 * reward and rates for one level, and other kinds get a grid of all treasures. Show stores the
 * kind and picks the level, so it has to come before Draw or ChangeLevel, which both follow the
 * stored pointer. Leafing through the levels changes only the level shown here, not the player's
 * own.
 */
#include "growth/summon/summon_odds_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "growth/summon/summon_kind.h"
#include "store/families/player.h"
#include "store/families/summons.h"
#include "store/families/treasures.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(SummonOddsPanel)

using namespace DataHandler;
using FormatString::TextPercentExact;

namespace {

// A list of odds may be shorter than the columns that show it. A missing entry counts as a rate of
// 0.
int RateAt(const std::vector<int>& odds, int index) {
    return index < std::ssize(odds) ? odds[index] : 0;
}

// Returns the first item of this rarity or, if there is none, of the next lower one.
int SampleIdOf(int type, int rarity) {
    // Id 1 is the starting point and also the answer when no other item fits better.
    int sample = 1;
    // Ids are read upwards until one has rarity 0, which ends the list, so a gap in the ids would
    // hide the items after it. If ids 1 to 4 have rarities 1, 1, 2 and 4, a request for rarity 3
    // moves from id 1 to id 3 and stays there, because 4 is too high.
    for (int id = 1; const int found = GoodsRank::Of(type, id).rarity; id++)
        if (found <= rarity && found > GoodsRank::Of(type, sample).rarity) sample = id;
    return sample;
}

}  // namespace

void SummonOddsPanel::Bind(Binder& bind) {
    bind.Part("levels", levels_);
    bind.Part("levels/head/previousButton", previous_);
    bind.Part("levels/head/nextButton", next_);
    bind.Part("levels/head/titleText", title_);
    bind.Part("levels/head/reward", reward_);
    bind.Part("levels/table/rarities", rarities_);
    bind.Part("levels/table/grades", grades_);
    bind.Part("treasures", treasures_);
    bind.Part("treasures/table/pictures", treasurePictures_);
    bind.On("Leaf", this, &SummonOddsPanel::ChangeLevel);
}

void SummonOddsPanel::Show(const SummonKind& kind) {
    // Only the address is kept, so the kind must live as long as the panel uses it.
    kind_ = &kind;
    shownLevel_ = kind.Rules().HasLevels() ? kind.Level() : 1;
}

void SummonOddsPanel::ChangeLevel(int step) {
    ButtonSound::Play();
    // The clamp makes a step past either end harmless: a step of -1 at level 1 gives 0, which
    // becomes 1 again.
    shownLevel_ = std::clamp(shownLevel_ + step, 1, GetMaxSummonLevel(kind_->type));
    Draw();
}

void SummonOddsPanel::Draw() {
    const bool hasLevels = kind_->Rules().HasLevels();
    levels_->SetActive(hasLevels);
    treasures_->SetActive(!hasLevels);
    if (hasLevels) {
        DrawLevel();
        DrawRarities();
    } else {
        DrawTreasures();
    }
}

void SummonOddsPanel::DrawTreasures() {
    constexpr int uncounted = -1;
    std::vector<nGoods> goods;
    for (const auto& [id, treasure] : GetTreasures()) goods.emplace_back(GoodsType::Treasure, id, uncounted);
    treasurePictures_->Show(goods);
}

void SummonOddsPanel::DrawLevel() {
    previous_->SetInteractable(shownLevel_ > 1);
    next_->SetInteractable(shownLevel_ < GetMaxSummonLevel(kind_->type));
    title_->SetText(Text::Format(LocalizationText::GetText(kind_->titleKey), shownLevel_));
    title_->color = shownLevel_ == kind_->Level() ? TextColors::Value : TextColors::Plain;

    // The row is used without a null check, so shownLevel_ must be a level that has one.
    const dGachaLevel& row = *GetSummonLevel(kind_->type, shownLevel_);
    reward_->object->SetActive(row.rewardType > 0);
    if (row.rewardType > 0) {
        reward_->SetGoods(row.rewardType, row.rewardId, row.rewardCount);
        // The rules name the field of PlayData that holds the highest claimed level for this kind.
        // With 4 stored there, the rewards of levels 1 to 4 are checked and that of level 5 isn't.
        reward_->SetMarks({.checked = (*PlayData).*kind_->Rules().claimed >= shownLevel_});
    }
}

void SummonOddsPanel::DrawRarities() {
    const std::vector<int>& rates = GetSummonLevel(kind_->type, shownLevel_)->props;
    // The layout decides how many rarities are shown. Columns count from 0 and rarities from 1, so
    // column 0 shows rarity 1.
    for (int index = 0; index < rarities_->ChildCount(); index++) {
        Object& column = *rarities_->Child(index);
        const int rate = RateAt(rates, index);
        auto& picture = PartOf<GoodsItem>(column, "picture");
        picture.SetGoods(kind_->sampleType, SampleIdOf(kind_->sampleType, index + 1), -1);
        picture.SetMarks({.owned = rate > 0});  // A rarity that can't be summoned is a dark shape.
        auto& odds = PartOf<Label>(column, "oddsText");
        odds.SetText(TextPercentExact(rate));
        odds.color = rate > 0 ? TextColors::Plain : TextColors::Faint;
    }

    // A null list means that this kind has no grades. The table is then hidden, and the loop below
    // ends before its first step.
    const std::vector<int>* grades = GetGachaGrades(kind_->type);
    grades_->SetActive(grades != nullptr);
    for (int index = 0; grades && index < Rarities::HighestGrade; index++)
        PartOf<Label>(PartOf(*grades_, "grade" + std::to_string(index + 1)), "label")
            .SetText(TextPercentExact(RateAt(*grades, index)));
}
