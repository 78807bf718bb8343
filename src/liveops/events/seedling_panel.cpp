/*
 * Lets the player water a seedling for event coins and shows which gifts are left. Water saves,
 * asks the server and stores the new event state at once, but holds back the coin amount, the
 * figure and the popup to fit the animation. Enter and Water choose the figure, while Draw updates
 * the counts, the list and the buttons, so redrawing alone doesn't make the seedling grow. The
 * event row and state in `events.raise` must be set before any of this runs.
 */
#include "liveops/events/seedling_panel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/events.h"
#include "data/records/api.h"
#include "data/rules/event_rules.h"
#include "engine/base/text.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "session/claim.h"
#include "store/derived/texts.h"
#include "store/families/events.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/amounts.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

const dEventInfo& EventData() {
    return *events.raise.row;
}

int RemainingGifts() {
    return EventRules::RemainingGifts(EventData(), *events.raise.state);
}

}  // namespace

void SeedlingPanel::Bind(Binder& bind) {
    EventPanel::Bind(bind);
    bind.Part(Path("garden"), garden_);
    bind.Part(Path("garden/figure"), figure_);
    bind.Part(Path("garden/can"), wateringCan_);
    for (size_t n = 0; n < drops_.size(); ++n) bind.Part(Path("garden/drop" + std::to_string(n)), drops_[n]);
    bind.Part(Path("gifts/count"), remainingGifts_);
    bind.Part(Path("gifts/list"), list_);
    buttons_.Bind(bind, Path("buttons"), [this](int times) { Water(times); });
}

void SeedlingPanel::Enter(eMoveType jump) {
    EventPanel::Enter(jump);
    ShowPicture(garden_, "event/raise_back");
    ShowFigure();
    list_->Show(int(EventData().rewards.size()), [this](Object& cell, int n) { ShowGift(cell, n); });
}

// The seedling grows twice, each time after the same number of waterings.
void SeedlingPanel::ShowFigure() {
    constexpr int lastStage = 2;
    const dEvent* event = GetEventByKind(eMoveType::Raise);
    const int waterings = EventRules::DrawsMade(EventData(), *events.raise.state),
              perStage = event ? event->scale3 : 0;
    // With 50 waterings per stage, 49 give stage 0, 120 give stage 2, and 500 are capped at 2. A
    // missing event or a zero step stays at stage 0, which also avoids a division by zero.
    const int stage = perStage > 0 ? std::min(waterings / perStage, lastStage) : 0;
    ShowPicture(figure_, "event/raise" + std::to_string(stage));
}

void SeedlingPanel::Draw() {
    int giftCount = 0;
    // The total adds up the copies of every gift, so gifts with counts 1, 5 and 10 make 16.
    for (const nRewardLimit& gift : EventData().rewards) giftCount += gift.cnt;
    remainingGifts_->SetText(Text::Format(GetText("even_left_goods_count"), RemainingGifts(), giftCount));
    list_->Redraw();
    buttons_.Show(EventData(), GoodsType::RaiseCoin, "event_give",
                  EventRules::AffordableDraws(EventData(), *events.raise.state), RemainingGifts());
}

void SeedlingPanel::ShowGift(Object& cell, int index) const {
    const nRewardLimit& gift = EventData().rewards[index];
    const int remaining = EventRules::RemainingGifts(*events.raise.state, gift);
    const bool soldOut = remaining <= 0;
    // Colors are set in both cases, so a cell that is drawn again keeps none from its previous
    // state.
    cell.Get<Image>()->color = soldOut ? TextColors::LockedPicture : TextColors::Plain;
    auto& tile = PartOf<GoodsItem>(cell, "tile");
    tile.SetData(nGoods(gift));
    if (soldOut) tile.SetClaimed();
    auto &name = PartOf<Label>(cell, "nameText"), &count = PartOf<Label>(cell, "left");
    name.SetText(FormatString::GetGoodsName(gift.rewardType, gift.rewardId));
    name.color = soldOut ? TextColors::Faint : TextColors::Plain;
    count.SetText(soldOut ? GetText("event_shop_soldout")
                          : Text::Format(GetText("even_left_goods_count"), remaining, gift.cnt));
    count.color = soldOut ? TextColors::Faint : TextColors::Value;
}

// The player owns the gifts when the answer arrives. After the animation they are shown, with the new number
// of coins.
Routine SeedlingPanel::Water(int times) {
    if (IsBusy()) co_return;
    ButtonSound::Play();
    Request request(screen_);
    const bool saved = co_await SaveService::SaveNow(AfterSave::Claim);
    if (!saved) co_return;
    // Must come before the new state is stored, or the coins would change ahead of the animation.
    // If the request fails, the hold ends with the routine.
    Hold frozenCoins =
        PartOf<Amounts>(PartOf(*screen_.object, "head"), "amounts").Freeze(GoodsType::RaiseCoin);
    const auto answer = co_await request.Send(Api::WaterSeedling.WithNumber(times));
    if (!answer || !answer->playEventRaise) co_return;
    SetEventState(GoodsType::RaiseCoin, *answer->playEventRaise);

    constexpr float growDelay = 0.3f, popupDelay = 1.5f;
    // The figure changes 0.3 seconds from here and the popup opens at 1.5, after the pouring has
    // ended at 1.2.
    Hold busy = screen_.KeepBusy();
    auto cover = InputCover::ShowForPause(popupDelay);
    request.Finish();
    PlayWatering();
    co_await RealSeconds(growDelay);
    ShowFigure();
    co_await RealSeconds(popupDelay - growDelay);
    frozenCoins.Release();
    ShowReceivedGoods(answer->result);
    // Released by hand rather than at the end of the scope, so that the refresh runs when the
    // panel is no longer busy.
    cover.Release();
    busy.Release();
    screen_.Refresh();
}

void SeedlingPanel::PlayWatering() {
    constexpr float pourSeconds = 1.2f, fallSeconds = 0.4f, dropInterval = 0.13f;
    constexpr float tiltDegrees = 20, dropFallDistance = 90, figureStretch = 0.12f;
    const auto lean = [can = wateringCan_](float progress) {
        // The can tilts during the first quarter, stays at 20 degrees and returns during the last
        // quarter. At progress 0.1 the tilt is 20 * 0.4 = 8 degrees.
        can->SetRotation(tiltDegrees * std::min(4 * std::min(progress, 1 - progress), 1.f));
    };
    Tween::Run(wateringCan_, pourSeconds, lean).SetEase(Ease::Linear).UseRealTime();
    for (float delay = dropInterval; Object * drop : drops_) {
        // The home position is read when the tween is created, so a drop must be at rest by then.
        // The last one starts at 0.39 seconds and ends at 0.79, well before Water accepts another
        // press.
        const auto fall = [drop, home = drop->AnchoredPosition()](float progress) {
            // At both ends the drop is hidden and back at its home position, ready for the next
            // watering.
            const bool falls = progress > 0 && progress < 1;
            drop->SetActive(falls);
            drop->SetAnchoredPosition(home - Vec2{0, falls ? dropFallDistance * progress : 0});
        };
        Tween::Run(garden_->object, fallSeconds, fall).SetEase(Ease::InQuad).SetDelay(delay).UseRealTime();
        delay += dropInterval;
    }
    const auto bounce = [figure = figure_->object](float progress) {
        // The sine makes two full waves that fade to zero, so the figure ends at its normal scale.
        // At progress 1/8 the stretch is 0.12 * 0.875 = 0.105, which makes it narrower, 0.895, and
        // taller, 1.105.
        const float stretch =
            figureStretch * (1 - progress) * std::sin(progress * 4 * std::numbers::pi_v<float>);
        figure->SetScale({1 - stretch, 1 + stretch});
    };
    Tween::Run(figure_->object, pourSeconds, bounce).UseRealTime();
}

bool SeedlingPanel::HasBadge() const {
    // Coins alone don't raise the badge: the event must still be open and a gift must be left to
    // draw.
    return TimeUtils::Now() < EventData().closeAt && RemainingGifts() > 0 &&
           EventRules::AffordableDraws(EventData(), *events.raise.state) > 0;
}
