#pragma once

#include <memory>

// One wish that something stays as it is. The wish ends with this value, or by Release.
class Hold {
public:
    Hold() = default;
    Hold(Hold&&) noexcept = default;
    Hold& operator=(Hold&&) noexcept = default;

    void Release() { token_.reset(); }
    explicit operator bool() const { return token_ != nullptr; }

private:
    friend class Holds;
    std::shared_ptr<const char> token_;
};

// Something that several may hold at once, and that is free when the last one has let go. Its holds may
// outlive it.
class Holds {
public:
    Holds() = default;
    Holds(const Holds&) = delete;
    Holds& operator=(const Holds&) = delete;

    [[nodiscard]] Hold Take() {
        Hold hold;
        hold.token_ = token_;
        return hold;
    }
    bool Any() const { return token_.use_count() > 1; }

private:
    std::shared_ptr<const char> token_ = std::make_shared<char>();
};
