#include "growth/enhance/enhance_screen.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "data/store/char_stats.h"
#include "data/store/conditions.h"
#include "data/store/goods.h"
#include "data/store/player.h"
#include "data/store/stages.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/enhance/stat_lines_panel.h"
#include "growth/enhance/stat_list_panel.h"
#include "growth/enhance/treasure_panel.h"
#include "session/save_service.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(EnhanceScreen)

using namespace DataHandler;

namespace {

constexpr eCondition Visits[] = {eCondition::OpenGoldEnhance, eCondition::OpenPointEnhance,
                                 eCondition::OpenTreasure};

bool AnyPointSpent() {
    for (const auto& [id, line] : charStats.pointLines)
        if (line.level > 1) return true;
    return false;
}

}  // namespace

void EnhanceScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/gold", lines_[Gold]);
    bind.Part("sheet/points/lines", lines_[Points]);
    bind.Part("sheet/points/account/pointsText", points_);
    bind.Part("sheet/points/account/reset", reset_);
    bind.Part("sheet/treasures", treasures_);
    bind.Part("stage/stats", stats_);
    bind.On("AskReset", this, &EnhanceScreen::AskReset);
    for (StatLinesPanel* lines : lines_) lines->Attach(levelUp_);
    treasures_->Attach(*this, levelUp_);
}

void EnhanceScreen::Opened(const Opening& opening) {
    levelGained_ = Changes::Listen(Change::LevelUp, [this](int) { Refresh(); });
    PlanScreen::Opened(opening);
}

void EnhanceScreen::Closed() {
    levelGained_.Stop();
    stats_->Hide();
    CheckAchievement(static_cast<int>(eContent::Battle));
}

void EnhanceScreen::TabEntered() {
    AddRecord(Visits[Tab()], 1);
    if (Tab() == Treasures)
        treasures_->Enter();
    else
        lines_.at(static_cast<size_t>(Tab()))->Enter();
}

void EnhanceScreen::Draw() {
    if (Tab() == Treasures) return treasures_->Draw();
    lines_.at(static_cast<size_t>(Tab()))->Draw();
    points_->SetText(FormatString::TextInt(Goods->point));
    reset_->Offer({GoodsType::Currency, Currency::Gems, Const->lvPointResetPrice});
    if (!AnyPointSpent()) reset_->Refuse(LocalizationText::GetText("reset_level_no"));
}

bool EnhanceScreen::TabBadge(int tab) const {
    return tab == Treasures ? TreasurePanel::AnySpare()
                            : lines_.at(static_cast<size_t>(tab))->AnyAffordable();
}

std::string EnhanceScreen::TabLock(int tab) const {
    const int stage = Const->gearTreasureOpenStage;
    return tab == Treasures && !IsStageCleared(stage) ? FormatString::TextOpenStageClear(stage)
                                                      : std::string();
}

int EnhanceScreen::InnerView() const {
    return stats_->IsShown() ? Code() + 1 : 0;
}

void EnhanceScreen::CloseInnerView() {
    stats_->Hide();
}

void EnhanceScreen::AskReset() {
    if (Busy()) return;
    ButtonSound::Play();
    QuestionPopup::Open({.message = LocalizationText::GetText("reset_level_q"), .yes = [this] { Reset(); }});
}

Routine EnhanceScreen::Reset() {
    if (Busy()) co_return;
    Request request(*this);
    // The server gives back the levels that it knows of.
    const bool saved = co_await SaveService::Saved(AfterSave::PointEnhance);
    if (!saved) co_return;
    NotePointResetAsked();
    const auto answer = co_await request.Send(Api::ResetPoints);
    if (!answer || !answer->playCurrency) co_return;
    ResetPointLines();
    Toast::Say("reset_level_confirm");
    Refresh();
}
