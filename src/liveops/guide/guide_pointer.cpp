#include "liveops/guide/guide_pointer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <numbers>
#include <utility>

#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"
#include "store/families/player.h"
#include "store/families/quests.h"
#include "ui/kit/input_cover.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

REGISTER_COMPONENT(GuidePointer)

namespace {

constexpr double SearchEvery = 1, AfterChange = 0.3;  // real seconds; until a screen has slid in
constexpr int BeginnersLast = 250;                    // stage
constexpr float FadesIn = 0.2f;                       // seconds
constexpr float Around = 8;                           // between the widget and its frame
constexpr float Head = 80;                            // of a screen, with its title
constexpr float Upright = 0.6f;                       // factor for room above and below, where texts stand
constexpr float ToFinger = 44, Swing = 10, SwingsPerSecond = 1.4f;

bool CanBePressed(const Object& widget) {
    if (!widget.Active()) return false;
    if (const auto* button = widget.Get<Button>(); button && !button->Interactable()) return false;
    if (const auto* cost = widget.Get<CostButton>(); cost && !cost->Possible()) return false;
    const Object* under = Touches::Under(widget.WorldRect().Center());
    const Component* taker = under ? TakerOf(under) : nullptr;
    return taker && taker->object == &widget;
}

// Returns whether a row is chosen already, so that a tap would only undo that.
bool IsTaken(const Object& row, bool anyRow) {
    const auto shows = [&row](const char* mark) {
        const Object* sign = row.Child(mark);
        return sign && sign->ActiveSelf();
    };
    return shows("select") || (anyRow && (shows("tick") || shows("away")));
}

// Scrolls to the first row whose button can be paid, or to the start.
void RevealPayable(RecyclingView& list, const std::string& inRow) {
    for (int n = 0; n < list.Count(); n++) {
        list.Reveal(n);
        const Object* row = list.Cell(n);
        const Object* button = row ? row->Find(inRow) : nullptr;
        const auto* cost = button && button->Active() ? button->Get<CostButton>() : nullptr;
        if (cost && cost->Possible()) return;
    }
    list.Reveal(0);
}

Object* ScreenOf(int view) {
    for (const GameScreen* screen : Screens::All())
        if (screen->IsPresent() && screen->TopView() == view) return screen->object;
    return nullptr;
}

}  // namespace

void GuidePointer::Bind(Binder& bind) {
    bind.Part("pointer", pointer_);
    bind.Part("pointer/frame", frame_);
    bind.Part("pointer/hand", hand_);
    stages_ =
        Changes::Listen(Change::StageMove, [this](int) { next_ = 0; });  // a defeat needs advice at once
}

void GuidePointer::LateFrame() {
    const double now = Time::Real();
    if (ViewChanges::Count() != views_) {
        views_ = ViewChanges::Count();
        Search();
        changed_ = now;
        next_ = now + AfterChange;
    } else if (now >= next_) {
        Search();
        const bool covered = !target_ && now < changed_ + SearchEvery;  // by a screen that still slides away
        next_ = now + (covered ? AfterChange : SearchEvery);
    }
    const bool shown = target_ && target_->Active() && !InputCover::IsOn();
    const float step = Time::Unscaled() / FadesIn;
    float& alpha = pointer_->alpha;
    alpha = !target_ ? 0 : std::clamp(alpha + (shown ? step : -step), 0.f, 1.f);
    frame_->SetActive(alpha > 0);
    hand_->SetActive(alpha > 0);
    if (alpha > 0) Follow();
}

void GuidePointer::Search() {
    target_ = {};
    const dMission* mission = DataHandler::GetCurrentMission();
    if (!mission || DataHandler::IsMissionMet()) return;
    if (Router::battle() != eBattleType::Stage) return;
    const int view = Views::Top();
    if (view != revealed_) revealed_ = 0;
    Object* screen = view == 0 ? object->Parent() : ScreenOf(view);
    if (!screen) return;
    std::vector<GuideSign> signs = advice_.SignsFor(view);
    if (advice_.WithinReach(*mission)) {
        // A beginner who opens a screen by himself is shown what to do there, too.
        if (view == 0 || DataHandler::PlayData->clearStage >= BeginnersLast) signs.clear();
        const std::vector<GuideSign> needed = GuideSignsFor(*mission, view);
        signs.insert(signs.begin(), needed.begin(), needed.end());
    }
    for (const GuideSign& sign : signs)
        if (Object* widget = Find(*screen, sign, view)) {
            target_ = widget;
            side_ = ChooseSide();
            return;
        }
}

Object* GuidePointer::Find(Object& screen, const GuideSign& sign, int view) {
    Object* part = screen.Find(sign.path);
    if (!part || sign.inRow.empty()) return part && CanBePressed(*part) ? part : nullptr;
    auto* list = part->Get<RecyclingView>();
    if (!list) return nullptr;
    // After a pet or skill has joined the team, the next one may lie further down.
    const bool another = sign.inRow == GuideSign::WholeRow && sign.row != GuideSign::AnyRow &&
                         std::exchange(revealedRow_, sign.row) != sign.row;
    if (std::exchange(revealed_, view) != view || another) {
        if (sign.row != GuideSign::AnyRow)
            list->Reveal(sign.row);
        else if (sign.inRow != GuideSign::WholeRow)
            RevealPayable(*list, sign.inRow);
    }
    for (int n = 0; n < list->Count(); n++) {
        Object* row = sign.row == GuideSign::AnyRow || sign.row == n ? list->Cell(n) : nullptr;
        if (!row) continue;
        const bool whole = sign.inRow == GuideSign::WholeRow;
        if (whole && IsTaken(*row, sign.row == GuideSign::AnyRow)) continue;
        Object* button = whole ? row : row->Find(sign.inRow);
        if (button && CanBePressed(*button)) return button;
    }
    return nullptr;
}

// The hand comes from the side with the most room where it hides no other button.
GuidePointer::Side GuidePointer::ChooseSide() const {
    const Rect area = target_->WorldRect();
    const Vec2 screen = Screen::Size(), half = area.Size() / 2;
    struct Choice {
        Side side;
        float room;
    };
    std::array<Choice, 4> sides{{
        {{{1, 0}, 90}, screen.x - area.Right()},
        {{{-1, 0}, -90}, area.x},
        {{{0, -1}, 0}, Upright * area.y},
        {{{0, 1}, 180}, Upright * (screen.y - area.Top() - Head)},
    }};
    std::ranges::stable_sort(sides, std::greater(), &Choice::room);
    const auto isFree = [&](const Choice& choice) {
        const Vec2 away = half + Vec2{ToFinger, ToFinger};
        const Object* under = Touches::Under(area.Center() + choice.side.way * away);
        const Component* taker = under ? TakerOf(under) : nullptr;
        return choice.room > 2 * ToFinger && !dynamic_cast<const Button*>(taker);
    };
    const auto found = std::ranges::find_if(sides, isFree);
    return (found == sides.end() ? sides.front() : *found).side;
}

void GuidePointer::Follow() {
    const Rect area = target_->WorldRect();
    const Object* parent = pointer_->object;
    const Vec2 from = Canvas::FromScreen({area.x, area.y}, parent);
    const Vec2 to = Canvas::FromScreen({area.Right(), area.Top()}, parent);
    const Vec2 middle = (from + to) / 2, half = (to - from) / 2 + Vec2{Around, Around};
    frame_->SetPosition(middle);
    frame_->SetSize(half * 2);
    const auto phase = float(std::fmod(Time::Real() * SwingsPerSecond, 1.0));
    const float away = ToFinger + Swing * (1 - std::cos(phase * 2 * std::numbers::pi_v<float>)) / 2;
    hand_->SetPosition(middle + side_.way * (half + Vec2{away, away}));
    hand_->SetRotation(side_.rotation);
}
