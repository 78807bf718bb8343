/*
 * Looks up the localized names of grades and maps; a grade without letters gets the text for an
 * empty rank.
 */
#include "modes/night/night_texts.h"

#include "core/localization_text.h"
#include "data/records/night_grades.h"

using LocalizationText::GetText;

std::string NightTexts::GradeName(int gradeNumber) {
    const char* letters = NightGradeText(gradeNumber);
    return letters ? letters : GetText("all_empty_rank");
}

std::string NightTexts::MapName(int mapNumber) {
    return GetText("HordeNight_map" + std::to_string(mapNumber));
}
