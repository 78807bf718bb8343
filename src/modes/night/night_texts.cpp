#include "modes/night/night_texts.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/night_grades.h"
#include "engine/ui/graphics.h"
#include "store/families/night.h"

using DataHandler::night;
using LocalizationText::GetText;

std::string NightTexts::Grade(int gradeNumber) {
    const char* letters = NightGradeText(gradeNumber);
    return letters ? letters : GetText("all_empty_rank");
}

void NightTexts::ShowBest(Label& grade, Label& kills) {
    grade.SetText(Grade(night.play.bestRank));
    kills.SetText(FormatString::TextInt(night.play.bestKillCnt));
}

std::string NightTexts::Map(int mapNumber) {
    return GetText("HordeNight_map" + std::to_string(mapNumber));
}
