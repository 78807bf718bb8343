#include "liveops/guide/guide_pointer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <tuple>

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
#include "ui/kit/widgets/shelf.h"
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
constexpr float Palm = 62, MostOnto = 34;  // the hand's width, and how far it may lie on its widget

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

bool IsChosen(const Object& screen, const GuideSign& sign) {
    const Object* list = screen.Find(sign.shelf);
    const auto* shelf = list ? list->Get<Shelf>() : nullptr;
    return shelf && std::ranges::count(sign.chosen, shelf->Selected()) > 0;
}

bool Meet(const Rect& one, const Rect& other) {
    return one.x < other.Right() && other.x < one.Right() && one.y < other.Top() && other.y < one.Top();
}

bool IsBelow(const Object& object, const Object& parent) {
    for (const Object* one = &object; one; one = one->Parent())
        if (one == &parent) return true;
    return false;
}

// Returns where a label's letters stand.
Rect LettersOf(Label& label) {
    const Rect area = label.object->WorldRect();
    const Vec2 size = label.TextSize(), room = area.Size() - size;
    const float fromLeft = float(label.style.alignX) / 2, fromTop = float(label.style.alignY) / 2;
    return {area.x + room.x * fromLeft, area.y + room.y * (1 - fromTop), size.x, size.y};
}

// Returns where the texts stand that the hand might hide.
std::vector<Rect> TextsBeside(const Object& widget, const Object& screen) {
    constexpr float reach = 2 * ToFinger;
    const Rect area = widget.WorldRect();
    const Rect around{area.x - reach, area.y - reach, area.width + 2 * reach, area.height + 2 * reach};
    std::vector<Rect> texts;
    for (Label* label : screen.All<Label>(false))
        if (!label->Text().empty() && Meet(label->object->WorldRect(), around) &&
            !IsBelow(*label->object, widget))
            texts.push_back(LettersOf(*label));
    return texts;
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
    if (!mission || DataHandler::CheckMission()) return;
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
            side_ = ChooseSide(*screen);
            return;
        }
}

Object* GuidePointer::Find(Object& screen, const GuideSign& sign, int view) {
    if (!sign.shelf.empty() && !IsChosen(screen, sign)) return nullptr;
    Object* part = screen.Find(sign.path);
    if (!part || sign.inRow.empty()) return part && CanBePressed(*part) ? part : nullptr;
    auto* list = part->Get<RecyclingView>();
    if (!list) return nullptr;
    // After a pet or skill has joined the team, the next one may lie further down.
    const bool another =
        sign.inRow == GuideSign::WholeRow && sign.row != GuideSign::AnyRow && revealedRow_ != sign.row;
    if (another) revealedRow_ = sign.row;
    const bool otherView = revealed_ != view;
    revealed_ = view;
    if (otherView || another) {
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

// The hand comes from the side where it hides the fewest texts, and else no other button. Of several, it
// takes one where it needn't lie on the widget itself, and then the one with the most room.
GuidePointer::Side GuidePointer::ChooseSide(const Object& screen) const {
    const Rect area = target_->WorldRect();
    const Vec2 size = Screen::Size();
    struct Choice {
        Side side;
        float room;
        int hidden = 0;
    };
    std::array<Choice, 4> sides{{
        {{{1, 0}, 90}, size.x - area.Right()},
        {{{-1, 0}, -90}, area.x},
        {{{0, -1}, 0}, Upright * area.y},
        {{{0, 1}, 180}, Upright * (size.y - area.Top() - Head)},
    }};
    const std::vector<Rect> texts = TextsBeside(*target_, screen);
    for (Choice& choice : sides) {
        constexpr int noRoom = 100, text = 2, button = 1;
        const float missing = std::max(Around + ToFinger + Swing + Palm / 2 - choice.room, 0.f);
        choice.side.onto = std::min(missing, MostOnto);
        const float away = Around + ToFinger + Swing / 2 - choice.side.onto;
        const Vec2 hand = area.Center() + choice.side.way * (area.Size() / 2 + Vec2{away, away});
        const Object* under = Touches::Under(hand);
        const Component* taker = under ? TakerOf(under) : nullptr;
        const bool onButton = dynamic_cast<const Button*>(taker) && taker->object != target_.Get();
        const Rect palm{hand.x - Palm / 2, hand.y - Palm / 2, Palm, Palm};
        const auto onTexts = std::ranges::count_if(texts, [&](const Rect& one) { return Meet(one, palm); });
        choice.hidden = onTexts > 0 ? text * int(onTexts) : onButton ? button : 0;
        if (missing > MostOnto) choice.hidden += noRoom;
    }
    return std::ranges::min_element(sides, {},
                                    [](const Choice& choice) {
                                        return std::tuple(choice.hidden, choice.side.onto > 0, -choice.room);
                                    })
        ->side;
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
    const float away =
        ToFinger - side_.onto + Swing * (1 - std::cos(phase * 2 * std::numbers::pi_v<float>)) / 2;
    hand_->SetPosition(middle + side_.way * (half + Vec2{away, away}));
    hand_->SetRotation(side_.rotation);
}
