/*
 * Shows the outcome of a battle and lets the caller wait until it has been seen. ShowOutcome opens
 * the screen and has to come first, as it resets left_; CountUp then animates the numbers, and
 * Left waits for the player or a fixed time. The animations and that fixed time run on real time.
 */
#include "modes/challenges/result_screen.h"

#include <algorithm>

#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(ResultScreen)

namespace {

constexpr Color WonLines = Color::Hex(0xf1ae2a), LostLines = Color::Hex(0x939393);
constexpr float CountSeconds = 0.8f, RibbonSeconds = 0.25f;
constexpr double GoesOnAfter = 1.5;
constexpr int Steps = 1000;

}  // namespace

void ResultScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Value("backdrop", backdrop_);
    bind.Part("picture", picture_);
    bind.Part("band/upper", upper_);
    bind.Part("band/lower", lower_);
    bind.Part("rays", rays_);
    bind.Part("confetti", confetti_);
    bind.Part("winner", winner_);
    bind.Part("loser", loser_);
    bind.Part("ribbon", ribbon_);
    bind.Part("ribbon/won", won_);
    bind.Part("ribbon/lost", lost_);
    bind.Part("ribbon/label", title_);
    bind.Part("side/gained/value", gained_);
    bind.Part("side/total/value", total_);
    bind.Part("ok", ok_);
}

void ResultScreen::ShowOutcome(bool won) {
    left_ = false;
    Open();
    // The screen may have closed before the picture arrives; setting it then would undo what
    // Closed has cleared.
    Pictures::AskPicture(backdrop_, [this, alive = Ref<ResultScreen>(this)](const SpriteRef& sprite) {
        if (!alive || !IsOpen()) return;
        picture_->SetSprite(sprite);
        picture_->object->SetActive(sprite != nullptr);
        if (!sprite) return;
        const Vec2 room = object->LocalRect().Size();  // which a tablet has more of
        // The larger ratio makes the picture cover the whole screen: 1000 x 2000 in a room of 1200
        // x 1600 gives 1.2 and thus 1200 x 2400.
        picture_->object->SetSize(sprite->size * std::max(room.x / sprite->size.x, room.y / sprite->size.y));
    });
    upper_->color = lower_->color = won ? WonLines : LostLines;
    for (Object* part : {won_, winner_, rays_}) part->SetActive(won);
    for (Object* part : {lost_, loser_}) part->SetActive(!won);
    title_->SetKey(won ? "stage_won" : "stage_lost");
    if (won) confetti_->Play();
    ribbon_->SetScale({0.4f, 0.4f});
    Tween::Scale(ribbon_, {1, 1}, RibbonSeconds).With(Ease::OutBack).OnRealTime();
}

void ResultScreen::CountUp(const BigInt& gained, const BigInt& total, const Written& written) {
    const auto count = [this, gained, total, written](float progress) {
        // Whole steps keep the BigInt free of floating point: with 50 gained and a total of 1,050,
        // half the progress shows +25 and 1,025, and the end shows both numbers exactly.
        const BigInt so = gained * static_cast<int>(progress * Steps) / Steps;
        gained_->SetText("+" + written(so));
        total_->SetText(written(total - gained + so));
        Counting(progress);
    };
    // Sets the starting numbers at once, as the tween waits for the ribbon first.
    count(0);
    counting_ = Tween::Run(object, CountSeconds, count).After(RibbonSeconds).OnRealTime();
}

Routine ResultScreen::Left(bool goesOn) {
    ok_->SetActive(!goesOn);
    if (goesOn) {
        co_await RealSeconds(GoesOnAfter);
        co_return;
    }
    // The first attempt to close only sets left_ and is refused by MayClose, so the screen stays
    // until its caller goes on.
    const auto left = [this] { return left_ || !IsOpen(); };
    co_await Until(left);
}

void ResultScreen::Closed() {
    // Otherwise the count would go on after closing and still call Counting.
    counting_.Kill();
    confetti_->Stop();
    picture_->SetSprite(SpriteRef());
    picture_->object->SetActive(false);
}
