/*
 * Switches the tab between an overview of six potions with the button that starts a night, and the
 * brewing of a single potion. The open potion in brewing_ is the only state that decides this:
 * OpenPotion changes it and refreshes the screen, and Draw then shows the fitting parts and fills
 * them from the stored data. Leave closes the potion, so the tab starts with the overview again.
 */
#include "modes/night/night_operation_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "modes/night/brewed_potion.h"
#include "store/families/player.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/countdown.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/equipment_slots.h"
#include "ui/plan/plan_screen.h"

using DataHandler::Const, DataHandler::night;
using LocalizationText::GetText;

namespace {

constexpr int PotionCount = 6;
constexpr Vec2 HeroSizeAlone{250, 284}, HeroSizeAmongPotions{200, 230};

}  // namespace

void NightOperationPanel::Bind(Binder& bind) {
    const std::string overview = "sheet/operation/overview/", detail = overview + "detail/";
    bind.Part("sheet/operation/overview", overview_);
    bind.Part("stage/helicopter", helicopter_);
    bind.Part("stage/light/beam", beam_);
    bind.Part("stage/avatar", avatar_);
    bind.Part("stage/slots", potionSlots_);
    bind.Part("stage/total", stageTotal_);
    for (const std::string& total : {overview + "total", std::string("stage/total")}) {
        // emplace_back returns the new null pointer by reference, and the binder fills it in
        // place. The label on the sheet comes first, the one on the stage second.
        bind.Part(total + "/levels", totalLevels_.emplace_back());
        bind.Part(total + "/damage", totalDamage_.emplace_back());
    }
    for (int n = 0; n < PotionCount; ++n)
        bind.Part(overview + "potions/potion" + std::to_string(n), potionRows_.emplace_back());
    bind.Part(detail + "newDay", newDayCountdown_);
    bind.Part(detail + "enter", enter_);
    brewing_.Bind(bind);
    bind.On("OpenPotion", this, &NightOperationPanel::OpenPotion);
    potionSlots_->onTap = [this](int potionIndex) {
        // A tap on the potion that is already open closes it: with potion 2 open, tapping 2
        // returns to the overview and tapping 4 switches to 4.
        OpenPotion(potionIndex == brewing_.PotionIndex() ? BrewingView::NoPotion : potionIndex);
    };
}

void NightOperationPanel::OpenPotion(int potionIndex) {
    // Leaves the open potion as it is while the screen is busy.
    if (IsBusy()) return;
    if (potionIndex == BrewingView::NoPotion)
        brewing_.Close();
    else
        brewing_.Open(potionIndex);
    screen_.Refresh();
}

void NightOperationPanel::Leave() {
    brewing_.Close();
    // Called directly because no Draw of this tab has to follow. Without it, the slots and the
    // small hero would stay on the stage.
    UpdateVisibleParts();
}

void NightOperationPanel::UpdateVisibleParts() {
    const bool isBrewing = brewing_.IsOpen();
    // The two loops are exact opposites, so a part belongs to the overview or to brewing. The hero
    // is shown in both and only shrinks to make room for the slots.
    for (Object* part : {overview_, helicopter_, beam_}) part->SetActive(!isBrewing);
    for (Object* part : {potionSlots_->object, stageTotal_}) part->SetActive(isBrewing);
    avatar_->SetSize(isBrewing ? HeroSizeAmongPotions : HeroSizeAlone);
}

void NightOperationPanel::Draw() {
    UpdateVisibleParts();
    const int levels = DataHandler::GetPotionTotalLevel();
    // Both pairs of labels are kept current, also the hidden pair, so neither shows an old total
    // after a switch.
    for (Label* label : totalLevels_) label->SetText(std::to_string(levels));
    // The bonus grows evenly with the sum of all potion levels: 12 levels give 12 times the
    // constant.
    for (Label* label : totalDamage_)
        label->SetText("+" + FormatString::TextPercentExact(levels * Const->HordeNightDmgInc));
    if (!brewing_.IsOpen()) return DrawOverview();
    brewing_.Draw();
    DrawPotionSlots();
}

void NightOperationPanel::DrawOverview() {
    for (int n = 0; Object * row : potionRows_) DrawPotion(*row, n++);
    newDayCountdown_->Show(TimeUtils::NextDay());
    enter_->SetPrice(Pictures::FindSprite("ui/moon"),
                     FormatString::TextCountPerBlank(night.state.joinCnt, Const->HordeNightEnterCount));
    // joinCnt is what is left, not what was used: at 0 the button is locked, and its text tells
    // how long it is until the next day.
    if (night.state.joinCnt <= 0)
        enter_->SetLockReason(GetText("hordNnight_init") + " " +
                              FormatString::TextTimeLeftExact(TimeUtils::NextDay()));
}

void NightOperationPanel::DrawPotion(Object& row, int potionIndex) {
    const BrewedPotion brewed = BrewedPotion::Of(potionIndex, BrewedPotion::EquippedPath(potionIndex));
    const auto show = [&row, &brewed](const char* path, std::string text, Color color) {
        auto& label = PartOf<Label>(row, path);
        label.SetText(std::move(text));
        // An unfinished potion is faint in every label, whatever color the caller passes.
        label.color = brewed.IsFinished() ? color : TextColors::Faint;
    };
    PartOf<Image>(row, "flask").SetSprite(brewed.flask);
    show("nameText", BrewedPotion::Name(potionIndex), TextColors::Plain);
    show("effect", brewed.effect, brewed.isBest ? TextColors::Value : TextColors::Note);
    // The empty text is set on purpose, as the row is reused and would otherwise keep the level
    // drawn before.
    show("level", brewed.IsFinished() ? FormatString::TextLevel(brewed.level) : "",
         brewed.isBest ? TextColors::Value : TextColors::Note);
    show("value", brewed.value, brewed.isBest ? TextColors::Value : TextColors::Plain);
    PartOf(row, "star").SetActive(brewed.isBest);
}

void NightOperationPanel::DrawPotionSlots() {
    for (int potionIndex = 0; potionIndex < PotionCount; ++potionIndex) {
        // Reads the equipped potion of each slot, as the overview does, so both show the same
        // flasks and levels.
        const BrewedPotion brewed = BrewedPotion::Of(potionIndex, BrewedPotion::EquippedPath(potionIndex));
        GoodsItem& tile = potionSlots_->ShowTile(potionIndex);
        tile.SetPicture(GoodsLook::NeutralFrame, Pictures::FindSprite(brewed.flask));
        if (brewed.IsFinished()) tile.SetLevel(brewed.level);
    }
    potionSlots_->Select(brewing_.PotionIndex());
}
