/*
 * Builds the tier and points texts; a tier of 0 or less gives an empty name.
 */
#include "modes/arena/arena_texts.h"

#include "core/localization_text.h"
#include "engine/base/text.h"

std::string ArenaTexts::TierName(int tierNumber) {
    return tierNumber > 0 ? LocalizationText::GetText("tier" + std::to_string(tierNumber)) : "";
}

std::string ArenaTexts::PointsText(int points) {
    return Text::Format("{0:N0} RP", points);
}
