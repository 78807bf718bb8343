/*
 * Shows the rate of each rarity and, for each type of effect, its values at all rarities. Open
 * refreshes both parts each time: ShowRates writes to the labels that the popup already has, while
 * ShowValues builds a row for each effect type.
 */
#include "ui/popups/rarity_rate_popup.h"

#include "core/format_string.h"
#include "core/global.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll_view.h"
#include "store/derived/texts.h"
#include "store/families/weapons.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(RarityRatePopup)

void RarityRatePopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Parts("rates", rates_);
    bind.Part("list", list_);
}

void RarityRatePopup::Open() {
    auto* popup = PopupLayer::Find<RarityRatePopup>();
    if (!popup) return;
    popup->ShowRates();
    popup->ShowValues();
    popup->Show();
}

void RarityRatePopup::ShowRates() {
    for (size_t i = 0; i < rates_.size(); ++i) {
        // Rarities count from 1 and labels from 0, so the first label shows rarity 1.
        const int rarity = int(i) + 1;
        rates_[i]->SetText(
            Text::Format("{0} {1}", Global::RarityLetters[rarity],
                         FormatString::TextPercentInBrackets(DataHandler::GetExtraRarityRate(rarity))));
    }
}

void RarityRatePopup::ShowValues() {
    rows_.Begin(list_->Content());
    const auto& rarities = DataHandler::weapons.extraAbilityIds;
    // The first rarity decides which effect types get a row. The check is needed because front()
    // isn't allowed on an empty list.
    if (!rarities.empty())
        for (const auto& [type, id] : rarities.front()) {
            std::string values;
            for (size_t i = 0; i < rarities.size(); ++i) {
                // As in ShowRates, index 0 is rarity 1. The color below is also looked up by the
                // rarity's number.
                const int value = DataHandler::GetExtraAbilityValueByType(int(i) + 1, type);
                // Goes before each value but the first, so three rarities give "a / b / c" in a
                // single row.
                if (i) values += " / ";
                // Each value has its own color tag, which leaves the separators in the label's
                // normal color.
                values += "<color=" + FormatString::TextColorCode(Global::RarityLightColors[i + 1]) + ">" +
                          FormatString::TextEffectValue(type, value) + "</color>";
            }
            rows_.Add(FormatString::TextEffectTitle(type), std::move(values));
        }
    rows_.End();
}
