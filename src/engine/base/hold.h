#pragma once

#include <memory>
#include <utility>

// Keeps something as it is, such as a stopped clock, until this object is destroyed or released.
class Hold {
public:
    Hold() = default;
    Hold(Hold&&) noexcept = default;
    Hold& operator=(Hold&& other) noexcept {
        if (this == &other) return *this;
        Release();
        count_ = std::move(other.count_);
        return *this;
    }
    ~Hold() { Release(); }

    void Release() {
        const std::shared_ptr<Count> count = std::move(count_);
        if (!count) return;
        --count->holds;
        if (count->onRelease) count->onRelease();
    }
    explicit operator bool() const { return count_ != nullptr; }

private:
    friend class Holds;
    struct Count {
        int holds = 0;
        void (*onRelease)() = nullptr;
    };
    std::shared_ptr<Count> count_;
};

// Counts the holds on one thing, such as a clock. The thing is free when the last hold is released. A Hold
// may outlive this object.
class Holds {
public:
    // Calls `onRelease` after each release.
    explicit Holds(void (*onRelease)() = nullptr) : count_(std::make_shared<Hold::Count>(0, onRelease)) {}
    ~Holds() { count_->onRelease = nullptr; }
    Holds(const Holds&) = delete;
    Holds& operator=(const Holds&) = delete;

    [[nodiscard]] Hold Acquire() {
        Hold hold;
        hold.count_ = count_;
        ++count_->holds;
        return hold;
    }
    bool IsHeld() const { return count_->holds > 0; }
    // Frees the thing at once. Releasing an earlier hold then has no effect.
    void Reset() {
        void (*const onRelease)() = std::exchange(count_->onRelease, nullptr);
        count_ = std::make_shared<Hold::Count>(0, onRelease);
    }

private:
    std::shared_ptr<Hold::Count> count_;
};
