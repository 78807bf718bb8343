#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/scene/ref.h"

class Component;
struct ScreenNode;

// How an object's rectangle follows from its parent's rectangle, in layout points. A parent without a
// rectangle counts as a point, or as the screen if no object above it has one either.
struct Placement {
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};  // Fractions of the parent's rectangle.
    Vec2 pivot{0.5f, 0.5f};                             // Fraction of the object's own rectangle.
    // The pivot's offset from the anchor. If the two anchors differ, it counts from the point between them
    // that lies at the fraction `pivot`.
    Vec2 position;
    Vec2 size;  // Added to the distance between the anchors. If they are equal, this is the size.
};

// A node in a scene. It has a name, a position, children in a certain order and components. Parents own their
// children. An object is active if SetActive(true) holds for it and for all its parents. Only the components
// of active objects are stepped, drawn and touched.
class Object final : public Referable {
public:
    ~Object() override;

    const std::string& Name() const { return name_; }
    void Rename(std::string name) { name_ = std::move(name); }

    Object* Parent() const { return parent_; }
    Object* AddChild(std::string name);  // Adds an active object as the last child.
    int ChildCount() const { return int(children_.size()); }
    Object* Child(int index) const;                 // -1 is the last child. Null if there is no such child.
    Object* Child(std::string_view name) const;     // The first direct child with this name, or null.
    Object* Find(std::string_view path) const;      // For example "rightTop/entries/openSummon".
    Object* FindDeep(std::string_view name) const;  // Searches all levels below, in hierarchy order.
    int Index() const;
    void SetIndex(int index);        // Moves the object among its siblings.
    void SetParent(Object* parent);  // Null: the current scene's root.
    std::string Path() const;        // The names of the objects below the scene's root, down to this one.

    bool IsActiveSelf() const { return activeSelf_; }  // The latest value of SetActive.
    bool IsActive() const { return active_; }          // False also if a parent is inactive.
    void SetActive(bool active);
    void Destroy();  // Removes the object at once. Its memory is freed at the end of the frame.

    // Builds another object from the same node of the scene file, as the last child of `parent`. It gets this
    // object's name, place, rotation, scale and active flag, but its components start with the values of the
    // file. Logs an error and returns null if this object was created by code.
    Object* Copy(Object* parent) const;
    // Builds a node of a scene file below `parent` and binds its components, but leaves it inactive.
    // ScreenFile sets this function.
    static Object* (*build)(const ScreenNode& source, Object* parent);

    // Relative to the parent. If the object has a rectangle, its position follows from the placement.
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    void SetPosition(Vec2 position) { SetPosition(Vec3(position, Position().z)); }
    float Rotation() const { return rotation_; }  // Degrees, counter-clockwise.
    void SetRotation(float degrees);
    Vec2 Scale() const { return scale_; }
    void SetScale(Vec2 scale);
    void SetScale(float scale) { SetScale({scale, scale}); }
    void SetMirrored(bool mirrored);  // Mirrors the object from left to right.

    Vec3 WorldPosition() const;
    void SetWorldPosition(Vec3 position);
    const Matrix& WorldMatrix() const;  // Converts local positions to the world, or to points of the screen.

    bool HasRect() const { return placement_ != nullptr; }
    Placement GetPlacement() const;  // Without a rectangle, an empty one at the object's position.
    void SetPlacement(const Placement& placement);  // Gives the object a rectangle if it has none.
    Vec2 AnchoredPosition() const;                  // Placement::position, or Position() without a placement.
    void SetAnchoredPosition(Vec2 position);
    void SetSize(Vec2 size);
    Rect LocalRect() const;  // The rectangle relative to the pivot.
    Rect WorldRect() const;  // The axis-aligned bounds of the rectangle in the world.

    // Components. T may be a base class or an interface.
    template <class T, class... Args>
    T* Add(Args&&... args);
    template <class T>
    T* Get() const {
        for (auto& component : components_)
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    // Returns a component of this object or of its nearest parent that has one.
    template <class T>
    T* GetInParents() const {
        for (auto* object = this; object; object = object->parent_)
            if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    // Returns the components of this object and of all objects below it, in hierarchy order.
    template <class T>
    std::vector<T*> GetAll(bool includeInactive = true) const {
        std::vector<T*> found;
        Visit(
            [&](Component* component) {
                if (auto* match = dynamic_cast<T*>(component)) found.push_back(match);
            },
            includeInactive);
        return found;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

    uint32_t layer = 0;  // The index of its layer, see camera.h. New children get their parent's.
    const ScreenNode* source = nullptr;  // The node of a scene file from which the object was built.

private:
    friend class World;
    friend class Component;
    explicit Object(std::string name);
    template <class Visitor>
    void Visit(const Visitor& visit, bool includeInactive) const {
        if (!includeInactive && !active_) return;
        for (auto& component : components_) visit(component.get());
        for (auto& child : children_) child->Visit(visit, includeInactive);
    }
    void AddComponent(std::unique_ptr<Component> component);
    std::unique_ptr<Object> Detach();
    void Attach(std::unique_ptr<Object> child);
    void UpdateActive();               // Updates active_ here and below and notifies the components.
    void SetActiveBelow(bool active);  // Sets active_ here and below. UpdateActive notifies the components.
    void EndComponents();              // Ends all components here and below.
    void MarkStale();                  // Marks the world matrix as out of date, here and below.
    void Resolve() const;              // Updates the world matrix and the rectangle if they are out of date.
    Rect ParentRect() const;

    std::string name_;
    Object* parent_ = nullptr;
    std::vector<std::unique_ptr<Object>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    std::unique_ptr<Placement> placement_;
    mutable Vec3 position_;  // If there is a placement, Resolve sets x and y.
    Vec2 scale_{1, 1};
    float rotation_ = 0;
    bool mirrored_ = false;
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
    component->template DetectSteps<T>();
    AddComponent(std::move(made));
    return component;
}
