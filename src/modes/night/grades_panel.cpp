/*
 * Fills a scrolling list with one row per entry of night.rewards and shows the player's best
 * results beside it. Enter sets up and scrolls the list; Draw refreshes the values without
 * scrolling.
 */
#include "modes/night/grades_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "modes/night/night_texts.h"
#include "store/families/night.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/recycling_view.h"

using DataHandler::night;
using FormatString::TextInt;
using FormatString::TextRange;

void GradesPanel::Bind(Binder& bind) {
    const std::string grades = "sheet/grades/";
    bind.Part(grades + "list", grades_);
    bind.Part(grades + "detail/bestGrade/value", bestGrade_);
    bind.Part(grades + "detail/mostKills/value", mostKills_);
}

void GradesPanel::Enter(eMoveType) {
    grades_->Show(int(night.rewards.size()), DrawRow);
    // Ranks count from 1 and rows from 0. A best rank of 8 is row 7, and the list starts at row 5;
    // low ranks start at the top.
    grades_->JumpTo(std::max(night.play.bestRank - 3, 0));  // with some that are passed in view
}

void GradesPanel::DrawRow(Object& row, int n) {
    const auto& rows = night.rewards;
    const HordeNightRew& reward = rows[n];
    // killCount is the highest number of kills in a grade. After a grade up to 10, one up to 20
    // covers 11 to 20, and one up to 11 shows just 11.
    const int from = n > 0 ? rows[size_t(n) - 1].killCount + 1 : 0;
    const bool last = n + 1 == int(rows.size());
    PartOf(row, "own").SetActive(n + 1 == night.play.bestRank);
    PartOf<Label>(row, "grade").SetText(NightTexts::Grade(n + 1));
    PartOf<Label>(row, "kills")
        .SetText(last                       ? TextInt(from) + "+"
                 : from == reward.killCount ? TextInt(from)
                                            : TextRange(TextInt(from), TextInt(reward.killCount)));
    PartOf<Label>(row, "coins").SetText(TextInt(reward.rewards.front().rewardCount));
}

void GradesPanel::Draw() {
    grades_->Redraw();
    NightTexts::ShowBest(*bestGrade_, *mostKills_);
}
