#include "growth/summon/summon_odds_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/rules/rates.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "growth/summon/summon_kind.h"
#include "store/families/player.h"
#include "store/families/summons.h"
#include "store/families/treasures.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(SummonOddsPanel)

using namespace DataHandler;
using FormatString::TextPercentExact;
using LocalizationText::GetText;

namespace {

int RateAt(const std::vector<int>& odds, int index) {
    return index < std::ssize(odds) ? odds[index] : 0;
}

// Returns the first item of this rarity or, if there is none, of the next lower one.
int SampleIdOf(int type, int rarity) {
    int sample = 1;
    for (int id = 1; const int found = GoodsRank::Of(type, id).rarity; id++)
        if (found <= rarity && found > GoodsRank::Of(type, sample).rarity) sample = id;
    return sample;
}

void ShowChange(Label& label, int change) {
    label.SetText(change == 0 ? "" : (change > 0 ? "▲" : "▼") + TextPercentExact(std::abs(change)));
    label.color = change > 0 ? TextColors::Better : TextColors::Faint;
}

}  // namespace

void SummonOddsPanel::Bind(Binder& bind) {
    bind.Part("level/previousButton", previous_);
    bind.Part("level/nextButton", next_);
    bind.Part("level/titleText", title_);
    bind.Part("level/messageText", message_);
    bind.Part("level/reward", reward_);
    bind.Part("level/idol", treasurePicture_);
    bind.Part("levels", levels_);
    bind.Part("levels/rarities", rarities_);
    bind.Part("levels/grades", grades_);
    bind.Part("levels/outlook", nextLevelHint_);
    bind.Part("treasures", treasures_);
    bind.On("Leaf", this, &SummonOddsPanel::ChangeLevel);
}

void SummonOddsPanel::Show(const SummonKind& kind) {
    kind_ = &kind;
    shownLevel_ = kind.Rules().HasLevels() ? kind.Level() : 1;
}

void SummonOddsPanel::ChangeLevel(int step) {
    ButtonSound::Play();
    shownLevel_ = std::clamp(shownLevel_ + step, 1, GetMaxSummonLevel(kind_->type));
    Draw();
}

void SummonOddsPanel::Draw() {
    const bool hasLevels = kind_->Rules().HasLevels();
    title_->SetText(Text::Format(GetText(kind_->titleKey), shownLevel_));
    message_->SetKey(hasLevels ? "gacha_levelmsg" : "gacha_treasuredesc");
    for (Object* part : {previous_->object, next_->object, reward_->object, levels_})
        part->SetActive(hasLevels);
    for (Object* part : {treasurePicture_, treasures_}) part->SetActive(!hasLevels);
    if (!hasLevels) return DrawTreasures();
    DrawLevel();
    DrawRarities();
}

void SummonOddsPanel::DrawLevel() {
    const bool highest = shownLevel_ >= GetMaxSummonLevel(kind_->type);
    previous_->SetInteractable(shownLevel_ > 1);
    next_->SetInteractable(!highest);
    title_->color = shownLevel_ == kind_->Level() ? TextColors::Value : TextColors::Plain;

    const dGachaLevel& row = *GetSummonLevel(kind_->type, shownLevel_);
    reward_->object->SetActive(row.rewardType > 0);
    if (row.rewardType > 0) {
        reward_->SetGoods(row.rewardType, row.rewardId, row.rewardCount);
        reward_->SetMarks({.checked = (*PlayData).*kind_->Rules().claimed >= shownLevel_});
    }

    const int missing = kind_->DrawsToLevel(shownLevel_ + 1);
    const char* key = highest ? "gacha_highest" : missing > 0 ? "gacha_outlook" : "gacha_outlook_reached";
    nextLevelHint_->SetText(Text::Format(GetText(key), shownLevel_ + 1, FormatString::TextInt(missing)));
}

void SummonOddsPanel::DrawRarities() {
    const std::vector<int>& rates = GetSummonLevel(kind_->type, shownLevel_)->props;
    // The highest level counts as its own next one, and so shows no changes.
    const std::vector<int>& nextRates = GetSummonLevel(kind_->type, shownLevel_ + 1)->props;
    for (int index = 0; index < rarities_->ChildCount(); index++) {
        Object& column = *rarities_->Child(index);
        const int rate = RateAt(rates, index);
        auto& picture = PartOf<GoodsItem>(column, "picture");
        picture.SetGoods(kind_->sampleType, SampleIdOf(kind_->sampleType, index + 1), -1);
        picture.SetMarks({.owned = rate > 0});  // A rarity that can't be summoned is a dark shape.
        auto& odds = PartOf<Label>(column, "oddsText");
        odds.SetText(TextPercentExact(rate));
        odds.color = rate > 0 ? TextColors::Plain : TextColors::Faint;
        ShowChange(PartOf<Label>(column, "change"), RateAt(nextRates, index) - rate);
    }

    const std::vector<int>* grades = GetGachaGrades(kind_->type);
    grades_->SetActive(grades != nullptr);
    for (int index = 0; grades && index < Rarities::HighestGrade; index++)
        PartOf<Label>(PartOf(*grades_, "grade" + std::to_string(index + 1)), "label")
            .SetText(TextPercentExact(RateAt(*grades, index)));
}

void SummonOddsPanel::DrawTreasures() {
    const auto canBeSummoned = [](const dTreasure& treasure) { return treasure.level < treasure.maxLv; };
    int summonableCount = 0;
    for (const auto& [id, treasure] : GetTreasures()) summonableCount += canBeSummoned(treasure);

    title_->color = TextColors::Value;
    const int decimals = summonableCount > 0 && 100 % summonableCount == 0 ? 0 : 2;
    Object& grid = PartOf(*treasures_, "content");
    for (int n = 0; const auto& [id, treasure] : GetTreasures()) {
        Object& cell =
            *(n < grid.ChildCount() ? grid.Child(n) : ScreenFile::MakeFromTemplate("TreasureOdds", &grid));
        cell.Rename("treasure" + std::to_string(++n));
        PartOf<GoodsItem>(cell, "picture").SetGoods(GoodsType::Treasure, id, -1);
        auto& odds = PartOf<Label>(cell, "oddsText");
        odds.SetText(canBeSummoned(treasure)
                         ? FormatString::TextPercentRounded(FullRate / summonableCount, decimals)
                         : GetText("all_max"));
        odds.color = canBeSummoned(treasure) ? TextColors::Plain : TextColors::Faint;
    }
}
