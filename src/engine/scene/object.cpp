/*
 * Implements the scene tree: ownership, activation, destruction and the transforms of its nodes.
 * Changes of the active state first update the flags of the whole subtree and only then notify the
 * components, because handlers may change the tree again. Transforms are lazy: setters only mark
 * an object and everything below it as stale, and a getter calls Resolve, which brings the parents
 * up to date first. Destroyed objects are detached at once but handed to World for deletion, so
 * pointers collected earlier in the frame stay valid.
 */
#include "engine/scene/object.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"

Object* (*Object::build)(const ScreenNode& source, Object* parent) = nullptr;

namespace {

// Collects the components that a change affects before it calls the first of them, because such calls may
// change the hierarchy. They may also cause further changes, so all lists are on one stack, which rarely
// needs to allocate.
class AffectedComponents {
public:
    // A list is the range from begin_ to end_ of the shared stack. If an outer list holds entries
    // 0 to 2, one made during its calls starts at 3, and its destructor shrinks the stack to 3
    // again. Lists must therefore end in reverse order, as local variables do.
    AffectedComponents() : begin_(stack_.size()) {}
    ~AffectedComponents() { stack_.resize(begin_); }
    static void Add(Component* component) { stack_.push_back(component); }
    // Must be called after the last Add and before ForEach, which otherwise visits nothing.
    void Close() { end_ = stack_.size(); }
    template <class Call>
    void ForEach(const Call& call) const {
        // Uses indices, because a nested list may make the vector reallocate.
        for (size_t i = begin_; i < end_; ++i) call(stack_[i]);
    }

private:
    static std::vector<Component*> stack_;
    size_t begin_, end_ = 0;
};
std::vector<Component*> AffectedComponents::stack_;

}  // namespace

Object::Object(std::string name) : name_(std::move(name)) {}

Object::~Object() = default;

Object* Object::AddChild(std::string name) {
    std::unique_ptr<Object> child(new Object(std::move(name)));
    Object* added = child.get();
    added->layer = layer;
    // The flag can be copied without UpdateActive, since the new object has no components to
    // notify.
    added->active_ = active_;
    added->destroyed_ = destroyed_;
    Attach(std::move(child));
    return added;
}

Object* Object::Child(int index) const {
    // With three children, -1 becomes 2, while -4 becomes -1 and gives null.
    if (index < 0) index += ChildCount();
    return index >= 0 && index < ChildCount() ? children_[index].get() : nullptr;
}

Object* Object::Child(std::string_view name) const {
    for (auto& child : children_)
        if (child->name_ == name) return child.get();
    return nullptr;
}

Object* Object::Find(std::string_view path) const {
    size_t slash = path.find('/');
    Object* child = Child(path.substr(0, slash));
    // Only the first child with a matching name is followed. If the rest of the path isn't below
    // it, a sibling with the same name isn't tried.
    return child && slash != path.npos ? child->Find(path.substr(slash + 1)) : child;
}

Object* Object::FindDeep(std::string_view name) const {
    for (auto& child : children_) {
        if (child->name_ == name) return child.get();
        // Goes down before it goes on, so a match deep inside the first child wins over the second
        // child itself.
        if (Object* found = child->FindDeep(name)) return found;
    }
    return nullptr;
}

int Object::Index() const {
    if (!parent_) return 0;
    auto& siblings = parent_->children_;
    auto self = std::ranges::find(siblings, this, &std::unique_ptr<Object>::get);
    return int(self - siblings.begin());
}

void Object::SetIndex(int index) {
    if (!parent_) return;
    auto from = parent_->children_.begin() + Index();
    auto to = parent_->children_.begin() + std::clamp(index, 0, parent_->ChildCount() - 1);
    // Rotating shifts the siblings in between by one and keeps their order. In A B C D, moving A
    // to 2 gives B C A D, and moving D to 1 gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
}

// Needs a parent. The caller receives ownership, so dropping the result deletes the object.
std::unique_ptr<Object> Object::Detach() {
    auto position = parent_->children_.begin() + Index();
    std::unique_ptr<Object> self = std::move(*position);
    parent_->children_.erase(position);
    parent_ = nullptr;
    return self;
}

// Updates neither the active state nor the transform. AddChild sets the flags beforehand;
// SetParent updates both afterwards.
void Object::Attach(std::unique_ptr<Object> child) {
    child->parent_ = this;
    children_.push_back(std::move(child));
}

void Object::SetParent(Object* parent) {
    if (!parent) parent = World::SceneRoot();
    if (parent == parent_ || destroyed_) return;
    for (Object* ancestor = parent; ancestor; ancestor = ancestor->parent_)
        if (ancestor == this || ancestor->destroyed_) {
            Log::Error("{} can't become a child of {}, which is destroyed or lies inside it", Path(),
                       parent->Path());
            return;
        }
    // Position and placement are kept as they are, so the object usually moves in the world along
    // with its new parent.
    parent->Attach(Detach());
    MarkStale();
    UpdateActive();
}

std::string Object::Path() const {
    // A path leaves out the scene's root and the world's root above it.
    if (!parent_ || !parent_->parent_ || !parent_->parent_->parent_) return name_;
    return parent_->Path() + "/" + name_;
}

void Object::SetActive(bool active) {
    if (destroyed_) return;
    activeSelf_ = active;
    UpdateActive();
}

void Object::UpdateActive() {
    bool active = activeSelf_ && parent_ && parent_->active_;
    if (active == active_) return;
    AffectedComponents affected;
    // All flags below are final before the first handler runs, so handlers see a consistent tree.
    SetActiveBelow(active);
    affected.Close();
    if (active) {
        affected.ForEach([](Component* component) {
            // An earlier Created may have hidden this object again. Its Created then waits until
            // the object is next active.
            if (component->object->active_) component->Create();
        });
        affected.ForEach([](Component* component) { component->UpdateRunning(); });
    } else {
        affected.ForEach([](Component* component) {
            component->UpdateRunning();
            if (!component->object->active_) component->StopRoutinesOnHide();
        });
    }
}

void Object::SetActiveBelow(bool active) {
    active_ = active;
    for (auto& component : components_) AffectedComponents::Add(component.get());
    // A child that is switched off itself is inactive already and stays so, along with everything
    // below it.
    for (auto& child : children_)
        if (child->activeSelf_) child->SetActiveBelow(active);
}

void Object::Destroy() {
    if (destroyed_ || !parent_) return;
    // Set first, so that handlers can't reactivate or move the object, or destroy it a second
    // time. Hidden and Destroyed then run while it is still attached to its parent.
    destroyed_ = true;
    activeSelf_ = false;
    UpdateActive();
    EndComponents();
    World::QueueDelete(Detach());
}

void Object::EndComponents() {
    AffectedComponents affected;
    // Inactive objects are included, since their components may have been created earlier.
    Visit([](Component* component) { AffectedComponents::Add(component); }, true);
    affected.Close();
    affected.ForEach([](Component* component) { component->End(); });
    // The calls above may have moved children to other parents. Those objects aren't destroyed, but their
    // components have ended.
    auto markDestroyed = [](auto& self, Object* object) -> void {
        object->destroyed_ = true;
        object->ClearRefs();
        for (auto& child : object->children_) self(self, child.get());
    };
    markDestroyed(markDestroyed, this);
}

Object* Object::Copy(Object* parent) const {
    Object* copy = source && build ? build(*source, parent) : nullptr;
    if (!copy) {
        Log::Error("{} can't be copied: no scene file tells how it is built", Path());
        return nullptr;
    }
    copy->name_ = name_;
    if (placement_) copy->SetPlacement(*placement_);
    copy->position_ = position_;
    copy->scale_ = scale_;
    copy->rotation_ = rotation_;
    copy->mirrored_ = mirrored_;
    copy->MarkStale();
    // Comes last, so that Created and Shown find the copied name and place.
    copy->SetActive(activeSelf_);
    return copy;
}

Vec3 Object::Position() const {
    if (placement_) Resolve();
    return position_;
}

void Object::SetPosition(Vec3 position) {
    // Shifts the anchor offset by the same distance. If the position is (100, 50) and the offset
    // (10, 0), moving to (130, 50) makes the offset (40, 0). The old position must be read before
    // it is overwritten.
    if (placement_) placement_->position += position.XY() - Position().XY();
    position_ = position;
    MarkStale();
}

void Object::SetRotation(float degrees) {
    rotation_ = degrees;
    MarkStale();
}

void Object::SetScale(Vec2 scale) {
    scale_ = scale;
    MarkStale();
}

void Object::SetMirrored(bool mirrored) {
    mirrored_ = mirrored;
    MarkStale();
}

Vec3 Object::WorldPosition() const {
    Resolve();
    return {world_.tx, world_.ty, worldZ_};
}

void Object::SetWorldPosition(Vec3 position) {
    if (parent_) {
        // The parent's matrix is read directly below, so it must be current.
        parent_->Resolve();
        position = Vec3(parent_->world_.Inverse() * position.XY(), position.z - parent_->worldZ_);
    }
    SetPosition(position);
}

const Matrix& Object::WorldMatrix() const {
    Resolve();
    return world_;
}

Placement Object::GetPlacement() const {
    return placement_ ? *placement_ : Placement{.position = position_.XY()};
}

void Object::SetPlacement(const Placement& placement) {
    if (!placement_) placement_ = std::make_unique<Placement>();
    *placement_ = placement;
    MarkStale();
}

Vec2 Object::AnchoredPosition() const {
    return placement_ ? placement_->position : position_.XY();
}

void Object::SetAnchoredPosition(Vec2 position) {
    if (!placement_) return SetPosition(position);
    placement_->position = position;
    MarkStale();
}

void Object::SetSize(Vec2 size) {
    // An object without a rectangle gets centered anchors here, and its old position becomes the
    // offset from them.
    Placement placement = GetPlacement();
    placement.size = size;
    SetPlacement(placement);
}

Rect Object::LocalRect() const {
    Resolve();
    return rect_;
}

Rect Object::WorldRect() const {
    Resolve();
    return world_.MapRect(rect_);
}

// If an object is stale, all objects below it are stale already.
void Object::MarkStale() {
    // This holds because Resolve updates the parents first and new objects start out stale. It
    // lets repeated changes stop here without walking the subtree.
    if (stale_) return;
    stale_ = true;
    for (auto& child : children_) child->MarkStale();
}

Rect Object::ParentRect() const {
    // Reads rect_ directly, so the parent must be resolved already, as Resolve ensures.
    if (parent_ && parent_->placement_) return parent_->rect_;
    for (Object* ancestor = parent_; ancestor; ancestor = ancestor->parent_)
        if (ancestor->placement_) return {};
    return {0, 0, Screen::Size().x, Screen::Size().y};
}

void Object::Resolve() const {
    if (!stale_) return;
    if (parent_) parent_->Resolve();
    if (placement_) {
        const Placement& placement = *placement_;
        Rect parentRect = ParentRect();
        // For a parent rectangle {-100, -50, 200, 100}, anchors (0, 0) and (1, 0), a centered
        // pivot, position (0, 10) and size (-20, 30), the anchors span (200, 0). The pivot lands
        // at (0, -40), the size is (180, 30) and rect_ becomes {-90, -15, 180, 30}.
        Vec2 anchorSize = (placement.anchorMax - placement.anchorMin) * parentRect.Size();
        Vec2 pivot = Vec2{parentRect.x, parentRect.y} + placement.anchorMin * parentRect.Size() +
                     anchorSize * placement.pivot + placement.position;
        Vec2 size = anchorSize + placement.size;
        position_.x = pivot.x;
        position_.y = pivot.y;
        rect_ = {-size.x * placement.pivot.x, -size.y * placement.pivot.y, size.x, size.y};
    }
    world_ = Matrix::MakeTransform(position_.XY(), rotation_, scale_);
    if (mirrored_) {
        // The translation is left alone, so the object flips about its pivot instead of moving.
        world_.a = -world_.a;
        world_.c = -world_.c;
    }
    worldZ_ = position_.z;
    if (parent_) {
        world_ = parent_->world_ * world_;
        worldZ_ += parent_->worldZ_;
    }
    stale_ = false;
}

void Object::AddComponent(std::unique_ptr<Component> component) {
    Component* added = component.get();
    added->object = this;
    components_.push_back(std::move(component));
    if (!active_) return;
    // The component is already in the list and knows its object, so Created can use both. On an
    // inactive object, these calls wait for UpdateActive.
    added->Create();
    added->UpdateRunning();
}
