/*
 * Runs one fighter of a battle: its walking and attacking, the damage and crowd control it takes,
 * and its way onto the field and off it. Join ties it to a slot, and the slot sets shown, able and
 * awake then decide what it may do. Step makes the decisions of a frame, StepMotion advances the
 * timed motions, and events in the skeleton's clips land the attack. Damage passes from GetDamage
 * through defence, critical hits and shields to SetHealth, and Fall ends the fighter. Join has to
 * come before whatever reads the battlefield.
 */
#include "combat/fighter.h"

#include <algorithm>
#include <limits>
#include <numbers>

#include "combat/battle_host.h"
#include "combat/battle_skills.h"
#include "combat/combat.h"
#include "core/global.h"
#include "data/store/stat_totals.h"
#include "engine/base/random.h"
#include "engine/draw/particles.h"
#include "engine/scene/ease.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"

namespace {

using Damage::Part;
using Damage::Rate;

// Whoever stands lower stands in front.
constexpr float DepthOfHeight = 0.1f;
constexpr float LieSeconds = 2;  // from its death until a fighter is taken away
constexpr float FlashSeconds = 0.2f;
// A full shadow is gone after 0.25 s.
constexpr float ShadowFade = 4;  // a second, when it warps away
// A hit fighter lights up with a breath of red, whatever its own colours are.
constexpr Color FlashColor{1, 0.75f, 0.75f, 1}, FlashGlow{1, 0.5f, 0.45f, 1};
constexpr float ShoveSeconds = 0.5f;
constexpr float RushSeconds = 0.5f;
constexpr float BossRest = 10;  // between two stuns or knock-backs

constexpr float SkeletonScale(eCreatureClass cls) {
    switch (cls) {
        case eCreatureClass::normal: return 0.5f;
        case eCreatureClass::elite: return 0.7f;
        default: return 1;
    }
}

}  // namespace

void Fighter::Bind(Binder& bind) {
    bind.Part("spine", skAnim);
    bind.Part("hit", ptcHit);
    bind.Part("shadow", shadow);
    if (!skAnim) return;
    skAnim->onEvent = [this](int event) { HandleAnimEvent(event); };
    // The skeleton may still lack its data here; WearSkeleton then learns the clips later.
    if (skAnim->Data()) clips_.Learn(*skAnim->Data());
}

// The object can be shown before Join has given it a slot. The able bit depends on the shown bit,
// so it is worked out again once that is set.
void Fighter::Shown() {
    if (!combat_) return;
    combat_->field.shown.Set(place_, true);
    SetPresence(bDead, bSummon);
}

void Fighter::Hidden() {
    if (!combat_) return;
    combat_->field.shown.Set(place_, false);
    combat_->field.able.Set(place_, false);
}

void Fighter::Join(Combat& combat, eCreatureClass cls, int place, bool friendly) {
    combat_ = &combat;
    creatureClass_ = cls;
    place_ = place;
    bFriendly = friendly;
    combat.field.fighters[size_t(place)] = this;
    combat.field.awake.Set(place, true);
    if (!IsHero()) {
        skAnim->object->SetScale(SkeletonScale(cls));
        // Multiplies the scale that the shadow already has, so Join is meant to run once: a second
        // call would take a normal monster's shadow from 0.5 to 0.25.
        shadow->object->SetScale(shadow->object->Scale() * SkeletonScale(cls));
    }
    stackSkillAvail.reserve(16);
    HN_stackSkillAvail.reserve(16);
}

void Fighter::WearSkeleton(const SkeletonRef& data) {
    if (data && data != skAnim->Data()) {
        skAnim->SetData(data);
        clips_.Learn(*data);
        ChangeStateForce(eState::idle);
    }
    bLoading_ = false;
    // Carries out a Summon that came while the skeleton was loading. The wish is cleared first, so
    // it is granted once.
    if (std::exchange(bSummonNeed_, false)) Summon();
}

// The arguments are added to the full rate, so Rate / 5 gives 1.2 times the attack. They are only
// stored here; the attack values change when SetAttacks runs next.
void Fighter::SetZEffect(int iskillatk, int inormalatk, int isummonatk) {
    zSkillAtk = Rate + iskillatk;
    zNormalAtk = Rate + inormalatk;
    zSummonAtk = Rate + isummonatk;
}

bool Fighter::IsBattleAvail() const {
    return combat_ && combat_->field.able.Has(place_);
}

bool Fighter::Awake() const {
    return IsBattleAvail() && combat_->field.awake.Has(place_);
}

bool Fighter::Acting() const {
    return !B_BattlePause && Awake();
}

// Keeps the able bit in step with the two flags: a fighter is able only while it is shown, not
// dead and not summoning. Setting bDead or bSummon directly would leave the battlefield with an
// old answer.
void Fighter::SetPresence(bool dead, bool summoning) {
    bDead = dead;
    bSummon = summoning;
    Battlefield& field = combat_->field;
    field.able.Set(place_, field.shown.Has(place_) && !dead && !summoning);
}

Vec3 Fighter::GetPos() const {
    return combat_->field.positions[size_t(place_)];
}

// Writes the position twice: the battlefield's copy is what targeting reads, the object's is what
// is seen. Moving the object alone would let hits land at the old place.
void Fighter::SetPlace(Vec3 position) {
    combat_->field.positions[size_t(place_)] = position;
    object->SetPosition(position);
}

float Fighter::WalkingSpeed() const {
    return fdefaultMov * CalcStats.fMov / Rate * (1 - crowd_.fDecMov);
}

void Fighter::Step(float dt, float realDt) {
    skAnim->timeScale = animState_ == eState::attack || animState_ == eState::attack2 ? motionSpeed : 1;
    if (!Acting()) return;

    // A step of no length still clamps the position to the area and sets the depth from the
    // height.
    if (!isMon) StepTowards(GetPos().XY(), 0);
    if ((fHitTick += realDt) >= 1) {
        fHitTick = 0;
        hitCnt = 0;
    }
    crowd_.Step(dt, [this](const Hit& hit) { GetDamage(hit); });
    if (shields_.Expire(dt)) setShieldEffet(false);
    calcPassiveStat();
    // The damage over time dealt above goes through GetDamage and may have killed the fighter, so
    // this is asked again before it moves or attacks.
    if (!Acting()) return;

    if (isdash) Rush(realDt);
    if (bKnockBack || bDelay || crowd_.bStun) {
        isdash = false;
        return;
    }
    // While the friendly side is steered, its fighters only show the walk here and neither search
    // nor attack; a dash is allowed to finish.
    if (bFriendly && combat_->field.steered && !isdash) {
        ChangeState(eState::move);
        return;
    }
    if (isMon && combat_->field.night.timeStopped) {
        ChangeStateForce(eState::idle);  // and doesn't even breathe
        return;
    }
    // The clip's events end an attack, and fAttackTick stands still until then.
    if (animState_ == eState::attack) return;

    if (!bcoward) {
        fAttackTick += dt;
        if (CalcStats.fSpd > 0 && fAttackTick >= fAttackTime) bAttackable = true;
    }
    switch (animState_) {
        case eState::rush:
            // The rush lasts 0.5 s; CheckAttack then picks attack, or idle if bAttackable is
            // false.
            if ((backtime += dt) <= RushSeconds) return;
            CheckAttack();
            backtime = 0;
            isdash = false;
            return;
        case eState::move:
            Search(dt);
            // The walk itself happens inside this condition: MoveToTarget takes the step and
            // returns the distance that is left. Search may have changed the state just before,
            // hence the second look at animState_.
            if (MoveToTarget() <= GetRange() && isHited && animState_ == eState::move) TryAttack();
            return;
        case eState::idle:
            Search(dt);
            if (animState_ == eState::idle && fTargetDistance <= GetRange()) TryAttack();
            return;
        default: return;
    }
}

void Fighter::Search(float dt) {
    if ((fSearchTick += dt) >= F_SearchTime) SearchTarget();
}

void Fighter::TryAttack() {
    if (bAttackable && biAtkNormal.Sign() != 0) CheckAttack();
}

// Doesn't ask Acting, so a fighter that is entering, stunned or dead still finishes its motions.
void Fighter::StepMotion(float dt) {
    if (entering_.Running()) {
        const bool arrived = entering_.Step(dt);
        Scale(Lerp(0.01f, 1, Eased(Ease::OutQuad, entering_.Part())));
        if (arrived) SummonEnd();
    }
    if (waking_.Step(dt)) SetBattleEnable(true);
    if (flash_.Step(dt)) Tint();
    if (shove_.Running()) {
        const bool landed = shove_.Step(dt);
        Vec3 position = GetPos();
        // Worked out from the starting x and not added up frame by frame, so the shove ends
        // exactly shoveBy_ away whatever the frame rate.
        position.x = shoveFrom_ + shoveBy_ * Eased(Ease::OutExpo, shove_.Part());
        SetPlace(position);
        if (landed) bKnockBack = false;
    }
    // A glide sets the whole position, so while both run it overrides the x of the shove.
    if (glide_.Running()) {
        glide_.Step(dt);
        SetPlace(glideFrom_ + glideWay_ * Eased(glideEase_, glide_.Part()));
    }
    if (animState_ == eState::warp_out) shadow->color.a = std::max(shadow->color.a - ShadowFade * dt, 0.f);
    if (bDead) StepDead(dt);
    if (leaving_.Step(dt)) {
        // Leaves the die state before the object is switched off; ChangeState ignores a state that
        // is already set.
        ChangeState(eState::idle);
        object->SetActive(false);
    }
}

void Fighter::Play(eState state) {
    animState_ = state;
    if (ClipStates::Strikes(state)) fAttackTick = 0;
    skAnim->Play(clips_.Clip(state), ClipStates::Loops(state));
    // The bookkeeping of a death hangs on the state and not on the damage, so it is done whoever
    // asks for die.
    if (state == eState::die) OnDie();
}

// Asking again for the current state does nothing, which keeps a walk from starting over each
// frame and a death from counting twice. Attack and skill are the exceptions: each request starts
// their clip anew.
void Fighter::ChangeState(eState changestate) {
    const bool again = changestate == eState::attack || changestate == eState::skill;
    if (changestate != animState_ || again) Play(changestate);
}

void Fighter::ChangeStateForce(eState changestate) {
    if (skAnim->Data()) Play(changestate);
}

void Fighter::SetAnim(std::string_view name, bool loop) {
    skAnim->Play(name, loop);
}

void Fighter::HandleAnimEvent(int event) {
    switch (clips_.Event(event)) {
        case FighterEvent::AttackDamage:
            // A swing that began before the attack speed fell to 0 lands no damage.
            if (CalcStats.fSpd > 0) AttackDamage();
            break;
        case FighterEvent::CheckAttackState: SearchTarget(); break;
        case FighterEvent::CheckDamageState: ChangeState(eState::idle); break;
        case FighterEvent::None: break;
    }
}

void Fighter::CheckAttack() {
    if (crowd_.bStun || bcoward) return;
    if (!bAttackable) return ChangeState(eState::idle);
    ChangeFront();
    ChangeState(eState::attack);
}

void Fighter::StepTowards(Vec2 point, float distance) {
    Vec2 at = GetPos().XY();
    const Vec2 way = point - at;
    const float length = way.Length();
    // From (0, 0) towards (3, 4) a distance of 1 leads to (0.6, 0.8). A point within reach is
    // taken as it is, which prevents overshooting and a division by zero when the fighter already
    // stands there.
    at = length <= distance ? point : at + way * (distance / length);
    at = {std::clamp(at.x, minArea.x, maxArea.x), std::clamp(at.y, minArea.y, maxArea.y)};
    SetPlace({at, at.y * DepthOfHeight});
}

float Fighter::MoveToTarget() {
    const float speed = WalkingSpeed();
    if (speed <= 0 && !bcoward) return fTargetDistance;
    ChangeFront();
    StepTowards(v3TargetPos.XY(), speed * Time::Delta());
    return fTargetDistance = (v3TargetPos - GetPos()).Length();
}

void Fighter::MoveToDir(Vec2 direction) {
    if (crowd_.bStun || animState_ == eState::die || animState_ == eState::warp_in ||
        animState_ == eState::warp_out || animState_ == eState::rush)
        return;
    // Friendly fighters and the hero head for a point one `direction` away, so a step is never
    // longer than that vector. The others walk to their target and use the direction only for
    // turning.
    const Vec2 point = bFriendly || IsHero() ? GetPos().XY() + direction : v3TargetPos.XY();
    StepTowards(point, WalkingSpeed() * Time::Delta());
    bFrontRight = direction.x >= 0;
    ShowFront();
}

void Fighter::ChangeFront() {
    const float x = GetPos().x;
    // A target straight above or below keeps the present front, so the fighter doesn't flip back
    // and forth.
    if (x == v3TargetPos.x || bFrontRight == (x < v3TargetPos.x)) return;
    bFrontRight = !bFrontRight;
    ShowFront();
}

void Fighter::ShowFront() {
    // While it enters, StepMotion sets the growing size each frame; a full size set here would
    // flash in between.
    if (!entering_.Running()) Scale(1);
}

void Fighter::Scale(float size) {
    size *= Global::FighterScale;
    // A negative width mirrors the picture; monsters are never mirrored.
    object->SetScale(Vec2{bFrontRight || isMon ? size : -size, size});
}

void Fighter::FrontToTarget(float fdt) {
    isdash = true;
    ChangeState(eState::rush);
    ChangeFront();
    moveVec = (v3TargetPos - GetPos()).XY().Normalized();
    dashDt = fdt;
}

void Fighter::Rush(float realDt) {
    const Vec3 at = GetPos();
    // Twice the frame time adds up to about dashDt over the 0.5 s of a rush: a frame of 0.02 s
    // covers 4 % of it. The cap keeps a very long frame from going further than the whole
    // distance.
    SetPlace({at.XY() + moveVec * (dashDt * std::min(2 * realDt, 1.f)), at.z});
}

void Fighter::FrontToTargetR(float fdt) {
    isdash = true;
    // Rush still runs while isdash is set; without a direction it adds nothing, and the glide
    // alone carries the fighter away from its target.
    moveVec = {};
    ChangeState(eState::rush);
    Glide((GetPos() - v3TargetPos).XY().Normalized() * fdt, 0.8f, Ease::OutQuart);
}

float Fighter::BackToTarget() {
    const float speed = WalkingSpeed();
    if (speed <= 0 && !bcoward) return fTargetDistance;
    ChangeFront();
    const Vec3 way = GetPos() - v3TargetPos;
    // A speed of 3 moves it back by 0.06 a call. The check avoids dividing by zero when it stands
    // on its target.
    if (const float length = way.Length(); length > 0) SetPlace(GetPos() + way * (0.02f * speed / length));
    return fTargetDistance;
}

void Fighter::RandomMove() {
    randomMoveTick += Time::Unscaled();
    // Until it has been hit, a new point 2 to 4 away is chosen every 1 to 3 s. It also becomes the
    // target position, because ChangeFront turns the fighter towards that.
    if (!isHited && randomMoveTick >= float(randomMoveTime)) {
        const float angle = Dice().Float(0, 2 * std::numbers::pi_v<float>);
        randomVec = GetPos().XY() + Vec2{std::cos(angle), std::sin(angle)} * Dice().Float(2, 4);
        v3TargetPos = randomVec;
        randomMoveTick = 0;
        randomMoveTime = Dice().Int(1, 3);
    }
    StepTowards(randomVec, 0.3f * WalkingSpeed() * Time::Unscaled());
    ChangeFront();
}

bool Fighter::IsSkillAvail() const {
    return fTargetDistance <= GetRange() && (animState_ == eState::idle || animState_ == eState::attack);
}

void Fighter::ForceStopRush() {
    if (!combat_->field.Duel()) return;
    isdash = false;
    backtime = 1;  // the next frame ends the rush
    PushFrameForce(5);
}

// The index of -1 holds back CheckSkill, and the huge distance makes the range checks fail until a
// target is found.
void Fighter::ForgetTarget() {
    iTargetIndex = -1;
    v3TargetPos = {};
    fTargetDistance = 9999;
}

void Fighter::Summon(Vec3 v3pos, bool bfrontright) {
    SetPlace(v3pos);
    bFrontRight = bfrontright;
    Summon();
}

void Fighter::Summon() {
    if (bLoading_) {
        bSummonNeed_ = true;
        return;
    }
    Enter(enterSeconds_);
    ChangeStateForce(eState::idle);
}

void Fighter::Enter(float seconds) {
    // A fighter can be summoned again within the 2 s after its death. A leaving_ that still ran
    // would switch it off in the middle of its new life.
    for (Timer* timer : {&leaving_, &waking_, &flash_, &shove_, &glide_}) timer->Stop();
    bAttackable = bKnockBack = isdash = false;
    fAttackTick = 0;
    ForgetTarget();
    object->SetActive(true);
    SetPresence(false, true);
    SetBattleEnable(true);
    // With 0 both the skeleton and its shadow are invisible, since Tint gives this value to the
    // two of them.
    alpha_ = combat_->field.battleType == eBattleType::RobotDungeon ? 0 : 1;
    Tint();
    ShowFront();
    entering_.Start(seconds);
    // Takes back the full size that ShowFront has just set, so it isn't seen before StepMotion
    // lets the fighter grow.
    Scale(0.01f);
}

void Fighter::SummonEnd() {
    SetPresence(false, false);
    ShowFront();
    SearchTarget();
}

// Uses the summoning flag to make the fighter unable to fight without killing it: the die state
// isn't entered, so OnDie doesn't run.
void Fighter::Unsummon() {
    SetPresence(bDead, true);
    bAttackable = false;
    entering_.Stop();
    leaving_.Start(LieSeconds);
}

void Fighter::Remove() {
    // Otherwise a summon that waits for the skeleton would bring the fighter back once it is
    // loaded.
    bSummonNeed_ = false;
    object->SetActive(false);
}

void Fighter::OnDie() {
    SetPresence(true, bSummon);
    bAttackable = false;
    combat_->field.marks[size_t(place_)] = 0;
    entering_.Stop();
    leaving_.Start(LieSeconds);
}

void Fighter::SetBattleEnable(bool enable, float delay) {
    if (delay > 0)
        waking_.Start(delay);
    else
        combat_->field.awake.Set(place_, enable);
}

void Fighter::AddSkillAvail(int key, eBattleType type) {
    if (key < 0) return;
    BattleSkills& skills = combat_->skills;
    // A channeled skill is queued only if it isn't playing yet, and is marked as playing at once
    // so that a second call can't add it again.
    if (skills.GetSkillChanneling(key)) {
        if (skills.GetSkillPlaying(key)) return;
        skills.SetSkillPlaying(key, true);
    }
    Stack(type).push_back(key);
    skills.SetUsableSkill(key, false);
}

void Fighter::CheckSkill() {
    auto& ready = Stack(combat_->field.battleType);
    if (crowd_.bStun || ready.empty() || iTargetIndex < 0) return;
    // The skill added last is tried first, and it stays in the stack for the next call when
    // UseSkill returns 0.
    if (combat_->skills.UseSkill({bFriendly, ready.back(), this, iTargetIndex, biAtkSkill, &CalcStats}) != 0)
        ready.pop_back();
}

void Fighter::SetStatus(const CreatureStatus& status, bool bhpcurkeep, bool isrunaway, int igroup) {
    monsterType_ = static_cast<eMonsterType>(igroup);
    iDmgFinal = status.iDmgFinal;
    CalcStats.biAtk = status.biAtk;
    CalcStats.biDef = status.biDef + buffStats.buffDef;
    // At least 1, because SetHealth divides by it.
    CalcStats.biHp = std::max(status.biHp, BigInt(1));
    // Needs the new maximum from the line above: a kept health of 80 is cut to 50 if that is the
    // new maximum.
    SetHealth(bhpcurkeep ? biHpCur : CalcStats.biHp);
    SetAttacks();
    // Has to follow SetAttacks, which works out biAtkNormal without the buff.
    biAtkNormal = Part(biAtkNormal, buffStats.buffAtk);

    CalcStats.iPierce = status.iPierce + buffStats.buffPierce;
    CalcStats.fCrtDam = status.fCrtDam;
    CalcStats.iCrtRate = status.iCrtRate;
    CalcStats.fMov = status.fMov + buffStats.buffMov;
    CalcStats.fSpd = status.fSpd + buffStats.BuffSpd;
    CalcStats.fRange = status.fRange * buffStats.buffAtkRange / Rate;
    // Holds the share of damage that gets through: reductions of 0.2 and 0.1 leave 0.7.
    CalcStats.decDmg = Rate - status.iDecDmg - buffStats.buffDmgDec;
    CalcStats.iNAtkDmg = status.iNormalAtk;
    frecogRange = status.fDetRange / Rate * buffStats.buffDetRange / Rate;
    motionSpeed = 1;
    fAttackTime = CalcStats.fSpd > 0 ? 1.2f : std::numeric_limits<float>::max();
    bcoward = isrunaway;
}

void Fighter::SetAttacks() {
    const auto attack = [&](int multiplier) {
        BigInt value = multiplier == Rate ? CalcStats.biAtk : Part(CalcStats.biAtk, multiplier);
        return iDmgFinal == Rate ? value : Part(value, iDmgFinal);
    };
    biAtkSkill = attack(zSkillAtk);
    biAtkNormal = attack(zNormalAtk);
    biAtkSummon = attack(zSummonAtk);
}

// Never more than the whole.
void Fighter::SetHealth(BigInt health) {
    biHpCur = std::min(std::move(health), CalcStats.biHp);
    // Multiplies before the whole-number division, which would otherwise give 0 for anything below
    // full health: 50 of 200 becomes 0.25. Health below zero counts as 0 here, though biHpCur
    // keeps its value.
    fHpCur = (std::max(biHpCur, BigInt()) * Rate / CalcStats.biHp).ToFloat() / Rate;
}

void Fighter::GetDamage(const Hit& hit) {
    if (!Acting()) return;
    BigInt main = hit.atk;
    if (isMon) {
        if (creatureClass_ == eCreatureClass::normal)
            main = Part(main, StatTotals::Instance.Rate(eEffectType::NormalMonDmg));
        if (const int rate = combat_->field.night.monsterDamageRate; rate != Rate) main = Part(main, rate);
    }
    main = Damage::AfterDefence(main, CalcStats.biDef, hit.pierce);
    // The second part is a share of the first after defence but before critical damage: 100 with
    // an addRate of half gives 50. Each part has its own roll for a critical hit.
    const bool two = hit.addRate >= 1;
    BigInt add = two ? Part(main, hit.addRate) : BigInt();
    const bool mainCrt = Damage::IsCritical(hit.crtRate), addCrt = Damage::IsCritical(hit.crtRate);
    if (iImmortal == ImtOne) {
        main = 1;
        add = two ? 1 : 0;
    } else {
        const auto taken = [&](const BigInt& part, bool critical) {
            // 200 with 0.8 getting through and 0.5 extra damage taken becomes 160, then 240;
            // critical damage is applied last.
            const BigInt value = Part(Part(part, CalcStats.decDmg), Rate + crowd_.iIncHitDmg);
            return critical ? Damage::CalcCrtDam(value, hit.crtDam) : value;
        };
        main = taken(main, mainCrt);
        if (two) add = taken(add, addCrt);
    }
    if (hit.id != -1) combat_->host.SetTotalDamage(main, hit.id);
    isHited = true;
    ++hitCnt;

    // ImtComp loses no health and shows its numbers as absorbed. ImtDie loses none either, but its
    // damage is recorded and it reacts to the hit.
    bool mainAbsorbed = iImmortal == ImtComp, addAbsorbed = mainAbsorbed;
    BattleHost& host = combat_->host;
    if (iImmortal == ImtDie) {
        host.AddDamageRecord(bFriendly, main, 1);
        if (combat_->field.battleType == eBattleType::Arcade)
            ChangeStateForce(eState::damage);
        else
            Flash();
    } else if (iImmortal != ImtComp) {
        const auto pass = [&](const BigInt& part, bool& absorbed) {
            if (isMon || part.Sign() <= 0) return part;
            // The first part meets the shield before the second. A part counts as absorbed even if
            // only some of it was: when 70 of 100 pass, health drops by 70.
            BigInt passed = calcShield(part);
            absorbed = passed != part;
            return passed;
        };
        const BigInt mainPassed = pass(main, mainAbsorbed), addPassed = pass(add, addAbsorbed);
        SetHealth(biHpCur - mainPassed - addPassed);
        host.ShowHealth(*this, fHpCur);
        host.AddDamageRecord(bFriendly, mainPassed, fHpCur);
        if (two) host.AddDamageRecord(bFriendly, addPassed, fHpCur);
        const bool wobbles = isMon && monsterType_ == eMonsterType::SmallObject;
        if (!wobbles && combat_->field.battleType != eBattleType::RobotDungeon) Flash();
        if (biHpCur.Sign() <= 0)
            Fall();
        else if (wobbles)
            ChangeState(eState::damage);
    }

    const Vec2 at = GetPos().XY();
    FloatingNumbers& numbers = combat_->numbers;
    // Shows the damage before the shield took its share, so the number can be higher than the
    // health lost.
    numbers.ShowDamage(creatureClass_, at, main, mainCrt, false, mainAbsorbed, hitCnt);
    if (two) numbers.ShowDamage(creatureClass_, at, add, addCrt, true, addAbsorbed, hitCnt);
    if (ptcHit && !ptcHit->Playing()) ptcHit->Play();
}

// Takes a share of the maximum health, past defence, shields and immortality: a tenth of 500 is
// 50.
void Fighter::GetDamagePure(int irate) {
    if (!Acting()) return;
    const BigInt damage = Part(CalcStats.biHp, irate);
    SetHealth(biHpCur - damage);
    combat_->host.ShowHealth(*this, fHpCur);
    if (biHpCur.Sign() <= 0) {
        combat_->host.AddDamageRecord(bFriendly, damage, 0);
        Fall();
    }
    combat_->numbers.ShowDamage(creatureClass_, GetPos().XY(), damage, false, false, false, 0);
}

void Fighter::Fall() {
    // On a horde night the host decides what follows, and the die state isn't entered from here.
    if (!isMon && combat_->field.battleType == eBattleType::HordeNight)
        combat_->host.DieFriendly();
    else
        ChangeState(eState::die);
}

void Fighter::GetHealPer(int irate, bool bsystem) {
    if (!Awake() || (B_BattlePause && !bsystem)) return;
    Fighter::GetHeal(Part(CalcStats.biHp, irate));
}

void Fighter::GetHeal(const BigInt& biheal) {
    SetHealth(biHpCur + biheal);
    combat_->host.ShowHealth(*this, fHpCur);
    combat_->numbers.ShowHeal(creatureClass_, GetPos().XY(), biheal);
}

void Fighter::setShield(float ftime, int value) {
    shields_.Add(ftime, Part(CalcStats.biHp, value));
}

void Fighter::SetDamageSec(const Hit& hit, float ftime, float foffset) {
    if (Acting() && ftime >= foffset) crowd_.AddDot(hit, ftime, foffset);
}

void Fighter::SetDecMove(float ftime, float fvalue) {
    const bool night = combat_->field.battleType == eBattleType::HordeNight;
    if (!Awake() || (B_BattlePause && !night)) return;
    // A weaker slow is ignored while a stronger one lasts. An equal or stronger one replaces both
    // strength and time: during 0.3, a slow of 0.2 changes nothing and another 0.3 starts the time
    // again.
    if (fvalue < crowd_.fDecMov) return;
    crowd_.fDecMov = fvalue;
    crowd_.fDecMovTime = ftime;
}

void Fighter::SetIncHitDmg(float ftime, float fvalue) {
    if (!Acting() || fvalue < float(crowd_.iIncHitDmg)) return;
    crowd_.iIncHitDmg = static_cast<int>(fvalue);
    crowd_.fIncHitDmgTime = ftime;
}

void Fighter::SetStun(float ftime) {
    if (!Acting() || crowd_.fStunPushCool > 0) return;
    if (!crowd_.bStun) {
        crowd_.bStun = true;
        ChangeStateForce(eState::idle);
    }
    // A new stun replaces the time that is left and doesn't add to it. For a boss the rest that
    // starts here also blocks PushFrame, which checks the same counter.
    crowd_.fStunTime = ftime;
    if (creatureClass_ == eCreatureClass::boss) crowd_.fStunPushCool = BossRest;
}

void Fighter::PushFrame(float fpushforce) {
    if (!Acting() || crowd_.fStunPushCool > 0) return;
    PushFrameForce(fpushforce);
    if (creatureClass_ == eCreatureClass::boss) crowd_.fStunPushCool = BossRest;
}

void Fighter::PushFrameForce(float fpushforce) {
    if (combat_->field.battleType == eBattleType::RobotDungeon) return;
    bKnockBack = true;
    if (!Running()) return;
    // Half the force, at most 10: a force of 5 shoves by 2.5, one of 30 by 10. The shove goes
    // backwards from where the fighter faces.
    const float distance = std::min(fpushforce * 0.5f, 10.f);
    shoveFrom_ = GetPos().x;
    shoveBy_ = bFrontRight ? -distance : distance;
    shove_.Start(ShoveSeconds);
}

void Fighter::SetPull(const BigInt& bivalue, Vec3 to) {
    if (combat_->field.battleType == eBattleType::RobotDungeon || !Running()) return;
    // A quarter of the full rate moves a fighter that is 8 away by 2. The clamp keeps it from
    // being pulled past the center or pushed away from it.
    Glide((to - GetPos()) * std::clamp(bivalue.ToFloat() / Rate, 0.f, 1.f), ShoveSeconds, Ease::Linear);
}

void Fighter::Glide(Vec3 way, float seconds, Ease ease) {
    glideFrom_ = GetPos();
    glideWay_ = way;
    glideEase_ = ease;
    glide_.Start(seconds);
}

void Fighter::ResetDebuff() {
    crowd_ = {};
    // Landing normally clears bKnockBack, but the shove is stopped here and won't land, so it has
    // to be cleared by hand.
    bKnockBack = isdash = false;
    shove_.Stop();
}

void Fighter::Flash() {
    // Hits in quick succession don't prolong the flash, so the fighter isn't red all the time.
    if (flash_.Running()) return;
    // The timer has to start before Tint, which chooses the colours by whether it runs.
    flash_.Start(FlashSeconds);
    Tint();
}

void Fighter::Tint() {
    skAnim->color = (flash_.Running() ? FlashColor : Color::White()).WithAlpha(alpha_);
    skAnim->glow = FlashGlow.WithAlpha(flash_.Running() ? 1 : 0);
    shadow->color.a = alpha_;
}
