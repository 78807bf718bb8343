/*
 * Draws the odds of one kind of summon. Show chooses the kind and level and has to come before
 * Draw and Leaf, which both rely on them. For kinds with levels, Draw fills in the level's reward
 * and outlook and then the odds of each rarity and grade; for treasures it fills a grid instead.
 * Leaf changes the level and draws again.
 */
#include "growth/summon/odds_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "growth/summon/summon_kind.h"
#include "store/families/gacha.h"
#include "store/families/player.h"
#include "store/families/treasures.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/ink.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(OddsPanel)

using namespace DataHandler;
using FormatString::TextPercentExact;
using LocalizationText::GetText;

namespace {

// Stands for 100 % in the shares of treasures.
constexpr int Whole = 1'000'000;

int ShareAt(const std::vector<int>& odds, int index) {
    return index < std::ssize(odds) ? odds[index] : 0;
}

// Returns the first item of this rarity or, if there is none, of the next lower one.
int SampleOf(int type, int rarity) {
    // Ids are tried from 1 until one has rarity 0, so they must have no gaps. The strict
    // comparison keeps the first id of a rarity. If ids 1 to 4 have rarities 1, 1, 2 and 4, asking
    // for 3 returns id 3. If all rarities are higher than the wanted one, id 1 remains.
    int sample = 1;
    for (int id = 1; const int found = GoodsRank::Of(type, id).rarity; id++)
        if (found <= rarity && found > GoodsRank::Of(type, sample).rarity) sample = id;
    return sample;
}

void ShowChange(Label& label, int change) {
    // The triangle shows the direction, so the number goes without its sign. No change leaves the
    // label empty.
    label.SetText(change == 0 ? "" : (change > 0 ? "▲" : "▼") + TextPercentExact(std::abs(change)));
    label.color = change > 0 ? Ink::Better : Ink::Faint;
}

}  // namespace

void OddsPanel::Bind(Binder& bind) {
    bind.Part("level/previousButton", previous_);
    bind.Part("level/nextButton", next_);
    bind.Part("level/titleText", title_);
    bind.Part("level/messageText", message_);
    bind.Part("level/reward", reward_);
    bind.Part("level/idol", idol_);
    bind.Part("levels", levels_);
    bind.Part("levels/rarities", rarities_);
    bind.Part("levels/grades", grades_);
    bind.Part("levels/outlook", outlook_);
    bind.Part("treasures", treasures_);
    bind.On("Leaf", this, &OddsPanel::Leaf);
}

void OddsPanel::Show(const SummonKind& kind) {
    // Only the pointer is kept, so the kind must outlive its use here, as those from
    // SummonKind::At do.
    kind_ = &kind;
    level_ = kind.Rules().HasLevels() ? kind.Level() : 1;
}

void OddsPanel::Leaf(int step) {
    ButtonSound::Play();
    level_ = std::clamp(level_ + step, 1, GetGachaMaxLevel(kind_->type));
    Draw();
}

void OddsPanel::Draw() {
    const bool hasLevels = kind_->Rules().HasLevels();
    title_->SetText(Text::Format(GetText(kind_->titleKey), level_));
    message_->SetKey(hasLevels ? "gacha_levelmsg" : "gacha_treasuredesc");
    // This comes before DrawLevel, which hides the reward again if the level has none.
    for (Object* part : {previous_->object, next_->object, reward_->object, levels_})
        part->SetActive(hasLevels);
    for (Object* part : {idol_, treasures_}) part->SetActive(!hasLevels);
    if (!hasLevels) return DrawTreasures();
    DrawLevel();
    DrawRarities();
}

void OddsPanel::DrawLevel() {
    const bool highest = level_ >= GetGachaMaxLevel(kind_->type);
    previous_->SetInteractable(level_ > 1);
    next_->SetInteractable(!highest);
    // The title stands out while the shown level is the player's own.
    title_->color = level_ == kind_->Level() ? Ink::Value : Ink::Plain;

    const dGachaLevel& row = *GetGachaLevel(kind_->type, level_);
    reward_->object->SetActive(row.rewardType > 0);
    if (row.rewardType > 0) {
        reward_->SetGoods(row.rewardType, row.rewardId, row.rewardCount);
        // Claims are stored as the highest claimed level: a value of 3 marks the rewards of levels
        // 1 to 3 as taken.
        reward_->SetMarks({.worn = (*PlayData).*kind_->Rules().claimed >= level_});
    }

    const int missing = kind_->DrawsUntil(level_ + 1);
    // The number of missing draws is zero or less once the player has made enough of them, for
    // instance after leafing back to a lower level. The highest level has a text of its own.
    const char* key = highest ? "gacha_highest" : missing > 0 ? "gacha_outlook" : "gacha_outlook_reached";
    outlook_->SetText(Text::Format(GetText(key), level_ + 1, FormatString::TextInt(missing)));
}

void OddsPanel::DrawRarities() {
    const std::vector<int>& rates = GetGachaLevel(kind_->type, level_)->props;
    const std::vector<int>& nextRates = GetGachaLevel(kind_->type, level_ + 1)->props;
    for (int index = 0; index < rarities_->ChildCount(); index++) {
        Object& column = *rarities_->Child(index);
        const int rate = ShareAt(rates, index);
        auto& picture = PartOf<GoodsItem>(column, "picture");
        picture.SetGoods(kind_->goods, SampleOf(kind_->goods, index + 1), -1);
        // Here the mark means that this rarity can be drawn at the shown level, not that the
        // player owns the item.
        picture.SetMarks({.owned = rate > 0});
        auto& odds = PartOf<Label>(column, "oddsText");
        odds.SetText(TextPercentExact(rate));
        odds.color = rate > 0 ? Ink::Plain : Ink::Faint;
        // Compares with the next level: a share of 30,000 now and 50,000 there gives an upward
        // triangle and 20,000 as a percentage.
        ShowChange(PartOf<Label>(column, "change"), ShareAt(nextRates, index) - rate);
    }

    // The odds of grades depend on the kind alone, so leafing doesn't change them.
    const std::vector<int>* grades = GetGachaGrades(kind_->type);
    grades_->SetActive(grades != nullptr);
    for (int index = 0; grades && index < Rarities::HighestGrade; index++)
        PartOf<Label>(PartOf(*grades_, "grade" + std::to_string(index + 1)), "label")
            .SetText(TextPercentExact(ShareAt(*grades, index)));
}

void OddsPanel::DrawTreasures() {
    const auto canDraw = [](const dTreasure& treasure) { return treasure.level < treasure.maxLv; };
    int count = 0;
    for (const auto& [id, treasure] : GetTreasures()) count += canDraw(treasure);

    title_->color = Ink::Value;
    Object& grid = PartOf(*treasures_, "content");
    for (int n = 0; const auto& [id, treasure] : GetTreasures()) {
        // Cells of earlier drawings are reused, and new ones are made only when they run out. The
        // next line raises n, so names start at "treasure1".
        Object& cell = *(n < grid.ChildCount() ? grid.Child(n) : ScreenFile::Make("TreasureOdds", &grid));
        cell.Rename("treasure" + std::to_string(++n));
        PartOf<GoodsItem>(cell, "picture").SetGoods(GoodsType::Treasure, id, -1);
        auto& odds = PartOf<Label>(cell, "oddsText");
        // All treasures below their maximum level are equally likely. Four of them get 25 % each
        // without decimals; eight get 12.5 %, and as 100 isn't divisible by 8, two decimals are
        // requested. The division can't meet a count of zero, because it runs only for a treasure
        // that was itself counted.
        odds.SetText(canDraw(treasure) ? FormatString::TextPercentRounded(Whole / count, 100 % count ? 2 : 0)
                                       : GetText("all_max"));
        odds.color = canDraw(treasure) ? Ink::Plain : Ink::Faint;
    }
}
