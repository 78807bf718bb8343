/*
 * Draws the tab of the current season from the arcade's records in the store: the ranking with the
 * player's own entry, his best score and rank, the season's bonuses and the button that starts a
 * run. Bind finds the parts once; Draw can run repeatedly, before and after the season is loaded,
 * and sets their content anew.
 */
#include "modes/arcade/arcade_season_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "modes/arcade/arcade_ranking.h"
#include "store/derived/arcade_score.h"
#include "store/derived/texts.h"
#include "store/families/arcade.h"
#include "ui/kit/part_of.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/ranking_list.h"
#include "ui/plan/season_plate.h"

using DataHandler::arcade;
using LocalizationText::GetText;

namespace {

// Fills one bonus line. Skill and summon bonuses have their own icons, and other types fall back
// to the sword.
void ShowEffect(Object& line, eEffectType type, int64_t value) {
    const char* icon = type == eEffectType::ZSkillAtk    ? "ui/book"
                       : type == eEffectType::ZSummonAtk ? "ui/paw"
                                                         : "ui/sword";
    PartOf<Image>(line, "sign").SetSprite(icon);
    PartOf<Label>(line, "nameText").SetText(FormatString::TextEffectTitle(type));
    PartOf<Label>(line, "valueText").SetText("+" + FormatString::TextEffectValue(type, value));
}

}  // namespace

void ArcadeSeasonPanel::Bind(Binder& bind) {
    const std::string detail = "sheet/season/detail/";
    bind.Part("sheet/season/ranking", ranking_);
    bind.Part(detail + "best/score", bestScore_);
    bind.Part(detail + "best/rank", rank_);
    bind.Part(detail + "effects", effects_);
    bind.Part(detail + "enter", enter_);
}

// Until the server has answered, the arcade's records read as their default values.
void ArcadeSeasonPanel::Draw() {
    const dRankB& player = *arcade.playerRank;
    // Tells whether the season has arrived, not whether the player is ranked: ArcadeScreen::Fetch
    // stores a record with rank 0 for an unranked player. Before that the list gets no own entry,
    // because the default record says nothing about him.
    const bool loaded = bool(arcade.playerRank);
    ranking_->Show(ArcadeRanking::Entries(arcade.ranks),
                   loaded ? std::optional(ArcadeRanking::OwnEntry(player)) : std::nullopt, loaded);
    bestScore_->SetText(FormatString::TextScore(arcade.state->seasonPoint));
    // Rank 0 means no rank, and the text stays empty instead of showing a place.
    rank_->SetText(player.rank > 0
                       ? Text::Format(GetText("all_rankvalue"),
                                      FormatString::TextCountPerBlank(player.rank, arcade.rankedCount))
                       : std::string());
    const dArcadeSys& season = *arcade.rules;
    // The lines are added anew on each drawing, so without Clear they would pile up.
    effects_->Clear().AddHeading("all_effectapply");
    // The season has three slots for bonuses. A slot of type None is unused and adds no line.
    for (const auto& [type, value] : {std::pair(season.efcType1, season.efcValue1),
                                      {season.efcType2, season.efcValue2},
                                      {season.efcType3, season.efcValue3}})
        if (type != eEffectType::None) ShowEffect(effects_->AddLine("SeasonEffect"), type, value);
    enter_->SetPrice();
    // ArcadeScreen::Fight checks for the pause once more before the battle begins.
    if (SeasonPlate::IsBetweenSeasons()) enter_->SetLockReason(GetText("all_seasonpause"));
}
