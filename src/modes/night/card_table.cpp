/*
 * Runs the card choices of a night as a coroutine that waits for the player's taps. Choose asks
 * NightCards for an offer, opens the screen and repeats Deal until a card is taken. Take and
 * Redraw end its wait by clearing open_; a redraw leaves chosen_ at None, which makes Choose deal
 * again. inFlight_ selects the layout and decides whether the table stays open after a choice.
 * Begin creates cards_, which Choose uses without a check, so it has to run before Offer.
 */
#include "modes/night/card_table.h"

#include <algorithm>

#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/night/night_card.h"
#include "modes/night/picked_skills.h"
#include "store/families/night.h"
#include "store/families/player.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/screens/screens.h"

using LocalizationText::GetText;

REGISTER_COMPONENT(CardTable)

namespace {

struct Picks {
    eSelectionKinds kind;
    int count;
};
constexpr Picks BeforeNight[] = {
    {eSelectionKinds::PassiveSkill, 2}, {eSelectionKinds::ActiveSkill, 4}, {eSelectionKinds::Maps, 1}};
// Seconds that the taken card flies. The other cards shrink in half of that, 0.175 seconds.
constexpr float TakeSeconds = 0.35f;
constexpr double TapsRest = 0.5;  // Real seconds.
// Positions of the cards on the screen, and of the redraw button and the title from there. The title moves to
// the left if a count follows it.
constexpr Vec2 InFlight{240, 18}, OverField{0, -12};
constexpr Vec2 RedrawInFlight{349, -304}, RedrawOverField{0, -286};
constexpr Vec2 Title{0, 268}, TitleWithCount{-52, 268};

const char* TitleOf(eSelectionKinds kind) {
    switch (kind) {
        case eSelectionKinds::ActiveSkill: return "HordeNight_selection_active";
        case eSelectionKinds::PassiveSkill: return "HordeNight_selection_passive";
        case eSelectionKinds::Maps: return "HordeNight_selection_map";
        default: return "HordeNight_selection_special";
    }
}

}  // namespace

void CardTable::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("shade", shade_);
    bind.Part("sheet", sheet_);
    bind.Part("sheet/title", title_);
    bind.Part("sheet/count/label", count_);
    bind.Parts("sheet/cards", faces_);
    bind.Part("hand", handHolder_);
    bind.Part("taken", takenCards_);
    bind.Part("sheet/redraw", redraw_);
    // places_ and hand_ grow together, so one slot number indexes both. Each place is bound first,
    // because its SlotFace is built from the object it points to.
    for (size_t slot = 0; slot < PickedSkills::Count; ++slot) {
        bind.Part("hand/" + PickedSkills::PartOf(slot), places_.emplace_back());
        hand_.emplace_back(*places_.back());
    }
    bind.On("Take", this, &CardTable::Take);
    bind.On("Redraw", this, &CardTable::Redraw);
}

Routine CardTable::Begin(NightMode& night) {
    cards_ = std::make_unique<NightCards>(night);
    // Set before the first Choose, which then keeps the table open between the seven choices. That
    // is why Shut is called once after the loops.
    inFlight_ = true;
    for (const Picks& picks : BeforeNight)
        for (int pick = 1; pick <= picks.count; ++pick) {
            std::string count;
            if (picks.count > 1) count = FormatString::TextCountPerBlank(pick, picks.count);
            co_await Choose(picks.kind, count);
        }
    Shut();
    inFlight_ = false;
}

void CardTable::Offer(eSelectionKinds cards) {
    Screens::Shut("TakenCards");
    choosing_ = Choose(cards, "");
}

void CardTable::Clear() {
    // The routine uses cards_ after its waits, so it is stopped before cards_ is released. From
    // then on Map and Sum return 0.
    choosing_.Stop();
    Screens::Shut("TakenCards");
    Shut();
    cards_.reset();
    inFlight_ = false;
}

void CardTable::Closed() {
    for (const NightCard* face : faces_) Tween::KillAll(face->object);
}

Routine CardTable::Choose(eSelectionKinds kind, std::string count) {
    cards_->Deal(kind);
    // With nothing to offer the routine ends before it opens the table, and Begin goes on to its
    // next choice.
    if (cards_->Offered().empty()) {
        cards_->Skip();
        co_return;
    }
    title_->object->SetActive(true);
    title_->SetKey(TitleOf(kind));
    title_->object->SetAnchored(count.empty() ? Title : TitleWithCount);
    PartOf(*sheet_, "count").SetActive(!count.empty());
    count_->SetText(std::move(count));
    shade_->SetActive(!inFlight_);
    handHolder_->SetActive(inFlight_);
    takenCards_->SetActive(!inFlight_);
    sheet_->SetAnchored(inFlight_ ? InFlight : OverField);
    redraw_->object->SetAnchored(inFlight_ ? RedrawInFlight : RedrawOverField);
    ShowHand(kind);
    Open();
    do {
        co_await Deal();
        const auto decided = [this] { return !open_; };
        co_await Until(decided);
    } while (chosen_ == None);

    const int takenIndex = chosen_;
    // Looked up before cards_->Take, so the target is the slot that was free when the player
    // chose.
    const Object* destination = PlaceFor(kind);
    cards_->Take(size_t(takenIndex));
    shade_->SetActive(false);
    if (GameScreen* list = Screens::Find("TakenCards")) list->Refresh();
    co_await PutAway(takenIndex, destination);
    ShowHand(eSelectionKinds::None);
    if (!inFlight_) Shut();
}

Routine CardTable::Deal() {
    open_ = false;
    chosen_ = None;
    redraw_->object->SetActive(false);
    const std::vector<int> offered = cards_->Offered();
    const auto count = std::min(offered.size(), faces_.size());
    for (size_t index = 0; index < faces_.size(); ++index) {
        Object* card = faces_[index]->object;
        card->SetActive(index < count);
        if (index >= count) continue;
        faces_[index]->Lay(DataHandler::GetHordeNightSelection(offered[index]));
        // Centers the row around 0. Three cards 200 wide have a step of 226 and lie at -226, 0 and
        // 226; two would lie at -113 and 113.
        const float step = card->LocalRect().width + 26;
        card->SetAnchored({step * (float(index) - float(count - 1) / 2), 0});
    }
    // The backs show for the time of one turn before the first card turns. Three cards thus take
    // about 0.8 seconds, four times 0.2.
    co_await RealSeconds(NightCard::TurnSeconds);
    for (size_t index = 0; index < count; ++index) {
        Sounds::PlayInterface(SoundName::CardOpen);
        faces_[index]->Turn();
        co_await RealSeconds(NightCard::TurnSeconds);
    }
    open_ = true;
    // Hidden for maps, which are recognized by the title that Choose has set. For other kinds the
    // button appears even when no redraw is left.
    redraw_->object->SetActive(title_->Key() != TitleOf(eSelectionKinds::Maps));
    redraw_->Offer(Pictures::Named("ui/refresh"), std::to_string(cards_->Redraws()));
    if (!cards_->MayRedraw())
        redraw_->Refuse(Text::Format(GetText("all_labeled"), GetText("HordeNight_rerollcount"), 0));
}

// Ignores a player who keeps tapping while the cards are dealt, until he pauses. He can't have read them.
void CardTable::Take(int index) {
    // Each ignored tap restarts the rest. If a tap comes at 10.0 during the deal and the cards
    // open at 10.2, a tap at 10.3 is refused and moves the limit to 10.8; one at 11.0 counts.
    if (!open_ || Time::Real() < hastyTapAt_ + TapsRest) {
        hastyTapAt_ = Time::Real();
        return;
    }
    if (index >= int(cards_->Offered().size())) return;
    Sounds::PlayInterface(SoundName::SelectCard);
    chosen_ = index;
    open_ = false;
}

void CardTable::Redraw() {
    if (!open_ || !cards_->MayRedraw()) return;
    ButtonSound::Play();
    cards_->Redraw();
    open_ = false;
}

// Searches the part of the hand that belongs to the kind: slots 0 to 5 for active skills, 6 to 8
// for passive ones. With 0 and 1 filled, an active skill gets 2. If all six are filled the search
// ends at 6, a passive slot, so the total of 9 is returned instead.
size_t CardTable::FreeSlot(eSelectionKinds kind) const {
    const bool active = kind == eSelectionKinds::ActiveSkill;
    if (!active && kind != eSelectionKinds::PassiveSkill) return hand_.size();
    size_t slot = active ? 0 : PickedSkills::Active;
    const size_t end = active ? PickedSkills::Active : hand_.size();
    while (slot < end && PickedSkills::In(slot) > 0) ++slot;
    return slot < end ? slot : hand_.size();
}

// Maps and special cards have no slot, nor has a skill whose slots are full. Over the field such a
// card flies to takenCards_; in flight it shrinks like the others.
const Object* CardTable::PlaceFor(eSelectionKinds kind) const {
    const size_t slot = FreeSlot(kind);
    if (slot == hand_.size()) return inFlight_ ? nullptr : takenCards_;
    return inFlight_ ? places_[slot]
                     : BattleManager::Field().hud.Parts().Find("nightSkills/[" + std::to_string(slot) + "]");
}

// Moves the taken card to its destination; the others shrink.
Routine CardTable::PutAway(int takenIndex, const Object* destination) {
    for (Object* part : {title_->object, &PartOf(*sheet_, "count"), redraw_->object}) part->SetActive(false);
    for (int index = 0; index < int(faces_.size()); ++index) {
        Object* card = faces_[index]->object;
        if (index != takenIndex || !destination) {
            Tween::Scale(card, {0, 0}, TakeSeconds / 2).With(Ease::InQuad).OnRealTime();
            continue;
        }
        const Vec2 to = Canvas::FromScreen(destination->WorldRect().Center(), card->Parent());
        Tween::Anchored(card, to, TakeSeconds).With(Ease::InQuad).OnRealTime();
        Tween::Scale(card, {0.15f, 0.15f}, TakeSeconds).With(Ease::InQuad).OnRealTime();
    }
    co_await RealSeconds(TakeSeconds);
    for (NightCard* face : faces_) face->object->SetActive(false);
}

void CardTable::ShowHand(eSelectionKinds next) {
    // For None this is the number of slots, which no slot equals, so all marks go off.
    const size_t free = FreeSlot(next);
    for (size_t slot = 0; slot < hand_.size(); ++slot) {
        hand_[slot].Show(PickedSkills::TypeOf(slot), PickedSkills::In(slot));
        PartOf(*places_[slot], "select").SetActive(slot == free);
    }
}
