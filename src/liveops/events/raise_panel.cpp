/*
 * Lets the player spend event coins on watering a plant, which draws gifts from a limited pot and
 * grows the plant stage by stage. The helpers at the top derive both the gifts left and the growth
 * from the event's row and the player's saved play, so no separate growth is stored here. Enter
 * sets the pictures and builds the gift list; Draw updates the numbers, the bar and the buttons.
 * Water sends the request, stores the answer, then plays the animation before it shows the gifts.
 */
#include "liveops/events/raise_panel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/events.h"
#include "data/records/api.h"
#include "data/rules/event_rules.h"
#include "engine/base/text.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "session/claim.h"
#include "store/derived/texts.h"
#include "store/families/events.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/ink.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

const dEventInfo& Pot() {
    return *events.raise.row;
}

int LeftInPot() {
    return EventRules::LeftInPot(Pot(), *events.raise.play);
}

int Waterings() {
    return EventRules::DrawsMade(Pot(), *events.raise.play);
}

// Comes from the event's schedule entry, not from the pot. Without that entry it is 0, which its
// callers have to handle.
int WateringsAStage() {
    const dEvent* event = GetEventByKind(eMoveType::Raise);
    return event ? event->scale3 : 0;
}

// With 10 waterings a stage, 25 of them give stage 2. The last stage is stages - 1, and further
// waterings stay there. The test for needed also prevents a division by zero.
int StageNow(int stages) {
    const int needed = WateringsAStage();
    return needed > 0 ? std::min(Waterings() / needed, stages - 1) : 0;
}

std::string FigureAt(int stage) {
    return "event/raise" + std::to_string(stage);
}

}  // namespace

void RaisePanel::Bind(Binder& bind) {
    EventPanel::Bind(bind);
    bind.Part(Path("garden"), garden_);
    bind.Part(Path("garden/figure"), figure_);
    bind.Part(Path("garden/can"), can_);
    for (size_t n = 0; n < drops_.size(); ++n) bind.Part(Path("garden/drop" + std::to_string(n)), drops_[n]);
    for (size_t n = 0; n < stages_.size(); ++n) {
        const std::string stage = "growth/stage" + std::to_string(n);
        bind.Part(Path(stage), stages_[n]);
        bind.Part(Path(stage + "/icon"), icons_[n]);
    }
    bind.Part(Path("growth/bar"), bar_);
    bind.Part(Path("growth/count"), growth_);
    bind.Part(Path("gifts/count"), left_);
    bind.Part(Path("gifts/list"), list_);
    buttons_.Bind(bind, Path("buttons"), [this](int count) { Water(count); });
}

void RaisePanel::Enter(eMoveType jump) {
    EventPanel::Enter(jump);
    ShowPicture(garden_, "event/raise_back");
    for (int n = 0; Image * icon : icons_) ShowPicture(icon, FigureAt(n++));
    // The figure is set here and in Water but not in Draw, so a redraw during the animation cannot
    // show the new stage too early.
    ShowFigure();
    list_->Show(int(Pot().rewards.size()), [this](Object& cell, int n) { ShowGift(cell, n); });
}

void RaisePanel::ShowFigure() {
    ShowPicture(figure_, FigureAt(StageNow(Stages)));
}

void RaisePanel::Draw() {
    DrawGrowth();
    int giftCount = 0;
    // Adds up how many of each gift the pot held at first, to set against what is left.
    for (const nRewardLimit& gift : Pot().rewards) giftCount += gift.cnt;
    left_->SetText(Text::Format(GetText("even_left_goods_count"), LeftInPot(), giftCount));
    list_->Redraw();
    buttons_.Show(Pot(), GoodsType::RaiseCoin, "event_give", EventRules::Payable(Pot(), *events.raise.play),
                  LeftInPot());
}

// Shows future stages as dark shapes.
void RaisePanel::DrawGrowth() {
    // The first stage needs no watering, so only the steps between stages count: 4 stages at 10
    // waterings each need 30.
    const int current = StageNow(Stages), total = WateringsAStage() * (Stages - 1);
    for (int n = 0; n < Stages; ++n) {
        stages_[n]->SetSprite(n == current ? "ui/cellSelected" : "ui/cell");
        icons_[n]->color = n > current ? Ink::Shadow : Ink::Plain;
    }
    // The pot may allow more waterings than growth needs, so the count stops at the total.
    const int done = std::min(Waterings(), total);
    // A total of 0 shows a full bar instead of dividing by zero.
    bar_->Set(total > 0 ? float(done) / float(total) : 1, false);
    growth_->SetText(FormatString::TextCountPerBlank(done, total));
}

void RaisePanel::ShowGift(Object& cell, int index) const {
    const nRewardLimit& gift = Pot().rewards[index];
    // What is left of this one gift, unlike the helper without a gift, which counts the whole pot.
    const int remaining = EventRules::LeftInPot(*events.raise.play, gift);
    const bool soldOut = remaining <= 0;
    cell.Get<Image>()->color = soldOut ? Ink::Closed : Ink::Plain;
    auto& tile = PartOf<GoodsItem>(cell, "tile");
    tile.SetData(nGoods(gift));
    if (soldOut) tile.SetClaimed();
    auto &name = PartOf<Label>(cell, "nameText"), &count = PartOf<Label>(cell, "left");
    name.SetText(FormatString::GetGoodsName(gift.rewardType, gift.rewardId));
    name.color = soldOut ? Ink::Faint : Ink::Plain;
    count.SetText(soldOut ? GetText("event_shop_soldout")
                          : Text::Format(GetText("even_left_goods_count"), remaining, gift.cnt));
    count.color = soldOut ? Ink::Faint : Ink::Value;
}

// The player owns the gifts when the answer arrives. They are shown after the animation.
Routine RaisePanel::Water(int count) {
    // A second tap ends here while an earlier watering is still running.
    if (Busy()) co_return;
    ButtonSound::Play();
    Request request(screen_);
    // The request goes out only after the save has succeeded; otherwise nothing is spent.
    const bool saved = co_await SaveService::SaveNow(AfterSave::Claim);
    if (!saved) co_return;
    // Keeps the shown coin amount still until the popup, although the stored amount changes with
    // the answer.
    auto frozenAmounts = HoldAmounts(GoodsType::RaiseCoin);
    const auto answer = co_await request.Send(Api::WaterSeedling.Times(count));
    if (!answer) co_return;
    // Stored before the animation starts, so StageNow already counts the new waterings when
    // ShowFigure runs.
    TakeEventPlay(GoodsType::RaiseCoin, *answer->playEventRaise);

    constexpr float untilGrown = 0.3f, untilPopup = 1.5f;
    // Taken before the request finishes, so the screen stays held through the animation.
    Hold busy = screen_.KeepBusy();
    auto cover = InputCover::Pause(untilPopup);
    request.Finish();
    Pour();
    co_await RealSeconds(untilGrown);
    ShowFigure();
    // Waits the remaining 1.2 seconds, so the popup comes 1.5 seconds after the pouring began.
    co_await RealSeconds(untilPopup - untilGrown);
    frozenAmounts.Release();
    ShowReceived(answer->result);
    cover.Release();
    busy.Release();
    screen_.Refresh();
}

void RaisePanel::Pour() {
    constexpr float pouring = 1.2f, falling = 0.4f, between = 0.13f;  // Seconds.
    constexpr float tilt = 20, depth = 90, swing = 0.12f;
    const auto lean = [can = can_](float progress) {
        // The can tips during the first quarter, stays at the full tilt and turns back in the last
        // quarter. At a progress of 0.1 the factor is 0.4 and the rotation 8.
        can->SetRotation(tilt * std::min(4 * std::min(progress, 1 - progress), 1.f));
    };
    // Linear, because lean shapes the movement itself. Real time matches the waits in Water.
    Tween::Run(can_, pouring, lean).With(Ease::Linear).OnRealTime();
    for (float delay = between; Object * drop : drops_) {
        // The drop is visible only between the ends of the fall. At either end it is hidden and
        // back at its home, from where the next pouring starts.
        const auto fall = [drop, home = drop->Anchored()](float progress) {
            const bool falls = progress > 0 && progress < 1;
            drop->SetActive(falls);
            drop->SetAnchored(home - Vec2{0, falls ? depth * progress : 0});
        };
        // Runs on the garden's object, since fall switches the drop itself off and on. The drops
        // start 0.13 seconds apart.
        Tween::Run(garden_->object, falling, fall).With(Ease::InQuad).After(delay).OnRealTime();
        delay += between;
    }
    const auto bounce = [figure = figure_->object](float progress) {
        // Two full swings that fade out. At a progress of 0.125 stretch is 0.105, so the figure is
        // 0.895 wide and 1.105 high; at the end it is 0 and the scale is 1 again.
        const float stretch = swing * (1 - progress) * std::sin(progress * 4 * std::numbers::pi_v<float>);
        figure->SetScale({1 - stretch, 1 + stretch});
    };
    Tween::Run(figure_->object, pouring, bounce).OnRealTime();
}

// Needs an open event, gifts in the pot and coins for at least one watering.
bool RaisePanel::Badge() const {
    return TimeUtils::Now() < Pot().closeAt && LeftInPot() > 0 &&
           EventRules::Payable(Pot(), *events.raise.play) > 0;
}
