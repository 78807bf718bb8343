#pragma once

#include <memory>

// What a Ref points at: objects and components derive from it.
class Referable {
public:
    Referable() = default;
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;
    virtual ~Referable() {
        if (self_) *self_ = nullptr;
    }
    // Refs to it are empty from now on, though its memory may live on until the end of the frame.
    void DropRefs() {
        if (self_) *self_ = nullptr;
        self_.reset();
        gone_ = true;
    }

private:
    template <class T>
    friend class Ref;
    std::shared_ptr<Referable*> Self() {
        if (gone_) return nullptr;
        if (!self_) self_ = std::make_shared<Referable*>(this);
        return self_;
    }
    std::shared_ptr<Referable*> self_;
    bool gone_ = false;
};

// Points at an object or component for longer than a call, and is empty once that is gone.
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
