#pragma once

#include <vector>

#include "combat/skills/timeline.h"

class Object;
class Particles;

// The particle effects of one cast. They stand in the world by themselves; some follow an anchor.
class CastPictures {
public:
    // How a cast stands when it shows one.
    struct Pose {
        size_t stage = 0;
        float size = 1;
        bool right = true;
    };

    CastPictures(const std::vector<SkillPicture>& pictures, Object& parent);

    void Show(size_t picture, const SkillAnchor& anchor, int beat, const Pose& pose, bool sparse);
    void Hide(size_t picture);
    void Follow(const Pose& pose);
    void SetOpacity(float opacity);  // of those that play and those to come
    void LetGo();                    // at a cast's end: those that follow something end, the others play out
    void Clear();
    size_t ParticleCount() const;

private:
    struct Copy {
        const SkillPicture* picture;
        Particles* particles;
        size_t stage = SkillStages;  // whose effect it has
        const SkillAnchor* follows = nullptr;
        float lift = 0;
        float alpha = 1;  // of its tint
    };
    static void Put(const Copy& copy, const SkillAnchor& anchor, const Pose& pose);
    static void End(Copy& copy);

    std::vector<Copy> copies_;
    std::vector<size_t> first_, turn_;  // of each picture: where its copies begin, and how often it was shown
    float opacity_ = 1;
};
