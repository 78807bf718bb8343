/*
 * Fills a list with one row per grade from the night's reward table, and shows the player's best
 * grade and kills beside it. Enter sets the number of rows, and Draw refreshes them together with
 * the labels.
 */
#include "modes/night/night_grades_panel.h"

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

void NightGradesPanel::Bind(Binder& bind) {
    const std::string grades = "sheet/grades/";
    bind.Part(grades + "list", gradeList_);
    bind.Part(grades + "detail/bestGrade/value", bestGrade_);
    bind.Part(grades + "detail/mostKills/value", bestKills_);
}

void NightGradesPanel::Enter(eMoveType) {
    gradeList_->Show(int(night.rewards.size()), DrawRow);
}

void NightGradesPanel::DrawRow(Object& row, int index) {
    const auto& rows = night.rewards;
    const HordeNightRew& reward = rows[index];
    // The table holds only the upper limit of each grade. With limits 9, 10 and 20, the rows read
    // 0 to 9, then 10 alone, then 11+, since the last grade is open-ended.
    const int minKills = index > 0 ? rows[size_t(index) - 1].killCount + 1 : 0;
    const bool isLast = index + 1 == int(rows.size());
    // Ranks start at 1 and rows at 0.
    PartOf(row, "own").SetActive(index + 1 == night.state.bestRank);
    PartOf<Label>(row, "grade").SetText(NightTexts::GradeName(index + 1));
    PartOf<Label>(row, "kills")
        .SetText(isLast                         ? TextInt(minKills) + "+"
                 : minKills == reward.killCount ? TextInt(minKills)
                                                : TextRange(TextInt(minKills), TextInt(reward.killCount)));
    // Only the first reward is read, as the coins.
    PartOf<Label>(row, "coins")
        .SetText(reward.rewards.empty() ? "0" : TextInt(reward.rewards.front().rewardCount));
}

void NightGradesPanel::Draw() {
    gradeList_->Redraw();
    bestGrade_->SetText(NightTexts::GradeName(night.state.bestRank));
    bestKills_->SetText(TextInt(night.state.bestKillCnt));
}
