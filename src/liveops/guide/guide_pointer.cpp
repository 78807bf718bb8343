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
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/cost_button.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

REGISTER_COMPONENT(GuidePointer)

namespace {

constexpr double SearchInterval = 1;    // Real seconds.
constexpr double SearchDelay = 0.3;     // Real seconds, until a new screen is in place.
constexpr int LastBeginnerStage = 250;  // 2-50.
constexpr float FadeSeconds = 0.2f;
constexpr float FrameMargin = 8;
constexpr float ScreenHeadHeight = 80;
// Makes the room above and below the widget count less, because texts are usually there.
constexpr float VerticalRoomFactor = 0.6f;
constexpr float HandDistance = 44, SwingDistance = 10, SwingsPerSecond = 1.4f;
constexpr float HandWidth = 62, MaxShift = 34;

bool CanBePressed(const Object& widget) {
    if (!widget.IsActive()) return false;
    if (const auto* button = widget.Get<Button>(); button && !button->IsInteractable()) return false;
    if (const auto* cost = widget.Get<CostButton>(); cost && !cost->IsInteractable()) return false;
    const Object* touchedObject = Touches::FindObjectAt(widget.WorldRect().Center());
    const Component* touchedWidget = touchedObject ? FindTouchedWidget(touchedObject) : nullptr;
    return touchedWidget && touchedWidget->object == &widget;
}

// Returns true if a row is selected already, so that another tap wouldn't help. With `anyRow` it also
// returns true for pets that are chosen for an expedition (ticked) or away on one, as another pet will do.
bool IsRowSelected(const Object& row, bool anyRow) {
    const auto isShown = [&row](const char* mark) {
        const Object* found = row.Child(mark);
        return found && found->IsActiveSelf();
    };
    return isShown("select") || (anyRow && (isShown("tick") || isShown("away")));
}

bool HasRequiredSelection(const Object& screen, const GuideTarget& target) {
    const Object* list = screen.Find(target.selectionList);
    const auto* selectable = list ? list->Get<SelectableList>() : nullptr;
    return selectable && std::ranges::count(target.selectedRows, selectable->Selected()) > 0;
}

bool Overlap(const Rect& one, const Rect& other) {
    return one.x < other.Right() && other.x < one.Right() && one.y < other.Top() && other.y < one.Top();
}

bool IsDescendant(const Object& object, const Object& parent) {
    for (const Object* ancestor = &object; ancestor; ancestor = ancestor->Parent())
        if (ancestor == &parent) return true;
    return false;
}

// Returns the area of a label's letters.
Rect TextAreaOf(Label& label) {
    const Rect area = label.object->WorldRect();
    const Vec2 textSize = label.TextSize(), free = area.Size() - textSize;
    const float leftFraction = float(label.style.alignX) / 2, topFraction = float(label.style.alignY) / 2;
    return {area.x + free.x * leftFraction, area.y + free.y * (1 - topFraction), textSize.x, textSize.y};
}

// Returns the areas of texts that the hand could cover.
std::vector<Rect> FindTextsNear(const Object& widget, const Object& screen) {
    constexpr float reach = 2 * HandDistance;
    constexpr bool includeInactive = false;
    const Rect area = widget.WorldRect();
    const Rect around{area.x - reach, area.y - reach, area.width + 2 * reach, area.height + 2 * reach};
    std::vector<Rect> texts;
    for (Label* label : screen.GetAll<Label>(includeInactive))
        if (!label->Text().empty() && Overlap(label->object->WorldRect(), around) &&
            !IsDescendant(*label->object, widget))
            texts.push_back(TextAreaOf(*label));
    return texts;
}

// Scrolls to the first row whose button can be paid, or to the start of the list.
void RevealPayable(RecyclingView& list, const std::string& buttonInRow) {
    for (int index = 0; index < list.Count(); index++) {
        list.Reveal(index);
        const Object* row = list.Cell(index);
        const Object* button = row ? row->Find(buttonInRow) : nullptr;
        const auto* cost = button && button->IsActive() ? button->Get<CostButton>() : nullptr;
        if (cost && cost->IsInteractable()) return;
    }
    list.Reveal(0);
}

Object* FindScreen(int view) {
    for (const GameScreen* screen : Screens::All())
        if (screen->IsPresent() && screen->TopViewCode() == view) return screen->object;
    return nullptr;
}

}  // namespace

void GuidePointer::Bind(Binder& bind) {
    bind.Part("pointer", pointer_);
    bind.Part("pointer/frame", frame_);
    bind.Part("pointer/hand", hand_);
    // A defeat sends the hero to an earlier stage. Then advice is shown at once.
    stageListener_ = Changes::Listen(Change::CurrentStage, [this](int) { nextSearchTime_ = 0; });
}

void GuidePointer::LateFrame() {
    const double now = Time::RealSeconds();
    if (ViewChanges::Count() != viewChangeCount_) {
        viewChangeCount_ = ViewChanges::Count();
        UpdateTarget();
        viewChangeTime_ = now;
        nextSearchTime_ = now + SearchDelay;
    } else if (now >= nextSearchTime_) {
        UpdateTarget();
        // A closing screen may still cover the target.
        const bool maybeCovered = !target_ && now < viewChangeTime_ + SearchInterval;
        nextSearchTime_ = now + (maybeCovered ? SearchDelay : SearchInterval);
    }
    const bool shown = target_ && target_->IsActive() && !InputCover::IsOn();
    const float step = Time::RealDelta() / FadeSeconds;
    float& alpha = pointer_->alpha;
    alpha = !target_ ? 0 : std::clamp(alpha + (shown ? step : -step), 0.f, 1.f);
    frame_->SetActive(alpha > 0);
    hand_->SetActive(alpha > 0);
    if (alpha > 0) MoveToTarget();
}

void GuidePointer::UpdateTarget() {
    target_ = {};
    const dMission* mission = DataHandler::GetCurrentMission();
    if (!mission || DataHandler::CheckMission()) return;
    if (Router::currentBattle() != eBattleType::Stage) return;
    const int view = Views::TopCode();
    if (view != revealedView_) revealedView_ = 0;
    Object* screen = view == 0 ? object->Parent() : FindScreen(view);
    if (!screen) return;
    std::vector<GuideTarget> targets = advice_.TargetsFor(view);
    if (advice_.IsWithinReach(*mission)) {
        // The mission's own targets come first. Only beginners also get advice, and not on the main screen.
        if (view == 0 || DataHandler::PlayData->clearStage >= LastBeginnerStage) targets.clear();
        const std::vector<GuideTarget> needed = GuideTargetsFor(*mission, view);
        targets.insert(targets.begin(), needed.begin(), needed.end());
    }
    for (const GuideTarget& target : targets)
        if (Object* widget = FindWidget(*screen, target, view)) {
            target_ = widget;
            side_ = ChooseSide(*screen);
            return;
        }
}

Object* GuidePointer::FindWidget(Object& screen, const GuideTarget& target, int view) {
    if (!target.selectionList.empty() && !HasRequiredSelection(screen, target)) return nullptr;
    Object* widget = screen.Find(target.path);
    if (!widget || target.buttonInRow.empty()) return widget && CanBePressed(*widget) ? widget : nullptr;
    auto* list = widget->Get<RecyclingView>();
    if (!list) return nullptr;
    // After a pet or skill was equipped, the next one to tap may be further down the list.
    const bool isNewRow = target.buttonInRow == GuideTarget::WholeRow &&
                          target.rowIndex != GuideTarget::AnyRow && revealedRow_ != target.rowIndex;
    if (isNewRow) revealedRow_ = target.rowIndex;
    const bool isNewView = revealedView_ != view;
    revealedView_ = view;
    if (isNewView || isNewRow) {
        if (target.rowIndex != GuideTarget::AnyRow)
            list->Reveal(target.rowIndex);
        else if (target.buttonInRow != GuideTarget::WholeRow)
            RevealPayable(*list, target.buttonInRow);
    }
    for (int index = 0; index < list->Count(); index++) {
        Object* row =
            target.rowIndex == GuideTarget::AnyRow || target.rowIndex == index ? list->Cell(index) : nullptr;
        if (!row) continue;
        const bool isWholeRow = target.buttonInRow == GuideTarget::WholeRow;
        if (isWholeRow && IsRowSelected(*row, target.rowIndex == GuideTarget::AnyRow)) continue;
        Object* button = isWholeRow ? row : row->Find(target.buttonInRow);
        if (button && CanBePressed(*button)) return button;
    }
    return nullptr;
}

// Returns the side from which the hand covers the fewest texts and, if possible, no other button. Of equal
// sides, it prefers those where the hand needn't move closer to the widget, and then the one with the most
// room. Sides without room for the hand come last.
GuidePointer::Side GuidePointer::ChooseSide(const Object& screen) const {
    const Rect area = target_->WorldRect();
    const Vec2 size = Screen::Size();
    struct Choice {
        Side side;
        float room;
        int penalty = 0;
    };
    std::array<Choice, 4> sides{{
        {{{1, 0}, 90}, size.x - area.Right()},
        {{{-1, 0}, -90}, area.x},
        {{{0, -1}, 0}, VerticalRoomFactor * area.y},
        {{{0, 1}, 180}, VerticalRoomFactor * (size.y - area.Top() - ScreenHeadHeight)},
    }};
    const std::vector<Rect> texts = FindTextsNear(*target_, screen);
    for (Choice& choice : sides) {
        constexpr int noRoomPenalty = 100, textPenalty = 2, buttonPenalty = 1;
        const float missingRoom =
            std::max(FrameMargin + HandDistance + SwingDistance + HandWidth / 2 - choice.room, 0.f);
        choice.side.shift = std::min(missingRoom, MaxShift);
        const float distance = FrameMargin + HandDistance + SwingDistance / 2 - choice.side.shift;
        const Vec2 hand =
            area.Center() + choice.side.direction * (area.Size() / 2 + Vec2{distance, distance});
        const Object* touchedObject = Touches::FindObjectAt(hand);
        const Component* touchedWidget = touchedObject ? FindTouchedWidget(touchedObject) : nullptr;
        const bool onButton =
            dynamic_cast<const Button*>(touchedWidget) && touchedWidget->object != target_.Get();
        const Rect palm{hand.x - HandWidth / 2, hand.y - HandWidth / 2, HandWidth, HandWidth};
        const auto coveredTexts =
            std::ranges::count_if(texts, [&](const Rect& one) { return Overlap(one, palm); });
        choice.penalty = coveredTexts > 0 ? textPenalty * int(coveredTexts) : onButton ? buttonPenalty : 0;
        if (missingRoom > MaxShift) choice.penalty += noRoomPenalty;
    }
    return std::ranges::min_element(sides, {},
                                    [](const Choice& choice) {
                                        return std::tuple(choice.penalty, choice.side.shift > 0,
                                                          -choice.room);
                                    })
        ->side;
}

void GuidePointer::MoveToTarget() {
    const Rect area = target_->WorldRect();
    const Object* parent = pointer_->object;
    const Vec2 from = Canvas::FromScreen({area.x, area.y}, parent);
    const Vec2 to = Canvas::FromScreen({area.Right(), area.Top()}, parent);
    const Vec2 middle = (from + to) / 2, half = (to - from) / 2 + Vec2{FrameMargin, FrameMargin};
    frame_->SetPosition(middle);
    frame_->SetSize(half * 2);
    const auto phase = float(std::fmod(Time::RealSeconds() * SwingsPerSecond, 1.0));
    const float distance = HandDistance - side_.shift +
                           SwingDistance * (1 - std::cos(phase * 2 * std::numbers::pi_v<float>)) / 2;
    hand_->SetPosition(middle + side_.direction * (half + Vec2{distance, distance}));
    hand_->SetRotation(side_.degrees);
}
