#pragma once

#include <vector>

#include "combat/skills/timeline.h"

class Object;
class Particles;

// The particle effects of one cast. Some follow an anchor, the others stay where they began.
class CastPictures {
public:
    // The state of a cast that its pictures depend on.
    struct Pose {
        size_t awakenings = 0;
        float size = 1;
        bool facesRight = true;
    };

    CastPictures(const std::vector<SkillPicture>& pictures, Object& parent);

    // If `sparse` is true, most effects have only half of their particles.
    void Show(size_t picture, const SkillAnchor& anchor, int repetitionIndex, const Pose& pose, bool sparse);
    void Hide(size_t picture);
    void MoveFollowing(const Pose& pose);
    void SetOpacity(float opacity);  // Changes current and future pictures.
    void EndFollowing();             // Ends the pictures that follow something. The others play to their end.
    void Clear();
    size_t ParticleCount() const;

private:
    // A picture has several copies if it can be seen several times at once.
    struct Copy {
        const SkillPicture* picture;
        Particles* particles;
        // The number of awakenings whose effect the particles show. The initial value matches no cast, so
        // that the first Show sets an effect.
        size_t awakenings = MaxAwakenings + 1;
        const SkillAnchor* followed = nullptr;
        float lift = 0;
        float alpha = 1;  // The alpha of its tint.
    };
    static void UpdateTransform(const Copy& copy, const SkillAnchor& anchor, const Pose& pose);
    static void End(Copy& copy);

    std::vector<Copy> copies_;
    // By picture: the index of its first copy, and how often it was shown.
    std::vector<size_t> firstCopies_, showCounts_;
    float opacity_ = 1;
};
