/*
 * Plays a cast's pictures on particle objects that are all created in the constructor and then
 * reused. Show takes the next copy of a picture, sets it up for the repetition and pose, and
 * remembers the anchor if the picture follows one. MoveFollowing then places such copies anew
 * until their anchor ends. A followed anchor is held by pointer, so it must stay at its address
 * until the copy lets go of it.
 */
#include "combat/skills/cast_pictures.h"

#include "combat/battlefield.h"
#include "combat/directions.h"
#include "engine/draw/particles.h"

namespace {

template <class T>
const T& ValueAt(const std::vector<T>& values, int repetitionIndex) {
    // Index 4 in a list of 3 values gives the value at 1. The list must not be empty, since its
    // size is the divisor.
    return values[size_t(repetitionIndex) % values.size()];
}

}  // namespace

CastPictures::CastPictures(const std::vector<SkillPicture>& pictures, Object& parent)
    : showCounts_(pictures.size()) {
    for (const SkillPicture& picture : pictures) {
        // The copies of a picture lie next to each other: with 3 and 2 copies, the pictures begin
        // at 0 and 3. Each copy points into `pictures`, which must outlive this object unchanged.
        firstCopies_.push_back(copies_.size());
        for (int i = 0; i < picture.copies; ++i) {
            Particles* particles = parent.AddChild(picture.name)->Add<Particles>();
            particles->order = picture.drawOrder;
            // Sets the effect for each number of awakenings once, so that none of them allocates memory
            // during a fight.
            for (const auto& effect : picture.effects) particles->SetEffect(effect);
            copies_.push_back({&picture, particles});
        }
    }
}

void CastPictures::Show(size_t index, const SkillAnchor& anchor, int repetitionIndex, const Pose& pose,
                        bool sparse) {
    const SkillPicture& picture = *copies_[firstCopies_[index]].picture;
    // Takes the copies in turn; with 3 copies, the fourth Show uses the first one again, even if
    // it is still playing.
    Copy& copy = copies_[firstCopies_[index] + showCounts_[index]++ % size_t(picture.copies)];
    if (copy.awakenings != pose.awakenings) {
        copy.awakenings = pose.awakenings;
        copy.particles->SetEffect(picture.effects[pose.awakenings]);
    }
    copy.followed = picture.follows ? &anchor : nullptr;
    copy.lift = ValueAt(picture.lifts, repetitionIndex);
    copy.particles->color = ValueAt(picture.tints, repetitionIndex);
    // Keeps the alpha without opacity_, so that SetOpacity can start from it each time and
    // repeated fading doesn't add up.
    copy.alpha = copy.particles->color.a;
    copy.particles->color.a *= opacity_;
    copy.particles->sparse = sparse;
    UpdateTransform(copy, anchor, pose);
    copy.particles->Play();
}

void CastPictures::UpdateTransform(const Copy& copy, const SkillAnchor& anchor, const Pose& pose) {
    const SkillPicture& picture = *copy.picture;
    const float size = picture.grows ? pose.size : 1;
    Vec3 position = Battlefield::WithDepth(anchor.position);
    Vec2 scale{pose.facesRight ? size : -size, size * picture.heightScale};
    float degrees = 0;
    if (picture.spans) {  // Stretches the picture, which is one unit long, over the flight so far.
        // From (0, 0) to (6, 8), the center is (3, 4) and the length 10, whatever the pose's size.
        const Vec2 offset = anchor.position - anchor.startPosition;
        position = Battlefield::WithDepth(anchor.startPosition + offset / 2);
        scale.x = offset.Length();
        degrees = DegreesOf(offset);
    } else if (picture.turns) {  // Mirrors it, so that it isn't upside down when it points to the left.
        scale = {size, anchor.direction.x < 0 ? -scale.y : scale.y};
        degrees = DegreesOf(anchor.direction);
    }
    position.y += copy.lift + (picture.grounded ? 0 : anchor.height);
    Object& object = *copy.particles->object;
    object.SetPosition(position);
    object.SetScale(scale);
    object.SetRotation(degrees);
}

void CastPictures::End(Copy& copy) {
    copy.followed = nullptr;
    copy.particles->Stop(!copy.picture->lingers);
}

void CastPictures::Hide(size_t index) {
    for (int i = 0; i < copies_[firstCopies_[index]].picture->copies; ++i)
        End(copies_[firstCopies_[index] + size_t(i)]);
}

void CastPictures::MoveFollowing(const Pose& pose) {
    for (Copy& copy : copies_) {
        if (!copy.followed) continue;
        if (copy.followed->ended)
            End(copy);
        else
            UpdateTransform(copy, *copy.followed, pose);
    }
}

void CastPictures::SetOpacity(float opacity) {
    if (opacity_ == opacity) return;
    opacity_ = opacity;
    for (Copy& copy : copies_) copy.particles->color.a = copy.alpha * opacity;
}

void CastPictures::EndFollowing() {
    for (Copy& copy : copies_)
        if (copy.followed) End(copy);
}

void CastPictures::Clear() {
    for (Copy& copy : copies_) {
        copy.followed = nullptr;
        // Unlike End, this ignores `lingers`.
        copy.particles->Stop(true);
    }
}

size_t CastPictures::ParticleCount() const {
    size_t count = 0;
    for (const Copy& copy : copies_) count += copy.particles->IsPlaying() ? copy.particles->Count() : 0;
    return count;
}
