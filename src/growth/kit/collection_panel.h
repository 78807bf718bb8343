#pragma once

#include <functional>
#include <map>
#include <span>
#include <vector>

#include "data/rules/mastery.h"
#include "growth/kit/level_up_batcher.h"
#include "growth/kit/preset_editor.h"
#include "store/new_marks.h"
#include "ui/plan/tab_panel.h"

class Button;
class CostButton;
class DetailPane;
class GoodsItem;
class InfoLines;
class EquipmentSlots;
class SetPicker;
class SelectableList;
enum class eCondition;

// A collection of skills or pets: a list of all of them, details of the selected one, which can be enhanced
// and awakened here, and the equipped set on the stage. It binds to "sheet/collection" and "stage/team",
// which use the templates "Collection" and "Team". A subclass provides the items. Their ids begin at 1, the
// list's indexes at 0.
class CollectionPanel : public TabPanel {
public:
    // The list shows one kind at a time, such as active skills.
    struct Kind {
        int goodsType;
        int levelUpCurrency;
        PresetEditor::Range slots;
        bool fillsTappedSlots;     // If false, a tap on a tile equips it, but a tap on a slot does nothing.
        eCondition openCondition;  // Counts each time that the list is opened.
    };

    void Bind(Binder& bind) override;
    void SetKind(int kindIndex) { kind_ = &kinds_[kindIndex]; }  // Call it before Enter.
    void Enter(eMoveType jump) override;
    void Draw() override;
    void ScreenClosed() override { sets.Close(); }
    bool HasBadge() const override { return Marks() && Marks()->HasAny(); }

    PresetEditor sets;

protected:
    CollectionPanel(PlanScreen& screen, std::span<const Kind> kinds, PresetEditor::Kind presetKind)
        : TabPanel(screen), sets(presetKind), kinds_(kinds), kind_(&kinds.front()) {}

    // `type` is the goods type of a kind.
    virtual int Count(int type) const = 0;  // Counts all items that exist, also those that aren't owned.
    virtual Mastery MasteryOf(int type, int id) const = 0;
    // Returns the marks of new items, or null if the collection doesn't mark them.
    virtual NewMarks* Marks() const { return nullptr; }
    // Returns whether the buttons to enhance and to awaken show together. If not, the second one replaces the
    // first one at the maximum level.
    virtual bool ShowsBothButtons() const { return false; }
    // Returns the levels that the hero's bonuses add to each item.
    virtual int BonusLevels(int /*type*/) const { return 0; }
    virtual int LevelUpPrice(int type, int id, int level) const = 0;
    // The following apply to the kind that the list shows.
    virtual void SetLevel(int id, int level) = 0;
    virtual void Describe(int id, const Mastery& mastery, InfoLines& lines) = 0;
    // Passes it to `levelUpBatcher_`, and returns the result.
    virtual LevelUp::Result Enhance(const Object* button, LevelUp levelUp) = 0;
    virtual Routine Awaken(int id) = 0;
    // Draws what only this subclass shows on a tile.
    virtual void DrawExtras(const GoodsItem& /*tile*/, int /*id*/) const {}

    int ShownType() const { return kind_->goodsType; }
    int SelectedId() const { return selectedIds_.at(ShownType()); }
    void CelebrateAwakening(const char* messageKey);

    LevelUpBatcher levelUpBatcher_{screen_};

private:
    int InitialSelection() const;
    const Kind& KindOfSlot(int slot) const;
    void Select(int id);
    void TapTile(int id);
    void TapSlot(int slot);
    void ReleaseSlot(int slot);
    void ApplyEquipped(int slot);
    void OnEnhance();

    void DrawTile(GoodsItem& tile, int id) const;
    void DrawDetail(const Mastery& mastery);
    void DrawSlots();
    void ChooseVisibleButtons(const Mastery& mastery);
    void DrawButtons(const Mastery& mastery);

    std::span<const Kind> kinds_;
    const Kind* kind_;
    std::map<int, int> selectedIds_;  // The selected id for each goods type.
    SelectableList* list_ = nullptr;
    DetailPane* detail_ = nullptr;
    SetPicker* setPicker_ = nullptr;
    EquipmentSlots* slots_ = nullptr;
    std::vector<Button*> releaseButtons_;  // One for each slot, which empties it.
    CostButton *enhance_ = nullptr, *awaken_ = nullptr;
    Object* completeText_ = nullptr;  // Replaces the buttons when nothing is left to enhance or awaken.
};
