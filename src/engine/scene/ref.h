#pragma once

#include <memory>

// The base of objects and components, which lets a Ref point to them.
class Referable {
public:
    Referable() = default;
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;
    virtual ~Referable() {
        if (self_) *self_ = nullptr;
    }
    // Empties all Refs to this object, before its memory is freed at the end of the frame.
    void ClearRefs() {
        if (self_) *self_ = nullptr;
        self_.reset();
        cleared_ = true;
    }

private:
    template <class T>
    friend class Ref;
    std::shared_ptr<Referable*> Self() {
        if (cleared_) return nullptr;
        if (!self_) self_ = std::make_shared<Referable*>(this);
        return self_;
    }
    std::shared_ptr<Referable*> self_;
    bool cleared_ = false;
};

// A pointer to an object or a component that becomes null when its target is destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(T* target) : self_(target ? static_cast<Referable*>(target)->Self() : nullptr), target_(target) {}
    T* Get() const { return self_ && *self_ ? target_ : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const T* other) const { return Get() == other; }

private:
    std::shared_ptr<Referable*> self_;
    T* target_ = nullptr;
};
