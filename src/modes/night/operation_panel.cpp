/*
 * Draws one panel in two layouts: the overview with all potions and the way into a night, or the
 * board for a single potion. Which one applies is held only in brewing_. Open changes that and
 * asks the screen to refresh, and Draw then shows the matching objects and fills them. The
 * potions' totals exist in both layouts and are written to both each time.
 */
#include "modes/night/operation_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "modes/night/brewed_potion.h"
#include "modes/night/night_texts.h"
#include "store/families/player.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/ink.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/countdown.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/places.h"
#include "ui/plan/plan_screen.h"

using DataHandler::Const, DataHandler::night;
using LocalizationText::GetText;

namespace {

constexpr int Potions = 6, PlainFrame = 9;
constexpr Vec2 Alone{250, 284}, AmongPotions{200, 230};

}  // namespace

void OperationPanel::Bind(Binder& bind) {
    const std::string overview = "sheet/operation/overview/", detail = overview + "detail/";
    bind.Part("sheet/operation/overview", overview_);
    bind.Part("stage/helicopter", helicopter_);
    bind.Part("stage/light/beam", beam_);
    bind.Part("stage/avatar", avatar_);
    bind.Part("stage/places", places_);
    bind.Part("stage/total", strip_);
    // Each list gets two labels, first the one on the sheet and then the one on the stage.
    for (const std::string& total : {overview + "total", std::string("stage/total")}) {
        bind.Part(total + "/levels", levels_.emplace_back());
        bind.Part(total + "/damage", damage_.emplace_back());
    }
    for (int n = 0; n < Potions; ++n)
        bind.Part(overview + "potions/potion" + std::to_string(n), potions_.emplace_back());
    bind.Part(detail + "bestGrade/value", bestGrade_);
    bind.Part(detail + "mostKills/value", mostKills_);
    bind.Part(detail + "newDay", newDay_);
    bind.Part(detail + "enter", enter_);
    brewing_.Bind(bind);
    bind.On("OpenPotion", this, &OperationPanel::Open);
    places_->onTap = [this](int potionIndex) {
        // A tap on the potion that is already open closes the board.
        Open(potionIndex == brewing_.Potion() ? BrewingView::None : potionIndex);
    };
}

// Calls for attention while entries are left today or at least one potion waits.
bool OperationPanel::Badge() const {
    if (night.play.joinCnt > 0) return true;
    for (int potionIndex = 0; potionIndex < Potions; ++potionIndex)
        if (BrewingView::Waits(potionIndex)) return true;
    return false;
}

void OperationPanel::Open(int potionIndex) {
    // Changing the potion is refused while the panel is busy, so the view can't switch in the
    // middle of an action.
    if (Busy()) return;
    if (potionIndex == BrewingView::None)
        brewing_.Close();
    else
        brewing_.Open(potionIndex);
    screen_.Refresh();
}

void OperationPanel::Leave() {
    brewing_.Close();
    // Restores the overview's objects at once, since no Draw follows from here.
    ShowParts();
}

void OperationPanel::ShowParts() {
    const bool isBrewing = brewing_.IsOpen();
    for (Object* part : {overview_, helicopter_, beam_}) part->SetActive(!isBrewing);
    for (Object* part : {places_->object, strip_}) part->SetActive(isBrewing);
    // The avatar shrinks from 250 by 284 to 200 by 230 to leave room for the potions' places.
    avatar_->SetSize(isBrewing ? AmongPotions : Alone);
}

void OperationPanel::Draw() {
    ShowParts();
    const int levels = DataHandler::GetPotionTotalLevel();
    for (Label* label : levels_) label->SetText(std::to_string(levels));
    // The bonus grows evenly with the sum of all potion levels: 12 levels give 12 times
    // HordeNightDmgInc.
    for (Label* label : damage_)
        label->SetText("+" + FormatString::TextPercentExact(levels * Const->HordeNightDmgInc));
    if (!brewing_.IsOpen()) return DrawAll();
    brewing_.Draw();
    DrawPlaces();
}

void OperationPanel::DrawAll() {
    // The rows were bound in order of their number, so the counter is also the potion's index.
    for (int n = 0; Object * row : potions_) DrawPotion(*row, n++);
    NightTexts::ShowBest(*bestGrade_, *mostKills_);
    newDay_->Show(TimeUtils::NextDay());
    enter_->Offer(Pictures::Named("ui/moon"),
                  FormatString::TextCountPerBlank(night.play.joinCnt, Const->HordeNightEnterCount));
    enter_->SetBadge(night.play.joinCnt > 0);
    // The joinCnt is the number of entries left. At 0, the button gives the time until the next
    // day as the reason.
    if (night.play.joinCnt <= 0)
        enter_->Refuse(GetText("hordNnight_init") + " " +
                       FormatString::TextTimeLeftExact(TimeUtils::NextDay()));
}

// Shows the potion in use, not the one that is growing on the board. An unfinished one keeps its
// name and effect but has no level.
void OperationPanel::DrawPotion(Object& row, int potionIndex) {
    const BrewedPotion brewed = BrewedPotion::Of(potionIndex, BrewedPotion::InUse(potionIndex));
    const auto show = [&row, &brewed](const char* path, std::string text, Color color) {
        auto& label = PartOf<Label>(row, path);
        label.SetText(std::move(text));
        // Faint overrides whatever color the caller passed, so the colors below matter only for a
        // finished potion.
        label.color = brewed.Finished() ? color : Ink::Faint;
    };
    PartOf<Image>(row, "flask").SetSprite(brewed.flask);
    show("nameText", BrewedPotion::Name(potionIndex), Ink::Plain);
    show("effect", brewed.effect, brewed.best ? Ink::Value : Ink::Note);
    show("level", brewed.Finished() ? FormatString::TextLevel(brewed.level) : "",
         brewed.best ? Ink::Value : Ink::Note);
    show("value", brewed.value, brewed.best ? Ink::Value : Ink::Plain);
    PartOf(row, "star").SetActive(brewed.best);
    PartOf(row, "badge").SetActive(BrewingView::Waits(potionIndex));
}

void OperationPanel::DrawPlaces() {
    for (int potionIndex = 0; potionIndex < Potions; ++potionIndex) {
        const BrewedPotion brewed = BrewedPotion::Of(potionIndex, BrewedPotion::InUse(potionIndex));
        GoodsItem& tile = places_->Fill(potionIndex);
        tile.SetPicture(PlainFrame, Pictures::Named(brewed.flask));
        if (brewed.Finished()) tile.SetLevel(brewed.level);
        // The open potion gets no badge, because the player is already looking at it.
        tile.SetMarks({.badge = potionIndex != brewing_.Potion() && BrewingView::Waits(potionIndex)});
    }
    // Moves the selection to the potion on the board, which Open may just have changed.
    places_->Select(brewing_.Potion());
}
