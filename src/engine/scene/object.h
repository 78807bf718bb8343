#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/scene/ref.h"

class Component;
struct ScreenNode;

// A rectangle's place inside its parent's rectangle, in layout points. Where no object above has a
// rectangle, that is the screen.
struct Placement {
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};  // fractions of the parent's rectangle
    Vec2 pivot{0.5f, 0.5f};
    Vec2 position;  // of the pivot, from the anchors' reference point
    Vec2 size;      // beyond what the anchors span; the whole size where both anchors are equal
};

// One thing in a scene: a name, a place, ordered children and components. Parents own their children.
// An object is active when it and all its parents are switched on; only then its components step, draw and
// are touched. Components hear `Created` when their object is active for the first time.
class Object final : public Referable {
public:
    ~Object() override;

    const std::string& Name() const { return name_; }
    void Rename(std::string name) { name_ = std::move(name); }

    Object* Parent() const { return parent_; }
    Object* AddChild(std::string name);  // last, active, at the parent's place
    int ChildCount() const { return int(children_.size()); }
    Object* Child(int n) const;                  // a negative number counts from the end; null outside
    Object* Child(std::string_view name) const;  // the first direct child of exactly that name, or null
    Object* Find(std::string_view path) const;   // direct children all the way: "rightTop/entries/openSummon"
    Object* FindDeep(std::string_view name) const;  // the first below of that name, in hierarchy order
    int Index() const;
    void MoveTo(int index);                                       // among its siblings
    void SetParent(Object* parent, bool keepWorldPlace = false);  // null: the current scene's root
    std::string Path() const;                                     // names from the scene's root

    bool ActiveSelf() const { return activeSelf_; }
    bool Active() const { return active_; }  // with all parents
    void SetActive(bool active);
    void Destroy();  // inactive and unreachable at once, freed at the end of the frame
    bool Destroyed() const { return destroyed_; }

    // Builds another object from the same part of the scene file, as the last child of `parent`. It gets this
    // object's name, placement and active flag, but its components start with the values of the file. Returns
    // null and logs an error if this object was made by code.
    Object* Copy(Object* parent) const;
    // Set by the loader of scene files: builds a part below `parent`, bound and switched off.
    static Object* (*build)(const ScreenNode& source, Object* parent);

    // Local place. For an object with a rectangle `position` follows from its placement.
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    void SetPosition(Vec2 position) { SetPosition(Vec3(position, Position().z)); }
    float Rotation() const { return rotation_; }  // degrees about z, counter-clockwise
    void SetRotation(float degrees);
    Vec2 Scale() const { return scale_; }
    void SetScale(Vec2 scale);
    void SetScale(float scale) { SetScale({scale, scale}); }
    void SetTurned(bool turned);  // by 180 degrees about y: seen from behind

    Vec3 WorldPosition() const;
    void SetWorldPosition(Vec3 position);
    const Matrix& World() const;  // from local points to the world, or to the canvas's points

    bool HasRect() const { return placement_ != nullptr; }
    Placement& Rectangle();  // made at the first call; call Placed() after changing it
    void Placed();
    Vec2 Anchored() const;  // Placement::position
    void SetAnchored(Vec2 position);
    void SetSize(Vec2 size);
    Rect LocalRect() const;  // its resolved rectangle around its pivot
    Rect WorldRect() const;  // the upright rectangle around its corners

    // Components. T may be a base or an interface.
    template <class T, class... Args>
    T* Add(Args&&... args);
    template <class T>
    T* Get() const {
        for (auto& component : components_)
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    template <class T>
    T* GetAbove() const {  // its own or the nearest parent's
        for (auto* object = this; object; object = object->parent_)
            if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> All(bool inactiveToo = true) const {  // its own and those below, in hierarchy order
        std::vector<T*> found;
        Visit(
            [&](Component* component) {
                if (auto* match = dynamic_cast<T*>(component)) found.push_back(match);
            },
            inactiveToo);
        return found;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }
    void Remove(Component* component);

    uint32_t layer = 0;  // bit number for cameras; new children take their parent's (see camera.h)
    const ScreenNode* source = nullptr;  // the part of a scene file that it was built from

private:
    friend class World;
    friend class Component;
    explicit Object(std::string name);
    template <class Visitor>
    void Visit(const Visitor& visit, bool inactiveToo) const {
        if (!inactiveToo && !active_) return;
        for (auto& component : components_) visit(component.get());
        for (auto& child : children_) child->Visit(visit, inactiveToo);
    }
    void Adopt(std::unique_ptr<Component> component);
    std::unique_ptr<Object> Detach();
    void Attach(std::unique_ptr<Object> child);
    void Refresh();            // recomputes active_ here and below and tells the components
    void Switch(bool active);  // the part of Refresh that calls no component
    void End();                // the part of Destroy that reaches everything below
    void Moved();              // its world matrix and those below are out of date
    void Resolve() const;      // brings them up to date
    Rect ParentRect() const;

    std::string name_;
    Object* parent_ = nullptr;
    std::vector<std::unique_ptr<Object>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    std::unique_ptr<Placement> placement_;
    mutable Vec3 position_;  // x and y follow from the placement where there is one
    Vec2 scale_{1, 1};
    float rotation_ = 0;
    bool turned_ = false;
    bool activeSelf_ = true, active_ = false, destroyed_ = false;
    mutable bool stale_ = true;
    mutable Matrix world_;
    mutable float worldZ_ = 0;
    mutable Rect rect_;
};

#include "engine/scene/component.h"

template <class T, class... Args>
T* Object::Add(Args&&... args) {
    auto made = std::make_unique<T>(std::forward<Args>(args)...);
    T* component = made.get();
    component->template NoteSteps<T>();
    Adopt(std::move(made));
    return component;
}
