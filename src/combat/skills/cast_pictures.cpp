#include "combat/skills/cast_pictures.h"

#include "combat/battlefield.h"
#include "combat/directions.h"
#include "engine/draw/particles.h"

namespace {

template <class T>
const T& ByBeat(const std::vector<T>& values, int repetitionIndex) {
    return values[size_t(repetitionIndex) % values.size()];
}

}  // namespace

CastPictures::CastPictures(const std::vector<SkillPicture>& pictures, Object& parent)
    : turn_(pictures.size()) {
    for (const SkillPicture& picture : pictures) {
        first_.push_back(copies_.size());
        for (int i = 0; i < picture.copies; ++i) {
            Particles* particles = parent.AddChild(picture.name)->Add<Particles>();
            particles->order = picture.order;
            // Sets the effect of each stage once, so that none of them allocates memory during a fight.
            for (const auto& effect : picture.effects) particles->SetEffect(effect);
            copies_.push_back({&picture, particles});
        }
    }
}

void CastPictures::Show(size_t index, const SkillAnchor& anchor, int repetitionIndex, const Pose& pose,
                        bool sparse) {
    const SkillPicture& picture = *copies_[first_[index]].picture;
    Copy& copy = copies_[first_[index] + turn_[index]++ % size_t(picture.copies)];
    if (copy.stage != pose.stage) {
        copy.stage = pose.stage;
        copy.particles->SetEffect(picture.effects[pose.stage]);
    }
    copy.follows = picture.follows ? &anchor : nullptr;
    copy.lift = ByBeat(picture.lifts, repetitionIndex);
    copy.particles->color = ByBeat(picture.tints, repetitionIndex);
    copy.alpha = copy.particles->color.a;
    copy.particles->color.a *= opacity_;
    copy.particles->sparse = sparse;
    Put(copy, anchor, pose);
    copy.particles->Play();
}

void CastPictures::Put(const Copy& copy, const SkillAnchor& anchor, const Pose& pose) {
    const SkillPicture& picture = *copy.picture;
    const float size = picture.grows ? pose.size : 1;
    Vec3 position = Battlefield::Standing(anchor.ground);
    Vec2 scale{pose.right ? size : -size, size * picture.flat};
    float degrees = 0;
    if (picture.spans) {  // Drawn one unit long, around its center.
        const Vec2 offset = anchor.ground - anchor.from;
        position = Battlefield::Standing(anchor.from + offset / 2);
        scale.x = offset.Length();
        degrees = DegreesOf(offset);
    } else if (picture.turns) {  // Mirrored, so that it isn't upside down when it points to the left.
        scale = {size, anchor.heading.x < 0 ? -scale.y : scale.y};
        degrees = DegreesOf(anchor.heading);
    }
    position.y += copy.lift + (picture.grounded ? 0 : anchor.lift);
    Object& object = *copy.particles->object;
    object.SetPosition(position);
    object.SetScale(scale);
    object.SetRotation(degrees);
}

void CastPictures::End(Copy& copy) {
    copy.follows = nullptr;
    copy.particles->Stop(!copy.picture->lingers);
}

void CastPictures::Hide(size_t index) {
    for (int i = 0; i < copies_[first_[index]].picture->copies; ++i) End(copies_[first_[index] + size_t(i)]);
}

void CastPictures::Follow(const Pose& pose) {
    for (Copy& copy : copies_) {
        if (!copy.follows) continue;
        if (copy.follows->gone)
            End(copy);
        else
            Put(copy, *copy.follows, pose);
    }
}

void CastPictures::SetOpacity(float opacity) {
    if (opacity_ == opacity) return;
    opacity_ = opacity;
    for (Copy& copy : copies_) copy.particles->color.a = copy.alpha * opacity;
}

void CastPictures::LetGo() {
    for (Copy& copy : copies_)
        if (copy.follows) End(copy);
}

void CastPictures::Clear() {
    for (Copy& copy : copies_) {
        copy.follows = nullptr;
        copy.particles->Stop(true);
    }
}

size_t CastPictures::ParticleCount() const {
    size_t count = 0;
    for (const Copy& copy : copies_) count += copy.particles->Playing() ? copy.particles->Count() : 0;
    return count;
}
