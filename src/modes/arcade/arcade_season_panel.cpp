#include "modes/arcade/arcade_season_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "modes/arcade/arcade_texts.h"
#include "store/derived/lost_fights.h"
#include "store/derived/scores.h"
#include "store/derived/texts.h"
#include "store/families/arcade.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/main_button.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/lines.h"
#include "ui/plan/ranking_list.h"
#include "ui/plan/season_plate.h"

using DataHandler::arcade;
using LocalizationText::GetText;

namespace {

void ShowEffect(Object& line, eEffectType type, int64_t value) {
    const char* sign = type == eEffectType::ZSkillAtk    ? "ui/book"
                       : type == eEffectType::ZSummonAtk ? "ui/paw"
                                                         : "ui/sword";
    PartOf<Image>(line, "sign").SetSprite(sign);
    PartOf<Label>(line, "nameText").SetText(FormatString::TextEffectTitle(type));
    PartOf<Label>(line, "valueText").SetText("+" + FormatString::TextEffectValue(type, value));
}

}  // namespace

void ArcadeSeasonPanel::Bind(Binder& bind) {
    const std::string detail = "sheet/season/detail/";
    bind.Part("sheet/season/ranking", ranking_);
    bind.Part(detail + "best/score", best_);
    bind.Part(detail + "best/rank", rank_);
    bind.Part(detail + "effects", effects_);
    bind.Part(detail + "about", about_);
    bind.Part(detail + "enter", enter_);
}

void ArcadeSeasonPanel::Draw() {
    const dRankB& player = *arcade.ownRank;
    ranking_->Show(ArcadeTexts::Entries(arcade.ranks),
                   arcade.ownRank ? std::optional(ArcadeTexts::Entry(player)) : std::nullopt,
                   bool(arcade.ownRank));
    best_->SetText(FormatString::TextScore(arcade.play->seasonPoint));
    rank_->SetText(player.rank > 0
                       ? Text::Format(GetText("all_rankvalue"),
                                      FormatString::TextCountPerBlank(player.rank, arcade.rankedCount))
                       : std::string());
    const dArcadeSys& season = *arcade.rules;
    effects_->Clear().Heading("all_effectapply");
    for (const auto& [type, value] : {std::pair(season.efcType1, season.efcValue1),
                                      {season.efcType2, season.efcValue2},
                                      {season.efcType3, season.efcValue3}})
        if (type != eEffectType::None) ShowEffect(effects_->Add("SeasonEffect"), type, value);
    about_->SetText(arcade.rules ? Text::Format(GetText("arcade_about"), season.timeOut) : std::string());
    enter_->Offer();
    ShowAsMain(*enter_->button,
               arcade.play->seasonPoint == 0 || !LostFights::IsStillTooHard(eBattleType::Arcade, 0));
    if (SeasonPlate::Pausing()) enter_->Refuse(GetText("all_seasonpause"));
}
