#pragma once

#include <memory>

// Keeps something as it is, for as long as this object lives or until Release.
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

// Creates holds and knows whether any of them still exists. Holds may outlive this object.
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
