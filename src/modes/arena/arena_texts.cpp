#include "modes/arena/arena_texts.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "store/families/pvp.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/lines.h"

using LocalizationText::GetText;

std::string ArenaTexts::Tier(int tier) {
    return tier > 0 ? GetText("tier" + std::to_string(tier)) : "";
}

std::string ArenaTexts::Points(int points) {
    return Text::Format("{0:N0} RP", points);
}

void ArenaTexts::ShowWay(Gauge& gauge, int points, int tier) {
    const auto& tiers = DataHandler::GetPvpTiers();
    if (tier >= int(tiers.size())) return gauge.SetMax();
    const int from = DataHandler::GetPvpTier(tier - 1).condValue,
              to = DataHandler::GetPvpTier(tier).condValue;
    const float share = float(points - from) / float(std::max(to - from, 1));
    gauge.Set(std::clamp(share, 0.f, 1.f),
              Text::Format(GetText("pvp_nexttier"), Points(std::max(to - points, 0)), Tier(tier + 1)));
}

void ArenaTexts::ListBonuses(Lines& lines, int tier, int next) {
    const dPvpTier &now = DataHandler::GetPvpTier(tier - 1), &then = DataHandler::GetPvpTier(next - 1);
    for (size_t n = 0; n < now.abilityType.size(); ++n) {
        if (then.abilityType[n] == eEffectType::None) continue;
        if (next == tier)
            lines.Effect(now.abilityType[n], now.abilityValue[n]);
        else
            lines.Effect(then.abilityType[n], now.abilityValue[n], then.abilityValue[n]);
    }
}
