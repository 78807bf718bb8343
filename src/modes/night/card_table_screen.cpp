/*
 * Deals the cards of a night, waits for the player to take one and sends it to its place on the
 * screen. ChooseCard is the core: it fills the sheet, alternates DealCards with a wait on
 * acceptsTaps_, and finishes with ClearTable. The handlers TakeCard and Redraw end that wait, and
 * takenIndex_ tells the two apart. Before the night ChooseFirstCards awaits one choice after
 * another; later OfferCards starts single ones in cardChoice_, using the cards_ that
 * ChooseFirstCards created.
 */
#include "modes/night/card_table_screen.h"

#include <algorithm>

#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/night/night_card.h"
#include "modes/night/night_skills.h"
#include "store/families/night.h"
#include "store/families/player.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/screens/screens.h"

using LocalizationText::GetText;

REGISTER_COMPONENT(CardTableScreen)

namespace {

struct CardsOfKind {
    eSelectionKinds kind;
    int count;
};
// The cards that the player takes before the night, one after the other.
constexpr CardsOfKind FirstCards[] = {
    {eSelectionKinds::PassiveSkill, 2}, {eSelectionKinds::ActiveSkill, 4}, {eSelectionKinds::Maps, 1}};
constexpr float TakeSeconds = 0.35f;
// Positions of the cards on the screen: in the helicopter before the night, and over the field during it.
// Those of the redraw button and the title are relative to the cards. The title moves to the left if a count
// follows it.
constexpr Vec2 CardsInFlight{240, 18}, CardsOverField{0, -12};
constexpr Vec2 RedrawInFlight{349, -304}, RedrawOverField{0, -286};
constexpr Vec2 TitlePosition{0, 268}, TitlePositionWithCount{-52, 268};

// Kinds without a case of their own share the title for special cards. DealCards also compares
// with the key for maps to recognize a choice of maps.
const char* TitleKeyOf(eSelectionKinds kind) {
    switch (kind) {
        case eSelectionKinds::ActiveSkill: return "HordeNight_selection_active";
        case eSelectionKinds::PassiveSkill: return "HordeNight_selection_passive";
        case eSelectionKinds::Maps: return "HordeNight_selection_map";
        default: return "HordeNight_selection_special";
    }
}

}  // namespace

void CardTableScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("shade", shade_);
    bind.Part("sheet", sheet_);
    bind.Part("sheet/title", title_);
    bind.Part("sheet/count/label", count_);
    bind.Parts("sheet/cards", cardFaces_);
    bind.Part("hand", handHolder_);
    bind.Part("taken", takenCardsButton_);
    bind.Part("sheet/redraw", redraw_);
    // The icon is built from the widget, so the widget must be bound first. Both vectors are
    // indexed by the same slot number.
    for (size_t slot = 0; slot < NightSkills::Count; ++slot) {
        bind.Part("hand/" + NightSkills::WidgetName(slot), handSlots_.emplace_back());
        handIcons_.emplace_back(*handSlots_.back());
    }
    bind.On("Take", this, &CardTableScreen::TakeCard);
    bind.On("Redraw", this, &CardTableScreen::Redraw);
}

Routine CardTableScreen::ChooseFirstCards(NightMode& night) {
    cards_ = std::make_unique<NightCards>(night);
    inFlight_ = true;
    for (const CardsOfKind& picks : FirstCards)
        for (int pick = 1; pick <= picks.count; ++pick) {
            std::string countText;  // "2 / 4"
            // Counted from 1, so the four active skills run from 1 of 4 to 4 of 4. The single map
            // gets no count, and its title stays centered.
            if (picks.count > 1) countText = FormatString::TextCountPerBlank(pick, picks.count);
            co_await ChooseCard(picks.kind, countText);
        }
    ForceClose();
    inFlight_ = false;
}

// An unfinished choice has to go first: its routine shares cards_, acceptsTaps_ and takenIndex_
// with the new one, and at its end it would close the table that the new one opened. ClearTable
// alone lasts 0.35 seconds after the tap.
void CardTableScreen::OfferCards(eSelectionKinds kind) {
    Screens::ForceClose("TakenCards");
    cardChoice_.Stop();  // The card of the last level may still be on its way to its slot.
    ForceClose();
    cardChoice_ = ChooseCard(kind, "");
}

void CardTableScreen::EndNight() {
    // Stopped before cards_ is released, because the routine still uses cards_ when it resumes.
    // Afterwards MapNumber and TotalEffect return 0.
    cardChoice_.Stop();
    Screens::ForceClose("TakenCards");
    ForceClose();
    cards_.reset();
    inFlight_ = false;
}

void CardTableScreen::Closed() {
    for (const NightCard* face : cardFaces_) Tween::KillAll(face->object);
}

Routine CardTableScreen::ChooseCard(eSelectionKinds kind, std::string countText) {
    cards_->Deal(kind);
    // An empty offer is skipped without opening the table. Otherwise the loop below would wait for
    // a tap on a card that isn't there.
    if (cards_->Offered().empty()) {
        cards_->SkipOffer();
        co_return;
    }
    title_->object->SetActive(true);
    title_->SetKey(TitleKeyOf(kind));
    title_->object->SetAnchoredPosition(countText.empty() ? TitlePosition : TitlePositionWithCount);
    PartOf(*sheet_, "count").SetActive(!countText.empty());
    count_->SetText(std::move(countText));
    shade_->SetActive(!inFlight_);
    handHolder_->SetActive(inFlight_);
    takenCardsButton_->SetActive(!inFlight_);
    sheet_->SetAnchoredPosition(inFlight_ ? CardsInFlight : CardsOverField);
    redraw_->object->SetAnchoredPosition(inFlight_ ? RedrawInFlight : RedrawOverField);
    ShowHand(kind);
    Open();
    do {
        co_await DealCards();
        const auto decided = [this] { return !acceptsTaps_; };
        co_await Until(decided);
    } while (takenIndex_ == NoCard);  // Deals again after a redraw.

    const int takenIndex = takenIndex_;
    // Must precede cards_->TakeCard, so that the card flies to the slot that was free at the time
    // of the tap.
    const Object* destination = FindDestination(kind);
    cards_->TakeCard(size_t(takenIndex));
    shade_->SetActive(false);
    if (GameScreen* list = Screens::Find("TakenCards")) list->Refresh();
    co_await ClearTable(takenIndex, destination);
    ShowHand(eSelectionKinds::None);
    if (!inFlight_) ForceClose();
}

Routine CardTableScreen::DealCards() {
    acceptsTaps_ = false;
    takenIndex_ = NoCard;
    redraw_->object->SetActive(false);
    const std::vector<int> offered = cards_->Offered();
    // Offers beyond the number of card widgets aren't shown, and widgets without an offer are
    // hidden.
    const auto count = std::min(offered.size(), cardFaces_.size());
    for (size_t index = 0; index < cardFaces_.size(); ++index) {
        Object* card = cardFaces_[index]->object;
        card->SetActive(index < count);
        if (index >= count) continue;
        cardFaces_[index]->ShowFaceDown(DataHandler::GetHordeNightSelection(offered[index]));
        // The row is centered on 0 with gaps of 26. For cards 174 wide the step is 200: three lie
        // at -200, 0 and 200, four at -300, -100, 100 and 300.
        const float step = card->LocalRect().width + 26;
        card->SetAnchoredPosition({step * (float(index) - float(count - 1) / 2), 0});
    }
    co_await RealSeconds(NightCard::TurnSeconds);
    for (size_t index = 0; index < count; ++index) {
        Sounds::PlayInterface(SoundName::CardOpen);
        cardFaces_[index]->TurnOver();
        co_await RealSeconds(NightCard::TurnSeconds);
    }
    // Set after the last turn, so taps during the deal have no effect. The redraw button appears
    // at the same moment, except for maps.
    acceptsTaps_ = true;
    redraw_->object->SetActive(title_->Key() != TitleKeyOf(eSelectionKinds::Maps));
    redraw_->SetPrice(Pictures::FindSprite("ui/refresh"), std::to_string(cards_->RemainingRedraws()));
    if (!cards_->CanRedraw())
        redraw_->SetLockReason(Text::Format(GetText("all_labeled"), GetText("HordeNight_rerollcount"), 0));
}

void CardTableScreen::TakeCard(int index) {
    // The first accepted tap clears acceptsTaps_, so a second one can't change the choice while
    // the card flies.
    if (!acceptsTaps_ || index >= int(cards_->Offered().size())) return;
    Sounds::PlayInterface(SoundName::SelectCard);
    takenIndex_ = index;
    acceptsTaps_ = false;
}

void CardTableScreen::Redraw() {
    if (!acceptsTaps_ || !cards_->CanRedraw()) return;
    ButtonSound::Play();
    cards_->Redraw();
    // Ends the wait in ChooseCard while takenIndex_ is still NoCard, so the new offer is dealt by
    // the same routine.
    acceptsTaps_ = false;
}

// Active skills use the slots from 0 up to ActiveCount, passive ones the rest. With six and three
// slots, a hand holding one passive skill in slot 6 gives 7 for the next. A full range returns the
// total, 9, and not its own end, which for active skills would be the first passive slot.
size_t CardTableScreen::FindFreeSlot(eSelectionKinds kind) const {
    const bool active = kind == eSelectionKinds::ActiveSkill;
    if (!active && kind != eSelectionKinds::PassiveSkill) return handIcons_.size();
    size_t slot = active ? 0 : NightSkills::ActiveCount;
    const size_t end = active ? NightSkills::ActiveCount : handIcons_.size();
    while (slot < end && NightSkills::SkillIdIn(slot) > 0) ++slot;
    return slot < end ? slot : handIcons_.size();
}

// Cards that fill no slot, such as maps, go to takenCardsButton_ over the field and have no
// destination in the helicopter. A skill goes to the hand there, but to the battle display during
// the night.
const Object* CardTableScreen::FindDestination(eSelectionKinds kind) const {
    const size_t slot = FindFreeSlot(kind);
    if (slot == handIcons_.size()) return inFlight_ ? nullptr : takenCardsButton_;
    return inFlight_ ? handSlots_[slot]
                     : BattleManager::CurrentBattle().hud.Parts().Find("nightSkills/[" +
                                                                       std::to_string(slot) + "]");
}

// Moves the taken card to its destination; the others shrink.
Routine CardTableScreen::ClearTable(int takenIndex, const Object* destination) {
    for (Object* part : {title_->object, &PartOf(*sheet_, "count"), redraw_->object}) part->SetActive(false);
    for (int index = 0; index < int(cardFaces_.size()); ++index) {
        Object* card = cardFaces_[index]->object;
        if (index != takenIndex || !destination) {
            Tween::Scale(card, {0, 0}, TakeSeconds / 2).SetEase(Ease::InQuad).UseRealTime();
            continue;
        }
        // The destination has a different parent, so its center is converted to the space of the
        // card's parent. The tweens use real time because the field is paused.
        const Vec2 to = Canvas::FromScreen(destination->WorldRect().Center(), card->Parent());
        Tween::MoveAnchored(card, to, TakeSeconds).SetEase(Ease::InQuad).UseRealTime();
        Tween::Scale(card, {0.15f, 0.15f}, TakeSeconds).SetEase(Ease::InQuad).UseRealTime();
    }
    co_await RealSeconds(TakeSeconds);
    for (NightCard* face : cardFaces_) face->object->SetActive(false);
}

void CardTableScreen::ShowHand(eSelectionKinds nextKind) {
    // None yields the number of slots, which matches no slot, so the marks are cleared after the
    // last step of a choice.
    const size_t free = FindFreeSlot(nextKind);
    for (size_t slot = 0; slot < handIcons_.size(); ++slot) {
        handIcons_[slot].Show(NightSkills::GoodsTypeOf(slot), NightSkills::SkillIdIn(slot));
        PartOf(*handSlots_[slot], "select").SetActive(slot == free);
    }
}
