#include "modes/night/night_texts.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/night_grades.h"
#include "engine/ui/graphics.h"
#include "store/families/night.h"

using DataHandler::night;
using LocalizationText::GetText;

std::string NightTexts::GradeName(int gradeNumber) {
    const char* letters = NightGradeText(gradeNumber);
    return letters ? letters : GetText("all_empty_rank");
}

void NightTexts::ShowBestNight(Label& grade, Label& kills) {
    grade.SetText(GradeName(night.state.bestRank));
    kills.SetText(FormatString::TextInt(night.state.bestKillCnt));
}

std::string NightTexts::MapName(int mapNumber) {
    return GetText("HordeNight_map" + std::to_string(mapNumber));
}
