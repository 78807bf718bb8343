/*
 * Shows one card of a night, first its back and then its front. FaceOf turns the record into a
 * Face, which holds the texts, pictures and numbers for any kind of card. ShowFaceDown writes that
 * Face to the widgets while the front is hidden, and TurnOver then reveals it with an animation.
 * The same card object is filled again for later deals, so ShowFaceDown sets or hides the optional
 * parts each time.
 */
#include "modes/night/night_card.h"

#include <algorithm>
#include <utility>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/goods.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/night/night_texts.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/night.h"
#include "store/families/skills.h"

REGISTER_COMPONENT(NightCard)

using LocalizationText::GetText;

namespace {

constexpr int PassivePictureOffset = 1000;  // Added to the id of a passive skill.

struct SpecialLook {
    int rarity;  // Only chooses the colors of the card.
    const char* picture;
};
// Gets the kinds that FaceOf doesn't handle itself. Those other than buff and debuff look like
// supplies.
SpecialLook LookOf(eSelectionKinds kind) {
    switch (kind) {
        case eSelectionKinds::buff: return {6, "nightCards/bonus"};
        case eSelectionKinds::debuff: return {5, "nightCards/danger"};
        default: return {4, "nightCards/supplies"};
    }
}

// Returns the slot of the skill that the effect changes, 1 to 6, or 0 if it changes none.
int SlotNumberOf(eSelection effect) {
    using enum eSelection;
    // Relies on the six effects of each range having consecutive values in slot order. The effect
    // two after Slot1DmgInc gives 2 + 1, slot 3.
    for (const auto& [first, last] : {std::pair{Slot1CoolDec, Slot6CoolDec}, {Slot1DmgInc, Slot6DmgInc}})
        if (first <= effect && effect <= last) return int(effect) - int(first) + 1;
    return 0;
}

}  // namespace

void NightCard::Bind(Binder& bind) {
    bind.Part("front", front_);
    bind.Part("front/frame", frame_);
    bind.Part("front/glow", glow_);
    bind.Part("front/picture", picture_);
    bind.Part("front/place", mapPicture_);
    bind.Part("front/special", special_);
    bind.Part("front/special/kind", kindPicture_);
    bind.Part("front/special/sign", effectPicture_);
    bind.Part("front/special/slot", slotNumber_);
    bind.Part("front/letter", rarityLetter_);
    bind.Part("front/level", level_);
    bind.Part("front/awakening", awakening_);
    bind.Part("front/plate", plate_);
    bind.Part("front/plate/label", name_);
    bind.Part("front/text", text_);
    bind.Part("front/wait", cooldown_);
    bind.Part("front/wait/label", cooldownSeconds_);
    bind.Part("back", back_);
}

// A level below 1 counts as 1 before the bonus is added, so level 0 with a bonus of 2 shows 3. The
// offset keeps the pictures of passive skills apart from active ones with the same id: passive
// skill 3 uses nightCards/1003.
NightCard::Face NightCard::FaceOfSkill(int type, int id) {
    const bool active = type == GoodsType::ActiveSkill;
    const int bonus =
        StatTotals::Instance.TotalInt(active ? eEffectType::ActiveLvInc : eEffectType::PassiveLvInc);
    return {.rarity = DataHandler::GetSkillRarity(type, id),
            .picture = "nightCards/" + std::to_string(active ? id : id + PassivePictureOffset),
            .name = FormatString::GetGoodsName(type, id),
            .text = active ? FormatString::TextActiveEffect(id) : FormatString::TextPassiveEffect(id),
            .level = std::max(DataHandler::GetSkillLevel(type, id), 1) + bonus,
            .awakening = DataHandler::GetSkillAwakenLevel(type, id),
            .cooldown = active ? DataHandler::GetSkillCooldown(id) : 0,
            .showsRarity = true};
}

NightCard::Face NightCard::FaceOfSpecial(const HordeNightSelection& card) {
    const std::string key = "HordeNight_special" + std::to_string(int(card.effect));
    std::string text = GetText(key);
    // The text has a value filled in when there is one; otherwise it is shown as it stands.
    if (card.effectValue > 0)
        text = Text::Format(text, DataHandler::GetEffectValue(card.effect, card.effectValue));
    const SpecialLook look = LookOf(card.kind);
    return {.rarity = look.rarity,
            .picture = look.picture,
            .name = GetText(key + "_name"),
            .text = text,
            .effectPicture = "nightCards/effect" + std::to_string(int(card.effect)),
            .slotNumber = SlotNumberOf(card.effect)};
}

// The meaning of effectValue depends on the kind: the id of a skill, the number of a map, or the
// strength of a special effect. Maps keep rarity 0, which selects the frame night/card0 and shows
// no letter.
NightCard::Face NightCard::FaceOf(const HordeNightSelection& card) {
    switch (card.kind) {
        case eSelectionKinds::ActiveSkill: return FaceOfSkill(GoodsType::ActiveSkill, card.effectValue);
        case eSelectionKinds::PassiveSkill: return FaceOfSkill(GoodsType::PassiveSkill, card.effectValue);
        case eSelectionKinds::Maps:
            return {.picture = "nightCards/map" + std::to_string(card.effectValue),
                    .name = NightTexts::MapName(card.effectValue),
                    .text = GetText("HordeNight_mapDesc" + std::to_string(card.effectValue))};
        default: return FaceOfSpecial(card);
    }
}

void NightCard::ShowFaceDown(const HordeNightSelection& card) {
    Face face = FaceOf(card);
    const std::string rarity = std::to_string(face.rarity);
    frame_->SetSprite("night/card" + rarity);
    glow_->SetSprite("night/cardGlow" + rarity);
    plate_->SetSprite("night/cardName" + rarity);
    // FaceOfSpecial alone sets effectPicture, so its presence marks a special card. Exactly one of
    // the three picture widgets gets the main picture, and the other two are hidden.
    const bool isMap = card.kind == eSelectionKinds::Maps, isSpecial = !face.effectPicture.empty();
    (isMap ? mapPicture_ : isSpecial ? kindPicture_ : picture_)->SetSprite(face.picture);
    mapPicture_->object->SetActive(isMap);
    picture_->object->SetActive(!isMap && !isSpecial);
    special_->SetActive(isSpecial);
    if (isSpecial) effectPicture_->SetSprite(face.effectPicture);
    slotNumber_->SetText(face.slotNumber > 0 ? std::to_string(face.slotNumber) : "");
    rarityLetter_->object->SetActive(face.showsRarity);
    if (face.showsRarity) rarityLetter_->SetSprite(Assets::GetGradeLetterIcon(face.rarity));
    level_->SetText(face.level > 0 ? FormatString::TextLevel(face.level) : "");
    awakening_->SetText(face.awakening > 0 ? FormatString::TextPlus(face.awakening) : "");
    name_->SetText(std::move(face.name));
    text_->SetText(std::move(face.text));
    cooldown_->SetActive(face.cooldown > 0);
    cooldownSeconds_->SetText(FormatString::TextSeconds(face.cooldown));

    // A turn that is still running would bring the front back, so it is stopped before the sides
    // are set. The scale is reset because a card that was put away has shrunk to 0 or 0.15.
    Tween::KillAll(object);
    object->SetScale(1);
    front_->SetActive(false);
    back_->SetActive(true);
}

void NightCard::TurnOver() {
    // Narrows the card to a thin strip, swaps the sides there and widens it again. At progress
    // 0.25 the back is half as wide, at 0.5 the front appears at the minimum of 0.02, and at 0.75
    // it has half its width. Real time keeps this going over the paused field.
    const auto turn = [this](float progress) {
        const bool isFrontShown = progress >= 0.5f;
        front_->SetActive(isFrontShown);
        back_->SetActive(!isFrontShown);
        object->SetScale({std::max(std::abs(1 - 2 * progress), 0.02f), 1});
    };
    Tween::Run(object, TurnSeconds, turn).SetEase(Ease::Linear).UseRealTime();
}
