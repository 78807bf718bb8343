#include "modes/arena/arena_texts.h"

#include <algorithm>

#include "core/localization_text.h"
#include "engine/base/text.h"
#include "store/families/arena.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/info_lines.h"

using LocalizationText::GetText;

std::string ArenaTexts::TierName(int tierNumber) {
    return tierNumber > 0 ? GetText("tier" + std::to_string(tierNumber)) : "";
}

std::string ArenaTexts::PointsText(int points) {
    return Text::Format("{0:N0} RP", points);
}

void ArenaTexts::ShowTierProgress(Gauge& gauge, int points, int tierNumber) {
    const auto& tiers = DataHandler::GetPvpTiers();
    if (tierNumber >= int(tiers.size())) return gauge.SetMax();
    const int start = DataHandler::GetPvpTier(tierNumber - 1).condValue,
              end = DataHandler::GetPvpTier(tierNumber).condValue;
    const float fraction = float(points - start) / float(std::max(end - start, 1));
    gauge.Set(std::clamp(fraction, 0.f, 1.f),
              Text::Format(GetText("pvp_nexttier"), PointsText(std::max(end - points, 0)),
                           TierName(tierNumber + 1)));
}

void ArenaTexts::ShowBonuses(InfoLines& lines, int tierNumber) {
    const dPvpTier& tier = DataHandler::GetPvpTier(tierNumber - 1);
    lines.Clear().AddHeading("pvp_effect");
    for (size_t index = 0; index < tier.abilityType.size(); ++index)
        if (tier.abilityType[index] != eEffectType::None)
            lines.AddEffect(tier.abilityType[index], tier.abilityValue[index]);
}
