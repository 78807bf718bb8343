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

constexpr double SearchEvery = 1;    // Real seconds.
constexpr double AfterChange = 0.3;  // Real seconds, until a new screen is in place.
constexpr int BeginnersLast = 250;
constexpr float FadesIn = 0.2f;
constexpr float Around = 8;
constexpr float Head = 80;
constexpr float Upright = 0.6f;  // Applies above and below the widget, where texts usually are.
constexpr float ToFinger = 44, Swing = 10, SwingsPerSecond = 1.4f;
constexpr float Palm = 62, MostOnto = 34;

bool CanBePressed(const Object& widget) {
    if (!widget.Active()) return false;
    if (const auto* button = widget.Get<Button>(); button && !button->Interactable()) return false;
    if (const auto* cost = widget.Get<CostButton>(); cost && !cost->Possible()) return false;
    const Object* under = Touches::Under(widget.WorldRect().Center());
    const Component* taker = under ? TakerOf(under) : nullptr;
    return taker && taker->object == &widget;
}

// Returns true if a row is selected already, so that a tap would only undo that.
bool IsTaken(const Object& row, bool anyRow) {
    const auto isShown = [&row](const char* mark) {
        const Object* found = row.Child(mark);
        return found && found->ActiveSelf();
    };
    return isShown("select") || (anyRow && (isShown("tick") || isShown("away")));
}

bool IsChosen(const Object& screen, const GuideSign& target) {
    const Object* list = screen.Find(target.shelf);
    const auto* shelf = list ? list->Get<Shelf>() : nullptr;
    return shelf && std::ranges::count(target.chosen, shelf->Selected()) > 0;
}

bool Meet(const Rect& one, const Rect& other) {
    return one.x < other.Right() && other.x < one.Right() && one.y < other.Top() && other.y < one.Top();
}

bool IsBelow(const Object& object, const Object& parent) {
    for (const Object* ancestor = &object; ancestor; ancestor = ancestor->Parent())
        if (ancestor == &parent) return true;
    return false;
}

// Returns the area of a label's letters.
Rect LettersOf(Label& label) {
    const Rect area = label.object->WorldRect();
    const Vec2 textSize = label.TextSize(), free = area.Size() - textSize;
    const float leftFraction = float(label.style.alignX) / 2, topFraction = float(label.style.alignY) / 2;
    return {area.x + free.x * leftFraction, area.y + free.y * (1 - topFraction), textSize.x, textSize.y};
}

// Returns the areas of texts that the hand could cover.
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

// Scrolls to the first row whose button can be paid, or to the start of the list.
void RevealPayable(RecyclingView& list, const std::string& inRow) {
    for (int index = 0; index < list.Count(); index++) {
        list.Reveal(index);
        const Object* row = list.Cell(index);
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
    stages_ = Changes::Listen(Change::StageMove,
                              [this](int) { next_ = 0; });  // Shows advice immediately after a defeat.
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
        const bool covered =
            !target_ && now < changed_ + SearchEvery;  // A closing screen may cover the target.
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
    std::vector<GuideSign> targets = advice_.SignsFor(view);
    if (advice_.WithinReach(*mission)) {
        // On the screens that a beginner opens, he also sees what else he can do there.
        if (view == 0 || DataHandler::PlayData->clearStage >= BeginnersLast) targets.clear();
        const std::vector<GuideSign> needed = GuideSignsFor(*mission, view);
        targets.insert(targets.begin(), needed.begin(), needed.end());
    }
    for (const GuideSign& target : targets)
        if (Object* widget = Find(*screen, target, view)) {
            target_ = widget;
            side_ = ChooseSide(*screen);
            return;
        }
}

Object* GuidePointer::Find(Object& screen, const GuideSign& target, int view) {
    if (!target.shelf.empty() && !IsChosen(screen, target)) return nullptr;
    Object* widget = screen.Find(target.path);
    if (!widget || target.inRow.empty()) return widget && CanBePressed(*widget) ? widget : nullptr;
    auto* list = widget->Get<RecyclingView>();
    if (!list) return nullptr;
    // After a pet or skill was equipped, the next one may be further down.
    const bool isNewRow =
        target.inRow == GuideSign::WholeRow && target.row != GuideSign::AnyRow && revealedRow_ != target.row;
    if (isNewRow) revealedRow_ = target.row;
    const bool isNewView = revealed_ != view;
    revealed_ = view;
    if (isNewView || isNewRow) {
        if (target.row != GuideSign::AnyRow)
            list->Reveal(target.row);
        else if (target.inRow != GuideSign::WholeRow)
            RevealPayable(*list, target.inRow);
    }
    for (int index = 0; index < list->Count(); index++) {
        Object* row = target.row == GuideSign::AnyRow || target.row == index ? list->Cell(index) : nullptr;
        if (!row) continue;
        const bool isWholeRow = target.inRow == GuideSign::WholeRow;
        if (isWholeRow && IsTaken(*row, target.row == GuideSign::AnyRow)) continue;
        Object* button = isWholeRow ? row : row->Find(target.inRow);
        if (button && CanBePressed(*button)) return button;
    }
    return nullptr;
}

// Returns the side from which the hand covers the fewest texts and no other button. Of equal sides, it
// prefers those where the hand doesn't cover the widget, and then the one with the most room.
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
        const float distance = Around + ToFinger + Swing / 2 - choice.side.onto;
        const Vec2 hand = area.Center() + choice.side.way * (area.Size() / 2 + Vec2{distance, distance});
        const Object* under = Touches::Under(hand);
        const Component* taker = under ? TakerOf(under) : nullptr;
        const bool onButton = dynamic_cast<const Button*>(taker) && taker->object != target_.Get();
        const Rect palm{hand.x - Palm / 2, hand.y - Palm / 2, Palm, Palm};
        const auto coveredTexts =
            std::ranges::count_if(texts, [&](const Rect& one) { return Meet(one, palm); });
        choice.hidden = coveredTexts > 0 ? text * int(coveredTexts) : onButton ? button : 0;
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
    const float distance =
        ToFinger - side_.onto + Swing * (1 - std::cos(phase * 2 * std::numbers::pi_v<float>)) / 2;
    hand_->SetPosition(middle + side_.way * (half + Vec2{distance, distance}));
    hand_->SetRotation(side_.rotation);
}
