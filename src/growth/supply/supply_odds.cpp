/*
 * Compares the odds at the player's supply level with those of the next level, one row for each
 * rarity, and opens a popup with a page for each level. The rows and the popup read the same table
 * through RateOf, and PageOf builds a popup page when it is asked for. Draw reads the level from
 * PlaySupply each time, so nothing has to be reset here after a level is gained.
 */
#include "growth/supply/supply_odds.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/supply.h"
#include "store/rows.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/odds_popup.h"

REGISTER_COMPONENT(SupplyOdds)

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

namespace {

// Levels and rarities count from 1 and the rows from 0. A level or rarity without an entry gives
// 0, so Draw may ask for the level after the last one.
int RateOf(int level, int rarity) {
    const dSupply* row = RowAt(supply.levels, level - 1);
    const int* rate = row ? RowAt(row->rateRarity, rarity - 1) : nullptr;
    return rate ? *rate : 0;
}

OddsPage PageOf(int level) {
    OddsPage page{.title = TextNameLevel(level, GetText("supply_info")),
                  .rarities = {GetText("supply_rarityt")},
                  .grades = {GetText("supply_gradet")},
                  .otherTitle = GetText("supply_levelt"),
                  .otherText = GetText("supply_levelmsg")};
    // RarityLetters is indexed by the rarity itself, without the -1 that RateOf applies to its
    // rows.
    for (int rarity = 1; rarity <= Rarities::Highest; rarity++)
        page.rarities.lines.push_back(
            CombineAll(Global::RarityLetters[rarity], " ", TextPercentInBrackets(RateOf(level, rarity))));
    // The string of stars lives through the whole loop and grows by one for each rate, so the
    // third line starts with three stars. The rates must be sorted from the lowest grade up. They
    // don't depend on the level, so this part is the same on each page.
    for (std::string stars; const int rate : supply.gradeRates)
        page.grades.lines.push_back((stars += "★") + " " + TextPercentInBrackets(rate));
    return page;
}

// Hides the right column if `next` is empty.
void ShowColumns(Object& line, std::string current, std::string next, bool better) {
    // The right label is still set when `next` is empty, which clears the text of an earlier draw.
    PartOf(line, "arrow").SetActive(!next.empty());
    PartOf<Label>(line, "now").SetText(std::move(current));
    auto& right = PartOf<Label>(line, "nextText");
    right.SetText(std::move(next));
    right.color = better ? TextColors::Better : TextColors::Faint;
}

}  // namespace

void SupplyOdds::Bind(Binder& bind) {
    bind.Part("rows", rarityRows_);
    bind.Part("levels", levelRow_);
    // Nothing is captured: the level is read at the tap, so the popup opens at the present one.
    bind.On("ShowAllOdds", [](const HandlerValue&) {
        ButtonSound::Play();
        OddsPopup::Open(
            {.lastPage = int(supply.levels.size()), .currentPage = PlaySupply->supplyLv, .getPage = PageOf});
    });
}

void SupplyOdds::Draw() {
    const int level = PlaySupply->supplyLv;
    // At the highest level there is no next one, and the right column of each row stays empty.
    const bool hasNextLevel = GetNextSupplyLevel() != nullptr;
    constexpr bool better = true;
    ShowColumns(*levelRow_, TextLevel(level), hasNextLevel ? TextLevel(level + 1) : "", better);
    for (int rarity = 1; rarity <= rarityRows_->ChildCount(); rarity++) {
        Object& row = *rarityRows_->Child(rarity - 1);
        // The next rate is 0 at the highest level, but it isn't shown there. A rate that stays the
        // same is not better and gets the faint color, as a falling one does.
        const int current = RateOf(level, rarity), next = RateOf(level + 1, rarity);
        PartOf<Image>(row, "letter").SetSprite(Assets::GetGradeLetterIcon(rarity));
        PartOf<Image>(row, "icon").SetSprite(Assets::GetIcon(GoodsType::ArmorVest, 0, rarity));
        ShowColumns(row, TextPercentExact(current), hasNextLevel ? TextPercentExact(next) : "",
                    next > current);
    }
}
