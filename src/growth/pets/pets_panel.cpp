/*
 * Adapts the general collection panel to pets: it supplies their number, mastery, prices, effects
 * and requests, and adds the element icon and the avatars on the stage. Answers with a pet's new
 * state go through HandleAnswer into the store, and the next Draw reads them from there. Draw also
 * passes the current set to the avatars, while level-ups and awakenings make the pet concerned
 * hop.
 */
#include "growth/pets/pets_panel.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/pets.h"
#include "data/records/api.h"
#include "data/records/conditions.h"
#include "data/records/currency.h"
#include "data/records/move_type.h"
#include "data/rules/pet_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "growth/kit/stat_line.h"
#include "growth/pets/pet_avatars.h"
#include "store/derived/texts.h"
#include "store/families/goods.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/rows.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/plan/info_lines.h"
#include "ui/screens/screens.h"

using namespace DataHandler;

namespace {

constexpr CollectionPanel::Kind Kinds[] = {{.goodsType = GoodsType::Pet,
                                            .levelUpCurrency = Currency::Pudding,
                                            .slots = PresetEditor::Pets,
                                            .fillsTappedSlots = true,
                                            .openCondition = eCondition::OpenPet}};

// The id must belong to a pet in the table, because the result of GetPet is used without a check
// for null.
SpriteRef ElementIcon(int pet) {
    return Assets::GetPetTypeIcon(int(GetPet(pet)->petType));
}

// Returns false for an answer without a pet.
bool HandleAnswer(const nPetReturn& answer) {
    if (!answer.playPet) return false;
    SetPetState(*answer.playPet);
    return true;
}

}  // namespace

PetsPanel::PetsPanel(PlanScreen& screen) : CollectionPanel(screen, Kinds, PresetEditor::Kind::Pets) {}

void PetsPanel::Bind(Binder& bind) {
    CollectionPanel::Bind(bind);
    bind.Part("stage/team/flock", petAvatars_);
    bind.Part("sheet/collection/detail/element", elementIcon_);
    // The screen for summons shows the odds of pets.
    BindTap(bind, "ShowOdds", [] { Screens::Open("Summon", {.jump = eMoveType::GachaPet}); });
}

void PetsPanel::Draw() {
    CollectionPanel::Draw();
    elementIcon_->SetSprite(ElementIcon(SelectedId()));
    petAvatars_->Show({sets.IdAt(0), sets.IdAt(1), sets.IdAt(2)});
}

void PetsPanel::DrawExtras(const GoodsItem& tile, int id) const {
    PartOf<Image>(*tile.object, "element").SetSprite(ElementIcon(id));
}

// The type is ignored here and in the methods below, because Kinds has only one entry.
int PetsPanel::Count(int) const {
    return int(GetPets().Size());
}

Mastery PetsPanel::MasteryOf(int, int id) const {
    return GetPetMastery(id);
}

NewMarks* PetsPanel::Marks() const {
    return &pets.marks;
}

int PetsPanel::LevelUpPrice(int, int id, int level) const {
    return PetRules::LevelPrice(GetPetGrade(GetPetRarity(id)), level).ToInt();
}

void PetsPanel::SetLevel(int id, int level) {
    SetPetLevel(id, level);
    // Makes a hop only if the pet is in the set on the stage. For others, just the level is
    // stored.
    petAvatars_->PlayHop(id);
}

void PetsPanel::Describe(int id, const Mastery& mastery, InfoLines& lines) {
    using namespace FormatString;
    const dPet& pet = *GetPet(id);
    // At the last level next equals level, so the effects below show the same value twice instead
    // of one that can't be reached.
    const int level = mastery.level, next = mastery.IsComplete() ? level : level + 1;
    const auto addEffect = [&](eEffectType type, int64_t first, int64_t step) {
        // The first value belongs to level 1, and each further level adds a step. With 100 and a
        // step of 20, level 1 gives 100 and level 3 gives 140. Level 0 gives 0, so the preview of
        // a pet without a level starts from nothing.
        const auto valueAt = [&](int petLevel) { return petLevel > 0 ? first + (petLevel - 1) * step : 0; };
        // A pet needn't use both of its effects for being owned. An unused one has the type None
        // and gets no line.
        if (type == eEffectType::None) return;
        lines.AddPreview(TextEffectTitle(type) + LimitNote(type), TextEffectValue(type, valueAt(level)),
                         TextEffectValue(type, valueAt(next)));
    };
    lines.AddHeading("all_effectwith");
    addEffect(pet.equipEffect, pet.equipValue, pet.equipValueInc);
    lines.AddHeading("all_effecthave");
    addEffect(pet.posEffect1, pet.posEffectValue1, pet.posEffectValueInc1);
    addEffect(pet.posEffect2, pet.posEffectValue2, pet.posEffectValueInc2);

    // Only the level is raised for this preview. The awakening stays as it is, so the difference
    // is what one level-up brings.
    const int nextPower = PetRules::Power(GetPetGrade(pet.rarity), next, mastery.awakening);
    lines.AddHeading("pet_search")
        .AddPreview(LocalizationText::GetText("pet_search_pp"), FormatString::TextInt(GetPetPower(id)),
                    next == level ? "" : FormatString::TextInt(nextPower));
}

LevelUp::Result PetsPanel::Enhance(const Object* button, LevelUp levelUp) {
    // HandleAnswer's result is passed back, so that the batcher learns whether the answer had a
    // pet.
    return levelUpBatcher_.OnRepeat(
        button, Api::EnhancePet, std::move(levelUp),
        [](const nPetReturn& answer, const nIdEnhance&) { return HandleAnswer(answer); });
}

Routine PetsPanel::Awaken(int id) {
    Request request(screen_);
    const auto answer = co_await request.Send(Api::AwakenPet, nIdCnt{id});
    request.Finish();
    // Stops both when there is no answer and when it lacks a pet, so the hop and the celebration
    // follow only after the new state is in the store.
    if (!answer || !HandleAnswer(*answer)) co_return;
    petAvatars_->PlayHop(id);
    CelebrateAwakening("msg_petawaken");
}
