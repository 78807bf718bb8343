#include "modes/arcade/arcade_season_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/store/arcade.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "modes/arcade/arcade_texts.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/lines.h"
#include "ui/plan/ranking_list.h"

using DataHandler::arcade;
using LocalizationText::GetText;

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
    const dRankB& own = *arcade.ownRank;
    ranking_->Show(ArcadeTexts::Entries(arcade.ranks),
                   arcade.ownRank ? std::optional(ArcadeTexts::Entry(own)) : std::nullopt);
    best_->SetText(ArcadeTexts::Score(arcade.play->seasonPoint));
    rank_->SetText(own.rank > 0 ? Text::Format(GetText("all_rankvalue"),
                                               FormatString::TextCountPerBlank(own.rank, arcade.rankedCount))
                                : std::string());
    const dArcadeSys& season = *arcade.rules;
    effects_->Clear().Heading("all_effectapply");
    for (const auto& [type, value] : {std::pair(season.efcType1, season.efcValue1),
                                      {season.efcType2, season.efcValue2},
                                      {season.efcType3, season.efcValue3}})
        if (type != eEffectType::None) effects_->Effect(type, value);
    about_->SetText(Text::Format(GetText("arcade_about"), FormatString::TextSeconds(season.timeOut)));
    enter_->Offer();
    if (!arcade.rules || ArcadeTexts::Counting()) enter_->Refuse(GetText("all_calc_join"));
}
