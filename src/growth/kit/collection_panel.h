#pragma once

#include <functional>
#include <map>
#include <span>

#include "data/rules/mastery.h"
#include "growth/kit/held_level_up.h"
#include "growth/kit/preset_editor.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class Detail;
class GoodsItem;
class Lines;
class NewMarks;
class Places;
class SetPicker;
class Shelf;
enum class eCondition;

// Skills or pets: all there are on the shelf, the chosen one in detail to be enhanced and awakened, and the
// shown set at the hero. It binds to "sheet/collection" and "stage/team", which use the templates
// "Collection" and "Team". A subclass tells what its pieces are and do. Ids run from 1 on, as the shelf's
// cells from 0.
class CollectionPanel : public TabPanel {
public:
    // What lies on the shelf at one time.
    struct Kind {
        int type;      // of goods
        int currency;  // that its levels cost
        PresetEditor::Range places;
        eMoveType source;  // where more is found
        eCondition visit;
    };

    ~CollectionPanel() override { StopAllRoutines(); }

    std::function<void(int kind)> onOtherKind;  // a place of another kind was tapped: turn to it

    void Bind(Binder& bind) override;
    void Turn(int kind) { kind_ = &kinds_[kind]; }  // before Enter
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;
    bool Badge() const override { return HasNews(*kind_); }
    bool HasNews(const Kind& kind) const;  // something is new, or can be awakened
    // Tells whether a free place of a set can be filled, or something in it can be enhanced.
    bool CanImprove(const Kind& kind, std::span<const int> set) const;

    PresetEditor sets;

protected:
    CollectionPanel(PlanScreen& screen, std::span<const Kind> kinds, PresetEditor::Kind presets)
        : TabPanel(screen), sets(presets), kinds_(kinds), kind_(&kinds.front()) {}

    virtual int Count(int type) const = 0;
    virtual Mastery MasteryOf(int type, int id) const = 0;
    virtual NewMarks& Marks(int type) const = 0;
    virtual int BonusLevels(int /*type*/) const { return 0; }
    virtual int Price(int type, int id, int level) const = 0;  // of the next level
    // These are about the kind on the shelf.
    virtual void SetLevel(int id, int level) = 0;
    virtual void Describe(int id, const Mastery& mastery, Lines& lines) = 0;
    virtual void Enhance(const Object* button, LevelUp levelUp) = 0;  // hands it to `held_`
    virtual Routine Awaken(int id) = 0;
    virtual void DrawExtras(const GoodsItem& /*tile*/, int /*id*/) const {}  // what only its tiles show

    int Type() const { return kind_->type; }
    int Chosen() const { return chosen_.at(Type()); }
    void Celebrate(const char* messageKey);  // an awakening

    HeldLevelUp held_{screen_};

private:
    int FirstChoice() const;
    bool HasSpare(const Kind& kind) const;  // something that is owned isn't in the shown set
    const Kind& KindAt(int place) const;
    void Choose(int id);
    void TapTile(int id);
    void TapPlace(int place);
    void Wear(int place);
    void Step();

    void DrawTile(GoodsItem& tile, int id) const;
    void DrawDetail(const Mastery& mastery);
    void DrawPlaces();
    void ArrangeButtons(const Mastery& mastery);
    void OfferButtons(const Mastery& mastery);

    std::span<const Kind> kinds_;
    const Kind* kind_;
    std::map<int, int> chosen_;               // type -> id
    int justFilled_ = PresetEditor::Nowhere;  // the place, by the last tap
    Shelf* shelf_ = nullptr;
    Detail* detail_ = nullptr;
    SetPicker* picker_ = nullptr;
    Places* places_ = nullptr;
    CostButton *source_ = nullptr, *awakenAside_ = nullptr, *enhance_ = nullptr, *awaken_ = nullptr;
    Object* complete_ = nullptr;
};
