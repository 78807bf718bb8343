/*
 * Fills one potion card: Show has BrewedPotion work out everything from the potion's index and
 * path, and puts the results into the parts that Bind found.
 */
#include "modes/night/potion_card.h"

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/night/brewed_potion.h"
#include "ui/kit/text_colors.h"

REGISTER_COMPONENT(PotionCard)

void PotionCard::Bind(Binder& bind) {
    bind.Part("flask", flask_);
    bind.Part("level", level_);
    bind.Part("effect", effect_);
    bind.Part("value", value_);
    bind.Part("star", star_);
}

void PotionCard::Show(int potionIndex, const DataHandler::PotionPath& path) {
    const BrewedPotion brewed = BrewedPotion::Of(potionIndex, path);
    const Color color = brewed.IsFinished() ? TextColors::Plain : TextColors::Faint;
    flask_->SetSprite(brewed.flask);
    // While the potion isn't finished, its level reads "Lv.?", and level and effect turn faint.
    // The value keeps its color.
    level_->SetText(brewed.IsFinished() ? FormatString::TextLevel(brewed.level) : "Lv.?");
    level_->color = color;
    effect_->SetText(brewed.effect);
    effect_->color = color;
    value_->SetText(brewed.value);
    star_->SetActive(brewed.isBest);
}
