#include "modes/night/grades_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/night_grades.h"
#include "data/store/night.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/recycling_view.h"

using DataHandler::night;

void GradesPanel::Bind(Binder& bind) {
    bind.Part("sheet/grades/list", grades_);
    bind.Part("sheet/grades/detail/bestGrade/value", bestGrade_);
    bind.Part("sheet/grades/detail/mostKills/value", mostKills_);
}

void GradesPanel::Enter(eMoveType) {
    grades_->Show(static_cast<int>(night.rewards.size()), [](Object& row, int n) {
        const HordeNightRew& reward = night.rewards[static_cast<size_t>(n)];
        const char* grade = NightGradeText(n + 1);
        PartOf<Label>(row, "grade").SetText(grade ? grade : "");
        PartOf<Label>(row, "kills").SetText(FormatString::TextInt(reward.killCount));
        PartOf<Label>(row, "coins").SetText(FormatString::TextInt(reward.rewards.front().rewardCount));
    });
}

void GradesPanel::Draw() {
    const char* grade = NightGradeText(night.play.bestRank);
    bestGrade_->SetText(grade ? grade : LocalizationText::GetText("all_empty_rank"));
    mostKills_->SetText(FormatString::TextInt(night.play.bestKillCnt));
}
