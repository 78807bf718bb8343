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

constexpr int Whole = 1'000'000;

int ShareAt(const std::vector<int>& odds, int n) {
    return n < std::ssize(odds) ? odds[n] : 0;
}

// The first goods of that rarity, or of the highest one below it.
int SampleOf(int type, int rarity) {
    int sample = 1;
    for (int id = 1; const int found = GoodsRank::Of(type, id).rarity; id++)
        if (found <= rarity && found > GoodsRank::Of(type, sample).rarity) sample = id;
    return sample;
}

void ShowChange(Label& label, int change) {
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
    kind_ = &kind;
    level_ = kind.Rules().HasLevels() ? kind.Level() : 1;
}

void OddsPanel::Leaf(int by) {
    ButtonSound::Play();
    level_ = std::clamp(level_ + by, 1, GetGachaMaxLevel(kind_->type));
    Draw();
}

void OddsPanel::Draw() {
    const bool levelled = kind_->Rules().HasLevels();
    title_->SetText(Text::Format(GetText(kind_->titleKey), level_));
    message_->SetKey(levelled ? "gacha_levelmsg" : "gacha_treasuredesc");
    for (Object* part : {previous_->object, next_->object, reward_->object, levels_})
        part->SetActive(levelled);
    for (Object* part : {idol_, treasures_}) part->SetActive(!levelled);
    if (!levelled) return DrawTreasures();
    DrawLevel();
    DrawRarities();
}

void OddsPanel::DrawLevel() {
    const bool highest = level_ >= GetGachaMaxLevel(kind_->type);
    previous_->SetInteractable(level_ > 1);
    next_->SetInteractable(!highest);
    title_->color = level_ == kind_->Level() ? Ink::Value : Ink::Plain;

    const dGachaLevel& row = *GetGachaLevel(kind_->type, level_);
    reward_->object->SetActive(row.rewardType > 0);
    if (row.rewardType > 0) {
        reward_->SetGoods(row.rewardType, row.rewardId, row.rewardCount);
        reward_->SetMarks({.worn = (*PlayData).*kind_->Rules().claimed >= level_});
    }

    const int missing = kind_->DrawsUntil(level_ + 1);
    const char* key = highest ? "gacha_highest" : missing > 0 ? "gacha_outlook" : "gacha_outlook_reached";
    outlook_->SetText(Text::Format(GetText(key), level_ + 1, FormatString::TextInt(missing)));
}

void OddsPanel::DrawRarities() {
    const std::vector<int>& now = GetGachaLevel(kind_->type, level_)->props;
    const std::vector<int>& next = GetGachaLevel(kind_->type, level_ + 1)->props;
    for (int n = 0; n < rarities_->ChildCount(); n++) {
        Object& column = *rarities_->Child(n);
        const int share = ShareAt(now, n);
        auto& picture = PartOf<GoodsItem>(column, "picture");
        picture.SetGoods(kind_->goods, SampleOf(kind_->goods, n + 1), -1);
        picture.SetMarks({.owned = share > 0});
        auto& odds = PartOf<Label>(column, "oddsText");
        odds.SetText(TextPercentExact(share));
        odds.color = share > 0 ? Ink::Plain : Ink::Faint;
        ShowChange(PartOf<Label>(column, "change"), ShareAt(next, n) - share);
    }

    const std::vector<int>* grades = GetGachaGrades(kind_->type);
    grades_->SetActive(grades != nullptr);
    for (int n = 0; grades && n < Rarities::HighestGrade; n++)
        PartOf<Label>(PartOf(*grades_, "grade" + std::to_string(n + 1)), "label")
            .SetText(TextPercentExact(ShareAt(*grades, n)));
}

void OddsPanel::DrawTreasures() {
    const auto open = [](const dTreasure& treasure) { return treasure.level < treasure.maxLv; };
    int likely = 0;
    for (const auto& [id, treasure] : GetTreasures()) likely += open(treasure);

    title_->color = Ink::Value;
    Object& grid = PartOf(*treasures_, "content");
    for (int n = 0; const auto& [id, treasure] : GetTreasures()) {
        Object& cell = *(n < grid.ChildCount() ? grid.Child(n) : ScreenFile::Make("TreasureOdds", &grid));
        cell.Rename("treasure" + std::to_string(++n));
        PartOf<GoodsItem>(cell, "picture").SetGoods(GoodsType::Treasure, id, -1);
        auto& odds = PartOf<Label>(cell, "oddsText");
        odds.SetText(open(treasure) ? FormatString::TextPercentRounded(Whole / likely, 100 % likely ? 2 : 0)
                                    : GetText("all_max"));
        odds.color = open(treasure) ? Ink::Plain : Ink::Faint;
    }
}
